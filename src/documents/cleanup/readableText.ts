import { applyBaptismTerm } from '../../platform';
import { protectWrittenReferences, restoreScriptureRefs } from '../../scripture/references';
import type { LearnedCorrections } from './korean/learnedCorrections';
import { breakAtNumberedItems, relocateSectionIndexMarkers } from './listItems';
import { cleanPdfTextLine } from './ocrProse';
import {
  collapseParagraphLineBreaks,
  groupSentencesIntoParagraphs,
  splitReadableSentences,
} from './readableParagraphs';

const MOST_KEPT = 48;
const formatted = new Map<string, string>();

function formatBody(text: string, corrections?: LearnedCorrections): string {
  const { text: hidden, refs } = protectWrittenReferences(cleanPdfTextLine(text, corrections));
  const paragraphs = relocateSectionIndexMarkers(hidden)
    .split('\n\n')
    .flatMap((paragraph) => groupSentencesIntoParagraphs(splitReadableSentences(paragraph)));
  return restoreScriptureRefs(breakAtNumberedItems(collapseParagraphLineBreaks(paragraphs.join('\n\n'))), refs);
}

/**
 * A body of a book, dictionary or AI answer in sentences and short paragraphs, its references whole. For storing: the
 * user's word for baptism is put in only when the text is shown or exported.
 */
export function formatReadableBody(text: string, corrections?: LearnedCorrections): string {
  const key = corrections?.size ? text + JSON.stringify([...corrections]) : text;
  const known = formatted.get(key);
  if (known !== undefined) return known;
  const result = formatBody(text, corrections);
  formatted.set(key, result);
  const [oldest] = formatted.keys();
  if (formatted.size > MOST_KEPT && oldest !== undefined) formatted.delete(oldest);
  return result;
}

/** The same in the user's word for baptism, for what is shown, copied or exported. */
export const formatReadableBodyForDisplay = (text: string, corrections?: LearnedCorrections): string =>
  applyBaptismTerm(formatReadableBody(text, corrections));

export const formatReferenceLibraryBodyForExport = formatReadableBodyForDisplay;

/** The beginning of a text on one line, for lists and search results. */
export function formatReadablePreviewSnippet(text: string, maxLength = 160): string {
  const snippet = formatReadableBodyForDisplay(beginningOf(text, Math.max(8 * maxLength, 1200))).replace(/\s+/g, ' ');
  return snippet.length > maxLength ? `${snippet.slice(0, maxLength)}...` : snippet;
}

/** Cuts at a blank or line end, unless that would lose more than half. */
function beginningOf(text: string, maxLength: number): string {
  if (text.length <= maxLength) return text;
  const start = text.slice(0, maxLength);
  const lastBlank = Math.max(start.lastIndexOf(' '), start.lastIndexOf('\n'));
  return lastBlank > maxLength / 2 ? start.slice(0, lastBlank) : start;
}
