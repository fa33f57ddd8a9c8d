import 'fake-indexeddb/auto';
import { readFile } from 'node:fs/promises';
import { Storage } from 'happy-dom';
import { createModuleId, saveUserImportReport } from '../src/modules';
import {
  buildBibleBundleFromRows,
  finalizeBibleModuleBundle,
  getCommentsOnVerse,
  searchBibleWord,
} from '../src/scripture';
import type { BibleBundle } from '../src/scripture/references';
import {
  moduleDbInsertDictionaryBatch,
  moduleDbInsertVersesBatch,
  sqliteUpsertResource,
  USER_IMPORT_PROVIDER,
} from '../src/storage';
import { millisecondsOf, type Speed, timesLonger } from './speed';

const ROUNDS = 9;

async function readRows() {
  const { books }: BibleBundle = JSON.parse(await readFile('public/bible/krv/bible.json', 'utf8'));
  return Object.entries(books).flatMap(([book, chapters]) =>
    chapters.flatMap(({ chapter, verses }) => verses.map((verse) => ({ book, chapter, ...verse }))),
  );
}

type Rows = Awaited<ReturnType<typeof readRows>>;

const bibleOf = (rows: Rows) => buildBibleBundleFromRows(rows, 'Bible', 'bench');

async function installBibles(rows: Rows): Promise<void> {
  for (const code of ['a', 'b', 'c', 'd', 'e']) {
    await moduleDbInsertVersesBatch(code, rows);
    await finalizeBibleModuleBundle(code, bibleOf([]));
    const moduleId = createModuleId();
    await saveUserImportReport({ version: 1, moduleId, status: 'success', importedAt: 1, registeredCode: code });
    await sqliteUpsertResource({
      code,
      module_id: moduleId,
      title: code,
      category: 'bible',
      source_provider: USER_IMPORT_PROVIDER,
      install_mode: 'import_only',
    });
  }
}

export async function speeds(): Promise<Speed[]> {
  // The app's pauses alone don't keep Node awake.
  setInterval(() => {}, 60_000);
  Object.assign(globalThis, {
    localStorage: new Storage(),
    location: new URL('http://127.0.0.1/'),
    window: new EventTarget(),
  });
  globalThis.navigator ??= {} as Navigator;
  const rows = await readRows();
  const texts = rows.map(({ text }) => text);
  const part = rows.slice(0, rows.length / 4);
  await installBibles(rows);
  await moduleDbInsertDictionaryBatch(
    'notes',
    rows.map(({ book, chapter, verse, text }) => ({ headword: `${book} ${chapter}:${verse}`, body: text })),
  );
  let chapter = 0;
  const readComments = (verses: number) => {
    const asked = ++chapter;
    return millisecondsOf(async () => {
      for (let verse = 1; verse <= verses; verse++) await getCommentsOnVerse('notes', '시편', asked, verse);
    });
  };

  return [
    {
      what: 'a Bible made of four times the verses',
      ratio: await timesLonger(
        ROUNDS,
        () => millisecondsOf(() => bibleOf(rows)),
        () => millisecondsOf(() => bibleOf(part)),
      ),
      atMost: 6,
    },
    {
      what: 'a word in the whole Bible, against looking for its letters',
      ratio: await timesLonger(
        ROUNDS,
        () => millisecondsOf(() => searchBibleWord('a', '사랑')),
        () => millisecondsOf(() => texts.filter((text) => text.toLowerCase().includes('사랑'))),
      ),
      atMost: 8,
    },
    {
      what: 'the comments on 40 verses of a chapter, against those on one',
      ratio: await timesLonger(
        ROUNDS,
        () => readComments(40),
        () => readComments(1),
      ),
      atMost: 2,
    },
  ];
}
