import fontFile from 'pretendard/dist/web/variable/woff2/PretendardVariable.woff2?url';

export function fontAddress(file: string): string {
  try {
    return new URL(file, location.href).href;
  } catch {
    return file;
  }
}

function documentFontFaceCss(): string {
  const source = (format: string) => `url("${fontAddress(fontFile)}") format("${format}")`;
  return `@font-face{font-family:'Pretendard Variable';src:${source('woff2-variations')},${source('woff2')};font-weight:45 920;font-style:normal;font-display:swap}`;
}

/** A document that is printed from a window of its own has none of the app's style sheets, and so not its typeface. */
export function withDocumentFontFace(html: string, css = documentFontFaceCss()): string {
  const block = `<style data-hv-font-face>${css}</style>`;
  const head = /<head(?:\s[^>]*)?>/i.exec(html);
  const at = head ? head.index + head[0].length : 0;
  return html.slice(0, at) + block + html.slice(at);
}

const FONT_ARRIVES_MS = 500;

/** Opens the document in a window of its own and prints it there. False when the window was blocked. */
export function printDocument(html: string): boolean {
  const page = window.open('', '_blank');
  if (!page) return false;
  page.document.write(withDocumentFontFace(html));
  page.document.close();
  setTimeout(() => page.print(), FONT_ARRIVES_MS);
  return true;
}
