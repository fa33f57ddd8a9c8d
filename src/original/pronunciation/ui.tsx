export { DeviceVoiceFallbackButton, OriginalWordListenButton } from './ListenButtons';
