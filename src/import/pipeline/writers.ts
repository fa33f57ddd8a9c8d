// The ways from what a file holds to a finished module database. Nothing here touches the device.
import { type BibleValidation, validateBibleBookSummaries } from '../../modules';
import {
  adoptModuleDatabase,
  type BookStats,
  buildModuleDatabase,
  bundleHas,
  bundleKindForImportKind,
  convertSqliteToModuleDb,
  type DroppedVerseCounts,
  type ImportModuleKind,
  type LeftOut,
  type ParsedModulePayload,
  type UserImportProgress,
  withForeignSqlite,
} from '../../modules/engine';
import { normalizeLookupKey, pickLocaleText, trimmedTextOf } from '../../platform';
import { cleanBiblePayload } from './payloadCleanup';

/** What a module database says of itself. */
export interface ModuleNames {
  code: string;
  title: string;
  license: string;
}

export interface WrittenModule {
  /** A blob, which the browser may keep on the disk: a folder's modules all wait for their approval at once. */
  database: Blob;
  category: ImportModuleKind;
  verseCount: number;
  entryCount: number;
  /** What the source held and the module doesn't. */
  leftOut: LeftOut[];
  repairs: string[];
  droppedVerseCount?: number;
  droppedVerseReasons?: DroppedVerseCounts;
  bibleValidation?: BibleValidation;
  /** The first verses or entries, which show the language. */
  sampleText: string;
}

const SOURCE = 'User Import';
const SAMPLE = `SELECT group_concat(substr(text, 1, 500), ' ') AS text FROM (SELECT text FROM bible_verses UNION ALL SELECT body FROM dictionary_entries LIMIT 5)`;
const BOOK_STATS =
  'SELECT book, count(DISTINCT chapter) AS chapterCount, count(*) AS verseCount FROM bible_verses GROUP BY book';

const dropped = (count: number) => (count > 0 ? [`dropped_verses:${count}`] : []);
const sampleOf = (bytes: Uint8Array) => withForeignSqlite(bytes, (db) => trimmedTextOf(db.get(SAMPLE)?.text));

async function writeBible(payload: ParsedModulePayload, { code, title, license }: ModuleNames): Promise<WrittenModule> {
  const { output, repairs, validation, stats } = cleanBiblePayload(payload, {
    versionName: title,
    source: SOURCE,
    copyright: license,
  });
  const built = await buildModuleDatabase({ code, category: 'bible' }, output);
  const { verseCount } = built;
  if (!verseCount)
    throw new Error(
      pickLocaleText(
        '성경 구절을 인식하지 못했습니다. 책 이름·장절 형식(창세기 1:1, Genesis 1:1, USFM 등)을 확인해 주세요.',
        'Could not recognize any Bible verses. Check the book name and chapter:verse format (e.g., Genesis 1:1, USFM).',
      ),
    );
  if (validation.totalVerses !== verseCount)
    throw new Error(
      pickLocaleText(
        `저장된 성경 구절 수가 일치하지 않습니다. 인덱스 ${verseCount}건, bundle ${validation.totalVerses}건.`,
        `The saved verse count does not match. Index: ${verseCount}, bundle: ${validation.totalVerses}.`,
      ),
    );
  const droppedVerseCount = stats.droppedVerses + built.droppedVerseCount;
  return {
    database: new Blob([built.bytes]),
    category: 'bible',
    verseCount,
    entryCount: 0,
    leftOut: output.leftOut ?? [],
    repairs: [...repairs, ...dropped(droppedVerseCount)],
    droppedVerseCount,
    droppedVerseReasons: { ...built.droppedVerses, unrecognizedBook: stats.droppedVerses },
    bibleValidation: validation,
    sampleText: output.verses
      .slice(0, 5)
      .map(({ text }) => text)
      .join('\n'),
  };
}

/** An encyclopedia is searched by its topics, also when it came as entries. */
function topicsOf({ dictionaryEntries = [] }: ParsedModulePayload) {
  const topics = dictionaryEntries.map(({ headword, body, scriptureRefs = [] }) => [
    normalizeLookupKey(headword),
    { topic: headword, body, scriptureRefs },
  ]);
  return { source: SOURCE, topics: Object.fromEntries(topics) };
}

export async function saveParsedPayloadAsModule(
  payload: ParsedModulePayload,
  category: ImportModuleKind,
  names: ModuleNames,
): Promise<WrittenModule> {
  if (category === 'bible') return writeBible(payload, names);
  const content =
    category === 'encyclopedia' && !bundleHas(payload.bundle, 'topics') ? topicsOf(payload) : payload.bundle;
  const bundle = { ...content, versionName: names.title };
  const { bytes, entryCount } = await buildModuleDatabase(
    { code: names.code, category: bundleKindForImportKind(category) },
    { ...payload, bundle },
  );
  if (!entryCount)
    throw new Error(
      pickLocaleText(
        '가져온 자료에서 저장할 항목을 찾지 못했습니다. 파일 형식을 확인해 주세요.',
        'No items to save were found in the imported material. Check the file format.',
      ),
    );
  const sampleText = (payload.dictionaryEntries ?? [])
    .slice(0, 5)
    .map(({ body }) => body.slice(0, 500))
    .join('\n');
  return {
    database: new Blob([bytes]),
    category,
    verseCount: 0,
    entryCount,
    leftOut: payload.leftOut ?? [],
    repairs: [],
    sampleText,
  };
}

/** A database of our own form, after the same check as a module file. */
export async function copyNativeModuleSqlite(
  file: Uint8Array,
  category: ImportModuleKind,
  { code }: ModuleNames,
): Promise<WrittenModule> {
  const { bytes, verseCount, entryCount, leftOut } = await adoptModuleDatabase(file, {
    code,
    category: bundleKindForImportKind(category),
  });
  if (category === 'bible' && !verseCount)
    throw new Error(
      pickLocaleText(
        '호환 SQLite 성경 모듈의 구절 인덱스가 비어 있어 저장하지 않았습니다.',
        'The compatible SQLite Bible module has an empty verse index, so it was not saved.',
      ),
    );
  const books = category === 'bible' && (await withForeignSqlite(bytes, (db) => db.all<BookStats>(BOOK_STATS)));
  return {
    database: new Blob([bytes]),
    category,
    verseCount,
    entryCount,
    leftOut,
    repairs: ['normalized_sqlite_direct_copy'],
    bibleValidation: books ? validateBibleBookSummaries(books) : undefined,
    sampleText: await sampleOf(bytes),
  };
}

/** From table to table, without holding the rows. */
export async function importSqliteFast(
  file: Uint8Array,
  { category, fileName, code, title, license }: ModuleNames & { category: ImportModuleKind; fileName: string },
  report: (progress: UserImportProgress) => void,
): Promise<WrittenModule> {
  const { bytes, verseCount, sharedVerseCount, entryCount, totalRows, bookStats, leftOut, repairs } =
    await convertSqliteToModuleDb(file, {
      code,
      category,
      title,
      fileName,
      copyright: license,
      onProgress: ({ processed, total }) =>
        report({
          stage: 'parse',
          percent: 24 + Math.round((processed / Math.max(total, 1)) * 52),
          detail: `${processed.toLocaleString()}/${total.toLocaleString()}`,
        }),
    });
  const droppedVerseCount = category === 'bible' ? Math.max(0, totalRows - (verseCount - sharedVerseCount)) : 0;
  return {
    database: new Blob([bytes]),
    category,
    verseCount,
    entryCount,
    leftOut,
    repairs: [...repairs, ...dropped(droppedVerseCount)],
    droppedVerseCount,
    bibleValidation: category === 'bible' ? validateBibleBookSummaries(bookStats) : undefined,
    sampleText: await sampleOf(bytes),
  };
}

/** The same database under other names: the user may change them after the preview. */
export const renameModuleDatabase = async (database: Blob, { code, title, license }: ModuleNames): Promise<Blob> =>
  withForeignSqlite(new Uint8Array(await database.arrayBuffer()), (db) => {
    db.run('UPDATE module_info SET code = ?', [code]);
    db.run(
      "UPDATE bundle_payload SET bundle_json = json_replace(bundle_json, '$.versionName', ?, '$.copyright', ?) WHERE json_valid(bundle_json)",
      [title, license],
    );
    return new Blob([db.export()]);
  });
