// How each family of templates moves when the user has chosen nothing.
import { ownEntry } from '../model/fields';
import type { MotionStyleId, TransitionChoice } from '../model/motionRecord';
import { SLIDE_TEMPLATES } from '../themes/catalogue';
import type { StyleFamily } from '../themes/template';

/** Livelier is quicker. */
export const INTENSITY_DURATION_FACTORS = { subtle: 1, standard: 0.9, lively: 0.8 };

export interface PresetEffect {
  effect: string;
  variant?: string;
  dur: number;
}
type PresetTransition = TransitionChoice & { dur: number };

export interface StyleMotionPreset extends Record<'label' | 'heading' | 'verse' | 'icon' | 'number', PresetEffect> {
  id: MotionStyleId;
  tr: { base: PresetTransition } & Partial<
    Record<'cover' | 'closing' | 'divider' | 'scripture' | 'morph', PresetTransition>
  >;
  statement: PresetEffect & { gapPct?: number };
  card: PresetEffect & { stagger: number };
  line: PresetEffect | null;
  decor: PresetEffect | null;
  decorStagger: number;
  /** On covers, lines are drawn one after another. */
  pathSeq?: boolean;
  symbolPulse?: boolean;
}

const fade = (dur: number) => ({ effect: 'entr.fade', dur });
const wipe = (dur: number) => ({ effect: 'entr.wipe', variant: 'fromLeft', dur });
const zoom = (dur: number) => ({ effect: 'entr.fadedZoom', variant: 'in', dur });
const rise = (dur: number) => ({ effect: 'entr.ascend', dur });
const tr = (id: string, dur: number, variant?: string): PresetTransition => ({ id, ...(variant && { variant }), dur });
const ends = (transition: PresetTransition) => ({ cover: transition, closing: transition });

// biome-ignore format: reads as a table
export const STYLE_MOTION_PRESETS: Readonly<Record<StyleFamily, StyleMotionPreset>> = {
  editorial: {
    id: 'editorial', tr: { base: tr('fade', 0.7), ...ends(tr('fade', 1, 'thruBlk')), divider: tr('reveal', 0.9, 'l') },
    label: wipe(0.6), heading: wipe(0.6), statement: { ...fade(0.6), gapPct: 12 }, verse: fade(0.35), card: { ...fade(0.6), stagger: 0.12 },
    icon: fade(0.6), number: zoom(0.6), line: wipe(0.5), decor: fade(0.8), decorStagger: 0.06,
  },
  minimal: {
    id: 'minimal', tr: { base: tr('fade', 1), ...ends(tr('fade', 1.2, 'thruBlk')), divider: tr('fade', 1) },
    label: fade(0.8), heading: fade(0.9), statement: { ...fade(0.8), gapPct: 18 }, verse: fade(0.5), card: { ...fade(0.8), stagger: 0.25 },
    icon: fade(0.8), number: fade(1), line: wipe(0.8), decor: fade(1.4), decorStagger: 0.12,
  },
  pastel: {
    id: 'pastel', tr: { base: tr('push', 0.6, 'l'), ...ends(tr('fade', 0.8)), divider: tr('split', 0.7, 'horz.out') },
    label: rise(0.5), heading: rise(0.5), statement: { ...rise(0.5), gapPct: 12 }, verse: rise(0.35), card: { ...zoom(0.5), stagger: 0.1 },
    icon: zoom(0.5), number: zoom(0.5), line: wipe(0.4), decor: fade(0.6), decorStagger: 0.06,
  },
  poster: {
    id: 'poster', tr: { base: tr('push', 0.6, 'l'), ...ends(tr('fade', 0.8)), divider: tr('wipe', 0.7, 'r') },
    label: wipe(0.45), heading: wipe(0.55), statement: { ...zoom(0.45), gapPct: 12 }, verse: fade(0.35), card: { ...rise(0.55), stagger: 0.06 },
    icon: zoom(0.45), number: zoom(0.5), line: wipe(0.4), decor: fade(0.7), decorStagger: 0.06,
  },
  typeset: {
    id: 'typeset', tr: { base: tr('fade', 0.8) },
    label: fade(0.6), heading: fade(0.6), statement: { ...rise(0.6), gapPct: 20 }, verse: fade(0.4), card: { ...fade(0.5), stagger: 0.1 },
    icon: fade(0.5), number: zoom(0.5), line: null, decor: null, decorStagger: 0,
  },
  journey: {
    id: 'journey', tr: { base: tr('fade', 0.8), cover: tr('fade', 0.9), scripture: tr('fade', 0.8), morph: tr('morph', 1, 'byObject') },
    label: fade(0.5), heading: wipe(0.6), statement: { ...fade(0.6), gapPct: 15 }, verse: fade(0.4), card: { ...rise(0.55), stagger: 0.06 },
    icon: zoom(0.45), number: zoom(0.5), line: wipe(0.35), decor: fade(0.6), decorStagger: 0.06, pathSeq: true,
  },
  magazine: {
    id: 'magazine', tr: { base: tr('pan', 0.8, 'u'), ...ends(tr('fade', 0.9)), divider: tr('fade', 0.8) },
    label: wipe(0.5), heading: wipe(0.5), statement: { ...fade(0.6), gapPct: 12 }, verse: fade(0.4), card: { ...fade(0.6), stagger: 0.12 },
    icon: fade(0.6), number: zoom(0.6), line: wipe(0.5), decor: fade(0.6), decorStagger: 0.06,
  },
};

export function motionStyleFor(styleId: string | undefined, family: string | undefined): StyleMotionPreset | undefined {
  const presetOf = (id = '') => ownEntry<StyleMotionPreset>(STYLE_MOTION_PRESETS, id);
  if (styleId !== 'seasonal') return presetOf(styleId ?? family);
  const base = presetOf(family) ?? STYLE_MOTION_PRESETS.editorial;
  const decorStagger = Math.max(base.decorStagger, 0.06);
  return {
    ...base,
    id: styleId,
    tr: { ...base.tr, ...ends(tr('fade', 1)) },
    decor: fade(1),
    decorStagger,
    symbolPulse: true,
  };
}

/** The feasts of the year move alike; nearly every other template moves as its family does. */
export const TEMPLATE_MOTION_FAMILY: Readonly<Record<string, MotionStyleId>> = {
  ...Object.fromEntries(
    Object.values(SLIDE_TEMPLATES).map(({ id, group, style }) => [id, group === 'season' ? 'seasonal' : style.family]),
  ),
  darkglass: 'minimal',
};

export const templateMotionFamily = (templateId: string): MotionStyleId | undefined =>
  ownEntry(TEMPLATE_MOTION_FAMILY, templateId);
