import type { SlideContent } from '../model/slideContent';
import { WHITE } from '../scene/colors';
import { Drawing, nodeIdSequence, type Place, toBox } from '../scene/primitives';
import { type Box, type TextNode, textBlockHeight } from '../scene/sceneNode';
import { HEADING_BAND_HEIGHT } from '../scene/tokens';
import type { ThemeColors } from '../themes/deckTheme';
import { bodyMinPt, type LayoutBuilder, type LayoutContext, scaledPt } from './layoutContext';
import { buildTextNode, type TextStyle } from './textNode';

export type SlideWords = string | readonly string[];
export const slideParagraphs = (words: SlideWords): readonly string[] => (typeof words === 'string' ? [words] : words);

// Pieces of text styles, to be spread.
export const mid = { valign: 'middle' } as const;
export const ctr = { align: 'center' } as const;
export const centred = { align: 'center', valign: 'middle' } as const;
export const edit = { editable: true } as const;
export const BODY = { step: 'body', role: 'body', editable: true } as const;
export const ITEM_TITLE = { step: 'h2', role: 'label', bold: true, editable: true } as const;
export const fixedLabel = (fixedPt: number, color: string) => ({ step: 'label', role: 'label', bold: true, valign: 'middle', fixedPt, color }) as const;
export const numeral = (fixedPt: number, color: string) => ({ ...fixedLabel(fixedPt, color), role: 'number' }) as const;

/** What a generic layout draws on. It measures from the content box, never from the slide. */
export class LayoutCanvas extends Drawing {
  /** The content box, with its right and bottom edges. */
  readonly B: Box & { r: number; b: number };
  /** What is left of it under the heading. */
  readonly Q: Box;
  readonly c: ThemeColors;
  /** A picture or a symbol stands beside the content. */
  readonly narrow: boolean;

  constructor(readonly ctx: LayoutContext) {
    super(nodeIdSequence(ctx.slideId));
    const { x, y, w, h } = ctx.contentBox;
    this.B = { x, y, w, h, r: x + w, b: y + h };
    this.Q = { x, y: y + HEADING_BAND_HEIGHT + 0.15, w, h: h - HEADING_BAND_HEIGHT - 0.15 };
    this.c = ctx.theme.colors;
    this.narrow = w < 9;
  }

  text(place: Place, words: SlideWords, style: TextStyle): TextNode | undefined {
    return this.add(buildTextNode(this.ctx, this.ids, { ...style, box: toBox(place), paragraphs: slideParagraphs(words) }));
  }

  /** How a text would fit, without drawing it. */
  probe([w, h]: readonly [w: number, h: number], words: SlideWords, style: TextStyle): TextNode | undefined {
    return buildTextNode(this.ctx, nodeIdSequence('probe'), { ...style, box: { x: 0, y: 0, w, h }, paragraphs: slideParagraphs(words) });
  }

  /** Sibling texts share the size of the one that has least room, unless one doesn't fit at all. `style` draws them so. */
  groupFitSize(room: readonly [w: number, h: number], texts: readonly string[], style: TextStyle) {
    const alone = texts.flatMap((text) => this.probe(room, text, style) ?? []);
    if (!alone.length) return { usedH: 0, overflow: false, style };
    const common = { ...style, stretchPt: Math.min(...alone.map((node) => node.fontSize)), keepsSize: true };
    const together = alone.map((node) => (node.fontSize === common.stretchPt ? node : this.probe(room, node.paragraphs, common)));
    const overflow = alone.some((node) => node.overflow);
    return { usedH: Math.max(...together.map(textBlockHeight)), overflow, style: overflow ? style : common };
  }

  /** White on a photo. */
  ink(color: string): string {
    return this.ctx.overlay ? WHITE : color;
  }

  /** Running text that grows up to a size where there is room. */
  growingBody(largest: number, color = this.c.body): TextStyle {
    return { ...BODY, color, minPt: bodyMinPt(this.ctx), stretchPt: scaledPt(this.ctx, largest) };
  }

  /** The slide's one strong sentence. */
  statement({ emphasis }: SlideContent): TextStyle {
    return { step: 'title', role: 'body', fontRole: 'heading', color: this.c.heading, bold: true, ...mid, ...edit, emphasis, emphasisColor: this.c.primary };
  }

  bar(place: Place): void {
    this.rect(place, { fill: this.c.primary });
  }

  /** The template's own radius for cards, where it has one. */
  radius(otherwise: number): number {
    return this.ctx.theme.style.cardRadius ?? otherwise;
  }
}

export const layoutBuilder =
  (draw: (s: LayoutCanvas, content: SlideContent) => void): LayoutBuilder =>
  (content, ctx) => {
    const canvas = new LayoutCanvas(ctx);
    draw(canvas, content);
    return canvas.nodes;
  };
