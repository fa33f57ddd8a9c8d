import { NodeSelection } from 'prosemirror-state';
import type { EditorView } from 'prosemirror-view';
import { type Attributes, schema } from './schema';

export const IMAGE_MIN_WIDTH = 80;
export const IMAGE_MAX_WIDTH = 2400;

export function selectedImage(view: EditorView): HTMLImageElement | null {
  const { selection } = view.state;
  const element =
    selection instanceof NodeSelection && selection.node.type === schema.nodes.image && view.nodeDOM(selection.from);
  return element instanceof HTMLImageElement ? element : null;
}

const pixels = (image: Element, name: string) => Math.round(Number.parseFloat(image.getAttribute(name) ?? '')) || 0;

export const imageWidth = (image: HTMLImageElement): number =>
  pixels(image, 'width') || image.clientWidth || image.naturalWidth || IMAGE_MIN_WIDTH;

export function imageSize(image: HTMLImageElement, wantedWidth: number): { width: number; height: number } {
  const width = Math.round(Math.min(IMAGE_MAX_WIDTH, Math.max(IMAGE_MIN_WIDTH, wantedWidth)));
  const ownWidth = image.naturalWidth || imageWidth(image);
  const ratio = ownWidth / (image.naturalHeight || pixels(image, 'height') || ownWidth);
  return { width, height: Math.max(1, Math.round(width / ratio)) };
}

function resizeSelected(view: EditorView, size: ReturnType<typeof imageSize> | null): void {
  const { selection, tr } = view.state;
  if (!(selection instanceof NodeSelection)) return;
  const { width, height, style = '', ...rest }: Attributes = selection.node.attrs.html;
  const rules = style.split(';').filter((rule) => rule.trim() && !/^\s*(?:width|height)\s*:/i.test(rule));
  if (size) rules.push(`width: ${size.width}px`, `height: ${size.height}px`);
  const html = {
    ...rest,
    ...(size && { width: `${size.width}`, height: `${size.height}` }),
    ...(rules.length > 0 && { style: rules.map((rule) => rule.trim()).join('; ') }),
  };
  tr.setNodeAttribute(selection.from, 'html', html);
  view.dispatch(tr.setSelection(NodeSelection.create(tr.doc, selection.from)));
}

export function setImageWidth(view: EditorView, width: number): void {
  const image = selectedImage(view);
  if (image) resizeSelected(view, imageSize(image, width));
}

export const resetImageSize = (view: EditorView): void => resizeSelected(view, null);
