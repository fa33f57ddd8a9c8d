// Bytes in, data out: nothing here but `indexPayload` touches the page or the device, so it runs in a worker too.
export { Account, assertOneTranslation, isMostlyRead, type LeftOut, type LeftOutReason } from './account';
export { resolveKoreanBookAlias } from './bookAliases';
export { creditInFile, mustBeCredited } from './credit';
export {
  BINARY_IMPORT_FORMATS,
  candidateImportFormats,
  hasEnding,
  IMPORT_FORMATS,
  type ImportContent,
  type ImportFormat,
  type ImportFormatRow,
  importFormatFromFileName,
  importFormatLabel,
  importFormatTooltip,
  isBethlehemFileName,
  isGzipHeader,
  isSqliteHeader,
  looksLikeJson,
  looksLikeSqlInsert,
  looksLikeUsfm,
  looksLikeXmlBible,
  sniffImportFormat,
  supportedImportFormatsSummary,
  withoutExtension,
} from './formats';
export { gunzipIfNeeded } from './gzip';
export { indexParsedPayload, indexVersesForSearch, type ParsedPayloadIndexResult } from './indexPayload';
export { bibleBundleFromJson, dictionaryFromJson } from './jsonBundles';
export { parseJsonWithRepair, repairJsonText } from './jsonRepair';
export {
  bundleKindForImportKind,
  candidateCategoriesForFormat,
  categoriesFromStructureHints,
  guessCategoryFromFileName,
  IMPORT_MODULE_KINDS,
  type ImportModuleKind,
  isImportModuleKind,
  resourceCategoryForImportKind,
  suggestImportCategory,
} from './kinds';
export { IMPORT_PARSERS, type ImportParser, type ModuleParseResult, parseImportFile, selectParser } from './parsers';
export {
  bundleHas,
  bundlePart,
  categoryMismatchMessage,
  type DroppedVerseCounts,
  dictionaryBundleOf,
  dictionaryEntriesFromBundle,
  dictionaryRowOf,
  flattenBibleBundle,
  hasPayloadContent,
  IMPORT_MODULE_VERSION,
  isVersePlace,
  type ModuleParseRequest,
  type ParsedDictionaryEntry,
  type ParsedModulePayload,
  type ParsedVerse,
  payloadKind,
  pushImportVerse,
  recordsIn,
  type ValidatedVerses,
  validateParsedVerses,
} from './payload';
export {
  emitImportProgress,
  IMPORT_BATCH_SIZE,
  importProgressLabel,
  USER_IMPORT_STAGE_LABELS,
  type UserImportProgress,
  writeRowsInBatches,
  yieldImportProgressUi,
} from './progress';
export { biblePayload } from './readers/biblePayload';
export { type BibleTextOptions, parseBibleTextLines, parseBibleTextWithAutoRepair } from './readers/bibleText';
export { parseCommentaryText } from './readers/commentaryText';
export { parseDictionaryText } from './readers/dictionaryText';
export { extractSqlDumpVerses } from './readers/sqlDump';
export { parseUsfmText } from './readers/usfm';
export {
  type DecodedText,
  decodeTxtBytesWithFallback,
  guessUtf16ByteOrder,
  hangulShareOfNonAscii,
  importContentToBytes,
  importContentToText,
  normalizeImportWhitespace,
  normalizeNewlines,
  type RepairedText,
  stripByteOrderMark,
} from './sourceText';
export {
  type BibleVerseLayout,
  bookValueToName,
  cleanSqliteVerseText,
  countDistinctBooks,
  countRows,
  type DictionaryLayout,
  dictionaryLayoutOf,
  distinctBookValues,
  type ForeignVerseRow,
  findBibleVerseTable,
  findColumn,
  findDictionaryTable,
  listSqliteColumns,
  listSqliteTables,
  openSqliteFromBytes,
  rowToEntry,
  rowToVerse,
  type SqliteTableSummary,
  selectEntries,
  selectVerses,
  summarizeSqliteTables,
  verseLayoutOf,
  withForeignSqlite,
} from './sqlite/foreignSqlite';
export { type BuiltModuleDatabase, buildModuleDatabase, type NewModule } from './sqlite/moduleDatabase';
export {
  adoptModuleDatabase,
  type ModuleDbContent,
  moduleDbContentOf,
  probeModuleDbCompatibility,
  retargetModuleInfo,
} from './sqlite/outsideModule';
export {
  type BookStats,
  type ConversionProgress,
  convertSqliteToModuleDb,
  type SqliteConversionOptions,
  type SqliteConversionResult,
} from './sqlite/sqliteModuleConvert';
export {
  probeSqliteBibleModule,
  type SqliteCategorySuggestion,
  type SqliteModuleProbe,
  suggestSqliteModuleCategory,
} from './sqlite/sqliteProbe';
export { parseSqliteModule, type SqliteReadOptions } from './sqlite/sqliteReader';
export {
  aggressiveNormalizeBibleTxt,
  formatOfText,
  type PreparedImportContent,
  prepareImportContent,
  preprocessBibleTxtSource,
  repairInitialLineBreaks,
  repairSqlDumpText,
} from './textRepairs';
