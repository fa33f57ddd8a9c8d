import './updates.css';
import { useEffect, useState } from 'react';
import { ReleaseNotesSection } from '../../api/ui';
import { helpUiTexts } from '../../i18n';
import { isPlainObject, listOf, textOf, useTexts } from '../../platform';
import { Button, ModalFrame } from '../../platform/ui';
import { invokeUpdateIpc, onUpdateIpc } from './updateState';

interface UpgradeNotice {
  previousVersion: string;
  currentVersion: string;
  summary: string;
  added: string[];
  changed: string[];
  fixed: string[];
}

function readUpgradeNotice(value: unknown): UpgradeNotice | null {
  if (!isPlainObject(value) || !textOf(value.currentVersion)) return null;
  const notes = isPlainObject(value.releaseNotes) ? value.releaseNotes : {};
  const texts = (name: string) => listOf(notes[name]).map(textOf).filter(Boolean);
  return {
    previousVersion: textOf(value.previousVersion),
    currentVersion: textOf(value.currentVersion),
    summary: textOf(notes.summary).trim(),
    added: texts('added'),
    changed: texts('changed'),
    fixed: texts('fixed'),
  };
}

/** Says once, after a host has installed a new version, what changed. It stays until the user confirms it. */
export function UpgradeNoticeDialog() {
  const t = useTexts(helpUiTexts).appUpdate;
  const [notice, setNotice] = useState<UpgradeNotice | null>(null);
  useEffect(() => {
    const take = (payload: unknown) => setNotice((before) => readUpgradeNotice(payload) ?? before);
    invokeUpdateIpc('app-update:get-upgrade-notice').then(take, () => {});
    return onUpdateIpc('app-update:upgrade-complete', take);
  }, []);
  if (!notice) return null;

  async function confirm() {
    await invokeUpdateIpc('app-update:ack-upgrade-notice').catch(() => {});
    setNotice(null);
  }

  const { summary, added, changed, fixed } = notice;
  return (
    <ModalFrame unasked onClose={() => {}} className="hvi-dialog" aria-label={t.upgradedTitle}>
      <div className="hvi-dialog__head">
        <h2 className="hvi-dialog__title">{t.upgradedTitle}</h2>
      </div>
      <div className="hvi-dialog__body">
        <p>
          v{notice.previousVersion} → v{notice.currentVersion}
        </p>
        <p>{t.upgradedDesc}</p>
        <p className="hvi-hint">{t.upgradedSettingsHint}</p>
        {(summary || added.length + changed.length + fixed.length > 0) && (
          <div className="hv-update__notes hv-update__notes--scroll">
            {summary && <p>{summary}</p>}
            <ReleaseNotesSection title={t.upgradedAdded} items={added} />
            <ReleaseNotesSection title={t.upgradedChanged} items={changed} />
            <ReleaseNotesSection title={t.upgradedFixed} items={fixed} />
          </div>
        )}
      </div>
      <div className="hvi-dialog__foot">
        <Button onClick={confirm}>{t.upgradedConfirm}</Button>
      </div>
    </ModalFrame>
  );
}
