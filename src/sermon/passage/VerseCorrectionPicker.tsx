import { type ComponentProps, useState } from 'react';
import { sermonPassageTexts } from '../../i18n';
import { collapseSpaces, truncateWithEllipsis, useI18n, useTexts } from '../../platform';
import { Dialog } from '../../platform/ui';
import { readVerseToEdit, sermonWritingBibleInUse, UNEDITABLE_BUNDLED_VERSION_CODES } from '../../reader';
import { VerseEditDialog } from '../../reader/ui';
import { pickablePassage } from '../open/displayForm';
import type { LabelledVerse } from './verseRefresh';

type Editing = Omit<ComponentProps<typeof VerseEditDialog>, 'onClose'>;

interface VerseCorrectionPickerProps {
  verses: readonly LabelledVerse[];
  onSaved(): void;
  onClose(): void;
}

export function VerseCorrectionPicker({ verses, onSaved, onClose }: VerseCorrectionPickerProps) {
  const t = useTexts(sermonPassageTexts);
  const { locale } = useI18n();
  const [opening, setOpening] = useState('');
  const [message, setMessage] = useState('');
  const [editing, setEditing] = useState<Editing | null>(null);

  /** Or why it can't be edited. */
  async function prepare(ref: string): Promise<Editing | string> {
    const passage = pickablePassage(ref);
    if (!passage) return t.unreadableRef;
    const bible = await sermonWritingBibleInUse(locale);
    if (!bible) return t.noWritingBible;
    const versionCode = bible.code;
    if (!versionCode || [...UNEDITABLE_BUNDLED_VERSION_CODES].some((code) => code === versionCode))
      return t.notEditable;
    const place = { versionCode, book: passage.book, chapter: passage.chapter, verse: passage.startVerse };
    const verse = await readVerseToEdit(place);
    return verse ? { ...verse, place, versionTitle: bible.title } : t.unreadableVerse;
  }

  async function choose(ref: string) {
    setOpening(ref);
    const result = await prepare(ref).catch((error) => {
      console.warn('Open verse edit from manuscript failed:', error);
      return t.openFailed;
    });
    setOpening('');
    setMessage(typeof result === 'string' ? result : '');
    if (typeof result !== 'string') setEditing(result);
  }

  if (editing) return <VerseEditDialog {...editing} onSaved={onSaved} onClose={() => setEditing(null)} />;
  return (
    <Dialog title={t.editVerse} onClose={onClose}>
      <p>{verses.length ? t.pickVerse : t.noVerses}</p>
      {message && (
        <p className="hvi-note hvi-note--warn" role="status">
          {message}
        </p>
      )}
      <div className="hvi-list">
        {verses.map(({ ref, text }) => (
          <button key={ref} type="button" className="hvi-row" disabled={opening !== ''} onClick={() => choose(ref)}>
            <b>{ref}</b> {truncateWithEllipsis(collapseSpaces(text), 21)}
            {opening === ref && <span className="hvi-spinner" />}
          </button>
        ))}
      </div>
    </Dialog>
  );
}
