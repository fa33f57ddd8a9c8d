// The outline of a sermon says what its manuscript says. Of its own it keeps what no manuscript holds.
import { type Fields, listOf, textOf } from '../../platform';
import { isOutlineScaffoldOnly, renderSermonContentHtml, sumOfWords, writeOutlineInto } from '../documents';
import { detectSermonType } from '../documents/sermonType';
import { outlineFields, titleOf, type WrittenField, writtenOutline } from '../documents/writtenOutline';
import {
  mainPointSectionText,
  normalizeBigIdeaPoint,
  normalizePericopePoint,
  stripTrailingPointReference,
  trailingPointReference,
} from '../outline';
import { EMPTY_MAIN_POINT, readMainPoints } from '../records/jsonFields';
import { nonEmptyLines, withoutPassageBoxes } from '../text';
import { withMethodFields } from './methodFields';

const compact = (text: string) => text.replace(/\s/g, '');

const isUnwritten = ({ content }: Fields) => isOutlineScaffoldOnly(withoutPassageBoxes(textOf(content)));

const outlineIn = (sermon: Fields) => writtenOutline({ ...sermon, content: renderSermonContentHtml(sermon) });

const textIn = ({ lines }: WrittenField) => lines.map(({ text }) => text).join('\n');

/** "II. 보내심 (4–6절)" is still the point "보내심" with another number or other verses. */
const nameOf = (title: unknown) => compact(stripTrailingPointReference(textOf(title)).replace(/^\s*[IVXⅠ-Ⅻ]+\./, ''));

/**
 * For each title of the manuscript its own point, with its picture: the one of that name, else the one in that place. Behind
 * them stand those that aren't written there yet.
 */
function pairedPoints(own: readonly Fields[], titles: readonly string[]): Fields[] {
  const left = new Set(own);
  const take = (point: Fields | undefined) => (point && left.delete(point) ? point : undefined);
  const named = titles.map((title) =>
    take(own.find((point) => title && left.has(point) && nameOf(point.point) === nameOf(title))),
  );
  return [...titles.map((_, at) => named[at] ?? take(own[at]) ?? EMPTY_MAIN_POINT), ...left];
}

/** The same letters, this many of them, stand nowhere else by chance. */
const SURELY_SAME = 24;

/** The verses of a point are its own: its title stands in the manuscript also without them. */
const withoutVerses = ([name, text]: readonly [string, string]): string =>
  /^\d+$/.test(name) ? stripTrailingPointReference(text) : text;

/** Remembers which lines of the outline stand in the manuscript: what is missing there later was deleted there. */
export function writtenLines(sermon: Fields): string[] {
  const { blocks, fields } = outlineIn(sermon);
  // Each cell of a table by itself, and "첫말." also where it stands behind "서론:".
  const written = [...blocks.map(({ text }) => text), ...Array.from(fields.values(), textIn)].flatMap(nonEmptyLines);
  const manuscript = compact(written.join(''));
  const whole = new Set(written.flatMap((line) => [line, stripTrailingPointReference(line)]).map(compact));
  const isWritten = (line: string) => whole.has(line) || (line.length >= SURELY_SAME && manuscript.includes(line));
  const lines = [...outlineFields(sermon)].map(withoutVerses).flatMap(nonEmptyLines);
  return lines.filter((line) => isWritten(compact(line))).map(sumOfWords);
}

/** What of a text in the outline was never written in the manuscript. */
function unwrittenPart({ written_outline }: Fields): (text: unknown) => string {
  const sums = new Set(listOf(written_outline));
  return (given) => {
    const text = textOf(given);
    const lines = nonEmptyLines(text);
    const left = lines.filter((line) => !sums.has(sumOfWords(line)));
    return left.length < lines.length ? left.join('\n') : text;
  };
}

/** The texts of a stored outline that the manuscript may never have had. A prayer and the big idea need no place there. */
export function unknownTexts(stored: Fields, shown: Fields): string[] {
  const now = outlineFields(shown);
  const isOnePoint = detectSermonType(stored) === 'one-point';
  const needsPlace = (name: string) => !(name.endsWith('prayer') || (name === '0' && isOnePoint));
  const texts = [...outlineFields(stored)].filter(([name, text]) => needsPlace(name) || text !== now.get(name));
  const besideSections = readMainPoints(stored).map(({ main_content }) => textOf(main_content));
  return [...texts.map(withoutVerses), ...besideSections].map(unwrittenPart(stored));
}

/** What the fields of a sermon say: the words of the manuscript, or their own unless those were deleted there. */
function shownTexts(sermon: Fields) {
  const fields = isUnwritten(sermon) ? new Map<string, WrittenField>() : outlineIn(sermon).fields;
  const ownText = unwrittenPart(sermon);
  const textOfField = (name: string, own: unknown): string => {
    const field = fields.get(name);
    return field ? textIn(field) : ownText(own);
  };
  return { fields, ownText, textOfField };
}

function shownPoints(
  own: readonly Fields[],
  { fields, ownText, textOfField }: ReturnType<typeof shownTexts>,
  isOnePoint: boolean,
): Fields[] {
  const numbers = [...fields.keys()].map((name) => Number.parseInt(name, 10) + 1 || 0);
  const written = Math.max(isOnePoint ? 1 : 0, ...numbers);
  const titles = Array.from({ length: written }, (_, at) => fields.get(`${at}`)?.lines[0]?.text ?? '');
  return pairedPoints(own, titles).flatMap((given, at) => {
    const title = titles[at] ?? '';
    const isDeleted = titleOf(given) && !ownText(stripTrailingPointReference(titleOf(given)));
    if (at >= written && isDeleted) return [];
    const point = isOnePoint ? normalizeBigIdeaPoint(given) : normalizePericopePoint(given, { pointIndex: at });
    const sub_points = point.sub_points.map((sub, section) => {
      const text = textOfField(`${at}.${section}`, mainPointSectionText(sub));
      // The line of an outline stands for a section without a text.
      return { ...sub, section_content: compact(text) === compact(sub.minor_points.join('')) ? '' : text };
    });
    const story = isOnePoint ? sub_points[4]?.section_content : textOfField(`${at}.story`, point.illustration);
    return {
      ...point,
      point: title || (isDeleted ? '' : point.point),
      scripture_ref: trailingPointReference(title) || point.scripture_ref,
      // Earlier releases kept the text beside its sections.
      ...(at < written && fields.size > 0 && { main_content: '' }),
      ...((story || 'illustration' in given) && { illustration: story }),
      sub_points,
    };
  });
}

/** The sermon with its outline as it is shown. That is no change: a field is stored with its first edit. */
export function withShownOutline<Sermon extends Fields>(sermon: Sermon): Sermon {
  const type = detectSermonType(sermon);
  const own = withMethodFields({ ...sermon, content: '', sermon_type: type });
  const shown = shownTexts(sermon);
  const texts = ['opening_prayer', 'introduction', 'conclusion', 'closing_prayer'] as const;
  const outline = {
    ...sermon,
    events: own.events,
    ...Object.fromEntries(texts.map((name) => [name, shown.textOfField(name, own[name])])),
    ...(type && { body: shownPoints(readMainPoints(own), shown, type === 'one-point') }),
  };
  return { ...outline, written_outline: writtenLines(outline) };
}

const NO_OUTLINE = { opening_prayer: '', introduction: '', body: [], conclusion: '', closing_prayer: '' };

/** What the outline is held against to know what was typed there. All of it goes into a manuscript that holds nothing yet. */
export const beforeTyping = <Sermon extends Fields>(shown: Sermon): Sermon =>
  isUnwritten(shown) ? { ...shown, ...NO_OUTLINE } : shown;

/** The manuscript of `before` with what was typed in the outline since. */
export function outlineInto(sermon: Fields, before: Fields, headingsOnly = false) {
  const content = writeOutlineInto({ ...sermon, content: before.content }, before, { hasDeleted: true, headingsOnly });
  return { content, written_outline: writtenLines({ ...sermon, content }) };
}
