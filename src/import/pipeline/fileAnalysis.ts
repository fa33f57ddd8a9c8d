import { importHintTexts } from '../../i18n';
import { menuCategoryLabels } from '../../modules';
import {
  candidateImportFormats,
  formatOfText,
  guessCategoryFromFileName,
  hasEnding,
  IMPORT_FORMATS,
  type ImportFormat,
  type ImportModuleKind,
  importFormatFromFileName,
  importFormatLabel,
  isSqliteHeader,
  sniffImportFormat,
  suggestImportCategory,
} from '../../modules/engine';

export type ImportStructureHint =
  keyof ReturnType<typeof importHintTexts> | 'halvenmoor_module_schema' | 'portable_module';

/** What a quick look at a file shows. */
export interface ImportFileAnalysis {
  fileName: string;
  extension: string;
  suggestedFormat: ImportFormat;
  suggestedCategory: ImportModuleKind;
  contentSniffFormat: ImportFormat | null;
  alternativeFormats: ImportFormat[];
  structureHints: ImportStructureHint[];
  formatLabelKo: string;
  formatLabelEn: string;
  categoryLabelKo: string;
  categoryLabelEn: string;
}

const IMPORT_TEXT_HEAD_BYTES = 524_288;
const STRUCTURE_HINT_SCAN_CHARS = 120_000;

export const compoundFileExtension = (fileName: string): string =>
  /(?<=.)(\.mybible\.gz|\.mysql\.sql|\.postgres\.sql|\.osis\.xml|\.[^.]*)$/.exec(fileName.trim().toLowerCase())?.[1] ??
  '';

export const decodeImportTextHead = (bytes: Uint8Array): string =>
  new TextDecoder().decode(bytes.subarray(0, IMPORT_TEXT_HEAD_BYTES));

export const listImportFileExtensions = (): string[] =>
  [...new Set(IMPORT_FORMATS.flatMap(({ extensions }) => extensions))].sort();

const TEXT_HINTS: readonly (readonly [ImportStructureHint, RegExp, unless?: RegExp])[] = [
  ['json_bible_books', /(["'])books\1\s*:/],
  ['json_dictionary_entries', /"(entries|headword)"\s*:/],
  ['json_flat_verse_keys', /"[가-힣A-Za-z]{1,12}\d+:\d+"\s*:/],
  ['json_topical_topics', /"topics"\s*:/],
  ['usfm_markers', /\\id\s|\\[cv]\s+\d/],
  ['osis_xml', /<osis|osistext/i],
  ['zefania_xml', /<biblebook|<xmlbible/i],
  ['sql_insert_dump', /insert\s+into\s/i],
  ['txt_bible_verses', /창세기\s+\d+[:：]\d|genesis\s+\d+:\d/i],
  ['txt_verse_only_lines', /^\d+\s+[^\d:\s]/m, /^\d+\s*:\s*\d/m],
  ['txt_dictionary_entries', /^[^:\n\r]{2,40}:\s+\S/m],
];

export function detectStructureHints(text: string): ImportStructureHint[] {
  const head = text.slice(0, STRUCTURE_HINT_SCAN_CHARS);
  return TEXT_HINTS.filter(([, form, unless]) => form.test(head) && !unless?.test(head)).map(([hint]) => hint);
}

const SQLITE_HINTS: readonly (readonly [endings: string[], ...ImportStructureHint[]])[] = [
  [[''], 'sqlite_binary'],
  [['.bdb', '.sdb'], 'bethlehem_bible_db'],
  [['.mybible', '.mybible.gz'], 'mysword_module'],
  [['.bblx', '.bbli', '.bbl'], 'esword_module', 'esword_bible'],
  [['.cmtx', '.cmti'], 'esword_module', 'esword_commentary'],
  [['.dct', '.dctx', '.dcti'], 'esword_module', 'esword_dictionary'],
];

export function structureHintLabel(hint: string, korean: boolean): string {
  const labels: Record<string, string> = importHintTexts(korean ? 'ko' : 'en');
  return labels[hint] ?? hint;
}

/** The fields of an analysis that name its format and kind. */
export const labelled = (format: ImportFormat, kind: ImportModuleKind) => ({
  suggestedFormat: format,
  suggestedCategory: kind,
  formatLabelKo: importFormatLabel(format, 'ko'),
  formatLabelEn: importFormatLabel(format, 'en'),
  categoryLabelKo: menuCategoryLabels(kind).ko,
  categoryLabelEn: menuCategoryLabels(kind).en,
});

export function analyzeImportFile(bytes: Uint8Array, fileName: string, chosen?: ImportModuleKind): ImportFileAnalysis {
  const isSqlite = isSqliteHeader(bytes);
  const isText = !isSqlite && bytes.length > 16 && !bytes.subarray(0, 64).includes(0);
  const head = isText ? decodeImportTextHead(bytes) : '';
  const sniffed = isText ? formatOfText(head, fileName) : sniffImportFormat(bytes, fileName);
  const structureHints = isSqlite
    ? SQLITE_HINTS.flatMap(([endings, ...hints]) => (hasEnding(fileName, ...endings) ? hints : []))
    : detectStructureHints(head);
  const kind = suggestImportCategory(chosen ?? guessCategoryFromFileName(fileName), structureHints, fileName, chosen);
  return {
    fileName,
    extension: compoundFileExtension(fileName) || '(none)',
    contentSniffFormat: sniffed,
    alternativeFormats: candidateImportFormats(fileName, isText ? head : bytes),
    structureHints,
    ...labelled(sniffed ?? importFormatFromFileName(fileName), kind),
  };
}
