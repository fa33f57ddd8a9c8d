/**
 * The fixed wording of the app's own screens, Korean and English side by side: one table a file, named after its screen.
 *
 * The frame's few texts are `t` of `useI18n()`. Every other table is imported where it is used, so it loads with that
 * screen: `const t = useTexts(bibleTexts)` in a component, `pickTexts(bibleTexts)` elsewhere (both from `platform`).
 */
export { accountTexts } from './frame/account';
export { aiErrorsTexts } from './frame/aiErrors';
export { aiWizardTexts } from './frame/aiWizard';
export { appTexts } from './frame/app';
export { appLockTexts } from './frame/appLock';
export { displaySettingsTexts } from './frame/displaySettings';
export { exportWaitTexts } from './frame/exportWait';
export { frameTexts } from './frame/frame';
export { helpUiTexts } from './frame/helpUi';
export { mobileUiTexts } from './frame/mobileUi';
export { screenHeadTexts } from './frame/screenHeads';
export { badgeToneTexts, screenKitTexts, sermonStageTexts } from './frame/screenKit';
export { importPickerTexts } from './importing/importPicker';
export { uiPhraseMap } from './phrases';
export { backupPasswordTexts } from './safety/backupPassword';
export { backupReportTexts } from './safety/backupReport';
export { closeBackupTexts } from './safety/closeBackup';
export { connectCheckTexts } from './safety/connectCheck';
export { dataSettingsTexts } from './safety/dataSettings';
export { googleDriveTexts } from './safety/googleDrive';
export { cloudCheckTexts, syncErrorTexts } from './safety/syncErrors';
export { nasFolderTexts, webDavErrorTexts } from './safety/webDav';
export { webDavFormTexts } from './safety/webDavForm';
export { evaluationTexts } from './sermons/evaluation';
export { pericopeAppendixTexts, sermonDocumentTexts } from './sermons/sermonDocuments';
export { sermonRecordTexts, storageReportTexts } from './sermons/sermonRecords';
export { sermonReminderTexts } from './sermons/sermonReminders';
export { slideExportTexts } from './slides/slideExport';
export { slideMergeTexts } from './slides/slideMerge';
export { slidePlanningTexts } from './slides/slidePlanning';
export { slideShowTexts } from './slides/slideShow';
export { aiChatTexts } from './study/aiChat';
export { bibleTexts } from './study/bible';
export { bibleSpacingTexts } from './study/bibleSpacing';
export { correctionTexts } from './study/corrections';
export { dictationTexts } from './study/dictation';
export { dictionaryTexts } from './study/dictionary';
export { dictionaryEntryTexts } from './study/dictionaryEntry';
export { illustrationTexts } from './study/illustrations';
export { moduleManagerTexts } from './study/moduleManager';
export { originalTexts } from './study/original';
export { passagePickerTexts } from './study/passagePicker';
export { readAloudTexts } from './study/readAloud';
export { referencePanelTexts } from './study/referencePanels';
export { resourceListTexts } from './study/resourceList';
export { studyGuideTexts } from './study/studyGuide';
export { verseEditStoreTexts, verseEditTexts } from './study/verseEdits';
export type { Texts, TextTable } from './textTable';
export { pdfReadingTexts } from './documents/pdfReading';
export { pdfBatchTexts } from './documents/pdfBatch';
