import { collapseSpaces } from '../../platform';
import { markupToPlainTextKeepingStrongs } from './markup';

/** The body of a dictionary, commentary or topic entry as one line without markup, word for word. */
export const cleanImportedBodyText = (text: string | null | undefined): string =>
  collapseSpaces(markupToPlainTextKeepingStrongs(text));
