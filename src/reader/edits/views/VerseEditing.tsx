import './VerseEditing.css';
import { Pencil, Space } from 'lucide-react';
import { createContext, type MouseEvent, type ReactNode, useCallback, useContext, useMemo, useState } from 'react';
import { verseEditTexts } from '../../../i18n';
import { fillTextPlaceholders, notify, pickTexts, useTexts } from '../../../platform';
import { Button } from '../../../platform/ui';
import type { ReadVersionOption, VersionPassage } from '../../../scripture';
import type { EditedPlace } from '../bibleEditRecord';
import { readVerseToEdit, type VerseToEdit } from '../bibleRawVerse';
import { editableVersionCode, shownVersePlace } from '../editTarget';
import { VerseEditDialog } from './VerseEditDialog';

interface VerseEditing {
  /** Verses open their editor when they are pressed. */
  isOn: boolean;
  toggle(): void;
  canEdit(version: string): boolean;
  edit(version: string, num: string): void;
}

const VerseEditingContext = createContext<VerseEditing | null>(null);

interface EditableVersesProps {
  reference: string;
  catalog: readonly ReadVersionOption[];
  children: ReactNode;
}

/** Lets the user correct the verses inside: by a right click, and by pressing them while editing is on. */
export function EditableVerses({ reference, catalog, children }: EditableVersesProps) {
  const [isOn, setIsOn] = useState(false);
  const [open, setOpen] = useState<{ place: EditedPlace; versionTitle: string; verse: VerseToEdit } | null>(null);

  const codeOf = useCallback(
    (version: string) => {
      const option = catalog.find(({ title }) => title === version);
      return option ? editableVersionCode(option) : null;
    },
    [catalog],
  );
  const edit = useCallback(
    async (version: string, num: string) => {
      const code = codeOf(version);
      const place = code && shownVersePlace(code, reference, num);
      if (!place) return;
      try {
        const verse = await readVerseToEdit(place);
        if (verse) setOpen({ place, versionTitle: version, verse });
        else notify({ type: 'error', message: pickTexts(verseEditTexts).unreadable });
      } catch (error) {
        console.error('Open spacing editor failed:', error);
        notify({ type: 'error', message: pickTexts(verseEditTexts).unreadable });
      }
    },
    [codeOf, reference],
  );
  const editing = useMemo(
    () => ({
      isOn,
      toggle: () => setIsOn((on) => !on),
      edit,
      canEdit: (version: string) => codeOf(version) !== null,
    }),
    [isOn, edit, codeOf],
  );

  function openFromMenu(event: MouseEvent) {
    const { target } = event;
    if (!(target instanceof Element)) return;
    const version = target.closest('[data-correction-scope]')?.getAttribute('data-correction-scope');
    const num = target.closest('[data-verse]')?.getAttribute('data-verse');
    if (!version || !num || !editing.canEdit(version)) return;
    event.preventDefault();
    void edit(version, num);
  }

  return (
    <VerseEditingContext value={editing}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: a short cut; the same is a button while editing is on. */}
      <div className="hv-editable" onContextMenu={openFromMenu}>
        {children}
      </div>
      {open && (
        <VerseEditDialog
          place={open.place}
          versionTitle={open.versionTitle}
          {...open.verse}
          onClose={() => setOpen(null)}
        />
      )}
    </VerseEditingContext>
  );
}

/** Whether pressing a verse of a translation opens its editor now. */
export function useOpensEditor(): (version: string) => boolean {
  const editing = useContext(VerseEditingContext);
  return (version) => Boolean(editing?.isOn && editing.canEdit(version));
}

/** Makes the verse around it a button. */
export function EditVerse({ version, num }: { version: string; num: string }) {
  const texts = useTexts(verseEditTexts);
  const editing = useContext(VerseEditingContext);
  return (
    <button
      type="button"
      className="hv-verse__edit"
      aria-label={fillTextPlaceholders(texts.editVerse, { num })}
      title={texts.verseHint}
      onClick={() => editing?.edit(version, num)}
    />
  );
}

/** Says that a verse isn't as the translation has it. */
export function EditMark({ userModified }: { userModified?: boolean }) {
  const texts = useTexts(verseEditTexts);
  const [Icon, name] = userModified ? [Pencil, texts.userModified] : [Space, texts.respaced];
  return (
    <span title={name}>
      <Icon className="hv-verse__edited" size={13} role="img" aria-label={name} />
    </span>
  );
}

/** Turns editing on and off; null when nothing that is shown can be edited. */
export function useEditSwitch(passages: readonly VersionPassage[]): VerseEditing | null {
  const editing = useContext(VerseEditingContext);
  return editing && passages.some(({ version }) => editing.canEdit(version)) ? editing : null;
}

/** Says, while editing is on, which lines answer to a press. */
export function EditingNote({ passages }: { passages: readonly VersionPassage[] }) {
  const texts = useTexts(verseEditTexts);
  const editing = useEditSwitch(passages);
  if (!editing?.isOn) return null;
  const versions = passages.flatMap(({ version }) => (editing.canEdit(version) ? [] : version)).join(', ');
  return (
    <p className="hvi-note hv-editing-note" role="status">
      <span>
        {texts.howTo} {versions && fillTextPlaceholders(texts.notEditable, { versions })}
      </span>
      <Button variant="ghost" size="sm" onClick={editing.toggle}>
        {texts.end}
      </Button>
    </p>
  );
}
