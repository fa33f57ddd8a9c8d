import { getAppLocale } from '../../platform';
import type { SlideLocale } from '../layouts/layoutContext';
import type { SlideScene } from '../model/slideScene';
import type { LayoutWarning } from '../model/slideSpec';
import { type Box, hasVisibleText, type SceneNode, type TextNode, textBlockHeight } from '../scene/sceneNode';
import { SLIDE_WIDTH } from '../scene/tokens';
import type { DeckTheme } from '../themes/deckTheme';
import { groundsBehind, worstContrast } from './backdrop';
import { boxCentre, boxContains, boxOverlapArea } from './geometry';

export const isCollidable = (node: SceneNode): boolean => node.collide && node.kind !== 'rect' && node.kind !== 'line';

/** Large text needs less. `scale` is the slide's width against the wide canvas. */
export const requiredContrast = ({ fontSize, bold }: TextNode, scale: number): number =>
  fontSize >= (bold ? 14 : 18) * scale ? 3 : 4.5;

export function textBlockExtent(node: TextNode): [top: number, bottom: number] {
  const height = Math.min(node.box.h, textBlockHeight(node));
  const top = node.box.y + (node.box.h - height) * { top: 0, middle: 0.5, bottom: 1 }[node.valign];
  return [top, top + height];
}

function* elementWarnings(scene: SlideScene, index: number, safeMargin: number): Generator<LayoutWarning> {
  const node = scene.nodes[index]!;
  const scale = scene.width / SLIDE_WIDTH;
  const { id: nodeId, box, role } = node;
  const text = node.kind === 'text' && hasVisibleText(node) ? node : undefined;
  if (text?.overflow) yield { code: 'overflow', nodeId };
  if (text?.wordBreak) yield { code: 'wordBreak', nodeId };
  if (text && role === 'body' && text.fontSize < 19 * scale - 0.05) yield { code: 'small', nodeId, pt: text.fontSize };
  const toEdge = Math.min(box.x, box.y, scene.width - box.x - box.w, scene.height - box.y - box.h);
  if (isCollidable(node) && role !== 'chrome' && toEdge < safeMargin * scale - 0.001) yield { code: 'margin', nodeId };
  if (!text || role === 'chrome' || role === 'decor') return;
  const [ratio, required] = [
    worstContrast(text.color, groundsBehind(scene, index, text)),
    requiredContrast(text, scale),
  ];
  if (ratio < required) yield { code: 'contrast', nodeId, ratio: Math.round(ratio * 100) / 100, required };
}

/** Nothing for an empty card. */
function filledShare({ box }: SceneNode, later: SceneNode[]): number | undefined {
  const inside = later.filter((node) => {
    const { x, y } = boxCentre(node.box);
    return isCollidable(node) && node.kind !== 'image' && boxContains(box, x, y);
  });
  // A key sentence stands alone on purpose.
  if (inside.some(({ key }) => key === 'statement.main')) return 1;
  const edges = inside.flatMap((node) =>
    node.kind === 'text' ? textBlockExtent(node) : [node.box.y, node.box.y + node.box.h],
  );
  const extent = Math.max(...edges) - Math.min(...edges);
  return extent > 0 ? extent / box.h : undefined;
}

/** The cards of a row are as tall as the fullest needs, so a short text beside a long one is none of them. */
function* barelyFilledCards({ nodes }: SlideScene, scale: number): Generator<SceneNode> {
  const cards = nodes.flatMap((node, index) => {
    const isTallCard = node.kind === 'rect' && node.role === 'container' && node.box.h >= 1.3 * scale;
    const share = isTallCard ? filledShare(node, nodes.slice(index + 1)) : undefined;
    return share === undefined ? [] : { node, isFilled: share >= 0.42 };
  });
  for (const { node, isFilled } of cards) {
    const isBesideFilled = cards.some(
      (other) => other.isFilled && other.node.box.y === node.box.y && other.node.box.h === node.box.h,
    );
    if (!isFilled && !isBesideFilled) yield node;
  }
}

/** Scaling rounds each box by itself, so that rows which touch can share a sliver as long as the slide. */
function overlaps(a: Box, b: Box, scale: number): boolean {
  const withoutSliver = { x: b.x + 0.002, y: b.y + 0.002, w: b.w - 0.004, h: b.h - 0.004 };
  return boxOverlapArea(a, b) > 0.01 * scale ** 2 + 1e-9 && boxOverlapArea(a, withoutSliver) > 0;
}

/** Everything that is visibly wrong with a finished scene. */
export function checkSceneLayout(scene: SlideScene, theme: DeckTheme): LayoutWarning[] {
  const { nodes } = scene;
  const scale = scene.width / SLIDE_WIDTH;
  const warnings = nodes.flatMap((_, index) => [...elementWarnings(scene, index, theme.grid.safe)]);
  for (const { id } of barelyFilledCards(scene, scale)) warnings.push({ code: 'sparse', nodeId: id });
  const content = nodes.filter(isCollidable);
  content.forEach((a, index) => {
    for (const b of content.slice(index + 1))
      if (overlaps(a.box, b.box, scale)) warnings.push({ code: 'overlap', a: a.id, b: b.id });
  });
  return warnings;
}

export const countHardWarnings = (warnings: readonly LayoutWarning[]): number =>
  warnings.filter(({ code }) => code !== 'sparse').length;

export const WARNING_TEXTS: Record<LayoutWarning['code'], Record<SlideLocale, string>> = {
  overflow: { ko: '글이 칸을 넘칩니다', en: 'text overflows its box' },
  overlap: { ko: '요소가 겹칩니다', en: 'elements overlap' },
  margin: { ko: '안전 여백을 벗어납니다', en: 'outside the safe margin' },
  contrast: { ko: '글자와 배경의 대비가 낮습니다', en: 'low text contrast' },
  small: { ko: '글자가 너무 작습니다', en: 'text is too small' },
  sparse: { ko: '내용이 상자를 거의 채우지 못합니다', en: 'content barely fills its box' },
  wordBreak: { ko: '긴 낱말이 중간에서 끊겼습니다', en: 'a long word is broken mid-word' },
};

/** "text overflows its box x2 / elements overlap" */
export function summarizeWarnings(warnings: readonly LayoutWarning[], locale: SlideLocale = getAppLocale()): string {
  const counts = new Map<LayoutWarning['code'], number>();
  for (const { code } of warnings) counts.set(code, (counts.get(code) ?? 0) + 1);
  return [...counts]
    .map(([code, count]) => (WARNING_TEXTS[code]?.[locale] ?? code) + (count > 1 ? ` x${count}` : ''))
    .join(' / ');
}
