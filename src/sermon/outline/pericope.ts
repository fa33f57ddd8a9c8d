// A multi-point sermon of the pericope method: every main point has the five sections A to E.

import { type Fields, pickLocaleText, textOf, trimmedTextOf } from '../../platform';
import { frameHeadings, ROMAN_NUMERAL, VERSE_NUMBER } from '../text/headings';
import { holdsText } from '../text/letters';
import { blocksOfText } from '../text/manuscriptBlocks';
import { joinParagraphs, normalizeLineBreaks } from '../text/paragraphs';
import { underHeading, underIllustrationMarker } from '../text/taggedManuscript';
import {
  fitSubPoints,
  isWrittenSection,
  mainPointSectionText,
  type OutlinedPoint,
  removeIllustrationFromSection,
  type SermonSubPoint,
  subPointsOf,
  withoutSpentMainContent,
  withSectionText,
} from './mainPoints';
import { cutAtHeadings, headingPattern } from './onePointText';
import { stripTrailingPointReference, trailingPointReference } from './pointReferences';

const SECTION_TITLES = {
  ko: [
    'A. Text (본문)',
    'B. Theology (신학)',
    'C. Demand (요구)',
    'D. Application (실천)',
    'E. Response (본문에 대한 응답)',
  ],
  en: ['A. Text', 'B. Theology', 'C. Demand', 'D. Application', 'E. Response'],
} as const;

/** What AI drafts call the last section, with and without the terms of the method. */
const DRAFTED_TITLES = [
  'E. Christiform Transformation (그리스도를 닮아감)',
  'E. Christiform Transformation',
  'E. Response to the passage (본문에 대한 응답)',
  'E. Response to the passage',
];

/** In both languages, the longer ones first. */
export const PERICOPE_SECTION_TITLES: readonly string[] = [
  ...DRAFTED_TITLES,
  ...SECTION_TITLES.ko,
  ...SECTION_TITLES.en,
];

const sectionTitles = (): readonly string[] => pickLocaleText(SECTION_TITLES.ko, SECTION_TITLES.en);

const SECTION_KEYS = ['text', 'theology', 'demand', 'application', 'christiform'] as const;
type SectionKey = (typeof SECTION_KEYS)[number];

const HEADINGS: Readonly<Record<SectionKey, RegExp>> = {
  text: headingPattern(String.raw`A\. *(?:Text|본문)`),
  theology: headingPattern(String.raw`B\. *(?:Theology|신학)`),
  demand: headingPattern(String.raw`C\. *(?:Demand|요구)`),
  application: headingPattern(String.raw`D\. *(?:Application|실천|적용)`),
  christiform: headingPattern(
    String.raw`E\. *(?:Response(?: to the passage)?|Christiform(?: Transformation)?|본문에 *대한 *응답|그리스도[^(:\n]*)`,
  ),
};
export const PERICOPE_HEADINGS: readonly RegExp[] = SECTION_KEYS.map((key) => HEADINGS[key]);

/** What may be a verse is a fifth point only after a fourth. */
const BEFORE_POINT = new RegExp(String.raw`^(?=${ROMAN_NUMERAL}\.(?! *[A-Z]\.))(?!${VERSE_NUMBER}(?<!^IV\.[^]*))`, 'm');
const CONCLUSION = /^(?:결론|Conclusion)(?: *\([^()\n]*\))? *[:：]? *$/m;
const AFTER_ILLUSTRATION = new RegExp(String.raw`^(?:${ROMAN_NUMERAL}\. |A\. *(?:Text|본문)|결론(?!\S))`, 'm');

export function isPericopePoint(point: unknown): boolean {
  const subs = subPointsOf(point);
  const titles = subs.map(({ title }) => textOf(title)).join(' ');
  if (subs.length < 4 || /Hook|Big *Idea/i.test(titles)) return false;
  return (
    /Text|Theology|Demand|Christiform|본문|신학|요구/i.test(titles) ||
    subs.some((sub) => trimmedTextOf(sub.section_content))
  );
}

export const bodyUsesPericopeOutline = (body: readonly unknown[] | null | undefined): boolean =>
  (body?.length ?? 0) > 1 || isPericopePoint(body?.[0]);

export const isPericopeManuscript = (text: string): boolean =>
  /^A\. *Text\b/im.test(text) &&
  /^B\. *Theology\b/im.test(text) &&
  /^(?:C\. *Demand\b|(?:I{1,3}|IV|V)\. )/im.test(text);

/** @public */
export const isCompletePericopeBody = (subPoints: readonly Readonly<Record<string, unknown>>[]): boolean =>
  subPoints.length >= SECTION_KEYS.length && subPoints.slice(0, SECTION_KEYS.length).every(isWrittenSection);

/** @public */
export const pericopeSectionText = mainPointSectionText;

/** An illustration runs from its marker to the next part of the outline. */
export function splitIllustrationMarker(text: string): { body: string; illustration: string } {
  const marker = blocksOfText(text).find(({ kind }) => kind === 'illustration');
  if (!marker) return { body: text.trim(), illustration: '' };
  const rest = text.slice(marker.end);
  const end = AFTER_ILLUSTRATION.exec(rest)?.index ?? rest.length;
  return {
    body: joinParagraphs([text.slice(0, marker.start).trim(), rest.slice(end).trim()]),
    illustration: rest.slice(0, end).trim(),
  };
}

/** The text of each main point, with its heading. */
export function splitPericopePoints(manuscript: string): string[] {
  const text = normalizeLineBreaks(manuscript);
  const start = text.search(BEFORE_POINT);
  const [body = ''] = start < 0 ? [] : text.slice(start).split(CONCLUSION);
  return body ? body.split(BEFORE_POINT).map((point) => point.trim()) : [];
}

export function textBeforePoints(manuscript: string): string {
  const text = normalizeLineBreaks(manuscript);
  const start = text.search(BEFORE_POINT);
  return (start < 0 ? text : text.slice(0, start)).trim();
}

function readPoint(pointText: string) {
  const parts = cutAtHeadings(pointText, HEADINGS, 'first').parts.map(({ key, body }) => ({
    key,
    ...splitIllustrationMarker(body),
  }));
  const sections: Partial<Record<SectionKey, string>> = Object.fromEntries(
    parts.filter(({ body }) => body).map(({ key, body }) => [key, body]),
  );
  // Read section by section: an illustration in the middle must not take the later sections with it.
  const illustration = parts.length
    ? joinParagraphs(parts.map((part) => part.illustration))
    : splitIllustrationMarker(pointText).illustration;
  return { sections, illustration };
}

export const splitPericopeSections = (pointText: string) => readPoint(pointText).sections;

const UNNAMED_POINT = new RegExp(String.raw`^(?:${ROMAN_NUMERAL}\.)?\s*(?:대지|Point)?$`);
/** "II. 대지" is how the frame calls it. */
export const isPointNamed = (title: unknown): boolean => !UNNAMED_POINT.test(trimmedTextOf(title));

/** A point of the manuscript with its own heading. What stands before its sections belongs to the first. */
function readWrittenPoint(manuscript: string, pointIndex: number) {
  const [heading = '', ...lines] = (splitPericopePoints(manuscript)[pointIndex] ?? '').split('\n');
  const text = lines.join('\n');
  const { sections, illustration } = readPoint(text);
  const { lead, parts } = cutAtHeadings(text, HEADINGS, 'first');
  const before = splitIllustrationMarker(parts.length ? lead : text).body;
  return {
    heading: heading.trim(),
    illustration,
    sections: { ...sections, text: joinParagraphs([before, sections.text]) },
  };
}

/** The introduction and the conclusion with their headings, without the points between them. */
export function pericopeFrameText(manuscript: string): string {
  const text = normalizeLineBreaks(manuscript);
  const [start, end] = [text.search(BEFORE_POINT), text.search(CONCLUSION)];
  return joinParagraphs([start < 0 ? '' : text.slice(0, start).trim(), end < start ? '' : text.slice(end).trim()]);
}

/** An AI may tell its illustration within a section, in its own field, or in both. */
function withOneIllustration(subs: readonly SermonSubPoint[], own: string, written: string) {
  const sections = subs.map((sub) => splitIllustrationMarker(sub.section_content));
  let illustration = written && written.length >= splitIllustrationMarker(own).illustration.length ? written : own;
  // One that stands in a section alone is kept as well.
  for (const section of sections) {
    if (!holdsText(illustration, section.illustration))
      illustration = joinParagraphs([illustration, section.illustration]);
  }
  const sub_points = subs.map((sub, at) =>
    withSectionText(sub, removeIllustrationFromSection(sections[at]?.body ?? '', illustration), { isAiAnswer: true }),
  );
  return { illustration, sub_points };
}

/** The point with exactly the five sections. What is empty is filled from the manuscript. */
export function normalizePericopePoint(
  point: Fields,
  { manuscriptFallback = '', pointIndex = 0, isAiAnswer = false } = {},
): OutlinedPoint {
  const written = readWrittenPoint(manuscriptFallback, pointIndex);
  const subs = fitSubPoints(
    point,
    sectionTitles(),
    SECTION_KEYS.map((key) => written.sections[key]),
    { isAiAnswer },
  );
  const own = textOf(point.illustration).trim();
  const isTold = subs.some((sub) => holdsText(sub.section_content, written.illustration));
  const { illustration, sub_points } = isAiAnswer
    ? withOneIllustration(subs, own, written.illustration)
    : { illustration: own || (isTold ? '' : written.illustration), sub_points: subs };
  const isNamed = !written.heading || isPointNamed(point.point);
  return withoutSpentMainContent({
    ...point,
    ...(!isNamed && { point: written.heading }),
    ...(illustration && { illustration }),
    sub_points,
  });
}

/** The point as it stands in a manuscript. */
export function pericopePointText(given: Fields): string {
  const point = normalizePericopePoint(given);
  const written = trimmedTextOf(point.point);
  const reference = trimmedTextOf(point.scripture_ref) || trailingPointReference(written);
  const isNamed = reference && written.endsWith(`(${reference})`);
  const heading = isNamed ? written : `${stripTrailingPointReference(written)}${reference && ` (${reference})`}`.trim();
  const mainContent = textOf(point.main_content).trim();

  const sections = point.sub_points.map(
    (sub) =>
      underHeading(sub.title, mainPointSectionText(sub)) ||
      // A title of the preacher's own says something also without a text.
      (!PERICOPE_SECTION_TITLES.includes(sub.title) && sub.title),
  );
  const text =
    mainContent && !point.sub_points.some(isWrittenSection)
      ? joinParagraphs([!mainContent.startsWith(heading) && heading, mainContent])
      : joinParagraphs([heading, ...sections]);
  const illustration = textOf(point.illustration);
  // The heading of a new outline under which nobody has written.
  if (!illustration && text === heading && UNNAMED_POINT.test(heading)) return '';
  const isTold = illustration.length >= 24 && holdsText(text, illustration);
  return joinParagraphs([text, !isTold && underIllustrationMarker(illustration)]);
}

export const pericopeBodyText = (body: readonly Fields[]): string => joinParagraphs(body.map(pericopePointText));

export const pericopePointHeadings = (): string[] =>
  ['I', 'II', 'III'].map((numeral) => `${numeral}. ${pickLocaleText('대지', 'Point')}`);

export const buildPericopeOutlineTemplate = (): string =>
  joinParagraphs([
    frameHeadings(false).intro,
    ...pericopePointHeadings().flatMap((heading) => [heading, ...sectionTitles()]),
    pickLocaleText('결론 (Conclusion)', 'Conclusion'),
  ]);
