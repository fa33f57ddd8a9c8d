/*
 * The screen of the idea bank: a writing sheet for the open note beside or instead of the library.
 * It holds little state itself; the open note and its messages live in the store behind
 * `useOpenNote`, which the two halves share. While the screen is active its notes are looked
 * after: unsaved ones are recovered on arrival, and the open one is put away on leaving. On a
 * narrow screen the way to the library goes through putting the note away first.
 */
import './ideas.css';
import { Library, Plus } from 'lucide-react';
import { useEffect, useState } from 'react';
import { ideaBankTexts } from '../../i18n';
import { isModernUi, useMinWidthMedia, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { registerBeforeExitHook, type ScreenProps, useScreenGuideAction, useScreenGuideContext } from '../../shell';
import { ScreenHead } from '../../shell/ui';
import { IdeaLibrary } from './IdeaLibrary';
import { pausePlayers } from './NoteMedia';
import {
  changeNotes,
  followStoredNote,
  openNote,
  putNoteAway,
  saveNote,
  saveNoteForExit,
  saveNoteInPauses,
  useOpenNote,
} from './openNote';
import { SavedFolder } from './SavedFolder';
import { migrateIdeaBankMedia } from './store/sermonIdeaBankService';
import { recoverUnsavedNotes } from './unsavedNote';
import { WritingSheet } from './WritingSheet';

export default function SermonIdeaBank({ active }: ScreenProps) {
  const t = useTexts(ideaBankTexts);
  // Both halves side by side need the width and the modern interface. `view` is kept even then, so
  // it applies at once when the window gets narrow.
  const isSplit = useMinWidthMedia(768) && isModernUi();
  const [view, setView] = useState<'write' | 'library'>('write');
  const [showsFolder, setShowsFolder] = useState(false);
  const unsaved = useOpenNote((state) => state.unsaved);
  const notice = useOpenNote((state) => state.notice);
  // A problem takes the place of a notice in the same paragraph and is announced as an alert.
  // `unsaved` has a paragraph to itself, so neither can hide it.
  const problem = useOpenNote((state) => state.problem);

  // This effect and the next two last as long as the screen is mounted, active or not; what the
  // functions return is React's cleanup.
  useEffect(saveNoteInPauses, []);
  useEffect(followStoredNote, []);
  useEffect(() => registerBeforeExitHook(saveNoteForExit, saveNote), []);
  // Runs on every change of `active`, not just on mounting, since a mounted screen can be
  // inactive. The cleanup covers both switching away and unmounting.
  useEffect(() => {
    if (!active) return;
    void changeNotes(async () => {
      // The recovery has to end before the migration begins; if it fails, the migration isn't
      // started this time.
      await recoverUnsavedNotes();
      await migrateIdeaBankMedia();
    });
    // No camera or microphone runs on behind another screen.
    return () => {
      pausePlayers();
      void putNoteAway();
    };
  }, [active]);

  // With an id it opens that note, without one it starts a new one.
  async function open(id?: string) {
    await openNote(id);
    // Also when it failed: the note that couldn't be saved is still there.
    setView('write');
    // A new note is ready for its title. The frame in between lets the render after `setView`
    // reach the page before the title is focused; an existing note leaves the focus alone.
    if (!id) requestAnimationFrame(() => document.querySelector<HTMLElement>('.hv-idea-title')?.focus());
  }
  // Stays with the sheet when the note couldn't be put away, so the user keeps the text in view.
  const showLibrary = async () => (await putNoteAway()) && setView('library');
  useScreenGuideContext('sermon-idea-bank', { view });
  // The guide's 'write' does the same as the button for a new note; any other action leads to the
  // library.
  useScreenGuideAction('sermon-idea-bank', (action) => void (action === 'write' ? open() : showLibrary()));
  const onSavedFolder = () => setShowsFolder(true);

  const tools = (
    <>
      {!isSplit && view === 'write' && (
        <Button variant="secondary" size="sm" onClick={showLibrary}>
          <Library size={14} aria-hidden />
          {t.library}
        </Button>
      )}
      <Button variant="secondary" size="sm" onClick={() => open()}>
        <Plus size={14} aria-hidden />
        {t.newNote}
      </Button>
    </>
  );
  return (
    <div className="hv-ideas">
      <ScreenHead screenId="sermon-idea-bank" description={t.description} hideTasks tools={isSplit && tools} />
      {!isSplit && <div className="hv-line justify-end">{tools}</div>}
      {unsaved && (
        <p className="hvi-note hvi-note--bad" role="alert">
          {unsaved}
        </p>
      )}
      {(problem || notice) && (
        <p className={problem ? 'hvi-note hvi-note--bad' : 'hvi-note'} role={problem ? 'alert' : 'status'}>
          {problem || notice}
        </p>
      )}
      <div className="hv-ideas__halves" data-shows={isSplit ? 'both' : view}>
        <WritingSheet onSavedFolder={onSavedFolder} />
        <IdeaLibrary onOpen={open} onSavedFolder={onSavedFolder} />
      </div>
      {showsFolder && <SavedFolder onClose={() => setShowsFolder(false)} />}
    </div>
  );
}
