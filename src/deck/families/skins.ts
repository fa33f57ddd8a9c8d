import { type LayoutContext, pickSlideLocaleText } from '../layouts/layoutContext';
import type { LayoutDefinition } from '../layouts/registry';
import type { SlideContent } from '../model/slideContent';
import type { LayoutId } from '../model/slideSpec';
import { fitsBadly, type SceneNode } from '../scene/sceneNode';
import { FAMILY_FRAME, type Family, Frame } from './frame';

function asSkinChrome(node: SceneNode): SceneNode {
  if (!node.key || node.key.startsWith('!!')) return node;
  return { ...node, role: 'chrome', collide: false, key: `chrome.skin.${node.key.replace(/^(decor\.|chrome\.)?(skin\.)?/, '')}` };
}

const outlineOf = (nodes: SceneNode[]): string => nodes.map(({ kind, role }) => kind + role).join();
const smallestBodySize = (nodes: SceneNode[]): number => Math.min(...nodes.flatMap((node) => (node.kind === 'text' && node.role === 'body' ? node.fontSize : [])));
const countMisfits = (nodes: SceneNode[]): number => nodes.filter(fitsBadly).length;

const PRAYER = ['기도', 'Prayer'] as const;
/** The sermon's own sentences need no name. */
const IS_SERMON: Partial<Record<LayoutId, true>> = { textRows: true, statementHero: true };

/** A text that stays this large may shrink a little, so that the heading stands where it does on the deck's other slides. */
const LARGE_PT = 24;

/**
 * The generic layout under the family's mark: in full where the layout can move down without loss, else small.
 * Nothing when the slide would be the worse for it.
 */
export function applyFamilySkin(skin: Family['skin'], layout: LayoutDefinition, content: SlideContent, ctx: LayoutContext): SceneNode[] | undefined {
  if (ctx.overlay || layout.id === 'photoSplit') return undefined;
  const { logo, contentBox } = ctx;
  const { x, y, w, h } = contentBox;
  const base = layout.build(content, ctx);
  const besideLogo = y > 0.72;
  const section = ctx.intent === 'title' || IS_SERMON[layout.id] ? '' : pickSlideLocaleText(ctx, ...(ctx.intent === 'prayer' ? PRAYER : layout.section));
  const isLeft = logo && logo.x < x;
  const place = {
    content,
    section: section === content.heading.trim() ? '' : section,
    x0: besideLogo ? Math.max(x + 0.8, isLeft ? logo.x + logo.w + 0.4 : 0) : x,
    x1: besideLogo ? Math.min(x + w - 0.9, logo && !isLeft ? logo.x - 0.5 : Infinity) : x + w,
  };
  const skinned = (nodes: SceneNode[], compact: boolean) => {
    const frame = new Frame(ctx, FAMILY_FRAME, `${ctx.slideId}:skin`);
    skin.paint(frame, { ...place, compact });
    const all = [...frame.nodes.map(asSkinChrome), ...nodes];
    return countMisfits(all) <= countMisfits(base) ? all : undefined;
  };
  if (!base.length) return undefined;
  const lowered = besideLogo ? [] : layout.build(content, { ...ctx, contentBox: { x, y: y + skin.inset, w, h: h - skin.inset } });
  const losesLittle = outlineOf(lowered) === outlineOf(base) && smallestBodySize(lowered) >= Math.min(smallestBodySize(base) - 1, LARGE_PT);
  return (losesLittle && skinned(lowered, false)) || skinned(base, true);
}
