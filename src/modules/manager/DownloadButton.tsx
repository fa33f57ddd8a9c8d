import { moduleManagerTexts } from '../../i18n';
import { notify, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { installFromScreen, useInstalling } from './installing';

interface InstallButtonProps {
  code: string;
  label: string;
  onPress(): void;
}

/** Starts an installation, and stands for it while it runs. */
export function InstallButton({ code, label, onPress }: InstallButtonProps) {
  const t = useTexts(moduleManagerTexts);
  const running = useInstalling();
  const isOwn = running?.code === code;
  return (
    <span className="hv-line">
      {isOwn && (
        <span className="hv-line hvi-hint" role="status">
          <span className="hvi-spinner" />
          {t.installing}
        </span>
      )}
      <Button
        variant={isOwn ? 'ghost' : 'secondary'}
        size="sm"
        disabled={running !== null && !isOwn}
        // The second half of a double click must not cancel what the first began.
        onClick={({ detail }) => (isOwn ? detail < 2 && running.cancel() : onPress())}
      >
        {isOwn ? t.cancel : label}
      </Button>
    </span>
  );
}

interface DownloadButtonProps {
  code: string;
  title: string;
  /** The work is here, in an older version. */
  isUpdate?: boolean;
  onDone?(): void;
}

/** Installs a dictionary or encyclopedia of the registry; the lists hear of it by themselves. */
export function DownloadButton({ code, title, isUpdate, onDone }: DownloadButtonProps) {
  const t = useTexts(moduleManagerTexts);
  const download = async () => {
    const result = await installFromScreen(code);
    // Its list may be closed by now.
    if (result && !result.ok) notify({ type: 'error', title, message: result.error });
    else if (result) onDone?.();
  };
  return <InstallButton code={code} label={isUpdate ? t.update : t.download} onPress={download} />;
}
