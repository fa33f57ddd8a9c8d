export { invalidateRegisteredReferenceCache } from './deviceModules';
export { readImportReports } from './importReports';
export {
  ensureReferenceLibraryDbReady,
  getInstalledReferenceModules,
  type InstalledReferenceModules,
  invalidateInstalledReferenceModulesCache,
} from './installedReferenceModules';
export {
  dispatchReferenceResourcesChanged,
  ensureValidReferenceLibraryDefaultCode,
  listReferenceResourceCatalog,
  notifyImportedResourceRegistered,
  readReferenceLibraryDefaultCode,
  registerImportedResourceOnDevice,
  setReferenceLibraryDefaultCode,
} from './referenceResourceCatalog';
export {
  getDictionaryResourceBundle,
  getTopicalResourceBundle,
  lookupDictionaryEntry,
  searchDictionaryEntries,
  searchTopicalTopics,
  titlesLike,
} from './resourceEntries';
export { markModuleTrashed, readTrashedModuleTimes, unmarkModuleTrashed } from './trashedModules';
