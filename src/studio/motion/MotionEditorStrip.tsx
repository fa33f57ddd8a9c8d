import { X } from 'lucide-react';
import { useState } from 'react';
import {
  type DeckMotion,
  type EffectChoice,
  MAX_DELAY_SECONDS,
  MAX_EFFECT_SECONDS,
  MIN_EFFECT_SECONDS,
} from '../../deck';
import { Fold } from '../../platform/ui';
import { ChangedDot, Hint, IconTool, Note, optionsOf, PaneRow, Select, Tool } from '../controls';
import { animatableNodes, nodeLabel, triggerCandidates } from '../edit/targeting';
import { pickElement } from '../session/elementCommands';
import { editMotion } from '../session/openDeck';
import { planMotion, type Selection } from '../session/scenes';
import { useDeckView, useOpenDeck } from '../session/useDeck';
import { AdvancedEffectFields } from './AdvancedEffectFields';
import {
  effectChoiceFor,
  INSTANT_EFFECT_MAX_MS,
  quickEffects,
  type StudioEffect,
  useStudioMotionLists,
} from './catalogue';
import { MotionPicker } from './MotionPicker';
import {
  effectFieldOverridden,
  moveElementInOrder,
  patchElementEffect,
  resetElementEffect,
  resetSlideMotion,
  setElementEffect,
  slideMotionOf,
} from './motionEdits';
import { useMotionTexts } from './motionTexts';
import { NumberField } from './NumberField';

export function MotionEditorStrip({ selection }: { selection: Selection }) {
  const m = useMotionTexts();
  const open = useOpenDeck();
  const { motion, context } = useDeckView();
  const { status, effects } = useStudioMotionLists();
  const [isPicking, setIsPicking] = useState(false);
  const { slide, scene } = selection;
  const nodes = animatableNodes(scene);
  const node = selection.node ?? nodes.find(({ key }) => key === 'heading') ?? nodes[0];
  if (!slide.included) return <Hint>{m.slideExcluded}</Hint>;
  if (!node) return <Hint>{m.noAnimatable}</Hint>;

  const target = { slideId: slide.id, key: node.key };
  // At the usual speed, so that the lengths shown are those that are stored.
  const stepsOf = (record: DeckMotion) => planMotion(selection, undefined, { ...record, speed: 1 }, context).steps;
  const steps = stepsOf(motion);
  const auto = stepsOf({ ...motion, slides: {} }).find(({ nodeKey }) => nodeKey === node.key)?.choice;
  const own = slideMotionOf(motion, slide.id)?.effects?.[node.key];
  const order = steps.map(({ nodeKey }) => nodeKey);
  const place = order.indexOf(node.key);
  const current = steps[place]?.choice ?? (own === 'off' ? undefined : own);
  const entry = effects.find(({ id }) => id === current?.effect);

  const edit = (change: (record: DeckMotion) => DeckMotion) => editMotion(open, change);
  const patch = (change: Partial<EffectChoice>, dragged?: string) =>
    editMotion(open, (record) => patchElementEffect(record, target, current, change), {
      coalesce: dragged && `${slide.id}:${node.key}:${dragged}`,
      drag: true,
    });
  const pick = (effect: StudioEffect) => patch(effectChoiceFor(effect, current));
  const dot = (field: keyof EffectChoice) => (
    <ChangedDot on={effectFieldOverridden(own, auto, field)} label={m.changedDot} />
  );
  const builds =
    node.kind === 'text' &&
    entry &&
    ([
      ['whole', m.buildWhole, true],
      ['word', m.buildWord, entry.text.word],
      ['letter', m.buildLetter, entry.text.letter],
      ['para', m.buildPara, node.paragraphs.filter((paragraph) => paragraph.trim()).length > 1],
    ] as const);

  return (
    <div className="hv-pw-stack" role="group" aria-label={m.stripTitle} data-testid="ppt-motion-strip">
      <div className="hv-line">
        <Select
          label={m.element}
          value={node.key}
          options={nodes.map((each) => [each.key, nodeLabel(each)])}
          onChange={(key) => pickElement(open, key)}
        />
        {selection.node && <IconTool icon={X} label={m.close} onClick={() => pickElement(open, null)} />}
      </div>
      {motion.intensity === 'none' && <Note>{m.disabledByNone}</Note>}
      <PaneRow label={m.effect} mark={dot('effect')}>
        <Tool aria-pressed={!current} onClick={() => edit((record) => setElementEffect(record, target, auto && 'off'))}>
          {m.effectNone}
        </Tool>
        {quickEffects(effects, entry).map((effect) => (
          <Tool key={effect.id} aria-pressed={effect === entry} onClick={() => pick(effect)}>
            {m.nameOf(effect)}
          </Tool>
        ))}
        <Tool disabled={status !== 'ready'} onClick={() => setIsPicking(true)}>
          {{ ready: m.effectMore, loading: m.loading, error: m.loadFailed }[status]}
        </Tool>
      </PaneRow>
      {current && entry && (
        <>
          {entry.variants.length > 1 && (
            <Select
              label={m.effectDirection}
              mark={dot('variant')}
              value={current.variant ?? entry.defaultVariant ?? ''}
              options={m.variantOptions(entry)}
              onChange={(variant) => patch({ variant: variant || undefined })}
            />
          )}
          {entry.flash ? <Note tone="warn">{m.noteOn(entry)}</Note> : <Hint>{m.noteOn(entry)}</Hint>}
          <PaneRow label={m.start} mark={dot('start')}>
            {optionsOf(m.startShort).map(([start, label]) => (
              <Tool
                key={start}
                title={m.startOptions[start]}
                aria-pressed={start === (current.start ?? 'after')}
                onClick={() => patch({ start })}
              >
                {label}
              </Tool>
            ))}
          </PaneRow>
          <PaneRow label={m.duration} mark={dot('dur')}>
            <NumberField
              label={m.duration}
              value={current.dur}
              min={MIN_EFFECT_SECONDS}
              max={MAX_EFFECT_SECONDS}
              step={0.1}
              disabled={entry.defaultDur <= INSTANT_EFFECT_MAX_MS}
              onCommit={(dur) => patch({ dur })}
            />
          </PaneRow>
          <PaneRow label={m.delay} mark={dot('delay')}>
            <NumberField
              label={m.delay}
              value={current.delay ?? 0}
              min={0}
              max={MAX_DELAY_SECONDS}
              step={0.1}
              onCommit={(delay = 0) => patch({ delay })}
            />
          </PaneRow>
          {builds && (
            <PaneRow label={m.textBuild} mark={dot('build')}>
              {builds.map(([build, label, possible]) => (
                <Tool
                  key={build}
                  aria-pressed={build === (current.build ?? 'whole')}
                  disabled={!possible}
                  onClick={() => patch({ build })}
                >
                  {label}
                </Tool>
              ))}
            </PaneRow>
          )}
          <PaneRow label={m.order}>
            <Tool disabled={place <= 0} onClick={() => edit((record) => moveElementInOrder(record, target, order, -1))}>
              {m.orderEarlier}
            </Tool>
            <Tool
              disabled={place < 0 || place === order.length - 1}
              onClick={() => edit((record) => moveElementInOrder(record, target, order, 1))}
            >
              {m.orderLater}
            </Tool>
            {place >= 0 && (
              <span className="hv-cap" role="status">
                {m.orderOf(place + 1, order.length)}
              </span>
            )}
          </PaneRow>
          <Fold title={m.advancedOpen}>
            <AdvancedEffectFields choice={current} triggers={triggerCandidates(nodes, node.key)} onPatch={patch} />
          </Fold>
        </>
      )}
      <div className="hv-pw-wrap">
        <Tool variant="secondary" disabled={!own} onClick={() => edit((record) => resetElementEffect(record, target))}>
          {m.resetElement}
        </Tool>
        <Tool
          variant="secondary"
          disabled={!slideMotionOf(motion, slide.id)}
          onClick={() => edit((record) => resetSlideMotion(record, slide.id))}
        >
          {m.resetSlide}
        </Tool>
      </div>
      {isPicking && (
        <MotionPicker mode="effect" items={effects} current={entry} onPick={pick} onClose={() => setIsPicking(false)} />
      )}
    </div>
  );
}
