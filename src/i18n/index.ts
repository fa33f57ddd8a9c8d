/**
 * The fixed wording of the app's own screens, Korean and English side by side: one table a file, named after its screen.
 *
 * The frame's few texts are `t` of `useI18n()`. Every other table is imported where it is used, so it loads with that
 * screen: `const t = useTexts(bibleTexts)` in a component, `pickTexts(bibleTexts)` elsewhere (both from `platform`).
 */
export { accountTexts } from './account';
export { aiErrorsTexts } from './aiErrors';
export { appTexts } from './app';
export { appLockTexts } from './appLock';
export { backupPasswordTexts } from './backupPassword';
export { backupReportTexts } from './backupReport';
export { bibleTexts } from './bible';
export { bibleSpacingTexts } from './bibleSpacing';
export { closeBackupTexts } from './closeBackup';
export { correctionTexts } from './corrections';
export { dictationTexts } from './dictation';
export { dictionaryTexts } from './dictionary';
export { displaySettingsTexts } from './displaySettings';
export { exportWaitTexts } from './exportWait';
export { frameTexts } from './frame';
export { helpUiTexts } from './helpUi';
export { illustrationTexts } from './illustrations';
export { mobileUiTexts } from './mobileUi';
export { passagePickerTexts } from './passagePicker';
export { uiPhraseMap } from './phrases';
export { readAloudTexts } from './readAloud';
export { referencePanelTexts } from './referencePanels';
export { resourceListTexts } from './resourceList';
export { badgeToneTexts, screenKitTexts, sermonStageTexts } from './screenKit';
export { sermonReminderTexts } from './sermonReminders';
export { studyGuideTexts } from './studyGuide';
export type { Texts, TextTable } from './textTable';
export { verseEditStoreTexts, verseEditTexts } from './verseEdits';
