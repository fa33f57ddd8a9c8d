import { useLayoutEffect, useRef } from 'react';
import { moduleManagerTexts } from '../../i18n';
import { notify, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { installFromScreen, useInstalling } from './installing';

interface InstallButtonProps {
  code: string;
  label: string;
  onPress(): void;
}

/** Where the button goes once its work is here, the focus stays in its row. */
function useFocusInRow() {
  const place = useRef<HTMLSpanElement>(null);
  useLayoutEffect(() => {
    const own = place.current;
    const row = own?.closest('li');
    return () => {
      if (!own?.contains(document.activeElement)) return;
      queueMicrotask(() => row?.querySelector<HTMLElement>('button, input')?.focus({ preventScroll: true }));
    };
  }, []);
  return place;
}

/** Starts an installation, and stands for it while it runs. */
export function InstallButton({ code, label, onPress }: InstallButtonProps) {
  const t = useTexts(moduleManagerTexts);
  const running = useInstalling();
  const isOwn = running?.code === code;
  const place = useFocusInRow();
  return (
    <span ref={place} className="hv-line">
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
