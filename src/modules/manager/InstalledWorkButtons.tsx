import { Download, Trash2 } from 'lucide-react';
import { bibleTexts, moduleManagerTexts } from '../../i18n';
import {
  errorMessage,
  fillTextPlaceholders as fill,
  hasErrorCode,
  notify,
  showConfirmDialog,
  useTexts,
} from '../../platform';
import { Button } from '../../platform/ui';
import { savePortableModuleFile } from '../portable/exportModule';
import { uninstallModule } from '../registry/moduleInstallManager';

interface InstalledWorkButtonsProps {
  code: string;
  title: string;
  onRemoved?(): void;
}

/** What can be done with a dictionary of the registry once it is here. */
export function InstalledWorkButtons({ code, title, onRemoved }: InstalledWorkButtonsProps) {
  const t = useTexts(moduleManagerTexts);
  const panel = useTexts(bibleTexts).importPanel;
  const save = () =>
    savePortableModuleFile(code).then(
      () => notify({ type: 'success', title, message: fill(panel.registry.exportSuccess, { title }) }),
      (error) =>
        hasErrorCode(error, 'EXPORT_CANCELED') || notify({ type: 'error', title, message: errorMessage(error) }),
    );
  async function remove() {
    if (!(await showConfirmDialog({ title, message: t.removeWork, confirmLabel: panel.delete, tone: 'danger' })))
      return;
    const result = await uninstallModule(code);
    if (!result.ok) notify({ type: 'error', title, message: result.error });
    else {
      notify({ type: 'success', title, message: fill(t.removed, { title }) });
      onRemoved?.();
    }
  }
  const quiet = { variant: 'ghost', size: 'sm', icon: true } as const;
  return (
    <span className="hv-line">
      <Button {...quiet} aria-label={`${t.export}: ${title}`} data-tooltip={t.export} onClick={save}>
        <Download size={16} aria-hidden />
      </Button>
      <Button {...quiet} aria-label={`${panel.delete}: ${title}`} data-tooltip={panel.delete} onClick={remove}>
        <Trash2 size={16} aria-hidden />
      </Button>
    </span>
  );
}
