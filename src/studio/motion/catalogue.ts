// The motion library as the studio offers it: one item for each effect or transition, with its variants.
import { useEffect } from 'react';
import { create } from 'zustand';
import {
  type EffectChoice,
  type EffectClass,
  type LocalText,
  loadMotionLibrary,
  type MotionEffect,
  type MotionLibrary,
  present,
  roundTo,
  type TransitionChoice,
} from '../../deck';
import { runOnce } from '../../platform';

export interface MotionItem {
  id: string;
  name: LocalText;
  section: 'subtle' | 'exciting' | 'dynamic' | 'basic' | 'more' | 'path';
  fidelity: 'same' | 'similar' | 'simple';
  flash: boolean;
  /** Undefined is the plain form. */
  variants: (string | undefined)[];
  defaultVariant?: string;
  cls?: EffectClass;
}
export type StudioEffect = MotionItem & Pick<MotionEffect, 'cls' | 'defaultDur' | 'text'>;

export const EFFECT_CLASSES = ['entr', 'emph', 'exit', 'path'] as const;
export const QUICK_TRANSITIONS = ['fade', 'push', 'wipe', 'cover', 'pull', 'split', 'reveal', 'zoom'];
export const DEFAULT_TRANSITION_SECONDS = 0.7;
export const INSTANT_EFFECT_MAX_MS = 1;

const QUICK_EFFECTS: Record<EffectClass, string[]> = {
  entr: ['fade', 'wipe', 'fly', 'zoom', 'appear', 'riseUp'],
  emph: ['flashBulb', 'growShrink', 'teeter', 'spin', 'darken', 'wave'],
  exit: ['fade', 'wipe', 'fly', 'zoom', 'appear', 'dissolve'],
  path: ['down', 'up', 'left', 'right', 'arcDown', 'zigzag'],
};

type LibraryRow = Pick<MotionEffect, 'id' | 'variant' | 'name' | 'flags'> & {
  repro: string;
  isDefaultVariant?: boolean;
};

function grouped<Row extends LibraryRow, More>(rows: readonly Row[], more: (first: Row) => More) {
  return [...new Set(rows.map(({ id }) => id))].map((id) => {
    const own = rows.filter((row) => row.id === id);
    const first = own[0]!;
    return {
      id,
      name: first.name,
      fidelity: (['same', 'similar'] as const).find((level) => level === first.repro) ?? ('simple' as const),
      flash: own.some(({ flags }) => flags.flash),
      variants: own.map(({ variant }) => variant),
      defaultVariant: (own.find((row) => row.isDefaultVariant) ?? own.find((row) => !row.variant) ?? first).variant,
      ...more(first),
    };
  });
}

const effectSection = ({ cls, presetID }: MotionEffect): MotionItem['section'] =>
  cls === 'path' ? cls : presetID <= (cls === 'emph' ? 9 : 23) ? 'basic' : 'more';

export const studioMotionLists = ({
  transitions,
  effects,
}: MotionLibrary): { transitions: MotionItem[]; effects: StudioEffect[] } => ({
  transitions: grouped(
    transitions.transitions.filter(({ id }) => id !== 'none'),
    ({ group }) => ({ section: group }),
  ),
  effects: grouped(
    effects.effects.filter(({ id }) => !id.endsWith('.custom')),
    (row) => ({ section: effectSection(row), cls: row.cls, defaultDur: row.defaultDur, text: row.text }),
  ),
});

const useLists = create(() => ({
  status: 'loading' as 'loading' | 'ready' | 'error',
  transitions: [] as MotionItem[],
  effects: [] as StudioEffect[],
}));

const loadStudioMotionLists = runOnce(async () =>
  useLists.setState({ status: 'ready', ...studioMotionLists(await loadMotionLibrary().catch(loadMotionLibrary)) }),
);

export function useStudioMotionLists() {
  useEffect(() => void loadStudioMotionLists().catch(() => useLists.setState({ status: 'error' })), []);
  return useLists();
}

export function searchMotionItems<Item extends MotionItem>(items: readonly Item[], query: string): Item[] {
  const terms = query.toLowerCase().split(/\s+/);
  return items.filter(({ id, name }) =>
    terms.every((term) => `${name.ko}${name.en}${id}`.toLowerCase().replace(/\s/g, '').includes(term)),
  );
}

export const pickByIds = <Item extends MotionItem>(items: readonly Item[], ids: readonly string[]): Item[] =>
  ids.flatMap((id) => items.find((item) => item.id === id) ?? []);

export function quickEffects(effects: readonly StudioEffect[], current: StudioEffect | undefined): StudioEffect[] {
  const cls = current?.cls ?? 'entr';
  const quick = pickByIds(
    effects,
    QUICK_EFFECTS[cls].map((name) => `${cls}.${name}`),
  );
  return current && !quick.includes(current) ? [current, ...quick] : quick;
}

export const transitionChoiceFor = ({ id, defaultVariant }: MotionItem): TransitionChoice =>
  present({ id, variant: defaultVariant, dur: DEFAULT_TRANSITION_SECONDS });

/** A new effect keeps of the old one what it can do. */
export function effectChoiceFor(
  { id, defaultVariant, defaultDur, text }: StudioEffect,
  current?: EffectChoice,
): EffectChoice {
  const { start = 'after', delay = 0, build = 'whole', dur = 0.5 } = current ?? {};
  return {
    effect: id,
    variant: defaultVariant,
    dur: roundTo(defaultDur > INSTANT_EFFECT_MAX_MS ? defaultDur / 1000 : dur, 2),
    start,
    delay,
    build: (build === 'word' || build === 'letter') && !text[build] ? 'whole' : build,
  };
}
