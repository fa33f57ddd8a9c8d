// A PDF of pictures of the pages, for where nothing else can make one.
import { wait, yieldToPage } from '../async';
import { withDocumentFontFace } from '../files';
import { pickLocaleText } from '../language';
import { PDF_TYPE } from './hostPdf';
import { findPageBreakRow, rowInkRatio } from './pageBreaks';

const SHEET = { width: 794, height: 1123 };
const SCALE = 2;
const WIDTH = SHEET.width * SCALE;
const PAGE_ROWS = Math.floor((WIDTH * 273) / 186);
/** One canvas can't hold a long document. */
const BAND_ROWS = PAGE_ROWS * 6;
const POINTS_A_MM = 72 / 25.4;

const FORCED_STYLES = `html, body { background: #fff !important; height: auto !important; min-height: 0 !important; max-height: none !important; overflow: visible !important; }
body { padding-top: 32px !important; padding-bottom: 128px !important; }`;

export const notCreated = () =>
  new Error(pickLocaleText('PDF 파일을 만들지 못했습니다.', 'Could not create the PDF file.'));

const atMost = (ms: number, task: Promise<unknown>) => Promise.race([task, wait(ms)]);

async function layOut(frame: HTMLIFrameElement, html: string): Promise<Document> {
  frame.ariaHidden = 'true';
  frame.style.cssText = `position:fixed;top:0;left:0;width:${SHEET.width}px;height:${SHEET.height}px;border:0;background:#fff;pointer-events:none;z-index:-1`;
  frame.srcdoc = withDocumentFontFace(html);
  const loaded = new Promise((resolve, reject) => {
    frame.onload = resolve;
    frame.onerror = () =>
      reject(new Error(pickLocaleText('PDF 문서를 열지 못했습니다.', 'Could not open the PDF document.')));
  });
  document.body.append(frame);
  await atMost(15_000, loaded);
  const page = frame.contentDocument;
  if (!page?.body?.textContent?.trim())
    throw new Error(pickLocaleText('PDF로 만들 본문이 없습니다.', 'There is no content to turn into a PDF.'));
  page.head.append(Object.assign(page.createElement('style'), { textContent: FORCED_STYLES }));
  await atMost(5000, Promise.allSettled([...page.images].map((image) => image.decode())));
  await atMost(1500, page.fonts.ready);
  return page;
}

function contextOf(canvas: HTMLCanvasElement | OffscreenCanvas) {
  const context = canvas.getContext('2d', { willReadFrequently: true });
  if (!(context instanceof CanvasRenderingContext2D || context instanceof OffscreenCanvasRenderingContext2D))
    throw notCreated();
  return context;
}

/** The pages as JPEGs with their height in rows; pages without ink are left out. */
async function* drawPages(page: Document): AsyncGenerator<{ jpeg: ArrayBuffer; rows: number }> {
  const { default: html2canvas } = await import('html2canvas-pro');
  const allRows = Math.max(page.documentElement.scrollHeight, SHEET.height) * SCALE;
  for (let top = 0; top < allRows; ) {
    const bandRows = Math.min(BAND_ROWS, allRows - top);
    const place = { x: 0, y: top / SCALE, width: SHEET.width, height: bandRows / SCALE, scrollX: 0, scrollY: 0 };
    const band = await html2canvas(page.documentElement, {
      ...place,
      windowWidth: SHEET.width,
      windowHeight: allRows / SCALE,
      scale: SCALE,
      useCORS: true,
      logging: false,
      backgroundColor: '#fff',
    });
    const isLast = top + bandRows >= allRows;
    let start = 0;
    while (isLast ? start < bandRows : start + PAGE_ROWS <= bandRows) {
      const sheet = contextOf(new OffscreenCanvas(WIDTH, PAGE_ROWS));
      sheet.drawImage(band, 0, -start);
      const { data } = sheet.getImageData(0, 0, WIDTH, PAGE_ROWS);
      const inkOfRow = (row: number) => rowInkRatio(data.subarray(row * WIDTH * 4, (row + 1) * WIDTH * 4), WIDTH);
      const rows =
        isLast && start + PAGE_ROWS >= bandRows ? bandRows - start : findPageBreakRow(inkOfRow, 0, PAGE_ROWS);
      if (data.subarray(0, rows * WIDTH * 4).some((value, at) => at % 4 === 1 && value < 200)) {
        const slice = new OffscreenCanvas(WIDTH, rows);
        contextOf(slice).drawImage(sheet.canvas, 0, 0);
        yield { jpeg: await (await slice.convertToBlob({ type: 'image/jpeg', quality: 0.95 })).arrayBuffer(), rows };
      }
      start += rows;
      await yieldToPage();
    }
    // A band begins on a whole pixel of the page.
    top = isLast ? allRows : top + start - (start % SCALE);
  }
}

export async function renderHtmlToPdfBlob(html: string): Promise<Blob> {
  const frame = document.createElement('iframe');
  try {
    const [page, { PDFDocument }] = await Promise.all([layOut(frame, html), import('@cantoo/pdf-lib')]);
    const pdf = await PDFDocument.create();
    for await (const { jpeg, rows } of drawPages(page)) {
      const height = (rows * 186) / WIDTH;
      const [x, y] = [12 * POINTS_A_MM, (297 - 12 - height) * POINTS_A_MM];
      pdf
        .addPage([210 * POINTS_A_MM, 297 * POINTS_A_MM])
        .drawImage(await pdf.embedJpg(jpeg), { x, y, width: 186 * POINTS_A_MM, height: height * POINTS_A_MM });
    }
    if (!pdf.getPageCount()) throw notCreated();
    return new Blob([new Uint8Array(await pdf.save())], { type: PDF_TYPE });
  } finally {
    frame.remove();
  }
}
