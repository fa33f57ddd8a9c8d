/**
 * What a slide is drawn from. Lengths are inches; font sizes, strokes and shadows are points; colours are six
 * upper-case hexadecimal digits without "#"; a transparency runs from 0 (opaque) to 100.
 */

export interface Point {
  x: number;
  y: number;
}
export interface Box extends Point {
  w: number;
  h: number;
}

export type NodeRole =
  | 'background'
  | 'decor'
  | 'container'
  | 'heading'
  | 'subheading'
  | 'body'
  | 'label'
  | 'number'
  | 'caption'
  | 'icon'
  | 'image'
  | 'chrome';
export type FontRole = 'heading' | 'body' | 'scripture';
export type TextAlign = 'left' | 'center' | 'right' | 'justify' | 'distribute';
export type VerticalAlign = 'top' | 'middle' | 'bottom';
/** The names of PowerPoint's preset shapes. */
export type ShapeName =
  | 'rect'
  | 'roundRect'
  | 'ellipse'
  | 'chevron'
  | 'homePlate'
  | 'rightArrow'
  | 'downArrow'
  | 'triangle'
  | 'trapezoid'
  | 'diamond'
  | 'blockArc';

export interface Fill {
  color: string;
  transparency?: number;
}
export interface Outline extends Fill {
  width: number;
}
export interface Shadow {
  blur: number;
  offset: number;
  opacity: number;
  color?: string;
}
/** Degrees, clockwise from "right"; the thickness is a share of the box's smaller side. */
export interface Arc {
  start: number;
  end: number;
  thickness: number;
}
export type Glass = { kind: 'card'; sheenColor: string; sheenAlpha: number } | { kind: 'glow'; soft: number };

interface NodeBase {
  id: string;
  box: Box;
  role: NodeRole;
  /** Stays the same when the slide is composed again: styles and motion hang on it. "!!" marks what users can't select. */
  key?: string;
  editable: boolean;
  /** Content, which may neither overlap other content nor leave the safe area. */
  collide: boolean;
  /** Pale on purpose: its ink is not raised to stand out. */
  faint?: boolean;
}

export interface RectNode extends NodeBase {
  kind: 'rect';
  shape: ShapeName;
  /** Of the corners of a "roundRect"; for a "trapezoid" the inset of its top corners. */
  radius?: number;
  fill?: Fill;
  line?: Outline;
  shadow?: Shadow;
  rotate?: number;
  arc?: Arc;
  glass?: Glass;
}

export interface TextRun {
  text: string;
  color?: string;
  bold?: boolean;
  sup?: boolean;
  /** Digits are drawn with leading zeros up to this count. */
  pad?: number;
}

export interface TextNode extends NodeBase {
  kind: 'text';
  paragraphs: string[];
  /** Drawn exactly so: nothing wraps again. */
  lines: string[];
  fontSize: number;
  fontRole: FontRole;
  fontFace?: string;
  bold: boolean;
  color: string;
  align: TextAlign;
  valign: VerticalAlign;
  lineSpacing: number;
  overflow: boolean;
  wordBreak?: boolean;
  /** The runs of each line. */
  spans?: TextRun[][];
  /** The column of verse numbers; `rows` tells for each line whether it belongs to a numbered verse. */
  verse?: { hang: number; digits: number; rows: boolean[] };
  /** A list's indent for each line, whether the line continues a paragraph, and whether marks are as wide as the indent. */
  hang?: { w: number[]; cont: boolean[]; byMark?: boolean };
}

export interface IconNode extends NodeBase {
  kind: 'icon';
  name: string;
  color: string;
  /** In units of the icon's grid of 24. */
  strokeWidth: number;
}

export interface LineNode extends NodeBase {
  kind: 'line';
  from: Point;
  to: Point;
  color: string;
  width: number;
  dash?: 'dash' | 'dot';
  startArrow?: boolean;
  endArrow?: boolean;
}

export interface ImageNode extends NodeBase {
  kind: 'image';
  imageId: string;
  sizing: 'cover' | 'contain' | 'stretch';
  src?: string;
  /** A veil whose opacity runs from `a0` at the slide's top to `a1` at its bottom. */
  scrim?: { color: string; a0: number; a1: number };
  transparency?: number;
}

export type SceneNode = RectNode | TextNode | IconNode | LineNode | ImageNode;

export const hasVisibleText = (node: TextNode): boolean => node.lines.some((line) => line.trim());

/** The height of a text's lines, whatever its box. */
export const textBlockHeight = (node: TextNode | undefined): number =>
  node ? (node.lines.length * node.fontSize * node.lineSpacing) / 72 : 0;

export const fitsBadly = (node: SceneNode): boolean => node.kind === 'text' && (node.overflow || !!node.wordBreak);
