import { escapeRegExp, textOf } from '../../platform';
import { ONE_POINT_SECTION_LABELS } from '../outline/onePointText';
import { PERICOPE_SECTION_TITLES } from '../outline/pericope';
import { ROMAN_NUMERAL } from '../text/headings';
import { compact } from '../text/letters';
import { nonEmptyLines } from '../text/paragraphs';
import { contentAsText } from '../text/plainText';
import { sectionOpenedBy } from '../text/tags';

const TITLES = [...ONE_POINT_SECTION_LABELS.ko, ...ONE_POINT_SECTION_LABELS.en, ...PERICOPE_SECTION_TITLES];

/** What the templates write, read without blanks. Each title also counts without its remark. */
const SCAFFOLDING = new RegExp(
  [
    String.raw`(?:서론|결론)(?:\([^()]*\))?|본론|Introduction|Body|Conclusion|제?${ROMAN_NUMERAL}\.?대지|${ROMAN_NUMERAL}\.Point(?=[A-E]\.|$)`,
    ...[...TITLES, ...TITLES.map((title) => title.replace(/\(.*/, ''))].map((title) => escapeRegExp(compact(title))),
  ].join('|'),
  'gi',
);

/** For a text whose markup is off already. */
export const isScaffoldText = (text: string): boolean =>
  nonEmptyLines(text).every((line) => sectionOpenedBy(line.trim()) || !compact(line).replace(SCAFFOLDING, ''));

/** True when a manuscript holds nothing but the headings of a template. "A. 부르심에 응답하라" is the preacher's. */
export const isOutlineScaffoldOnly = (content: unknown): boolean =>
  !/<img\b/i.test(textOf(content)) && isScaffoldText(contentAsText(content));
