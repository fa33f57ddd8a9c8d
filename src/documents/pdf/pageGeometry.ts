import type { PDFDocumentProxy, PDFPageProxy } from './pdfLibrary';

export type PageViewport = ReturnType<PDFPageProxy['getViewport']>;

export interface FittedPage {
  page: PDFPageProxy;
  viewport: PageViewport;
}

const LEAST_FRAME = 80;
const LEAST_SCALE = 0.05;

/** The scale at which a page fits into a frame with some room around it. */
export function fitPageScale(
  pageWidth: number,
  pageHeight: number,
  frameWidth: number,
  frameHeight: number,
  padding = 16,
): number {
  const [width, height] = [frameWidth, frameHeight].map((side) => Math.max(side - padding, LEAST_FRAME)) as [
    number,
    number,
  ];
  return Math.min(width / pageWidth, height / pageHeight);
}

export async function getFittedPageViewport(
  pdfDoc: PDFDocumentProxy,
  pageNumber: number,
  frameWidth: number,
  frameHeight: number,
  padding?: number,
): Promise<FittedPage> {
  const page = await pdfDoc.getPage(pageNumber);
  const { width, height } = page.getViewport({ scale: 1 });
  const scale = Math.max(fitPageScale(width, height, frameWidth, frameHeight, padding), LEAST_SCALE);
  return { page, viewport: page.getViewport({ scale }) };
}

/** A piece of text on a page, in the page's own units. */
interface PageText {
  x: number;
  y: number;
  width: number;
  height: number;
}

const LEAST_FONT_SIZE = 8;

/** Where a piece of text lies on the drawn page, in pixels. */
export function textItemToViewportRect(
  item: PageText,
  viewport: Pick<PageViewport, 'scale' | 'convertToViewportPoint'>,
) {
  const height = Math.max(item.height, 1);
  const [left = 0, bottom = 0] = viewport.convertToViewportPoint(item.x, item.y);
  const [right = 0, top = 0] = viewport.convertToViewportPoint(item.x + Math.max(item.width, 1), item.y + height);
  const fontSize = Math.max(LEAST_FONT_SIZE, Math.abs(bottom - top) || height * viewport.scale);
  const width = Math.max(Math.abs(right - left), item.width * viewport.scale, fontSize);
  return { left, top: Math.min(bottom, top), fontSize, width, height: fontSize };
}

const MOST_SHARPNESS = 3.5;
const LONGEST_SIDE = 4096;

/** Pixels of the canvas for a page shown at this size: sharp on the screen, but never more than a browser can hold. */
export function pageCanvasSize(shown: { width: number; height: number }, pixelRatio: number, quality: number) {
  const sharpness = Math.min(MOST_SHARPNESS, Math.max(pixelRatio, 1) * quality);
  const longer = Math.max(shown.width, shown.height);
  const pixels = (side: number) =>
    Math.floor(longer * sharpness > LONGEST_SIDE ? (side * LONGEST_SIDE) / longer : side * sharpness);
  return { width: pixels(shown.width), height: pixels(shown.height) };
}
