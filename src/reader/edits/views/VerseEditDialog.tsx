/*
 * Corrects a single verse, in its spacing alone or in its letters. With each drawing
 * `decideVerseEditAction` judges the typed text, and its answer opens or blocks Save and picks the
 * kind of record. `stored` holds the text that counts as saved, against which typing is measured.
 * Save and restore both write through `store`, which shows a refusal or failure in the dialog and
 * gives true only when the change was taken; closing or resetting waits for that.
 */
import './VerseEditDialog.css';
import { useState } from 'react';
import { verseEditTexts } from '../../../i18n';
import {
  fillTextPlaceholders,
  inBackground,
  notify,
  pickTexts,
  showConfirmDialog,
  storedValue,
  useI18n,
  useTexts,
  useUnsavedInput,
} from '../../../platform';
import { Button, Dialog } from '../../../platform/ui';
import { MAX_TEXT_EDIT_LEN } from '../../../scripture';
import type { EditedPlace, LetterEdit, SpacingEdit } from '../bibleEditRecord';
import type { VerseToEdit } from '../bibleRawVerse';
import { changeVersionSettings, loadOverrides, saveVerseEdit } from '../bibleTextOverrideStore';
import {
  decideVerseEditAction,
  type EditMode,
  letterEdit,
  markAddedSpaces,
  markChangedSpan,
  spacingEdit,
} from '../verseEditAction';
import { VerseName } from './VerseName';

/** The user has read what it means to change the letters of a translation. */
const knowsTextMode = storedValue({
  key: 'halvenmoor.bibleTextEdit.ack.v3',
  // Anything but '1' counts as not yet agreed, and the question is asked again.
  read: (text) => text === '1',
  write: (knows: boolean) => (knows ? '1' : ''),
  fallback: false,
});

interface VerseEditDialogProps extends VerseToEdit {
  place: EditedPlace;
  versionTitle?: string;
  onClose(): void;
  /** The verse has another text now. Screens that show passages hear of it by `subscribeOverrides`. */
  onSaved?(): void;
}

/** An edit that nobody sees would seem lost. */
async function tellIfHidden({ versionCode, book, chapter }: EditedPlace): Promise<void> {
  const { settings } = await loadOverrides(versionCode, { book, chapter });
  // A missing `useIn.reader` counts as on; only an explicit false hides the edits there. Without
  // stored settings there is no notice.
  if (!settings || (settings.enabled && settings.useIn.reader !== false)) return;
  // This runs outside a component, where the hook `useTexts` can't be called.
  const texts = pickTexts(verseEditTexts);
  notify({
    type: 'info',
    message: texts.savedHidden,
    actionText: texts.showEdits,
    // Sets both switches, since either of them may be what hides the edit.
    onAction: () =>
      inBackground('show edits', () => changeVersionSettings(versionCode, { enabled: true, useIn: { reader: true } })),
  });
}

/** Corrects one verse for this user. Mount it to open it: it starts with the texts it is given then. */
export function VerseEditDialog({ place, versionTitle, onClose, onSaved, ...verse }: VerseEditDialogProps) {
  const texts = useTexts(verseEditTexts);
  const { t } = useI18n();
  const { originalText } = verse;
  const [mode, setMode] = useState<EditMode>(verse.initialMode);
  // Opening in text mode is taken as the sign of a letter edit, even when `currentText` equals the
  // original because the edit no longer fits the verse. The questions in `save` and `restore`
  // depend on it.
  const [stored, setStored] = useState({ text: verse.currentText, isLetterEdit: verse.initialMode === 'text' });
  const [edited, setEdited] = useState(stored.text);
  const [isBusy, setIsBusy] = useState(false);
  const [error, setError] = useState('');
  const mayDiscardInput = useUnsavedInput(edited !== stored.text);

  const action = decideVerseEditAction(originalText, edited, mode);
  // Spacing mode marks the spaces that were added, text mode the span that differs from the
  // original.
  const pieces = (mode === 'text' ? markChangedSpan : markAddedSpaces)(originalText, edited);

  function type(text: string) {
    setEdited(text);
    setError('');
  }

  async function switchMode(next: EditMode) {
    setError('');
    // Asked only on the way into text mode and until the user has agreed once. Declining leaves
    // the mode as it is; the typed text stays in either case.
    if (next === 'text' && !knowsTextMode.get()) {
      if (!(await showConfirmDialog({ message: texts.askTextMode, tone: 'danger', confirmLabel: texts.text.button })))
        return;
      knowsTextMode.set(true);
    }
    setMode(next);
  }

  /** Gives false when nothing was stored; the dialog then says why. */
  async function store(next: SpacingEdit | LetterEdit | null): Promise<boolean> {
    setIsBusy(true);
    setError('');
    try {
      const result = await saveVerseEdit(place, originalText, next);
      // A refusal comes back as a result with a reason, not as an exception. `onSaved` is called
      // only for a change that was taken.
      if (!result.ok) setError(texts.refused[result.reason]);
      else onSaved?.();
      return result.ok;
    } catch (failure) {
      console.error('Bible verse edit save failed:', failure);
      setError(texts.failed);
      return false;
    } finally {
      setIsBusy(false);
    }
  }

  const confirmRestore = () =>
    showConfirmDialog({ message: texts.askRestore, tone: 'danger', confirmLabel: texts.restore });
  const confirmReplace = () =>
    showConfirmDialog({ message: texts.askReplace, tone: 'danger', confirmLabel: t.common.save });

  async function save() {
    // Untouched text changes nothing: an edit that an update of the translation has hidden must not go with it.
    if (edited === stored.text) return onClose();
    if (action.kind === 'blocked') return;
    // The user who reworks a letter edit sees it go; one that the dialog doesn't show mustn't go unasked.
    const isReworked = action.kind === 'save-text' && stored.text !== originalText;
    // `restore` as the action means that saving this text takes the edit away, so the question
    // speaks of restoring and not of replacing.
    const confirm = action.kind === 'restore' ? confirmRestore : confirmReplace;
    // With the original A and a letter edit B on screen, saving C goes through unasked. If the
    // edit is hidden and A is on screen, saving C asks first. Changing B into a mere spacing edit
    // asks too, since the letters would be lost.
    if (stored.isLetterEdit && !isReworked && !(await confirm())) return;
    // What is left for `null` is the restore action: the stored edit is removed and none takes its
    // place.
    const next =
      action.kind === 'save-spacing'
        ? spacingEdit(place, originalText, action.patch)
        : action.kind === 'save-text'
          ? letterEdit(place, originalText, action.text)
          : null;
    // After a refusal or failure the dialog stays open with the typed text, so the user can
    // correct it or try again.
    if (!(await store(next))) return;
    onClose();
    // Runs after closing and in the background, so the dialog doesn't wait for the settings to be
    // read. Nothing can be hidden when the edit was removed.
    if (next) inBackground('hidden edit', () => tellIfHidden(place));
  }

  async function restore() {
    // A spacing edit in spacing mode goes back without a question; a letter edit, or any text in
    // text mode, is given up only after one.
    if ((stored.isLetterEdit || mode === 'text') && !(await confirmRestore())) return;
    if (!(await store(null))) return;
    // The dialog stays open, so both texts go back to the original. Otherwise the old input would
    // still count as unsaved, and the next save would ask about a letter edit that is gone.
    setStored({ text: originalText, isLetterEdit: false });
    setEdited(originalText);
  }

  async function leave() {
    // The dialog's own closing and the Close button come through here; `save` calls `onClose`
    // directly, as its text is stored or untouched.
    if (await mayDiscardInput()) onClose();
  }

  // `mode` is also the key to the texts for title, button, input and preview, so another mode
  // would need all four.
  return (
    <Dialog
      wide
      title={texts[mode].title}
      onClose={leave}
      actions={
        <>
          <Button variant="ghost" className="hv-verse-edit__restore" disabled={isBusy} onClick={restore}>
            {texts.restore}
          </Button>
          <Button variant="secondary" onClick={leave}>
            {t.common.close}
          </Button>
          <Button disabled={isBusy || action.kind === 'blocked'} onClick={save}>
            {isBusy && <span className="hvi-spinner" />}
            {t.common.save}
          </Button>
        </>
      }
    >
      <div className="hv-verse-edit" data-baptism-preserve="true">
        <p className="hvi-hint">
          {versionTitle && `${versionTitle} · `}
          <VerseName place={place} />
        </p>
        <div className="hv-verse-edit__modes" role="group" aria-label={texts.mode}>
          {(['spacing', 'text'] as const).map((each) => (
            <Button
              key={each}
              variant="ghost"
              size="sm"
              aria-pressed={mode === each}
              disabled={isBusy}
              onClick={() => mode !== each && switchMode(each)}
            >
              {texts[each].button}
            </Button>
          ))}
        </div>
        {mode === 'text' && <p className="hvi-hint">{texts.onlyHere}</p>}
        <section className="hvi-field">
          <h3 className="hvi-label">{texts.original}</h3>
          <p className="hv-verse-edit__text">{originalText}</p>
        </section>
        <label className="hvi-field">
          <span className="hvi-label">{texts[mode].edited}</span>
          <textarea
            id="bible-verse-spacing-input"
            className="hvi-input hv-verse-edit__input"
            spellCheck={false}
            data-autofocus
            value={edited}
            onChange={(event) => type(event.target.value)}
          />
        </label>
        <section className="hvi-field">
          <h3 className="hvi-label">{texts[mode].preview}</h3>
          <p className="hv-verse-edit__text">
            {pieces.map(({ text, marked }, index) => (marked ? <mark key={index}>{text}</mark> : text))}
          </p>
        </section>
        {action.kind === 'blocked' && (
          <p className="hvi-error" role="status">
            {fillTextPlaceholders(texts.blocked[action.reason], { most: MAX_TEXT_EDIT_LEN })}
          </p>
        )}
        {error && (
          <p className="hvi-error" role="alert">
            {error}
          </p>
        )}
      </div>
    </Dialog>
  );
}
