// A manuscript that is HTML already stays as it is, but for its verse lines.
import { cleanBody, cleanHtml, collapseSpaces, HTML_TAG, type SafeHtml, textOf } from '../../platform';
import {
  gluedVerses,
  isVerseNumber,
  readBareNumber,
  readNumberedLine,
  renderBibleVerseLineHtml,
  VERSE_LINE_CLASS,
} from '../../scripture';
import { hasMarkup } from '../text/plainText';
import type { LooseSermon } from '../text/researchFields';
import { STORED_TAG } from '../text/tags';
import { renderManuscriptHtml, renderManuscriptText } from './manuscriptHtml';
import { buildTaggedManuscriptFromRecord } from './sections';

/** A parser takes <Pilgrim's Progress> for a tag, and shows nothing of it. */
const escapeTitles = (html: string): string =>
  html.replace(/<(\/?[a-z][^<>:=]*)>/gi, (found, inner: string) => (hasMarkup(found) ? found : `&lt;${inner}&gt;`));

/** The comments around the passage stay. */
const MANUSCRIPT_RULES = { ADD_TAGS: ['#comment'], FORCE_BODY: true, FORBID_TAGS: ['style', 'form'] };

/** What is shown in the page or printed. */
export const cleanManuscriptHtml = (html: string): SafeHtml => cleanHtml(escapeTitles(html), MANUSCRIPT_RULES);

/** What the editor reads: parsed once, also with all its pictures. */
export const cleanManuscriptBody = (html: string): HTMLElement => cleanBody(escapeTitles(html), MANUSCRIPT_RULES);

/** In a document of its own, where nothing loads or runs. The input comes back untouched when `change` changes nothing. */
function changeHtml(html: string, change: (body: HTMLElement) => boolean): string {
  if (typeof DOMParser === 'undefined') return html;
  // Without <body>, a comment at the start would land outside it.
  const { body } = new DOMParser().parseFromString(`<body>${escapeTitles(html)}`, 'text/html');
  return change(body) ? body.innerHTML : html;
}

const wordsOf = (element: Element) => collapseSpaces(element.textContent ?? '');

/** Empty for a paragraph with a picture, a link or a style, which a verse line would lose. */
const plainWordsOf = (element: Element): string =>
  element.matches(`p:not(.${VERSE_LINE_CLASS})`) && !element.querySelector(':not(span, sup), [style]')
    ? wordsOf(element)
    : '';

function convertChildren(parent: Element): boolean {
  const children = [...parent.children];
  const texts = children.map(plainWordsOf);
  const verses = gluedVerses(texts);
  const pairNumber = (at: number) => {
    const number = readBareNumber(texts[at] ?? '') ?? 0;
    return isVerseNumber(number) && texts[at + 1] && !verses[at + 1] && readBareNumber(texts[at + 1] ?? '') === null
      ? number
      : 0;
  };
  const paired = children.map((_, at) => pairNumber(at));
  for (const [at, verseNum] of paired.entries()) {
    const [before = 0, after = 0] = [paired[at - 2], paired[at + 2]];
    if (!verseNum || !((before && before < verseNum) || after > verseNum)) continue;
    verses[at] = { verseNum, text: texts[at + 1] ?? '' };
    children[at + 1]?.remove();
  }
  for (const [at, child] of children.entries()) {
    const verse = verses[at];
    if (verse) child.outerHTML = renderBibleVerseLineHtml(verse.verseNum, verse.text);
  }
  return verses.some(Boolean);
}

/** Spares most manuscripts the parser, which would read all their pictures. */
const GLUED_OR_BARE_NUMBER =
  /<p\b(?![^<>]*verse-line)[^<>]*>(?:\s|<s(?:pan|up)[^<>]*>)*\(?\d{1,3}\)?\.?(?:[^\s\d.):]|\s*<)/i;

/** Paragraphs that are verses by their rising numbers become verse lines. */
export function convertVerseParagraphsToLines(html: string): string {
  if (!GLUED_OR_BARE_NUMBER.test(html)) return html;
  return changeHtml(html, (body) => {
    const parents = new Set([...body.querySelectorAll('p')].map((paragraph) => paragraph.parentElement ?? body));
    return [...parents].map(convertChildren).includes(true);
  });
}

/** The verse that a paragraph is, in a form that can be compared. */
function verseKey(element: Element): string | null {
  const verse = element.matches(`p, .${VERSE_LINE_CLASS}`) ? readNumberedLine(wordsOf(element)) : null;
  return verse && `${verse.verseNum} ${verse.text}`;
}

/** Takes out the verses after the title that stand in the passage above as well. */
export function dropVerseLinesAfterTitle(html: string): string {
  if (!html.includes('[제목]')) return html;
  return changeHtml(html, (body) => {
    const elements = [...body.children].filter(wordsOf);
    const indexOf = (...tags: string[]) => elements.findIndex((element) => tags.includes(wordsOf(element)));
    const above = elements.slice(0, Math.max(0, indexOf('[본문]', '[제목]')));
    const known = new Set(above.flatMap((element) => [element, ...element.querySelectorAll('*')]).map(verseKey));
    const [title, ...after] = elements.slice(indexOf('[제목]') + 1);
    if (indexOf('[제목]') < 0 || !title || verseKey(title)) return false;
    const end = after.findIndex((element) => !verseKey(element));
    const repeats = after.slice(0, end < 0 ? undefined : end).filter((element) => known.has(verseKey(element)));
    for (const element of repeats) element.remove();
    return repeats.length > 0;
  });
}

export const isRenderedManuscriptHtml = (content: string): boolean =>
  /<h2\b[^<>]*sermon-tag-heading|<h4\b[^<>]*sermon-subheading/i.test(content);

/** True for text without markup, and for bare paragraphs in which section tags stand as text. */
export function manuscriptNeedsRerender(content: string): boolean {
  if (!hasMarkup(content)) return content.trim() !== '';
  const isBare =
    !content.includes('<!--') && (content.match(HTML_TAG) ?? []).every((tag) => /^<\/?(?:p|br)\s*\/?>$/i.test(tag));
  return isBare && new RegExp(STORED_TAG).test(content);
}

/** The `content` to edit and store. It isn't cleaned: what goes into the page passes `cleanManuscriptHtml`. */
export function renderSermonContentHtml(record: LooseSermon): string {
  const content = textOf(record.content);
  const html = !content.trim()
    ? renderManuscriptText(buildTaggedManuscriptFromRecord(record))
    : renderManuscriptHtml(content, { force: manuscriptNeedsRerender(content) });
  return dropVerseLinesAfterTitle(convertVerseParagraphsToLines(html));
}
