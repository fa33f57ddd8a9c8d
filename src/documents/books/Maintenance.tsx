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
  useTexts,
} from '../../platform';
import { Button, Dialog } from '../../platform/ui';
import type { BookShelf } from './bookShelf';
import { readBookAgain } from './detail/BookDetail';
import { bookTitle, failureOf } from './vaultBook';

interface MaintenanceProps {
  shelf: BookShelf;
  onClose(): void;
}

/** Says at length what is going to happen; its button asks the short question. */
export function VaultWorkDialog({ shelf, kind, onClose }: MaintenanceProps & { kind: 'sync' | 'clear' }) {
  const t = useTexts(bookTexts);
  const [isBusy, setBusy] = useState(false);
  const [failure, setFailure] = useState('');
  const work = {
    sync: {
      ...t.sync,
      heading: t.sync.whatItDoes,
      lines: t.sync.steps,
      button: t.sync.start,
      question: { title: t.resyncConfirm.title, message: t.resyncConfirm.desc, confirmLabel: t.resyncConfirm.start },
      run: () => api.syncBooks(),
      done: { type: 'info', title: t.notify.syncStart, message: t.notify.syncStartMessage },
      failed: t.errors.syncFailed,
    },
    clear: {
      ...t.clear,
      heading: t.clear.whatItDeletes,
      lines: t.clear.items,
      button: t.clear.execute,
      question: {
        title: t.clearConfirm.title,
        message: t.clearConfirm.desc,
        confirmLabel: t.clearConfirm.execute,
        tone: 'danger',
      },
      run: () => api.clearVault(),
      done: { type: 'warning', title: t.notify.clearDone, message: t.notify.clearDoneMessage },
      failed: t.errors.clearFailed,
    },
  } as const;
  const { title, warning, heading, lines, button, question, run, done, failed } = work[kind];
  async function start() {
    if (!(await showConfirmDialog(question))) return;
    setBusy(true);
    setFailure('');
    try {
      const { data } = await run();
      const isNothingNew = isPlainObject(data) && data.added === 0;
      notify(isNothingNew ? { ...done, message: t.notify.syncNothingNew } : done);
      shelf.reload();
      onClose();
    } catch (error) {
      setFailure(fill(failed, { message: failureOf(error) || t.errors.unknown }));
      setBusy(false);
    }
  }
  return (
    <Dialog
      title={title}
      onClose={onClose}
      actions={
        <>
          <Button variant="secondary" onClick={onClose}>
            {t.table.cancel}
          </Button>
          <Button variant={kind === 'clear' ? 'danger' : 'primary'} disabled={isBusy} onClick={start}>
            {isBusy && <span className="hvi-spinner" />}
            {button}
          </Button>
        </>
      }
    >
      <div className="book-work">
        <b>{heading}</b>
        <ul>
          {lines.map((line) => (
            <li key={line}>{line}</li>
          ))}
        </ul>
        {kind === 'clear' && <p>{t.clear.pdfKept}</p>}
        <p className="hvi-note hvi-note--warn">{warning}</p>
        {failure && (
          <p className="hvi-note hvi-note--bad" role="alert">
            {failure}
          </p>
        )}
      </div>
    </Dialog>
  );
}

/** The books that could not be read, each with its reason. */
export function FailedBooks({ shelf, onClose }: MaintenanceProps) {
  const t = useTexts(bookTexts);
  const { failed, confirms, errors } = t;
  const books = useStore(shelf.state, ({ failedBooks }) => failedBooks);
  async function retryAll() {
    const message = fill(confirms.retryFailed, { count: books.length });
    if (!(await showConfirmDialog({ message, confirmLabel: confirms.readAgain }))) return;
    try {
      for (const { id } of books) await api.retryAnalysis(String(id));
      void showAlertDialog(confirms.retryAllSuccess);
    } catch (error) {
      void showAlertDialog(fill(errors.analyzeRequest, { message: failureOf(error) || errors.unknown }));
    }
    shelf.reload();
  }
  return (
    <Dialog
      title={failed.title}
      onClose={onClose}
      actions={
        books.length > 0 && (
          <Button variant="secondary" onClick={retryAll}>
            {failed.retryAll}
          </Button>
        )
      }
    >
      {!books.length && <p className="hvi-hint">{failed.empty}</p>}
      <ul className="book-rows">
        {books.map((book) => (
          <li key={book.id} className="hv-line">
            <span className="book-rows__text">
              <b>{bookTitle(book)}</b>
              <small>{book.analysis_error || errors.unknown}</small>
            </span>
            <Button variant="ghost" size="sm" onClick={() => readBookAgain(shelf, book.id, t)}>
              {failed.retry}
            </Button>
          </li>
        ))}
      </ul>
    </Dialog>
  );
}
