// One answer to: what are this sermon's passage, title, prayers, text and hymns?
import { type Fields, listOf, normalizeLookupKey, textOf, trimmedTextOf } from '../../platform';
import { versesToNumberedLines } from '../../scripture';
import { passagesMeet, readPassages } from '../../scripture/references';
import { formatHymnRecommendations, isHymnLine, isReasonLine } from '../text/hymns';
import {
  blocksAsText,
  blocksOfText,
  isReferenceLine,
  type ManuscriptBlock,
  type ManuscriptBlockKind,
  manuscriptBlocks,
  splitBibleText,
} from '../text/manuscriptBlocks';
import { nonEmptyLines, wordsPattern } from '../text/paragraphs';
import { contentAsText, stripEmbeddedImages } from '../text/plainText';
import { referenceOfVerses, sermonReferenceOf } from '../text/researchFields';
import type { SectionName } from '../text/tags';
import { assembleSermonFromFields, buildPlainManuscriptFromFields, fieldText, parseSermonBody } from './mainText';
import { isScaffoldText } from './scaffolding';

/**
 * A sermon can hold its text twice: as the manuscript (`content`), and as the fields of the structured editor. The caller
 * names the side that the user sees. The other counts only where that one is empty, so deleted text never comes back.
 */
export type SermonSide = 'manuscript' | 'fields';

const EXPORT_FIELDS = [
  ...['id', 'title', 'topic', 'bible_reference', 'bible_text', 'bible_verses', 'opening_prayer', 'closing_prayer'],
  ...['introduction', 'conclusion', 'recommended_hymn', 'core_verses', 'historical_context', 'word_studies', 'events'],
];

/** What travels into documents: no pictures, and none of the sermon's other fields. */
export const pickSermonExportFields = (record: Fields): Fields => ({
  ...Object.fromEntries(EXPORT_FIELDS.map((name) => [name, record[name]])),
  content: stripEmbeddedImages(textOf(record.content)),
  body: parseSermonBody(record.body),
});

/** The verses with which a text goes on below its `passages`, such as "마 5:1-2; 눅 6:20", and what follows them. */
export function leadingVerses(text: string, passages: string): [string, string] {
  const head = `[본문]\n${passages}\n`;
  const next = blocksOfText(head + text).find(({ start, section }) => start >= head.length && section !== '본문');
  const end = next ? next.start - head.length : text.length;
  return [text.slice(0, end).trim(), text.slice(end)];
}

/** Only off the ends: a sermon may well speak of the 주기도문 with which it closes. */
function withoutPrayers(text: string, opening: string, closing: string): string {
  const rest = opening
    ? text.replace(new RegExp(String.raw`^${wordsPattern(opening)}(?=\n|$|(?<=[.!?])\s)`), '')
    : text;
  return (closing ? rest.replace(new RegExp(String.raw`(?<=^|\n|[.!?] )${wordsPattern(closing)}$`), '') : rest).trim();
}

/**
 * The hymn whose words the preacher wrote under its tag, with its name. Those that are only named there, or recommended
 * for a reason, aren't sung from this text.
 */
function sungHymn(blocks: readonly ManuscriptBlock[]): string {
  const words = blocks.filter(({ section, kind }) => section === '찬송가' && kind !== 'section' && kind !== 'hymn');
  const above = words[0] ? blocks.slice(0, blocks.indexOf(words[0])) : [];
  const start = above.findLastIndex(({ kind, text }) => kind === 'section' || isHymnLine(text));
  const name = above.slice(start).filter(({ kind }) => kind === 'hymn');
  const isRecommended = name.some(({ text }) => nonEmptyLines(text).some(isReasonLine));
  return blocksAsText([...(isRecommended ? [] : name), ...words]);
}

/** The manuscript alone. A prayer is undefined where it has no such section, and empty where that was emptied. */
export function writtenSections(record: Fields) {
  const blocks = manuscriptBlocks(record);
  const named = (kind: ManuscriptBlockKind) => blocks.find((block) => block.kind === kind)?.text ?? '';
  const textOfSection = (name: SectionName, ...left: ManuscriptBlockKind[]) =>
    blocksAsText(blocks.filter(({ section, kind }) => section === name && kind !== 'section' && !left.includes(kind)));
  const prayer = (name: SectionName) =>
    blocks.some(({ section }) => section === name) ? textOfSection(name) : undefined;
  const [openingPrayer, closingPrayer] = [prayer('시작기도'), prayer('마침기도')];
  return {
    reference: named('reference'),
    title: named('title'),
    // The heading of its box names the passage once more.
    bible: textOfSection('본문', 'reference', 'heading'),
    openingPrayer,
    sermonMain: withoutPrayers(
      textOfSection('설교전문'),
      openingPrayer === undefined ? fieldText(record.opening_prayer) : '',
      closingPrayer === undefined ? fieldText(record.closing_prayer) : '',
    ),
    closingPrayer,
    hymns: textOfSection('찬송가'),
    sungHymn: sungHymn(blocks),
    isTagged: blocks.some(({ kind }) => kind === 'section'),
    isTemplate: isScaffoldText(blocksAsText(blocks.filter(({ section }) => section !== '본문'))),
    wholeText: blocksAsText(blocks),
  };
}

export interface ManuscriptSections {
  reference: string;
  bible: string;
  title: string;
  openingPrayer: string;
  sermonMain: string;
  closingPrayer: string;
  hymnsFromContent: string;
  sungHymn: string;
  /** Those of the manuscript or the recommended ones, by the side. */
  hymns: string;
}

/** What the sermon's Bible text is from, where the reader handed over another passage than `reference`; else empty. */
export function otherTextPassage(record: Fields, reference: string): string {
  const { reference: named, verses } = splitBibleText(textOf(record.bible_text));
  const [own, others] = [reference, named].map((text) => readPassages(text).passages);
  const isOther = verses && own?.length && others?.length;
  return isOther && !others.some((other) => own.some((passage) => passagesMeet(passage, other))) ? named : '';
}

/** In the manuscript, words can stand within and between the verses. */
function passageText(record: Fields, written: string, reference: string, side: SermonSide): string {
  const { verses } = splitBibleText(textOf(record.bible_text), reference);
  const texts = [written, `${otherTextPassage(record, reference)}\n${verses}`.trim()];
  if (side === 'fields') texts.reverse();
  return texts.find(Boolean) ?? versesToNumberedLines(listOf(record.bible_verses));
}

export function extractManuscriptSections(record: Fields, side: SermonSide = 'manuscript'): ManuscriptSections {
  const manuscript = writtenSections(record);
  const isManuscript = side === 'manuscript';
  const bySide = (written: string, field: string) => (isManuscript ? written || field : field || written);
  const prayer = (written: string | undefined, field: unknown) =>
    isManuscript && !isScaffoldText(manuscript.sermonMain)
      ? (written ?? fieldText(field))
      : bySide(written ?? '', fieldText(field));

  const textOfSide = (ofManuscript: boolean) =>
    ofManuscript ? manuscript.sermonMain : assembleSermonFromFields(record);
  const shown = textOfSide(isManuscript);
  const standIn = isScaffoldText(shown) ? textOfSide(!isManuscript) : '';

  const reference =
    trimmedTextOf(record.bible_reference) ||
    (isReferenceLine(manuscript.reference) && manuscript.reference) ||
    referenceOfVerses(record.bible_verses) ||
    manuscript.reference ||
    // A sermon without a passage would give its title.
    [sermonReferenceOf(record)].find(isReferenceLine) ||
    '';
  return {
    reference,
    bible: passageText(record, manuscript.bible, reference, side),
    title:
      bySide(manuscript.title, trimmedTextOf(record.title)) ||
      trimmedTextOf(record.topic).replace(/^\[[^\]]*\]\s*/, ''),
    openingPrayer: prayer(manuscript.openingPrayer, record.opening_prayer),
    sermonMain: isScaffoldText(standIn) ? shown || standIn : standIn,
    closingPrayer: prayer(manuscript.closingPrayer, record.closing_prayer),
    hymnsFromContent: manuscript.hymns,
    sungHymn: manuscript.sungHymn,
    hymns: bySide(manuscript.hymns, formatHymnRecommendations(record.recommended_hymn)),
  };
}

/** @public */
export const sermonReference = (record: Fields): string => extractManuscriptSections(record).reference;
export const sermonTitle = (record: Fields): string => extractManuscriptSections(record).title;
export const sermonPassageText = (record: Fields, side?: SermonSide): string =>
  extractManuscriptSections(record, side).bible;

export const buildSermonMainText = (record: Fields, side?: SermonSide): string =>
  extractManuscriptSections(record, side).sermonMain;

/** The fields have nothing for a manuscript: one written anew from them would only lose its pictures and tables. */
export const isOutlineEmpty = (record: Fields): boolean =>
  isScaffoldText(buildPlainManuscriptFromFields({ ...record, recommended_hymn: '' }));

/** True when the manuscript was edited away from the fields. */
export function manuscriptDivergesFromFields(record: Fields): boolean {
  // Without the template's headings, which follow the language of the moment.
  const comparable = (text: string) =>
    normalizeLookupKey(
      nonEmptyLines(text)
        .filter((line) => !isScaffoldText(line))
        .join(' '),
    );
  const isAlike = (written: string, fields: string) => {
    const [a, b] = [comparable(written), comparable(fields)];
    const shared = Math.min(120, a.length, b.length);
    return (
      !shared ||
      (Math.abs(a.length - b.length) <= 0.12 * Math.max(a.length, b.length) && a.startsWith(b.slice(0, shared)))
    );
  };
  // The fields are written into a manuscript with their headings, or as plain reading text.
  return (
    !isAlike(writtenSections(record).sermonMain, assembleSermonFromFields(record)) &&
    !isAlike(contentAsText(record.content), buildPlainManuscriptFromFields(record))
  );
}
