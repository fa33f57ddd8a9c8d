import { restoreNodeOrder } from '../compose/elementStyles';
import { clamp, clampedIf, ownEntry, present, roundTo } from '../model/fields';
import { type DeckMotion, MAX_SPEED, MIN_SPEED, type SlideMotion } from '../model/motionRecord';
import type { SlideScene } from '../model/slideScene';
import { autoStepsForSlide } from './autoSteps';
import { autoEntranceSteps } from './legacySteps';
import {
  autoTransitionForSlide,
  effectiveDeckMotion,
  type LegacyMotionPrefs,
  type MovingSlide,
  scaleEffectChoice,
  scaleTransitionChoice,
} from './motionDefaults';
import { findSceneNode, type MotionStep, paragraphLineRanges, type SceneMotion } from './sceneMotion';
import { slideMotionSeconds } from './schedule';

function withUserSteps(
  automatic: MotionStep[],
  scene: SlideScene,
  { effects = {}, order = [] }: SlideMotion,
): MotionStep[] {
  const steps = [...automatic];
  for (const [nodeKey, choice] of Object.entries(effects)) {
    if (!findSceneNode(scene, nodeKey)) continue;
    const found = steps.findIndex((step) => step.nodeKey === nodeKey);
    const at = found < 0 ? steps.length : found;
    if (choice === 'off') steps.splice(at, 1);
    else
      steps[at] = {
        nodeKey,
        source: 'user',
        choice: present({ ...choice, trigger: choice.trigger && findSceneNode(scene, choice.trigger)?.key }),
      };
  }
  const rank = ({ nodeKey }: MotionStep) => [...order, nodeKey].indexOf(nodeKey);
  return steps.sort((a, b) => rank(a) - rank(b));
}

/** The file has a paragraph for each line: only with ranges does a build take as many clicks there as here. */
function withLineRanges(step: MotionStep, scene: SlideScene): MotionStep {
  if (step.choice.build !== 'para') return step;
  const ranges = paragraphLineRanges(findSceneNode(scene, step.nodeKey));
  return { ...step, choice: present({ ...step.choice, ranges, build: ranges ? 'para' : 'whole' }) };
}

/** What each scene plays and exports: the user's choices over the automatic ones. `prefs` count only without a record. */
export function buildDeckMotionPlan(
  scenes: readonly SlideScene[],
  slides: readonly MovingSlide[],
  record: DeckMotion | undefined,
  family: string | undefined,
  prefs: LegacyMotionPrefs = {},
): SceneMotion[] {
  const motion = effectiveDeckMotion({ motion: record, slides }, prefs);
  const { legacy, advance } = motion;
  const speed = clampedIf(motion.speed, MIN_SPEED, MAX_SPEED) ?? 1;
  // A show that goes on by itself may not stop at a slide that comes without a transition.
  const least = advance.mode === 'auto' ? { id: 'cut' } : null;
  return scenes.map(restoreNodeOrder).map((scene, index) => {
    if (motion.intensity === 'none')
      return { transition: advance.mode === 'auto' ? { id: 'cut', advanceAfter: advance.seconds } : null, steps: [] };
    const slide = slides[index] ?? { id: scene.slideId };
    const own = ownEntry(motion.slides, slide.id) ?? {};
    const automatic = !legacy
      ? autoStepsForSlide(scene, slide, motion, family)
      : legacy.elements === 'none'
        ? []
        : autoEntranceSteps(scene, legacy.elements);
    const steps = withUserSteps(automatic, scene, own).map((step) =>
      withLineRanges({ ...step, choice: scaleEffectChoice(step.choice, speed) }, scene),
    );
    const wished =
      own.transition ?? legacy?.transition ?? autoTransitionForSlide(scene, scenes[index - 1], slide, motion, family);
    const chosen = wished && wished !== 'off' ? wished : least;
    if (!chosen) return { transition: null, steps };
    const transition = scaleTransitionChoice(chosen, speed, !own.transition && !!legacy);
    if (advance.mode === 'click' || transition.advanceAfter !== undefined) return { transition, steps };
    const advanceAfter = clamp(
      roundTo((legacy ? 0 : slideMotionSeconds(steps, scene)) + advance.seconds, 3),
      0,
      86_400,
    );
    return { transition: { ...transition, advanceAfter }, steps };
  });
}
