import { useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { useModalLayer } from '../../platform';
import { SlideSvg } from '../render/SlideSvg';
import { PptSlideshow, type ShowControl } from './PptSlideshow';
import { noPicture, type PlayerProps } from './preparePlayer';
import { initialShowState } from './reduceShow';
import { showTexts } from './showTexts';
import { useAudienceOutput } from './useAudienceOutput';
import { useLagging } from './useLagging';

export interface PptPresenterViewProps extends PlayerProps {
  /** Opens the output on a second monitor at the start. */
  autoAudience?: boolean;
}

interface Stopwatch {
  countedMs: number;
  /** Absent while it is paused. */
  since?: number;
}
const elapsedMs = ({ countedMs, since }: Stopwatch) => countedMs + (since === undefined ? 0 : Date.now() - since);

/** Read from the time, so that a throttled timer loses nothing. */
function Clock({ watch }: { watch: Stopwatch }) {
  const [, tick] = useState(0);
  useEffect(() => {
    const timer = setInterval(() => tick(Math.floor(elapsedMs(watch) / 1000)), 250);
    return () => clearInterval(timer);
  }, [watch]);
  const seconds = elapsedMs(watch) / 1000;
  return (
    <b role="timer">
      {[seconds / 3600, (seconds / 60) % 60, seconds % 60]
        .map((part) => String(Math.floor(part)).padStart(2, '0'))
        .join(':')}
    </b>
  );
}

function OutputChoice({
  output,
  t,
}: {
  output: ReturnType<typeof useAudienceOutput>;
  t: ReturnType<typeof showTexts>;
}) {
  if (!output.monitors.length) return <p className="hv-console__quiet">{t.presNoMonitor}</p>;
  const isOpen = output.status === 'open';
  return (
    <div className="hv-console__row">
      <label>
        {t.presOutput}
        <select
          value={output.chosen ?? ''}
          onChange={({ target }) => output.choose(target.value ? Number(target.value) : undefined)}
        >
          <option value="">{t.presOutputAuto}</option>
          {output.monitors.map(({ index, primary, width, height }) => (
            <option
              key={index}
              value={index}
            >{`${index + 1}${primary ? t.presPrimary : ''} ${width}x${height}`}</option>
          ))}
        </select>
      </label>
      <button type="button" onClick={isOpen ? output.stop : output.open}>
        {isOpen ? t.presStopOutput : t.presOpenOutput}
      </button>
      {output.status === 'failed' && <p role="alert">{t.presOutputFailed}</p>}
    </div>
  );
}

/** The speaker's screen of a show on two monitors. A click in it never advances. */
export function PptPresenterView({ autoAudience = true, onClose, ...given }: PptPresenterViewProps) {
  // As the audience window has it, whatever becomes of the deck meanwhile.
  const [show] = useState(given);
  const { scenes, startIndex = 0, resolveImageUrl = noPicture, locale = 'ko' } = show;
  const t = showTexts(locale === 'ko');
  const [{ state, groups }, setView] = useState({ state: initialShowState(startIndex), groups: [] as number[] });
  const [watch, setWatch] = useState<Stopwatch>(() => ({ countedMs: 0, since: Date.now() }));
  const control = useRef<ShowControl>(null);
  const hasEnded = useRef(false);
  const end = () => {
    if (!hasEnded.current) onClose();
    hasEnded.current = true;
  };
  const output = useAudienceOutput({ ...show, onClose }, autoAudience, (action) => control.current?.dispatch(action));
  const panel = useModalLayer<HTMLDivElement>(end);

  const current = scenes[state.index];
  const next = useLagging(scenes[state.index + 1]);
  const isRunning = watch.since !== undefined;
  const key = (type: 'prev' | 'next' | 'black' | 'white', text: string, pressed?: boolean) => (
    <button type="button" aria-pressed={pressed} onClick={() => control.current?.dispatch({ type })}>
      {text}
    </button>
  );
  return createPortal(
    <div
      ref={panel}
      role="dialog"
      aria-modal
      aria-label={t.presenterTitle}
      tabIndex={-1}
      className="hv-console"
      data-show-ui
    >
      <div className="hv-console__stage">
        <PptSlideshow
          {...show}
          embedded
          controlRef={control}
          onClose={end}
          onMove={output.tell}
          onView={(state, { groups }) => setView({ state, groups })}
        />
      </div>
      <div className="hv-console__side">
        <div className="hv-console__row hv-console__figures">
          <Clock watch={watch} />
          <span>{t.presSlideOf(state.index + 1, scenes.length)}</span>
          <span>{t.presBuildOf(state.played, groups[state.index] ?? 0)}</span>
        </div>
        <div className="hv-console__keys">
          {key('prev', t.presPrev)}
          {key('next', t.presNext)}
          {key('black', t.presBlack, state.black)}
          {key('white', t.presWhite, state.white)}
        </div>
        <div className="hv-console__row">
          <button
            type="button"
            onClick={() => setWatch({ countedMs: elapsedMs(watch), since: isRunning ? undefined : Date.now() })}
          >
            {isRunning ? t.presPause : t.presResume}
          </button>
          <button type="button" onClick={() => setWatch({ countedMs: 0, since: isRunning ? Date.now() : undefined })}>
            {t.presResetTime}
          </button>
          <button type="button" className="hv-console__end" onClick={end}>
            {t.presEnd}
          </button>
        </div>
        <OutputChoice output={output} t={t} />
        <div className="hv-console__next" style={{ aspectRatio: current ? current.width / current.height : 16 / 9 }}>
          {next ? (
            <SlideSvg scene={next} resolveImageUrl={resolveImageUrl} />
          ) : (
            <p className="hv-console__quiet">{t.presLastSlide}</p>
          )}
          {next && <span>{t.presNextSlide}</span>}
        </div>
        <div key={state.index} className="hv-console__notes">
          {current?.notes.trim() || <span className="hv-console__quiet">{t.presNoNotes}</span>}
        </div>
      </div>
    </div>,
    document.body,
  );
}

export default PptPresenterView;
