import { create } from 'zustand';
import {
  BLACK,
  backgroundColorBehind,
  clamp,
  colorChannels,
  contrastRatio,
  normalizeHexColor,
  roundTo,
  type SceneNode,
  type SlideScene,
  strongestInk,
  type ThemeColors,
  WHITE,
} from '../../deck';
import { jsonReader, listOf, storedValue } from '../../platform';

export const MIN_TEXT_CONTRAST = 4.5;
const RECENT_COLORS_MAX = 4;

/** The first six different ones. */
export const themeSwatches = (colors: ThemeColors) =>
  (['primary', 'deep', 'heading', 'body', 'background', 'onDeep', 'muted', 'surfaceAlt'] as const)
    .map((role) => ({ role, hex: colors[role].toUpperCase() }))
    .filter(({ hex }, at, all) => all.findIndex((other) => other.hex === hex) === at)
    .slice(0, 6);

/** The same hue and saturation. */
function shadesOf(color: string) {
  const channels = colorChannels(color).map((channel) => channel / 255);
  const lightness = (Math.max(...channels) + Math.min(...channels)) / 2;
  const room = (at: number) => Math.min(at, 1 - at);
  const at = (wanted: number) =>
    channels
      .map((channel) => wanted + (room(lightness) && ((channel - lightness) * room(wanted)) / room(lightness)))
      .map((channel) =>
        Math.round(clamp(channel, 0, 1) * 255)
          .toString(16)
          .padStart(2, '0'),
      )
      .join('')
      .toUpperCase();
  return { lightness, at };
}

/** Lighter or darker by as little as it takes. */
export function fixContrastColor(color: string, background: string, minimum = MIN_TEXT_CONTRAST): string {
  const { lightness, at } = shadesOf(color);
  for (let step = 0; step <= 100; step++) {
    const readable = [lightness + step / 100, lightness - step / 100]
      .filter((each) => each >= 0 && each <= 1)
      .map(at)
      .filter((shade) => contrastRatio(shade, background) >= minimum);
    if (readable.length) return strongestInk(background, readable);
  }
  return strongestInk(background, [BLACK, WHITE]);
}

/** None on a photo without a veil. */
export const backdropOfTextNode = (scene: SlideScene, node: SceneNode): string | undefined =>
  backgroundColorBehind(scene, scene.nodes.indexOf(node), node);

export interface ContrastReport {
  ratio: number;
  /** Only when the ratio is too low. */
  fixed?: string;
}

export function textContrastReport(scene: SlideScene, node: SceneNode): ContrastReport | undefined {
  const backdrop = backdropOfTextNode(scene, node);
  if (!backdrop || node.kind !== 'text') return undefined;
  const ratio = contrastRatio(node.color, backdrop);
  return {
    ratio: roundTo(ratio, 2),
    fixed: ratio < MIN_TEXT_CONTRAST ? fixContrastColor(node.color, backdrop) : undefined,
  };
}

const newest = (colors: readonly unknown[]) =>
  [...new Set(colors.flatMap((color) => normalizeHexColor(color) ?? []))].slice(0, RECENT_COLORS_MAX);

const stored = storedValue<string[]>({
  key: 'halvenmoor.pptStudio.recentColors',
  read: jsonReader((value) => newest(listOf(value))),
  write: JSON.stringify,
  fallback: [],
});

export const useRecentColors = create(() => ({ recent: stored.get() }));

export function rememberColor(color: string): void {
  const recent = newest([color, ...useRecentColors.getState().recent]);
  useRecentColors.setState({ recent });
  stored.set(recent);
}
