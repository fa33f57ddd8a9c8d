import { type Fields, textOf, trimmedTextOf } from '../../platform';
import { holdsText } from '../text/letters';
import { joinParagraphs } from '../text/paragraphs';
import { underHeading, underIllustrationMarker } from '../text/taggedManuscript';
import {
  fitSubPoints,
  isWrittenSection,
  mainPointSectionText,
  type OutlinedPoint,
  subPointsOf,
  withoutSpentMainContent,
  withSectionText,
} from './mainPoints';
import {
  countFullSections,
  hasOnePointOutline,
  ONE_POINT_SECTION_KEYS,
  type OnePointSections,
  onePointLabels,
  splitOnePointSections,
} from './onePointText';

const ILLUSTRATION_AT = ONE_POINT_SECTION_KEYS.indexOf('illustration');

/** A point of a multi-point sermon passes too: ask `isPericopePoint` first. */
export function isBigIdeaPoint(point: unknown): boolean {
  const subs = subPointsOf(point);
  return (
    subs.length >= 4 &&
    subs.some((sub) => /^[A-F]\./i.test(trimmedTextOf(sub.title)) || trimmedTextOf(sub.section_content))
  );
}

/** Where empty sections get their text: the point's `main_content`, or the manuscript when that has more of them. */
export function pickOnePointSectionSource(point: Fields, manuscript = ''): OnePointSections {
  const [own = {}, fallback = {}] = [textOf(point.main_content), manuscript].map((text) =>
    hasOnePointOutline(text) ? splitOnePointSections(text) : {},
  );
  const isFuller = countFullSections(fallback) > countFullSections(own);
  return isFuller || !Object.keys(own).length ? fallback : own;
}

/** The point with exactly the six sections, each with one outline line and its text. */
export function normalizeBigIdeaPoint(
  point: Fields,
  { manuscriptFallback = '', isAiAnswer = false } = {},
): OutlinedPoint {
  const source = pickOnePointSectionSource(point, manuscriptFallback);
  const subs = fitSubPoints(
    point,
    onePointLabels(),
    ONE_POINT_SECTION_KEYS.map((key) => source[key]),
    { isAiAnswer },
  );
  const told = trimmedTextOf(point.illustration) || (subs[ILLUSTRATION_AT]?.section_content ?? '');
  const illustration = told.trim();
  if (!illustration) return withoutSpentMainContent({ ...point, sub_points: subs });
  const sub_points = subs.map((sub, at) =>
    at === ILLUSTRATION_AT
      ? { ...withSectionText(sub, illustration, { isAiAnswer }), section_content: illustration }
      : sub,
  );
  return withoutSpentMainContent({ ...point, illustration, sub_points });
}

/** The point as it stands in a manuscript. */
export function onePointBodyText(given: Fields): string {
  const point = normalizeBigIdeaPoint(given);
  const mainContent = textOf(point.main_content).trim();
  if (mainContent && !point.sub_points.some(isWrittenSection)) return mainContent;

  const illustration = textOf(point.illustration);
  const texts = point.sub_points.map(mainPointSectionText);
  if (illustration) {
    const others = joinParagraphs(texts.filter((_, at) => at !== ILLUSTRATION_AT));
    const isTold = illustration.length >= 24 && holdsText(others, illustration);
    texts[ILLUSTRATION_AT] = isTold ? '' : underIllustrationMarker(illustration);
  }
  return joinParagraphs(point.sub_points.map(({ title }, at) => underHeading(title, texts[at])));
}
