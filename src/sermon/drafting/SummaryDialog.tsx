import { Download } from 'lucide-react';
import { useState } from 'react';
import { CutNote } from '../../ai/answer/ui';
import { sermonDraftingTexts } from '../../i18n';
import { collapseSpaces, fillTextPlaceholders, useTexts } from '../../platform';
import { Button, Dialog, Switch } from '../../platform/ui';
import { useManuscriptFacts } from '../editor/manuscriptFacts';
import { presentSermon } from '../open/openSermon';
import { useWorkspace } from '../open/useOpenSermon';
import { CopyTextButton } from './CopyTextButton';
import {
  cancelSummary,
  changeSummaries,
  closeSummaryDialog,
  countCharacters,
  countCharactersNoSpaces,
  generateSummary,
  SUMMARY_LENGTH_PRESETS,
  SUMMARY_MAX_CHARS,
  SUMMARY_MIN_CHARS,
  saveSummaryTxt,
  summarySource,
  useSummary,
} from './summary';

export function SummaryDialog() {
  const { summary: t, cancel } = useTexts(sermonDraftingTexts);
  const workspace = useWorkspace();
  const { target, instruction, summary, before, running } = useSummary();
  // The desk says how long the manuscript is. A text that only the outline or the source holds isn't on it.
  const written = useManuscriptFacts(({ characters }) => characters);
  const [sourceLength] = useState(() => countCharacters(collapseSpaces(summarySource(presentSermon(workspace)))));
  const actions = (
    <>
      {running && (
        <Button variant="secondary" onClick={cancelSummary}>
          {cancel}
        </Button>
      )}
      <Button disabled={running !== null} onClick={() => generateSummary(workspace)}>
        {running && <span className="hvi-spinner" />}
        {running ? t.generating : summary ? t.regenerate : t.generate}
      </Button>
    </>
  );
  return (
    <Dialog title={t.title} wide onClose={closeSummaryDialog} actions={actions}>
      <div className="hv-fields">
        <p className="hvi-hint">
          {fillTextPlaceholders(t.source, { count: (written || sourceLength).toLocaleString() })}
        </p>
        <div className="hv-line hv-summary-length">
          <label className="hvi-field">
            <span className="hvi-label">
              {fillTextPlaceholders(t.target, { min: SUMMARY_MIN_CHARS, max: SUMMARY_MAX_CHARS.toLocaleString() })}
            </span>
            <input
              className="hvi-input"
              type="number"
              min={SUMMARY_MIN_CHARS}
              max={SUMMARY_MAX_CHARS}
              step={50}
              value={target}
              onChange={(event) => useSummary.setState({ target: event.target.value })}
            />
          </label>
          <Switch
            label={t.presets}
            value={target}
            options={SUMMARY_LENGTH_PRESETS.map((count) => ({ value: `${count}`, label: `${count}` }))}
            onChange={(value) => useSummary.setState({ target: value })}
          />
        </div>
        <label className="hvi-field">
          <span className="hvi-label">{t.instruction}</span>
          <textarea
            className="hvi-input"
            rows={summary ? 2 : 4}
            placeholder={t.instructionPlaceholder}
            value={instruction}
            onChange={(event) => useSummary.setState({ instruction: event.target.value })}
          />
        </label>
        {summary ? (
          <>
            <CutNote answer={summary} />
            <label className="hvi-field">
              <span className="hvi-label">
                {fillTextPlaceholders(t.result, { title: summary.title || t.untitled })}
              </span>
              <textarea
                className="hvi-input"
                rows={12}
                value={summary.text}
                onChange={(event) => useSummary.setState({ summary: { ...summary, text: event.target.value } })}
              />
            </label>
            <div className="hv-line">
              <span className="hvi-hint">
                {fillTextPlaceholders(t.charCount, {
                  count: countCharacters(summary.text),
                  noSpaces: countCharactersNoSpaces(summary.text),
                  target: summary.targetChars,
                })}
                {!summary.withinTolerance && ` · ${t.offTarget}`}
              </span>
              <span className="hv-end" />
              {before && (
                <Button variant="ghost" size="sm" disabled={running !== null} onClick={changeSummaries}>
                  {t.otherSummary}
                </Button>
              )}
              <CopyTextButton getText={() => summary.text} />
              <Button variant="ghost" size="sm" disabled={!summary.text.trim()} onClick={() => saveSummaryTxt(summary)}>
                <Download size={15} aria-hidden />
                {t.saveTxt}
              </Button>
            </div>
          </>
        ) : (
          <p className="hvi-hint">{t.emptyState}</p>
        )}
      </div>
    </Dialog>
  );
}
