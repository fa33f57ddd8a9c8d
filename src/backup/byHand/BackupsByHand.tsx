import { useEffect, useRef, useState } from 'react';
import { backupTexts } from '../../i18n';
import {
  errorMessage,
  fillTextPlaceholders as fill,
  isStandaloneMode,
  pickLocalFiles,
  showAlertDialog,
  showConfirmDialog,
  useTexts,
} from '../../platform';
import { Button } from '../../platform/ui';
import { type BackupPlace, chooseManualBackupMode, isDesktopSyncPlatform } from '../../sync/places';
import { formatBackupReport, leftOutLine } from '../archive/report';
import { readTypedKey } from '../keys/keyForm';
import { loadAutoBackupKey } from '../keys/keyStores';
import { resolveKeyWrapPlace } from '../keys/keyWrapStore';
import { Actions, Check, Secondary, Status, useAction } from '../parts';
import { RestorePanel } from '../restore/RestorePanel';
import { isDeviceEmpty } from '../restore/restoreFlow';
import { estimateImportedModulesSize } from '../sections/importedModuleBackup';
import { saveBackupFile } from './backupFile';
import { backupNow, manualBackupErrorText } from './backupNow';

function ImportedSize() {
  const t = useTexts(backupTexts);
  const [size, setSize] = useState(t.sizeLoading);
  useEffect(() => {
    estimateImportedModulesSize().then(
      ({ count, bytes, excluded }) =>
        setSize(fill(t.size + (excluded ? t.sizeExcluded : ''), { count, excluded, MB: (bytes / 2 ** 20).toFixed(1) })),
      () => setSize(t.sizeFailed),
    );
  }, [t]);
  return (
    <p className="hvi-hint">
      {size} {t.sizeNote}
    </p>
  );
}

function BackupNowMenu({ busy, onChoose }: { busy: boolean; onChoose(place: BackupPlace): void }) {
  const t = useTexts(backupTexts);
  const home = resolveKeyWrapPlace();
  return (
    <div id="backup-now-menu" className="hv-backup hv-backup--panel">
      <Actions>
        {[...new Set<BackupPlace>([home, 'nas', 'local', 'drive'])].map((place) => (
          <Secondary key={place} disabled={busy} onClick={() => onChoose(place)}>
            {t[place]}
            {place === home && ` ${t.recommended}`}
          </Secondary>
        ))}
      </Actions>
    </div>
  );
}

interface Props {
  /** As the user typed it on the page. */
  recoveryKey: string;
  /** Leads to where a connection or the key is set up. */
  onOpen(group: 'nas' | 'drive' | 'key'): void;
}

/** Backing up and restoring when the user asks for it. */
export function BackupsByHand({ recoveryKey, onOpen }: Props) {
  const t = useTexts(backupTexts);
  const [showsMenu, setShowsMenu] = useState(false);
  const [restoring, setRestoring] = useState<{ file?: File } | null>(null);
  const [wantEncrypted, setWantEncrypted] = useState(true);
  const [includeImportedModules, setIncludeImportedModules] = useState(false);
  const { busy, message, run } = useAction();
  const running = useRef<AbortController>(null);
  useEffect(() => () => running.current?.abort(), []);

  const cancelable = (task: (signal: AbortSignal) => Promise<string>) =>
    run(() => {
      running.current = new AbortController();
      return task(running.current.signal);
    });

  const exportFile = () =>
    cancelable(async (signal) => {
      const key = (await loadAutoBackupKey()) ?? readTypedKey(recoveryKey);
      const mode = chooseManualBackupMode({ wantEncrypted, localApi: isStandaloneMode(), keyAvailable: key !== null });
      if (mode === 'ask-zip' && !(await showConfirmDialog(t.noKeyZipConfirm))) {
        onOpen('key');
        return '';
      }
      try {
        const saved = await saveBackupFile(mode === 'encrypted' ? key : null, { includeImportedModules, signal });
        if (saved)
          void showAlertDialog(
            `${saved.report ? formatBackupReport(saved.report) : t.success}\n${t.savedTo}: ${saved.name}`,
          );
      } catch (error) {
        if (!signal.aborted) void showAlertDialog(`${t.saveFailed} ${errorMessage(error)}`);
      }
      return '';
    });

  function backUpTo(place: BackupPlace) {
    if (place === 'local') return exportFile();
    if (!isDesktopSyncPlatform()) return onOpen(place);
    return cancelable(async (signal) => {
      if ((await isDeviceEmpty()) && !(await showConfirmDialog(t.emptyConfirm))) return '';
      const made = await backupNow(place, { signal });
      return made.ok ? `${fill(t.done, made)}\n${leftOutLine(made.leftOut)}` : manualBackupErrorText(made.code);
    });
  }

  async function pickFile() {
    const [file] = await pickLocalFiles('.zip,.hvbak');
    if (file) setRestoring({ file });
  }

  return (
    <div className="hv-backup">
      <Actions>
        <Button aria-expanded={showsMenu} onClick={() => setShowsMenu(!showsMenu)}>
          {t.actionBackupNow}
        </Button>
        <Secondary disabled={busy} onClick={() => setRestoring({})}>
          {t.actionRestore}
        </Secondary>
        <Status>{busy ? t.running : message}</Status>
        {busy && (
          <Button variant="ghost" onClick={() => running.current?.abort()}>
            {t.cancel}
          </Button>
        )}
      </Actions>
      {showsMenu && <BackupNowMenu busy={busy} onChoose={backUpTo} />}
      {restoring && (
        <RestorePanel
          recoveryKey={recoveryKey}
          file={restoring.file}
          onClose={() => setRestoring(null)}
          onExportFile={exportFile}
          onOpenPlace={onOpen}
        />
      )}
      <header>
        <h2>{t.fileTitle}</h2>
        <p className="hvi-hint">{t.fileHint}</p>
      </header>
      <Actions>
        <Secondary disabled={busy} onClick={exportFile}>
          {t.export}
        </Secondary>
        <Secondary disabled={busy} onClick={pickFile}>
          {t.restore}
        </Secondary>
      </Actions>
      <Check label={t.encryptedOption} value={wantEncrypted} onChange={setWantEncrypted} />
      {isStandaloneMode() && (
        <Check
          label={t.includeImported}
          value={includeImportedModules}
          onChange={setIncludeImportedModules}
          disabled={busy}
        />
      )}
      {includeImportedModules && <ImportedSize />}
    </div>
  );
}
