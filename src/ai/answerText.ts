import { removeHtmlTags } from '../platform';

/** Models write line breaks as they would inside JSON or HTML. */
export function normalizeAiText(value: unknown): string {
  if (value == null) return '';
  return (typeof value === 'string' ? value : JSON.stringify(value))
    .replaceAll('\\n', '\n')
    .replaceAll('\\t', '\t')
    .replaceAll('\\r', '\r')
    .replaceAll('\\"', '"')
    .replace(/<br\s*\/?>/gi, '\n');
}

const withoutHtml = (text: string): string =>
  removeHtmlTags(text.replace(/<li(?:\s[^<>]*)?>/gi, '• ').replace(/<\/(?:p|div|li|h[1-6])>/gi, '\n'));

const withoutLineMarks = (text: string): string =>
  text
    .replace(/^[ \t]{0,3}#{1,6}[ \t]+/gm, '')
    .replace(/^[ \t]*(?:[-*_][ \t]*){3,}$/gm, '')
    .replace(/^[ \t]*>[ \t]?/gm, '')
    .replace(/^[ \t]*[*+-][ \t]+(?=\S)/gm, '• ');

/** An answer without its Markdown and HTML. */
export const aiAnswerToPlainText = (value: unknown): string =>
  withoutLineMarks(withoutHtml(normalizeAiText(value)))
    .replace(/__(.+?)__/gs, '$1')
    .replace(/(?<!\w)_(.+?)_(?!\w)/gs, '$1')
    .replace(/[`#]/g, '')
    .replace(/-{3,}/g, '—')
    .replaceAll('*', '')
    .replace(/\n{3,}/g, '\n\n')
    .trim();
