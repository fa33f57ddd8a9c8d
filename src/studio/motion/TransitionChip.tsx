import { ChevronDown, TriangleAlert } from 'lucide-react';
import { useRef, useState } from 'react';
import { clamp, MAX_EFFECT_SECONDS, present, roundTo, type TransitionChoice } from '../../deck';
import { ChangedDot, Hint, Note, PaneRow, Select, Tool } from '../controls';
import { Popover } from '../look/Popover';
import { editMotion } from '../session/openDeck';
import { useOpenDeck } from '../session/useDeck';
import {
  DEFAULT_TRANSITION_SECONDS,
  pickByIds,
  QUICK_TRANSITIONS,
  transitionChoiceFor,
  useStudioMotionLists,
} from './catalogue';
import { MotionPicker } from './MotionPicker';
import { setSlideTransition, setTransitionForSlides, type Transition } from './motionEdits';
import { useMotionTexts } from './motionTexts';
import { NumberField } from './NumberField';

interface ChipProps {
  slideId: string;
  excluded: boolean;
  /** The deck has no motion at all. */
  muted: boolean;
  current: TransitionChoice | null | undefined;
  own: Transition | undefined;
  tabIndex: number;
}

export function TransitionChip({ slideId, excluded, muted, current, own, tabIndex }: ChipProps) {
  const m = useMotionTexts();
  const open = useOpenDeck();
  const { status, transitions } = useStudioMotionLists();
  const button = useRef<HTMLButtonElement>(null);
  const [shown, setShown] = useState<'menu' | 'applied' | 'picker' | null>(null);
  if (excluded) return <span data-testid="ppt-slide-transition">{m.slideExcluded}</span>;

  const effective = own ?? current ?? 'off';
  const dur = (own !== 'off' && own?.dur) || DEFAULT_TRANSITION_SECONDS;
  const choice = effective === 'off' ? undefined : present({ id: effective.id, variant: effective.variant, dur });
  const entry = transitions.find(({ id }) => id === choice?.id);
  // The names come with the library, which loads when the rail is shown.
  const name = entry ? m.nameOf(entry) : !choice ? m.transitionNone : status === 'loading' ? '…' : choice.id;
  const isOpen = shown === 'menu' || shown === 'applied';
  const set = (transition: Transition | undefined) =>
    editMotion(open, (motion) => setSlideTransition(motion, slideId, transition));
  function choose(transition: Transition | undefined) {
    setShown(null);
    set(transition);
  }
  function applyToAll() {
    const ids = open.getState().deck.slides.map(({ id }) => id);
    // One setting for all is no edit of each, or none would follow the manuscript any more.
    const options = { touch: [], as: 'setting' } as const;
    editMotion(open, (motion) => setTransitionForSlides(motion, ids, choice ?? 'off'), options);
    setShown('applied');
  }
  return (
    <>
      <button
        ref={button}
        type="button"
        className="hv-pick"
        data-testid="ppt-slide-transition"
        tabIndex={tabIndex}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        title={own ? `${m.transition} · ${m.changedDot}` : m.transition}
        onClick={() => setShown(isOpen ? null : 'menu')}
      >
        <span>
          {m.transitionShort} · {name}
        </span>
        {entry?.flash && <TriangleAlert size={12} aria-label={m.flashWarning} />}
        <ChangedDot on={!!own} label={m.changedDot} />
        <ChevronDown size={13} aria-hidden />
      </button>
      {isOpen && (
        <Popover label={m.transition} at={button} onClose={() => setShown(null)}>
          {muted && <Note>{m.disabledByNone}</Note>}
          <Hint>{m.transitionFrequent}</Hint>
          <div className="hv-pw-quick">
            {pickByIds(transitions, QUICK_TRANSITIONS).map((item) => (
              <Tool key={item.id} aria-pressed={item === entry} onClick={() => choose(transitionChoiceFor(item))}>
                {m.nameOf(item)}
              </Tool>
            ))}
            <Tool aria-pressed={!choice} onClick={() => choose('off')}>
              {m.transitionNone}
            </Tool>
          </div>
          {choice && entry && entry.variants.length > 1 && (
            <Select
              label={m.transitionDirection}
              value={choice.variant ?? ''}
              options={m.variantOptions(entry)}
              onChange={(variant) => choose(present({ ...choice, variant: variant || undefined }))}
            />
          )}
          {choice && (
            <PaneRow label={m.transitionDuration}>
              <NumberField
                label={m.transitionDuration}
                value={dur}
                min={0.1}
                max={MAX_EFFECT_SECONDS}
                step={0.1}
                onCommit={(seconds = 0) =>
                  seconds > 0 && set({ ...choice, dur: roundTo(clamp(seconds, 0.1, MAX_EFFECT_SECONDS), 2) })
                }
              />
            </PaneRow>
          )}
          {entry && (entry.flash ? <Note tone="warn">{m.noteOn(entry)}</Note> : <Hint>{m.noteOn(entry)}</Hint>)}
          <div className="hv-pw-wrap">
            <Tool disabled={status !== 'ready'} onClick={() => setShown('picker')}>
              {{ ready: m.transitionMore, loading: m.loading, error: m.loadFailed }[status]}
            </Tool>
            <Tool onClick={applyToAll}>{m.transitionApplyAll}</Tool>
            {own && <Tool onClick={() => choose(undefined)}>{m.transitionFollowAuto}</Tool>}
          </div>
          {shown === 'applied' && <Hint role="status">{m.transitionApplied}</Hint>}
        </Popover>
      )}
      {shown === 'picker' && (
        <MotionPicker
          mode="transition"
          items={transitions}
          current={entry}
          onPick={(item) => set(transitionChoiceFor(item))}
          onClose={() => setShown(null)}
        />
      )}
    </>
  );
}
