import { type ReactNode, useEffect, useRef } from 'react';
import { onePassTexts } from '../../i18n';
import { fillTextPlaceholders, useTexts } from '../../platform';
import { Button, StepList } from '../../platform/ui';
import { type ConnectionCheckCells, ONEPASS_STEPS, type OnePassAction, type OnePassView } from './stepModel';

interface FrameProps {
  view: OnePassView;
  busy: boolean;
  onAction(action: OnePassAction): void;
  children: ReactNode;
}

/** The steps, what the current one says, and the one button that leads on. */
export function OnePassFrame({ view, busy, onAction, children }: FrameProps) {
  const t = useTexts(onePassTexts);
  const { step, action, fix } = view;
  const title = useRef<HTMLHeadingElement>(null);
  // The button that led here is gone, and the focus with it.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each step has buttons of its own
  useEffect(() => {
    if (document.activeElement === document.body) title.current?.focus({ preventScroll: true });
  }, [step]);
  const n = step === 'done' ? ONEPASS_STEPS.length : ONEPASS_STEPS.indexOf(step) + 1;
  return (
    <section className="hv-onepass" aria-label={t.title}>
      <header className="hv-onepass__head">
        <h2 ref={title} tabIndex={-1} className="hv-connect__title">
          {t.title}
        </h2>
        <span className="hvi-hint">{fillTextPlaceholders(t.stepOf, { n, total: ONEPASS_STEPS.length })}</span>
      </header>
      <StepList
        title=""
        ariaLabel={t.title}
        steps={view.steps.map(({ key, state, summary }) => ({
          id: key,
          title: t.step[key],
          hint: summary && t.summary[summary],
          state,
        }))}
      />
      {fix && (
        <p className="hvi-note hvi-note--warn" role="status">
          {t.fix[fix]}
        </p>
      )}
      {children}
      {action && (
        <div className="hv-connect__actions">
          <Button disabled={busy} onClick={() => onAction(action)}>
            {t.action[action]}
          </Button>
        </div>
      )}
    </section>
  );
}

const MARKS = { ok: '✓', fail: '✗', pending: '…' };

export function ConnectionCheckCellList({ cells }: { cells: ConnectionCheckCells }) {
  const t = useTexts(onePassTexts).check;
  const names = ['reach', 'login', 'folder', 'write', 'read'] as const;
  return (
    <ul className="hv-onepass__cells" aria-label={t.cellsLabel}>
      {names.map((name) => {
        const state = cells[name];
        return (
          <li key={name} data-state={state}>
            {state ? MARKS[state] : '–'} {t[name]}
          </li>
        );
      })}
    </ul>
  );
}
