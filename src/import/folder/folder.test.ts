/*
 * Runs the folder scan and the conversion together on small files built in memory, against the
 * real module storage. Most tests scan a made-up folder and compare codes, labels or verse counts
 * with a fixed list, so both the grouping into units and the order by path are checked. Those that
 * convert also store modules, which later scans can meet. Each test first waits for
 * `ensureDeferredSqliteMaintenanceReady`.
 */
import { expect, test } from 'vitest';
import { buildPortableModuleFile, setModuleDuplicatePrompt } from '../../modules';
import { wordsNow } from '../../platform';
import { ensureDeferredSqliteMaintenanceReady } from '../../storage';
import { convertDirectoryItems } from './directoryConversion';
import { scanDirectoryForImport } from './directoryScan';

/**
 * The File constructor takes no relative path, so it is defined on the object. `own` overrides
 * further properties the same way, such as a size of 121 MiB for a file of one byte.
 */
const file = (path: string, text: string, own: PropertyDescriptorMap = {}) =>
  Object.defineProperties(new File([text], path.split('/').at(-1) ?? ''), {
    webkitRelativePath: { value: path },
    ...own,
  });
/**
 * The smallest book that can be read: one chapter with one verse.
 */
const usfm = (book: string) => `\\id ${book}\n\\c 1\n\\v 1 text`;
const json = (book: string) => JSON.stringify({ book, chapters: [{ chapter: 1, verses: [{ verse: 1, text: 'a' }] }] });

test('a mixed folder converts all that can be read, each under the code in its row, and books as one Bible', async () => {
  await ensureDeferredSqliteMaintenanceReady();
  // In `byBook`, the list of names and the file with two books don't belong to the Bible, leaving
  // three of five files to go on together. `FRT` has no verses but mustn't spoil its folder, and
  // the `__MACOSX` file must not show up at all.
  const items = await scanDirectoryForImport([
    file('R/a/same.txt', 'Genesis 1:1 a'),
    file('R/b/same.txt', 'Beth-el: the house of God'),
    ...['FRT', 'RUT', 'JON'].map((book) => file(`R/books/${book}.usfm`, book === 'FRT' ? '\\id FRT' : usfm(book))),
    file('R/broken.json', '{"books": ['),
    ...['Ruth', 'Jonah', 'Joel'].map((book) => file(`R/byBook/${book}.json`, json(book))),
    file('R/byBook/Books.json', '["Ruth", "Jonah", "Joel"]'),
    file('R/byBook/Whole.json', `[${json('Ruth')}, ${json('Jonah')}]`),
    file('R/byBook/licence.txt', 'Free: for all'),
    file('R/huge.db', 'x', { size: { value: 121 * 2 ** 20 } }),
    file('R/locked.json', 'x', { arrayBuffer: { value: () => Promise.reject(new Error('locked')) } }),
    ...['one', 'two'].map((name) => file(`R/twice/${name}.usfm`, usfm('RUT'))),
    file('R/__MACOSX/x.txt', 'x'),
  ]);
  // The order is that of the paths, not of the input. `books-2` is `Books.json`, whose own name
  // was already taken by the `books` folder.
  expect(items.map(({ code, selected }) => `${code} ${selected}`)).toEqual([
    'same true',
    'same-2 true',
    'books true',
    'broken false',
    'bybook true',
    'books-2 false',
    'licence true',
    'whole true',
    'huge false',
    'locked false',
    'one true',
    'two true',
  ]);
  // The code of one row is changed as if typed, and must be the one stored.
  const { codes, failCount } = await convertDirectoryItems(
    items
      .filter(({ code }) => code !== 'huge')
      .map((item) => (item.code === 'one' ? { ...item, code: 'typed' } : item)),
  );
  // Conversion doesn't look at `selected`, so the three unticked items left in are tried and fail:
  // 8 codes and 3 failures from 11 items.
  expect([codes, failCount]).toEqual([['same', 'same-2', 'books', 'bybook', 'licence', 'whole', 'typed', 'two'], 3]);
});

test('a file whose code belongs to another module takes its own place when it is imported again', async () => {
  await ensureDeferredSqliteMaintenanceReady();
  const bible = '창세기 1:1 태초에';
  // The second round meets the modules stored by the first and must arrive at the same three
  // codes. `isKnown` only names the round in a failure.
  for (const isKnown of [false, true]) {
    const items = await scanDirectoryForImport([
      file('T/개역개정.txt', bible),
      file('T/niv.json', json('Ruth')),
      file('T/niv.txt', bible),
    ]);
    expect(items.map(({ code }) => code).sort()).toEqual(['krv-2', 'niv', 'niv-2']);
    expect((await convertDirectoryItems(items)).failCount, `${isKnown}`).toBe(0);
  }
});

test('texts that are a translation each stand for themselves, and those that complete each other are one Bible', async () => {
  await ensureDeferredSqliteMaintenanceReady();
  // Twenty verses for each book, so the counts below tell which books were joined: 100 is five
  // books, 60 is three.
  const bible = (word: string, ...books: string[]) =>
    books.flatMap((book) => Array.from({ length: 20 }, (_, i) => `${book} 1:${i + 1} ${word} ${i + 1}`)).join('\n');
  const items = await scanDirectoryForImport([
    file('T/A/whole.txt', bible('태초에', '창세기', '룻기', '시편', '마태복음', '마가복음')),
    file('T/A/newTestament.txt', bible('처음에', '마태복음', '마가복음')),
    file('T/B/old.txt', bible('태초에', '창세기', '룻기')),
    file('T/B/new.txt', bible('태초에', '마태복음', '마가복음')),
    file('T/C/bible.txt', bible('태초에', '창세기', '룻기', '시편')),
    file('T/C/readme.txt', '저작권: 자유\n문의: 교회 사무실'),
    ...['창세기', '룻기', '시편'].map((book) => file(`T/D/${book}.txt`, bible('태초에', book))),
    file('T/D/cover.jpg', ''),
    file('T/E/bible.txt', bible('태초에', '창세기', '룻기', '시편')),
    file('T/E/names.txt', '가나안: 약속의 땅\n갈릴리: 북쪽 호수'),
    file('T/E/other.pdf', ''),
  ]);
  // A shares two books between its files and is parted, while B adds up to 4 * 20 = 80. C and E
  // differ by the PDF: with texts alone the folder is tried as one, but next to another file these
  // names, which aren't books, leave each text by itself.
  const found = items.map(({ unit, preview }) => `${unit.sourceLabel} ${preview?.verseCount}`);
  expect(found).toEqual([
    'T/A/newTestament.txt 40',
    'T/A/whole.txt 100',
    'T/B/ 80',
    'T/C/ 60',
    'T/D/*.txt 60',
    'T/D/cover.jpg undefined',
    'T/E/bible.txt 60',
    'T/E/names.txt 0',
    'T/E/other.pdf undefined',
  ]);
});

test('a text Bible that cannot be read is told how verses are written, not how comments are', async () => {
  await ensureDeferredSqliteMaintenanceReady();
  const [item] = await scanDirectoryForImport([file('R/bible.txt', '첫 권 (Genesis) 하나\n1. 태초에\n2. 땅이')]);
  // A dot doesn't match a line break, so the anchors also prove that the long error was cut down
  // to a single line.
  expect(wordsNow(item?.message)).toMatch(/^넣을 수 없습니다: .*없습니다\. 텍스트 파일에서 구절을 .*적어 주세요\.$/);
});

test('several resource files at once come in as each does alone, and one that is damaged is told', async () => {
  await ensureDeferredSqliteMaintenanceReady();
  const texts = [file('P/first.txt', 'Ruth 1:1 first'), file('P/second.usfm', usfm('JON'))];
  const { codes } = await convertDirectoryItems(await scanDirectoryForImport(texts));
  // Exports what was just imported, so the next scan reads real resource files rather than
  // invented ones.
  const saved = await Promise.all(codes.map(buildPortableModuleFile));
  const files = saved.map(({ filename, fileBytes }) => new File([fileBytes], filename));
  // These files have no folder path. The damaged one sorts first by its name and has an empty
  // code.
  const items = await scanDirectoryForImport([...files, new File(['x'], 'damaged.kvmodule')]);
  expect(items.map(({ code, verdict }) => `${code} ${verdict}`)).toEqual([
    ' unsupported',
    ...codes.map((code) => `${code} importable`),
  ]);
  // The modules are still stored from the first import, so the question about duplicates is
  // answered in advance.
  setModuleDuplicatePrompt(() => 'overwrite');
  expect((await convertDirectoryItems(items.filter(({ selected }) => selected))).codes).toEqual(codes);
});

test('what is stored as the description of a resource is in the language of the app', async () => {
  await ensureDeferredSqliteMaintenanceReady();
  const files = [file('N/names.txt', 'Beth-el: the house of God')];
  // Scans anew on each call, because the description is fixed when the item is made; only the
  // locale differs between the two.
  const described = async () => (await scanDirectoryForImport(files))[0]?.description;
  expect(await described()).toMatch(/^원본 경로: N\/names\.txt\. 형식: .* 항목 약 1개$/);
  localStorage.setItem('halvenmoor_app_locale', 'en');
  expect(await described()).toMatch(/^Source: N\/names\.txt\. Format: [^가-힣]* About 1 entry$/);
});
