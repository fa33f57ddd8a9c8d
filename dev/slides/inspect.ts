/** What the browser itself says of the slides on the sheet, apart from our own arithmetic. */
import {
  backgroundColorBehind,
  channelsLuminance,
  relativeLuminance,
  requiredContrast,
  type SceneNode,
  type SlideScene,
} from '../../src/deck';

/** The browser measures to about a pixel of the small slides, in inches. */
const PIXEL = 0.04;

/** Without what a later panel covers, as it does a template's corner icon. */
function drawnElements(scenes: SlideScene[]): { name: string; node: SceneNode; element: SVGGElement }[] {
  return [...document.querySelectorAll('figure')].flatMap((figure, i) => {
    const groups = figure.querySelectorAll<SVGGElement>('[data-key]');
    const scene = scenes[i]!;
    return scene.nodes.flatMap((node, k) => {
      const isCovered =
        backgroundColorBehind(scene, k, node) !== backgroundColorBehind(scene, scene.nodes.length, node);
      return isCovered ? [] : { name: `${scene.slideId} ${node.key}`, node, element: groups[k]! };
    });
  });
}

export const linesOutsideTheirBox = (scenes: SlideScene[]): string[] =>
  drawnElements(scenes).flatMap(({ name, node, element }) => {
    if (node.kind !== 'text' || node.role === 'decor') return [];
    const { x, width } = element.getBBox();
    return x < node.box.x - PIXEL || x + width > node.box.x + node.box.w + PIXEL ? name : [];
  });

/** Texts, icons and numerals that don't stand out in a screenshot that was taken without them. */
export async function faintInks(scenes: SlideScene[], screenshot: string): Promise<string[]> {
  const bitmap = await createImageBitmap(new Blob([Uint8Array.from(atob(screenshot), (char) => char.charCodeAt(0))]));
  const pixels = new OffscreenCanvas(bitmap.width, bitmap.height).getContext('2d', { willReadFrequently: true })!;
  pixels.drawImage(bitmap, 0, 0);
  return drawnElements(scenes).flatMap(({ name, node, element }) => {
    if ((node.kind !== 'text' && node.kind !== 'icon') || node.faint) return [];
    const { x, y, width, height } = element.getBoundingClientRect();
    const { data } = pixels.getImageData(
      x + scrollX + width / 4,
      y + scrollY + height / 4,
      Math.ceil(width / 2),
      Math.ceil(height / 2),
    );
    const ink = relativeLuminance(node.color) + 0.05;
    const ratios = Array.from(
      { length: data.length / 4 },
      (_, i) => (channelsLuminance(data[4 * i]!, data[4 * i + 1]!, data[4 * i + 2]!) + 0.05) / ink,
    );
    // A few pixels belong to rules and edges that pass behind.
    const ratio = ratios.map((one) => Math.max(one, 1 / one)).sort((a, b) => a - b)[Math.floor(ratios.length / 4)]!;
    const required = node.kind === 'text' && node.role !== 'decor' ? requiredContrast(node, 0.75) : 3;
    return ratio < required - 0.05 ? `${name}: ${ratio.toFixed(2)}` : [];
  });
}
