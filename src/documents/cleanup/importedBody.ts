import { collapseSpaces } from '../../platform';
import { markupToPlainTextKeepingStrongs } from './markup';

const BLOCK_TAG = /<\/?(?:p|div|h[1-6]|ul|ol|table|blockquote)\b[^<>]*>/gi;

/** The body of a dictionary, commentary or topic entry without markup, word for word, in its own paragraphs. */
export const cleanImportedBodyText = (text: string | null | undefined): string =>
  markupToPlainTextKeepingStrongs(text?.replace(BLOCK_TAG, '\n\n$&'))
    .split(/\n\s*\n/)
    .map(collapseSpaces)
    .filter(Boolean)
    .join('\n\n');
