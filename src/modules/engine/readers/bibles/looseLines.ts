// The lines that name no verse: each goes on with the one above it, or is a heading, a note or a comment.
import type { Account, LeftOutReason } from '../../account';
import type { ParsedVerse } from '../../payload';
import { unwrapped } from '../wrappedLines';
import { lettersOf, SHARE_OF_TITLES } from './referencesFirst';

const TITLE_OF_PSALM = /^\D*\d+\s*:\s*(?:0|title)\b/i;
const LONGEST_TITLE = 60;

/** A line that has no place in the chain, with the verse before it. */
export interface LooseLine {
  at: number;
  line: string;
  verse?: ParsedVerse;
  reason: LeftOutReason;
}

/** No heading ends with a comma or a colon, nor goes on with a sentence that one left open. */
const isSurelyText = (line: string, above = ''): boolean =>
  /[,;:]["'”’)]*$/.test(line) || (/[,;:]$/.test(above) && /^\p{Ll}|[.!?]["'”’]*$/u.test(line));

/** "창 1:1 <천지 창조> 태초에". */
const HEADING_BEFORE_TEXT = /^<(\[?(?!\p{Script=Latin})\p{L}[^<>]*)>\s*(?=\S)/u;

export function takeHeadingsOut(verses: readonly ParsedVerse[], account: Account): void {
  for (const verse of verses) {
    // The title of a psalm is part of the Bible.
    if (!verse.text.startsWith('<') || (verse.book === '시편' && verse.verse === 1)) continue;
    verse.text = verse.text.replace(HEADING_BEFORE_TEXT, (_, heading: string) => {
      account.leaveOut('headings', heading);
      return '';
    });
  }
}

/** How many of the texts end like another one, by its last letters; where a mark ends it there are none. */
function endingLike(texts: readonly string[], letters: number): (text: string) => number {
  const form = new RegExp(`\\p{L}{0,${letters}}$`, 'u');
  const endingOf = (text: string) => form.exec(text.slice(-letters))?.[0] ?? '';
  const counts = new Map<string, number>();
  for (const ending of texts.map(endingOf)) counts.set(ending, (counts.get(ending) ?? 0) + 1);
  return (text) => counts.get(endingOf(text)) ?? 0;
}

const IN_BRACKETS = /^[[【《〈][^[\]]+[\]】》〉]$/;

/**
 * A heading below a full line looks like the last line of the verse above. It is taken for a heading if other headings
 * end with the same letters and no verse does. Where that isn't sure, the line stays in the verse, and the preview names it.
 */
function headingsAmongLastLines(
  titles: readonly string[],
  lastLines: readonly LooseLine[],
  wholeVerses: readonly string[],
  lines: readonly string[],
): Map<LooseLine, 'sure' | 'maybe'> {
  const found = new Map<LooseLine, 'sure' | 'maybe'>();
  if (!lastLines.length) return found;
  const versesLike = endingLike(wholeVerses, 1);
  const shareLike = (text: string) => versesLike(text) / wholeVerses.length;
  const endAbove = ({ at }: LooseLine) => shareLike(lines[at - 1] ?? '');
  // Hardly any verse ends as a line does that was wrapped in mid-sentence.
  const isBelowEnd = (each: LooseLine) => endAbove(each) > 0.01;
  const ends = [...wholeVerses, ...lastLines.filter((each) => !isBelowEnd(each)).map(({ line }) => line)];
  const [asTitles, asVerses, asVersesByLetter] = [endingLike(titles, 2), endingLike(ends, 2), endingLike(ends, 1)];
  const areInBrackets = titles.filter((title) => IN_BRACKETS.test(title)).length * 2 > titles.length;
  const longest = titles.length ? Math.max(...titles.map(({ length }) => length)) * 1.25 : LONGEST_TITLE;
  for (const each of lastLines) {
    const { line } = each;
    if (line.length > longest || /^\p{Ll}/u.test(line)) continue;
    if (areInBrackets && IN_BRACKETS.test(line)) {
      found.set(each, 'sure');
      continue;
    }
    // Below other lines it's among the ends itself.
    const itself = isBelowEnd(each) ? 0 : 1;
    const [asTitle, asVerse] = [asTitles(line), asVerses(line) - itself];
    const isUnlikeVerses = itself ? asVersesByLetter(line) === itself : !asVerse;
    if (isUnlikeVerses && asTitle && endAbove(each) > 0.03 && shareLike(line) < 0.01) found.set(each, 'sure');
    else if (isUnlikeVerses || asTitle / titles.length > (asVerse / ends.length) * 10) found.set(each, 'maybe');
  }
  return found;
}

/**
 * Comments below the verses of a day or a chapter, or the rights below the last verse. They are told from text by their
 * place: most long lines without a number stand below the last of several verses, and not between them.
 */
export function commentsBelowPassages(
  loose: readonly LooseLine[],
  lines: readonly string[],
  lastVerses: ReadonlySet<ParsedVerse | undefined>,
  isWrapped: (at: number) => boolean,
): LooseLine[] {
  const places = new Set(loose.map(({ at }) => at));
  const isLong = ({ at, line }: LooseLine) => {
    let length = line.length;
    for (let next = at + 1; places.has(next) && isWrapped(next); next++) length += lines[next]?.length ?? 0;
    return length > LONGEST_TITLE;
  };
  const long = loose.filter((each) => each.verse && each.reason === 'headings' && !isWrapped(each.at) && isLong(each));
  const below = long.filter(({ at, verse }) => lastVerses.has(verse) && (!lines[at - 1] || places.has(at - 1)));
  if (below.length * 2 <= long.length) return [];
  // With each comes what stands around it, "묵상" or a prayer, up to the next verses.
  const commented = new Set(below.map(({ verse }) => verse));
  let apart: ParsedVerse | undefined;
  return loose.filter((each) => {
    if (commented.has(each.verse) && !lines[each.at - 1]) apart = each.verse;
    return each.verse && each.verse === apart && each.reason === 'headings';
  });
}

const FEWEST_CHAPTERS = 20;

/** "Back to contents": no Bible ends most of its chapters with the same words. */
function linesBelowChapters(loose: readonly LooseLine[], verses: readonly ParsedVerse[]): ReadonlySet<string> {
  const isLast = ({ book, chapter }: ParsedVerse, at: number) =>
    verses[at + 1]?.chapter !== chapter || verses[at + 1]?.book !== book;
  const lastVerses = new Set(verses.filter(isLast));
  const times = new Map<string, number>();
  for (const { line, verse } of loose) if (verse && lastVerses.has(verse)) times.set(line, (times.get(line) ?? 0) + 1);
  const fewest = Math.max(FEWEST_CHAPTERS, lastVerses.size / 2);
  return new Set([...times].filter(([, count]) => count >= fewest).map(([line]) => line));
}

const FEWEST_ABOVE = 5;
const isSentence = ({ line }: LooseLine): boolean => /\.$|[.!?]["'”’]+$/.test(line);

interface Text {
  lines: readonly string[];
  verses: readonly ParsedVerse[];
  loose: readonly LooseLine[];
  isWrapped(at: number): boolean;
}

interface Titles {
  is(each: LooseLine): boolean;
  /** Lines that end like sentences, where headings don't. */
  sentences: ReadonlySet<LooseLine>;
  /** Whether the text is long enough to tell its headings. */
  areSure: boolean;
}

/** Tells by all of them which lines of their own are headings. */
function titlesAmong(own: readonly LooseLine[], letters: number, { lines, verses, loose }: Text): Titles {
  const areSure = verses.length >= 20 || letters > 1500;
  const areFew = areSure && lettersOf(own.map(({ line }) => line)) < letters * SHARE_OF_TITLES;
  const standsApart = ({ at }: LooseLine) => !lines[at - 1];
  const areApart = areSure && own.filter(standsApart).length < own.length / 2;
  // Where hardly any heading ends with a full stop, a line that does is more likely one of poetry.
  const mayBeTitles = own.filter(({ at, line }) => !isSurelyText(line, lines[at - 1]));
  const sentences = new Set(mayBeTitles.filter(({ line }) => /\.["'”’)]*$/.test(line)));
  if (!areFew || sentences.size * 10 > mayBeTitles.length) sentences.clear();
  const is = (each: LooseLine) =>
    each.line.length <= LONGEST_TITLE &&
    !sentences.has(each) &&
    !isSurelyText(each.line, lines[each.at - 1] || lines[each.at - 2]) &&
    (areFew || (standsApart(each) && (areApart || IN_BRACKETS.test(each.line))));
  // Above the first verse of a chapter stand only headings: where those don't end like sentences, no other does.
  const above = loose.filter(({ line, verse }) => !verse && line.length <= LONGEST_TITLE);
  if (above.length >= FEWEST_ABOVE && above.filter(isSentence).length * 10 <= above.length)
    for (const each of own.filter(is)) if (isSentence(each)) sentences.add(each);
  return { is, sentences, areSure };
}

/** Notes below a full line are notes too, where most of them stand below shorter ones. */
function areNotesBelowLines({ loose, isWrapped }: Text): boolean {
  const notes = loose.filter(({ verse, reason }) => verse && reason === 'notes');
  return notes.filter(({ at }) => isWrapped(at)).length * 2 < notes.length;
}

const FEWEST_VERSES = 3;

/** "출처: …" below the last verse: where every verse has one line, a line apart at the end belongs to none. */
function linesBelowAll({ lines, verses, loose }: Text, titles: Titles): ReadonlySet<LooseLine> {
  const last = verses.at(-1);
  const below = loose.filter(({ verse }) => verse && verse === last);
  const isApart = below[0] && !lines[below[0].at - 1];
  const haveOneLine = loose.every((each) => !each.verse || each.verse === last || titles.is(each));
  return new Set(isApart && haveOneLine && verses.length >= FEWEST_VERSES ? below : []);
}

/** Gives each line to the verse that it goes on with, or names it. Returns those that may be headings. */
export function settleLooseLines(text: Text, account: Account): ParsedVerse[] {
  const { lines, verses, loose, isWrapped } = text;
  const own = loose.filter(({ at, verse, reason }) => verse && reason === 'headings' && !isWrapped(at));
  const wrapped = loose.filter(({ at, verse }) => verse && isWrapped(at));
  const letters = lettersOf([...verses.map((verse) => verse.text), ...wrapped.map(({ line }) => line)]);
  const titles = titlesAmong(own, letters, text);
  const isOpen = new Set(loose.map(({ verse }) => verse));
  const goingOn = [...wrapped, ...own.filter((each) => !titles.is(each))];
  const places = new Set(goingOn.map(({ at }) => at));
  const headings = headingsAmongLastLines(
    own.filter(titles.is).map(({ line }) => line),
    own.length ? goingOn.filter(({ at }) => !places.has(at + 1)) : [],
    verses.filter((verse) => !isOpen.has(verse)).map((verse) => verse.text),
    lines,
  );
  const areNotes = areNotesBelowLines(text);
  const belowChapters = linesBelowChapters(loose, verses);
  const belowAll = linesBelowAll(text, titles);
  const maybeHeadings: ParsedVerse[] = [];
  let outside = -1;
  for (const each of loose) {
    const { at, line, verse, reason } = each;
    const heading = headings.get(each);
    // What was wrapped belongs to the same as the line before it.
    const isBelow = heading === 'sure' || (reason === 'notes' && areNotes);
    const goesOn = isWrapped(at) ? outside !== at - 1 && !isBelow : reason === 'headings' && !titles.is(each);
    if (verse && goesOn && !belowChapters.has(line) && !belowAll.has(each)) {
      verse.text += isWrapped(at) ? unwrapped(lines, at) : ` ${line}`;
      const isMaybeTopic = !titles.areSure && !lines[at - 1] && line.length <= LONGEST_TITLE;
      if (heading || isMaybeTopic || titles.sentences.has(each)) maybeHeadings.push({ ...verse, text: line });
    } else {
      outside = at;
      account.leaveOut(verse || TITLE_OF_PSALM.test(line) ? reason : 'noPlace', line);
    }
  }
  return maybeHeadings;
}
