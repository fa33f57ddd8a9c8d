// What the quiet theme adds: the five stages of writing, the folded set-up, and the outline of the manuscript.

import { ChevronDown, ChevronUp } from 'lucide-react';
import { useState } from 'react';
import { sermonTexts } from '../../../i18n';
import { useI18n, useTexts } from '../../../platform';
import { Button, Fold } from '../../../platform/ui';
import { navigate, setSermonFocusActive } from '../../../shell';
import { detectSermonType } from '../../documents';
import { useManuscriptFacts } from '../../editor/manuscriptFacts';
import { displayReference } from '../../open/displayForm';
import { openSermonOf } from '../../open/openSermon';
import { useSermonFields } from '../../open/useOpenSermon';
import { normalizeCompletionStatus } from '../../records';
import { scrollToPart, useDeskLayout } from '../deskLayout';
import { useDeskFold } from '../useDeskFold';

const [WRITING, REVIEW, PRESENTATION] = [2, 3, 4];
const STAGE_PARTS = [
  '#sermon-research-panel',
  '.sermon-manual-structure-card',
  '#sermon-manuscript-panel',
  '.sermon-editor-persist-bar',
];

/** The studio reads the stored sermon. When it can't be saved, the save bar says so. */
const goToPresentation = () =>
  openSermonOf('management')
    ?.save()
    .then(
      () => navigate('ppt'),
      (error) => console.warn('[Sermon save]', error),
    );

export function QuietSermonHeader() {
  const { quiet: t, completion } = useTexts(sermonTexts);
  const sermon = useSermonFields();
  const [, setSetupOpen] = useDeskFold('setup');
  const [stage, setStage] = useState(WRITING);

  function goToWorkspaceStep(index: number) {
    setStage(index);
    if (index === PRESENTATION) return void goToPresentation();
    useDeskLayout.setState({
      showsResearch: index === 0,
      ...(index === 0 && { researchTab: 'coreVerses' }),
      ...(index === 1 && { isStructureExpanded: true }),
    });
    if (index === 1) setSetupOpen(true);
    scrollToPart(STAGE_PARTS[index] ?? '');
  }

  return (
    <div className="hv-line hv-stages">
      <ol className="hv-line" aria-label={t.stagesName}>
        {t.stages.map((name, index) => (
          <li key={name}>
            <button
              type="button"
              className="hv-pick"
              aria-current={index === stage ? 'step' : undefined}
              onClick={() => goToWorkspaceStep(index)}
            >
              <span className="hv-cap">0{index + 1}</span>
              {name}
              {index === REVIEW && ` · ${completion[normalizeCompletionStatus(sermon?.completion_status)]}`}
            </button>
          </li>
        ))}
      </ol>
      <Button variant="ghost" size="sm" className="hv-end hv-wide" onClick={() => setSermonFocusActive(true)}>
        {t.focusMode}
      </Button>
      <Button
        variant="ghost"
        size="sm"
        className="hv-wide"
        disabled={stage === PRESENTATION}
        onClick={() => goToWorkspaceStep(stage + 1)}
      >
        {t.next}
      </Button>
    </div>
  );
}

export function QuietSetupBar() {
  const { quiet: t, sermonTypes } = useTexts(sermonTexts);
  const { locale } = useI18n();
  const sermon = useSermonFields();
  const [isOpen, setOpen] = useDeskFold('setup');
  const type = detectSermonType(sermon);
  const Chevron = isOpen ? ChevronUp : ChevronDown;
  return (
    <button
      type="button"
      className="hv-line hv-filter-fold hv-desk-wide"
      aria-expanded={isOpen}
      onClick={() => setOpen(!isOpen)}
    >
      <b>{t.setup}</b>
      {displayReference(sermon ?? {}, locale) || t.noPassage} ·{' '}
      {type ? sermonTypes[type].name : sermonTypes.unclassified}
      <Chevron className="hv-end" size={14} aria-hidden />
    </button>
  );
}

export function QuietOutline() {
  const t = useTexts(sermonTexts).quiet;
  const { outline, reveal } = useManuscriptFacts((facts) => facts);
  return (
    <nav className="hv-quiet-outline hv-desk-wide" aria-label={t.outline}>
      <Fold title={t.outline} open>
        {!outline.length && <p className="hvi-hint">{t.outlineEmpty}</p>}
        {outline.map(({ level, text, bold, position }) => (
          <button
            key={position}
            type="button"
            data-bold={bold || undefined}
            style={{ paddingInlineStart: `${(level - 1) * 0.75}rem` }}
            onClick={() => reveal(position)}
          >
            {text || t.emptyHeading}
          </button>
        ))}
      </Fold>
    </nav>
  );
}
