// Manuscripts are stored with Korean section tags and references. The English interface shows them in English.
import { formatParsedReference, parseSingleReference } from '../../scripture/references';
import { translatedTag } from '../text/tags';

type Language = 'ko' | 'en';

const LONGEST = 80;
const LINES = 'p, h1, h2, h3, h4, h5, h6, li, div';

function translateReference(text: string, target: Language): string {
  const reference = parseSingleReference(text);
  // As sermons store it: "마태복음 5:3-5, 9", without the "절" that follows a list of verses; and "Psalm 23:1".
  const written = (language: Language) =>
    formatParsedReference(reference, text, language)
      .replace(/절$/, '')
      .replace(/^Psalms(?= \d)/, 'Psalm');
  // Only what comes back letter for letter: "John 3:16 tells us" and "Jn 3:16" are the writer's own words.
  return reference && written(target === 'en' ? 'ko' : 'en') === text ? written(target) : text;
}

/** Changes lines that are nothing but a tag, and the passage that a draft names on a line of its own. */
export function translateTags(parent: ParentNode, target: Language): void {
  for (const line of parent.querySelectorAll(LINES)) {
    const words = line.textContent?.trim() ?? '';
    if (!words || words.length > LONGEST) continue;
    const isOfDraft = line.matches('.sermon-body-paragraph');
    const translated = translatedTag(words, target) ?? (isOfDraft ? translateReference(words, target) : words);
    if (translated === words) continue;
    const texts = line.ownerDocument.createTreeWalker(line, NodeFilter.SHOW_TEXT);
    while (texts.nextNode()) {
      const { currentNode: text } = texts;
      if (text.nodeValue?.trim() === words) text.nodeValue = text.nodeValue.replace(words, () => translated);
    }
  }
}

export function translateManuscriptTags(html: string, target: Language): string {
  const { body } = new DOMParser().parseFromString(`<body>${html}`, 'text/html');
  translateTags(body, target);
  return body.innerHTML;
}

export const localizeSectionTags = (html: string, locale: string): string =>
  locale === 'en' ? translateManuscriptTags(html, 'en') : html;

export const toKoreanSectionTags = (html: string, locale: string): string =>
  locale === 'ko' ? html : translateManuscriptTags(html, 'ko');
