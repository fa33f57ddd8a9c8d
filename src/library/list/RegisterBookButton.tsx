/*
 * Lets the user pick a PDF, name its subject in a dialog and send it off. The chosen `file` is
 * also what keeps the dialog open: picking sets it, closing or sending clears it. The upload then
 * runs without the dialog while the button is disabled and spins, and its outcome is told by the
 * uploading function, not by the button.
 */
import { type FormEvent, useState } from 'react';
import { api } from '../../api';
import { libraryTexts } from '../../i18n';
import {
  errorMessage,
  fillTextPlaceholders,
  notify,
  pickLocalFiles,
  pickTexts,
  showAlertDialog,
  useTexts,
} from '../../platform';
import { Button, Dialog } from '../../platform/ui';

/**
 * A failure is caught and told here. The alert is awaited, so the button stays busy until that
 * promise settles.
 */
async function uploadBookFromLibrary(file: File, subject: string): Promise<void> {
  const t = pickTexts(libraryTexts).books;
  try {
    // A subject of nothing but spaces trims to '' and becomes `otherCategory`.
    await api.uploadBookFile(file, subject.trim() || t.otherCategory);
    notify({
      type: 'success',
      title: t.registerStart,
      message: fillTextPlaceholders(t.registerStartMessage, { name: file.name }),
    });
    await api.syncBooks();
  } catch (error) {
    await showAlertDialog(fillTextPlaceholders(t.registerFailed, { message: errorMessage(error) }));
  }
}

/** Hands a PDF to the backend's book vault, under a subject. */
export function RegisterBookButton() {
  const t = useTexts(libraryTexts).books;
  const [file, setFile] = useState<File>();
  const [subject, setSubject] = useState(t.otherCategory);
  const [isBusy, setIsBusy] = useState(false);
  async function upload(event: FormEvent) {
    // Enter in the field submits the form, which without this would load the page anew.
    event.preventDefault();
    if (!file) return;
    // This closes the dialog. The `file` of this closure still holds the picked one for the upload
    // below.
    setFile(undefined);
    setIsBusy(true);
    await uploadBookFromLibrary(file, subject);
    setIsBusy(false);
  }
  return (
    <>
      <Button
        variant="ghost"
        size="sm"
        disabled={isBusy}
        onClick={async () => setFile((await pickLocalFiles('.pdf'))[0])}
      >
        {isBusy && <span className="hvi-spinner" />}
        {t.register}
      </Button>
      {file && (
        <Dialog
          title={file.name}
          onClose={() => setFile(undefined)}
          actions={<Button onClick={upload}>{t.register}</Button>}
        >
          <form onSubmit={upload}>
            <label className="hvi-field">
              <span className="hvi-label">{t.category}</span>
              <input
                data-autofocus
                className="hvi-input"
                value={subject}
                onChange={(event) => setSubject(event.target.value)}
              />
            </label>
          </form>
        </Dialog>
      )}
    </>
  );
}
