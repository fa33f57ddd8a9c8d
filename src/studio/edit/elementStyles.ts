import type { ElementStyle, SlideContent, SlideSpec } from '../../deck';
import { clamp, present, unlessEmpty } from '../../deck';
import { nonEmptyItemIndexes, withItem } from './textSlots';

export type StylePatch = Omit<ElementStyle, 'sizeStep' | 'anchor'> & { sizeStep?: number };
type Anchor = ElementStyle['anchor'];
export const SIZE_MIN_PT = 6;
export const SIZE_MAX_PT = 200;

export const hasStyleOverride = ({ anchor: _, ...style }: ElementStyle): boolean =>
  Object.values(style).some((value) => value !== undefined);

export function clearElementStyles(slide: SlideSpec, keys: readonly string[]): SlideSpec {
  const entries = Object.entries(slide.styles ?? {});
  const kept = entries.filter(([key]) => !keys.includes(key));
  return kept.length === entries.length ? slide : present({ ...slide, styles: unlessEmpty(Object.fromEntries(kept)) });
}

export const clearElementStyle = (slide: SlideSpec, key: string): SlideSpec => clearElementStyles(slide, [key]);

/** An undefined field of the patch is removed, and so is a size step of 0. An indent of 0 is one: a list has its own. */
export function setElementStyle(slide: SlideSpec, key: string, patch: StylePatch, anchor?: Anchor): SlideSpec {
  const merged = { ...slide.styles?.[key], ...patch, ...(anchor && { anchor }) };
  const style = present({
    ...merged,
    sizeStep: ([-2, -1, 1, 2] as const).find((step) => step === merged.sizeStep),
  });
  return hasStyleOverride(style)
    ? { ...slide, styles: { ...slide.styles, [key]: style } }
    : clearElementStyle(slide, key);
}

export const toHalves = (value: number): number => Math.round(value * 2) / 2;

/** One size smaller or larger; null at the end. Where a size in points was chosen, a step would change nothing. */
export function resizePatch(style: ElementStyle | undefined, step: -1 | 1): StylePatch | null {
  const sizePt = style?.sizePt;
  const sizeStep = (style?.sizeStep ?? 0) + step;
  if (!sizePt) return Math.abs(sizeStep) > 2 ? null : { sizeStep };
  const pt = clamp(toHalves(sizePt * (1 + step / 10)), SIZE_MIN_PT, SIZE_MAX_PT);
  return pt === sizePt ? null : { sizePt: pt };
}

export const reanchorElementStyle = (slide: SlideSpec, key: string, anchor: Anchor): SlideSpec =>
  slide.styles?.[key] ? setElementStyle(slide, key, {}, anchor) : slide;

/** The item whose icon an element shows. */
export function iconSlotForKey(
  key: string,
  shown: string,
  content: SlideContent,
): { index: number; current?: string } | null {
  const index = nonEmptyItemIndexes(content)[Number(/^items\.(\d+)\.icon$/.exec(key)?.[1])];
  if (index === undefined) return null;
  const current = content.items[index]?.icon;
  return current && current !== shown ? null : { index, current };
}

export const setItemIcon = (content: SlideContent, index: number, icon: string | undefined): SlideContent =>
  withItem(content, index, { icon });
