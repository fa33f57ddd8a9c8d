import { BLACK, bestContrastInk, firstStepToward, WHITE } from '../scene/colors';
import type { SceneNode } from '../scene/sceneNode';
import { type Backdrop, groundsBehind, worstContrast } from './backdrop';
import { requiredContrast } from './layoutChecks';

/** The nearest lighter or darker colour that stands out from every backdrop; the colour itself if none does. */
export function repairTextContrast(color: string, backdrops: readonly string[], required: number): string {
  const passes = (ink: string) => worstContrast(ink, backdrops) >= required;
  if (passes(color)) return color;
  const [lighter, darker] = [WHITE, BLACK].map((target) => firstStepToward(color, target, passes));
  return (darker && (!lighter || darker.step < lighter.step) ? darker : lighter)?.color ?? color;
}

/** A text at the very limit of "large" falls under it when the slide is scaled to 16:9. */
const JUST_ABOVE_THE_LIMIT = 1.001;

/**
 * A builder can't know every ground that 99 looks, a brand colour, glass or a photo put under its inks. So last of all,
 * each text, numeral and icon that would not stand out is moved by the least that helps. The user's own colours come later.
 */
export function keepInksReadable(scene: Backdrop, darkInk: string): SceneNode[] {
  return scene.nodes.map((node, index) => {
    if ((node.kind !== 'text' && node.kind !== 'icon') || node.faint) return node;
    const grounds = groundsBehind(scene, index, node);
    const required = node.kind === 'text' && node.role !== 'decor' ? requiredContrast(node, JUST_ABOVE_THE_LIMIT) : 3;
    const readable = (ink: string) => {
      if (worstContrast(ink, grounds) >= required) return ink;
      // White has no hue to keep, and would only turn a dull grey.
      if (ink === WHITE) return repairTextContrast(bestContrastInk(grounds[0]!, [WHITE, darkInk]), grounds, required);
      // The thin strokes of an icon still look dim at the bare limit.
      return repairTextContrast(node.kind === 'icon' ? repairTextContrast(ink, grounds, 4.5) : ink, grounds, required);
    };
    const color = readable(node.color);
    if (node.kind === 'icon' || !node.spans) return color === node.color ? node : { ...node, color };
    return {
      ...node,
      color,
      spans: node.spans.map((runs) => runs.map((run) => (run.color ? { ...run, color: readable(run.color) } : run))),
    };
  });
}
