import { Save, Trash2 } from 'lucide-react';
import { useCallback, useEffect, useRef, useState } from 'react';
import { sermonStudyTexts } from '../../i18n';
import { formatLocalizedDate, notify, onAppEvent, useI18n, useTexts } from '../../platform';
import { Button, ChoiceSelect } from '../../platform/ui';
import { displayReference } from '../open/displayForm';
import { useOpenSermon, useSermonFields } from '../open/useOpenSermon';
import {
  deleteResearchNote,
  EMPTY_NOTE,
  loadResearchNotes,
  restoreResearchNote,
  saveResearchNote,
  setNoteDraft,
  useNoteDrafts,
} from './researchNotes';

type Loaded = Awaited<ReturnType<typeof loadResearchNotes>>;
type Failure = 'loadFailed' | 'saveFailed' | 'deleteFailed';

function Notes({ sermonId, title, reference }: { sermonId: string; title: string; reference: string }) {
  const t = useTexts(sermonStudyTexts).researchNotes;
  const { locale } = useI18n();
  const draft = useNoteDrafts((drafts) => drafts[sermonId]) ?? EMPTY_NOTE;
  const [loaded, setLoaded] = useState<Loaded | null>(null);
  const [failure, setFailure] = useState<Failure | null>(null);
  const [isSaving, setIsSaving] = useState(false);
  const newestLoad = useRef(0);

  const load = useCallback(async () => {
    const turn = ++newestLoad.current;
    try {
      const found = await loadResearchNotes(sermonId);
      if (turn !== newestLoad.current) return;
      setLoaded(found);
      setFailure((told) => (told === 'loadFailed' ? null : told));
    } catch (error) {
      console.warn('Sermon research notes load failed:', error);
      if (turn === newestLoad.current) setFailure('loadFailed');
    }
  }, [sermonId]);
  useEffect(() => {
    void load();
    return onAppEvent('halvenmoor-research-records-changed', () => void load());
  }, [load]);

  async function save() {
    setIsSaving(true);
    setFailure(null);
    try {
      await saveResearchNote({ sermonId, sermonTitle: title, bibleReference: reference, ...draft });
      // Unless the user has typed on meanwhile.
      if (useNoteDrafts.getState()[sermonId]?.text === draft.text) setNoteDraft(sermonId, EMPTY_NOTE);
      await load();
    } catch (error) {
      console.warn('Sermon research note save or read-back failed:', error);
      setFailure('saveFailed');
    }
    setIsSaving(false);
  }

  async function putBack(id: string) {
    await restoreResearchNote(id).catch(() => setFailure('saveFailed'));
    await load();
  }

  async function remove(id: string) {
    setFailure(null);
    try {
      await deleteResearchNote(id);
      await load();
      notify({ type: 'success', message: t.deleted, actionText: t.undo, onAction: () => void putBack(id) });
    } catch (error) {
      console.warn('Sermon research note delete failed:', error);
      setFailure('deleteFailed');
    }
  }

  const options = [
    { value: '', label: t.optional },
    ...(loaded?.entries ?? []).map(({ id, query }) => ({ value: id, label: query || t.untitledEntry })),
  ];
  return (
    <>
      <textarea
        className="hvi-input hv-notes__field"
        rows={4}
        aria-label={t.note}
        placeholder={t.placeholder}
        value={draft.text}
        onChange={({ target }) => setNoteDraft(sermonId, { text: target.value })}
      />
      <div className="hv-line hv-notes__tools">
        <ChoiceSelect
          unboxed
          label={t.link}
          caption={t.link}
          value={draft.sourceId}
          options={options}
          onChange={(sourceId) => setNoteDraft(sermonId, { sourceId })}
        />
        <Button
          variant="secondary"
          size="sm"
          className="hv-end"
          disabled={isSaving || !draft.text.trim()}
          onClick={save}
        >
          {isSaving ? <span className="hvi-spinner" /> : <Save size={14} aria-hidden />}
          {t.save}
        </Button>
      </div>
      {failure && (
        <p className="hvi-note hvi-note--bad" role="alert">
          {t[failure]}
        </p>
      )}
      <h3>
        {t.linked} {loaded?.notes.length}
      </h3>
      {loaded?.notes.map((note) => (
        <article key={note.id}>
          <h3>
            <cite>{note.source}</cite>
            <span className="hv-line">
              {formatLocalizedDate(note.createdAt, locale, '')}
              <Button
                variant="ghost"
                size="sm"
                icon
                aria-label={t.delete}
                title={t.delete}
                onClick={() => remove(note.id)}
              >
                <Trash2 size={14} aria-hidden />
              </Button>
            </span>
          </h3>
          <p>{note.text}</p>
        </article>
      ))}
      {!loaded && !failure && <span className="hvi-spinner" role="status" />}
      {loaded?.notes.length === 0 && <p className="hvi-hint">{t.none}</p>}
    </>
  );
}

/** The preacher's own notes beside the manuscript. */
export function SermonResearchNotes() {
  const t = useTexts(sermonStudyTexts).researchNotes;
  const { locale } = useI18n();
  const sermon = useSermonFields();
  const isStored = useOpenSermon(({ savedAt }) => savedAt !== '');
  if (!sermon || !isStored) return <p className="hvi-hint">{t.saveFirst}</p>;
  return (
    <Notes key={sermon.id} sermonId={sermon.id} title={sermon.title} reference={displayReference(sermon, locale)} />
  );
}
