import { type Cancelable, pickLocaleText, toNfc, yieldToPage } from '../../platform';

const PAGE_SIZE = 12_000;

/** Without blanks at line ends and with one empty line at most. */
export const tidyExtractedText = (text: string): string =>
  text
    // The look back keeps a long run of blanks from being tried once for each of them.
    .replace(/(?<![ \t])[ \t]+(?=\n)/g, '')
    .replace(/\n{3,}/g, '\n\n')
    .trim();

/** What Word makes of "-->", "==>", ":)" and the like while one types: signs that only its font Wingdings has. */
export const TYPED_SIGNS: ReadonlyMap<string, string> = new Map([
  ['\uF0DF', '←'],
  ['\uF0E0', '→'],
  ['\uF0E7', '⇐'],
  ['\uF0E8', '⇒'],
  ['\uF0F3', '⇔'],
  ['\uF04A', '☺'],
  ['\uF04C', '☹'],
]);

export const normalizeExactText = (text: string): string =>
  tidyExtractedText(
    toNfc(
      text
        .replace(/\r\n?/g, '\n')
        .replaceAll('\f', '\n\n')
        .replace(/[\uF04A-\uF0F3]/g, (sign) => TYPED_SIGNS.get(sign) ?? sign)
        // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what goes
        .replace(/[\x00-\x08\x0B\x0E-\x1F]/g, ''),
    ).replaceAll('\u00A0', ' '),
  );

/** Footnotes and endnotes stand below the text, under a heading. */
export const withNotes = (body: string, notes: readonly string[], between: string): string =>
  notes.length
    ? [body, `${pickLocaleText('각주', 'Notes')}\n${notes.join(between)}`].filter(Boolean).join('\n\n')
    : body;

/** What could be read of a damaged file says so in its first line, wherever the text is shown. */
export const asPartOfDamaged = (text: string): string =>
  `${pickLocaleText('[손상된 파일이라 읽을 수 있는 글만 가져왔습니다. 원본과 비교해 주세요.]', '[This file is damaged, and only what could be read is here. Compare it with the original.]')}\n\n${text}`;

/** Sections or chapters, one after the other; between them the page has its turn. */
export async function joinSections(
  names: readonly string[],
  read: (name: string) => string | Promise<string>,
  { signal }: Cancelable,
): Promise<string> {
  const texts: string[] = [];
  for (const name of names) {
    await yieldToPage();
    signal?.throwIfAborted();
    texts.push(await read(name));
  }
  return texts.filter(Boolean).join('\n\n');
}

/** "Section2" before "Section10". */
export const inNaturalOrder = (names: readonly string[]): string[] =>
  names.toSorted(new Intl.Collator('en', { numeric: true }).compare);

function packParagraphs(text: string): string[] {
  const pages = [''];
  for (const paragraph of text.split(/\n{2,}/)) {
    const page = pages.pop() ?? '';
    if (page && page.length + paragraph.length > PAGE_SIZE) pages.push(page, paragraph);
    else pages.push(page ? `${page}\n\n${paragraph}` : paragraph);
  }
  return pages.map((page) => page.trim());
}

/** At form feeds, and between paragraphs where a page gets long; never no page. */
export function splitTextIntoPages(text: string): string[] {
  const pages = text
    .split('\f')
    .map((piece) => piece.trim())
    .flatMap((piece) => (piece.length <= PAGE_SIZE ? piece : packParagraphs(piece)))
    .filter(Boolean);
  return pages.length ? pages : [''];
}
