// @vitest-environment node
// What stands among the verses of a printed book stays out of them, and is named.
import { expect, test } from 'vitest';
import { parseImportFile } from '../..';
import { parseBibleTextLines } from './bibleText';

const VERSE = '그들이 길을 떠나 큰 성읍에 이르러 거기 머물렀더라';
/**
 * Joins place and wording into one string, so a single toEqual checks number, text and order
 * together, and a note or page head read as a verse shows up as an extra entry.
 */
const places = (text: string) =>
  parseBibleTextLines(text).verses.map(({ chapter, verse, text }) => `${chapter}:${verse} ${text}`);
/**
 * Goes through the whole import of a text file instead of the line parser alone, for the tests
 * that ask whether the content is taken for a Bible at all.
 */
const imported = async (content: string) =>
  (await parseImportFile({ code: 'x', category: 'bible', fileName: 'x.txt', onlyFormats: ['txt'], content })).output;
const chapterOf = (chapter: number, last: number, verseOf: (verse: number) => string) =>
  Array.from({ length: last }, (_, at) => ({ place: `${chapter}:${at + 1}`, text: verseOf(at + 1) }));

// The # in the second column shows where the mark stands: against the end of the word, after a
// space, or before the word. The optional third column is a heading line above the notes.
test.each<[string, string, string?]>([
  ['1', '성읍에#'],
  ['1)', '성읍에#'],
  ['[a]', '성읍에#'],
  ['(1)', '성읍에#'],
  ['*', '성읍에#'],
  ['¹', '성읍에#'],
  ['[1]', '성읍에 #'],
  ['ㄱ)', '#성읍에'],
  ['a)', '성읍에#', '각주'],
])('notes marked %s, "%s"', (mark, word, heading) => {
  const notes = [...(heading ? [heading] : []), `${mark} 또는 마을`];
  const verses = [1, 2].flatMap((chapter) => chapterOf(chapter, 12, () => VERSE));
  // Verse 5 of each chapter carries the mark, and the note stands below verse 12. With "1)" the
  // verse holds "성읍에1)" and the note reads "1) 또는 마을"; the expected verses hold neither.
  const lines = [1, 2].flatMap((chapter) => [
    `룻기 ${chapter}장`,
    ...chapterOf(chapter, 12, (verse) => (verse === 5 ? VERSE.replace('성읍에', word.replace('#', mark)) : VERSE)).map(
      ({ text }, at) => `${at + 1} ${text}`,
    ),
    ...notes,
  ]);
  expect(places(lines.join('\n'))).toEqual(verses.map(({ place, text }) => `${place} ${text}`));
  // toMatchObject also compares the length of an array, so the notes of both chapters must come
  // back as one entry.
  expect(parseBibleTextLines(lines.join('\n')).leftOut).toMatchObject([{ reason: 'notes' }]);
});

test('numbers in brackets behind a word are the next verses where they count them', () => {
  // Here the bracketed numbers run from 1 to 4 and each opens a verse, while the same "[1]" in the
  // test above marks a note.
  const chapter = `룻기 1장\n[1] ${VERSE}. [2] ${VERSE}. [3] ${VERSE}. [4] ${VERSE}.`;
  expect(places(chapter)).toEqual([1, 2, 3, 4].map((verse) => `1:${verse} ${VERSE}.`));
});

test.each<[string, (chapter: number, verse: number, page: number) => string]>([
  ['룻기 1:17', (chapter, verse) => `룻기 ${chapter}:${verse}`],
  ['12  룻기 1장', (chapter, _, page) => (page % 2 ? `${page}  룻기 ${chapter}장` : `룻기 ${chapter}장  ${page}`)],
  ['룻기 1장 | 12', (chapter, _, page) => `룻기 ${chapter}장 | ${page}`],
  ['- 12 -', (_, __, page) => `- ${page} -`],
  ['성경전서 12', (_, __, page) => `성경전서 ${page}`],
  ['룻기 1:17, 12', (chapter, verse, page) => `룻기 ${chapter}:${verse}\n${page}`],
])('heads of pages in running text, "%s"', (_, headOf) => {
  // The second part of each verse loses verse % 9 letters, so line breaks fall at changing points.
  // Verse 3 would start that part with a space, hence the trim.
  const verses = [1, 2, 3].flatMap((chapter) =>
    chapterOf(chapter, 18, (verse) => `${VERSE} ${VERSE.slice(verse % 9).trim()}`),
  );
  const lines: { line: string; place: string }[] = [];
  for (const chapter of [1, 2, 3]) {
    const own = verses.filter(({ place }) => place.startsWith(`${chapter}:`));
    // One running paragraph per chapter, broken only at spaces into lines of at most 32
    // characters, so a verse number can stand anywhere in a line.
    const wrapped = own
      .map(({ text }, at) => `${at + 1} ${text}`)
      .join(' ')
      .replace(/(.{1,32})(?: |$)/g, '$1\n');
    let place = `${chapter}:1`;
    lines.push({ line: '', place }, { line: `제 ${chapter} 장`, place }, { line: '', place });
    for (const line of wrapped.trim().split('\n')) {
      lines.push({ line, place });
      // The verse text has no digits, so the last number in a line is the verse it ends in. It is
      // noted after the push because a head above a line names the verse reached before that line.
      const last = /(\d+)(?!.*\d)/.exec(line)?.[1];
      if (last) place = `${chapter}:${last}`;
    }
  }
  const text = lines.flatMap(({ line, place }, at) => {
    const [chapter = 0, verse = 0] = place.split(':').map(Number);
    // Every 14th entry gets a head above it, wherever that falls in a verse: entry 0 gets page 30,
    // entry 14 page 31.
    return at % 14 ? line : ['', headOf(chapter, verse, 30 + at / 14), '', line];
  });
  expect(places(`룻기\n${text.join('\n')}`)).toEqual(verses.map(({ place, text }) => `${place} ${text}`));
});

test.each([
  ['each on its line', '\n', '#'],
  ['each on its line, with 절', '\n', '#절'],
  ['in one paragraph', ' ', '#'],
])('verses picked from a chapter keep their numbers, and are no comments: %s', async (_, between, number) => {
  // The gaps matter: 3 is followed by 11, so the numbers must be kept as written and not counted
  // up from 1.
  const picked = [3, 11, 25, 35, 40];
  const text = `요한복음 11장\n${picked.map((verse) => `${number.replace('#', `${verse}`)} ${VERSE}`).join(between)}`;
  const { verses } = await imported(text);
  expect(verses?.map(({ verse, text }) => `${verse} ${text}`)).toEqual(picked.map((verse) => `${verse} ${VERSE}`));
});

test('a chapter whose verses have colons is no list of terms', async () => {
  const verses = Array.from({ length: 24 }, (_, at) => `${at + 1}. A wise son maketh a glad father: but not ${at}.`);
  const { verses: read } = await imported(['Proverbs', 'CHAPTER X.', ...verses].join('\n'));
  expect(read?.map(({ chapter, verse }) => `${chapter}:${verse}`)).toEqual(verses.map((_, at) => `10:${at + 1}`));
});

test('a passage in the notes below a chapter makes no sermon of it', async () => {
  const chapters = [1, 2, 3, 4].map((chapter) => [
    `CHAPTER ${chapter}`,
    ...[1, 2, 3].map((verse) => `${verse} ${VERSE}`),
  ]);
  const text = chapters.map((lines) => lines.join('\n')).join('\n\n');
  // Only the first match is replaced, and $& puts the heading back, so the note lands between
  // chapters 1 and 2. It begins with "1." like a verse, yet the total must stay 4 × 3 = 12.
  const { verses } = await imported(`Jonah\n\n${text.replace('\n\nCHAPTER 2', '\n\n1. See Gen. 3:15$&')}`);
  expect(verses).toHaveLength(12);
});

test('notes that are counted through the book take no verse with the number of their mark', () => {
  // Place of each mark and its number. Counting goes on in chapter 2, so its notes "5." and "8."
  // stand below verse 9 with numbers that verses of that chapter also have.
  const marked: Record<string, number> = { '1:1': 1, '1:2': 2, '1:6': 3, '1:8': 4, '2:4': 5, '2:7': 8 };
  const verses = [1, 2].flatMap((chapter) => chapterOf(chapter, 9, () => VERSE));
  const lines = verses.flatMap(({ place, text }) => {
    const [chapter, verse] = place.split(':');
    const sign = marked[place];
    const line = `${verse} ${sign ? text.replace('성읍에', `성읍에[${sign}]`) : text}`;
    const notes = Object.entries(marked).filter(([other]) => other.startsWith(`${chapter}:`));
    return [
      ...(verse === '1' ? [`룻기 ${chapter}장`] : []),
      line,
      ...(verse === '9' ? notes.map(([, number]) => `${number}. 또는 마을`) : []),
    ];
  });
  expect(places(lines.join('\n'))).toEqual(verses.map(({ place, text }) => `${place} ${text}`));
});

test.each<[string, (verse: number, page: number) => string]>([
  ['a page beside the chapter', (_, page) => `${page}  룻기 1장`],
  ['the verses of the page', (verse) => `룻기 1:${verse}-${verse + 5}`],
])('heads of pages that mostly stand between verses: %s', (_, headOf) => {
  // The added part is 18 to 22 letters long. A cut at 20 ends in a space, which the trim removes.
  const verses = Array.from({ length: 22 }, (_, at) => `${VERSE} ${VERSE.slice(0, 18 + (at % 5))}`.trim());
  const lines = verses.flatMap((text, at) => {
    const [first = '', ...rest] = `${at + 1} ${text}`
      .replace(/(.{1,32})(?: |$)/g, '$1\n')
      .trim()
      .split('\n');
    const head = ['', headOf(at + 1, 30 + at), ''];
    // Verse 18 is the one verse split by a head, after its first line. The other heads stand
    // before verses 5, 9, 13, 17 and 21.
    if (at === 17) return [first, ...head, ...rest];
    return [...(at % 4 || !at ? [] : head), first, ...rest];
  });
  expect(places(['룻기 1장', ...lines].join('\n'))).toEqual(verses.map((text, at) => `1:${at + 1} ${text}`));
});
