import { KOREAN_BOOK_SET, mayLackVerse, normalizeBookValue } from '../../../scripture/references';
import { Account, type LeftOut, type LeftOutReason } from '../account';
import { type ParsedVerse, pushImportVerse } from '../payload';
import { aggressiveNormalizeBibleTxt, preprocessBibleTxtSource } from '../textRepairs';
import { withoutHeadsOfPages } from './headsOfPages';
import { isReferenceAlone, type LineReading, readingsOf } from './lineReadings';
import { withoutNotes } from './notesInText';
import { splitRunningVerses } from './runningVerses';
import { bestChain, UNKNOWN_BOOK } from './verseChain';
import { unwrapped, withoutGaps, wrappedInAnyWay } from './wrappedLines';

export interface BibleTextOptions {
  defaultBook?: string | null;
  defaultChapter?: number | null;
}

export interface BibleTextReading {
  verses: ParsedVerse[];
  leftOut: LeftOut[];
}

/** "[창 1:1] 태초에", as some programs copy their verses. */
const BRACKETED_REFERENCE = /^[[(]([^\][:()]{1,20}\d+\s*:\s*\d+(?:[-–—~]\d+)?)[\])]\s*(?=\S)/;

/** "12. 창세기 1:1 태초에", in a list of verses. */
const LISTED = /^(\d+)[.)]\s+(?=(?:[1-3]\s)?[^\d:]{1,40}\d+\s*(?::|장)\s*\d)/;

/** Books are numbered too, "1. Samuel", but none of them is the fourth. */
function withoutListNumbers(lines: readonly string[]): readonly string[] {
  const numbers = lines.flatMap((line) => LISTED.exec(line)?.[1] ?? []);
  const isList = numbers.length * 4 > lines.filter(Boolean).length && numbers.some((number) => Number(number) > 3);
  return isList ? lines.map((line) => line.replace(LISTED, '')) : lines;
}

const NAME_OF_TRANSLATION = /^(?:\([^():\d]+\)|\[[^[\]:\d]+\]|[A-Z]{2,5}|[가-힣\s]+(?:개정|한글|번역|성경))$/;
const PLACE_FIRST = /^([^:]{1,30}\d\s*:\s*\d+(?:\s*[-–—~∼]\s*\d+)?)(?!\d)\s*(.*)$/;

/** "John 3:16 (KJV)" above its text: what most places have behind them is the name of the translation. */
function withoutTranslation(lines: readonly string[]): readonly string[] {
  const behind = new Map<string, number>();
  let places = 0;
  for (const line of lines) {
    const [, , rest] = PLACE_FIRST.exec(line) ?? [];
    if (rest === undefined) continue;
    places++;
    if (rest) behind.set(rest, (behind.get(rest) ?? 0) + 1);
  }
  const [name] = [...behind].find(([rest, count]) => count * 2 > places && NAME_OF_TRANSLATION.test(rest)) ?? [];
  return name
    ? lines.map((line) => line.replace(PLACE_FIRST, (all, place, rest) => (rest === name ? place : all)))
    : lines;
}

const TITLE_OF_PSALM = /^\D*\d+\s*:\s*(?:0|title)\b/i;

/** Where loose lines hold less of the text than this, they are headings and notes between the verses. */
const SHARE_OF_TITLES = 0.08;
const LONGEST_TITLE = 60;

const lettersOf = (texts: readonly string[]) => texts.reduce((sum, text) => sum + text.length, 0);

const REFERENCE_AFTER = /^(.+?)\s*[([【]([^()[\]]{1,30}\d+\s*:\s*\d+[^()[\]]{0,5})[)\]】]\.?$/;

const AFTER_REFERENCE = /(:\s*\d+[^()[\]\n]{0,5}[)\]】]\.?) (?=\S)/g;

/**
 * "마 1:23 보라 … (사 7:14)", or "23 보라 …" below "마태복음 1장": another verse that says the same. A list of verses to
 * learn may have chapters too, but each is from that chapter.
 */
function areCrossReferences(lines: readonly string[]): boolean {
  let [book, chapter] = ['', 0];
  const ends = lines.flatMap((line) => {
    const readings = readingsOf(line);
    const [, , place] = REFERENCE_AFTER.exec(line) ?? [];
    if (!place) {
      const heading = readings.find(({ text, verse }) => !text && !verse);
      book = heading?.book ?? book;
      chapter = heading?.chapter ?? (heading ? 0 : chapter);
      return [];
    }
    const isOfChapter = readingsOf(place).some((named) => named.book === book && named.chapter === chapter);
    return readings.some((own) => own.verse && (own.chapter || (book && chapter && !isOfChapter)));
  });
  return ends.filter(Boolean).length * 2 > ends.length;
}

const FEWEST_BELOW = 3;

/** Phones copy it below the reference. */
const LINK = /^https?:\/\/\S+$/;

/** Where each text has its reference on a line below it: tells for a line whether it is one, in brackets as the last is. */
function referencesBelow(lines: readonly string[]): ((line: string) => boolean) | null {
  const filled = lines.filter((line) => line && !LINK.test(line));
  const isInBrackets = filled.findLast(isReferenceAlone)?.startsWith('(');
  const isReference = (line: string) => isReferenceAlone(line) && line.startsWith('(') === isInBrackets;
  if (isReference(filled[0] ?? '')) return null;
  const areMany = filled.filter(isReference).length * 4 > filled.length;
  if (areMany && isReference(filled.at(-1) ?? '')) return isReference;
  // Or each paragraph ends with one, however long it is, and below the last stands who copied them.
  const ends = lines.filter((line, at) => line && !lines[at + 1]);
  const below = lines.filter((line, at) => isReference(line) && lines[at - 1] && !lines[at + 1]);
  return below.length >= FEWEST_BELOW && below.length > ends.length * 0.75 ? isReference : null;
}

export const haveReferencesBelow = (lines: readonly string[]): boolean =>
  referencesBelow(withoutTranslation(lines)) !== null;

/** "구원의 확신 (요 3:16)" is a heading where the text below it, and none above, is in its paragraph. */
function areInHeadings(lines: readonly string[]): boolean {
  const places = lines.flatMap((line, at) => (REFERENCE_AFTER.test(line) ? at : []));
  const begins = places.filter((at) => !lines[at - 1] && lines[at + 1]);
  if (lines.some((line, at) => line && lines[at + 1])) return begins.length * 2 > places.length;
  // Each line is a paragraph: no heading follows another, or ends the text.
  return places.every((at) => lines[at + 2] && !REFERENCE_AFTER.test(lines[at + 2] ?? ''));
}

const OWN_NUMBER = /^\d+[.)]\s+(?=\D)/;

/** "1. 태초에 … (창 1:1)": a list has a number for each reference, while those of verses are more. */
function withoutOwnNumbers(lines: readonly string[], isPlace: (line: string) => boolean): readonly string[] {
  const places = lines.filter(isPlace).length;
  const numbers = lines.filter((line) => OWN_NUMBER.test(line)).length;
  const isList = numbers > places * 0.75 && numbers <= places;
  return isList ? lines.map((line) => line.replace(OWN_NUMBER, '')) : lines;
}

/**
 * "2. 기도" above "요한복음 16:24" and its text: the topics of a list, as headings. The number of one would pass for that
 * of the next verse.
 */
function withTopicsAsHeadings(lines: readonly string[]): readonly string[] {
  const isAboveText = (at: number) => isReferenceAlone(lines[at] ?? '') && Boolean(lines[at + 1]);
  const isTopic = (line: string, at: number) =>
    OWN_NUMBER.test(line) && !lines[at - 1] && isAboveText(lines[at + 1] ? at + 1 : at + 2);
  const numbers = lines.filter(isTopic).map((line) => Number.parseInt(line, 10));
  const isCounted = numbers.every((number, at) => number === 1 || number === (numbers[at - 1] ?? 0) + 1);
  const places = lines.filter((_, at) => isAboveText(at)).length;
  if (!isCounted || numbers.length < FEWEST_BELOW || numbers.length <= places * 0.75) return lines;
  return lines.flatMap((line, at) => (isTopic(line, at) ? [`[${line.replace(OWN_NUMBER, '')}]`, ''] : line));
}

/** Where each verse is followed by its reference, it is put before it: "태초에 … (창 1:1)". */
function withReferencesFirst(lines: readonly string[]): readonly string[] {
  const filled = lines.filter(Boolean);
  const areNamed = filled.filter((line) => REFERENCE_AFTER.test(line)).length * 4 > filled.length;
  if (areNamed && !areCrossReferences(filled)) {
    const isWrapped = wrappedInAnyWay(lines);
    const whole = lines.map((line, at) => (isWrapped(at) ? ` ${line}` : `\n${line}`)).join('');
    const apart = whole.replace(AFTER_REFERENCE, '$1\n').split('\n');
    const without = apart.filter((line) => !REFERENCE_AFTER.test(line));
    const areTitles = lettersOf(without) < lettersOf(apart) * SHARE_OF_TITLES;
    if (!areTitles && areInHeadings(lines))
      return lines.flatMap((line) => {
        const [, heading, place] = REFERENCE_AFTER.exec(line) ?? [];
        // The number of a heading would pass for that of the next verse.
        return heading && place ? ['', `[${heading.replace(/^\d+[.)\s]+/, '')}]`, '', place] : line;
      });
    // A few lines without one are headings; else a verse has several lines, and the last names it.
    const verses = areTitles
      ? apart
      : apart.join('\n').replace(/\n+/g, ' ').replace(AFTER_REFERENCE, '$1\n').split('\n');
    const trimmed = verses.map((line) => line.trim());
    return withoutOwnNumbers(trimmed, (line) => REFERENCE_AFTER.test(line)).map((line) =>
      line.replace(REFERENCE_AFTER, '$2 $1'),
    );
  }
  const isReference = referencesBelow(lines);
  if (!isReference) return withTopicsAsHeadings(lines);
  const turned: string[] = [];
  let text: string[] = [];
  for (const line of withoutOwnNumbers(lines, isReference)) {
    if (LINK.test(line) && !text.some(Boolean)) turned.push(line);
    else if (!isReference(line)) text.push(line);
    else {
      // Above the first text stands the title of them all.
      const from = turned.length ? 0 : text.lastIndexOf('', text.findLastIndex(Boolean)) + 1;
      turned.push(...text.slice(0, from), line, ...text.slice(from));
      text = [];
    }
  }
  return [...turned, ...text];
}

/** A line that has no place in the chain, with the verse before it. */
interface LooseLine {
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

function takeHeadingsOut(verses: readonly ParsedVerse[], account: Account): void {
  for (const verse of verses) {
    // The title of a psalm is part of the Bible.
    if (verse.book === '시편' && verse.verse === 1) continue;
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
 * A heading below a full line looks like the last line of the verse above. It's surely one where it ends as another
 * heading does and as no verse, below a line that ends as many verses do. Others that may be one are to be named, also
 * below a line that ends in mid-sentence.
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
 * Comments below the verses of a day or a chapter, or the rights below the last. Where long lines that follow a verse
 * mostly stand below the last of several, they go on with none.
 */
function commentsBelowPassages(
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

/** Gives each line outside the chain to the verse that it goes on with, or names it. Returns those that may be headings. */
function settleLooseLines(
  loose: readonly LooseLine[],
  lines: readonly string[],
  verses: readonly ParsedVerse[],
  isWrapped: (at: number) => boolean,
  account: Account,
): ParsedVerse[] {
  const own = loose.filter(({ at, verse, reason }) => verse && reason === 'headings' && !isWrapped(at));
  const wrapped = loose.filter(({ at, verse }) => verse && isWrapped(at));
  const letters = lettersOf([...verses.map(({ text }) => text), ...wrapped.map(({ line }) => line)]);
  const isLong = verses.length >= 20 || letters > 1500;
  const hasTitles = isLong && lettersOf(own.map(({ line }) => line)) < letters * SHARE_OF_TITLES;
  const standsApart = ({ at }: LooseLine) => !lines[at - 1];
  const areTitlesApart = isLong && own.filter(standsApart).length < own.length / 2;
  // Where hardly any heading ends with a full stop, a line that does is more likely one of poetry.
  const mayBeTitles = own.filter(({ at, line }) => !isSurelyText(line, lines[at - 1]));
  const sentences = new Set(mayBeTitles.filter(({ line }) => /\.["'”’)]*$/.test(line)));
  if (!hasTitles || sentences.size * 10 > mayBeTitles.length) sentences.clear();
  const isTitle = (each: LooseLine) =>
    each.line.length <= LONGEST_TITLE &&
    !sentences.has(each) &&
    !isSurelyText(each.line, lines[each.at - 1] || lines[each.at - 2]) &&
    (hasTitles || (standsApart(each) && (areTitlesApart || IN_BRACKETS.test(each.line))));
  // Above the first verse of a chapter stand only headings: where those don't end like sentences, no other does.
  const above = loose.filter(({ line, verse }) => !verse && line.length <= LONGEST_TITLE);
  if (above.length >= FEWEST_ABOVE && above.filter(isSentence).length * 10 <= above.length)
    for (const each of own.filter(isTitle)) if (isSentence(each)) sentences.add(each);
  const isOpen = new Set(loose.map(({ verse }) => verse));
  const goingOn = new Set([...wrapped, ...own.filter((each) => !isTitle(each))]);
  const places = new Set([...goingOn].map(({ at }) => at));
  const headings = headingsAmongLastLines(
    own.filter(isTitle).map(({ line }) => line),
    own.length ? [...goingOn].filter(({ at }) => !places.has(at + 1)) : [],
    verses.filter((verse) => !isOpen.has(verse)).map(({ text }) => text),
    lines,
  );
  // Notes below a full line too, where most of them stand below shorter ones.
  const notes = loose.filter(({ verse, reason }) => verse && reason === 'notes');
  const areNotes = notes.filter(({ at }) => isWrapped(at)).length * 2 < notes.length;
  const belowChapters = linesBelowChapters(loose, verses);
  const maybeHeadings: ParsedVerse[] = [];
  let outside = -1;
  for (const each of loose) {
    const { at, line, verse, reason } = each;
    const heading = headings.get(each);
    // What was wrapped belongs to the same as the line before it.
    const isBelow = heading === 'sure' || (reason === 'notes' && areNotes);
    const goesOn = isWrapped(at) ? outside !== at - 1 && !isBelow : reason === 'headings' && !isTitle(each);
    if (verse && goesOn && !belowChapters.has(line)) {
      verse.text += isWrapped(at) ? unwrapped(lines, at) : ` ${line}`;
      const isMaybeTopic = !isLong && standsApart(each) && line.length <= LONGEST_TITLE;
      if (heading || isMaybeTopic || sentences.has(each)) maybeHeadings.push({ ...verse, text: line });
    } else {
      outside = at;
      account.leaveOut(verse || TITLE_OF_PSALM.test(line) ? reason : 'noPlace', line);
    }
  }
  return maybeHeadings;
}

const FOOTNOTES = /^(?:footnotes|각주):?$/i;

const isNote = (line: string, couldBe: readonly LineReading[] | null | undefined): boolean =>
  /^[*†‡※]/.test(line) ||
  FOOTNOTES.test(line) ||
  Boolean(couldBe?.some(({ verse, form }) => verse && /[:)\]] ?$/.test(form)));

const placeOf = ({ book, chapter, verse }: ParsedVerse) => `${book} ${chapter}:${verse}`;

/** "a. Matthew 2:22 Greek he", "[1] 2:22 Greek he" */
const MARK_OF_NOTE = /^(?:[a-z]{1,2}\.|[[(](?:[a-z]{1,2}|\d{1,2})[\])])\s+/;
const NAMES_VERSE = /^(?:reference|book number|chapter 1)$/;

/**
 * The notes that name their verses: "Matthew 2:22 Greek he", below a heading of their own or the text of their chapter.
 * A verse that only stands there is none, but many Bibles tell in a note what they leave out.
 */
function footnotesIn(
  source: readonly string[],
  readings: readonly (readonly LineReading[] | null)[],
  start: Omit<ParsedVerse, 'text'>,
  options: BibleTextOptions,
): Set<number> {
  const named = new Map<number, ParsedVerse>();
  const withoutHeading = new Map<number, string>();
  let isBelow = false;
  let above = { book: start.book, chapter: start.chapter, hasText: false };
  for (const [at, couldBe] of readings.entries()) {
    if (!couldBe) continue;
    const line = source[at]?.trim() ?? '';
    const [first] = couldBe;
    if (first && !first.verse) above = { book: first.book ?? above.book, chapter: first.chapter ?? 0, hasText: false };
    if (FOOTNOTES.test(line)) isBelow = true;
    else if (first?.text === '') isBelow = false;
    else {
      const all = MARK_OF_NOTE.test(line) ? readingsOf(line.replace(MARK_OF_NOTE, '')) : couldBe;
      const found = all.find(({ text, form }) => text && NAMES_VERSE.test(form));
      const { book = above.book, chapter, verse, text = '' } = found ?? {};
      const isOfChapter = above.hasText && book === above.book && chapter === above.chapter;
      if (book && chapter && verse && (isBelow || isOfChapter)) {
        named.set(at, { book, chapter, verse, text });
        if (!isBelow) withoutHeading.set(at, line);
      }
      above.hasText = true;
    }
  }
  // Where much of the text is written so, it's the verses.
  if (lettersOf([...withoutHeading.values()]) > lettersOf(source) * SHARE_OF_TITLES)
    for (const at of withoutHeading.keys()) named.delete(at);
  const notes = new Set<number>();
  if (!named.size) return notes;
  const rest = parseBibleTextLines(source.filter((_, at) => !named.has(at)).join('\n'), options);
  const read = new Set(rest.verses.map(placeOf));
  for (const [at, verse] of named) {
    const next = placeOf({ ...verse, verse: verse.verse + 1 });
    if (read.has(placeOf(verse)) || (mayLackVerse(verse, verse.verse) && read.has(next))) notes.add(at);
    else read.add(placeOf(verse));
  }
  return notes;
}

/**
 * A wrapped line may begin with the last words of a verse, "Eden. 4:17 Cain knew". They name a book only where a line
 * that isn't wrapped names it too, or most such lines name one that we know.
 */
function withoutWordsAsBooks(
  readings: readonly (readonly LineReading[] | null)[],
  isWrapped: (at: number) => boolean,
): (readonly LineReading[] | null)[] {
  const own = readings.flatMap((couldBe, at) => (couldBe?.[0]?.text && !isWrapped(at) ? couldBe[0].book : []));
  const named = new Set(own);
  const areNamed = own.filter(Boolean).length * 2 >= own.length;
  const isWord = ({ book, text }: LineReading) =>
    book && (KOREAN_BOOK_SET.has(book) ? text && !areNamed : !named.has(book));
  return readings.map((couldBe, at) => (isWrapped(at) && couldBe?.filter((reading) => !isWord(reading))) || couldBe);
}

/** "=====", a line drawn above or below a heading, is as good as an empty one. */
const RULE = /^\s*([=_*~-])\1{2,}\s*$/;

export function parseBibleTextLines(text: string, options: BibleTextOptions = {}): BibleTextReading {
  const account = new Account();
  const written_ = text.split(/[\n\v]/).map((line) => (RULE.test(line) ? '' : line.trimEnd()));
  const indented = withoutHeadsOfPages(withoutNotes(written_, account), account);
  const trimmed = withoutTranslation(indented.map((line) => withoutGaps(line).trim()));
  const written = withReferencesFirst(trimmed);
  // An indent leaves less room for words.
  const source = written === trimmed ? indented : written;
  const isWrapped = wrappedInAnyWay(source);
  const lines = withoutListNumbers(written).map((line) => line.replace(BRACKETED_REFERENCE, '$1 '));
  const { defaultBook, defaultChapter } = options;
  const couldBe = lines.map((line) => {
    if (!line) return null;
    const all = readingsOf(line);
    return defaultChapter ? all.filter(({ form, chapter }) => form !== 'chapter 4' || chapter === defaultChapter) : all;
  });
  const start = { book: normalizeBookValue(defaultBook ?? ''), chapter: defaultChapter ?? 0, verse: 0 };
  const footnotes = footnotesIn(source, couldBe, start, options);
  const readings = withoutWordsAsBooks(couldBe, isWrapped);
  for (const at of footnotes) readings[at] = [];
  const chain = new Map(bestChain(lines, readings, start, isWrapped).map((link) => [link.at, link]));

  const verses: ParsedVerse[] = [];
  const loose: LooseLine[] = [];
  const lastVerses = new Set<ParsedVerse | undefined>();
  const passageEnds = new Map<ParsedVerse, number>();
  let passageEnd = 0;
  let place: Omit<ParsedVerse, 'text'> = start;
  for (const [at, line] of lines.entries()) {
    const link = chain.get(at);
    if (link) {
      const isHeading = !link.reading.text && link.reading.form !== 'number';
      if (isHeading || link.place.chapter !== place.chapter) lastVerses.add(verses.at(-1));
      place = link.place;
      const { lastVerse, ...first } = place;
      if (isHeading) passageEnd = lastVerse ?? 0;
      if (link.reading.text) {
        pushImportVerse(verses, { ...first, ...(lastVerse && { lastVerse }), text: link.reading.text });
        const last = verses.at(-1);
        if (last) passageEnds.set(last, passageEnd);
      }
    } else if (LINK.test(line)) account.leaveOut('headings', line);
    else if (line) {
      let next = at + 1;
      while (next < lines.length && !lines[next]) next++;
      // The name of a book that we don't know.
      const isUnknownBook = place.book !== UNKNOWN_BOOK && chain.get(next)?.place.book === UNKNOWN_BOOK;
      const last = verses.at(-1);
      const goesOn = last?.book === place.book && last.chapter === place.chapter && !isUnknownBook;
      loose.push({
        at,
        line,
        verse: goesOn ? last : undefined,
        reason: footnotes.has(at) || isNote(line, readings[at]) ? 'notes' : 'headings',
      });
    }
  }
  lastVerses.add(verses.at(-1));
  if (lastVerses.size * 3 <= verses.length)
    for (const comment of commentsBelowPassages(loose, lines, lastVerses, isWrapped)) comment.reason = 'introductions';
  const maybeHeadings = settleLooseLines(loose, lines, verses, isWrapped, account);
  const apart = splitRunningVerses(verses, passageEnds);
  for (const { book, chapter, verse, text: line } of maybeHeadings) {
    const isThere = (each: ParsedVerse) =>
      each.chapter === chapter && each.book === book && each.verse >= verse && each.text.endsWith(line);
    const found = apart.find(isThere);
    // One in which another verse begins is no heading.
    if (found) account.leaveOut('maybeHeadings', `${book} ${chapter}:${found.verse} ${line}`);
  }
  takeHeadingsOut(apart, account);
  return { verses: apart, leftOut: account.leftOut };
}

/** Reads the text as it is, and then with more and more repairs, until verses come out. */
export function parseBibleTextWithAutoRepair(
  source: string,
  options: BibleTextOptions = {},
): BibleTextReading & { repairs: string[] } {
  let text = source;
  let reading = parseBibleTextLines(text, options);
  const repairs: string[] = [];
  for (const repair of [preprocessBibleTxtSource, aggressiveNormalizeBibleTxt]) {
    if (reading.verses.length) break;
    const repaired = repair(text);
    text = repaired.text;
    repairs.push(...repaired.repairs);
    if (repaired.repairs.length) reading = parseBibleTextLines(text, options);
  }
  return { ...reading, repairs };
}

export const versesOfTheBible = (verses: readonly ParsedVerse[]): number =>
  verses.filter(({ book }) => KOREAN_BOOK_SET.has(book)).length;
