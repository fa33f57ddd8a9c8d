// Rooms: `registry` (what can be installed), `intake` (naming and measuring an import), `portable` (module files), `manager` (screens).

export {
  type BibleValidation,
  type BookValidation,
  bibleStructureStatusLabel,
  type ChapterIssue,
  summarizeBibleValidation,
  validateBibleBookSummaries,
  validateBibleBundleStructure,
  validateBookStructure,
} from './intake/bibleStructure';
export {
  allocateImportCode,
  type DuplicateImportHandler,
  type DuplicateImportPrompt,
  freeImportCode,
  getModuleDuplicatePrompt,
  type ImportCodeChoice,
  type ImportCodeOptions,
  isImportCodeTaken,
  setModuleDuplicatePrompt,
} from './intake/importCodes';
export {
  assertCategoryContent,
  emptyImportContentMessage,
  hasImportableContent,
  inferImportedCategory,
  mergeImportedDictionaryEntries,
  mergeImportedVerseRows,
  normalizeImportedModuleContent,
} from './intake/importedContent';
export {
  describeImportSelection,
  hasNativeImportPicker,
  importFileDisplayName,
  type PickedImportFile,
  pickImportFileNative,
  readImportFileBytes,
} from './intake/importFiles';
export {
  guessModuleLanguage,
  hangulRatio,
  type LanguageClues,
  type LanguageGuess,
  normalizeImportLanguageCode,
} from './intake/importLanguage';
export {
  isSameSourceFile,
  koreanTranslationCodeFromName,
  suggestImportCode,
  titleFromFileName,
} from './intake/importNaming';
export { rebuildBibleValidationForImport } from './intake/rebuildValidation';
export {
  detectTxtBibleFolderProfile,
  extractBookChapterFromFileName,
  parseBookChapterToken,
  TXT_BIBLE_FOLDER_PROFILES,
  type TxtBibleFolderMatch,
  type TxtBibleFolderProfile,
} from './intake/txtBibleFolders';
export {
  invalidateUserImportManageList,
  notifyUserImportChanged,
  presentModule,
  withdrawModule,
} from './moduleChanges';
export {
  deleteStoreUserImport,
  deleteUserImport,
  deleteUserImportByModuleId,
  ensureResourceModuleId,
  type ModuleRef,
  purgeBrokenUserImports,
  type UserImportDeleteResult,
} from './moduleDeletion';
export {
  emptyUserBibleTrash,
  permanentlyDeleteRegisteredModules,
  permanentlyDeleteUserBibleVersions,
  restoreRegisteredModules,
  restoreUserBibleVersions,
  trashRegisteredModules,
  trashUserBibleVersions,
} from './moduleTrash';
export {
  BROWSER_SAVE_DIALOG_DIRECTORY,
  buildPortableModuleFile,
  findExportableResource,
  getDefaultPortableExportDirectory,
  type PortableExportProgress,
  type PortableExportResult,
  pickPortableExportDirectory,
  recordPortableExport,
  savePortableModuleFile,
  writePortableModuleToDirectory,
} from './portable/exportModule';
export {
  importPortableModuleFile,
  type PortableImportOptions,
  type PortableImportResult,
  type PortableImportStage,
  registerPortablePayload,
} from './portable/importModule';
export { detectStrongsDictionaryKind, importStrongsDictionaryPortableModule } from './portable/importStrongs';
export { type ArchiveOptions, portableModulesInArchive } from './portable/portableArchive';
export {
  decodePortableModuleFile,
  encodePortableModuleInWorker,
  isPortableModuleName,
  PORTABLE_MODULE_EXTENSION,
  PORTABLE_MODULE_MIME,
  portableModuleFileName,
} from './portable/portableModuleFile';
export {
  assertSqliteHeader,
  buildPortablePayload,
  encodePortablePayload,
  type PortableModuleContent,
  type PortableModulePayload,
  portablePayloadDbBytes,
} from './portable/portablePayload';
export { eBibleMetadataToResource, parseEBibleMetadata } from './registry/eBibleMetadata';
export {
  checkModuleUpdates,
  type InstallProgress,
  type InstallResult,
  installModuleFromRegistry,
  listOutdatedModules,
  uninstallModule,
} from './registry/moduleInstallManager';
export { sha256Hex } from './registry/registryDatabase';
export {
  buildAttributionNotice,
  resourceRowFromRegistryModule,
  syncRegistryToResources,
  syncRegistryToResourcesIfNeeded,
} from './registry/registrySync';
export {
  getManagedResource,
  getSourceRegistry,
  groupResourcesByInstallMode,
  listAttributionRequiredResources,
  listManagedResources,
  RESOURCE_REGISTRY_SEED_KEY,
  registerFromCrosswireConf,
  registerFromEBibleMetadata,
  type SeedEntry,
  seedEntryToResource,
  seedResourceRegistryIfNeeded,
} from './registry/resourceRegistryService';
export {
  describeLinkedStrongsDictionary,
  linkStrongsDictionaryModule,
  parseStrongsDictionaryTag,
  readActiveStrongsDictionaryLink,
  readStrongsDictionaryLink,
  STRONGS_DICTIONARY_TAG_PREFIX,
  type StrongsDictionaryKind,
  type StrongsDictionaryLink,
} from './strongsDictionaryLink';
export {
  getUserImportManageDetail,
  installUserBibleVersion,
  installUserBibleVersions,
  isBrokenUserImportItem,
  isEncyclopediaResourceCategory,
  isManagedUserImportRow,
  isUserBibleTrashed,
  listBrokenUserImports,
  listTrashedUserBibleModuleIds,
  listUserBibleRegistryEntries,
  listUserImportsForManage,
  type ModuleListView,
  registryModuleIdForResource,
  resolveUserImportResource,
  shouldIncludeInUserBibleRegistry,
  type UserImportManageItem,
  updateUserImportMetadata,
} from './userBibleRegistryService';
export {
  backfillUserImportModuleIds,
  type FailedCleanup,
  removeCatalogImportPlaceholderRows,
  sweepBrokenUserImportRegistryRows,
  sweepResidualResourceRecords,
} from './userImportCleanup';
export { runUserImportIntegrityMigration, type UserImportIntegritySummary } from './userImportIntegrityMigration';
export {
  type PurgeVerification,
  purgeAllUserImportTraces,
  purgeUserModuleByModuleId,
  rollbackPartialUserImport,
  type UserModulePurgeResult,
  verifyUserImportCodesPurged,
  verifyUserModulePurged,
} from './userImportPurge';
export {
  buildImportNotes,
  buildUserImportReportByModuleIdIndex,
  collectExpandedUserImportCodes,
  collectRelatedImportCodes,
  createModuleId,
  deleteUserImportReport,
  isModuleId,
  loadUserImportReport,
  loadUserImportReportByModuleId,
  menuCategoryLabels,
  normalizeImportSourceName,
  normalizeImportTitle,
  purgeAllUserImportReports,
  purgeUserImportReportsByModuleId,
  purgeUserImportReportsByRegisteredCode,
  saveUserImportReport,
  storageCodesForModuleId,
  USER_IMPORT_MENU_CATEGORY_LABELS,
  USER_MODULE_ID_MIGRATION_KEY,
  type UserImportReport,
  userImportReportKeyPrefix,
  userImportReportMetaKey,
  userImportReportMetaKeyForModule,
} from './userImportReport';
