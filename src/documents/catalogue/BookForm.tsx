/*
 * Lets the user edit the stored details of one book: they are loaded by id, held as a local draft
 * and written back only on saving. A successful save calls onClose, while a failed load or save is
 * shown below the fields.
 */
import './catalogue.css';
import { type Ref, useEffect, useImperativeHandle, useState } from 'react';
import { importListTexts } from '../../i18n';
import { errorMessage, useTexts, useUnsavedInput } from '../../platform';
import { Button } from '../../platform/ui';
import { CatalogueForm } from './CatalogueForm';
import type { BookFormFields as Form } from './catalogue';
import { Outcome } from './controls';
import { loadBookForm, saveBookForm } from './storedBook';

interface BookFormProps {
  id: string;
  onClose(): void;
  /** Asks before the form goes with what was typed. */
  mayLeave?: Ref<() => Promise<boolean>>;
}

/** What is known of a book of the library. */
export function BookForm({ id, onClose, mayLeave }: BookFormProps) {
  const t = useTexts(importListTexts);
  const [form, setForm] = useState<Form | null>(null);
  const [error, setError] = useState('');
  const [isSaving, setSaving] = useState(false);
  const [isChanged, setChanged] = useState(false);
  const mayDiscardInput = useUnsavedInput(isChanged);
  // Hands the parent the same question that guards unsaved input here, so it can ask before it
  // removes the form.
  useImperativeHandle(mayLeave, () => mayDiscardInput);
  useEffect(() => {
    loadBookForm(id).then(setForm, (failure) => setError(errorMessage(failure)));
  }, [id]);

  function change(fields: Partial<Form>) {
    // Before the load is done there is no draft to merge into, so null stays null.
    setForm((last) => last && { ...last, ...fields });
    // Nothing is compared with the stored values, so typing the old text back still counts as a
    // change.
    setChanged(true);
  }
  async function save(typed: Form) {
    setSaving(true);
    setError('');
    try {
      await saveBookForm(id, typed);
      onClose();
    } catch (failure) {
      // The draft is left as it is, so the user can try again without retyping.
      setError(errorMessage(failure));
    }
    setSaving(false);
  }

  return (
    <div className="hv-pdf-import">
      {form && <CatalogueForm form={form} showsProblems onChange={change} />}
      <Outcome error={error} />
      <div className="hv-pdf-import__bar">
        <Button
          variant="secondary"
          disabled={isSaving || !form?.title.trim() || !form.categories.length}
          onClick={() => form && save(form)}
        >
          {t.save}
        </Button>
        <Button variant="ghost" disabled={isSaving} onClick={onClose}>
          {t.cancel}
        </Button>
      </div>
    </div>
  );
}
