import { useEffect } from 'react';
import { sermonTexts } from '../../i18n';
import { formatDateTime, inBackground, showConfirmDialog, useI18n, useTexts } from '../../platform';
import { Button, Fold } from '../../platform/ui';
import { type ConflictDraft, removeConflictDraft, rereadConflictDrafts, useConflictDrafts } from './conflictDrafts';
import { reopenConflictDraft } from './lifeCycle';
import { removeUnsavedCopy } from './unsavedCopies';

export function RecoveryList() {
  const t = useTexts(sermonTexts).conflict;
  const { locale } = useI18n();
  const { drafts } = useConflictDrafts();
  useEffect(() => {
    window.addEventListener('storage', rereadConflictDrafts);
    return () => window.removeEventListener('storage', rereadConflictDrafts);
  }, []);

  const nameOf = ({ title, savedAt }: ConflictDraft) => `${title || t.untitled} · ${formatDateTime(savedAt, locale)}`;
  async function remove(draft: ConflictDraft) {
    const { key } = draft;
    const question = { title: nameOf(draft), message: t.deleteDraft, confirmLabel: t.delete };
    if (!(await showConfirmDialog({ ...question, tone: 'danger' }))) return;
    removeConflictDraft(key);
    inBackground('conflict draft', () => removeUnsavedCopy(key));
  }

  if (!drafts.length) return null;
  return (
    <div className="hv-recovery">
      <Fold title={t.recoverable}>
        <ul>
          {drafts.map((draft) => (
            <li key={draft.key} className="hv-line">
              <Button variant="ghost" size="sm" onClick={() => reopenConflictDraft(draft)}>
                {nameOf(draft)}
              </Button>
              <Button variant="ghost" size="sm" className="hv-end hv-risk" onClick={() => remove(draft)}>
                {t.delete}
              </Button>
            </li>
          ))}
        </ul>
      </Fold>
    </div>
  );
}
