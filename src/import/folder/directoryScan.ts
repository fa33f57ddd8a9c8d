/*
 * Turns the files of a picked folder into items that can be shown, edited and then imported. Files
 * are grouped by folder into units, each meant to become one module, and every unit is given a
 * code, judged and, unless its name or size rules it out, previewed. A joined unit that turns out
 * not to be one Bible is split and its parts go back to the front of the queue. Units are handled
 * strictly in turn, because a new code has to differ from those of the items before it.
 */
import { importFolderTexts } from '../../i18n';
import { allocateImportCode, isPortableModuleName, PORTABLE_MODULE_EXTENSION, suggestImportCode } from '../../modules';
import { hasEnding, withoutExtension } from '../../modules/engine';
import {
  type Cancelable,
  errorMessage,
  fillTextPlaceholders as fill,
  getAppLocale,
  pickTexts,
  type Words,
} from '../../platform';
import { isHiddenFileName, relativePathOf } from '../../platform/picker';
import { previewPortableFile } from '../exchange/portableFile';
import {
  type ImportPreview,
  type ImportSource,
  importSourceOf,
  listImportFileExtensions,
  previewImport,
  structureHintLabel,
  WRITTEN_DOCUMENTS,
} from '../pipeline';
import { txtFileBookChapter } from '../pipeline/txtFileNames';

/** What becomes one module. */
export interface ImportUnit {
  /**
   * The path shown to the user, which is also the key for sorting.
   */
  sourceLabel: string;
  displayName: string;
  source: ImportSource;
}

/**
 * The code, title, description and category are proposals that the row may change before the
 * import.
 */
export interface DirectoryImportItem {
  unit: ImportUnit;
  code: string;
  title: string;
  description: string;
  category: string;
  /** None for a file that wasn't read. */
  preview?: ImportPreview;
  verdict: 'importable' | 'maybe' | 'unsupported';
  /**
   * Mostly a function, so that the words are looked up when shown rather than when scanned.
   */
  message: Words;
  selected: boolean;
}

const texts = () => pickTexts(importFolderTexts);

/**
 * 120 MiB, or 125,829,120 bytes. A file of exactly this size still passes.
 */
const DIRECTORY_IMPORT_MAX_FILE_BYTES = 120 * 2 ** 20;
const IMAGES = ['.png', '.jpg', '.jpeg', '.webp', '.gif', '.bmp', '.svg'];
const DOCUMENTS = [...WRITTEN_DOCUMENTS, '.pdf'];
/**
 * Pictures and documents are let in although `refusalOf` turns them down when alone, so they get a
 * row with a reason instead of vanishing.
 */
const CANDIDATES = [...listImportFileExtensions(), ...IMAGES, ...DOCUMENTS, '.cmp', PORTABLE_MODULE_EXTENSION];

export const isImportCandidate = (file: File): boolean =>
  !isHiddenFileName(file.name) && !/__macosx/i.test(relativePathOf(file)) && hasEnding(file.name, ...CANDIDATES);

function singleUnit(file: File): ImportUnit {
  // The source is labelled with the bare file name, from which the code is suggested; the full
  // path stays in `sourceLabel`.
  const name = relativePathOf(file).split('/').at(-1) ?? '';
  return {
    sourceLabel: relativePathOf(file),
    displayName: withoutExtension(name),
    source: importSourceOf('file', [file], name),
  };
}

function unitOfSeveral(kind: 'texts' | 'books', folder: string, files: File[], part = ''): ImportUnit {
  // Files without a folder borrow the name of the first one. `normalize()` composes its letters,
  // so a decomposed name gives the same text as a composed one.
  const displayName = folder.split('/').at(-1) || withoutExtension(files[0]?.name.normalize() ?? '');
  return {
    sourceLabel: `${folder || displayName}/${part}`,
    displayName,
    source: importSourceOf(kind, files, `${displayName}/`),
  };
}

/**
 * Each row is one format. Its first ending stands for the format in the label, as in `*.usfm`.
 */
const BOOK_FORMS = [['.usfm', '.sfm'], ['.osis', '.xml'], ['.json']];

/** A Bible may have a file for each book, and a licence or a picture beside them. */
function unitsOfFolder(folder: string, files: File[]): ImportUnit[] {
  const texts = files.filter(({ name }) => hasEnding(name, '.txt'));
  const books = texts.filter((file) => txtFileBookChapter(file.name, relativePathOf(file)).book);
  const unread = files.filter(({ name }) => hasEnding(name, ...IMAGES, ...DOCUMENTS));
  // Nothing but texts, and at least two: they are tried as one Bible whatever their names.
  // `holdsTranslations` can still part them later.
  if (texts.length > 1 && texts.length === files.length) return [unitOfSeveral('texts', folder, texts)];
  // With other files present, more than half of the texts must be named after books. Three book
  // texts and a cover picture pass (3 * 2 > 3 and 3 + 1 = 4) and give one joined unit plus one for
  // the picture. Any file that is neither text, picture nor document rules this out.
  if (books.length > 1 && books.length * 2 > texts.length && texts.length + unread.length === files.length)
    return [unitOfSeveral('texts', folder, texts, '*.txt'), ...unread.map(singleUnit)];
  // Starts with every file; each format that forms a unit takes its files out, and what is left
  // stands singly.
  const alone = new Set(files);
  const units = BOOK_FORMS.flatMap((endings) => {
    const books = files.filter(({ name }) => hasEnding(name, ...endings));
    if (books.length < 2) return [];
    for (const book of books) alone.delete(book);
    // The ending is added to the label only when the folder holds other files too, so that two
    // formats in one folder stay apart.
    return unitOfSeveral('books', folder, books, books.length < files.length ? `*${endings[0]}` : '');
  });
  return [...units, ...[...alone].map(singleUnit)];
}

/** What doesn't make one Bible together may do so without a few files; else each file stands for itself. */
function unitsApart(unit: ImportUnit, others: readonly string[] = []): ImportUnit[] {
  const { source } = unit;
  const books = source.files.filter(({ name }) => !others.includes(name));
  // The rest must outnumber the files that don't belong. Of five files with two others, three stay
  // together and two go alone; with three others, all five go alone. A unit kept together is
  // always smaller than before, so trying it again comes to an end.
  const isBible = books.length > 1 && others.length > 0 && books.length > others.length;
  const alone = isBible ? source.files.filter((file) => !books.includes(file)) : source.files;
  return [
    ...(isBible ? [{ ...unit, source: { ...source, files: books } }] : []),
    ...alone.map(({ file }) => singleUnit(file)),
  ];
}

const inOrder = (a: ImportUnit, b: ImportUnit) => a.sourceLabel.localeCompare(b.sourceLabel);

export function splitDirectoryIntoUnits(files: readonly File[]): ImportUnit[] {
  const folders = new Map<string, File[]>();
  for (const file of files.filter(isImportCandidate)) {
    // Only the direct folder counts: `T/A/x.txt` falls under `T/A`, and files of a subfolder are
    // never joined with those above it.
    const folder = relativePathOf(file).split('/').slice(0, -1).join('/');
    folders.set(folder, [...(folders.get(folder) ?? []), file]);
  }
  return [...folders].flatMap(([folder, inside]) => unitsOfFolder(folder, inside)).sort(inOrder);
}

/** The user can change it before it is stored with the module. */
function describeDirectoryUnit(
  { sourceLabel, source }: ImportUnit,
  { analysis, verseCount, entryCount }: ImportPreview,
): string {
  // Unlike the message, this is a finished string in the language at the time of the scan. Parts
  // that are empty or count zero are filtered out before joining.
  const t = texts().describes;
  const isKo = getAppLocale() === 'ko';
  const structure = analysis.structureHints.map((hint) => structureHintLabel(hint, isKo)).join(' · ');
  return [
    fill(t.source, { source: sourceLabel }),
    source.kind === 'texts' && fill(t.joined, { count: source.files.length }),
    fill(t.format, { name: isKo ? analysis.formatLabelKo : analysis.formatLabelEn }),
    fill(t.category, { name: isKo ? analysis.categoryLabelKo : analysis.categoryLabelEn }),
    structure && fill(t.structure, { name: structure }),
    verseCount && fill(t.verses, { count: verseCount.toLocaleString() }),
    entryCount && fill(t.entries, { count: entryCount.toLocaleString() }),
  ]
    .filter(Boolean)
    .join('. ');
}

/** Documents, pictures and enormous files are judged without reading them. */
function refusalOf({
  source: { kind, label, files },
}: ImportUnit): Pick<DirectoryImportItem, 'category' | 'message'> | null {
  const size = files[0]?.file.size ?? 0;
  // Joined units are always read, so the size limit holds for single files only.
  if (kind !== 'file') return null;
  // The name is judged before the size, so an enormous picture is reported as a picture.
  if (hasEnding(label, ...IMAGES)) return { category: 'map', message: () => texts().image };
  if (hasEnding(label, ...DOCUMENTS)) return { category: 'general_book', message: () => texts().document };
  return size > DIRECTORY_IMPORT_MAX_FILE_BYTES
    ? { category: 'bible', message: () => fill(texts().tooLarge, { mb: Math.round(size / 2 ** 20) }) }
    : null;
}

/** Two files of one name in different folders get codes of their own. */
async function proposeCode({ source: { label } }: ImportUnit, taken: ReadonlySet<string>) {
  const suggested = suggestImportCode(label);
  // `taken` holds codes of this scan that needn't be stored yet. When a second `same.txt` comes
  // up, `same` is taken, so `same-2` is tried next. The loop ends at the first code not in the
  // set.
  for (let number = 1; ; number++) {
    const choice = await allocateImportCode(label, number === 1 ? suggested : `${suggested}-${number}`);
    if (!taken.has(choice.code)) return { ...choice, isRenamed: choice.code !== suggested };
  }
}

/**
 * A resource file keeps the code it carries and skips `proposeCode`. A failed preview doesn't
 * reject but becomes an unsupported item with an empty code.
 */
const analyzePortable = (unit: ImportUnit): Promise<DirectoryImportItem> =>
  previewPortableFile(unit.source).then(
    (preview) => ({
      unit,
      code: preview.code,
      title: preview.title,
      description: '',
      category: preview.detectedCategory,
      preview,
      verdict: 'importable',
      message: () => texts().importable,
      selected: true,
    }),
    (error) => ({
      unit,
      code: '',
      title: unit.displayName,
      description: '',
      category: 'bible',
      verdict: 'unsupported',
      message: errorMessage(error),
      selected: false,
    }),
  );

async function analyzeUnit(
  unit: ImportUnit,
  taken: ReadonlySet<string>,
  { signal }: Cancelable,
): Promise<DirectoryImportItem> {
  if (isPortableModuleName(unit.source.label)) return analyzePortable(unit);
  const { code, title, isRenamed, reusedExisting } = await proposeCode(unit, taken);
  // Comes after the code and before the preview: a refused unit still has a code for its row, but
  // its content is never read.
  const refusal = refusalOf(unit);
  if (refusal) return { unit, code, title, description: '', verdict: 'unsupported', selected: false, ...refusal };
  const preview = await previewImport(unit.source, { code, signal });
  const { canImport, txtDirStats, verseCount, entryCount, previewError = '' } = preview;
  // Runs whenever the message is shown. For a failure it keeps the first line of the error and one
  // line of the last paragraph: the second if there is one, else the first. "A\nB\n\nC\nD\nE"
  // becomes "A D"; text that doesn't fit the pattern stays as it is.
  function message() {
    const t = texts();
    // The likeliest kind is tried first, so its reason is the one that helps.
    if (!canImport) return previewError.replace(/\n[\s\S]*\n\n(?:.*\n)?(.*)[\s\S]*/, ' $1');
    const codeNews = unit.source.kind === 'file' ? t.file : t.folder;
    const values = {
      code,
      name: unit.displayName,
      source: unit.sourceLabel,
      count: (verseCount || entryCount)?.toLocaleString(),
      ...txtDirStats,
    };
    // News about the code goes before what was found, and reuse of an existing module goes before
    // a changed code.
    if (reusedExisting || isRenamed) return fill(reusedExisting ? codeNews.sameSource : codeNews.otherCode, values);
    return txtDirStats ? fill(verseCount ? t.foundVerses : t.foundEntries, values) : t.importable;
  }
  // Used only when the import isn't possible. A recognised structure gives 'maybe' unless the
  // SQLite analysis has low confidence; a source without such an analysis isn't held back by it.
  const doubt =
    preview.analysis.structureHints.length && preview.sqliteAnalysis?.confidence !== 'low' ? 'maybe' : 'unsupported';
  return {
    unit,
    code,
    title: preview.title,
    preview,
    description: describeDirectoryUnit(unit, preview),
    category: preview.detectedCategory,
    verdict: canImport ? 'importable' : doubt,
    message,
    selected: canImport,
  };
}

/** In texts with several books each, many verses with a second text mean a translation in each file. */
function holdsTranslations({ canImport, txtDirStats, verseCount = 0, leftOut = [] }: ImportPreview): boolean {
  // Without text statistics this compares 0 with 0 and is false. Five books in two files, with 40
  // joined verses among 100, are translations, as 40 * 20 > 100. Four books in two files with none
  // joined stay one Bible if they can be imported. Three files of one book each never get past the
  // first test.
  const { booksFound = [], filesScanned = 0 } = txtDirStats ?? {};
  const joined = leftOut.find(({ reason }) => reason === 'joined')?.count ?? 0;
  return booksFound.length > filesScanned && (!canImport || joined * 20 > verseCount);
}

/** Reads every unit without writing anything; what is wrong with one becomes its message. */
export async function scanDirectoryForImport(
  files: readonly File[],
  {
    signal,
    onProgress,
  }: Cancelable & { onProgress?(progress: { current: number; total: number; label: string }): void } = {},
): Promise<DirectoryImportItem[]> {
  const waiting = splitDirectoryIntoUnits(files);
  const items: DirectoryImportItem[] = [];
  // A queue rather than a plain loop, because splitting a unit adds to it while it is being worked
  // off.
  for (let unit = waiting.shift(); unit; unit = waiting.shift()) {
    // Cancelling rejects the whole scan; no partial list is returned.
    signal?.throwIfAborted();
    // The total grows when a unit is split. With three waiting it is 3; if the first becomes two,
    // the next call reports 4, still at position 1.
    onProgress?.({ current: items.length + 1, total: items.length + 1 + waiting.length, label: unit.sourceLabel });
    // Only accepted items count as taken, so a unit that is split gives its code back to its
    // parts.
    const item = await analyzeUnit(unit, new Set(items.map(({ code }) => code)), { signal });
    // Book files are parted when they can't be imported together, texts only when they look like
    // several translations.
    const isApart = unit.source.kind === 'books' ? !item.selected : item.preview && holdsTranslations(item.preview);
    if (isApart) waiting.unshift(...unitsApart(unit, item.preview?.otherFiles));
    else items.push(item);
  }
  // Parts of a split unit were handled in its place, so the paths have to be sorted once more.
  return items.sort((a, b) => inOrder(a.unit, b.unit));
}
