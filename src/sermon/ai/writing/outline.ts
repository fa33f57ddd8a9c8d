import { type AnswerFields, fieldsOf, proseOf, textsOf } from '../../../ai';
import { isPlainObject, listOf, pickLocaleText } from '../../../platform';
import { outlineLineFromText } from '../../outline/mainPoints';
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

type Written = { name: string; text: string };

/** The sections of a point, which models give as a list, as an object with a name for each, or among the point's own fields. */
function writtenSections(point: AnswerFields): Written[] {
  const inside = point.sections ?? point.sub_points ?? point.subPoints;
  if (Array.isArray(inside))
    return inside.map((each) => {
      if (!isPlainObject(each)) return { name: '', text: proseOf(each) };
      const { title, name, heading, section_content, minor_points, ...others } = each;
      const text = proseOf(section_content ?? others.content ?? others.text ?? Object.values(others)[0]);
      return { name: proseOf(title ?? name ?? heading), text };
    });
  const named = isPlainObject(inside) ? inside : point;
  return Object.entries(named)
    .filter(([name]) => inside || /^[A-F](?:[^a-z]|$)/.test(name))
    .map(([name, text]) => ({ name, text: proseOf(text) }));
}

const plain = (name: string): string => name.toLowerCase().replace(/[^\p{L}]/gu, '');

/** By its letter, else by its name in either language. */
const isNamed = (name: string, title: string): boolean => {
  const letter = /^\W*([A-F])(?![a-z])/.exec(name)?.[1];
  if (letter) return letter === title.charAt(0);
  const names = title.slice(2).split(/[()]/).map(plain);
  return (
    plain(name) !== '' && names.some((known) => known && (plain(name).includes(known) || known.includes(plain(name))))
  );
};

/** The text of each section. What no name tells stands where it was written. */
function sectionTexts(point: AnswerFields, titles: readonly string[]): string[] {
  const written = writtenSections(point);
  const found = titles.map((title) => written.find(({ name }) => isNamed(name, title)));
  return found.map((section, at) => {
    const inPlace = written[at];
    return (section ?? (inPlace && !found.includes(inPlace) ? inPlace : null))?.text ?? '';
  });
}

/** A manuscript knows the heading of a point by its numeral. */
const numbered = (heading: string, index: number): string =>
  /^(?:[IVX]+|\d+)\s*[.)]/.test(heading.trim()) ? heading : `${NUMERALS[index]}. ${heading}`;

function normalizePoint(point: AnswerFields, heading: string, onePoint: boolean): Point {
  const { sections, subPoints, ...own } = point;
  const outline = outlineSections(onePoint);
  const written = sectionTexts(
    point,
    outline.map(({ title }) => title),
  );
  const story = proseOf(point.illustration);
  const sub_points = outline.map(({ label, title }, at) => {
    // A one-point sermon has one story, its own section.
    const text = written[at] || (onePoint && label === ILLUSTRATION ? story : '');
    return { title, minor_points: [outlineLineFromText(text)], section_content: text };
  });
  return {
    ...own,
    point: proseOf(point.point) || heading,
    scripture_ref: proseOf(point.scripture_ref),
    sub_points,
    illustration: onePoint ? '' : story,
  };
}

/** One point of six sections, or three of five. */
export function normalizeSermonOutline(sermon: AnswerFields, onePoint: boolean): Draft {
  const given = isPlainObject(sermon.body) ? [sermon.body] : listOf(sermon.body);
  // The six sections of the one point, without the point.
  const points = onePoint && given.length > 1 && !fieldsOf(given[0]).sub_points ? [{ sections: given }] : given;
  const headings = onePoint
    ? [proseOf(sermon.big_idea) || 'I. Big Idea']
    : NUMERALS.map((_, index) => defaultPointHeading(index, sermon));
  // With more or fewer than the sermon's three, nobody knows which is which.
  const approved = textsOf(sermon.point_headings);
  const names = approved.length === NUMERALS.length ? approved : [];
  const moves = names.length ? listOf(sermon.sermon_moves).map(fieldsOf) : [];
  return {
    ...sermon,
    title: proseOf(sermon.title),
    introduction: proseOf(sermon.introduction),
    conclusion: proseOf(sermon.conclusion),
    body: headings.map((heading, index) => {
      const point = normalizePoint(fieldsOf(points[index]), heading, onePoint);
      if (onePoint) return point;
      const scripture_ref = proseOf(moves[index]?.textRange) || point.scripture_ref;
      return { ...point, point: numbered(names[index] ?? point.point, index), scripture_ref };
    }),
  };
}

export const getSectionContent = ({ body }: Draft, { pointIndex, subIndex }: SermonSectionSlot): string =>
  body[pointIndex]?.sub_points[subIndex]?.section_content.trim() ?? '';

export function setSectionContent(sermon: Draft, slot: SermonSectionSlot, text: string): Draft {
  const body = structuredClone(sermon.body);
  const changed = body[slot.pointIndex]?.sub_points[slot.subIndex];
  if (changed) Object.assign(changed, { section_content: text, minor_points: [outlineLineFromText(text)] });
  return { ...sermon, body };
}

/** Models miss a length by a little more often than not. Another request for the last sentences isn't worth its price. */
const isLongEnough = (text: string, characters: number): boolean => text.trim().length >= characters * 0.8;

export const shortSlots = (sermon: Draft, shape: Shape): SermonSectionSlot[] =>
  sermonSectionSlots(shape).filter((slot) => !isLongEnough(getSectionContent(sermon, slot), slot.minChars));

export const unwrittenSlots = (sermon: Draft, shape: Shape): SermonSectionSlot[] =>
  sermonSectionSlots(shape).filter((slot) => getSectionContent(sermon, slot).length < BEGUN_CHARS);

/** Whether a part of the sermon is missing. */
export const hasGaps = (sermon: Draft, shape: Shape): boolean =>
  unwrittenSlots(sermon, shape).length > 0 ||
  [sermon.introduction, sermon.conclusion].some((text) => text.trim().length < BEGUN_CHARS);

export const allSectionsFilled = (sermon: Draft, shape: Shape): boolean => shortSlots(sermon, shape).length === 0;

export function mostSectionsFilled(sermon: Draft, shape: Shape): boolean {
  const all = sermonSectionSlots(shape).length;
  return all - unwrittenSlots(sermon, shape).length >= Math.ceil(all * 0.4);
}

export const isFrameFilled = ({ introduction, conclusion }: Draft, { minutes }: Shape): boolean =>
  [introduction, conclusion].every((text) => isLongEnough(text, sectionTargetChars(minutes, 'intro')));

/** The characters of all that is preached. */
export const spokenLength = ({ introduction, body, conclusion }: Draft): number =>
  [introduction, conclusion, ...body.flatMap((point) => point.sub_points.map((each) => each.section_content))].reduce(
    (sum, text) => sum + text.trim().length,
    0,
  );
