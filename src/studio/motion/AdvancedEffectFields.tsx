import { clamp, type EffectChoice, MAX_PATH_SCALE, MIN_PATH_SCALE, normalizeAfterEffect } from '../../deck';
import { fillTextPlaceholders as fill } from '../../platform';
import { Checkbox, Hint, PaneRow, Select } from '../controls';
import { type KeyedNode, nodeLabel } from '../edit/targeting';
import { useMotionTexts } from './motionTexts';
import { NumberField } from './NumberField';

interface FieldsProps {
  choice: EffectChoice;
  /** The slide's other elements. */
  triggers: readonly KeyedNode[];
  /** `dragged` names the field that is being dragged. */
  onPatch(patch: Partial<EffectChoice>, dragged?: string): void;
}

export function AdvancedEffectFields({ choice, triggers, onPatch }: FieldsProps) {
  const m = useMotionTexts();
  const { after, pathScale = 1 } = choice;
  const isPath = choice.effect.startsWith('path.');
  const scaled = (scale = 1) => ({
    pathScale: Math.abs(scale - 1) < 1e-9 ? undefined : clamp(scale, MIN_PATH_SCALE, MAX_PATH_SCALE),
  });
  const scaleRange = { min: MIN_PATH_SCALE, max: MAX_PATH_SCALE, step: 0.05, value: pathScale };
  return (
    <>
      {(choice.build === 'word' || choice.build === 'letter') && (
        <PaneRow label={m.unitGap}>
          <NumberField
            label={m.unitGap}
            value={choice.unitGapPct ?? 10}
            min={0}
            max={100}
            onCommit={(gap) => onPatch({ unitGapPct: gap && clamp(gap, 0, 100) })}
          />
        </PaneRow>
      )}
      <Select
        label={m.trigger}
        value={choice.trigger ?? ''}
        options={[['', m.triggerNone], ...triggers.map((node) => [node.key, nodeLabel(node)] as const)]}
        onChange={(key) => onPatch({ trigger: key || undefined })}
      />
      <Select
        label={m.repeat}
        value={String(choice.repeat ?? '')}
        options={[
          ['', m.repeatOnce],
          ...[2, 3, 5, 10].map((n) => [`${n}`, fill(m.times, { n })] as const),
          ['untilNextClick', m.repeatUntilClick],
          ['untilEnd', m.repeatUntilEnd],
        ]}
        onChange={(repeat) =>
          onPatch({
            repeat: repeat === 'untilNextClick' || repeat === 'untilEnd' ? repeat : Number(repeat) || undefined,
          })
        }
      />
      {(['rewind', 'reverse', ...(isPath ? (['pathReverse'] as const) : [])] as const).map((field) => (
        <Checkbox
          key={field}
          label={m[field]}
          on={!!choice[field]}
          onChange={(on) => onPatch({ [field]: on || undefined })}
        />
      ))}
      {isPath && (
        <PaneRow label={m.pathSize}>
          <input
            type="range"
            aria-label={m.pathSize}
            {...scaleRange}
            onChange={({ target }) => onPatch(scaled(target.valueAsNumber), 'pathScale')}
          />
          <NumberField label={m.pathSize} {...scaleRange} onCommit={(scale) => onPatch(scaled(scale))} />
        </PaneRow>
      )}
      {(['smoothStart', 'smoothEnd', 'bounceEnd'] as const).map((field) => (
        <PaneRow key={field} label={m[field]}>
          <NumberField
            label={m[field]}
            value={choice[field] && Math.round(choice[field] * 100)}
            min={0}
            max={100}
            step={5}
            onCommit={(percent = 0) => onPatch({ [field]: clamp(percent, 0, 100) / 100 || undefined })}
          />
          %
        </PaneRow>
      ))}
      <Select
        label={m.level}
        value={String(choice.level ?? '')}
        options={[['', m.afterNone], ...['1', '2', '3', '4', '5'].map((level) => [level, level] as const)]}
        onChange={(level) => onPatch({ level: Number(level) || undefined })}
      />
      <Select
        label={m.after}
        value={after?.kind ?? ''}
        options={[
          ['', m.afterNone],
          ['dim', m.afterDim],
          ['hide', m.afterHide],
          ['hideOnNextClick', m.afterHideNext],
        ]}
        onChange={(kind) => onPatch({ after: normalizeAfterEffect({ ...after, kind }) })}
      />
      {after?.kind === 'dim' && (
        <PaneRow label={m.afterDim}>
          <input
            type="color"
            aria-label={m.afterDim}
            value={after.color}
            onChange={({ target }) => onPatch({ after: { kind: 'dim', color: target.value } }, 'dim')}
          />
        </PaneRow>
      )}
      <Hint>{m.showAdvancedHint}</Hint>
    </>
  );
}
