// One answer to: what are this sermon's passage, title, prayers, text and hymns?
import { collapseSpaces, listOf, normalizeLookupKey, textOf, trimmedTextOf } from '../../platform';
import { verseLineAt, versesToNumberedLines } from '../../scripture';
import { normalizeSermonMainText } from '../text/aiRepair';
import { formatHymnRecommendations } from '../text/hymns';
import { isReferenceLine } from '../text/manuscriptBlocks';
import { joinParagraphs, nonEmptyLines, wordsPattern } from '../text/paragraphs';
import {
  cleanManuscriptText,
  contentAsText,
  dropEmptyBracketLines,
  stripEmbeddedImages,
  stripPageCitations,
} from '../text/plainText';
import { type LooseSermon, referenceOfVerses, sermonReferenceOf } from '../text/researchFields';
import { buildTaggedManuscript, paragraphizeTaggedManuscript } from '../text/taggedManuscript';
import { ANY_TAG, PRAYER_HEADING, type SectionName, splitAtTags } from '../text/tags';
import { assembleSermonFromFields, buildPlainManuscriptFromFields, fieldText, parseSermonBody } from './mainText';
import { takePassageBoxes } from './passageRanges';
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
export const pickSermonExportFields = (record: LooseSermon): LooseSermon => ({
  ...Object.fromEntries(EXPORT_FIELDS.map((name) => [name, record[name]])),
  content: stripEmbeddedImages(textOf(record.content)),
  body: parseSermonBody(record.body),
});

const withoutLabel = (line: string) => line.replace(/^(?:\[본문\]|본문:|제목:)\s*/, '');

function firstLineAndRest(text: string): [string, string] {
  const [line = ''] = text.split('\n', 1);
  return [withoutLabel(line.trim()), text.slice(line.length).trim()];
}

/** The verse lines with which a text begins, and what follows them. */
export function leadingVerses(text: string): [string, string] {
  const lines = nonEmptyLines(text);
  let [count, end] = [0, 0];
  // "1. 믿음" is the sermon's own first item.
  for (; verseLineAt(lines, count) && !/^\d+\.\s/.test(lines[count] ?? ''); count++)
    end = text.indexOf(lines[count] ?? '', end) + (lines[count]?.length ?? 0);
  return [text.slice(0, end), text.slice(end).trim()];
}

/** Where the sermon has no tag of its own, the prayer ends with the stored prayer's text, else with its amen. */
function splitOpeningPrayer(text: string, storedPrayer: string): [string, string] {
  const end =
    (storedPrayer && new RegExp(wordsPattern(storedPrayer)).exec(text)) || /(?:아멘|Amen)[.!]?[ \t]*$/im.exec(text);
  const length = end ? end.index + end[0].length : text.length;
  return [text.slice(0, length), text.slice(length).trim()];
}

/** Only off the ends: a sermon may well speak of the 주기도문 with which it closes. */
function withoutPrayers(text: string, opening: string, closing: string): string {
  const rest = opening
    ? text.replace(new RegExp(String.raw`^${wordsPattern(opening)}(?=\n|$|(?<=[.!?])\s)`), '')
    : text;
  return (closing ? rest.replace(new RegExp(String.raw`(?<=^|\n|[.!?] )${wordsPattern(closing)}$`), '') : rest).trim();
}

/** The manuscript alone. A prayer is undefined where it has no such section, and empty where that was emptied. */
export function readManuscript(record: LooseSermon) {
  const { rest: content, boxes } = takePassageBoxes(textOf(record.content));
  const text = dropEmptyBracketLines(normalizeSermonMainText(contentAsText(content)));
  const sections = splitAtTags(text, `${ANY_TAG}|^(?:${PRAYER_HEADING})$`);
  const found: Partial<Record<SectionName | 'bible', string>> = {};
  const add = (name: keyof typeof found, more: string) => {
    // An AI writes a section twice now and then.
    found[name] = found[name] === more ? more : joinParagraphs([found[name], more]);
  };

  for (const [at, { name, text }] of sections.entries()) {
    const later = sections.slice(at + 1).map((section) => section.name);
    if (name === '시작기도' && later[0] !== '설교전문') {
      const [prayer, sermon] = splitOpeningPrayer(text, fieldText(record.opening_prayer));
      add(name, prayer);
      add('설교전문', sermon);
    } else if (name === '본문' || name === '제목') {
      const startsWithVerse = name === '본문' && leadingVerses(text)[0] !== '';
      const [line, rest] = startsWithVerse ? ['', text] : firstLineAndRest(text);
      const isSermonTagged = later.includes('시작기도') || later.includes('설교전문');
      const [bible, sermon] = isSermonTagged ? [rest, ''] : leadingVerses(rest);
      add(name, line);
      add('bible', bible);
      add('설교전문', sermon);
    } else if (name) {
      add(name, text);
    } else {
      const isStoredPassage = collapseSpaces(text) === collapseSpaces(textOf(record.bible_text));
      const [bible, sermon] = !later.length ? ['', text] : isStoredPassage ? [text, ''] : leadingVerses(text);
      add('bible', bible);
      add('설교전문', sermon);
    }
  }
  const [openingPrayer, closingPrayer] = [found.시작기도, found.마침기도];
  return {
    reference: found.본문 ?? '',
    title: found.제목 ?? '',
    // A passage that was picked later stands in a box of its own.
    bible: boxes.map((box) => contentAsText(box.replace(/<h2\b.*?<\/h2>/is, ''))).join('\n') || found.bible || '',
    openingPrayer,
    sermonMain: withoutPrayers(
      found.설교전문 ?? '',
      openingPrayer ?? fieldText(record.opening_prayer),
      closingPrayer ?? fieldText(record.closing_prayer),
    ),
    closingPrayer,
    hymns: found.찬송가 ?? '',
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
  /** Those of the manuscript or the recommended ones, by the side. */
  hymns: string;
}

/** In the manuscript, words can stand within and between the verses. */
function passageText(record: LooseSermon, written: string, reference: string, side: SermonSide): string {
  const withoutReference = (text: string) => {
    const [line, rest] = firstLineAndRest(text);
    return line === reference || isReferenceLine(line) ? rest : text;
  };
  const texts = [written, cleanManuscriptText(record.bible_text)].map(withoutReference);
  if (side === 'fields') texts.reverse();
  return texts.find(Boolean) ?? versesToNumberedLines(listOf(record.bible_verses));
}

export function extractManuscriptSections(record: LooseSermon, side: SermonSide = 'manuscript'): ManuscriptSections {
  const manuscript = readManuscript(record);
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
      bySide(manuscript.title, cleanManuscriptText(record.title)) ||
      cleanManuscriptText(record.topic).replace(/^\[[^\]]*\]\s*/, ''),
    openingPrayer: prayer(manuscript.openingPrayer, record.opening_prayer),
    sermonMain: isScaffoldText(standIn) ? shown || standIn : standIn,
    closingPrayer: prayer(manuscript.closingPrayer, record.closing_prayer),
    hymnsFromContent: manuscript.hymns,
    hymns: bySide(manuscript.hymns, formatHymnRecommendations(record.recommended_hymn)),
  };
}

export const sermonReference = (record: LooseSermon): string => extractManuscriptSections(record).reference;
export const sermonTitle = (record: LooseSermon): string => extractManuscriptSections(record).title;
export const sermonPassageText = (record: LooseSermon, side?: SermonSide): string =>
  extractManuscriptSections(record, side).bible;

export const buildSermonMainText = (record: LooseSermon, side?: SermonSide): string =>
  extractManuscriptSections(record, side).sermonMain;

export const buildTaggedManuscriptFromRecord = (record: LooseSermon, side?: SermonSide): string =>
  buildTaggedManuscript(extractManuscriptSections(record, side));

/** Prayers, sermon and hymns, without passage and title. */
export function buildPreviewManuscriptText(record: LooseSermon, side?: SermonSide): string {
  const { reference, title, bible, ...service } = extractManuscriptSections(record, side);
  return paragraphizeTaggedManuscript(buildTaggedManuscript(service).replace(/\[찬송가\]$/, ''));
}

/** "Sync to content": the manuscript is written anew from the fields, as tagged text. */
export function rebuildTaggedContent<Sermon extends LooseSermon>(record: Sermon): Sermon {
  const sections = extractManuscriptSections(record, 'fields');
  const { reference, bible, openingPrayer, sermonMain, closingPrayer } = sections;
  const isEmpty = !(reference || bible || openingPrayer || sermonMain || closingPrayer);
  return isEmpty ? record : { ...record, content: buildTaggedManuscript(sections) };
}

/** True when the manuscript was edited away from the fields. */
export function manuscriptDivergesFromFields(record: LooseSermon): boolean {
  // Without the template's headings, which follow the language of the moment.
  const comparable = (text: string) =>
    normalizeLookupKey(
      nonEmptyLines(stripPageCitations(text))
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
    !isAlike(readManuscript(record).sermonMain, assembleSermonFromFields(record)) &&
    !isAlike(contentAsText(record.content), buildPlainManuscriptFromFields(record))
  );
}
