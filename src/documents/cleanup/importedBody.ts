import { joinBrokenScriptureLineBreaks } from '../../scripture/references';
import { markupToPlainTextKeepingStrongs } from './markup';
import { GLYPH_ID_MARKER } from './script/glyphs';

/** The body of a dictionary, commentary or topic entry as one clean line. */
export function cleanImportedBodyText(text: string | null | undefined): string {
  const plain = markupToPlainTextKeepingStrongs(text?.replace(/\\r\\n|\\[nr]/g, '\n'))
    .replace(GLYPH_ID_MARKER, ' ')
    .replace(/[\uFFFD□■|\s]+/g, ' ')
    .trim();
  return joinBrokenScriptureLineBreaks(plain);
}
