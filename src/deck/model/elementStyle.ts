import { fieldsOf } from '../../platform';
import type { FontRole, NodeRole, SceneNode, TextAlign } from '../scene/sceneNode';
import { deckFontById, FONT_ROLES } from './deckFonts';
import { finiteIf, flagIf, fnv1a32Hex, hashIf, oneOf, present, readMap, textIf, unlessEmpty } from './fields';

/** What the user changed on one element. */
export interface ElementStyle {
  color?: string;
  fill?: string;
  line?: string;
  fontRole?: FontRole;
  bold?: boolean;
  sizeStep?: -2 | -1 | 1 | 2;
  sizePt?: number;
  align?: TextAlign;
  hangIndent?: number | 'auto';
  z?: number;
  font?: string;
  /** Finds the element again when its key has moved. */
  anchor?: { role: NodeRole; textHash: string };
}

// biome-ignore format: reads as a list
const NODE_ROLES: readonly NodeRole[] = ['background', 'decor', 'container', 'heading', 'subheading', 'body', 'label', 'number', 'caption', 'icon', 'image', 'chrome'];

const colorIf = (value: unknown) => textIf(value, /^[0-9a-f]{6}$/i)?.toUpperCase();
const toHalves = (value: number) => Math.round(value * 2) / 2;

export function normalizeHangIndent(value: unknown): ElementStyle['hangIndent'] {
  if (value === 'auto') return value;
  const syllables = toHalves(finiteIf(value) ?? -1);
  return syllables >= 0 && syllables <= 8 ? syllables : undefined;
}

/** Null when nothing but an anchor is left. */
export function normalizeElementStyle(raw: unknown): ElementStyle | null {
  const stored = fieldsOf(raw);
  const pt = finiteIf(stored.sizePt) ?? 0;
  const style = present<ElementStyle>({
    color: colorIf(stored.color),
    fill: colorIf(stored.fill),
    line: colorIf(stored.line),
    fontRole: oneOf(stored.fontRole, FONT_ROLES),
    bold: flagIf(stored.bold),
    sizeStep: oneOf(stored.sizeStep, [-2, -1, 1, 2]),
    sizePt: pt >= 6 && pt <= 200 ? toHalves(pt) : undefined,
    align: oneOf(stored.align, ['left', 'center', 'right', 'justify', 'distribute']),
    hangIndent: normalizeHangIndent(stored.hangIndent),
    z: finiteIf(stored.z),
    font: deckFontById(stored.font)?.id,
  });
  if (!unlessEmpty(style)) return null;
  const anchor = fieldsOf(stored.anchor);
  const [role, textHash] = [oneOf(anchor.role, NODE_ROLES), hashIf(anchor.textHash)];
  return role && textHash ? { ...style, anchor: { role, textHash } } : style;
}

export const normalizeElementStyles = (raw: unknown): Record<string, ElementStyle> | undefined =>
  unlessEmpty(readMap(raw, (style, key) => /^[\w.!#-]{1,160}$/.test(key) && normalizeElementStyle(style)));

export function nodeAnchor(node: SceneNode): { role: NodeRole; textHash: string } {
  const text = node.kind === 'text' ? node.paragraphs.join('\n') : node.kind === 'icon' ? node.name : '';
  return { role: node.role, textHash: fnv1a32Hex(text) };
}
