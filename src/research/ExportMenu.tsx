import { Download } from 'lucide-react';
import { bibleTexts } from '../i18n';
import { copyTextToClipboard, errorMessage, notify, useTexts } from '../platform';
import { MenuButton, MenuItem } from '../platform/ui';
import { rereadPassage } from './passageReading';
import { printStudy, type StudyExport, saveStudyAsText, saveStudyAsWord, studyText } from './studyExport';

/** Takes the shown passage out of the app. */
export function ExportMenu(study: StudyExport) {
  const t = useTexts(bibleTexts).export;
  const run = (action: (study: StudyExport) => unknown) => async () => {
    try {
      await action(study);
    } catch (error) {
      notify({ type: 'error', message: errorMessage(error) });
    }
  };
  const copy = run(async () => {
    await copyTextToClipboard(studyText(study));
    notify({ type: 'success', message: t.copied });
  });
  return (
    <MenuButton size="sm" name={t.menu} icon={<Download size={15} aria-hidden />}>
      <MenuItem onSelect={copy}>{t.copy}</MenuItem>
      <MenuItem onSelect={run(printStudy)}>{t.print}</MenuItem>
      <MenuItem onSelect={run(saveStudyAsWord)}>{t.wordDownload}</MenuItem>
      <MenuItem onSelect={run(saveStudyAsText)}>{t.txtSave}</MenuItem>
      <MenuItem onSelect={run(rereadPassage)}>{t.rerun}</MenuItem>
    </MenuButton>
  );
}
