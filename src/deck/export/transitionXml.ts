import { clampedIf } from '../model/fields';
import { MAX_EFFECT_SECONDS, MIN_EFFECT_SECONDS, type TransitionChoice } from '../model/motionRecord';
import { findTransitionEntry, type TransitionCatalog } from '../motion/library/lookup';
import { secondsToMs } from '../motion/schedule';
import { xmlAttributes } from './pptxPackage';

/** For readers that know an extension, and for those that don't. */
export const alternateContent = (prefix: string, namespace: string, choice: string, fallback: string): string =>
  `<mc:AlternateContent xmlns:mc="http://schemas.openxmlformats.org/markup-compatibility/2006"><mc:Choice xmlns:${prefix}="${namespace}" Requires="${prefix}">${choice}</mc:Choice><mc:Fallback>${fallback}</mc:Fallback></mc:AlternateContent>`;

export function buildTransitionXml(choice: TransitionChoice, catalog: TransitionCatalog): string {
  const entry = findTransitionEntry(catalog, choice.id, choice.variant);
  if (!entry?.body) return '';
  const [ms, advTm] = [
    clampedIf(choice.dur, MIN_EFFECT_SECONDS, MAX_EFFECT_SECONDS),
    clampedIf(choice.advanceAfter, 0, 86_400),
  ].map((seconds) => seconds && secondsToMs(seconds));
  const spd = ms ? (ms <= 500 ? 'fast' : ms <= 750 ? 'med' : 'slow') : (choice.spd ?? 'med');
  const plain = `<p:transition${xmlAttributes({ spd, advTm })}>${entry.fallback}</p:transition>`;
  if (entry.tier === 'base' && !ms) return plain;
  const prefix = entry.tier === 'base' ? 'p14' : entry.tier;
  const attributes = xmlAttributes({
    spd,
    'xmlns:p14': !!ms && prefix !== 'p14' && catalog.ns.p14,
    'p14:dur': ms,
    advTm,
  });
  return alternateContent(prefix, catalog.ns[prefix], `<p:transition${attributes}>${entry.body}</p:transition>`, plain);
}
