/*
 * Lists the saved studies of one method and lets the user resume or delete them. useDrafts loads
 * the list for a passage, or for all passages when the passage is empty, and loads it again when a
 * study is saved or the user retries. Its state is either the list itself or one of the words
 * "loading" and "failed", so the code tests for an array before it uses the drafts. Resuming hands
 * the draft to the research window; deleting takes it out of the loaded list without a new
 * request.
 */
import { fieldsOf } from '../../platform';
import './methods.css';
import { Trash2 } from 'lucide-react';
import { useEffect, useState } from 'react';
import type { MethodResearchDraft } from '../../api';
import { bigIdeaTexts, methodStudyTexts, pericopeTexts } from '../../i18n';
import { formatDateTime, showAlertDialog, showConfirmDialog, textOf, useI18n, useTexts } from '../../platform';
import { Badge, Button, FailureNote } from '../../platform/ui';
import { openResearchWindow, useMethodResearch } from '../drafting/researchWindows';
import type { PreachingMethod } from '../open/methodResults';
import { BIG_IDEA_WIZARD_STEPS } from '../wizards/bigIdeaMethod';
import { PERICOPE_WIZARD_STEPS } from '../wizards/pericopeMethod';
import { deleteStudy, listStudies } from '../wizards/studyDrafts';
import { draftSummary } from './draftSummary';

/**
 * The order counts: a draft stores its step as an index into these lists.
 */
const STEPS: Readonly<Record<PreachingMethod, readonly string[]>> = {
  ostrel: BIG_IDEA_WIZARD_STEPS,
  pellisand: PERICOPE_WIZARD_STEPS,
};

function useDrafts(method: PreachingMethod, pericope: string) {
  // This number is not used in the request. It stands among the effect's dependencies, so that a
  // change to it loads the list again.
  const version = useMethodResearch(({ draftsVersion }) => draftsVersion[method]);
  const [attempt, setAttempt] = useState(0);
  const [drafts, setDrafts] = useState<MethodResearchDraft[] | 'loading' | 'failed'>('loading');
  // biome-ignore lint/correctness/useExhaustiveDependencies: a saved study and another try ask for the list anew
  useEffect(() => {
    // Each run of the effect has its own flag. If the passage changes from A to B while A is
    // loading, the cleanup clears A's flag, and a late answer for A cannot replace the list of B.
    let isWanted = true;
    listStudies(method, pericope).then(
      (list) => isWanted && setDrafts(list),
      (error) => {
        console.warn('[method drafts]', error);
        if (isWanted) setDrafts('failed');
      },
    );
    return () => {
      isWanted = false;
    };
  }, [method, pericope, version, attempt]);
  return { drafts, setDrafts, retry: () => setAttempt(attempt + 1) };
}

interface DraftListProps {
  method: PreachingMethod;
  /** Without one the list shows the studies of every passage. */
  currentPericope: string;
  hideEmpty?: boolean;
}

/** The saved studies of a method, to go on with or to delete. */
export function DraftList({ method, currentPericope, hideEmpty }: DraftListProps) {
  const { drafts: t, errors } = useTexts(methodStudyTexts);
  // Both texts are fetched and one is picked, because hooks must run in the same order whatever
  // the method is.
  const own = { ostrel: useTexts(bigIdeaTexts), pellisand: useTexts(pericopeTexts) }[method];
  const steps: Readonly<Record<string, string>> = own.wizard.steps;
  const { locale } = useI18n();
  const [showsAll, setShowsAll] = useState(false);
  // An empty passage asks for the studies of every passage, which is how the toggle widens the
  // list.
  const { drafts, setDrafts, retry } = useDrafts(method, showsAll ? '' : currentPericope.trim());
  // The id of the study being deleted, or empty. It disables that study's button and puts a
  // spinner in it.
  const [deleting, setDeleting] = useState('');

  async function remove({ id, pericope }: MethodResearchDraft) {
    const question = { title: textOf(pericope), message: t.deleteConfirm, confirmLabel: t.delete };
    if (!(await showConfirmDialog({ ...question, tone: 'danger' }))) return;
    setDeleting(id);
    try {
      await deleteStudy(method, id);
      // Works on the list as it is now, which may have been loaded anew while the deletion ran. A
      // list that is loading or has failed is left as it is.
      setDrafts((list) => (Array.isArray(list) ? list.filter((draft) => draft.id !== id) : list));
    } catch (error) {
      console.warn('[method drafts]', error);
      await showAlertDialog(errors.draftDeleteFailed);
    }
    // Reached after success and failure alike; after a failure the button stays blocked until the
    // alert is closed.
    setDeleting('');
  }

  function stepOf({ wizardState }: MethodResearchDraft): string {
    // Steps are stored from 0 and shown from 1: a stored 2 reads "3." with the name of the third
    // step. A missing or unreadable step counts as 0, and an index beyond the list takes the name
    // of "setup".
    const step = Number(fieldsOf(wizardState).step) || 0;
    const id = STEPS[method][step] ?? 'setup';
    return `${t.stepLabel}: ${step + 1}. ${steps[id] ?? id}`;
  }

  // Hides the section only for an empty list of the current passage. With all studies asked for it
  // stays, or the button that leads back would vanish with it.
  if (hideEmpty && !showsAll && Array.isArray(drafts) && !drafts.length) return null;
  return (
    <section className="hv-drafts">
      <header className="hv-line">
        <h3>{own.savedResearch}</h3>
        {currentPericope && (
          <button
            type="button"
            className="hv-pick hv-end"
            aria-pressed={showsAll}
            onClick={() => setShowsAll(!showsAll)}
          >
            {showsAll ? t.showCurrentPassage : t.showAll}
          </button>
        )}
      </header>
      {drafts === 'loading' && <span className="hvi-spinner" />}
      {drafts === 'failed' && <FailureNote message={errors.draftLoadFailed} onRetry={retry} />}
      {Array.isArray(drafts) && !drafts.length && <p className="hvi-hint">{own.noDrafts}</p>}
      {Array.isArray(drafts) && (
        <ul>
          {drafts.map((draft) => {
            const isApproved = draft.status === 'approved';
            const name = textOf(draft.pericope);
            return (
              <li key={draft.id}>
                <div>
                  <p className="hv-line">
                    <cite>{name}</cite>
                    <Badge
                      tone={isApproved ? 'ok' : undefined}
                      text={isApproved ? t.statusApproved : t.statusInProgress}
                    />
                  </p>
                  <p className="hv-drafts__summary">{draftSummary(method, draft)}</p>
                  <p className="hv-cap">
                    {stepOf(draft)} · {t.updatedAt}: {formatDateTime(draft.updatedAt, locale, textOf(draft.updatedAt))}
                  </p>
                </div>
                <Button variant="secondary" size="sm" onClick={() => openResearchWindow(method, draft)}>
                  {t.resume}
                </Button>
                <Button
                  variant="ghost"
                  size="sm"
                  icon
                  aria-label={`${t.delete}: ${name}`}
                  disabled={deleting === draft.id}
                  onClick={() => remove(draft)}
                >
                  {deleting === draft.id ? <span className="hvi-spinner" /> : <Trash2 size={15} aria-hidden />}
                </Button>
              </li>
            );
          })}
        </ul>
      )}
    </section>
  );
}
