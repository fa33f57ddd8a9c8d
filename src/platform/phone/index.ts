export {
  authenticateBiometric,
  type BiometricAvailability,
  checkBiometricAvailability,
  onDeviceScreenOff,
} from './biometrics';
export {
  /** @public */ saveTextToDownloads,
} from './phoneFiles';
export {
  openAndroidCameraSettings,
  pickAndroidImages,
  pickAndroidVideos,
  requestAndroidCameraPermission,
  requestAndroidMicrophonePermission,
  setAndroidRecognitionBeepMuted,
} from './phoneMedia';
export {
  getPhoneShell,
  isNotImplemented,
  loadPhonePlugin,
  type PhonePlugins,
  phonePlatform,
  requirePhonePlugin,
} from './phoneShell';
