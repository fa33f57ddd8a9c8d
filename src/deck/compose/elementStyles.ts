/*
 * Lays the user's styles over a composed scene. `applyElementStyles` matches styles to node
 * positions, restyles the matched nodes, renews their overflow warnings and finally sorts by `z`.
 * Text whose letters or alignment change goes through `rewrapTextNode`, while a mere change of
 * colour keeps its lines. Positions refer to the build order throughout, so sorting has to come
 * last; `restoreNodeOrder` undoes it by the keys kept in `zBase`.
 */
import { deckFontById, registerCustomFace } from '../model/deckFonts';
import { type ElementStyle, nodeAnchor, normalizeHangIndent } from '../model/elementStyle';
import { present, roundTo } from '../model/fields';
import type { SlideScene } from '../model/slideScene';
import type { LayoutWarning } from '../model/slideSpec';
import type { FontRole, SceneNode, TextNode } from '../scene/sceneNode';
import { isStartAligned } from '../text/textLines';
import { rewrapTextNode, type StyleContext } from './rewrapText';

type Styles = Readonly<Record<string, ElementStyle>>;

/** A style follows its text to another key; where the text was edited, it stays on its key. By the elements' positions. */
export function matchElementStyles(
  nodes: readonly SceneNode[],
  styles: Styles,
): { styles: Map<number, ElementStyle>; unmatched: string[] } {
  const anchors = nodes.map(nodeAnchor);
  const claimed = new Map<number, ElementStyle>();
  // A style without an anchor is content with the key alone. A missing key gives -1 either way.
  const atKey =
    (field: 'role' | 'textHash') =>
    (key: string, { anchor }: ElementStyle) => {
      const index = nodes.findIndex((node) => node.key === key);
      return !anchor || anchor[field] === anchors[index]?.[field] ? index : -1;
    };
  const atText = (_: string, { anchor }: ElementStyle) => {
    const found = anchors.flatMap(({ role, textHash }, i) =>
      !claimed.has(i) && role === anchor?.role && textHash === anchor.textHash ? i : [],
    );
    // Two elements with the same role and text leave it open which was meant, so the style is not
    // moved.
    return found.length === 1 ? found[0]! : -1;
  };
  let waiting = Object.entries(styles);
  // The order matters. Exact matches claim their nodes first, then moved texts are looked for, and
  // only then does a key with the same role suffice. With the role first, a style would stay on
  // its old key after two cards were swapped.
  for (const find of [atKey('textHash'), atText, atKey('role')])
    waiting = waiting.filter(([key, style]) => {
      const index = find(key, style);
      if (index < 0 || claimed.has(index)) return true;
      claimed.set(index, style);
      return false;
    });
  return { styles: claimed, unmatched: waiting.map(([key]) => key) };
}

export const unmatchedStyleKeys = (scene: SlideScene, styles: Styles | undefined): string[] =>
  styles ? matchElementStyles(scene.nodes, styles).unmatched : [];

function inFontRole(
  node: TextNode,
  wanted: FontRole,
  ownFace: string | undefined,
  { theme, deckFonts }: StyleContext,
): TextNode {
  // Without a scripture face in the theme or the deck, scripture is set as body text.
  const fontRole = wanted === 'scripture' && !theme.fonts.scriptureFace && !deckFonts?.scripture ? 'body' : wanted;
  if (fontRole === node.fontRole) return node;
  const themeFace = { scripture: theme.fonts.scriptureFace, heading: theme.style.headingFace, body: undefined }[
    fontRole
  ];
  // The element's own font wins over the deck's, and the deck's over the theme's.
  const fontFace = ownFace ?? deckFonts?.[fontRole]?.face ?? themeFace;
  if (fontFace) registerCustomFace(fontFace, fontRole === 'scripture');
  const spacingOf = (role: FontRole) => theme.lineSpacing[role === 'heading' ? role : 'body'];
  // Spacing follows the new role only if it was the old role's default; a value set otherwise is
  // kept.
  const lineSpacing = node.lineSpacing === spacingOf(node.fontRole) ? spacingOf(fontRole) : node.lineSpacing;
  return present({ ...node, fontRole, fontFace, lineSpacing });
}

export function applyTextStyle(node: TextNode, style: ElementStyle, ctx: StyleContext): TextNode {
  const { color = node.color, bold = node.bold, align = node.align, sizePt, sizeStep } = style;
  const face = deckFontById(style.font)?.face;
  // A size in points wins over steps. A step is a tenth of the composed size: 20 pt with step 2
  // becomes 24, with step -3 it becomes 14, and the result never falls below 1.
  const fontSize = sizePt ?? (sizeStep ? Math.max(1, roundTo(node.fontSize * (1 + 0.1 * sizeStep), 1)) : node.fontSize);
  const styled = {
    ...(style.fontRole ? inFontRole(node, style.fontRole, face, ctx) : node),
    color,
    bold,
    align,
    fontSize,
  };
  const hangIndent = !node.verse && isStartAligned(align) ? normalizeHangIndent(style.hangIndent) : undefined;
  // Returning early keeps the very same `lines` array, by which `applyElementStyles` sees that
  // nothing was wrapped again.
  const keepsLines = (['fontRole', 'fontSize', 'bold', 'align'] as const).every(
    (field) => styled[field] === node[field],
  );
  if (keepsLines && hangIndent === undefined) return styled;
  return rewrapTextNode(isStartAligned(align) ? styled : { ...styled, verse: undefined }, ctx, { face, hangIndent });
}

export function applyNodeStyle(node: SceneNode, style: ElementStyle, ctx: StyleContext): SceneNode {
  if (node.kind === 'text') return applyTextStyle(node, style, ctx);
  if (node.kind === 'image') return node;
  if (node.kind !== 'rect') return { ...node, color: style.color ?? node.color };
  // The node's own line width overrides the 1, which serves for a shape that had no line.
  return {
    ...node,
    ...(style.fill && { fill: { ...node.fill, color: style.fill } }),
    ...(style.line && { line: { width: 1, ...node.line, color: style.line } }),
  };
}

const layerOf = ({ role }: SceneNode): number => (role === 'background' ? 0 : role === 'chrome' ? 2 : 1);

/** The background stays below and the footer above, whatever the others' `z`. */
export function orderNodesByZ(nodes: SceneNode[], zByPosition: ReadonlyMap<number, number>): SceneNode[] {
  if (!zByPosition.size) return nodes;
  // Nodes without a `z` use their position, so a given `z` is measured against positions. Ties,
  // and nodes in the outer layers, keep their order because the sort is stable.
  return nodes
    .map((node, i) => ({ node, layer: layerOf(node), z: zByPosition.get(i) ?? i }))
    .sort((a, b) => a.layer - b.layer || (a.layer === 1 ? a.z - b.z : 0))
    .map(({ node }) => node);
}

export function applyElementStyles(scene: SlideScene, styles: Styles | undefined, ctx: StyleContext): SlideScene {
  const matched = styles && matchElementStyles(scene.nodes, styles).styles;
  if (!matched?.size) return scene;
  // The copy of the node list and of the scene lets the loop replace entries and delete the
  // texture without touching the scene passed in.
  const result = { ...scene, nodes: [...scene.nodes] };
  const zByPosition = new Map<number, number>();
  for (const [index, style] of matched) {
    const node = scene.nodes[index]!;
    const styled = applyNodeStyle(node, style, ctx);
    result.nodes[index] = styled;
    if (style.fill && node.role === 'background') delete result.texture;
    if (style.z !== undefined && layerOf(node) === 1) zByPosition.set(index, style.z);
    // Only rewrapped text needs a new verdict: its old overflow warning is dropped and added again
    // if the text still doesn't fit.
    if (node.kind !== 'text' || styled.kind !== 'text' || styled.lines === node.lines) continue;
    const overflow: LayoutWarning[] = styled.overflow ? [{ code: 'overflow', nodeId: node.id }] : [];
    result.warnings = [
      ...result.warnings.filter((warning) => warning.code !== 'overflow' || warning.nodeId !== node.id),
      ...overflow,
    ];
  }
  const keys = new Set(scene.nodes.flatMap(({ key }) => key ?? []));
  // The build order is recorded only if each node has a key of its own; otherwise the keys
  // couldn't bring it back.
  if (zByPosition.size && keys.size === scene.nodes.length) result.zBase = [...keys];
  return { ...result, nodes: orderNodesByZ(result.nodes, zByPosition) };
}

/** The scene in the order in which it was built: automatic motion reads items from that. */
export function restoreNodeOrder(scene: SlideScene): SlideScene {
  if (!scene.zBase) return scene;
  const byKey = new Map(scene.nodes.map((node) => [node.key, node]));
  const nodes = scene.zBase.flatMap((key) => byKey.get(key) ?? []);
  // If a key no longer finds its node, the scene stays as sorted rather than losing elements.
  return nodes.length === scene.nodes.length ? { ...scene, nodes } : scene;
}
