/*
 * Turns the runs of one PDF page into placed items and judges whether their text can be used or
 * parts of the page need OCR. analyzePage drives it: readItems joins Hebrew pieces, tests each run
 * for damage and drops blank runs after noting them in followsBlank; score and regions are then
 * derived from the items. These keep the order of the file, which groupItemsIntoLines needs to
 * find columns. Nothing is kept from one page to the next.
 */
import { collapseSpaces } from '../../../platform';
import { clampScore, countMatches, type PlacedText } from '../../restore';
import { boxAround, LEAST_BLANK } from './textLines';

/**
 * The confidence is also a price: each issue found in a run takes 8 times its value off the page's
 * score, so raising one here lowers scores.
 */
const ISSUES = {
  replacement_character: [0.98, 'Replacement characters indicate failed Unicode mapping.'],
  private_use_character: [0.9, 'Private-use glyphs often require font/CMap recovery.'],
  cid_literal: [0.98, 'CID placeholders were emitted instead of real Unicode text.'],
  control_character: [0.95, 'Control characters appeared in extracted text.'],
  suspicious_font_encoding: [0.82, 'Font metadata and extracted text suggest an encoding mismatch.'],
  missing_text_layer: [0.99, 'No usable PDF text layer was found.'],
  low_native_text_quality: [0.8, 'Native PDF text quality is low enough to require OCR assistance.'],
} as const;
type IssueType = keyof typeof ISSUES;

/** As the PDF library delivers a page; items without text only mark content. */
export interface PdfTextContent {
  items?: readonly (PdfRun | { type: string })[];
  styles?: Record<string, { fontFamily?: string }>;
}
interface PdfRun {
  str: string;
  transform?: readonly number[];
  width?: number;
  height?: number;
  fontName?: string;
}

export interface PdfTextItem extends PlacedText {
  fontName?: string;
  fontFamily?: string;
  suspicious: boolean;
  issues: IssueType[];
  followsBlank: boolean;
}

export interface PdfTextIssue {
  type: IssueType;
  confidence: number;
  message: string;
  textSample?: string;
}

export interface RegionalOcrCandidate extends Omit<PlacedText, 'text'> {
  pageNumber: number;
  reason: IssueType;
  confidence: number;
}

export interface PdfPageDiagnosis {
  pageNumber: number;
  items: PdfTextItem[];
  nativeText: string;
  nativeQualityScore: number;
  issues: PdfTextIssue[];
  regionalOcrCandidates: RegionalOcrCandidate[];
  shouldUseNativeText: boolean;
  shouldRunRegionalOcr: boolean;
}

export function characterIssue(type: IssueType, text?: string): PdfTextIssue {
  const [confidence, message] = ISSUES[type];
  return { type, confidence, message, ...(text && { textSample: collapseSpaces(text).slice(0, 80) }) };
}

/**
 * Damage is weighed against the visible letters, so one bad sign matters less on a full page: one
 * U+FFFD costs 10 points among 10 letters and 1 among 100, besides the price of its issue. A text
 * of blanks scores 0 before anything is divided.
 */
export function nativeTextQualityScore(text: string, issues: readonly PdfTextIssue[]): number {
  const { length } = text.replace(/\s/g, '');
  if (!length) return 0;
  const damage =
    countMatches(text, /[\uFFFD□?]/g) +
    2 * countMatches(text, /[\uE000-\uF8FF]/g) +
    4 * countMatches(text, /\(cid:\d+\)/gi);
  return clampScore(100 - (100 * damage) / length - issues.reduce((sum, { confidence }) => sum + 8 * confidence, 0));
}

/**
 * Needs at least one item, since the box around none has infinite edges. The box grows by 4 on
 * each side, but its corner never goes below 0.
 */
export function ocrReviewRegion(
  pageNumber: number,
  items: readonly PlacedText[],
  reason: IssueType,
): RegionalOcrCandidate {
  const { x, y, width, height } = boxAround(items);
  const box = { x: Math.max(0, x - 4), y: Math.max(0, y - 4), width: width + 8, height: height + 8 };
  return { pageNumber, ...box, reason, confidence: 0.82 };
}

/**
 * The order matters: the first test that a run meets becomes the reason of its region. A test with
 * a font needs both to match, so a question mark counts only in a font with such a name, and never
 * in one without a name.
 */
const RUN_TESTS: readonly (readonly [IssueType, text: RegExp, font?: RegExp])[] = [
  ['replacement_character', /\uFFFD/],
  ['private_use_character', /[\uE000-\uF8FF]/],
  ['cid_literal', /\(cid:\d+\)/i],
  // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is looked for
  ['control_character', /[\u0000-\u0008\u000B\u000C\u000E-\u001F]/],
  ['suspicious_font_encoding', /[?\uFFFD□]/, /cid|identity|subset|type0|unknown/i],
];

/** Of the letters' height. Word processors set Korean this far from the digits and Latin letters beside it: 3장, Amen은. */
const BETWEEN_SCRIPTS = 0.21;
const OTHER_SCRIPT = /[가-힣][A-Za-z\d]|[A-Za-z\d][가-힣]/;

/**
 * Looks past one delivered blank to the words before it and measures the gap in heights of their
 * letters. Runs more than 1 apart in height are not measured; there only a delivered blank counts.
 */
function isBlankBefore(run: PdfRun, last?: PdfRun, beforeLast?: PdfRun): boolean {
  const hasBlank = last?.str.trim() === '';
  const lastWords = hasBlank ? beforeLast : last;
  if (!lastWords) return hasBlank;
  const [, , , height = 0, start = 0, y = 0] = lastWords.transform ?? [];
  const [, , , , x = 0, nextY = 0] = run.transform ?? [];
  const gap = (x - start - (lastWords.width ?? 0)) / Math.abs(height || 1);
  if (Math.abs(y - nextY) > 1) return hasBlank;
  // Where letters begin or cease to slant, the library takes the line for ended and gives no blank.
  if (!hasBlank) return gap > LEAST_BLANK;
  // "3" and "장", 10 high and 2 apart, give 0.2 and stay together although a blank was delivered;
  // at 3 apart they are parted. Between letters of one script the delivered blank always holds.
  return gap > BETWEEN_SCRIPTS || !OTHER_SCRIPT.test(lastWords.str.slice(-1) + run.str.charAt(0));
}

const HEBREW = /^[\p{Script=Hebrew}\p{M}\p{Cc}\s]+$/u;
const placeOf = ({ transform: [, , , , x = 0, y = 0] = [] }: PdfRun) => ({ x, y });

/** A blank as wide as a letter is high parts columns. */
const isHebrew = ({ str, width = 0, transform }: PdfRun) =>
  HEBREW.test(str) && (str.trim() !== '' || width < Math.abs(transform?.[3] ?? 10));

/** Hebrew comes in pieces, from left to right: a letter, then the point of the one behind it. */
function joinedHebrew(pieces: readonly [PdfRun, ...PdfRun[]]): readonly PdfRun[] {
  const [left, right = left] = [pieces[0], pieces.at(-1)];
  // A single piece, or pieces that already run from right to left, are left as they are.
  if (placeOf(left).x >= placeOf(right).x) return pieces;
  // A blank without a width only parts a letter from its point.
  const words = pieces.filter(({ str, width = 0 }) => str.trim() || width > 1).reverse();
  // From the left edge of the first piece to the right edge of the last: pieces from 58 to a
  // letter at 72 that is 8 wide make 22.
  const width = placeOf(right).x + (right.width ?? 0) - placeOf(left).x;
  return [{ ...left, str: words.map(({ str }) => str).join(''), width }];
}

function withHebrewWhole(runs: readonly PdfRun[]): PdfRun[] {
  const groups: [PdfRun, ...PdfRun[]][] = [];
  for (const run of runs) {
    const group = groups.at(-1);
    const first = group?.[0];
    // A group must begin with letters, so a blank never opens one, and its pieces must share
    // exactly the same y.
    const goesOn = first?.str.trim() && isHebrew(first) && isHebrew(run) && placeOf(run).y === placeOf(first).y;
    if (goesOn) group?.push(run);
    else groups.push([run]);
  }
  return groups.flatMap(([first, ...others]) => {
    // Blanks at the end are handed back as runs of their own. Reversed with the word, they would
    // land in front of it, and the next run would not see them.
    const end = others.findLastIndex(({ str }) => str.trim()) + 1;
    return [...joinedHebrew([first, ...others.slice(0, end)]), ...others.slice(end)];
  });
}

function readItems({ items = [], styles = {} }: PdfTextContent): PdfTextItem[] {
  const runs = withHebrewWhole(items.filter((item): item is PdfRun => 'str' in item && item.str !== ''));
  return runs.flatMap((whole, index) => {
    const { str: text, transform = [1, 0, 0, 10, 0, 0], fontName, ...run } = whole;
    // Blank runs are dropped only here, as isBlankBefore has to find them among the neighbours in
    // runs.
    if (!text.trim()) return [];
    // A height of 0 also falls through to the next value, so later divisions by the height have
    // something to work with.
    const height = Math.abs(transform[3] || run.height || 10);
    const issues = RUN_TESTS.filter(([, sign, font]) => sign.test(text) && (font?.test(fontName ?? '') ?? true));
    return {
      text,
      x: transform[4] || 0,
      y: transform[5] || 0,
      width: run.width || text.length * height * 0.55,
      height,
      fontName,
      fontFamily: styles[fontName ?? '']?.fontFamily,
      suspicious: issues.length > 0,
      issues: issues.map(([type]) => type),
      followsBlank: isBlankBefore(whole, runs[index - 1], runs[index - 2]),
    };
  });
}

function suspiciousRegions(pageNumber: number, items: readonly PdfTextItem[]): RegionalOcrCandidate[] {
  const groups: [PdfTextItem, ...PdfTextItem[]][] = [];
  // The filter makes a new array, so sorting it leaves the items in the order of the file. Going
  // from the top, each item joins the first group whose first member is near enough: within 14 for
  // letters 10 high.
  for (const item of items.filter(({ suspicious }) => suspicious).sort((a, b) => b.y - a.y || a.x - b.x)) {
    const group = groups.find(([first]) => Math.abs(first.y - item.y) <= Math.max(item.height, 8) * 1.4);
    if (group) group.push(item);
    else groups.push([item]);
  }
  return groups.map((group) => ocrReviewRegion(pageNumber, group, group[0].issues[0] ?? 'low_native_text_quality'));
}

const GOOD_SCORE = 65;
const USABLE_SCORE = 45;
const WHOLE_PAGE = { x: 0, y: 0, width: 1, height: 1, reason: 'missing_text_layer', confidence: 0.99 } as const;

/** Tells how far the text that a page carries can be trusted. */
export const PdfCharacterRecoveryEngine = {
  // The score is taken before the issues about the whole page are added, so these do not lower it.
  // From 45 up to 65 the page gets an issue but its text is still used; below 45 a region around
  // all items comes first. A usable page can still ask for OCR where single runs are damaged. Null
  // content is treated as a page without items.
  analyzePage(pageNumber: number, content: PdfTextContent | null): PdfPageDiagnosis {
    const items = readItems(content ?? {});
    const nativeText = collapseSpaces(items.map(({ text }) => text).join(' '));
    const issues = items.flatMap((item) => item.issues.map((type) => characterIssue(type, item.text)));
    const score = nativeTextQualityScore(nativeText, issues);
    const regions = suspiciousRegions(pageNumber, items);
    if (!items.length) {
      issues.push(characterIssue('missing_text_layer'));
      regions.push({ pageNumber, ...WHOLE_PAGE });
    } else if (score < GOOD_SCORE) {
      issues.push(characterIssue('low_native_text_quality', nativeText));
      if (score < USABLE_SCORE)
        regions.unshift({ ...ocrReviewRegion(pageNumber, items, 'low_native_text_quality'), confidence: 0.9 });
    }
    return {
      pageNumber,
      items,
      nativeText,
      nativeQualityScore: score,
      issues,
      regionalOcrCandidates: regions,
      shouldUseNativeText: score >= USABLE_SCORE,
      shouldRunRegionalOcr: regions.length > 0,
    };
  },
};
