export {
  describeOriginalWordVoiceSource,
  isOriginalWordVoiceAvailable,
  type OriginalWordVoiceResult,
  plannedOriginalWordVoiceSource,
  speakOriginalWordWithAiVoice,
  stopOriginalWordAudio,
} from './originalWordVoice';
