import { type ReactNode, useState } from 'react';
import { sermonDraftingTexts, sermonTexts } from '../../../i18n';
import {
  fillTextPlaceholders,
  formatDateTime,
  formatTimeOfDay,
  inBackground,
  parseDateValue,
  useI18n,
  useTexts,
  useUiTheme,
} from '../../../platform';
import { Button } from '../../../platform/ui';
import { useAiJob } from '../../drafting/aiJob';
import { deleteOneSermon, saveSermonAsFinal } from '../../open/lifeCycle';
import { openSermonOf } from '../../open/openSermon';
import { useOpenSermon, useWorkspace } from '../../open/useOpenSermon';
import { CharacterCount } from './SermonStepBar';
import { useIsPaper, useRewrite } from './useRewrite';

/** Says "saved" only of a sermon whose every change is stored. */
export function SaveStatus() {
  const t = useTexts(sermonTexts).saving;
  const { locale } = useI18n();
  const workspace = useWorkspace();
  const status = useOpenSermon(({ saveStatus }) => saveStatus) ?? 'new';
  const savedAt = parseDateValue(useOpenSermon((open) => open.savedAt)?.replace(' ', 'T'));
  const isToday = savedAt?.toDateString() === new Date().toDateString();
  const time = savedAt && isToday ? formatTimeOfDay(savedAt, locale) : formatDateTime(savedAt, locale, '');
  return (
    <span className="hv-saved" data-status={status} role={status === 'failed' ? 'alert' : undefined}>
      {fillTextPlaceholders(t[status], { time })}
      {status === 'failed' && (
        <Button
          variant="secondary"
          size="sm"
          onClick={() => inBackground('Sermon save', () => openSermonOf(workspace)?.saveOnRequest())}
        >
          {t.retry}
        </Button>
      )}
    </span>
  );
}

export function SaveBar({ grip }: { grip?: ReactNode }) {
  const { buttons } = useTexts(sermonTexts);
  const { regenerate } = useTexts(sermonDraftingTexts);
  const workspace = useWorkspace();
  const id = useOpenSermon(({ sermon }) => sermon.id) ?? '';
  const isConflicted = useOpenSermon(({ saveStatus }) => saveStatus === 'conflict');
  const isPaper = useIsPaper();
  const rewrite = useRewrite();
  const isAiBusy = useAiJob(({ job }) => job !== null);
  const isQuiet = useUiTheme() === 'quiet';
  const [isSaving, setIsSaving] = useState(false);

  async function save() {
    setIsSaving(true);
    await saveSermonAsFinal(workspace);
    setIsSaving(false);
  }

  return (
    <footer className="hv-line hv-paper__bar hv-paper__foot hv-foot sermon-editor-persist-bar">
      {grip}
      <SaveStatus />
      {isQuiet && isPaper && (
        <span className="hv-desk-wide">
          <CharacterCount />
        </span>
      )}
      {rewrite && (
        <Button variant="ghost" className="hv-desk-wide" disabled={isAiBusy} onClick={rewrite}>
          {regenerate}
        </Button>
      )}
      <Button variant="ghost" className="hv-risk hv-desk-wide" onClick={() => deleteOneSermon(id, workspace)}>
        {buttons.deleteCurrent[workspace]}
      </Button>
      <Button disabled={isSaving || isConflicted} onClick={save}>
        {isSaving && <span className="hvi-spinner" />}
        {buttons.save}
      </Button>
    </footer>
  );
}
