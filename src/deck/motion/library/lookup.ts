// The catalogues of PowerPoint's effects and transitions. Their data loads on first use.
import type { LocalText } from '../../themes/template';

export type EffectClass = 'entr' | 'emph' | 'exit' | 'path';

export interface MotionEffect {
  /** The id, with ":" and the variant where it has one. */
  key: string;
  id: string;
  variant?: string;
  isDefaultVariant: boolean;
  cls: EffectClass;
  presetID: number;
  presetSubtype: number;
  /** Milliseconds. */
  defaultDur: number;
  scalable: boolean;
  /** Whether a text can come word by word, or letter by letter. */
  text: { word: boolean; letter: boolean };
  name: LocalText;
  flags: { flash?: boolean };
  /** How near our player comes to PowerPoint. */
  repro: 'same' | 'similar';
  /** One `p:par` of a slide's timing, with placeholders in double braces. The file gets it, and our player plays it. */
  xml: string;
}

export type TransitionTier = 'base' | 'p14' | 'p15' | 'p159';

export interface TransitionEntry {
  key: string;
  id: string;
  variant?: string;
  /** The extension of the file format that it needs. */
  tier: TransitionTier;
  /** What stands in `p:transition`, and what for readers without that extension. */
  body: string;
  fallback: string;
  group: 'subtle' | 'exciting' | 'dynamic';
  name: LocalText;
  flags: { threeD?: boolean; particle?: boolean; flash?: boolean };
  repro: 'same' | 'similar' | 'approx' | 'fallback';
}

export interface EffectCatalog {
  effects: readonly MotionEffect[];
}
export interface TransitionCatalog {
  ns: Readonly<Record<Exclude<TransitionTier, 'base'>, string>>;
  transitions: readonly TransitionEntry[];
}
export interface MotionLibrary {
  effects: EffectCatalog;
  transitions: TransitionCatalog;
}

export const variantKey = (id: string, variant?: string): string => (variant ? `${id}:${variant}` : id);

const indexes = new WeakMap<object, Map<string, unknown>>();

/** An unknown variant gives the id's default. */
function find<Entry extends { key: string; id: string }>(
  entries: readonly Entry[],
  isDefault: (entry: Entry) => boolean,
  id: string,
  variant?: string,
): Entry | undefined {
  let index = indexes.get(entries) as Map<string, Entry> | undefined;
  if (!index) {
    index = new Map(entries.map((entry) => [entry.key, entry]));
    for (const entry of entries) if (isDefault(entry) || !index.has(entry.id)) index.set(entry.id, entry);
    indexes.set(entries, index);
  }
  return index.get(variantKey(id, variant)) ?? index.get(id);
}

export const findEffectEntry = ({ effects }: EffectCatalog, id: string, variant?: string): MotionEffect | undefined =>
  find(effects, (entry) => entry.isDefaultVariant, id, variant);

export const findTransitionEntry = (
  { transitions }: TransitionCatalog,
  id: string,
  variant?: string,
): TransitionEntry | undefined => find(transitions, (entry) => !entry.variant, id, variant);

interface Placeholders {
  nextId(): number;
  shapeId: number;
  nodeType: string;
  delayMs: number;
  durMs: number;
}

export function fillEffectXml(
  { xml, defaultDur }: MotionEffect,
  { nextId, shapeId, nodeType, delayMs, durMs }: Placeholders,
): string {
  const fixed: Record<string, unknown> = {
    SP: shapeId,
    NODE: nodeType,
    DELAY: delayMs,
    D: durMs,
    'D-1': Math.max(0, durMs - 1),
  };
  return xml.replace(/\{\{(ID|SP|NODE|DELAY|D|D-1|S:(\d+))\}\}/g, (_, name: string, ms?: string) =>
    String(ms ? Math.max(1, Math.round((Number(ms) * durMs) / (defaultDur || durMs))) : (fixed[name] ?? nextId())),
  );
}
