import { pdfReadingTexts } from '../../i18n';
import { fillTextPlaceholders, pickTexts, sanitizeDownloadName, shareOrDownloadBlob } from '../../platform';
import { type EncyclopediaPage, getPdfEncyclopediaCorrectedPages } from './pageStore';
import { assemblePicturePdf, SHEET } from './picturePdf';

const FONT =
  '12px "Pretendard Variable", Pretendard, "Malgun Gothic", "맑은 고딕", "Apple SD Gothic Neo", "Noto Sans KR", sans-serif';
const MARGIN = 40;
const TEXT_WIDTH = SHEET.width - 2 * MARGIN;
const LINES_A_SHEET = 57;

function wrap(pen: CanvasRenderingContext2D, text: string): string[] {
  return text.split(/\r?\n/).flatMap((paragraph) => {
    const lines: string[] = [];
    let line = '';
    for (const letter of paragraph) {
      if (line && pen.measureText(line + letter).width > TEXT_WIDTH) {
        lines.push(line);
        line = '';
      }
      line += letter;
    }
    return [...lines, line];
  });
}

function drawSheet(pen: CanvasRenderingContext2D, header: string, lines: readonly string[]): Promise<Blob | null> {
  pen.fillStyle = '#ffffff';
  pen.fillRect(0, 0, SHEET.width, SHEET.height);
  pen.fillStyle = '#d0d0d0';
  pen.fillRect(MARGIN, 46, TEXT_WIDTH, 1);
  pen.fillStyle = '#111111';
  pen.fillText(header, MARGIN, 36);
  for (const [index, line] of lines.entries()) pen.fillText(line, MARGIN, 70 + 18 * index);
  return new Promise((resolve) => pen.canvas.toBlob(resolve, 'image/jpeg', 0.76));
}

/** Pictures of the pages' texts; a long page goes on on further sheets under the same label. */
export async function buildCorrectedTextPdfBlob(
  title: string,
  pages: readonly Omit<EncyclopediaPage, 'rawText'>[],
): Promise<Blob> {
  const t = pickTexts(pdfReadingTexts).correctedCopy;
  if (!pages.length) throw new Error(t.noPages);
  const pen = Object.assign(document.createElement('canvas'), SHEET).getContext('2d');
  if (!pen) throw new Error(t.noCanvas);
  pen.font = FONT;
  const pictures: Uint8Array<ArrayBuffer>[] = [];
  for (const { pageNumber, text } of pages) {
    const header = `${title}  ·  ${fillTextPlaceholders(t.page, { pageNumber })}`;
    // A canvas doesn't wait for a web font.
    await document.fonts.load(FONT, header + text).catch(() => {});
    const lines = wrap(pen, text);
    for (let first = 0; first < lines.length; first += LINES_A_SHEET) {
      const picture = await drawSheet(pen, header, lines.slice(first, first + LINES_A_SHEET));
      if (!picture) throw new Error(t.noPicture);
      pictures.push(new Uint8Array(await picture.arrayBuffer()));
    }
  }
  return assemblePicturePdf(pictures);
}

export async function saveCorrectedEncyclopediaPdf(documentId: string, title: string): Promise<void> {
  const file = await buildCorrectedTextPdfBlob(title, await getPdfEncyclopediaCorrectedPages(documentId));
  const { suffix } = pickTexts(pdfReadingTexts).correctedCopy;
  await shareOrDownloadBlob(file, `${sanitizeDownloadName(title || 'handbook')}${suffix}.pdf`);
}
