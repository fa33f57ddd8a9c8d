export { correctPassages, useCorrectionDictionaryVersion } from './corrections/useCorrections';
export type { BibleEditRecord } from './edits/bibleEditRecord';
export {
  canonicalKoreanRevisedName,
  resolveEditVersionCode,
  resolveEditVersionCodeFromCatalog,
} from './edits/bibleOverrideCode';
export { readRawVerseText, readVerseToEdit } from './edits/bibleRawVerse';
export { loadOverrides } from './edits/bibleTextOverrideStore';
export { type BibleEditDevice, getBibleEditDevice } from './edits/editDevice';
export {
  type BibleEditMergeStats,
  exportBackupRecords,
  exportBibleEditSyncState,
  importOverridesFromBackup,
  importTextEditsFromBackup,
  importTombsFromBackup,
  mergeRemoteBibleEdits,
  purgeExpiredTombs,
  replaceAllOverrideRecords,
  replaceAllTextEditRecords,
  replaceAllTombRecords,
} from './edits/editExchange';
export { subscribeOverrides } from './edits/editNews';
export { readRawOverrideRecordsStrict, writeRawOverrideRecords } from './edits/editRecords';
export { UNEDITABLE_BUNDLED_VERSION_CODES } from './edits/editTarget';
export { focusPassage } from './passage/focusPassage';
export {
  buildPassageBlockHtml,
  insertPassageBlock,
  loadPassageTextForAnalysis,
  loadSermonWritingPassage,
  type PassageTextRecord,
  passageFromSearchResult,
  sermonWritingBibleInUse,
} from './passage/passageText';
export { type BibleStudyResult, normalizeBibleStudyResult, type WordAnalysis } from './passage/studyResult';
export { useBaptismText, useBaptismTextFormatter } from './passage/useBaptismText';
export { formatVersionPassageForInsert } from './passage/versionPassageText';
export {
  type AiVoiceRequest,
  type AiVoiceResult,
  extractOriginalScriptRun,
  primeAudioPlayback,
  speakWithAiVoice,
  stopAiVoice,
} from './speech/AiVoiceService';
export {
  dictationWriter,
  mergeTranscript,
  newTranscriptTail,
  normalizeSpeechTranscript,
} from './speech/dictation/transcripts';
export { useDictation } from './speech/dictation/useDictation';
export {
  canResumePassageTtsKey,
  forceStopPassageTts,
  isPassageTtsPlayingKey,
  type ReadAloudOptions,
  type SpokenSnippet,
  speakPassageContent,
  speakPassageSequence,
  speakPassageText,
  speakPassageTtsSnippet,
  subscribePassageTts,
  togglePassageTtsPauseResume,
  usePassageTts,
} from './speech/PassageTtsService';
export {
  type PassageTtsSettings,
  rateForLanguage,
  readPassageReadingEngine,
  readPassageTtsSettings,
  savePassageReadingEngine,
  savePassageTtsSettings,
} from './speech/passageTtsSettings';
export {
  filterVoicesForLanguage,
  isPassageTtsSupported,
  listPassageTtsVoices,
  listVoiceCandidates,
  type SpeechVoiceEntry,
} from './speech/voices';
