export {
  type AppLockConfig,
  isAppLockActive,
  isAppLocked,
  loadAppLockConfig,
  markAppUnlocked,
  relockApp,
  subscribeAppLock,
  suspendAppRelock,
  updateAppLockConfig,
  waitUntilAppUnlocked,
} from './appLock';
export {
  getImageModel,
  getTextModel,
  readAppSettings,
  type StoredAppSettings,
  saveAppSettings,
  setDbFilename,
  /** @public */ setImageModel,
  setTextModel,
} from './appSettings';
export {
  checksumKey,
  deleteChecked,
  fitsChecksum,
  getChecked,
  isChecksumKey,
  isLostValueError,
  putChecked,
} from './checkedValues';
export { freezeStores } from './frozenStores';
export { onRecordDbWritten, type RecordDb, recordDb } from './recordDb';
export { savingRhythm } from './savingRhythm';
export { createSecretHash, randomHex, verifySecret } from './secretHash';
export {
  /** @public */ secureStoreRemove,
} from './secureStore';
export { isOwnSetting, settingKind } from './settingKinds';
export { jsonReader, onSettingStored, type StoredValue, storedValue } from './storedValue';
export {
  applyUiChrome,
  chooseQuietLayout,
  getTextSize,
  getUiTheme,
  isModernUi,
  isUiTheme,
  setTextSize,
  setUiTheme,
  showDarkTheme,
  useDocumentDarkTheme,
  useUiTheme,
} from './uiChrome';
export { unsavedCopies } from './unsavedCopies';
