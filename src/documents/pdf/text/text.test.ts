/*
 * Checks how runs of PDF text become readable lines, and how margins, book data and text coverage
 * are derived from the text of pages. In the tests of lines, invented runs go through analyzePage
 * and then groupItemsIntoLines, so they cover the repair of blanks and of Hebrew as well as the
 * order of columns. The tests of margins skip that path and build finished lines by hand, with y
 * growing upwards: 780 on a page 800 high is near the top. Each test makes its own pages and
 * shares no state with the others.
 */
import { expect, test } from 'vitest';
import { summarizePdfTextCoverage } from '.';
import { filterRepeatedPdfMarginalia } from './marginalia';
import { extractPdfMetadata } from './metadata';
import { printedMargins } from './printedMargins';
import { PdfCharacterRecoveryEngine } from './textDiagnosis';
import { groupItemsIntoLines, withoutNoteMarks } from './textLines';

/**
 * Letters are 10 high and 10 wide here, so a run ends at x + 10 * length and gaps can be worked
 * out by hand.
 */
const run = (str: string, x: number, y: number) => ({ str, transform: [1, 0, 0, 10, x, y], width: 10 * str.length });
const at = (str: string, x: number, width: number) => ({ ...run(str, x, 9), width });
const diagnose = (...items: ReturnType<typeof run>[]) => PdfCharacterRecoveryEngine.analyzePage(1, { items });
/**
 * Goes through the diagnosis first, because blank runs are turned into followsBlank and Hebrew
 * pieces are joined there; grouping raw runs would miss both.
 */
const linesOf = (...items: ReturnType<typeof run>[]) =>
  groupItemsIntoLines(diagnose(...items).items).map(({ text }) => text);
const sized = (str: string, x: number, y: number, size: number) => ({
  ...run(str, x, y),
  transform: [1, 0, 0, size, x, y],
  width: size * str.length,
});

test('columns are read one after the other, and a narrow blank is a blank', () => {
  // The third run stands 600 above and 270 to the right of the line before it. Both exceed five
  // letter heights (50), so a column begins. The second run goes down and stays in the first
  // column.
  expect(linesOf(run('왼쪽 위', 50, 700), run('왼쪽 아래', 50, 100), run('오른쪽', 320, 700))).toEqual([
    '왼쪽 위',
    '왼쪽 아래',
    '오른쪽',
  ]);
  // "데비" starts 3 behind "간단한" with a delivered blank between them, which counts between Korean
  // letters however narrow it is. "안 " starts 1 behind "데비" without one: 1 / 10 = 0.1 is just
  // under LEAST_BLANK, so the word stays whole.
  expect(
    linesOf(run('간단한', 0, 9), run(' ', 30, 9), run('데비', 33, 9), run('안 ', 54, 8), run('역사', 74, 9)),
  ).toEqual(['간단한 데비안 역사']);
});

test('a column begins also after a raised number at the end of the one before', () => {
  // The number ends the left column at x 160, 4.5 above its line. Taken for a line of its own, it
  // would leave the next column only 40 to its right, less than the 50 that a jump needs.
  // lineHeights puts it back on the line at y 100, which starts at x 50.
  const raised = { str: '2', transform: [1, 0, 0, 6, 160, 104.5], width: 6, height: 6 };
  const left = [run('왼쪽 위', 50, 700), run('왼쪽 가운데에서 아래', 50, 100), raised];
  expect(linesOf(...left, run('오른쪽 위', 200, 700), run('오른쪽 아래', 200, 100))).toEqual([
    '왼쪽 위',
    '왼쪽 가운데에서 아래2',
    '오른쪽 위',
    '오른쪽 아래',
  ]);
});

test('signs that were drawn apart from their words stand among them again', () => {
  // "했다. 본문은 “성령이 그 위에”고 세 번", as LibreOffice writes it where the font has no such marks.
  const items = [
    at('했다', 0, 20),
    at('.', 20, 3),
    at(' ', 23, 36),
    at('“', 59, 6),
    at(' ', 65, 66),
    at('”', 131.5, 6),
  ];
  // The last run spans 65 to 174 and has the closing sign inside it, at 131.5 to 137.5. Cut before
  // "고", the words in front give 66.5 / 6.7, about 9.9 for a letter, so "고 세 번" takes about 36.7.
  // That misses the right edge of the sign by some 0.2, the smallest error of all the cuts.
  const words = [at('본문은', 26, 30), at(' ', 56, 9), at('성령이 그 위에 고 세 번', 65, 109)];
  expect(linesOf(...items, ...words)).toEqual(['했다. 본문은 “성령이 그 위에”고 세 번']);
});

test('letters are whole where the file has their accents, or the parts of a syllable, apart', () => {
  // The accent and the parts of the syllables are composed once the line is joined, so the result
  // must equal the composed spelling exactly.
  const texts = linesOf(at('γιν', 0, 18), at('ω\u0301', 18, 7), at('σκω', 25, 19), run('룻기'.normalize('NFD'), 60, 9));
  expect(texts).toEqual(['γινώσκω 룻기']);
});

test('pointed Hebrew, which comes letter by letter from the left, is read from the right', () => {
  // Each point comes before the letter it belongs to, so reversing the pieces puts it behind that
  // letter. The blank without a width at 72 must vanish, while the one 4 wide at 80 has to stay
  // outside the word, or "는" would stick to it.
  const hesed = [
    at('ד', 58, 7),
    at('\u05B6', 65, 0),
    at('ס', 64, 8),
    at('\u05B6', 72, 0),
    at(' ', 72, 0),
    at('ח', 72, 8),
  ];
  expect(linesOf(at('단어', 32, 22), at(' ', 54, 4), ...hesed, at(' ', 80, 4), at('는', 84, 11))).toEqual([
    '단어 ח\u05B6ס\u05B6ד 는',
  ]);
  // A blank 5 wide is narrower than the letters are high, so both words form one Hebrew stretch
  // and are reversed. In the next case the blank is 50 wide, which parts columns, and the order
  // from left to right remains.
  const words = [at('אלהים', 10, 40), at(' ', 50, 5), at('ברא', 55, 20)];
  expect(linesOf(...words)).toEqual(['ברא אלהים']);
  expect(linesOf(at('אלהים', 10, 40), at(' ', 50, 50), at('ברא', 100, 20))).toEqual(['אלהים ברא']);
});

test.each([
  ['a word processor', 3.5],
  ['a browser', 4.1],
  ['a PDF library', 5],
])('numbers and marks that %s raised stay in their line, and so do its smaller words', (_, raised) => {
  // "2)" is 6 high beside letters of 10, so it takes their line as long as it stands less than
  // 0.55 * 10 = 5.5 above it. By sharesLine alone, which wants a difference below 4, only the
  // first of the three cases would pass.
  const line = [sized('(요 3:16)', 0, 700, 7), sized('않고', 60, 700, 10), sized('2)', 80, 700 + raised, 6)];
  expect(linesOf(...line, sized('주님을', 98, 700, 10), sized('다음 줄', 0, 686, 10))).toEqual([
    '(요 3:16) 않고2) 주님을',
    '다음 줄',
  ]);
});

/** "^" stands around what is raised, "_" around what is lowered. */
function readLines(line: string) {
  let x = 0;
  // The group in the pattern makes split keep the marked parts. Empty parts, as before a mark that
  // opens the line, do no harm: the diagnosis drops runs without text.
  const items = line.split(/(\^[^^]+\^|_[^_]+_)/).map((part) => {
    // 3.5 above the line is more than 0.2 of the letters' height, so the part counts as raised; 2
    // below it never does.
    const [size, y] = part.startsWith('^') ? [6, 703.5] : part.startsWith('_') ? [6, 698] : [10, 700];
    const item = sized(part.replace(/[_^]/g, ''), x, y, size);
    x += item.width;
    return item;
  });
  return groupItemsIntoLines(diagnose(...items).items).map((each) => withoutNoteMarks(each).text);
}

// What follows decides as much as the word before: "은" after the 3 is a particle standing alone,
// so the number is a mark. A number with its bracket, as in "4)", only needs a letter or
// punctuation before it.
test.each([
  ['그.^1^ 저울에 달아 잰다^57^. 그래서', '그. 저울에 달아 잰다. 그래서'],
  ['칼빈^3^은 “살리라”^12^ 하신 (롬 1:17)^4)^', '칼빈은 “살리라” 하신 (롬 1:17)'],
  ['God^4^ is patient,^5^ wrote Calvin^6^', 'God is patient, wrote Calvin'],
  ['“새 질문”^5^이라고 한 헤세드(חסד)^11^는 God’s^18^ field', '“새 질문”이라고 한 헤세드(חסד)는 God’s field'],
])('the mark of a note is no part of its word: %s', (line, text) => {
  expect(readLines(line)).toEqual([text]);
});

// Each number fails another condition. The first has nothing before it, "땅이" goes on directly
// behind the verse number, "m" and "sin" are too short to be noted words, and the 2 of water is
// lowered.
test.each([
  '^2^ 땅이 혼돈하고 ^3^하나님이',
  '창조하시니라^2^땅이 혼돈하고',
  '140 m^2^ 또는 3 km^2^, 10^22^ 개',
  'sin^2^ (a + b)^2^ NA^28^ $9.^99^ the 1^st^ day',
  'water_2_ 잰다57.',
])('other numbers stay: %s', (line) => {
  expect(readLines(line)).toEqual([line.replace(/[_^]/g, '')]);
});

test('signs for radicals become letters, and no others do', () => {
  // The last four signs guard against a broader normalization: NFKC would also turn "①" into "1"
  // and "㎏" into "kg".
  expect(linesOf(run('\u2F08\u2F26 \u2ED1\u2FBC ① Ⅳ ㎏ ｱ', 0, 700))).toEqual(['人子 長高 ① Ⅳ ㎏ ｱ']);
});

test('a page tells how far its text can be trusted', () => {
  expect(diagnose(run('sound text', 0, 0))).toMatchObject({ nativeQualityScore: 100, shouldRunRegionalOcr: false });
  expect(diagnose(run(' ', 0, 0))).toMatchObject({
    issues: [{ type: 'missing_text_layer' }],
    shouldUseNativeText: false,
  });
  // Two placeholders in 14 characters cost 100 * 8 / 14, about 57.1, and the issue itself 8 *
  // 0.98, about 7.8, which leaves 35. Being below 45, the page gets a region for all its text, put
  // before that of the damaged run. The padding of 4 on each side turns x 10 into 6 and height 10
  // into 18.
  expect(diagnose(run('(cid:1)(cid:2)', 10, 10))).toMatchObject({
    nativeQualityScore: 35,
    regionalOcrCandidates: [{ reason: 'low_native_text_quality' }, { reason: 'cid_literal', x: 6, height: 18 }],
  });
});

test('headers and page numbers go; a heading that comes twice stays', () => {
  // "같은 본문" is on every page too, but in the middle at y 400, so repetition alone must not remove
  // a line. "주의" is near the top on just two of the ten pages.
  const pages = [...'가나다라마바사아자차'].map((letter, index) => ({
    pageHeight: 800,
    lines: [`성경 핸드북 ${index}`, index < 2 ? '주의' : `${letter} 제목`, '같은 본문', `- ${index} -`].map(
      (text, at) => ({ text, y: [780, 750, 400, 20][at] ?? 0, height: 10 }),
    ),
  }));
  expect(filterRepeatedPdfMarginalia(pages)[1]).toMatchObject({
    lines: [{ text: '주의' }, { text: '같은 본문' }],
    removedHeaders: ['성경 핸드북 1'],
    removedFooters: ['- 1 -'],
  });
});

// The page runs from 0 to 7. Thus page >> 2 changes the chapter after four pages, page >> 1 keeps
// a psalm for two, and 7 * (page % 4) + 2 gives the days 2, 9, 16 and 23 twice. The last value is
// the number of pages that must keep their head.
test.each([
  [
    'heads that name chapter and section go',
    (page: number) =>
      `제 ${1 + (page >> 2)} 장. ${page < 4 ? '은혜의 복음' : '믿음의 선한 싸움'} ${page}절 제목 ${'가나다라마바사아'[page]}`,
    0,
  ],
  [
    'the titles of slides stay',
    (page: number) => `${'가나다라마바사아'[page]}${page} 이야기 ${'하파타카차자아사'[page]}의 뜻`,
    8,
  ],
  ['the date over each day stays', (page: number) => `1월 ${page + 1}일`, 8],
  ['the number over each lesson stays', (page: number) => `제 ${page + 1} 과`, 8],
  ['the passage of each sermon stays', (page: number) => `본문: 시편 ${page + 20}편 1-6절`, 8],
  ['the passage of each English sermon stays', (page: number) => `Text: Psalm ${page + 20}`, 8],
  ['the Sunday of each sermon stays', (page: number) => `2026년 1월 ${7 * (page % 4) + 2}일 주일 오전예배`, 8],
  ['the first verse of each page goes', (page: number) => `룻기 1:${2 * page + 1}`, 0],
  ['a psalm beside the number of the page goes', (page: number) => `${page + 12} 시편 ${20 + (page >> 1)}편`, 0],
])('%s', (_, headOf, staying) => {
  const pages = Array.from({ length: 8 }, (_, page) => ({
    pageHeight: 800,
    lines: [headOf(page), `본문 ${'가나다라마바사아'[page]}`, '이어지는 글', '또 다른 줄', '마지막 줄'].map(
      (text, at) => ({
        text,
        y: [780, 740, 726, 712, 698][at] ?? 0,
        height: 10,
      }),
    ),
  }));
  const left = filterRepeatedPdfMarginalia(pages);
  // A head that goes from some pages and stays on others fails either way, since the expected
  // count is 0 or all 8.
  expect(left.filter(({ lines }, page) => lines.some(({ text }) => text === headOf(page)))).toHaveLength(staying);
});

test('the foot that a browser prints, with an address and "1/3", is a margin of a manuscript', () => {
  const pages = [1, 2, 3].map((page) => {
    // The first line reads "은혜 0" on every page, because page * 0 is 0. Repeated text at the top
    // of the body must not be reported along with the foot.
    const texts = Array.from({ length: 9 }, (_, at) => ({ text: `은혜 ${page * at}`, y: 700 - 20 * at }));
    const foot = { text: `https://example.org/sermon/67 ${page}/3`, y: 20 };
    return { lines: [...texts, foot].map((line) => ({ ...line, x: 50, width: 100, height: 10, items: [] })) };
  });
  expect([...printedMargins(pages)].map(({ text }) => text)).toEqual(
    [1, 2, 3].map((page) => `https://example.org/sermon/67 ${page}/3`),
  );
});

test('a running head goes also where the text has gaps like that below the head', () => {
  const pages = [1, 2, 3, 4].map((page) => {
    // The lines are 16 apart on odd pages and 22 on even ones, while the head stands 27 above the
    // first of them, so the gap below it hardly stands out on even pages.
    const gap = page % 2 ? 16 : 22;
    const texts = Array.from({ length: 9 }, (_, at) => ({ text: `은혜 ${page * at}`, y: 700 - gap * at }));
    const head = { text: `여호수아 읽기 ${page}`, y: 727 };
    return { lines: [head, ...texts].map((line) => ({ ...line, x: 50, width: 100, height: 10, items: [] })) };
  });
  expect([...printedMargins(pages)].map(({ text }) => text).toSorted()).toEqual(
    [1, 2, 3, 4].map((page) => `여호수아 읽기 ${page}`),
  );
});

test('a title page keeps its title, and short chapters their numbers', () => {
  const page = (...lines: [string, number][]) => ({
    pageHeight: 800,
    lines: lines.map(([text, y]) => ({ text, y, height: 10 })),
  });
  const openings: Record<number, string> = { 0: 'Chapter 1', 2: 'Chapter 2' };
  // Pages 0 and 2 open a chapter and carry its number where the others have the running head.
  // Where that head is removed, the word at y 600 becomes the first line, which the joined string
  // below shows.
  const text = [...'가나다라마바사아'].map((word, at) =>
    page([openings[at] ?? '성경 이야기', 750], [word, 600], [`끝 ${word}`, 200]),
  );
  // The title has the same words as the running head but stands at y 450, in the middle of its
  // page.
  const left = filterRepeatedPdfMarginalia([page(['성경 이야기', 450], ['지은이', 380]), ...text]);
  expect(left.map(({ lines }) => lines[0]?.text).join()).toBe('성경 이야기,Chapter 1,나,Chapter 2,라,마,바,사,아');
});

test('the end of a verse at the top of a page stays, though the next page has the same below its top', () => {
  // "라" is the first line at y 780 on one page and the second at y 760 on the next. The other
  // pages share no text in these two places.
  const pages = [
    ['라', '2 땅이'],
    ['빛이 있었', '라'],
    ...[...'가나다라마바'].map((word) => [`${word} 절`, `${word} 끝`]),
  ];
  const left = filterRepeatedPdfMarginalia(
    pages.map((texts) => ({
      pageHeight: 800,
      lines: [...texts, '본문'].map((text, at) => ({ text, y: [780, 760, 400][at] ?? 0, height: 10 })),
    })),
  );
  expect(left[0]?.lines[0]?.text).toBe('라');
});

test.each(['#', '#)'])(
  'notes marked "%s" stay, though they differ in their numbers alone; a running foot goes',
  (mark) => {
    const pages = [...'123456'].map((number) => {
      const raised = { text: number, x: 50, y: 84, width: 4, height: 6 };
      // Page 1 gives "1 Ibid., 21" or "1) Ibid., 21". With the numbers left out, the notes of all
      // six pages are the same, just like the foot below them.
      const note = { text: `${mark} Ibid., 2#`.replaceAll('#', number), y: 80, height: 10 };
      const text = Array.from({ length: 20 }, (_, at) => ({ text: '은혜 '.repeat(at), y: 740 - 18 * at, height: 10 }));
      // Only the plain number comes with items, which show it smaller and 4 higher than the words
      // of the note; with a bracket, the text has to be enough.
      const items = mark === '#' ? [raised, { ...raised, ...note }] : undefined;
      return { pageHeight: 842, lines: [...text, { ...note, items }, { text: `${number} 이야기`, y: 40, height: 10 }] };
    });
    // The last line left must be the last but one of the input: the foot at y 40 is gone and the
    // note at y 80 is kept.
    for (const [page, { lines, removedFooters }] of filterRepeatedPdfMarginalia(pages).entries())
      expect([lines.at(-1)?.text, removedFooters]).toEqual([pages[page]?.lines.at(-2)?.text, [`${page + 1} 이야기`]]);
  },
);

test('the numbered title of every prayer and the words with which it ends stay; the foot below them goes', () => {
  const amen = '예수님의 이름으로 기도합니다. 아멘.';
  const pages = [...'가나다라마바사아'].map((word, page) => {
    // With 30 to 32 lines before it, the closing sentence stands at y 200, 182 or 164, while the
    // foot is at 140 on every page.
    const prayer = [...Array.from({ length: 30 + (page % 3) }, (_, at) => `${word} ${'은혜 '.repeat(at)}`), amen];
    const lines = prayer.map((text, at) => ({ text, y: 740 - 18 * at, height: 11 }));
    const title = { text: `대표기도 ${page + 1}`, y: 770, height: 16 };
    return { pageHeight: 842, lines: [title, ...lines, { text: '교회 기도문', y: 140, height: 9 }] };
  });
  for (const [page, { lines, removedFooters }] of filterRepeatedPdfMarginalia(pages).entries())
    expect([lines[0]?.text, lines.at(-1)?.text, removedFooters]).toEqual([
      `대표기도 ${page + 1}`,
      amen,
      ['교회 기도문'],
    ]);
});

test("the book's imprint beats the program and the date of the scan", () => {
  // Each source has a rival: the text gives 2003 against the file's 2024, and its first line beats
  // the title in the file name. The list of authors is split at the comma, "및" and the slash, and
  // the bare number is dropped.
  const found = extractPdfMetadata({
    fileName: '성경_개론_2판.pdf',
    pdfInfo: {
      Creator: 'Microsoft Word',
      Producer: 'xdvipdfmx',
      CreationDate: 'D:20240101',
      Author: 'Alpha, Beta 및 Gamma / 12',
    },
    earlyPageTexts: ['성경 이야기\n출판일: 2003\n발 행 처: 샘물\nISBN 978-89-04-02000-1'],
  });
  expect(found).toMatchObject({
    title: '성경 이야기',
    publisher: '샘물',
    publicationYear: 2003,
    isbn: '9788904020001',
    authors: ['Alpha', 'Beta', 'Gamma'],
    sources: { authors: 'pdf_info', publicationYear: 'text' },
  });
  // Running prose with "by", "출판" and "Publisher" at places where an imprint could have them. It
  // must add nothing to a real title page and yield no author alone.
  const page =
    'The sermon was preached\nby Moses and printed.\n이 책이 출판 되기까지 저자는 기도했다.\nPublisher and author met. '.repeat(
      12,
    );
  expect(
    extractPdfMetadata({ fileName: 'a.pdf', earlyPageTexts: ['Grace Alone\nby John Newton\n도서출판 샘물', page] }),
  ).toMatchObject({
    authors: ['John Newton'],
    publisher: '샘물',
  });
  expect(extractPdfMetadata({ fileName: 'a.pdf', earlyPageTexts: ['Written by John Newton'] }).authors).toEqual([
    'John Newton',
  ]);
  expect(extractPdfMetadata({ fileName: 'a.pdf', earlyPageTexts: [page] })).toMatchObject({ authors: [], sources: {} });
  const licence = 'Copyright © 2001\nor any later version\npublished by the Foundation; with no Invariant Sections';
  expect(extractPdfMetadata({ fileName: 'a.pdf', earlyPageTexts: [licence] }).publisher).toBeUndefined();
  // With no text and no PDF data, the file name is the last source, split into its word and its
  // year.
  expect(extractPdfMetadata({ fileName: 'Handbook_2005.pdf', earlyPageTexts: [] })).toMatchObject({
    title: undefined,
    authors: ['Handbook'],
    publicationYear: 2005,
  });
});

test('what a printing program calls the file is no title', () => {
  // The same name stands in the PDF info and in the XMP data, so both have to be passed over
  // before the first line of the page is taken.
  const Title = 'Microsoft Word - scan1.docx';
  const xmp = `<dc:title><rdf:Alt><rdf:li xml:lang="x-default">${Title}</rdf:li></rdf:Alt></dc:title>`;
  const found = extractPdfMetadata({
    fileName: 'a.pdf',
    pdfInfo: { Title },
    xmp,
    earlyPageTexts: ['칭의와 성화\n김은혜'],
  });
  expect(found.title).toBe('칭의와 성화');
});

test.each([
  [[19], 'empty', 1],
  [[20, 0, 0], 'partial', 2],
  [[20, 3, 3], 'partial', 2],
  [[20, 0], 'ok', 1],
  [[20, 3], 'ok', 0],
])('pages of %j letters are %s, and %i of them have no text', (letters, status, emptyPages) => {
  // Blanks are not counted, so each "a " adds one letter. 19 is one short of a readable page, and
  // one readable page of two is exactly half, which is still "ok".
  const pages = letters.map((count) => ({ body: 'a '.repeat(count), originalText: '' }));
  expect(summarizePdfTextCoverage(pages)).toMatchObject({ status, emptyPages });
});
