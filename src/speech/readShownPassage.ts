import { notify } from '../platform';
import {
  type BookChapter,
  type PassageReference,
  parsePassageReference,
  passageContainsVerse,
  passageSpansChapters,
  rangeContainsChapter,
  readingRangeFromPassage,
  readReadingRangeSettings,
  versesInChapter,
  wholeChapter,
} from '../scripture/references';
import { usePassageTts } from './PassageTtsService';
import { startPassageRangeReading } from './passageContinuousReadingService';

const isWholeChapter = (passage: PassageReference) =>
  passage.startVerse === 1 &&
  passage.endVerse >= versesInChapter(passage.book, passage.chapter) &&
  !passage.verseRanges &&
  !passageSpansChapters(passage);

/** As the user chose it; a chapter outside his range is read alone. */
function readingPlan({ book, chapter }: BookChapter) {
  const here = wholeChapter(book, chapter);
  const { range, mode } = readReadingRangeSettings(here);
  return { range: rangeContainsChapter(range, book, chapter) ? range : readingRangeFromPassage(here), mode };
}

/**
 * Reads the passage on screen: a chapter and those after it, or the chosen verses alone. Another translation of what
 * is being read begins at the same verse.
 */
export function readShownPassage(reference: string, versions: readonly string[]): void {
  const viewPassage = parsePassageReference(reference);
  if (!viewPassage) return;
  const { book, chapter } = viewPassage;
  const { chapter: current, verse } = usePassageTts.getState();
  const isBeingRead = verse && current?.book === book && passageContainsVerse(viewPassage, current.chapter, verse);
  const thisAlone = { range: readingRangeFromPassage(viewPassage), mode: 'once' as const };
  startPassageRangeReading({
    plan: isWholeChapter(viewPassage) ? readingPlan : () => thisAlone,
    viewPassage,
    versions,
    start: isBeingRead ? { ...current, verse } : { book, chapter },
    onError: (message) => notify({ type: 'error', message }),
  });
}
