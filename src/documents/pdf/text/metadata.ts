import type { PDFDocumentProxy } from 'pdfjs-dist';
import { collapseSpaces, textOf } from '../../../platform';
import { handbookAuthorOf } from '../../structure';

interface Findings {
  title?: string;
  originalTitle?: string;
  authors?: string[];
  publisher?: string;
  publicationYear?: number;
  edition?: string;
  isbn?: string;
  copyright?: string;
  subject?: string;
  language?: string;
}
type Source = 'pdf_info' | 'xmp' | 'text' | 'filename';

export interface ExtractedPdfMetadata extends Findings {
  authors: string[];
  keywords: string[];
  sources: Partial<Record<keyof Findings, Source>>;
}

interface MetadataInput {
  fileName: string;
  pdfInfo?: Record<string, unknown> | null;
  xmp?: string;
  earlyPageTexts: readonly string[];
}

const EARLY_PAGES = 8;

const clean = (value: unknown): string => collapseSpaces(textOf(value).replace(/[|·•]+/g, ' · '));
const namesIn = (value: unknown): string[] =>
  clean(value)
    .split(/[,，·•/;]| and | 및 /i)
    .map((name) => name.trim())
    .filter((name) => name.length >= 2 && !/^\d+$/.test(name));
const yearIn = (text = '') => Number(/\b(?:19|20)\d\d\b/.exec(text)?.[0]) || undefined;
const yearOfDate = (date: unknown) => Number(/(?:19|20)\d\d/.exec(textOf(date))?.[0]) || undefined;

/** What the first rule that fits captures. */
const firstIn = (text: string, ...rules: RegExp[]): string =>
  clean(rules.map((rule) => rule.exec(text)?.[1]).find(Boolean));

/** In the title's place a browser that prints a page writes its address, and Word "Microsoft Word - 문서1.docx". */
const titleIn = (value: unknown): string => clean(value).replace(/^(?:[a-z]+:\S+|Microsoft \w+ - .*)$/i, '');

// Producer and Creator name the program that wrote the file, never a publisher.
const fromInfo = (info: Record<string, unknown>): Findings => ({
  title: titleIn(info.Title).length > 1 ? titleIn(info.Title) : '',
  originalTitle: titleIn(info.Title),
  authors: namesIn(info.Author),
  subject: clean(info.Subject),
  publicationYear: yearOfDate(info.CreationDate) ?? yearOfDate(info.ModDate),
});

function fromXmp(xmp: string): Findings {
  const content = (tag: string) => new RegExp(`<${tag}(?:\\s[^>]*)?>([^<]*[^<\\s][^<]*)<`, 'i');
  const firstItem = (tag: string) => new RegExp(`<${tag}[^>]*>\\s*<rdf:\\w+[^>]*>\\s*<rdf:li[^>]*>([^<]+)`, 'i');
  const title = titleIn(firstIn(xmp, firstItem('dc:title'), content('dc:title')));
  return {
    title,
    originalTitle: title,
    authors: namesIn(firstIn(xmp, firstItem('dc:creator'))),
    publisher: firstIn(xmp, firstItem('dc:publisher'), content('(?:dc:)?publisher')),
    publicationYear: yearIn(firstIn(xmp, content('xmp:CreateDate'), content('pdf:CreationDate'))),
    subject: firstIn(xmp, firstItem('dc:description'), firstItem('dc:subject')),
  };
}

/** The rest of a line that begins with one of the labels. An imprint often prints blanks between their syllables. */
const labelled = (labels: string, colon = '[:：|]?') =>
  new RegExp(
    `^ *(?:${labels.replace(/(?<=[가-힣])(?=[가-힣])/g, ' *')}) *${colon} *([^\\n]{2,60}?(?<![.다요])) *$`,
    'im',
  );

const TITLE_PAGE_LETTERS = 700;

/** The title page and the imprint name who made the book; "by" and "출판" in the sentences of others don't. */
const isTitlePage = (text: string): boolean =>
  text.length < TITLE_PAGE_LETTERS || /ISBN|©|(?:발 *행|펴 *낸) *(?:처|곳|일)/.test(text);

function fromText(pages: readonly string[]): Findings {
  const whole = pages.filter(Boolean).join('\n\n');
  const text = pages.filter((page) => page && isTitlePage(page)).join('\n\n');
  // A line with a small first letter goes on with a sentence: "any version ⏎ published by the Foundation; with no …".
  const lines = text.replace(/^ *[a-z].*/gm, '');
  const title = firstIn(whole, /^(.{4,80}?) *\n/m);
  const copyright = firstIn(text, /((?:Copyright|©).*)/i, /((?:저 *작 *권|판 *권).*)/);
  const isbn = firstIn(text, /ISBN(?:-1[03](?=[\s:]))?[\s:-]*([\dX-]{10,17})/i).replaceAll('-', '');
  return {
    title,
    originalTitle: title,
    copyright,
    authors: namesIn(
      firstIn(
        text,
        labelled('저자|지은이|집필|著者|Authors?', '[:：|]'),
        /^ *(?:[Ww]ritten +)?[Bb]y +([A-Z][\w.'-]*(?: +(?:[A-Z][\w.'-]*|and|&|de|van|von))*) *$/m,
      ),
    ),
    publisher: firstIn(
      lines,
      labelled('출판사명|출판사|도서출판|출판(?! *일)|발행처|발행사|펴낸곳|Publisher|Published by|Imprint'),
    ),
    edition: firstIn(
      text,
      /(\d+(?:th|st|nd|rd)? *(?:Edition|ed\b\.?|판))/i,
      labelled('개정판|증보판|Rev(?:ised|\\.)? Edition'),
    ),
    isbn: [10, 13].includes(isbn.length) ? isbn.toUpperCase() : '',
    publicationYear:
      yearIn(copyright) ??
      yearIn(firstIn(text, labelled('발행일|출판일|Date of Publication'))) ??
      yearIn(firstIn(text, /((?:19|20)\d\d) *년 *\d{1,2} *월/, /published in +((?:19|20)\d\d)/i)),
    language: (/[가-힣]/.test(whole) && 'ko') || (/[A-Za-z]/.test(whole) && 'en') || '',
  };
}

function fromFileName(fileName: string): Findings {
  const name = fileName.replace(/(?:\.ocr)?(?:\.pdf)?$/i, '').trim();
  const parts = name
    .split(/[_-]+/)
    .map(clean)
    .filter((part) => part && !/^(?:(?:19|20)\d\d|\d+판)$/.test(part));
  const isAuthorHint = (part: string) =>
    part.length <= 12 && (handbookAuthorOf(part) !== undefined || /^(?:hs|ivp|성서|bible|handbook|핸드북)/i.test(part));
  const title = parts.filter((part) => !isAuthorHint(part)).join(' ');
  return {
    title,
    originalTitle: title,
    authors: parts.filter(isAuthorHint).map((part) => handbookAuthorOf(part) ?? part),
    publicationYear: yearIn(name.replaceAll('_', ' ')),
  };
}

/** For each field, the word of the most trusted source that has one. */
export function extractPdfMetadata({
  fileName,
  pdfInfo,
  xmp = '',
  earlyPageTexts,
}: MetadataInput): ExtractedPdfMetadata {
  const early = earlyPageTexts.slice(0, EARLY_PAGES).map((text) => text.trim());
  const printed = fromText(early);
  const ranked: [Source, Findings][] = [
    // The file's own date is that of the scan.
    ['text', { publicationYear: printed.publicationYear }],
    ['pdf_info', fromInfo(pdfInfo ?? {})],
    ['xmp', fromXmp(xmp)],
    ['text', printed],
    ['filename', fromFileName(fileName)],
  ];
  const keywords = textOf(pdfInfo?.Keywords).split(/[,;]/).map(clean).filter(Boolean);
  const found: ExtractedPdfMetadata = { authors: [], keywords: [...new Set(keywords)], sources: {} };
  for (const [source, findings] of ranked)
    for (const [field, value] of Object.entries(findings)) {
      if (field in found.sources || !String(value ?? '')) continue;
      Object.assign(found, { [field]: value });
      Object.assign(found.sources, { [field]: source });
    }
  return { ...found, title: found.title ?? found.originalTitle };
}

/** Never fails: a book without readable information has its name and its first pages. */
export async function readPdfMetadata(
  document: PDFDocumentProxy,
  fileName: string,
  pages: readonly { originalText: string }[],
): Promise<ExtractedPdfMetadata> {
  const own = await document.getMetadata().catch(() => null);
  return extractPdfMetadata({
    fileName,
    pdfInfo: { ...own?.info },
    xmp: textOf(own?.metadata?.getRaw()).slice(0, 120_000),
    earlyPageTexts: pages.slice(0, EARLY_PAGES).map(({ originalText }) => originalText.slice(0, 12_000)),
  });
}
