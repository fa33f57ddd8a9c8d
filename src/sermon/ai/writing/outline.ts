import { type AnswerFields, proseOf, withoutOwnName } from '../../../ai';
import { fieldsOf, isPlainObject, listOf, pickLocaleText } from '../../../platform';
import { outlineLineFromText } from '../../outline/mainPoints';
import { withoutHeadingLines } from '../../outline/onePointText';
import { pericopePointHeadings } from '../../outline/pericope';
import { toRomanNumeral, withoutOrdinal } from '../../text';
import { sectionTargetChars } from './lengths';

interface Section {
  title: string;
  minor_points: string[];
  section_content: string;
}

type Point = AnswerFields & Record<'point' | 'scripture_ref' | 'illustration', string> & { sub_points: Section[] };

/** A sermon while it is written: the model's fields, with a body that has every section of its outline. */
export type Draft = AnswerFields & { title: string; introduction: string; conclusion: string; body: Point[] };

export type ApprovedPoint = Record<'heading' | 'verses', string>;

export interface Shape {
  onePoint: boolean;
  minutes: number;
  /** As many as the preacher chose. None leaves the points to the model. */
  approvedPoints?: readonly ApprovedPoint[];
}

const USUAL_POINTS = 3;

export const countPoints = ({ onePoint, approvedPoints }: Omit<Shape, 'minutes'>): number =>
  onePoint ? 1 : approvedPoints?.length || USUAL_POINTS;

/** How long a section of the body is to be. */
export const sectionChars = (shape: Shape): number =>
  sectionTargetChars(shape.minutes, shape.onePoint ? 'one' : 'multi', countPoints(shape));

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

/** "A. Hook (관심을 여는 도입)" is also called "Hook", "관심을 여는 도입" and by each of its words. */
export const namesOfSection = (title: string): string[] => [
  title,
  ...title.split(/[()]/),
  ...title.split(/[\s()]+/).filter(({ length }) => length > 1),
];

export const NAMES_OF_FRAME: Readonly<Record<string, readonly string[]>> = {
  introduction: ['서론', 'Introduction'],
  conclusion: ['결론', 'Conclusion'],
};

/** "[예화]" is the mark of a story. Models also write "[예화]: …" and "[예화: 두 손]". */
const STORY = /^\[(예화|Illustration)(?:\]:[ \t]*|:[ \t]*([^[\]\n]+)\])/i;

/** What a model wrote for a section, below whose title it will stand. */
export const textOfSection = (title: string, text: string): string =>
  /^\[(?:예화|Illustration)[\]:]/i.test(text)
    ? text.replace(STORY, '[$1] $2')
    : withoutOwnName(text, namesOfSection(title));

export function sermonSectionSlots(shape: Shape): SermonSectionSlot[] {
  const { onePoint } = shape;
  const minChars = sectionChars(shape);
  return Array.from({ length: countPoints(shape) }, (_, pointIndex) =>
    outlineSections(onePoint).map(({ label, title }, subIndex) => ({
      id: onePoint ? `one-${subIndex}` : `multi-${pointIndex}-${subIndex}`,
      label: onePoint ? label : `${toRomanNumeral(pointIndex + 1)}. ${label}`,
      pointIndex,
      subIndex,
      subTitle: title,
      minChars,
      illustration: label === ILLUSTRATION,
    })),
  ).flat();
}

const POINT_HEADINGS = [
  ['본문의 첫 단락', 'First section of the passage'],
  ['본문의 중심 메시지', 'Central message of the passage'],
  ['본문의 요구와 적용', 'Demand and application of the passage'],
] as const;

/** What a point is called that nobody has named. */
function defaultPointHeading(index: number): string {
  const [korean, english] = POINT_HEADINGS[index] ?? ['본문의 전개', 'Development of the passage'];
  return pickLocaleText(korean, english);
}

/** Models number some of their headings, and not always by their place. */
const nameOfPoint = ({ point }: Point, index: number): string =>
  point.replace(/^\s*(?:[IVX]+|\d+)\s*[.)](?!\d)\s*/, '').trim() || defaultPointHeading(index);

/** A manuscript knows the heading of a point by its numeral. */
const numbered = (heading: string, index: number): string => `${toRomanNumeral(index + 1)}. ${heading}`;

export const pointHeadings = ({ body }: Draft): string[] =>
  body.map((point, index) => numbered(nameOfPoint(point, index), index));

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
  const letter = /^\W*([A-F])(?![A-Za-z])/.exec(name)?.[1];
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

/** The first of these fields that says something, however it is spelt. */
const textCalled = (point: AnswerFields, ...names: string[]): string =>
  names
    .map((name) => proseOf(Object.entries(point).find(([given]) => plain(given) === plain(name))?.[1]).trim())
    .find(Boolean) ?? '';

function normalizePoint(point: AnswerFields, onePoint: boolean): Point {
  const { sections, subPoints, ...own } = point;
  const outline = outlineSections(onePoint);
  const written = sectionTexts(
    point,
    outline.map(({ title }) => title),
  );
  const story = textOfSection('Illustration (예화)', textCalled(point, 'illustration'));
  const sub_points = outline.map(({ label, title }, at) => {
    const own = textOfSection(title, written[at] ?? '');
    // A one-point sermon has one story, its own section. Some models write it elsewhere, and only point to it there.
    const text = onePoint && label === ILLUSTRATION && story.length > own.length ? story : own;
    return { title, minor_points: [outlineLineFromText(text)], section_content: text };
  });
  return {
    ...own,
    point: withoutOrdinal(textCalled(point, 'point', 'heading', 'title')),
    scripture_ref: textCalled(point, 'scripture_ref', 'reference').replace(/^\((.+)\)$/, '$1'),
    sub_points,
    illustration: onePoint ? '' : story,
  };
}

/** Several points may come as an object with a name or a number for each. */
function pointsIn(body: unknown, onePoint: boolean): unknown[] {
  if (!isPlainObject(body)) return listOf(body);
  const values = Object.values(body);
  return !onePoint && values.every(isPlainObject) ? values : [body];
}

/** One point of six sections, or several of five. A point without a name has none yet. */
export function normalizeSermonOutline(sermon: AnswerFields, shape: Omit<Shape, 'minutes'>): Draft {
  const { onePoint, approvedPoints = [] } = shape;
  const given = pointsIn(sermon.body, onePoint);
  // The six sections of the one point, without the point.
  const points = onePoint && given.length > 1 && !fieldsOf(given[0]).sub_points ? [{ sections: given }] : given;
  return {
    ...sermon,
    title: proseOf(sermon.title),
    introduction: proseOf(sermon.introduction),
    conclusion: proseOf(sermon.conclusion),
    body: Array.from({ length: countPoints(shape) }, (_, index) => {
      const point = normalizePoint(fieldsOf(points[index]), onePoint);
      if (onePoint) return { ...point, point: point.point || proseOf(sermon.big_idea) || 'I. Big Idea' };
      const approved = approvedPoints[index];
      return {
        ...point,
        point: approved?.heading || point.point,
        scripture_ref: approved?.verses || point.scripture_ref,
      };
    }),
  };
}

/**
 * The outline as the sermon keeps it, with its numerals. A point of which the model wrote nothing is one for the preacher
 * to fill, like those of a new outline; what the preacher approved stays as it is.
 */
export function numberedOutline(sermon: Draft, { onePoint, approvedPoints }: Shape): Draft {
  if (onePoint) return sermon;
  const isKept = ({ sub_points, illustration }: Point) =>
    Boolean(approvedPoints?.length || illustration || sub_points.some((each) => each.section_content));
  const points = sermon.body.map((point, at) => ({ ...point, point: nameOfPoint(point, at) }));
  const kept = points.filter(isKept).map((point, at) => ({ ...point, point: numbered(point.point, at) }));
  const headings = pericopePointHeadings().slice(kept.length);
  const open = points.filter((point) => !isKept(point));
  return {
    ...sermon,
    body: [...kept, ...open.map((point, at) => ({ ...point, point: headings[at] ?? '', scripture_ref: '' }))],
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

/** A model may name a part within another. */
export function withoutInnerHeadings(sermon: Draft): Draft {
  const body = structuredClone(sermon.body);
  for (const { sub_points } of body)
    for (const each of sub_points) each.section_content = withoutHeadingLines(each.section_content);
  const { introduction, conclusion } = sermon;
  return {
    ...sermon,
    introduction: withoutHeadingLines(introduction),
    conclusion: withoutHeadingLines(conclusion),
    body,
  };
}

export const shortSlots = (sermon: Draft, shape: Shape): SermonSectionSlot[] =>
  sermonSectionSlots(shape).filter((slot) => getSectionContent(sermon, slot).length < slot.minChars);

export const unwrittenSlots = (sermon: Draft, shape: Shape): SermonSectionSlot[] =>
  sermonSectionSlots(shape).filter((slot) => getSectionContent(sermon, slot).length < BEGUN_CHARS);

/** However short it is, a prayer speaks to God. */
const PRAYER = /아멘|소서|(?:주|하나)님|아버지|\b(?:amen|Lord|God|Father)\b/i;

/** Without parts of a few words, which only say why there is no more. */
export function withoutScraps(sermon: Draft, shape: Shape): Draft {
  const written = (text: string) => (text.trim().length < BEGUN_CHARS ? '' : text);
  const prayed = (value: unknown) => (PRAYER.test(proseOf(value)) ? value : written(proseOf(value)));
  return unwrittenSlots(sermon, shape).reduce<Draft>((kept, slot) => setSectionContent(kept, slot, ''), {
    ...sermon,
    introduction: written(sermon.introduction),
    conclusion: written(sermon.conclusion),
    opening_prayer: prayed(sermon.opening_prayer),
    closing_prayer: prayed(sermon.closing_prayer),
  });
}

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
  [introduction, conclusion].every((text) => text.trim().length >= sectionTargetChars(minutes, 'intro'));

/** The characters of all that is preached. */
export const spokenLength = ({ introduction, body, conclusion }: Draft): number =>
  [introduction, conclusion, ...body.flatMap((point) => point.sub_points.map((each) => each.section_content))].reduce(
    (sum, text) => sum + text.trim().length,
    0,
  );
