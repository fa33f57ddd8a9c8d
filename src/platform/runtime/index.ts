export { observeAppEnvironment } from './appEnvironment';
export { isApplePlatform, isArm64Host } from './appleSilicon';
export { appVersionLabel, fillAppVersion, getAppVersion, resolveAppVersion, useAppVersion } from './appVersion';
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
export { ownDatabases } from './databaseOwner';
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
export {
  getCommandHostInvoke,
  getElectronAPI,
  getIpcRenderer,
  getWorkCopyHost,
  type HostInvoke,
  type HostOperations,
  holdCloseFor,
  type IpcHostBridge,
  type IpcRenderer,
  invokeDesktopCommandQuietly,
  isElectronApp,
} from './hosts';
export {
  DOWNLOAD_PAGE,
  isDesktopHostReachable,
  openExternalUrl,
  openExternalUrlViaDesktopHost,
  SUPPORT_EMAIL,
  SUPPORT_PHONE,
  toSecureServerUrl,
  UPDATE_SERVER_HOST,
} from './links';
export { useMediaQuery, useMinWidthMedia } from './mediaQuery';
export {
  type AppRuntime,
  getAppRuntime,
  isCommandHostApp,
  isNonIosBuild,
  isPhoneShellApp,
  isServedByDesktopHost,
} from './runtime';
export {
  getLoopbackDevOrigin,
  getMobileServerUrl,
  isLoopbackHost,
  isLoopbackUrl,
  isStandaloneMode,
  MOBILE_SERVER_PORT,
  usesConfiguredServerUrl,
} from './serverAddress';
