import { MAX_ADVANCE_SECONDS } from '../../deck';
import { textChoices } from '../../platform';
import { Switch } from '../../platform/ui';
import { ChangedDot, Hint, PaneRow, Tool } from '../controls';
import { resetMotion } from '../session/deckCommands';
import { editMotion } from '../session/openDeck';
import { useStudio } from '../session/studioState';
import { useDeckView, useOpenDeck } from '../session/useDeck';
import {
  deckHasMotionOverrides,
  motionSettingsDiffer,
  setAdvance,
  setBuildMode,
  setMotionIntensity,
  setMotionSpeed,
  sliderToSpeed,
  speedToSlider,
} from './motionEdits';
import { useMotionTexts } from './motionTexts';
import { NumberField } from './NumberField';

export function EffectsBar() {
  const m = useMotionTexts();
  const open = useOpenDeck();
  const { motion } = useDeckView();
  const differs = motionSettingsDiffer(
    motion,
    useStudio(({ prefs }) => prefs.motionDefault),
  );
  const dot = (setting: keyof typeof differs) => <ChangedDot on={differs[setting]} label={m.changedDot} />;
  const { advance } = motion;
  const speedText = motion.speed.toFixed(2);
  return (
    <section className="hv-pw-stack" aria-label={m.title} data-testid="ppt-effects-group">
      <h2>
        {m.title}
        <Tool
          className="hv-end"
          title={m.resetDeckTitle}
          disabled={!deckHasMotionOverrides(motion) && !Object.values(differs).includes(true)}
          onClick={() => resetMotion(open)}
        >
          {m.resetDeck}
        </Tool>
      </h2>
      <Hint>{m.hint}</Hint>
      <PaneRow label={m.intensity} mark={dot('intensity')}>
        <Switch
          label={m.intensity}
          value={motion.intensity}
          options={textChoices(m.intensityOptions)}
          onChange={(intensity) => editMotion(open, (now) => setMotionIntensity(now, intensity))}
        />
      </PaneRow>
      <PaneRow label={m.speed} mark={dot('speed')}>
        <span className="hv-cap">{m.speedFast} 0.50</span>
        <input
          id="hv-mo-speed"
          type="range"
          min={-1}
          max={1}
          step={0.05}
          aria-label={m.speed}
          title={m.speedScaleHint}
          aria-valuetext={`${speedText} (${m.speedScaleHint})`}
          value={-speedToSlider(motion.speed)}
          // The first step of a key would snap back to the middle.
          onKeyDown={({ key, currentTarget }) =>
            motion.speed === 1 &&
            key.startsWith('Arrow') &&
            currentTarget.stepUp(key === 'ArrowLeft' || key === 'ArrowDown' ? -1 : 1)
          }
          onChange={({ target }) =>
            editMotion(open, (now) => setMotionSpeed(now, sliderToSpeed(-target.valueAsNumber)), {
              coalesce: 'speed',
              drag: true,
            })
          }
        />
        <span className="hv-cap">2.00 {m.speedSlow}</span>
        <Tool
          title={m.speedReset}
          disabled={motion.speed === 1}
          onClick={() => editMotion(open, (now) => setMotionSpeed(now, 1))}
        >
          {speedText}
        </Tool>
      </PaneRow>
      <PaneRow label={m.build} mark={dot('buildMode')}>
        <Switch
          label={m.build}
          value={motion.buildMode}
          options={textChoices({ auto: m.buildAuto, click: m.buildClick })}
          onChange={(mode) => editMotion(open, (now) => setBuildMode(now, mode))}
        />
        {motion.buildMode === 'click' && <Hint>{m.clickHint}</Hint>}
      </PaneRow>
      <PaneRow label={m.advance} mark={dot('advance')}>
        <Switch
          label={m.advance}
          value={advance.mode}
          options={textChoices({ click: m.advanceClick, auto: m.advanceAuto })}
          onChange={(mode) => mode !== advance.mode && editMotion(open, (now) => setAdvance(now, mode))}
        />
        {advance.mode === 'auto' && (
          <>
            <NumberField
              label={m.advanceSeconds}
              value={advance.seconds}
              min={1}
              max={MAX_ADVANCE_SECONDS}
              onCommit={(seconds = 0) => editMotion(open, (now) => setAdvance(now, 'auto', seconds))}
            />
            <span className="hv-cap">{m.advanceSeconds}</span>
          </>
        )}
      </PaneRow>
    </section>
  );
}
