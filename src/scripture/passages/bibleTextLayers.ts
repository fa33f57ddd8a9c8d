import { correctionScopesOf } from '../bundles/coreBibles';
import { resolveCatalogEntry } from '../catalog/bibleCatalog';
import type { ChapterSourceRow } from '../references';
import { type TextLayerSources, type TextPurpose, textLayer, type VersionOverrides } from './textLayer';
import { applySpacingPatch, fnv1a64Hex, validateVerseTextEdit, verseKey } from './verseEdits';

export interface LayerOptions {
  purpose: TextPurpose;
  /** Off only where the user edits what stands below the corrections. */
  applyCorrections?: boolean;
}

export interface LayerRow {
  book: string;
  chapter: number;
  verse: number;
  text: string;
  /** The same with its Strong's numbers. */
  tagged?: string;
}

/** Which edit a row took; corrections alone don't count. */
export type RowFlag = 'none' | 'text' | 'spacing';

/** What the layers did to some verses, and what outputs should say of it. */
export interface LayerInfo {
  textEdited: number;
  spacingEdited: number;
  /** Edits that were made for an older text of the verse. */
  staleText: number;
  markUserModified: boolean;
  markSpacing: boolean;
}

export interface LayeredRows<Row> {
  /** The very list that was passed in when nothing changed. */
  rows: readonly Row[];
  flags: RowFlag[];
  info: LayerInfo;
}

export const emptyLayerInfo = (): LayerInfo => ({
  textEdited: 0,
  spacingEdited: 0,
  staleText: 0,
  markUserModified: true,
  markSpacing: false,
});

export const mergeLayerInfo = (a: LayerInfo, b: LayerInfo): LayerInfo => ({
  textEdited: a.textEdited + b.textEdited,
  spacingEdited: a.spacingEdited + b.spacingEdited,
  staleText: a.staleText + b.staleText,
  markUserModified: a.markUserModified && b.markUserModified,
  markSpacing: a.markSpacing || b.markSpacing,
});

const untouched = <Row>(rows: readonly Row[]): LayeredRows<Row> => ({
  rows,
  flags: rows.map(() => 'none'),
  info: emptyLayerInfo(),
});

const NO_SOURCES: TextLayerSources = {
  loadOverrides: async () => ({ verses: new Map() }),
  applyTextCorrections: (text) => text,
  hasCorrectionReplaceRules: () => false,
};

async function allSources(given: Partial<TextLayerSources>): Promise<TextLayerSources> {
  const { loadOverrides, applyTextCorrections } = given;
  if (loadOverrides && applyTextCorrections) return { loadOverrides, applyTextCorrections };
  return { ...((await textLayer.get()?.()) ?? NO_SOURCES), ...given };
}

interface EditedText {
  text: string;
  flag: RowFlag;
  /** A letter edit was there, but for another text of the verse. */
  isStale?: boolean;
}

/** A letter edit comes before the spacing, which stands in when the edit is stale. */
function editedText(text: string, key: string, { verses, texts }: VersionOverrides): EditedText {
  const letters = texts?.get(key);
  if (letters && fnv1a64Hex(text) === letters.baseFingerprint && validateVerseTextEdit(letters.text).ok) {
    return { text: letters.text, flag: 'text' };
  }
  const respaced = applySpacingPatch(text, verses.get(key)?.patch) ?? text;
  return { text: respaced, flag: respaced === text ? 'none' : 'spacing', isStale: letters !== undefined };
}

/** Earlier releases took the blanks before Strong's numbers away, and edits were made for the verse as it stood then. */
export const withEarlierBlanks = (tagged: string): string => tagged.replace(/\s*<W[GH]\d{1,5}>/g, '');

function editedVerse(
  { book, chapter, verse, text, tagged }: LayerRow,
  code: string,
  edits: VersionOverrides,
): EditedText {
  const key = verseKey(code, book, chapter, verse);
  const edited = editedText(text, key, edits);
  if (edited.flag !== 'none' || !tagged) return edited;
  const earlier = editedText(withEarlierBlanks(tagged), key, edits);
  return earlier.flag === 'none' ? edited : earlier;
}

interface BibleLayers {
  /** What the layers make of a verse; null when they change none. */
  lay: ((row: LayerRow) => EditedText) | null;
  marks: Pick<LayerInfo, 'markUserModified' | 'markSpacing'>;
}

async function layersOf(
  versionCode: string,
  { purpose, applyCorrections = true }: LayerOptions,
  given: Partial<TextLayerSources> = {},
  chapter?: Pick<LayerRow, 'book' | 'chapter'>,
): Promise<BibleLayers> {
  const { loadOverrides, applyTextCorrections, hasCorrectionReplaceRules } = await allSources(given);
  const overrides = await loadOverrides(versionCode, chapter);
  const { settings, verses, texts } = overrides;
  const marks = {
    markUserModified: settings?.markUserModified !== false,
    markSpacing: settings?.markInOutput === true,
  };
  const applies = !settings || (settings.enabled && settings.useIn[purpose] !== false);
  const hasEdits = applies && verses.size + (texts?.size ?? 0) > 0;
  const scopes = applyCorrections
    ? correctionScopesOf(versionCode, (await resolveCatalogEntry(versionCode))?.title ?? versionCode)
    : [];
  const isCorrected = applyCorrections && (hasCorrectionReplaceRules?.(scopes) ?? true);
  const lay = (row: LayerRow): EditedText => {
    const edited: EditedText = hasEdits ? editedVerse(row, versionCode, overrides) : { text: row.text, flag: 'none' };
    return isCorrected ? { ...edited, text: applyTextCorrections(edited.text, scopes) } : edited;
  };
  return { lay: hasEdits || isCorrected ? lay : null, marks };
}

/** For whoever meets the verses of a whole Bible: tells what a reader sees of each; null when that is the Bible's own text. */
export async function shownTextOf(versionCode: string): Promise<((row: LayerRow) => string) | null> {
  try {
    const { lay } = await layersOf(versionCode, { purpose: 'reader' });
    return lay && ((row) => lay(row).text);
  } catch (error) {
    console.warn(`[text layers] ${versionCode} is searched without edits`, error);
    return null;
  }
}

async function layerRows<Row extends LayerRow>(
  versionCode: string,
  rows: readonly Row[],
  options: LayerOptions,
  given: Partial<TextLayerSources>,
): Promise<LayeredRows<Row>> {
  const [first] = rows;
  const isOneChapter = rows.every(({ book, chapter }) => book === first?.book && chapter === first.chapter);
  const { lay, marks } = await layersOf(versionCode, options, given, isOneChapter ? first : undefined);
  if (!lay) return { ...untouched(rows), info: { ...emptyLayerInfo(), ...marks } };
  const edited = rows.map(lay);
  const count = (test: (row: EditedText) => boolean | undefined) => edited.filter(test).length;
  return {
    rows: edited.some(({ text }, index) => text !== rows[index]?.text)
      ? rows.map((row, index) => withText(row, edited[index]?.text))
      : rows,
    flags: edited.map(({ flag }) => flag),
    info: {
      textEdited: count(({ flag }) => flag === 'text'),
      spacingEdited: count(({ flag }) => flag === 'spacing'),
      staleText: count(({ isStale }) => isStale),
      ...marks,
    },
  };
}

const withText = <Row extends LayerRow>(row: Row, text = row.text): Row => (text === row.text ? row : { ...row, text });

/**
 * Applies the user's edits and corrections of one Bible to its verses. Every way to the reader's eyes and ears comes
 * through here, so it never fails: on any trouble the verses stay as the translation has them.
 */
export async function applyBibleTextLayersDetailed<Row extends LayerRow>(
  versionCode: string,
  rows: readonly Row[],
  options: LayerOptions,
  sources: Partial<TextLayerSources> = {},
): Promise<LayeredRows<Row>> {
  if (!rows.length) return untouched(rows);
  try {
    return await layerRows(versionCode, rows, options, sources);
  } catch (error) {
    console.warn('[text layers] The verses are shown without edits', error);
    return untouched(rows);
  }
}

/** @public */
export const applyBibleTextLayers = async <Row extends LayerRow>(
  ...args: Parameters<typeof applyBibleTextLayersDetailed<Row>>
): Promise<readonly Row[]> => (await applyBibleTextLayersDetailed(...args)).rows;

/** The same for the verses of one book as chapter loaders deliver them; an edit marks its row. */
export async function layerPassageRows<Row extends ChapterSourceRow>(
  versionCode: string,
  book: string,
  rows: readonly Row[],
  chapterOf: (row: Row) => number,
  options: LayerOptions,
  sources?: Partial<TextLayerSources>,
): Promise<{ rows: Row[]; info: LayerInfo }> {
  const given = rows.map((row) => ({
    book,
    chapter: chapterOf(row),
    verse: Number(row.verse),
    text: row.text ?? '',
    tagged: row.tagged,
  }));
  const layered = await applyBibleTextLayersDetailed(versionCode, given, options, sources);
  return {
    rows: rows.map((row, index) => {
      const text = layered.rows[index]?.text ?? '';
      if (layered.flags[index] === 'text') return { ...row, text, userModified: true };
      if (layered.flags[index] === 'spacing') return { ...row, text, respaced: true };
      return text === given[index]?.text ? row : { ...row, text };
    }),
    info: layered.info,
  };
}

/** The name of a Bible, with what the user changed in it. */
export function formatEditedVersionLabel(label: string, info: LayerInfo | null, isKorean: boolean): string {
  const marks = [
    info?.textEdited && info.markUserModified && (isKorean ? '사용자 수정' : 'user-edited'),
    info?.spacingEdited && info.markSpacing && (isKorean ? '띄어쓰기 보정' : 'spacing corrected'),
  ];
  return [label, ...marks.filter(Boolean)].join(' · ');
}
