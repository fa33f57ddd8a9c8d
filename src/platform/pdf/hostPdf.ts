import boldFont from 'pretendard/dist/web/static/woff2/Pretendard-Bold.woff2?url';
import regularFont from 'pretendard/dist/web/static/woff2/Pretendard-Regular.woff2?url';
import { textOf } from '../fields';
import { bytesFromBase64, fontAddress, withDocumentFontFace } from '../files';
import { getCommandHostInvoke } from '../runtime';

export const PDF_TYPE = 'application/pdf';

export const pdfOf = (base64: string): Blob => new Blob([new Uint8Array(bytesFromBase64(base64))], { type: PDF_TYPE });

/** Of a variable typeface, a PDF holds drawings of the letters in place of a font. */
const face = (file: string, weights: string) =>
  `@font-face{font-family:'Pretendard Variable';src:url("${fontAddress(file)}") format("woff2");font-weight:${weights}}`;

/** A PDF with text that can be searched; null where there is no desktop host, or it finds no browser to print with. */
export async function makePdfWithHost(html: string): Promise<Blob | null> {
  const invoke = getCommandHostInvoke();
  if (!invoke) return null;
  // A word that is cut at the end of a line could not be found, and digits of another form can't be read at all.
  const css = `${face(regularFont, '1 599')}${face(boldFont, '600 999')}html{word-break:keep-all;overflow-wrap:break-word}*,::marker{font-variant-numeric:normal!important}`;
  const answer = textOf(await invoke('html_to_pdf', { html: withDocumentFontFace(html, css) }));
  return answer ? pdfOf(answer) : null;
}
