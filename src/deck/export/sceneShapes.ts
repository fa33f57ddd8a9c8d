// Each element of a scene as one of PowerPoint's own objects. The writer changes the records that it is given, so none is shared.
import type PptxGenJS from 'pptxgenjs';
import { arcSweep } from '../compose/geometry';
import { roundTo } from '../model/fields';
import { BLACK } from '../scene/colors';
import { iconDataUri } from '../scene/icons';
import type { LineNode, RectNode, SceneNode, TextNode, TextRun } from '../scene/sceneNode';
import { padRunDigits } from '../text/textLines';
import { imageOptions } from './imageOptions';
import type { Picture } from './pictures';
import { alignPatchFor, glassPatchFor, hangPatchFor, isNumberedLine, type ShapePatch } from './shapePatches';

/** The writer takes a 0 for "not given" and puts in a default. */
const nearlyZero = (value: number) => value || 0.0001;

function rectOptions({ box, shape, radius, fill, line, rotate, shadow, arc }: RectNode): PptxGenJS.ShapeProps {
  const corner = shape === 'roundRect' ? nearlyZero(radius ?? 0.1) : shape === 'trapezoid' ? radius : undefined;
  return {
    ...box,
    rectRadius: corner,
    fill: fill && { color: fill.color, transparency: Math.round(fill.transparency ?? 0) },
    line: line && { color: line.color, width: line.width, transparency: Math.round(line.transparency ?? 0) },
    rotate,
    shadow: shadow && {
      type: 'outer',
      angle: 90,
      color: shadow.color ?? BLACK,
      blur: nearlyZero(shadow.blur),
      offset: nearlyZero(shadow.offset),
      opacity: nearlyZero(shadow.opacity),
    },
    ...(arc && { angleRange: [arcSweep(0, arc.start), arcSweep(0, arc.end)], arcThicknessRatio: 2 * arc.thickness }),
  };
}

const lineOptions = ({ from, to, color, width, dash, startArrow, endArrow }: LineNode): PptxGenJS.ShapeProps => ({
  x: Math.min(from.x, to.x),
  y: Math.min(from.y, to.y),
  w: Math.abs(to.x - from.x),
  h: Math.abs(to.y - from.y),
  flipH: to.x < from.x,
  flipV: to.y < from.y,
  line: {
    color,
    width,
    dashType: dash === 'dot' ? 'sysDot' : (dash ?? 'solid'),
    beginArrowType: startArrow ? 'triangle' : undefined,
    endArrowType: endArrow ? 'triangle' : undefined,
  },
});

/** A paragraph for each line, so that PowerPoint breaks where we did. Bold is set by run: a box's own would win over `false`. */
export function buildTextRuns(node: TextNode): PptxGenJS.TextProps[] {
  const lines = node.lines.length ? node.lines : node.paragraphs;
  return lines.flatMap((line, i) => {
    const own = line && node.spans?.length === lines.length ? node.spans[i] : undefined;
    const runs: TextRun[] = own?.length ? own : [{ text: line || ' ' }];
    const hangs = isNumberedLine(node, i);
    return runs.map((run, k) => {
      const text = padRunDigits(run).replace(/[\r\n]+/g, ' ');
      const options = {
        color: run.color,
        bold: run.bold ?? node.bold,
        superscript: run.sup,
        breakLine: k === runs.length - 1 && i < lines.length - 1,
      };
      return {
        text: hangs && k === 1 ? `\t${text.trimStart()}` : text,
        options: hangs && !k ? { ...options, tabStops: [{ position: node.verse!.hang }] } : options,
      };
    });
  });
}

const textOptions = (
  { box, fontSize, fontFace, color, align, valign, lineSpacing }: TextNode,
  deckFace: string,
): PptxGenJS.TextPropsOptions => ({
  ...box,
  fontSize,
  fontFace: fontFace ?? deckFace,
  color,
  align: align === 'center' || align === 'right' ? align : 'left',
  valign,
  lineSpacing: roundTo(fontSize * lineSpacing, 1),
  margin: 0,
  wrap: false,
  isTextBox: true,
  lang: 'ko-KR',
});

/** Gives what is left to do on the written shape. */
export function writeNode(
  slide: PptxGenJS.Slide,
  node: SceneNode,
  { name, deckFace, picture }: { name?: string; deckFace: string; picture?: Picture | null },
): ShapePatch[] {
  const named = { objectName: name };
  const patch = (pass: ShapePatch['pass'], edit: ShapePatch['edit'] | undefined) =>
    name && edit ? [{ pass, name, edit }] : [];
  switch (node.kind) {
    case 'rect':
      slide.addShape(node.shape, { ...rectOptions(node), ...named });
      return patch('glass', glassPatchFor(node));
    case 'text':
      slide.addText(buildTextRuns(node), { ...textOptions(node, deckFace), ...named });
      return [...patch('hang', hangPatchFor(node)), ...patch('align', alignPatchFor(node))];
    case 'line':
      slide.addShape('line', { ...lineOptions(node), ...named });
      return [];
    case 'icon':
      slide.addImage({
        ...node.box,
        data: iconDataUri(node.name, node.color, node.strokeWidth),
        altText: node.name,
        ...named,
      });
      return [];
    case 'image':
      if (picture) slide.addImage({ ...imageOptions(node, picture), altText: ' ', ...named });
      return [];
  }
}
