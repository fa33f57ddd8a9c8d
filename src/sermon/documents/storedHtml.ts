import { cleanBody, cleanHtml, type SafeHtml } from '../../platform';
import { hasMarkup } from '../text/plainText';

/** A parser takes <Pilgrim's Progress> for a tag, and shows nothing of it. */
const escapeTitles = (html: string): string =>
  html.replace(/<(\/?[a-z][^<>:=]*)>/gi, (found, inner: string) => (hasMarkup(found) ? found : `&lt;${inner}&gt;`));

/** The comments around the passage stay. */
const MANUSCRIPT_RULES = { ADD_TAGS: ['#comment'], FORCE_BODY: true, FORBID_TAGS: ['style', 'form'] };

/** What is shown in the page or printed. */
export const cleanManuscriptHtml = (html: string): SafeHtml => cleanHtml(escapeTitles(html), MANUSCRIPT_RULES);

/** What the editor reads: parsed once, also with all its pictures. */
export const cleanManuscriptBody = (html: string): HTMLElement => cleanBody(escapeTitles(html), MANUSCRIPT_RULES);
