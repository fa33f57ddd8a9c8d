import DOMPurify, { type Config } from 'dompurify';

/** HTML that went through the cleaner below; the only kind a component may place with dangerouslySetInnerHTML. */
export type SafeHtml = string & { readonly __safe: true };

/** Comments and escapes can hide a word from a search, not from the browser. */
const readCss = (css: string): string =>
  css
    .replace(/\/\*.*?\*\//gs, '')
    .replace(/\\(?:([\da-f]{1,6})\s?)?/gi, (_, code) =>
      code ? String.fromCodePoint(Math.min(Number.parseInt(code, 16), 0x10ffff)) : '',
    );

/** Each opening would ask a server for the picture that it names. */
const asksServer = (css: string): boolean => /@import|image-set|url\((?!\s*["']?(?:data:|blob:|#))/i.test(readCss(css));

/** A style attribute without the rules that ask a server. */
export const quietStyle = (style: string): string =>
  asksServer(style)
    ? style
        .split(';')
        .filter((rule) => !asksServer(rule))
        .join(';')
    : style;

// Workers have no page to clean for.
if (DOMPurify.isSupported) {
  DOMPurify.addHook('uponSanitizeAttribute', (_element, attribute) => {
    if (attribute.attrName === 'background') attribute.keepAttr = false;
    if (attribute.attrName === 'style') attribute.attrValue = quietStyle(attribute.attrValue);
  });
  DOMPurify.addHook('uponSanitizeElement', (element, { tagName }) => {
    if (tagName === 'style' && asksServer(element.textContent ?? '')) element.textContent = '';
  });
}

export const cleanHtml = (html: string, config: Config = {}): SafeHtml =>
  DOMPurify.sanitize(html, { ...config, RETURN_DOM: false, RETURN_DOM_FRAGMENT: false }) as string as SafeHtml;

/** The same as the body of a document of its own, in which nothing loads or runs: for who reads on. Only XHTML can fail. */
export const cleanBody = (html: string, config: Config = {}): HTMLElement =>
  DOMPurify.sanitize(html, { ...config, RETURN_DOM: true, RETURN_DOM_FRAGMENT: false }) as HTMLElement;

const ENTITIES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };
export const escapeHtml = (text: string): SafeHtml =>
  text.replace(/[&<>"']/g, (c) => ENTITIES[c] as string) as SafeHtml;
