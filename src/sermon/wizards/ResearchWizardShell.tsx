/*
 * Gives the research wizards their frame, their text size control and their step bar. The shell
 * builds one content block of steps, scrolling body and footer, then puts it either straight into
 * the page, when the address asks for a window of its own, or into a floating panel. The text size
 * is read from storage at the start, handed to the styles as a CSS variable and written back on
 * each change. The step bar holds no progress itself: the caller passes the current step and hears
 * of clicks.
 */
import './wizards.css';
import { AArrowDown, AArrowUp } from 'lucide-react';
import { type CSSProperties, type ReactNode, useEffect, useRef, useState } from 'react';
import { methodStudyTexts } from '../../i18n';
import { classNames, storedValue, useTexts } from '../../platform';
import { Button, FloatingPanelWindow } from '../../platform/ui';

/**
 * Pixel sizes. The stored value, both buttons and the fallback rely on standard lying between min
 * and max.
 */
const FONT = { min: 11, max: 22, standard: 14 };

const storedFontSize = (prefix: string) =>
  storedValue<number>({
    key: `${prefix}_wizard_font`,
    // Stored text may be anything, so it is checked and brought into range: "13.6" becomes 14 and
    // "40" becomes 22, while "abc" gives undefined. The trim test is needed because Number turns
    // blank text into 0, which would otherwise be raised to 11.
    read: (text) => {
      const size = Number(text);
      return text.trim() && Number.isFinite(size)
        ? Math.min(FONT.max, Math.max(FONT.min, Math.round(size)))
        : undefined;
    },
    fallback: FONT.standard,
  });

/** The desktop host can show a wizard in a window of its own, which it then fills. */
const fillsWindow = () => new URLSearchParams(location.search).get('window') === 'research-wizard';

interface ShellProps {
  onClose(): void;
  /** Under which size, place and text size are remembered. */
  storageKeyPrefix: string;
  title: string;
  subtitle?: string;
  steps?: ReactNode;
  /**
   * Kept outside the scrolling body, so the buttons in it stay in view however long a step is.
   */
  footer: ReactNode;
  /** Another one begins at its top. */
  pageKey?: string;
  children: ReactNode;
}

/**
 * The size arrives within the bounds and moves by 1, and each button is disabled at its own end,
 * so onChange isn't called with a size out of range.
 */
function FontSizeButtons({ size, onChange }: { size: number; onChange(size: number): void }) {
  const { wizard: t } = useTexts(methodStudyTexts);
  return (
    <div className="hv-line" role="group" aria-label={t.fontSize} data-no-drag="">
      <Button
        variant="ghost"
        size="sm"
        icon
        aria-label={t.decreaseFont}
        data-tooltip={t.decreaseFont}
        disabled={size <= FONT.min}
        onClick={() => onChange(size - 1)}
      >
        <AArrowDown size={16} aria-hidden />
      </Button>
      <span className="hv-cap hv-wizard__size" title={t.fontSize}>
        {size}
      </span>
      <Button
        variant="ghost"
        size="sm"
        icon
        aria-label={t.increaseFont}
        data-tooltip={t.increaseFont}
        disabled={size >= FONT.max}
        onClick={() => onChange(size + 1)}
      >
        <AArrowUp size={16} aria-hidden />
      </Button>
    </div>
  );
}

/** The frame of both wizards: a modal window over the desk, which only its own buttons and Escape close. */
export function ResearchWizardShell({ storageKeyPrefix, steps, footer, pageKey, children, ...head }: ShellProps) {
  const stored = storedFontSize(storageKeyPrefix);
  // The getter itself is passed, so React calls it once on mount; later renders go by the state
  // and don't read storage again.
  const [fontSize, setFontSize] = useState(stored.get);
  const body = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each step is read from its start
  useEffect(() => {
    // The body element stays the same from step to step, so it would keep the scroll position of
    // the step before.
    if (body.current) body.current.scrollTop = 0;
  }, [pageKey]);

  const buttons = (
    <FontSizeButtons
      size={fontSize}
      onChange={(size) => {
        // Storage serves the next opening, the state this one. Both have to be set, or the size
        // would either be forgotten or not show at once.
        stored.set(size);
        setFontSize(size);
      }}
    />
  );
  // The Record part of the type is there because CSSProperties doesn't accept custom properties
  // such as this one.
  const style: CSSProperties & Record<string, string> = { '--rw-font-size': `${fontSize}px` };
  const content = (
    <div className="hv-wizard" style={style}>
      {steps}
      <div ref={body} className="hv-wizard__body kv-scroll">
        {children}
      </div>
      <footer className="hv-line hv-wizard__foot">{footer}</footer>
    </div>
  );
  // Without the floating panel there is no ready-made title bar, so title, subtitle and text size
  // buttons are laid out here.
  if (fillsWindow()) {
    return (
      <main className="hv-wizard-window">
        <header className="hv-line">
          <h1>
            {head.title}
            {head.subtitle && <small>{head.subtitle}</small>}
          </h1>
          {buttons}
        </header>
        {content}
      </main>
    );
  }
  // A click beside the panel doesn't close it, so a stray click can't end a study. The default
  // height is 88 percent of the window, at most 760: a window 800 high gives 704, one 1000 high
  // gives 760.
  return (
    <FloatingPanelWindow
      {...head}
      open
      storageKey={`${storageKeyPrefix}_wizard_panel`}
      defaultWidth={896}
      defaultHeight={Math.min(Math.round(innerHeight * 0.88), 760)}
      minWidth={440}
      minHeight={320}
      align="center"
      closesOnBackdrop={false}
      headActions={buttons}
    >
      {content}
    </FloatingPanelWindow>
  );
}

interface StepperProps {
  steps: readonly string[];
  currentStep: number;
  /** At the end of the bar. */
  trailing?: ReactNode;
  /** With it the steps are buttons, up to the furthest one that can be reached. */
  onStepClick?(step: number): void;
  /**
   * Counted from 0 like currentStep. Left out, it equals currentStep, so finished steps and the
   * current one can be pressed but none ahead.
   */
  maxReachableStep?: number;
}

export function WizardStepper({
  steps,
  currentStep,
  trailing,
  onStepClick,
  maxReachableStep = currentStep,
}: StepperProps) {
  const { progress } = useTexts(methodStudyTexts).wizard;
  const list = useRef<HTMLOListElement>(null);
  useEffect(() => {
    // The list items are the direct children of the list in step order, so the step number finds
    // its element. Anything else put into the list would shift this.
    const active = list.current?.children[currentStep];
    // Called with ?. because a DOM without layout, such as jsdom in tests, may have no
    // scrollIntoView.
    active?.scrollIntoView?.({ block: 'nearest', inline: 'center' });
  }, [currentStep]);
  return (
    <div className="hv-line hv-wizard__steps">
      {/* Steps that are no buttons are scrolled by the keys. */}
      <ol ref={list} aria-label={progress} tabIndex={onStepClick ? undefined : 0}>
        {steps.map((label, index) => {
          // Finished steps get a tick, the others their number from 1: at currentStep 2, the first
          // two are ticked and the third shows 3. The sign is hidden from screen readers, which
          // get the state from aria-current.
          const mark = (
            <>
              <span aria-hidden>{index < currentStep ? '✓' : index + 1}</span>
              {label}
            </>
          );
          const isCurrent = index === currentStep;
          return (
            <li
              key={label}
              className={classNames(index < currentStep && 'is-done', isCurrent && 'is-current')}
              aria-current={isCurrent ? 'step' : undefined}
            >
              {onStepClick && index <= maxReachableStep ? (
                <button type="button" onClick={() => onStepClick(index)}>
                  {mark}
                </button>
              ) : (
                <span>{mark}</span>
              )}
            </li>
          );
        })}
      </ol>
      {trailing}
    </div>
  );
}
