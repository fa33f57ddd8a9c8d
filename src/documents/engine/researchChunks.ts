import { collapseSpaces, splitSentences } from '../../platform';
import { KOREAN_BOOKS } from '../../scripture/references';
import { detectPdfBibleReferences } from './bibleReferences';
import { createLocalEmbedding } from './embedding';
import { extractQueryTerms, normalizeQueryText } from './queryText';
import { findSearchTags } from './searchTags';

/** A paragraph of a page, with all that it is ranked by. */
export interface ResearchChunk {
  id: string;
  bookId: string;
  sourceTitle: string;
  author: string;
  publisher: string;
  categories: string[];
  subcategory: string;
  tags: string[];
  publicationYear: number | null;
  pageStart: number;
  pageEnd: number;
  paragraphIndex: number;
  contentType: string;
  bibleBook: string;
  bibleChapterStart: number | null;
  bibleChapterEnd: number | null;
  bibleVerseStart: number | null;
  bibleVerseEnd: number | null;
  bibleReferenceText: string;
  topicTags: string[];
  personTags: string[];
  placeTags: string[];
  eventTags: string[];
  theologyTags: string[];
  periodTags: string[];
  language: string;
  rawText: string;
  cleanText: string;
  summary: string;
  keywords: string[];
  embeddingVector: number[];
  createdAt: number;
  updatedAt: number;
}

/** The first kind of which a paragraph has a word. */
const CONTENT_TYPES: readonly [type: string, words: RegExp][] = [
  ['적용', /적용|교훈|우리에게/],
  ['지도', /지도|지역|위치/],
  ['인물설명', /인물|태어|왕이|사도/],
  ['사건설명', /사건|전쟁|출애굽|부활/],
  ['배경설명', /배경|시대|문화|역사/],
  ['주석', /주석|해석|의미/],
];
const classifyChunkContent = (paragraph: string): string =>
  CONTENT_TYPES.find(([, words]) => words.test(paragraph))?.[0] ?? '본문해설';

const MOST_SUMMARY_LETTERS = 260;
const MOST_KEYWORDS = 30;

const summarizeParagraph = (paragraph: string): string =>
  splitSentences(paragraph).slice(0, 2).join('').trim().slice(0, MOST_SUMMARY_LETTERS);

interface PrimaryReference {
  book: string;
  chapter: number;
  verseStart: number | null;
  verseEnd: number | null;
}

const CHAPTER_MENTION = new RegExp(String.raw`(${KOREAN_BOOKS.join('|')})\s*(\d+)\s*장(?:\s*(\d+)\s*절)?`, 'g');

/** "창세기 12장", which cites no verse. Of several books the first of the Bible counts. */
function findChapterMention(paragraph: string): (PrimaryReference & { text: string }) | null {
  const order = ([, book = '']: RegExpMatchArray) => KOREAN_BOOKS.indexOf(book);
  const [first] = [...paragraph.matchAll(CHAPTER_MENTION)].sort((a, b) => order(a) - order(b));
  if (!first) return null;
  const verse = first[3] ? Number(first[3]) : null;
  return { book: first[1] ?? '', chapter: Number(first[2]), verseStart: verse, verseEnd: verse, text: first[0] };
}

type ChunkSource = Pick<ResearchChunk, 'bookId' | 'sourceTitle'> &
  Partial<
    Pick<
      ResearchChunk,
      'author' | 'publisher' | 'categories' | 'subcategory' | 'tags' | 'publicationYear' | 'language' | 'createdAt'
    >
  > & { pageNumber: number; text: string };

/** Cuts a page of the library into paragraphs that the search can rank. */
export function buildResearchChunks({ text, pageNumber, ...source }: ChunkSource): ResearchChunk[] {
  const { createdAt = Date.now() } = source;
  const paragraphs = text
    .split(/\n{2,}/)
    .map((paragraph) => paragraph.trim())
    .filter(Boolean);
  return paragraphs.map((paragraph, paragraphIndex) => {
    const references = detectPdfBibleReferences(paragraph);
    const mention = references.length ? null : findChapterMention(paragraph);
    const primary: PrimaryReference | null = references[0] ?? mention;
    const tags = findSearchTags(normalizeQueryText(paragraph));
    return {
      id: `${source.bookId}:p${pageNumber}:c${paragraphIndex}`,
      bookId: source.bookId,
      sourceTitle: source.sourceTitle,
      author: source.author ?? '',
      publisher: source.publisher ?? '',
      categories: source.categories ?? [],
      subcategory: source.subcategory ?? '',
      tags: source.tags ?? [],
      publicationYear: source.publicationYear ?? null,
      pageStart: pageNumber,
      pageEnd: pageNumber,
      paragraphIndex,
      contentType: classifyChunkContent(paragraph),
      bibleBook: primary?.book ?? '',
      bibleChapterStart: primary?.chapter ?? null,
      bibleChapterEnd: primary?.chapter ?? null,
      bibleVerseStart: primary?.verseStart ?? null,
      bibleVerseEnd: primary?.verseEnd ?? null,
      bibleReferenceText: mention?.text ?? references.map(({ normalized }) => normalized).join(', '),
      ...tags,
      periodTags: [],
      language: source.language ?? 'ko',
      rawText: paragraph,
      cleanText: collapseSpaces(paragraph),
      summary: summarizeParagraph(paragraph),
      keywords: extractQueryTerms(paragraph).slice(0, MOST_KEYWORDS),
      embeddingVector: createLocalEmbedding([paragraph, ...tags.topicTags, ...tags.theologyTags].join(' ')),
      createdAt,
      updatedAt: createdAt,
    };
  });
}
