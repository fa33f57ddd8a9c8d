import DOMPurify, { type Config } from 'dompurify';

/** HTML that went through the cleaner below; the only kind a component may place with dangerouslySetInnerHTML. */
export type SafeHtml = string & { readonly __safe: true };

export const cleanHtml = (html: string, config: Config = {}): SafeHtml =>
  DOMPurify.sanitize(html, { ...config, RETURN_DOM: false, RETURN_DOM_FRAGMENT: false }) as string as SafeHtml;

/** The same as the body of a document of its own, in which nothing loads or runs: for who reads on. Only XHTML can fail. */
export const cleanBody = (html: string, config: Config = {}): HTMLElement =>
  DOMPurify.sanitize(html, { ...config, RETURN_DOM: true, RETURN_DOM_FRAGMENT: false }) as HTMLElement;

const ENTITIES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };
export const escapeHtml = (text: string): SafeHtml =>
  text.replace(/[&<>"']/g, (c) => ENTITIES[c] as string) as SafeHtml;
