// The one place where a sermon's text is repaired: once, when it arrives from the AI.
import { type Fields, normalizeLookupKey, textOf } from '../../platform';
import { dedupeOnePointManuscript, mergeOnePointManuscripts } from '../outline/onePointRepair';
import { hasOnePointOutline } from '../outline/onePointText';
import { isPericopeManuscript } from '../outline/pericope';
import { keepLongestConclusion } from '../text/aiRepair';
import { formatHymnRecommendations } from '../text/hymns';
import { joinParagraphs, longestText, paragraphsOf } from '../text/paragraphs';
import { cleanManuscriptText, contentAsText, hasMarkup } from '../text/plainText';
import { cleanSermonRecord } from '../text/recordCleanup';
import { buildTaggedManuscript, paragraphizeTaggedManuscript } from '../text/taggedManuscript';
import { textBeforeTag, withStoredTags } from '../text/tags';
import { assembleSermonFromFields } from './mainText';
import { renderGeneratedManuscript } from './manuscriptHtml';
import { extractManuscriptSections, pickSermonExportFields, sermonPassageText, writtenSections } from './sections';

const LONGEST_REBUILT = 120_000;
const SHORTEST_REPEAT = 32;

const mendTags = (text: string) => withStoredTags(text, hasMarkup(text) ? '' : '\n\n');

/** A prayer may run on into the sermon. */
const cutPrayer = (prayer: string, ...next: string[]) => textBeforeTag(mendTags(prayer).trim(), next);

export function normalizeGeneratedSermonFields<Sermon extends Fields>(record: Sermon): Sermon {
  const { content, opening_prayer: opening, closing_prayer: closing } = record;
  return {
    ...record,
    ...(typeof content === 'string' && { content: mendTags(content) }),
    ...(typeof opening === 'string' && {
      opening_prayer: cutPrayer(opening, '설교전문', '서론', '본론', '마침기도', '찬송가'),
    }),
    ...(typeof closing === 'string' && { closing_prayer: cutPrayer(closing, '찬송가') }),
  };
}

/** Drops each run of long paragraphs that directly follows itself. */
function dropRepeatedBlocks(text: string): string {
  const paragraphs = paragraphsOf(text).map((words) => ({ words, key: normalizeLookupKey(words) }));
  const repeatsAfter = (start: number, size: number) => {
    for (let at = start; at < start + size; at++) {
      const key = paragraphs[at]?.key ?? '';
      if (key.length < SHORTEST_REPEAT || key !== paragraphs[at + size]?.key) return false;
    }
    return true;
  };
  for (let start = 0; start < paragraphs.length; start++) {
    for (let size = Math.floor((paragraphs.length - start) / 2); size > 0; size--) {
      while (repeatsAfter(start, size)) paragraphs.splice(start + size, size);
    }
  }
  return joinParagraphs(paragraphs.map(({ words }) => words));
}

const repair = (text: string): string =>
  dropRepeatedBlocks(keepLongestConclusion(text.length > LONGEST_REBUILT ? text : dedupeOnePointManuscript(text)));

/** An answer writes its sermon twice, as a manuscript and as fields, and may leave either unfinished. */
function mergedMainText(record: Fields): string {
  const written = writtenSections(record).sermonMain;
  const assembled = assembleSermonFromFields(record, { isAiAnswer: true });
  const [manuscript, fields] = [repair(written), repair(assembled)];
  if (isPericopeManuscript(manuscript)) return longestText(manuscript, fields);
  if (manuscript && hasOnePointOutline(fields)) return mergeOnePointManuscripts(manuscript, fields);
  return [manuscript, fields].find(hasOnePointOutline) ?? longestText(manuscript, fields);
}

/** The last step of a generation: the record with its whole manuscript as HTML, and with the prayers that stand in it. */
export function finalizeGeneratedSermon<Sermon extends Fields>(answer: Sermon): Sermon & { content: string } {
  const record = normalizeGeneratedSermonFields(answer);
  const fields = pickSermonExportFields(cleanSermonRecord({ ...record, content: contentAsText(record.content) }));
  const sections = extractManuscriptSections(fields);
  const openingPrayer = sections.openingPrayer || cleanManuscriptText(fields.opening_prayer);
  const closingPrayer = cleanManuscriptText(fields.closing_prayer) || sections.closingPrayer;
  const manuscript = buildTaggedManuscript({
    ...sections,
    // An answer may quote the passage in part.
    bible: sermonPassageText(fields, 'fields'),
    openingPrayer,
    sermonMain: mergedMainText(fields),
    closingPrayer,
    hymns: formatHymnRecommendations(record.recommended_hymn) || sections.hymnsFromContent,
  });
  return {
    ...record,
    ...(openingPrayer && { opening_prayer: openingPrayer }),
    ...(closingPrayer && { closing_prayer: closingPrayer }),
    content: renderGeneratedManuscript(paragraphizeTaggedManuscript(manuscript), fields) || textOf(record.content),
  };
}
