const ELEMENTS =
  'a abbr address area article aside audio b base bdi bdo big blockquote body br button canvas caption center cite code col colgroup data datalist dd del details dfn dialog div dl dt em embed fieldset figcaption figure font footer form h[1-6] head header hgroup hr html i iframe img input ins kbd label legend li link main map mark math menu meta meter nav noscript object ol optgroup option output p param picture pre progress q rp rt ruby s samp script search section select slot small source span strike strong style sub summary sup svg table tbody td template textarea tfoot th thead time title tr track tt u ul var video wbr';

const SWITCHES =
  'allowfullscreen async autoplay checked compact controls default defer disabled hidden ismap loop multiple muted nohref noshade nowrap open readonly required reversed selected';
const ATTRIBUTES = `\\s+(?:(?:${SWITCHES.replaceAll(' ', '|')})(?![\\w-])|[\\w:.-]+\\s*=)[^<>]*`;

/**
 * A tag is "<" or "</" and the name of an HTML element, alone or with attributes. Koreans write titles as <천로역정>,
 * and "A<B and C>D" is a sentence too, so not everything in angle brackets is one. The pattern is global; its first
 * group is the name.
 */
export const HTML_TAG = new RegExp(`</?(${ELEMENTS.replaceAll(' ', '|')})(?:${ATTRIBUTES}|\\s*/?\\s*)>`, 'gi');

/** For text that is shown as text. What is to be placed as HTML goes through `cleanHtml`. */
export const removeHtmlTags = (text: string, replacement = ''): string => text.replace(HTML_TAG, replacement);
