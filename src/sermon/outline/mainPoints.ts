// What the two outlines share: a sermon's `body` is a list of main points, each with its sections as sub-points.

import { type Fields, isPlainObject, listOf, splitSentences, textOf, trimmedTextOf } from '../../platform';
import { OUTLINE_TITLE, ROMAN_NUMERAL } from '../text/headings';
import { lettersOf } from '../text/letters';
import { joinParagraphs, longestText, nonEmptyLines, normalizeLineBreaks } from '../text/paragraphs';
import { ILLUSTRATION_MARKER, withoutIllustrationMarker } from '../text/tags';
import { isNearDuplicateText } from './onePointText';

/** `point`, `scripture_ref`, `main_content`, `illustration` and `sub_points`, as they were stored. */
type LooseSubPoint = Readonly<Record<string, unknown>>;

export type SermonSubPoint = Record<string, unknown> & {
  title: string;
  /** Its one line in the outline. */
  minor_points: string[];
  section_content: string;
};

export type OutlinedPoint = Fields & { sub_points: SermonSubPoint[] };

/** From this length on a section counts as written. */
export const SECTION_MIN_CHARS = 80;

export const subPointsOf = (point: unknown): LooseSubPoint[] =>
  isPlainObject(point) ? listOf(point.sub_points).map((sub) => (isPlainObject(sub) ? sub : { title: sub })) : [];

export const minorPointsOf = (sub: LooseSubPoint): string[] =>
  [sub.minor_points].flat().map(trimmedTextOf).filter(Boolean);

const withoutNumber = (text: string) => text.replace(/^\d+\.\s+/, '').trim();

export const firstMinorPointText = (sub: LooseSubPoint): string => withoutNumber(minorPointsOf(sub)[0] ?? '');

export const mainPointSectionText = (sub: LooseSubPoint): string =>
  trimmedTextOf(sub.section_content) || joinParagraphs(minorPointsOf(sub));

export const isWrittenSection = (sub: LooseSubPoint): boolean => mainPointSectionText(sub).length >= SECTION_MIN_CHARS;

/** The first sentence, of at most 80 characters. */
export function outlineLineFromText(text: string): string {
  const [line = ''] = withoutNumber(withoutIllustrationMarker(text)).split('\n');
  const [sentence = ''] = splitSentences(line);
  return sentence.length > 80 ? `${sentence.slice(0, 77).trim()}…` : sentence.trim();
}

/** An AI may put a section's whole text where its outline line belongs. */
export function splitOutlineAndBody(
  outlineCandidate: string,
  bodyCandidate: string,
): { outline: string; body: string } {
  const [outline, body] = [outlineCandidate.trim(), bodyCandidate.trim()];
  const holdsText = body
    ? isNearDuplicateText(outline, body)
    : outline.length >= SECTION_MIN_CHARS || outline.includes('\n');
  const text = longestText(outline, body);
  return holdsText ? { outline: outlineLineFromText(text), body: text } : { outline, body };
}

export function removeIllustrationFromSection(sectionText: string, illustrationText: string): string {
  const [section, illustration] = [sectionText.trim(), withoutIllustrationMarker(illustrationText)];
  if (illustration.length < 40) return section;
  // Asked first, so that the words around the illustration stay.
  if (section.includes(illustration))
    return normalizeLineBreaks(section.replace(illustration, '').replaceAll(ILLUSTRATION_MARKER, ''));
  return section.length <= illustration.length && isNearDuplicateText(section, illustration) ? '' : section;
}

/** Only an AI's answer is sorted: a preacher's words stay in the field where they were typed. */
export interface OutlineOrigin {
  isAiAnswer?: boolean;
}

export function withSectionText(
  sub: SermonSubPoint,
  text: string,
  { outlineText = sub.minor_points[0] ?? '', isAiAnswer }: OutlineOrigin & { outlineText?: string } = {},
): SermonSubPoint {
  // Nobody types a line break into an outline's line.
  const isMixedUp = isAiAnswer || (!text && outlineText.includes('\n'));
  const { outline, body } = isMixedUp ? splitOutlineAndBody(outlineText, text) : { outline: outlineText, body: text };
  return { ...sub, minor_points: [outline], section_content: body };
}

/**
 * One sub-point for each title. An empty one takes its text from `reserve`; those beyond the last title go to the end
 * of the last section.
 */
export function fitSubPoints(
  point: Fields,
  titles: readonly string[],
  reserve: readonly (string | undefined)[],
  origin?: OutlineOrigin,
): SermonSubPoint[] {
  const given = subPointsOf(point);
  const surplus = joinParagraphs(
    given.slice(titles.length).flatMap((sub) => [trimmedTextOf(sub.title), mainPointSectionText(sub)]),
  );
  return titles.map((title, at) => {
    const sub = given[at] ?? {};
    const outline = joinParagraphs(minorPointsOf(sub));
    const spare = reserve[at] ?? '';
    const fitted = withSectionText(
      { ...sub, title: trimmedTextOf(sub.title) || title, minor_points: [], section_content: '' },
      trimmedTextOf(sub.section_content) || (isNearDuplicateText(spare, outline) ? '' : spare),
      { ...origin, outlineText: outline },
    );
    if (!surplus || at < titles.length - 1) return fitted;
    return { ...fitted, section_content: joinParagraphs([mainPointSectionText(fitted), surplus]) };
  });
}

const LEADING_HEADING = new RegExp(
  String.raw`^(?:(?:${OUTLINE_TITLE}|본론$)(?:\s*\([^()]*\))?:?|${ROMAN_NUMERAL}\.)`,
  'iu',
);

/** `main_content` is emptied once the sections are written and say all that it says. */
export function withoutSpentMainContent(point: OutlinedPoint): OutlinedPoint {
  const { sub_points: subs } = point;
  if (!subs.every(isWrittenSection)) return point;
  const said = lettersOf(
    [point.point, point.illustration, ...subs.flatMap((sub) => [sub.title, mainPointSectionText(sub)])]
      .map(textOf)
      .join(''),
  );
  const isSaid = (line: string) => said.includes(lettersOf(line.replace(LEADING_HEADING, '')));
  return nonEmptyLines(textOf(point.main_content)).every(isSaid) ? { ...point, main_content: '' } : point;
}
