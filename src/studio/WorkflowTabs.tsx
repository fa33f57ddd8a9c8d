import { Check, Redo2, Undo2 } from 'lucide-react';
import { studioTexts } from '../i18n';
import { classNames, useTexts } from '../platform';
import { chooseWithArrows, IconTool } from './controls';
import { takeStep } from './session/deckCommands';
import { WORKFLOW_STEPS, type WorkflowStep } from './session/studioState';
import { useDeck, useOpenDeck } from './session/useDeck';

export function WorkflowTabs({ tab, onTab }: { tab: WorkflowStep; onTab(tab: WorkflowStep): void }) {
  const w = useTexts(studioTexts);
  const current = WORKFLOW_STEPS.indexOf(tab);
  return (
    <div role="tablist" aria-label={w.tabsLabel} onKeyDown={chooseWithArrows}>
      {WORKFLOW_STEPS.map((step, at) => (
        <button
          key={step}
          type="button"
          role="tab"
          id={`hv-pw-tab-${step}`}
          data-testid={`ppt-tab-${step}`}
          aria-controls="hv-pw-main"
          aria-selected={at === current}
          tabIndex={at === current ? 0 : -1}
          data-done={at < current || undefined}
          onClick={() => onTab(step)}
        >
          <span
            className={classNames(
              'hvi-steps__dot',
              at < current && 'hvi-steps__dot--done',
              at === current && 'hvi-steps__dot--current',
            )}
            aria-hidden
          >
            {at < current ? <Check size={13} /> : at + 1}
          </span>
          <b>{w.steps[step].name}</b>
          {at === current && <span className="hvi-badge hvi-badge--chosen">{w.stepNowMarker}</span>}
          <span className="hv-cap">{w.steps[step].hint}</span>
        </button>
      ))}
    </div>
  );
}

export function UndoButtons() {
  const w = useTexts(studioTexts);
  const open = useOpenDeck();
  const [canUndo, canRedo] = useDeck((state) => [state.canUndo, state.canRedo]);
  return (
    <div className="hv-line">
      <IconTool
        icon={Undo2}
        label={w.undo}
        title={w.undoKey}
        data-testid="ppt-undo"
        disabled={!canUndo}
        onClick={() => takeStep(open, 'undo')}
      />
      <IconTool
        icon={Redo2}
        label={w.redo}
        title={w.redoKey}
        data-testid="ppt-redo"
        disabled={!canRedo}
        onClick={() => takeStep(open, 'redo')}
      />
    </div>
  );
}
