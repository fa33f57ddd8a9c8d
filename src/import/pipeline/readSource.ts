// The worker's job: from the user's files to a finished module database, which is the preview and later the module.
import {
  foreignLanguage,
  guessModuleLanguage,
  normalizeImportedModuleContent,
  readImportFileBytes,
  type StrongsDictionaryKind,
} from '../../modules';
import {
  type AboutFile,
  Account,
  aboutFile,
  assertSoundSqlite,
  guessCategoryFromFileName,
  hasEnding,
  type ImportFormat,
  type ImportModuleKind,
  isImportModuleKind,
  isSqliteHeader,
  type LeftOut,
  type ParsedModulePayload,
  type ParsedVerse,
  prepareImportContent,
  probeModuleDbCompatibility,
  probeSqliteBibleModule,
  type SqliteCategorySuggestion,
  selectParser,
  type UserImportProgress,
  withForeignSqlite,
} from '../../modules/engine';
import { containsHangul, errorMessage, hasErrorCode, pickLocaleText, textOf } from '../../platform';
import { kindOfCategory } from '../../storage';
import { analyzeImportFile, type ImportFileAnalysis, labelled } from './fileAnalysis';
import type { ImportSource, SourceFile } from './importSource';
import { parseImportWithFallbacks } from './parseWithFallbacks';
import { type OnFileProgress, readTxtBibleFolder, readTxtDictionaryFolder } from './txtFolder';
import {
  copyNativeModuleSqlite,
  importSqliteFast,
  type ModuleNames,
  saveParsedPayloadAsModule,
  type WrittenModule,
} from './writers';

export interface ReadingJob {
  source: ImportSource;
  names: ModuleNames;
  /** Only what the user chose. */
  category?: ImportModuleKind;
  format?: ImportFormat;
  /** The worker has no PDF reader, so a PDF comes already read. */
  pdf?: ParsedModulePayload;
}

/** What was found out on the way, also when no module came of it. */
export interface Findings {
  analysis: ImportFileAnalysis;
  sqliteAnalysis?: SqliteCategorySuggestion;
  txtDirStats?: { filesScanned: number; filesParsed: number; skippedCount: number; booksFound?: string[] };
  strongsKind?: StrongsDictionaryKind | null;
  suggestedLanguage?: string;
  /** Those among the files of a Bible's books that are none. */
  otherFiles?: string[];
  /** What the source calls itself. */
  ownTitle?: string;
  /** What the source says of its makers and their rights. */
  credit?: string;
}

export type SourceReading = Findings & ({ module: WrittenModule; error?: never } | { module?: never; error: string });

type Report = (progress: UserImportProgress) => void;
/** Adds to the findings as it goes. */
type Reader = (job: ReadingJob, findings: Findings, report: Report) => Promise<WrittenModule>;

const withRepairs = (module: WrittenModule, before: readonly string[]) => ({
  ...module,
  repairs: [...before, ...module.repairs],
});
const perFile =
  (report: Report): OnFileProgress =>
  (position, total, name) =>
    report({
      stage: 'parse',
      percent: 8 + Math.round((position / total) * 44),
      detail: `${position}/${total} · ${name}`,
    });

const strongsKindOf = (bytes: Uint8Array, fileName: string) =>
  withForeignSqlite(bytes, (db) => {
    const texts = db.all("SELECT scode, substr(dtext, 1, 4000) AS text FROM Lexicon WHERE dtext <> '' LIMIT 3");
    const sample = [fileName, ...texts.map(({ text }) => textOf(text))].join(' ');
    return /hebgrkko|korean/i.test(sample) || containsHangul(sample) ? ('korean' as const) : ('english' as const);
  }).catch(() => null);

function ownKind(found: string | null, chosen?: ImportModuleKind): ImportModuleKind {
  const named = found === 'original' ? 'bible' : kindOfCategory(found ?? '');
  const kind = isImportModuleKind(named) ? named : 'dictionary';
  if (!chosen || chosen === kind) return kind;
  throw new Error(
    pickLocaleText(
      '고른 종류와 파일의 내용이 달라 저장하지 않았습니다. ‘종류’를 다시 고른 뒤 가져와 주세요.',
      'The file holds another kind of resource than you chose, so nothing was saved. Choose another “Category” and import again.',
    ),
  );
}

/** The kind of another program's database: the user's word, then its name, then its tables. */
async function sqliteKind(bytes: Uint8Array, { source, category }: ReadingJob, findings: Findings) {
  const probe = await probeSqliteBibleModule(bytes, { fileName: source.label }).catch(() => null);
  if (!probe) return category;
  const { tables, confidence, reasonKo, reasonEn } = probe;
  findings.sqliteAnalysis = {
    tables,
    confidence,
    suggestedCategory: probe.category,
    reasons: [pickLocaleText(reasonKo, reasonEn)],
  };
  if (hasEnding(source.label, '.cdb')) return 'commentary';
  const byName = guessCategoryFromFileName(source.label);
  const fitsName = byName === 'commentary' || (byName === 'encyclopedia' && probe.category !== 'bible');
  return category ?? (fitsName ? byName : probe.category);
}

const readFile: Reader = async (job, findings, report) => {
  const { source, names, format } = job;
  const fileName = source.label;
  const buffer = await readImportFileBytes(source.files[0]?.file ?? new Blob());
  findings.analysis = analyzeImportFile(buffer, fileName, job.category);
  report({ stage: 'detect', percent: 10, detail: pickLocaleText('파일 구조 검사', 'Checking file structure') });
  if (job.pdf) {
    const kind = isImportModuleKind(job.pdf.category) ? job.pdf.category : 'encyclopedia';
    findings.analysis = { ...findings.analysis, ...labelled('pdf', kind) };
    return saveParsedPayloadAsModule(job.pdf, kind, names);
  }
  if (isSqliteHeader(buffer)) await assertSoundSqlite(buffer);
  if (hasEnding(fileName, '.dct')) findings.strongsKind = await strongsKindOf(buffer, fileName);
  let category = findings.strongsKind ? 'dictionary' : job.category;
  if (isSqliteHeader(buffer) && findings.analysis.suggestedFormat === 'sqlite') {
    const own = await probeModuleDbCompatibility(buffer).catch(() => null);
    if (own?.compatible) {
      findings.analysis.structureHints = ['halvenmoor_module_schema'];
      return copyNativeModuleSqlite(buffer, ownKind(own.category, category), names);
    }
    category = await sqliteKind(buffer, job, findings);
    try {
      if (category && category !== 'encyclopedia')
        return await importSqliteFast(buffer, { ...names, category, fileName }, report);
    } catch (error) {
      console.warn('[moduleImport] sqlite fast path failed, falling back to full parse', error);
    }
  }
  report({ stage: 'parse', percent: 18 });
  const { structureHints } = findings.analysis;
  const { parsed, detectedFormat, detectedCategory, repairs } = await parseImportWithFallbacks({
    fileName,
    buffer,
    category,
    format,
    structureHints,
  });
  findings.analysis = { ...findings.analysis, ...labelled(detectedFormat, detectedCategory) };
  report({ stage: 'index', percent: 48, detail: detectedFormat.toUpperCase() });
  return withRepairs(await saveParsedPayloadAsModule(parsed, detectedCategory, names), repairs);
};

const readTexts: Reader = async ({ source, names, category }, findings, report) => {
  const wanted = category ?? guessCategoryFromFileName(source.label);
  const bible = wanted === 'bible' ? await readTxtBibleFolder(source.files, perFile(report)) : null;
  // A few entries of a dictionary are named like books.
  const isBible = bible && (category || (bible.booksFound.length > 0 && bible.filesParsed * 2 >= bible.filesScanned));
  const read = isBible ? bible : await readTxtDictionaryFolder(source.files, perFile(report), wanted === 'commentary');
  const kind = wanted === 'bible' && !isBible ? 'dictionary' : wanted;
  const { filesScanned, filesParsed, skippedFiles } = read;
  findings.txtDirStats = {
    filesScanned,
    filesParsed,
    skippedCount: skippedFiles.length,
    booksFound: isBible ? bible.booksFound : undefined,
  };
  findings.analysis = {
    ...findings.analysis,
    ...labelled('txt', kind),
    extension: 'txt',
    contentSniffFormat: 'txt',
    structureHints: [isBible ? 'txt_bible_verses' : 'txt_dictionary_entries'],
  };
  if (!filesParsed)
    throw new Error(
      isBible
        ? pickLocaleText(
            'TXT 파일에서 구절을 읽지 못했습니다. 파일마다 "창세기 1:1 …" 또는 "1:1 …" 형식인지, 파일명에 책 이름이 있는지 확인해 주세요.',
            'Could not read any verses from the TXT files. Check that each file uses a format like "Genesis 1:1 …" or "1:1 …", and that the file name includes the book name.',
          )
        : pickLocaleText('TXT 폴더에서 항목을 찾지 못했습니다.', 'No entries were found in the TXT folder.'),
    );
  report({ stage: 'index', percent: 52 });
  const content = 'verses' in read ? { verses: read.verses } : { dictionaryEntries: read.entries };
  const payload = normalizeImportedModuleContent(
    { category: kind, leftOut: read.leftOut, ...content },
    kind,
    names.title,
    {
      lockCategory: true,
    },
  );
  return withRepairs(await saveParsedPayloadAsModule(payload, kind, names), [
    ...read.repairs,
    `txt_dir_files:${filesParsed}/${filesScanned}`,
  ]);
};

const HINT_OF_BOOK = { usfm: 'usfm_markers', json: 'json_bible_books', osis: 'osis_xml' } as const;
const formOfBook = (format: ImportFormat) => (format === 'usfm' || format === 'json' ? format : 'osis');

interface BookFile {
  name: string;
  format: ImportFormat;
  verses: readonly ParsedVerse[];
  leftOut?: readonly LeftOut[];
}

async function readBook({ file, name }: SourceFile, code: string): Promise<BookFile> {
  const { content, format } = prepareImportContent(await readImportFileBytes(file), name);
  try {
    const parser = selectParser(formOfBook(format), 'bible');
    const { verses = [], leftOut } = await parser.parse({ code, category: 'bible', content });
    return { name, format, verses, leftOut };
  } catch (error) {
    // Front matter.
    if (hasErrorCode(error, 'NO_VERSES') && (format === 'usfm' || format === 'osis'))
      return { name, format, verses: [] };
    throw error;
  }
}

const hasSeveralBooks = ({ verses }: BookFile) => verses.some(({ book }) => book !== verses[0]?.book);

const readBooks: Reader = async ({ source, names }, findings, report) => {
  const read = new Set<BookFile>();
  const fileOfChapter = new Map<string, BookFile>();
  const others: string[] = [];
  let reason = '';
  for (const [index, each] of source.files.entries()) {
    perFile(report)(index + 1, source.files.length, each.name);
    try {
      const file = await readBook(each, names.code);
      const chapters = new Map(file.verses.map(({ book, chapter }) => [`${book} ${chapter}`, book]));
      const [twice, book] = [...chapters].find(([chapter]) => read.has(fileOfChapter.get(chapter) ?? file)) ?? [];
      const rival = twice && fileOfChapter.get(twice);
      if (rival) {
        reason ||= pickLocaleText(`같은 책이 두 번 있습니다: ${book}`, `A book comes twice: ${book}`);
        if (hasSeveralBooks(file) && hasSeveralBooks(rival)) {
          // Two translations.
          others.length = 0;
          break;
        }
        // A copy of a book, or the whole Bible beside its books.
        const other = hasSeveralBooks(rival) ? rival : file;
        others.push(other.name);
        if (other === file) continue;
        read.delete(rival);
      }
      read.add(file);
      for (const chapter of chapters.keys()) fileOfChapter.set(chapter, file);
    } catch (error) {
      reason ||= `${each.name}: ${errorMessage(error)}`;
      others.push(each.name);
      if (others.length * 2 > source.files.length) break;
    }
  }
  findings.otherFiles = others;
  if (reason) throw new Error(reason);
  const account = new Account();
  for (const { name, verses, leftOut } of read)
    if (verses.length) account.add(leftOut);
    else account.leaveOut('introductions', name);
  const format = [...read][0]?.format ?? 'osis';
  findings.analysis = {
    ...findings.analysis,
    ...labelled(format, 'bible'),
    structureHints: [HINT_OF_BOOK[formOfBook(format)]],
  };
  report({ stage: 'index', percent: 52 });
  const payload = normalizeImportedModuleContent(
    { category: 'bible', verses: [...read].flatMap(({ verses }) => verses), leftOut: account.leftOut },
    'bible',
    names.title,
    { lockCategory: true },
  );
  return saveParsedPayloadAsModule(payload, 'bible', names);
};

/** Front matter comes first, and a folder may hold a file for each entry. */
const FILES_WITH_CREDIT = 100;

async function aboutSource({ files }: ImportSource): Promise<Partial<AboutFile>> {
  let language: string | undefined;
  for (const { file, name } of files.slice(0, FILES_WITH_CREDIT)) {
    const about = await aboutFile(await readImportFileBytes(file), name);
    language ??= about.language;
    if (about.credit || about.title) return { ...about, language };
  }
  return { language };
}

const DAMAGED = `SELECT book || ' ' || chapter || ':' || verse AS place FROM bible_verses WHERE instr(text, char(65533))
  UNION ALL SELECT headword FROM dictionary_entries WHERE instr(headword || body, char(65533))`;

/** Names the texts in which letters were lost, be it in the file or because nobody can tell its encoding. */
async function nameDamaged({ database, leftOut }: WrittenModule): Promise<void> {
  const account = new Account();
  await withForeignSqlite(new Uint8Array(await database.arrayBuffer()), (db) => {
    for (const { place } of db.all<{ place: string }>(DAMAGED)) account.leaveOut('damaged', place);
  });
  leftOut.push(...account.leftOut);
}

const READERS = { file: readFile, texts: readTexts, books: readBooks };

/** Never rejects: what went wrong is part of the answer. */
export async function readSource(job: ReadingJob, report: Report): Promise<SourceReading> {
  const { source, names, category } = job;
  const findings: Findings = { analysis: analyzeImportFile(new Uint8Array(), source.label, category) };
  try {
    const module = await READERS[source.kind](job, findings, report);
    await nameDamaged(module);
    // At the first look any "word: text" passes for an entry.
    const structureHints = findings.analysis.structureHints.filter(
      (hint) => module.category !== 'bible' || !hint.endsWith('dictionary_entries'),
    );
    const { suggestedFormat } = findings.analysis;
    const analysis = { ...findings.analysis, ...labelled(suggestedFormat, module.category), structureHints };
    const fileNames = source.files.map(({ name }) => name);
    const { sampleText } = module;
    // A pastor may name an English Bible in Korean; its verses tell.
    const guess = guessModuleLanguage(
      module.category === 'bible' && sampleText
        ? { sampleText }
        : { fileNames, folderLabel: source.label, title: names.title, sampleText },
    );
    const about = await aboutSource(source);
    const suggestedLanguage = findings.strongsKind
      ? { korean: 'ko', english: 'en' }[findings.strongsKind]
      : (guess?.languageCode ?? foreignLanguage(sampleText, about.language));
    return { ...findings, analysis, suggestedLanguage, credit: about.credit, ownTitle: about.title, module };
  } catch (error) {
    return { ...findings, error: errorMessage(error) };
  }
}
