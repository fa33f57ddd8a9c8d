// Each element is written under a name made of its key, by which the later passes find it again.
import { unescapeXml } from '../motion/play/timingXml';
import { type AnimatedShape, countBuildUnits } from '../motion/schedule';
import { PARAGRAPH } from './pptxPackage';

/** For one slide. PowerPoint's morph pairs the shapes whose names begin with "!!". */
export function pptxShapeNamer(): (key: string | undefined) => string | undefined {
  const uses = new Map<string, number>();
  return (key) => {
    if (!key) return undefined;
    const name = key.replace(/[^\w.!-]/g, '_').replace(/^(!!)?/, '$1hv:');
    const earlier = uses.get(name) ?? 0;
    uses.set(name, earlier + 1);
    return earlier ? `${name}#${earlier}` : name;
  };
}

export interface ShapeInfo extends AnimatedShape {
  spid: number;
  hasBg: boolean;
}

const KINDS = { sp: 'sp', pic: 'pic', cxnSp: 'cxn', grpSp: 'grp' } as const;

/** By element key, in the order in which they were written. */
export function collectNamedShapes(slideXml: string): Map<string, ShapeInfo[]> {
  const shapes = new Map<string, ShapeInfo[]>();
  for (const [xml, tag] of slideXml.matchAll(/<p:(sp|pic|cxnSp|grpSp)>.*?<\/p:\1>/gs)) {
    const [, id, morphs = '', rest] = /<p:cNvPr id="(\d+)" name="(!!)?hv:([\w.-]+)(?:#\d+)?"/.exec(xml) ?? [];
    if (!id) continue;
    const lines = (xml.match(PARAGRAPH) ?? []).map((line) =>
      unescapeXml(line.match(/(?<=<a:t>)[^<]*/g)?.join('') ?? ''),
    );
    const properties = /<p:spPr>.*?<\/p:spPr>/s.exec(xml)?.[0].replace(/<a:ln\b.*?<\/a:ln>/gs, '') ?? '';
    const shape = {
      spid: Number(id),
      kind: KINDS[tag as keyof typeof KINDS],
      text: lines.some((line) => line.trim()) ? countBuildUnits(lines) : undefined,
      hasBg: /<a:(solid|grad|patt|blip)Fill/.test(properties),
    };
    shapes.set(morphs + rest, [...(shapes.get(morphs + rest) ?? []), shape]);
  }
  return shapes;
}

export function replaceNamedShape(slideXml: string, name: string, edit: (shape: string) => string): string {
  const at = slideXml.indexOf(` name="${name}"`);
  const [start, end] = [slideXml.lastIndexOf('<p:sp>', at), slideXml.indexOf('</p:sp>', at)];
  if (at < 0 || start < 0 || end < 0 || slideXml.lastIndexOf('</p:sp>', at) > start) return slideXml;
  return slideXml.slice(0, start) + edit(slideXml.slice(start, end)) + slideXml.slice(end);
}
