import { applyBaptismTerm, collapseSpaces } from '../../platform';
import { protectWrittenReferences, restoreScriptureRefs } from '../../scripture/references';
import { breakAtNumberedItems, relocateSectionIndexMarkers } from './listItems';
import { groupSentencesIntoParagraphs, splitReadableSentences } from './readableParagraphs';

/**
 * A body of a book or a dictionary in short paragraphs, its references whole. Only blanks and line ends change, never a
 * letter: what a sound file holds is shown as it stands there.
 */
export function formatReadableBody(text: string): string {
  const { text: hidden, refs } = protectWrittenReferences(text);
  const paragraphs = hidden
    .split(/\n[^\S\n]*\n/)
    .flatMap((paragraph) => relocateSectionIndexMarkers(paragraph).split('\n\n'))
    .flatMap((paragraph) => groupSentencesIntoParagraphs(splitReadableSentences(paragraph)))
    .map(breakAtNumberedItems);
  return restoreScriptureRefs(paragraphs.join('\n\n'), refs);
}

/** The same in the user's word for baptism, for what is shown, copied or exported. */
export const formatReadableBodyForDisplay = (text: string): string => applyBaptismTerm(formatReadableBody(text));

export const formatReferenceLibraryBodyForExport = formatReadableBodyForDisplay;

/** The beginning of a text on one line, for lists and search results. */
export function formatReadablePreviewSnippet(text: string, maxLength = 160): string {
  const snippet = applyBaptismTerm(collapseSpaces(text.slice(0, Math.max(8 * maxLength, 1200))));
  return snippet.length > maxLength ? `${snippet.slice(0, maxLength)}...` : snippet;
}
