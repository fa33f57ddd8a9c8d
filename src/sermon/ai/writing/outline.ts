import { type AnswerFields, fieldsOf, objectsOf, proseOf, textsOf } from '../../../ai';
import { isPlainObject, listOf, pickLocaleText } from '../../../platform';
import { sectionTargetChars } from './lengths';

interface Section {
  title: string;
  minor_points: string[];
  section_content: string;
}

type Point = AnswerFields & { point: string; sub_points: Section[] };

/** A sermon while it is written: the model's fields, with a body that has every section of its outline. */
export type Draft = AnswerFields & { title: string; introduction: string; conclusion: string; body: Point[] };

export interface Shape {
  onePoint: boolean;
  minutes: number;
}

/** The place of one section of the body. */
export interface SermonSectionSlot {
  id: string;
  label: string;
  pointIndex: number;
  subIndex: number;
  subTitle: string;
  minChars: number;
  illustration: boolean;
}

const NUMERALS = ['I', 'II', 'III'];
const ILLUSTRATION = 'E. Illustration';
/** Below this a section counts as not written. */
const BEGUN_CHARS = 80;

function section(label: string, korean: string, english = '') {
  const gloss = pickLocaleText(korean, english);
  return { label, title: gloss ? `${label} (${gloss})` : label };
}

export const outlineSections = (onePoint: boolean): { label: string; title: string }[] =>
  onePoint
    ? [
        section('A. Hook', '관심을 여는 도입', 'Opening'),
        section('B. Big Idea', '중심 메시지', 'Central Message'),
        section('C. Explanation', '본문 설명', 'Text Explanation'),
        section('D. Evidence', '본문 증거', 'Textual Evidence'),
        section(ILLUSTRATION, '예화'),
        section('F. Application', '적용'),
      ]
    : [
        section('A. Text', '본문'),
        section('B. Theology', '신학'),
        section('C. Demand', '요구'),
        section('D. Application', '실천'),
        {
          ...section('E. Christiform Transformation', '그리스도를 닮아감'),
          label: pickLocaleText('E. 변화', 'E. Transformation'),
        },
      ];

export const sermonSectionSlots = ({ onePoint, minutes }: Shape): SermonSectionSlot[] =>
  (onePoint ? [''] : NUMERALS).flatMap((numeral, pointIndex) =>
    outlineSections(onePoint).map(({ label, title }, subIndex) => ({
      id: onePoint ? `one-${subIndex}` : `multi-${pointIndex}-${subIndex}`,
      label: onePoint ? label : `${numeral}. ${label}`,
      pointIndex,
      subIndex,
      subTitle: title,
      minChars: sectionTargetChars(minutes, onePoint ? 'one' : 'multi'),
      illustration: label === ILLUSTRATION,
    })),
  );

const POINT_HEADINGS = [
  ['본문의 첫 단락', 'First section of the passage'],
  ['본문의 중심 메시지', 'Central message of the passage'],
  ['본문의 요구와 적용', 'Demand and application of the passage'],
] as const;

export function defaultPointHeading(index: number, sermon: AnswerFields): string {
  const [korean, english] = POINT_HEADINGS[index] ?? ['본문의 전개', 'Development of the passage'];
  const given = proseOf(listOf(sermon.point_headings)[index]).trim();
  return given || `${NUMERALS[index] ?? index + 1}. ${pickLocaleText(korean, english)}`;
}

/** A section is known by its letter: models reword the rest of the title, and space it as they like. */
const letterOf = (title: unknown): string => proseOf(title).replace(/\s/g, '').slice(0, 2);

function normalizePoint({ subPoints, ...point }: AnswerFields, heading: string, onePoint: boolean): Point {
  const written = objectsOf(point.sub_points ?? subPoints);
  const sub_points = outlineSections(onePoint).map(({ label, title }) => {
    const found = written.find((each) => letterOf(each.title) === letterOf(title)) ?? {};
    const minor = textsOf(found.minor_points);
    return { title, minor_points: minor.length ? minor : [label], section_content: proseOf(found.section_content) };
  });
  return {
    ...point,
    point: proseOf(point.point) || heading,
    scripture_ref: proseOf(point.scripture_ref),
    sub_points,
    illustration: proseOf(point.illustration),
  };
}

/** One point of six sections, or three of five. */
export function normalizeSermonOutline(sermon: AnswerFields, onePoint: boolean): Draft {
  const points = isPlainObject(sermon.body) ? [sermon.body] : listOf(sermon.body);
  const headings = onePoint
    ? [proseOf(sermon.big_idea) || 'I. Big Idea']
    : NUMERALS.map((_, index) => defaultPointHeading(index, sermon));
  return {
    ...sermon,
    title: proseOf(sermon.title),
    introduction: proseOf(sermon.introduction),
    conclusion: proseOf(sermon.conclusion),
    body: headings.map((heading, index) => normalizePoint(fieldsOf(points[index]), heading, onePoint)),
  };
}

export const getSectionContent = ({ body }: Draft, { pointIndex, subIndex }: SermonSectionSlot): string =>
  body[pointIndex]?.sub_points[subIndex]?.section_content.trim() ?? '';

export function setSectionContent(sermon: Draft, slot: SermonSectionSlot, text: string): Draft {
  const body = structuredClone(sermon.body);
  const changed = body[slot.pointIndex]?.sub_points[slot.subIndex];
  if (changed) changed.section_content = text;
  return { ...sermon, body, ...(slot.illustration && { illustration: text }) };
}

export const shortSlots = (sermon: Draft, shape: Shape): SermonSectionSlot[] =>
  sermonSectionSlots(shape).filter((slot) => getSectionContent(sermon, slot).length < slot.minChars);

export const unwrittenSlots = (sermon: Draft, shape: Shape): SermonSectionSlot[] =>
  sermonSectionSlots(shape).filter((slot) => getSectionContent(sermon, slot).length < BEGUN_CHARS);

export const allSectionsFilled = (sermon: Draft, shape: Shape): boolean => shortSlots(sermon, shape).length === 0;

export function mostSectionsFilled(sermon: Draft, shape: Shape): boolean {
  const all = sermonSectionSlots(shape).length;
  return all - unwrittenSlots(sermon, shape).length >= Math.ceil(all * 0.4);
}

export const isFrameFilled = ({ introduction, conclusion }: Draft, { minutes }: Shape): boolean =>
  [introduction, conclusion].every((text) => text.trim().length >= sectionTargetChars(minutes, 'intro'));

/** The characters of all that is preached. */
export const spokenLength = ({ introduction, body, conclusion }: Draft): number =>
  [introduction, conclusion, ...body.flatMap((point) => point.sub_points.map((each) => each.section_content))].reduce(
    (sum, text) => sum + text.trim().length,
    0,
  );
