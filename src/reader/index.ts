export { resolveEditVersionCode } from './edits/bibleOverrideCode';
export { readVerseToEdit } from './edits/bibleRawVerse';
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
export { focusPassage } from './passage/focusPassage';
export {
  buildPassageBlockHtml,
  insertPassageBlock,
  loadPassageTextForAnalysis,
  loadSermonWritingPassage,
  type PassageTextRecord,
  passageFromSearchResult,
} from './passage/passageText';
export { type BibleStudyResult, normalizeBibleStudyResult, type WordAnalysis } from './passage/studyResult';
export {
  type AiVoiceRequest,
  type AiVoiceResult,
  extractOriginalScriptRun,
  primeAudioPlayback,
  speakWithAiVoice,
  stopAiVoice,
} from './speech/AiVoiceService';
export {
  canResumePassageTtsKey,
  isPassageTtsPlayingKey,
  type ReadAloudOptions,
  type SpokenSnippet,
  speakPassageContent,
  speakPassageSequence,
  speakPassageText,
  speakPassageTtsSnippet,
  stopPassageTts,
  togglePassageTtsPauseResume,
  usePassageTts,
} from './speech/PassageTtsService';
export {
  type PassageTtsSettings,
  readPassageReadingEngine,
  readPassageTtsSettings,
  savePassageReadingEngine,
  savePassageTtsSettings,
} from './speech/passageTtsSettings';
export { useDictation } from './speech/useDictation';
export {
  isPassageTtsSupported,
  listPassageTtsVoices,
  listVoiceCandidates,
  type SpeechVoiceEntry,
} from './speech/voices';
