export { observeAppEnvironment } from './appEnvironment';
export {
  type AppLocale,
  getAppLocale,
  isEnglishAppLocale,
  normalizeAppLocale,
  pickLocaleText,
  readStoredAppLocale,
} from './appLocale';
export {
  type AppLockConfig,
  hasAnyUnlockMethod,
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
export { isApplePlatform, isArm64Host } from './appleSilicon';
export {
  getImageModel,
  getTextModel,
  readAppSettings,
  type StoredAppSettings,
  saveAppSettings,
  setDbFilename,
  setImageModel,
  setTextModel,
} from './appSettings';
export {
  type Cancelable,
  hasWorkers,
  inBackground,
  isAbortError,
  runOnce,
  taskQueue,
  wait,
  withTimeout,
  withWindowLock,
  yieldToPage,
} from './async';
export {
  applyBaptismTerm,
  type BaptismView,
  baptismSearchVariants,
  getBaptismView,
  setBaptismView,
} from './baptismTerm';
export { base64FromBlob, base64FromBytes, bytesFromBase64 } from './base64';
export {
  authenticateBiometric,
  type BiometricAvailability,
  type BiometricResult,
  checkBiometricAvailability,
  onDeviceScreenOff,
} from './biometrics';
export {
  DEFAULT_FEATURE_ENGINE_CHOICE,
  DEFAULT_LOGIC_ENGINE,
  DEFAULT_VISUAL_ENGINE,
  filterAvailableAiEngines,
  isBooksFeatureEnabled,
  isFeatureAiSettingEnabled,
  isHybridRagSettingEnabled,
  isLocalAiEnabled,
  isLocalAiEngine,
  isWebSearchSettingEnabled,
  resolveAiProvider,
} from './buildSwitches';
export { ensureI18nReady } from './catalogI18n';
export { classNames } from './classNames';
export { copyTextToClipboard } from './clipboard';
export { CodedError, errorMessage, hasErrorCode } from './codedError';
export { mayDiscardInput, showAlertDialog, showConfirmDialog } from './confirmDialogs';
export { csvFile } from './csv';
export { ownDatabases } from './databaseOwner';
export { formatLocalizedDate, formatLocalizedDay, parseDateOnly, parseDateValue, todayInFileName } from './dates';
export { scheduleDeferredStartup } from './deferredStartup';
export {
  detectPlatform,
  getDeviceLabel,
  getMobileDeviceId,
  getMobileDeviceIdCandidates,
  setDeviceLabel,
} from './deviceIdentity';
export {
  type AppDeviceMode,
  type AppLayoutClass,
  applyAppDeviceMode,
  getAdaptiveLayout,
  initAppDeviceMode,
  isAndroidPreviewEmbed,
  isMobileApp,
  isMobileViewport,
  isTabletViewport,
  PHONE_MAX_WIDTH,
  resolveAppDeviceMode,
  subscribeAppShell,
  TABLET_MAX_WIDTH,
  usesAdaptiveAppLayout,
  usesMobileAppShell,
} from './deviceLayout';
export { type ConfirmOptions, dismissTopConfirmDialog, hasPendingConfirmDialog } from './dialogQueue';
export { type AppEvents, announce, type NotifyDetail, notify, offerAppEvent, onAppEvent } from './events';
export { sanitizeDownloadName } from './fileNames';
export { type ExportSaveResult, saveBlobWithPathPicker, saveExportBlob, saveTextExport } from './files';
export {
  type GesturePoint,
  horizontalSwipeDirection,
  isDoubleTap,
  isLongPress,
  isTap,
  LONG_PRESS_MS,
  TAP_SLOP_PX,
  verticalSwipeDirection,
  withinTapSlop,
} from './gestures';
export {
  getCommandHostInvoke,
  getElectronAPI,
  getIpcRenderer,
  type HostInvoke,
  type HostOperations,
  type IpcHostBridge,
  type IpcRenderer,
  invokeDesktopCommandQuietly,
  isElectronApp,
} from './hosts';
export { armInteractionGuard, isInteractionGuardActive } from './interactionGuard';
export {
  isDesktopHostReachable,
  openExternalUrl,
  openExternalUrlViaDesktopHost,
  toSecureServerUrl,
  UPDATE_SERVER_HOST,
} from './links';
export { useMinWidthMedia } from './mediaQuery';
export { useModalLayer } from './modalLayer';
export {
  analysisModelLabel,
  geminiModelLabel,
  lastModelLabelPart,
  normalizeModelId,
  type ProviderConfigs,
  type ProviderOption,
  providerLabel,
  resolveProviderChatModel,
  type TaskModel,
  taskModelLabel,
} from './modelNames';
export { type Moment, type MomentTask, moments, runMoment } from './moments';
export type { PanelPosition, PanelSize } from './panelMemory';
export { saveTextToDownloads } from './phoneFiles';
export {
  openAndroidCameraSettings,
  type PickedVideo,
  pickAndroidImages,
  pickAndroidVideos,
  requestAndroidCameraPermission,
  requestAndroidMicrophonePermission,
  setAndroidRecognitionBeepMuted,
} from './phoneMedia';
export { isNotImplemented, loadPhonePlugin, type PhonePlugins, phonePlatform, requirePhonePlugin } from './phoneShell';
export { localizePhrase } from './phrases';
export {
  consumePickedText,
  type PickedModuleSource,
  pickLocalFiles,
  pickPortableModuleFiles,
  pickPortableModuleSources,
  pickTextFile,
  readPickedPortableModuleFile,
} from './pickFiles';
export { saveHtmlAsPdf } from './printToPdf';
export { recordDb } from './recordDb';
export {
  abortAllImageJobs,
  cancelResearchRequests,
  cancelRunningImageJobs,
  clearResearchCaches,
  findImageJob,
  type ImageJob,
  type ImageJobSnapshot,
  putImageJob,
  type ResearchCaches,
  stopBackgroundWorkOnExit,
  subscribeImageJobs,
  subscribeResearchRequests,
  trackResearchRequest,
} from './runningWork';
export {
  type AppRuntime,
  getAppRuntime,
  isCommandHostApp,
  isNonIosBuild,
  isPhoneShellApp,
  isServedByDesktopHost,
} from './runtime';
export { cleanHtml, escapeHtml, type SafeHtml } from './safeHtml';
export { saveWithPicker } from './saveFilePicker';
export { isSaveCanceled, type SaveResult } from './saveOutcome';
export { BADGE_TONE_GLYPHS, type BadgeTone, badgeToneLabel } from './screenKit/badgeTones';
export type { IconComponent } from './screenKit/icon';
export { screenKitText } from './screenKit/screenKitText';
export { resolveStepStates, type StepState } from './screenKit/steps';
export { createSecretHash, randomHex, verifySecret } from './secretHash';
export { secureStoreGet, secureStoreRemove, secureStoreSet } from './secureStore';
export { sermonStageLabel } from './sermonStage';
export {
  getLoopbackDevOrigin,
  getMobileServerUrl,
  isLoopbackHost,
  isLoopbackUrl,
  isStandaloneMode,
  MOBILE_SERVER_PORT,
  usesConfiguredServerUrl,
} from './serverAddress';
export { anchorDownload, clearMobileShareCache, downloadBlob, shareOrDownloadBlob } from './shareFiles';
export { type Slot, type SlotList, slot, slotList } from './slot';
export { jsonReader, type StoredValue, storedValue } from './storedValue';
export { collapseSpaces, fillTextPlaceholders, truncateWithEllipsis } from './texts';
export {
  asPlainObject,
  attachGenerationTokenUsage,
  coerceJsonObject,
  estimateTextTokens,
  estimateTokenUsage,
  pickNonNegativeNumber,
  readUsageEvents,
  sumTokenUsage,
  type TokenUsage,
  toNonNegativeInt,
} from './tokenUsage';
export {
  applyUiChrome,
  getTextSize,
  getUiTheme,
  isModernUi,
  isUiTheme,
  setTextSize,
  setUiTheme,
  showDarkTheme,
  subscribeUiTheme,
  TEXT_SIZES,
  type TextSize,
  type UiTheme,
  useDocumentDarkTheme,
  useUiTheme,
} from './uiChrome';
export {
  DEFAULT_UI_LANG,
  getCurrentUiLang,
  getUiLanguageDef,
  getUiLocaleKoEn,
  isKoreanUi,
  isUiLang,
  matchUiLanguageTag,
  pickUiText,
  resolveUiLanguageTag,
  UI_LANG_CODES,
  UI_LANGUAGES,
  type UiLang,
  type UiLanguageDef,
} from './uiLanguages';
export { useDraggablePanel } from './useDraggablePanel';
export {
  getCommonTexts,
  I18nContext,
  type I18nContextValue,
  imageSaveFailedText,
  pickTexts,
  useI18n,
  useTexts,
} from './useI18n';
export { useLatest } from './useLatest';
export { type PanelResizeHandle, useResizablePanel } from './useResizablePanel';
export { containsHangul, escapeRegExp, isPlainObject, normalizeLookupKey, parseJsonLoose, toNfc } from './values';
export {
  chooseImageAspectRatio,
  DEFAULT_IMAGE_ASPECT_RATIO,
  type ExportKind,
  removeExportWaitOverlay,
  showExportWaitOverlay,
} from './waitOverlays';
