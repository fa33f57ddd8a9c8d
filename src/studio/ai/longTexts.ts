// The texts that are too long for their slides as these stand now: a stored deck doesn't keep what its first check found.
import { type LayoutWarning, type SlideSpec, shortenTargets } from '../../deck';
import type { ShownSlide } from '../session/scenes';

const SAY_TOO_LONG: readonly LayoutWarning['code'][] = ['overflow', 'small', 'wordBreak', 'overlap'];

/** For `collectShortenTargets`. */
export const slidesWithLongTexts = (shown: readonly ShownSlide[]): SlideSpec[] =>
  shown.flatMap(({ slide, scene }) =>
    scene.warnings.some(({ code }) => SAY_TOO_LONG.includes(code))
      ? { ...slide, qa: { warnings: scene.warnings, tries: 0, shorten: shortenTargets(slide, scene) } }
      : [],
  );
