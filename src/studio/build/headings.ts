// What the preacher made a heading by its look alone: with a typed "#", or in the program that the text was copied from.
import { widthInLetters } from '../../deck';
import { textOf } from '../../platform';
import { referencesIn } from '../../scripture/references';
import { htmlToPlainText, isOutlineScaffoldOnly, type LooseSermon, manuscriptBlocks } from '../../sermon';
import { passagesOf } from './sermonHead';
import { isFrameTitle, isListLine, linesWithGaps, namesSong, withoutCallToPrayer } from './slideText';

export interface Heading {
  text: string;
  /** As in HTML: 1 is the largest. */
  size: number;
}

export function formattedHeadings(sermon: LooseSermon): Heading[] {
  const content = textOf(sermon.content);
  return manuscriptBlocks(sermon).flatMap(({ kind, text, start }) => {
    const size = Number(/^<h([1-6])/i.exec(content.slice(start, start + 3))?.[1]);
    const isHeading = size && (kind === 'heading' || kind === 'item');
    return isHeading && !isFrameTitle(text) && !isOutlineScaffoldOnly(text) ? { text, size } : [];
  });
}

/** A longer one is a sentence. */
const MOST_LETTERS = 60;

/** Below all that a word processor knows: bold may only stress a line. */
export const SMALLEST = 7;
const BOLD = /<(strong|b)\b[^<>]*>.*?<\/\1>/gis;

/** Neither a greeting nor a song. */
const IS_NO_TITLE = /(?:여러분|성도님들?)$|^(?:할렐루야|아멘|amen|hallelujah|찬송|찬양|hymn|song)/iu;
/** A verse is often in bold, too: “Fear thou not”, "이사야 41:10 두려워 말라". */
const isQuoted = (text: string) => /^["“‘「『][^"”]*["”’」』]$/.test(text) || referencesIn(text)[0]?.at === 0;

const isTitle = (text: string) =>
  widthInLetters(text) <= MOST_LETTERS &&
  !/[.…;:,]["'”’」』)]*$/.test(text) &&
  !IS_NO_TITLE.test(text) &&
  !isQuoted(text) &&
  !isFrameTitle(text) &&
  !namesSong(text) &&
  !passagesOf(text);

/** A short line in bold with text below it: the outline beside the manuscript shows it as a heading, too. */
function boldTitles(sermon: LooseSermon): Heading[] {
  const content = textOf(sermon.content);
  const blocks = manuscriptBlocks(sermon).map(({ kind, text, start, end }) => {
    const isText = kind === 'paragraph';
    return { text, isText, isBold: isText && !htmlToPlainText(content.slice(start, end).replace(BOLD, '')).trim() };
  });
  return blocks.flatMap(({ text, isBold }, at) => {
    const below = blocks[at + 1];
    return isBold && below?.isText && !below.isBold && isTitle(text) ? { text, size: SMALLEST } : [];
  });
}

/** All that may head a point. */
export const pointHeadings = (sermon: LooseSermon): Heading[] => [...formattedHeadings(sermon), ...boldTitles(sermon)];

/** Smaller than all that a word processor knows, the first such mark largest. */
const TYPED: readonly (readonly [RegExp, size: number])[] = [
  [/^(?:적용|예화|묵상|나눔|결단|application|illustration|response)(?:\s*\([^()]*\))?[:：]?$/i, 7],
  [/^(?:[첫둘셋넷]째|다섯째|(?:first|second|third|fourth|fifth)(?:ly)?)\s*[,.:]\s*\S/i, 7],
  [/^\d{1,2}\.\s*(?=[^\s\d])/, 7],
  [/^(?:\(\d{1,2}\)|\d{1,2}\)|[가나다라마바사A-F][.)]\s|[①-⑨])\s*\S/, 8],
];

const ENDS_SENTENCE = /[.!?。…:]["'”’」』)]*$/;

const MOST_WITHOUT_MARK = 30;
const LEAST_BELOW = 20;
/** As in a passage or a sentence. */
const HAS_SIGN = /[\d:：,;.!?…]/;
const IS_SENTENCE = /[다요까죠자네]$/;
/** "함께 읽겠습니다" */
const SAYS_WHAT_COMES = /겠습니다$/;

/** Its lines may end without a full stop. */
const NAMES_PRAYER = /^(?:an? |our )?prayer\b|기도문?$/i;

/** "What Boaz noticed", alone between two paragraphs, and "A prayer for the weary" above its lines. */
function isBareTitle(text: string, above: string, below: string): boolean {
  const isBetween = ENDS_SENTENCE.test(above) || namesSong(above);
  const isParagraph = NAMES_PRAYER.test(text) || (ENDS_SENTENCE.test(below) && widthInLetters(below) >= LEAST_BELOW);
  const isNamed = !HAS_SIGN.test(text) && !IS_NO_TITLE.test(text) && /^[\p{Lu}가-힣]/u.test(text);
  const isTitle = widthInLetters(text) <= MOST_WITHOUT_MARK && isNamed;
  return (
    isBetween && isParagraph && isTitle && !isListLine(below) && !isFrameTitle(text) && !isOutlineScaffoldOnly(text)
  );
}

/**
 * A short line that begins like a heading and has text of its own below it. One below another such line is of a list.
 * A sentence without its full stop is a title only where blank lines part the sections and titles open them.
 */
export function typedHeadings(manuscript: string): Heading[] {
  const lines = linesWithGaps(manuscript);
  const texts = lines.map(({ text }) => text);
  const opensSection = (text: string, at: number) =>
    lines[at]!.isApart &&
    lines[at + 1]?.isApart === false &&
    widthInLetters(text) <= MOST_WITHOUT_MARK &&
    !ENDS_SENTENCE.test(text) &&
    !SAYS_WHAT_COMES.test(text) &&
    withoutCallToPrayer(text) !== '';
  const isInSections = texts.filter(opensSection).length > 1;
  const styles = texts.map((text) =>
    widthInLetters(text) > MOST_LETTERS || /[.!?。…;,]["'”’」』)]*$/.test(text)
      ? -1
      : TYPED.findIndex(([start]) => start.test(text)),
  );
  const heads = (at: number): boolean => {
    const [text = '', style = -1] = [texts[at], styles[at]];
    if (style < 0 || (at > 0 && styles[at - 1] === style)) return false;
    const below = texts[at + 1] ?? '';
    const isText = styles[at + 1] === -1 && !isListLine(below) && ENDS_SENTENCE.test(below);
    // "적용" may consist of a list.
    const isListBelow = style === 0 && isListLine(below);
    return text !== '' && (isText || isListBelow || (styles[at + 1] !== style && heads(at + 1)));
  };
  return texts.flatMap((text, at) => {
    if (heads(at)) return { text, size: TYPED[styles[at]!]![1] };
    const mayBeTitle = !IS_SENTENCE.test(text) || (isInSections && opensSection(text, at));
    return at > 0 && mayBeTitle && isBareTitle(text, texts[at - 1]!, texts[at + 1] ?? '') ? { text, size: 7 } : [];
  });
}

/** The size of each line that is a heading. One that is also said as text can't be told from it. */
export function headingSizes(headings: readonly Heading[], lines: readonly string[]): ReadonlyMap<string, number> {
  const countOf = (texts: readonly string[], text: string) => texts.filter((each) => each.trim() === text).length;
  const titles = headings.map(({ text }) => text);
  return new Map(
    headings
      .filter(({ text }) => widthInLetters(text) <= MOST_LETTERS && countOf(lines, text) <= countOf(titles, text))
      .map(({ text, size }) => [text, size]),
  );
}

/** A tag of one short line: neither a sentence nor what somebody does. */
const TITLE_IN_BRACKETS = /^\[([^[\]:]{2,30}[^[\]다음.!?])\]$/;

/**
 * The lines in brackets that aren't for the preacher alone: names of parts such as "[적용]", and "[떠난 아들]" where all
 * lines in brackets are such titles and none is marked otherwise.
 */
export function titlesInBrackets(manuscript: string): ReadonlySet<string> {
  const lines = linesWithGaps(manuscript).map(({ text }) => text);
  const inBrackets = lines.filter((line) => /^[([][^()[\]]*[)\]]$/.test(line));
  const parts = inBrackets.filter((line) => {
    const name = line.slice(1, -1).trim();
    return isFrameTitle(name) || isOutlineScaffoldOnly(line) || isOutlineScaffoldOnly(name) || TYPED[0]![0].test(name);
  });
  const others = inBrackets.filter((line) => !parts.includes(line));
  const areTitles =
    new Set(others).size > 1 &&
    new Set(others).size === others.length &&
    others.every((line) => TITLE_IN_BRACKETS.test(line) && ENDS_SENTENCE.test(lines[lines.indexOf(line) + 1] ?? '')) &&
    !typedHeadings(manuscript).length;
  return new Set([...parts, ...(areTitles ? others : [])]);
}
