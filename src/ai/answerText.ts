import { HTML_TAG, isPlainObject, removeHtmlTags, textOf } from '../platform';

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

/** "&amp;" and "&#39;", as models write them beside HTML. */
const withCharacters = (text: string): string =>
  text.replace(/&#?\w+;/g, (name) => new DOMParser().parseFromString(name, 'text/html').body.textContent ?? name);

/** Below a quotation, "- 괴테" is no list but says whose words they are. */
const SOURCE_OF_QUOTATION =
  /(?<=^(?![ \t]*[*+\-•][ \t]).*["”’」』]\n)[ \t]*-[ \t]+(?=\S.{0,60}[^\s.!?…:]$(?!\n[ \t]*[*+\-•][ \t]))/gm;

const withoutLineMarks = (text: string): string =>
  text
    .replace(/^[ \t]{0,3}#{1,6}[ \t]+/gm, '')
    .replace(/^[ \t]*(?:[-*_=][ \t]*){3,}$/gm, '')
    .replace(/^[ \t]*>[ \t]?/gm, '')
    .replace(SOURCE_OF_QUOTATION, '— ')
    // "- 끝 -" is no item.
    .replace(/^[ \t]*[*+\-·●◉▸‣➤❖][ \t]+(?!.*[ \t]-[ \t]*$)(?:\[[ x]\][ \t]+)?(?=\S)/gim, '• ');

/** "쉼*" and, below, "* 히브리어로 메누하": no Markdown where these are the only two. */
const FOOTNOTE = /^([^*]*\S)\*([^*]*\n[ \t]*)\*([^*]*)$/;
const BOLD = /(\*\*|==)(?=[^\s=])(.+?)(?<=\S)\1/g;
const KEPT_STAR = '\ue000';

/** "$\times$" and "$\rightarrow$", whose first letters have become white space by now. */
const withoutFormulas = (text: string): string =>
  text
    .replace(/\$([^$\n]*(?:\times|\rightarrow)[^$\n]*)\$/g, '$1')
    .replace(/\times/g, '×')
    .replace(/\rightarrow/g, '→');

/** "[사전](https://…)": a talk may lead to a page, so its address stays. */
const LINK = /\[([^\]\n]+)\]\((https?:[^)\s]+)\)/g;

/** What some models leave of their search for sources. */
const SEARCH_MARK = / ?\[cite(?:_start|_end|: ?[\d, ]+)\]/g;

/** An answer without its Markdown and HTML. */
export const aiAnswerToPlainText = (value: unknown): string =>
  withoutLineMarks(
    withCharacters(withoutHtml(withoutFormulas(normalizeAiText(value))))
      .replace(SEARCH_MARK, '')
      .replace(LINK, (_, words: string, address: string) => (words === address ? address : `${words} (${address})`))
      // "1️⃣"
      .replace(/(\d)\ufe0f?\u20e3[ \t]*/g, '$1. ')
      .replace(BOLD, '$2')
      .replace(FOOTNOTE, `$1${KEPT_STAR}$2${KEPT_STAR}$3`),
  )
    // "______" is a gap to fill in.
    .replace(/(?<!_)__(?=[^\s_])(.+?)(?<=[^\s_])__(?!_)/gs, '$1')
    .replace(/(?<!\w)_(?=[^\s_])(.+?)(?<=[^\s_])_(?!\w)/gs, '$1')
    // "#305" is a number, "3~~5" a range.
    .replace(/`|#(?!\d)|(?<!\d)~{2,}|~{2,}(?!\d)/g, '')
    .replace(/-{3,}/g, '—')
    // "7 * 70" is a number of times.
    .replace(/(?<=\d)\*(?=\d)|(?<=\d )\*(?= \d)/g, '×')
    .replaceAll('*', '')
    .replaceAll(KEPT_STAR, '*')
    // Some models set hyphens that keep a word in one line: "well-known", "Luke 15:11-24".
    .replace(/[\u2010\u2011]/g, '-')
    .replace(/\n{3,}/g, '\n\n')
    .trim();

type MaybeText = string | null | undefined;

export const stripAiMarkup = (text: MaybeText): string =>
  removeHtmlTags((text ?? '').replace(/<br\s*\/?>/gi, '\n'))
    .replaceAll('*', '')
    .trim();

/** What is left is shown as text. */
export const stripTagsExceptBold = (text: MaybeText): string =>
  (text ?? '').replace(HTML_TAG, (tag, name: string) => (/^br?$/i.test(name) ? tag : ''));

export const splitAiParagraphs = (value: unknown): string[] =>
  normalizeAiText(value)
    .split(/\n{2,}/)
    .flatMap((paragraph) => paragraph.trim() || []);

/** The messages of a saved conversation, which older releases stored as JSON inside JSON; none for anything else. */
export function parseChatTranscript(saved: unknown): { id: unknown; role: string; content: string }[] {
  let value = saved;
  try {
    for (let round = 0; round < 2 && typeof value === 'string'; round++) value = JSON.parse(value);
  } catch {
    return [];
  }
  if (!Array.isArray(value) || !value.every((item) => isPlainObject(item) && ('role' in item || 'content' in item)))
    return [];
  return value.map(({ id, role, content }) => ({
    id,
    role: textOf(role) || 'assistant',
    content: normalizeAiText(content),
  }));
}

/** Puts a proposed text behind what the user has typed, in the place of the one that was proposed last. */
export function proposalWriter(): (typed: string, proposal: string) => string {
  let last = '';
  return (typed, proposal) => {
    const own = typed.endsWith(last) ? typed.slice(0, typed.length - last.length) : typed;
    last = proposal;
    return `${own.trimEnd()} ${proposal}`.trimStart();
  };
}
