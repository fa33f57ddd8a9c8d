// What a scene shows and the writer library can't write: glass, hanging indents, stretched lines, paper.

import { mixHex, opacityFromTransparency } from '../scene/colors';
import type { RectNode, TextNode } from '../scene/sceneNode';
import { isStartAligned, justifiedLineFlags, startsWithVerseNumber } from '../text/textLines';
import { escapeXml, PARAGRAPH, toEmu, xmlAttributes } from './pptxPackage';

/** Rewrites the XML of one shape. */
export type ShapeEdit = (shape: string) => string;

export interface ShapePatch {
  /** Names the warning when it fails. */
  pass: 'glass' | 'hang' | 'align';
  name: string;
  edit: ShapeEdit;
}

export function glassPatchFor({ glass, fill }: RectNode): ShapeEdit | undefined {
  if (glass?.kind === 'glow') {
    const softEdge = `<a:effectLst><a:softEdge rad="${toEmu(glass.soft)}"/></a:effectLst>`;
    return (shape) => (shape.includes('<a:effectLst') ? shape : shape.replace('</p:spPr>', `${softEdge}</p:spPr>`));
  }
  if (!glass?.sheenAlpha || !fill) return undefined;
  const alpha = Math.round(opacityFromTransparency(fill.transparency) * 100_000);
  const stop = (position: number, color: string) =>
    `<a:gs pos="${position}"><a:srgbClr val="${color}"><a:alpha val="${alpha}"/></a:srgbClr></a:gs>`;
  const stops =
    stop(0, mixHex(fill.color, glass.sheenColor, glass.sheenAlpha)) +
    stop(40_000, fill.color) +
    stop(100_000, fill.color);
  const gradient = `<a:gradFill flip="none" rotWithShape="1"><a:gsLst>${stops}</a:gsLst><a:lin ang="5400000" scaled="1"/></a:gradFill>`;
  return (shape) => shape.replace(/(?<=<\/a:prstGeom>)<a:solidFill>.*?<\/a:solidFill>/s, gradient);
}

type ParagraphProps = Record<string, string | number>;

export function setParagraphProps(paragraph: string, props: ParagraphProps): string {
  if (!paragraph.includes('<a:pPr')) return paragraph.replace('<a:p>', `<a:p><a:pPr${xmlAttributes(props)}/>`);
  return paragraph.replace(/<a:pPr([^>]*?)(\/?)>/, (_, attributes: string, closing: string) => {
    const kept = attributes.replace(/\s(\w+)="[^"]*"/g, (attribute, name: string) => (name in props ? '' : attribute));
    return `<a:pPr${kept}${xmlAttributes(props)}${closing}>`;
  });
}

const eachLine =
  (lines: (ParagraphProps | undefined)[]): ShapeEdit =>
  (shape) => {
    if (shape.match(PARAGRAPH)?.length !== lines.length) return shape;
    const left = [...lines];
    return shape.replace(PARAGRAPH, (paragraph) => {
      const props = left.shift();
      return props ? setParagraphProps(paragraph, props) : paragraph;
    });
  };

/** The line begins with its verse's number, in a column of its own. */
export const isNumberedLine = ({ verse, spans, lines, align }: TextNode, line: number): boolean =>
  isStartAligned(align) &&
  !!verse?.hang &&
  !!verse.rows[line] &&
  spans?.length === lines.length &&
  startsWithVerseNumber(spans[line]);

export function hangPatchFor(node: TextNode): ShapeEdit | undefined {
  const { verse, hang } = node;
  const lines = node.lines.map((_, i) => {
    const marL = toEmu((verse ? verse.rows[i] && verse.hang : hang?.w[i]) || 0);
    const isHead = verse ? isNumberedLine(node, i) : !hang?.cont[i];
    return marL ? { marL, indent: isHead ? -marL : 0 } : undefined;
  });
  return isStartAligned(node.align) && lines.some(Boolean) ? eachLine(lines) : undefined;
}

export function alignPatchFor(node: TextNode): ShapeEdit | undefined {
  if (node.align !== 'justify' && node.align !== 'distribute') return undefined;
  return eachLine(
    justifiedLineFlags(node.align, node.lines, node.paragraphs).map((stretched, i) => ({
      algn: stretched && !isNumberedLine(node, i) ? 'dist' : 'l',
    })),
  );
}

export const isTexturedLayout = (xml: string): boolean => /<p:cSld name="HV_BG_[0-9A-F]{6}_HANJI[SM]"/.test(xml);

export const tileTextureBackground = (layoutXml: string): string =>
  layoutXml.replace(
    /(?<=<p:bg>.*?)<a:stretch><a:fillRect\/><\/a:stretch>/s,
    '<a:tile tx="0" ty="0" sx="90000" sy="90000" flip="none" algn="tl"/>',
  );

export const fillThemeEastAsianFace = (themeXml: string, face: string): string =>
  themeXml.replace(/<a:ea typeface=""\s*\/>/g, () => `<a:ea typeface="${escapeXml(face)}"/>`);
