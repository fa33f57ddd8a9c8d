import { cosineSimilarity, createLocalEmbedding } from './embedding';
import { listContainsTerm, normalizeQueryText } from './queryText';
import type { ResearchChunk } from './researchChunks';
import type { NaturalSearchIntent, SearchType } from './searchIntent';

/** Filters that are left out, zero or empty fit every text. */
export interface ChunkFilters {
  categories?: readonly string[];
  subcategory?: string;
  tag?: string;
  bibleBook?: string;
  chapterStart?: number;
  chapterEnd?: number;
  verseStart?: number;
  verseEnd?: number;
  person?: string;
  place?: string;
  event?: string;
  topic?: string;
  theology?: string;
  author?: string;
  publisher?: string;
  yearStart?: number;
  yearEnd?: number;
  language?: string;
  contentType?: string;
  pageStart?: number;
  pageEnd?: number;
}

/** Each score from 0 to 1. */
interface ChunkScores {
  keywordScore: number;
  metadataScore: number;
  bibleReferenceScore: number;
  semanticScore: number;
  exactPhraseScore: number;
  titleMatchScore: number;
}

export interface RankedChunk extends ResearchChunk, ChunkScores {
  finalScore: number;
  matchedKeywords: string[];
}

/** Whether something from `first` to `last` reaches into the asked range; what has no place reaches into none. */
const overlaps = (first: number | null, last: number | null, from?: number, to?: number): boolean =>
  (!from || (last !== null && last >= from)) && (!to || (first !== null && first <= to));

function fits(chunk: ResearchChunk, filters: ChunkFilters): boolean {
  const equals = (value: string, wanted?: string) => !wanted || value === wanted;
  const lists = (values: readonly string[], wanted?: string) => !wanted || listContainsTerm(values, wanted);
  const { categories = [], subcategory = '' } = filters;
  return (
    (!categories.length || categories.some((category) => chunk.categories.includes(category))) &&
    (!subcategory || normalizeQueryText(subcategory) === normalizeQueryText(chunk.subcategory)) &&
    lists(chunk.tags, filters.tag) &&
    lists(chunk.personTags, filters.person) &&
    lists(chunk.placeTags, filters.place) &&
    lists(chunk.eventTags, filters.event) &&
    lists(chunk.topicTags, filters.topic) &&
    lists(chunk.theologyTags, filters.theology) &&
    lists([chunk.author], filters.author) &&
    lists([chunk.publisher], filters.publisher) &&
    equals(chunk.bibleBook, filters.bibleBook) &&
    equals(chunk.language, filters.language) &&
    equals(chunk.contentType, filters.contentType) &&
    overlaps(chunk.bibleChapterStart, chunk.bibleChapterEnd, filters.chapterStart, filters.chapterEnd) &&
    overlaps(chunk.bibleVerseStart, chunk.bibleVerseEnd, filters.verseStart, filters.verseEnd) &&
    overlaps(chunk.publicationYear, chunk.publicationYear, filters.yearStart, filters.yearEnd) &&
    overlaps(chunk.pageStart, chunk.pageEnd, filters.pageStart, filters.pageEnd)
  );
}

const share = (part: number, whole: number) => (whole ? part / whole : 0);

/** Which part of the question's tags the text carries too. */
function tagScore(chunk: ResearchChunk, intent: NaturalSearchIntent): number {
  const kinds = ['personTags', 'placeTags', 'eventTags', 'topicTags', 'theologyTags'] as const;
  const checks = kinds.flatMap((kind) => intent[kind].map((tag) => listContainsTerm(chunk[kind], tag)));
  return share(checks.filter(Boolean).length, checks.length);
}

function baseScore(searchType: SearchType, scores: ChunkScores, hasWholeQuery: boolean): number {
  const { keywordScore, metadataScore, bibleReferenceScore, semanticScore, exactPhraseScore } = scores;
  switch (searchType) {
    case 'exact':
      return 0.7 * Number(hasWholeQuery) + 0.2 * keywordScore + 0.1 * exactPhraseScore;
    case 'semantic':
      return 0.75 * semanticScore + 0.15 * metadataScore + 0.1 * bibleReferenceScore;
    case 'natural':
      return 0.35 * metadataScore + 0.25 * bibleReferenceScore + 0.25 * semanticScore + 0.15 * keywordScore;
    default:
      return (
        0.25 * keywordScore +
        0.2 * metadataScore +
        0.15 * bibleReferenceScore +
        0.3 * semanticScore +
        0.1 * exactPhraseScore
      );
  }
}

/** The texts that answer a question, the best first. */
export function rankResearchChunks(
  chunks: readonly ResearchChunk[],
  intent: NaturalSearchIntent,
  filters: ChunkFilters = {},
): RankedChunk[] {
  const query = createLocalEmbedding(intent.normalizedQuery);
  const leastScore = intent.searchType === 'exact' ? 0.05 : 0.02;
  return chunks
    .filter((chunk) => fits(chunk, filters))
    .flatMap((chunk) => {
      const text = normalizeQueryText([chunk.sourceTitle, chunk.cleanText, ...chunk.keywords].join(' '));
      const has = (term: string) => text.includes(term);
      if (intent.excludedTerms.some(has) || !intent.requiredTerms.every(has)) return [];
      const title = normalizeQueryText(chunk.sourceTitle);
      const matchedKeywords = intent.optionalTerms.filter(has);
      const scores: ChunkScores = {
        keywordScore: share(matchedKeywords.length, intent.optionalTerms.length),
        metadataScore: tagScore(chunk, intent),
        bibleReferenceScore: Number(intent.bibleBookCandidates.includes(chunk.bibleBook)),
        semanticScore: cosineSimilarity(query, chunk.embeddingVector),
        exactPhraseScore: share(intent.exactPhrases.filter(has).length, intent.exactPhrases.length),
        titleMatchScore: Number(intent.optionalTerms.some((term) => title.includes(term))),
      };
      const base = baseScore(intent.searchType, scores, has(intent.normalizedQuery));
      const finalScore = Math.min(1, base + 0.08 * scores.titleMatchScore);
      return finalScore > leastScore ? [{ ...chunk, ...scores, finalScore, matchedKeywords }] : [];
    })
    .sort((a, b) => b.finalScore - a.finalScore);
}
