export { extractOriginalScriptRun, primeAudioPlayback, speakWithAiVoice, stopAiVoice } from './AiVoiceService';
export {
  dictationWriter,
  mergeTranscript,
  newTranscriptTail,
  normalizeSpeechTranscript,
} from './dictation/transcripts';
export { useDictation } from './dictation/useDictation';
export {
  forceStopPassageTts,
  speakPassageSequence,
  speakPassageTtsSnippet,
  /** @public */ subscribePassageTts,
  usePassageTts,
} from './PassageTtsService';
export { readShownPassage } from './readShownPassage';
export { useReadingMark } from './useReadingMark';
export { isPassageTtsSupported, listVoiceCandidates, waitForSpeechVoices } from './voices';
