export {
  describeLinkedStrongsDictionary,
  linkStrongsDictionaryModule,
  parseStrongsDictionaryTag,
  readStrongsDictionaryLink,
  STRONGS_DICTIONARY_TAG_PREFIX,
  type StrongsDictionaryKind,
  type StrongsDictionaryLink,
} from './strongsDictionaryLink';
export {
  backfillUserImportModuleIds,
  type FailedCleanup,
  removeCatalogImportPlaceholderRows,
  sweepBrokenUserImportRegistryRows,
  sweepResidualResourceRecords,
} from './userImportCleanup';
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
  createModuleId,
  isModuleId,
  loadUserImportReport,
  loadUserImportReportByModuleId,
  purgeUserImportReportsByModuleId,
  purgeUserImportReportsByRegisteredCode,
  saveUserImportReport,
  storageCodesForModuleId,
  type UserImportReport,
} from './userImportReport';
