export { observeAppEnvironment, visibleHeight } from './appEnvironment';
export { isApplePlatform, isArm64Host } from './appleSilicon';
export { fillAppVersion, getAppVersion, useAppVersion } from './appVersion';
export {
  DEFAULT_FEATURE_ENGINE_CHOICE,
  isBooksFeatureEnabled,
  isFeatureAiSettingEnabled,
  isHybridRagSettingEnabled,
  isLocalAiEnabled,
  isWebSearchSettingEnabled,
  resolveAiProvider,
} from './buildSwitches';
export { ownDatabases } from './databaseOwner';
export { scheduleDeferredStartup } from './deferredStartup';
export {
  detectPlatform,
  getDeviceLabel,
  getMobileDeviceId,
} from './deviceIdentity';
export {
  initAppDeviceMode,
  isMobileApp,
  subscribeAppShell,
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
  type IpcRenderer,
  invokeDesktopCommandQuietly,
  isElectronApp,
} from './hosts';
export {
  DOWNLOAD_PAGE,
  openExternalUrl,
  SUPPORT_EMAIL,
  SUPPORT_PHONE,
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
export { useBeforeTyping } from './useBeforeTyping';
export { useHasRoom } from './useHasRoom';
