import { useState } from 'react';
import { bookTexts } from '../../../i18n';
import { fillTextPlaceholders as fill, notify, showAlertDialog, useTexts } from '../../../platform';
import { LAST_DAY } from '../../../platform/days';
import { Button } from '../../../platform/ui';
import type { BookShelf } from '../bookShelf';
import {
  type BookFields,
  failureOf,
  normalizeVaultPath,
  type SubjectOption,
  toDateInputValue,
  VAULT_PATH_EXAMPLE,
  type VaultBook,
} from '../vaultBook';

interface BookFieldsFormProps {
  shelf: BookShelf;
  book: VaultBook;
  subjects: readonly SubjectOption[];
  onChanged(isChanged: boolean): void;
  onDone(): void;
}

/** What the user knows of a book. */
export function BookFieldsForm({ shelf, book, subjects, onChanged, onDone }: BookFieldsFormProps) {
  const t = useTexts(bookTexts);
  const { detail, table, detailExtras } = t;
  const help = detailExtras.tooltips;
  // Only what was typed is sent: the rest may still be found while the book is read.
  const [typed, setTyped] = useState<BookFields>({});
  const fields = { ...book, ...typed };
  const [isSaving, setSaving] = useState(false);
  const path = normalizeVaultPath(book.file_path ?? '');
  const bind = (name: keyof BookFields) => ({
    className: 'hvi-input',
    value: fields[name] ?? '',
    onChange({ target }: { target: { value: string } }) {
      setTyped({ ...typed, [name]: target.value });
      onChanged(true);
    },
  });
  async function save() {
    setSaving(true);
    try {
      await shelf.update(book.id, typed);
      notify({ type: 'success', title: t.notify.metaUpdated, message: t.notify.metaUpdatedMessage });
      onChanged(false);
      onDone();
    } catch (error) {
      void showAlertDialog([t.notify.metaFailed, failureOf(error)].filter(Boolean).join('\n'));
    } finally {
      setSaving(false);
    }
  }
  const names = subjects.map(({ subject }) => subject);
  const choices = fields.subject && !names.includes(fields.subject) ? [fields.subject, ...names] : names;
  return (
    <form
      className="book-fields"
      onSubmit={(event) => {
        event.preventDefault();
        void save();
      }}
    >
      <label className="hvi-field book-fields__wide" title={help.title}>
        <span className="hvi-label">{table.title}</span>
        <input data-autofocus placeholder={detail.titlePlaceholder} {...bind('title')} />
      </label>
      <label className="hvi-field" title={help.author}>
        <span className="hvi-label">{table.author}</span>
        <input placeholder={detail.authorPlaceholder} {...bind('author')} />
      </label>
      <label className="hvi-field" title={help.publisher}>
        <span className="hvi-label">{table.publisher}</span>
        <input placeholder={detail.publisherPlaceholder} {...bind('publisher')} />
      </label>
      <label className="hvi-field" title={help.date}>
        <span className="hvi-label">{t.publishedDate}</span>
        <input type="date" max={LAST_DAY} {...bind('published_date')} value={toDateInputValue(fields.published_date)} />
      </label>
      <label className="hvi-field" title={help.category}>
        <span className="hvi-label">{table.category}</span>
        <select {...bind('subject')}>
          <option value="">{detail.categorySelect}</option>
          {choices.map((name) => (
            <option key={name}>{name}</option>
          ))}
        </select>
      </label>
      <label className="hvi-field book-fields__wide" title={help.notes}>
        <span className="hvi-label">{table.other}</span>
        <textarea rows={2} placeholder={detail.notesPlaceholder} {...bind('notes')} />
      </label>
      <p className="hvi-hint book-fields__wide" title={path || help.path}>
        {path || fill(detailExtras.pathNotFound, { example: VAULT_PATH_EXAMPLE })}
      </p>
      <div className="hv-line book-fields__wide">
        <Button variant="primary" size="sm" disabled={isSaving} type="submit">
          {table.save}
        </Button>
        <Button
          variant="secondary"
          size="sm"
          onClick={() => {
            onChanged(false);
            onDone();
          }}
        >
          {table.cancel}
        </Button>
      </div>
    </form>
  );
}
