// Manuscripts are stored with Korean section tags and references. The English interface shows them in English.
import { formatParsedReference, parseSingleReference } from '../../scripture/references';

export const SECTION_TAG_PAIRS = [
  { ko: '[본문]', en: '[Passage]' },
  { ko: '[제목]', en: '[Title]' },
  { ko: '[시작기도]', en: '[Opening Prayer]' },
  { ko: '[설교전문]', en: '[Full Sermon]' },
  { ko: '[마침기도]', en: '[Closing Prayer]' },
  { ko: '[예화]', en: '[Illustration]' },
  { ko: '[찬송가]', en: '[Hymn]' },
] as const;

type Language = 'ko' | 'en';

const LONGEST_REFERENCE = 80;

function translate(text: string, target: Language): string {
  const source = target === 'en' ? 'ko' : 'en';
  const pair = SECTION_TAG_PAIRS.find((tags) => tags[source] === text);
  if (pair) return pair[target];
  const reference = text.length <= LONGEST_REFERENCE ? parseSingleReference(text) : null;
  // Only what comes back letter for letter: "John 3:16 tells us" and "Jn 3:16" are the writer's own words.
  return reference && formatParsedReference(reference, text, source) === text
    ? formatParsedReference(reference, text, target)
    : text;
}

export function translateTextNodes(parent: Node, target: Language): void {
  for (const node of parent.childNodes) {
    const text = node.nodeType === node.TEXT_NODE ? (node.nodeValue ?? '') : '';
    const words = text.trim();
    const translated = words && translate(words, target);
    if (translated !== words) node.nodeValue = text.replace(words, () => translated);
    translateTextNodes(node, target);
  }
}

export function translateManuscriptTags(html: string, target: Language): string {
  const { body } = new DOMParser().parseFromString(`<body>${html}`, 'text/html');
  translateTextNodes(body, target);
  return body.innerHTML;
}

export const localizeSectionTags = (html: string, locale: string): string =>
  locale === 'en' ? translateManuscriptTags(html, 'en') : html;

export const toKoreanSectionTags = (html: string, locale: string): string =>
  locale === 'ko' ? html : translateManuscriptTags(html, 'ko');
