// Where the words of the outline stand: each of its fields shows a stretch of the manuscript, and is written there.
import { type Fields, textOf, trimmedTextOf } from '../../platform';
import { mainPointSectionText, subPointsOf } from '../outline/mainPoints';
import { ONE_POINT_HEADINGS, sectionHeadingIn } from '../outline/onePointText';
import { PERICOPE_HEADINGS, splitPericopePoints } from '../outline/pericope';
import { stripTrailingPointReference, trailingPointReference } from '../outline/pointReferences';
import { toRomanNumeral } from '../text/headings';
import { type ManuscriptBlock, manuscriptBlocks, namesPassages } from '../text/manuscriptBlocks';
import { nonEmptyLines } from '../text/paragraphs';
import { fieldText, parseSermonBody } from './mainText';
import { detectSermonType } from './sermonType';

/** "introduction"; for a point "0", its title, then "0.0", its first section, and "0.story", its illustration. */
export type FieldName = string;

/** With its verses: "II. 보내심 (4–6절)". */
export function titleOf({ point, scripture_ref }: Fields): string {
  const title = trimmedTextOf(point);
  const verses = trimmedTextOf(scripture_ref) || trailingPointReference(title);
  return title && `${stripTrailingPointReference(title)}${verses && ` (${verses})`}`;
}

/** The texts of the outline, in the order of a sermon. */
export function outlineFields(sermon: Fields): Map<FieldName, string> {
  const isOnePoint = detectSermonType(sermon) === 'one-point';
  const points = parseSermonBody(sermon.body).slice(0, isOnePoint ? 1 : undefined);
  const fieldsOf = (point: Fields, at: number): [FieldName, string][] => [
    [`${at}`, titleOf(point)],
    ...subPointsOf(point).map((sub, section): [FieldName, string] => [
      `${at}.${section}`,
      fieldText(mainPointSectionText(sub)),
    ]),
    // In a one-point sermon it is one of the sections.
    [`${at}.story`, isOnePoint ? '' : fieldText(point.illustration)],
  ];
  return new Map([
    ['opening_prayer', fieldText(sermon.opening_prayer)],
    ['introduction', fieldText(sermon.introduction)],
    ...points.flatMap(fieldsOf),
    ['conclusion', fieldText(sermon.conclusion)],
    ['closing_prayer', fieldText(sermon.closing_prayer)],
  ]);
}

export interface WrittenLine {
  text: string;
  block: ManuscriptBlock;
  /** Where it begins in its block, which may hold several lines, or a heading before it. */
  at: number;
}

export interface WrittenField {
  heading?: ManuscriptBlock;
  lines: WrittenLine[];
}

export interface WrittenOutline {
  fields: Map<FieldName, WrittenField>;
  blocks: readonly ManuscriptBlock[];
  /** The sermon below its title and the line that names the passage. */
  text: readonly ManuscriptBlock[];
}

const linesIn = (block: ManuscriptBlock, from = 0): WrittenLine[] =>
  Array.from(block.text.slice(from).matchAll(/\S(?:.*\S)?/g), ({ 0: text, index }) => ({
    text,
    block,
    at: from + index,
  }));

interface Line {
  block: ManuscriptBlock;
  /** By its markup, and not only by its words. */
  isHeading: boolean;
  /** What it opens. */
  part?: 'introduction' | 'body' | 'point' | 'section' | 'story' | 'conclusion';
  /** Which one of its point. */
  section?: number;
  /** Of the heading, behind which text may stand. */
  length?: number;
}

/** "서론", "III. 결론", "[결론]" and "결론: 주님은 …". */
const FRAME =
  /^(?:(?:[IVX]+|[Ⅰ-Ⅻ]|\d)\. *)?\[?(?:(서론|Introduction)|(본론|Body)|결론|Conclusion)\]?(?: *\([^()\n]*\))? *(?:[:：] *|(?=\n|$))/i;

function openedBy({ text, kind }: ManuscriptBlock, isOnePoint: boolean): Partial<Line> {
  const [frame, introduction, body] = FRAME.exec(text) ?? [];
  if (frame !== undefined)
    return { part: introduction ? 'introduction' : body ? 'body' : 'conclusion', length: frame.length };
  const [line = ''] = text.split('\n', 1);
  if (kind === 'illustration') return { part: 'story', length: line.length };
  if (splitPericopePoints(line).length) return { part: 'point' };
  const found = sectionHeadingIn(line, isOnePoint ? ONE_POINT_HEADINGS : PERICOPE_HEADINGS);
  return found ? { part: 'section', section: found.section, length: line.length - found.text.length } : {};
}

const LABEL = /^[^\s:：]+ *[:：] */;
const MOST_LINES_ABOVE = 4;

/** The sermon begins below the line that names its passage, such as "본문: 시편 23:1-6", and below its title. */
function belowHead(lines: readonly Line[], content: string): readonly Line[] {
  const isHead = ({ part, block: { text, start } }: Line) =>
    !part && ([text, text.replace(LABEL, '')].some(namesPassages) || content.startsWith('<h1', start));
  return lines.slice(lines.slice(0, MOST_LINES_ABOVE).findLastIndex(isHead) + 1);
}

/** A change of type puts a new frame below the text, which may have an introduction and a conclusion already. */
function lastFrame(lines: readonly Line[]): readonly Line[] {
  const ends = lines.flatMap(({ part }, at) => (part === 'conclusion' ? at : []));
  const start = lines.findIndex(({ part }, at) => part === 'introduction' && at > (ends.at(-2) ?? lines.length));
  return start < 0 || start > (ends.at(-1) ?? 0) ? lines : lines.slice(start);
}

const compact = (text: string) => text.replace(/\s/g, '');
const linesOf = (text: string) => nonEmptyLines(text).map(compact);
const isSaidBy = (field = '') => {
  const said = new Set(linesOf(field));
  return ({ block }: Line) => linesIn(block).every(({ text }) => said.has(compact(text)));
};

const isMain = ({ part }: Line) => part === 'body' || part === 'point' || part === 'section';

/** From its heading on, else what stands above the points, else what its field has. */
function introductionIn(lines: readonly Line[], stored: string | undefined, isSection: (line: Line) => boolean) {
  const heading = lines.findIndex(({ part }) => part === 'introduction');
  const hasPoints = lines.some(({ part }) => part === 'point');
  const isSaid = isSaidBy(stored);
  const isEnd = (line: Line) =>
    isMain(line) ||
    isSection(line) ||
    (heading < 0 ? !hasPoints && !isSaid(line) : line.isHeading && line.block.level === 1);
  const end = lines.findIndex((line, at) => at > heading && isEnd(line));
  return lines.slice(Math.max(0, heading), end < 0 ? undefined : end);
}

/** At the first heading behind the main part, else where the last lines are those that its field has. */
function startOfConclusion(lines: readonly Line[], stored?: string): number {
  const lastPart = lines.findLastIndex(isMain);
  const heading = lines.findIndex(({ part }, at) => part === 'conclusion' && at > lastPart);
  const isSaid = isSaidBy(stored);
  return heading < 0 ? lines.findLastIndex((line) => !isSaid(line)) + 1 : heading;
}

/** The sections of an older one-point sermon may stand in its manuscript without their headings. */
function sectionsByLine(stored: ReadonlyMap<FieldName, string>): ReadonlyMap<string, FieldName> {
  const sections = [...stored].filter(([name]) => name.startsWith('0.'));
  return new Map(sections.flatMap(([name, text]) => linesOf(text).map((line) => [line, name] as const)));
}

/** Which field each line belongs to. */
function fieldsIn(lines: readonly Line[], stored: ReadonlyMap<FieldName, string>, isOnePoint: boolean) {
  const fields = new Map<FieldName, WrittenField>();
  function add(name: FieldName, { block, length }: Line, isHeading = false): void {
    const field = fields.get(name) ?? { lines: [] };
    if (isHeading) field.heading = block;
    field.lines.push(...linesIn(block, isHeading ? length : 0));
    fields.set(name, field);
  }
  const sectionOf = isOnePoint ? sectionsByLine(stored) : new Map<string, FieldName>();
  const sectionSaying = ({ block }: Line) => sectionOf.get(compact(block.text));
  const end = startOfConclusion(lines, stored.get('conclusion'));
  const introduction = introductionIn(lines.slice(0, end), stored.get('introduction'), (line) => !!sectionSaying(line));
  for (const line of introduction) add('introduction', line, line.part === 'introduction');
  for (const [at, line] of lines.slice(end).entries()) add('conclusion', line, !at && line.part === 'conclusion');

  const titles = [...stored.keys()].filter((name) => /^\d+$/.test(name));
  const bigIdea = stripTrailingPointReference(stored.get('0') ?? '');
  let point = isOnePoint ? 0 : -1;
  let name = '';
  for (const line of lines.slice(0, end).filter((each) => !introduction.includes(each))) {
    const { part, section, block } = line;
    // The title above it may have been deleted.
    if (part === 'section') point = Math.max(point, 0);
    const opened = `${point}.${section ?? part}`;
    if (part === 'body') name = '';
    else if (part === 'point' && !isOnePoint) {
      // The second point may be the first that is written.
      const numbered = titles.findIndex((_, at) => block.text.startsWith(`${toRomanNumeral(at + 1)}.`));
      point = Math.max(point + 1, numbered);
      add(`${point}`, line);
      name = `${point}.0`;
    } else if (point >= 0 && (part === 'story' || part === 'section')) {
      name = opened;
      add(name, line, true);
    } else if (isOnePoint && stripTrailingPointReference(block.text) === bigIdea) add('0', line);
    else {
      if (!fields.get(name)?.heading) name = sectionSaying(line) ?? name;
      if (name) add(name, line);
    }
  }
  return fields;
}

const PRAYERS = [
  ['opening_prayer', '시작기도'],
  ['closing_prayer', '마침기도'],
] as const;

/** Which fields have a place in the manuscript, and where. The manuscript is HTML. */
export function writtenOutline(sermon: Fields): WrittenOutline {
  const content = textOf(sermon.content);
  const isOnePoint = detectSermonType(sermon) === 'one-point';
  const blocks = manuscriptBlocks(sermon);
  const all = blocks
    .filter(({ section, kind }) => section === '설교전문' && kind !== 'section')
    .map((block) => ({
      block,
      isHeading: /^<h\d/.test(content.slice(block.start, block.start + 3)),
      ...openedBy(block, isOnePoint),
    }));
  // In a one-point sermon a story is one of the sections, and its mark says nothing.
  const lines = lastFrame(belowHead(all, content)).filter(({ part }) => !isOnePoint || part !== 'story');
  const fields = fieldsIn(lines, outlineFields(sermon), isOnePoint);
  for (const [name, section] of PRAYERS) {
    const [heading, ...prayer] = blocks.filter((block) => block.section === section);
    if (heading?.kind === 'section') fields.set(name, { heading, lines: prayer.flatMap((block) => linesIn(block)) });
  }
  return { fields, blocks, text: lines.map(({ block }) => block) };
}
