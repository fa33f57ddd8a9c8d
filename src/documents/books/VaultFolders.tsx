import { ArrowUp, Folder, HardDrive, Monitor, Unplug } from 'lucide-react';
import { useState } from 'react';
import { useStore } from 'zustand';
import { api } from '../../api';
import { bookTexts } from '../../i18n';
import {
  fillTextPlaceholders as fill,
  isPlainObject,
  notify,
  showAlertDialog,
  showConfirmDialog,
  textOf,
  useTexts,
} from '../../platform';
import { Button, Dialog, Fold, IconButton } from '../../platform/ui';
import type { BookShelf } from './bookShelf';
import { failureOf, folderAbove, isDriveRoot, lastSegment } from './vaultBook';

interface Place {
  name: string;
  path: string;
}

const readFolders = (data: unknown): Place[] =>
  Array.isArray(data)
    ? data.filter(isPlainObject).map(({ name, path }) => ({ name: textOf(name), path: textOf(path) }))
    : [];

/** The folders whose books the library holds, and the computer to choose them from. */
export function VaultFolders({ shelf, onClose }: { shelf: BookShelf; onClose(): void }) {
  const t = useTexts(bookTexts);
  const { paths: words, errors, confirms } = t;
  const connected = useStore(shelf.state, ({ paths }) => paths);
  /** Nothing yet; the drives; or what lies in a folder. */
  const [shown, setShown] = useState<{ folder: string; places: readonly Place[] } | null>(null);
  const [isBusy, setBusy] = useState(false);
  const [failure, setFailure] = useState('');

  async function busy(task: () => Promise<unknown>, explain: (message: string) => string) {
    setBusy(true);
    setFailure('');
    await task().catch((error) => setFailure(explain(failureOf(error) || errors.unknown)));
    setBusy(false);
  }
  const driveName = (path: string) =>
    isDriveRoot(path) ? fill(words.drive, { letter: path.slice(0, 1).toUpperCase() }) : lastSegment(path);
  const open = (folder: string) =>
    busy(
      async () => {
        if (folder) return setShown({ folder, places: readFolders((await api.listDirectories(folder)).data) });
        const { data } = await api.getDrives();
        const drives = Array.isArray(data) ? data.map(textOf) : [];
        setShown({ folder, places: drives.map((path) => ({ path, name: driveName(path) })) });
      },
      (message) => `${words.openFailed} ${message}`,
    );
  const connect = (path: string) =>
    busy(
      async () => {
        await shelf.changePaths(api.addBookVaultPath(path));
        notify({ type: 'success', title: words.connectFolder, message: fill(errors.pathAdded, { path }) });
        onClose();
        shelf.reload();
      },
      (message) => fill(errors.pathAddFailed, { message }),
    );
  async function disconnect(path?: string) {
    const message = path === undefined ? confirms.removeAllPaths : fill(confirms.removePath, { path });
    if (!(await showConfirmDialog({ message, confirmLabel: confirms.disconnect, tone: 'danger' }))) return;
    await busy(
      async () => {
        await shelf.changePaths(path === undefined ? api.removeAllBookVaultPaths() : api.removeBookVaultPath(path));
        shelf.reload();
        if (path === undefined) void showAlertDialog(errors.allPathsRemoved);
      },
      (reason) => fill(errors.pathRemoveFailed, { message: reason }),
    );
  }

  const folder = shown?.folder ?? '';
  return (
    <Dialog
      wide
      title={words.title}
      onClose={onClose}
      actions={
        <>
          <Button variant="secondary" onClick={onClose}>
            {t.table.cancel}
          </Button>
          <Button
            variant="primary"
            title={t.detailExtras.tooltips.connectPath}
            disabled={!folder || isBusy}
            onClick={() => connect(folder)}
          >
            {words.connectFolder}
          </Button>
        </>
      }
    >
      <div className="book-folders">
        <section>
          <h3>{words.connected}</h3>
          {!connected.length && <p className="hvi-hint">{words.noPaths}</p>}
          <ul>
            {connected.map((path) => (
              <li key={path} className="hv-line">
                <Folder size={16} aria-hidden />
                <span className="book-rows__text" title={path}>
                  <b>{lastSegment(path)}</b>
                  <small>{path}</small>
                </span>
                <IconButton
                  icon={Unplug}
                  name={fill(words.remove, { path })}
                  disabled={isBusy}
                  onClick={() => disconnect(path)}
                />
              </li>
            ))}
          </ul>
          {connected.length > 1 && (
            <Button variant="ghost" size="sm" className="hv-risk" disabled={isBusy} onClick={() => disconnect()}>
              {words.resetAll}
            </Button>
          )}
          <Fold title={words.guideTitle}>
            <ol>
              {words.guideSteps.map((step) => (
                <li key={step}>{step}</li>
              ))}
            </ol>
          </Fold>
        </section>
        <section aria-busy={isBusy}>
          <div className="hv-line">
            <Button variant="secondary" size="sm" data-autofocus disabled={isBusy} onClick={() => open('')}>
              <Monitor size={16} aria-hidden />
              {words.thisComputer}
            </Button>
            {folder && (
              <IconButton icon={ArrowUp} name={words.up} disabled={isBusy} onClick={() => open(folderAbove(folder))} />
            )}
            {isBusy && <span className="hvi-spinner" />}
          </div>
          {failure && (
            <p className="hvi-note hvi-note--bad" role="alert">
              {failure}
            </p>
          )}
          {shown && <p className="book-folders__here">{folder || words.selectDrive}</p>}
          {shown && !shown.places.length && (
            <p className="hvi-hint">
              {words.noSubfolders}. {words.connectHere}.
            </p>
          )}
          <ul className="book-folders__places kv-scroll">
            {shown?.places.map(({ name, path }) => (
              <li key={path}>
                <button type="button" title={path} disabled={isBusy} onClick={() => open(path)}>
                  {folder ? <Folder size={16} aria-hidden /> : <HardDrive size={16} aria-hidden />}
                  <span>
                    {name}
                    {/* On Windows the user's own folder is called by its drive too. */}
                    {!folder && <small>{path}</small>}
                  </span>
                </button>
              </li>
            ))}
          </ul>
        </section>
      </div>
    </Dialog>
  );
}
