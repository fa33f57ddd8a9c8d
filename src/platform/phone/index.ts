export {
  authenticateBiometric,
  type BiometricAvailability,
  type BiometricResult,
  checkBiometricAvailability,
  onDeviceScreenOff,
} from './biometrics';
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
export {
  getPhoneShell,
  isNotImplemented,
  loadPhonePlugin,
  type PhonePlugins,
  phonePlatform,
  requirePhonePlugin,
} from './phoneShell';
