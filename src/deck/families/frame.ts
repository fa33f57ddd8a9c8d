import { type SlideWords, slideParagraphs } from '../layouts/canvas';
import { headingTextWidth, type LayoutContext, pickSlideLocaleText, scaledPt } from '../layouts/layoutContext';
import { buildTextNode, defaultFontRole, type TextStyle } from '../layouts/textNode';
import type { SlideContent } from '../model/slideContent';
import type { LayoutId } from '../model/slideSpec';
import { contrastRatio, WHITE } from '../scene/colors';
import { Drawing, nodeIdSequence, type Place, toBox } from '../scene/primitives';
import { fitsBadly, type NodeRole, type TextNode, textBlockHeight } from '../scene/sceneNode';
import { SERIF_FACE } from '../scene/tokens';
import { READABLE_PT } from '../text/fit';
import { pointColors, type ThemeColors } from '../themes/deckTheme';
import type { PointColors } from '../themes/palettes';

/** A builder's way to say that it can't draw this slide well. It is no failure: the next way is tried. */
export class Declined extends Error {}

export function decline(reason: string): never {
  throw new Declined(reason);
}

export interface FrameOptions {
  /** How far the frame's edges lie inside the content box. */
  inset: readonly [left: number, right: number];
  /** Whether the family can draw in such surroundings at all. */
  suits(ctx: LayoutContext): boolean;
  editable: boolean;
  /** Headings and numbers take the heading font by their role, not only when they ask for it. */
  fontByRole: boolean;
}

/** For families whose boxes stand at fixed heights: they have no room for a logo. */
export const FAMILY_FRAME: FrameOptions = { inset: [0.3, 0.2], suits: (ctx) => !ctx.overlay && ctx.contentBox.y <= 0.72, editable: false, fontByRole: false };
/** For families that measure from the top of the content box and need the slide's width. */
export const VARIANT_FRAME: FrameOptions = { inset: [0.25, 0.25], suits: (ctx) => !ctx.overlay && !ctx.rightImage, editable: true, fontByRole: true };

export interface FamilyText extends Pick<TextStyle, 'color' | 'bold' | 'align' | 'valign' | 'emphasis' | 'verseNumbers' | 'keepsSize'> {
  /** Fitted between two sizes, or set at one. */
  size: number | readonly [min: number, max: number];
  /** In the heading font: bold unless that is the serif, and a heading unless `role` says otherwise. */
  head?: boolean;
  scripture?: boolean;
  role?: NodeRole;
  lines?: number;
  ls?: number;
  edit?: boolean;
  /** An ornament: it may run out of its box and under other texts. */
  decor?: boolean;
  emphasisColor?: string;
}

// Pieces of text styles, to be spread.
export const ONE_LINE = { lines: 1, valign: 'middle' } as const;
export const LABEL = { role: 'label', bold: true, ...ONE_LINE } as const;
/** Scripture is read aloud, also from the last row: it grows to fill its place. */
export const SCRIPTURE_SIZE = [19.5, 44] as const;
export const NUMERAL = { role: 'number', decor: true } as const;

/** The strip above the footer that a deep panel fills. */
export const PANEL_HEIGHT = 6.62;

/** What a family's builder or skin draws on. */
export class Frame extends Drawing {
  readonly c: ThemeColors;
  /** The left and right edge, and the width between them. */
  readonly L: number;
  readonly R: number;
  readonly W: number;
  readonly top: number;
  readonly bottom: number;

  constructor(
    readonly ctx: LayoutContext,
    private readonly options: FrameOptions,
    idPrefix = ctx.slideId,
  ) {
    super(nodeIdSequence(idPrefix), { strokeWidth: 1.75 });
    const { x, y, w, h } = ctx.contentBox;
    this.c = ctx.theme.colors;
    this.L = x + options.inset[0];
    this.R = x + w - options.inset[1];
    this.W = this.R - this.L;
    this.top = y + 0.15;
    this.bottom = Math.min(y + h, 6.55);
  }

  get dark(): boolean {
    return contrastRatio(WHITE, this.c.background) > 6;
  }

  requireFullWidth(): void {
    if (this.W < 11.1) decline('needs the full width');
  }

  /** A fixed caption in the slide's language. */
  t(korean: string, english: string): string {
    return pickSlideLocaleText(this.ctx, korean, english);
  }

  point(index: number): PointColors {
    return pointColors(this.c, index);
  }

  /** A fitted text that isn't drawn yet. */
  fit(key: string, place: Place, words: SlideWords, style: FamilyText): TextNode | undefined {
    const { size, head, decor, role = head ? 'heading' : 'body' } = style;
    const node = buildTextNode(this.ctx, this.ids, {
      box: toBox(place),
      paragraphs: slideParagraphs(words),
      step: 'body',
      role: decor ? 'decor' : role,
      fontRole: style.scripture ? 'scripture' : head ? 'heading' : this.options.fontByRole ? defaultFontRole(role) : 'body',
      color: style.color,
      bold: style.bold ?? (head && this.ctx.theme.style.headingFace !== SERIF_FACE),
      align: style.align,
      valign: style.valign,
      maxLines: style.lines,
      lineSpacing: style.ls,
      editable: !decor && (style.edit ?? this.options.editable),
      fixedPt: typeof size === 'number' ? size : undefined,
      minPt: typeof size === 'number' ? undefined : size[0],
      stretchPt: typeof size === 'number' ? undefined : scaledPt(this.ctx, size[1]),
      emphasis: style.emphasis,
      emphasisColor: style.emphasisColor ?? this.c.primary,
      verseNumbers: style.verseNumbers,
      keepsSize: style.keepsSize,
    });
    return node && Object.assign(node, { key, collide: !decor });
  }

  text(key: string, place: Place, words: SlideWords, style: FamilyText): TextNode | undefined {
    return this.add(this.fit(key, place, words, style));
  }

  /** Texts that stand side by side get one size, that of the one with least room. Gives the style to draw them with. */
  alike(texts: readonly string[], [w, h]: readonly [w: number, h: number], style: FamilyText & { size: readonly [number, number] }): FamilyText {
    const fitted = texts.flatMap((text) => this.fit('', [0, 0, w, h], text, { ...style, keepsSize: true }) ?? []);
    if (!fitted.length || fitted.some(fitsBadly)) return style;
    const smallest = Math.min(...fitted.map((node) => node.fontSize));
    return { ...style, size: [style.size[0], smallest / (scaledPt(this.ctx, 100) / 100)], keepsSize: true };
  }

  /** Declines a size that the last row can't read. */
  readable(style: FamilyText): FamilyText {
    const { size } = style;
    return (typeof size === 'number' ? size : size[1]) < READABLE_PT ? decline('too small for the last row') : style;
  }

  /** A small running label outside the content. */
  chrome(key: string, place: Place, text: string, { size, ...style }: FamilyText & { size: number }): void {
    const node = this.text(key, place, text, { ...style, size: [size, size], role: 'chrome', ...ONE_LINE });
    if (node) node.collide = false;
  }

  hairline(ends: Parameters<Drawing['line']>[0], key?: string): void {
    this.line(ends, this.c.border, 0.75, { key });
  }

  /** How wide a pill or tag must be for its text: at least `least`, and no wider than its room. */
  tagWidth(text: string, pt: number, least: number, room: number): number {
    return Math.min(room, Math.max(least, headingTextWidth(this.ctx, text, pt) / this.ctx.theme.fitSafety + 0.4));
  }

  /** Draws something if it can be drawn well, and else leaves no trace. */
  attempt(draw: () => void): boolean {
    const before = this.nodes.length;
    try {
      draw();
      if (!this.nodes.slice(before).some(fitsBadly)) return true;
    } catch (error) {
      if (!(error instanceof Declined)) throw error;
    }
    this.nodes.length = before;
    return false;
  }
}

/** Moves a text to a height and makes its box as tall as its lines; gives that height. */
export function snapBoxToText(node: TextNode, y: number): number {
  node.box = { ...node.box, y, h: textBlockHeight(node) + 0.06 };
  node.valign = 'top';
  return node.box.h;
}

export type FamilyBuilder = (f: Frame, content: SlideContent) => void;

export interface SkinPlace {
  content: SlideContent;
  /** What the layout is called, in the slide's language. Nothing on the cover. */
  section: string;
  x0: number;
  x1: number;
  compact: boolean;
}

export interface Family {
  frame: FrameOptions;
  builders: Partial<Record<LayoutId, FamilyBuilder>>;
  /** Its mark above the layouts that it doesn't draw itself, and how far they move down for it. */
  skin: { inset: number; paint(f: Frame, place: SkinPlace): void };
}

/** The same builders, declining where a picture or a symbol stands beside the content. */
export function needingFullWidth(builders: Record<string, FamilyBuilder>): Family['builders'] {
  const guarded = Object.entries(builders).map(([layout, draw]): [string, FamilyBuilder] => [
    layout,
    (f, content) => {
      f.requireFullWidth();
      draw(f, content);
    },
  ]);
  return Object.fromEntries(guarded);
}
