import { useState } from 'react';
import type { SermonRecord } from '../../api';
import { sermonTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { contentAsText } from '../text';
import { saveConflictedAsNewSermon } from './lifeCycle';
import { presentSermon } from './openSermon';
import { findSermon } from './saveQueue';
import { useOpenSermon } from './useOpenSermon';

/** Shown while the open sermon is in conflict with its stored row. */
export function ConflictBanner() {
  const t = useTexts(sermonTexts).conflict;
  const isCopyFailed = useOpenSermon(({ isRecoveryCopyFailed }) => isRecoveryCopyFailed);
  const [sides, setSides] = useState<{ name: string; record?: SermonRecord }[]>([]);
  const [isSaving, setIsSaving] = useState(false);

  async function compare() {
    const draft = presentSermon();
    if (!draft) return;
    const stored = await findSermon('management', draft.id).catch((error) =>
      console.warn('Could not load saved sermon for comparison:', error),
    );
    setSides([
      { name: t.draft, record: draft },
      { name: t.stored, record: stored?.data },
    ]);
  }

  async function saveAsNew() {
    setIsSaving(true);
    await saveConflictedAsNewSermon();
    setIsSaving(false);
  }

  return (
    <section className="hvi-note hvi-note--warn hv-conflict">
      <p role="status">{t.banner}</p>
      {isCopyFailed && <p role="alert">{t.copyFailed}</p>}
      <div className="hv-line">
        <Button variant="secondary" size="sm" onClick={compare}>
          {t.compare}
        </Button>
        <Button variant="secondary" size="sm" disabled={isSaving} onClick={saveAsNew}>
          {t.saveAsNew}
        </Button>
      </div>
      {sides.length > 0 && (
        <div className="hv-conflict__sides">
          {sides.map(({ name, record }) => (
            <section key={name} aria-label={name}>
              <h3>{name}</h3>
              <p>{record ? `${record.title}\n\n${contentAsText(record.content)}`.trim() : t.unavailable}</p>
            </section>
          ))}
        </div>
      )}
    </section>
  );
}
