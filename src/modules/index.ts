// Rooms: `registry` (what can be installed), `intake` (naming and measuring an import), `portable` (module files), `manager` (screens).

export {
  type BibleValidation,
  type BookValidation,
  bibleStructureStatusLabel,
  booksLackingChapters,
  booksLackingVerses,
  summarizeBibleValidation,
  validateBibleBookSummaries,
  validateBibleBundleStructure,
} from './intake/bibleStructure';
export {
  allocateImportCode,
  type DuplicateImportPrompt,
  freeImportCode,
  setModuleDuplicatePrompt,
} from './intake/importCodes';
export { normalizeImportedModuleContent } from './intake/importedContent';
export {
  describeImportSelection,
  hasNativeImportPicker,
  pickImportFileNative,
  readImportFileBytes,
} from './intake/importFiles';
export {
  foreignLanguage,
  guessModuleLanguage,
  normalizeImportLanguageCode,
  UNKNOWN_LANGUAGE,
} from './intake/importLanguage';
export { shownSourceName, suggestImportCode, titleFromFileName } from './intake/importNaming';
export { detectTxtBibleFolderProfile, extractBookChapterFromFileName } from './intake/txtBibleFolders';
export { invalidateUserImportManageList, notifyUserImportChanged, presentModule } from './moduleChanges';
export { deleteStoreUserImport, purgeBrokenUserImports, type UserImportDeleteResult } from './moduleDeletion';
export { permanentlyDeleteRegisteredModules, restoreRegisteredModules, trashRegisteredModules } from './moduleTrash';
export {
  BROWSER_SAVE_DIALOG_DIRECTORY,
  /** @public */ buildPortableModuleFile,
  getDefaultPortableExportDirectory,
  pickPortableExportDirectory,
  savePortableModuleFile,
  writePortableModuleToDirectory,
} from './portable/exportModule';
export { importPortableModuleFile, type PortableImportResult } from './portable/importModule';
export { importStrongsDictionaryPortableModule } from './portable/importStrongs';
export { portableModulesInArchive } from './portable/portableArchive';
export {
  decodePortableModuleFile,
  encodePortableModuleInWorker,
  isPortableModuleName,
  PORTABLE_MODULE_EXTENSION,
} from './portable/portableModuleFile';
export { installModuleFromRegistry, listOutdatedModules } from './registry/moduleInstallManager';
export { sha256Hex } from './registry/registryDatabase';
export {
  describeLinkedStrongsDictionary,
  linkStrongsDictionaryModule,
  readActiveStrongsDictionaryLink,
  readStrongsDictionaryLink,
  STRONGS_DICTIONARY_TAG_PREFIX,
  type StrongsDictionaryKind,
} from './strongsDictionaryLink';
export {
  isBrokenUserImportItem,
  listUserImportsForManage,
  type ModuleListView,
  type UserImportManageItem,
  updateUserImportMetadata,
} from './userBibleRegistryService';
export type { FailedCleanup } from './userImportCleanup';
export { rollbackPartialUserImport } from './userImportPurge';
export {
  buildImportNotes,
  createModuleId,
  loadUserImportReportByModuleId,
  menuCategoryLabels,
  purgeUserImportReportsByModuleId,
  purgeUserImportReportsByRegisteredCode,
  saveUserImportReport,
  type UserImportReport,
} from './userImportReport';
