import { Plus } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { useStore } from 'zustand';
import { api } from '../../api';
import { bookTexts } from '../../i18n';
import { fillTextPlaceholders as fill, notify, pickTexts, useTexts } from '../../platform';
import { Button, Dialog } from '../../platform/ui';
import { type BookShelf, tellFailure } from './bookShelf';

export async function registerBook(shelf: BookShelf, file: File, subject: string): Promise<void> {
  const { notify: t, table } = pickTexts(bookTexts);
  try {
    await api.uploadBookFile(file, subject || table.otherCategory);
    notify({ type: 'success', title: t.registerStart, message: fill(t.registerStartMessage, { name: file.name }) });
    shelf.reload();
  } catch (error) {
    tellFailure(t.registerFailed, error);
  }
}

interface CategoryPickerProps {
  shelf: BookShelf;
  file: File;
  onChoose(subject: string): void;
  onClose(): void;
}

/** Asks for the category of a book before it is sent. */
export function CategoryPicker({ shelf, file, onChoose, onClose }: CategoryPickerProps) {
  const t = useTexts(bookTexts);
  const { categoryPicker: words, table } = t;
  const subjects = useStore(shelf.state, (state) => state.subjects);
  const [added, setAdded] = useState('');
  function choose(event: FormEvent) {
    event.preventDefault();
    if (added.trim()) onChoose(added.trim());
  }
  const names = subjects.some(({ subject }) => subject === table.otherCategory)
    ? subjects
    : [...subjects, { subject: table.otherCategory, count: 0 }];
  return (
    <Dialog title={words.title} onClose={onClose}>
      <p className="hvi-hint">{fill(words.subtitle, { name: file.name, action: t.registerBook })}</p>
      <div className="book-categories">
        {names.map(({ subject, count }) => (
          <Button key={subject} variant="secondary" onClick={() => onChoose(subject)}>
            {subject}
            {count > 0 && <span className="hv-cap">{fill(words.registered, { count })}</span>}
          </Button>
        ))}
      </div>
      <form className="hv-line" onSubmit={choose}>
        <input
          className="hvi-input"
          aria-label={words.addPrompt}
          placeholder={words.addNew}
          value={added}
          onChange={({ target }) => setAdded(target.value)}
        />
        <Button variant="secondary" type="submit" disabled={!added.trim()}>
          <Plus size={16} aria-hidden />
          {words.addNew}
        </Button>
      </form>
    </Dialog>
  );
}
