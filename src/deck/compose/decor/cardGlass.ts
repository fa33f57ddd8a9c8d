import { Drawing, type NodeIds, stroke, veil } from '../../scene/primitives';
import type { RectNode, SceneNode } from '../../scene/sceneNode';
import type { DeckTheme } from '../../themes/deckTheme';
import type { CardGlass } from '../../themes/template';

const transparencyOf = (alpha: number): number => Math.round((1 - alpha) * 100);

export const glassPane = (color: string, glass: CardGlass): Pick<RectNode, 'fill' | 'line'> => ({
  fill: veil(color, transparencyOf(glass.fillAlpha)),
  line: stroke(glass.borderColor, glass.borderWidth, transparencyOf(glass.borderAlpha)),
});

/** Two soft lights from beyond the slide's edges, for the glass to let through. */
export function buildGlassGlow(theme: DeckTheme, ids: NodeIds): SceneNode[] {
  const glow = theme.style.cardGlass?.glow;
  if (!glow) return [];
  const d = new Drawing(ids);
  const glass = { kind: 'glow', soft: 0.6 } as const;
  d.ellipse([-1.4, 3.4, 6.8, 5.6], { fill: veil(glow.colors[0], transparencyOf(glow.alphas[0])), glass });
  d.ellipse([8.4, -1.6, 6.2, 5], { fill: veil(glow.colors[1], transparencyOf(glow.alphas[1])), glass });
  return d.nodes;
}

/** Turns the plain, opaque cards of a template with glass into glass. */
export function applyCardGlass(nodes: SceneNode[], theme: DeckTheme): SceneNode[] {
  const glass = theme.style.cardGlass;
  if (!glass) return nodes;
  return nodes.map((node) => {
    const isCard = node.kind === 'rect' && node.role === 'container' && (node.shape === 'rect' || node.shape === 'roundRect');
    if (!isCard || !node.fill || node.fill.transparency || node.shadow || node.glass) return node;
    return { ...node, ...glassPane(node.fill.color, glass), glass: { kind: 'card', sheenColor: glass.sheenColor, sheenAlpha: glass.sheenAlpha } };
  });
}
