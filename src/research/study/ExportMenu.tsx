import { Download } from 'lucide-react';
import { bibleTexts } from '../../i18n';
import { errorMessage, notify, useTexts } from '../../platform';
import { MenuButton, MenuItem } from '../../platform/ui';
import { exportStudyResult, type StudyExport, type StudyExportKind } from './studyExport';

interface ExportMenuProps {
  /** Puts together what goes out, once it's asked for. */
  study(): StudyExport;
  onKeep?(): Promise<unknown>;
  onRerun?(): Promise<void>;
}

/** The items of a menu that take what is shown out of the app. */
export function ExportItems({ study, onKeep, onRerun }: ExportMenuProps) {
  const t = useTexts(bibleTexts).export;
  const run = (action: () => Promise<void>) => async () => {
    try {
      await action();
    } catch (error) {
      notify({ type: 'error', message: errorMessage(error) });
    }
  };
  const exportAs = (kind: StudyExportKind) =>
    run(async () => {
      await exportStudyResult(kind, study());
      if (kind === 'copy') notify({ type: 'success', message: t.copied });
    });
  const keep = run(async () => {
    await onKeep?.();
    notify({ type: 'success', message: t.kept });
  });
  return (
    <>
      <MenuItem onSelect={exportAs('copy')}>{t.copy}</MenuItem>
      <MenuItem onSelect={exportAs('print')}>{t.print}</MenuItem>
      <MenuItem onSelect={exportAs('doc')}>{t.wordDownload}</MenuItem>
      <MenuItem onSelect={exportAs('txt')}>{t.txtSave}</MenuItem>
      {onKeep && <MenuItem onSelect={keep}>{t.keep}</MenuItem>}
      {onRerun && <MenuItem onSelect={run(onRerun)}>{t.rerun}</MenuItem>}
    </>
  );
}

export const ExportMenu = (props: ExportMenuProps) => (
  <MenuButton size="sm" name={useTexts(bibleTexts).export.menu} icon={<Download size={16} aria-hidden />}>
    <ExportItems {...props} />
  </MenuButton>
);
