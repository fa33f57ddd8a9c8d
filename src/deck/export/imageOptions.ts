import type PptxGenJS from 'pptxgenjs';
import type { ImageNode } from '../scene/sceneNode';
import type { Picture } from './pictures';

/** A picture keeps its proportions: it fills its box, or is all there. */
export function imageOptions(
  { box, sizing, transparency }: Pick<ImageNode, 'box' | 'sizing' | 'transparency'>,
  { data, size }: Picture,
): PptxGenJS.ImageProps {
  if (!size) console.warn('[pptStudio] image size unreadable; cover/contain skipped');
  if (sizing === 'stretch' || !size) return { ...box, data, transparency };
  const factor = (sizing === 'cover' ? Math.max : Math.min)(box.w / size.width, box.h / size.height);
  const [w, h] = [size.width * factor, size.height * factor];
  // A contained picture is simply made smaller: not every reader follows a crop that reaches outward.
  if (sizing === 'contain') return { x: box.x + (box.w - w) / 2, y: box.y + (box.h - h) / 2, w, h, data, transparency };
  const toTenInches = 10 / Math.max(w, h);
  return {
    ...box,
    w: w * toTenInches,
    h: h * toTenInches,
    sizing: { type: 'cover', w: box.w, h: box.h },
    data,
    transparency,
  };
}
