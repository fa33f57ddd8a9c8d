// What the list, its filters and its figures read of a row, found once.
import type { SermonCategory, SermonListItem } from '../../api';
import { collapseSpaces, textOf, trimmedTextOf } from '../../platform';
import {
  BILINGUAL_BOOK_SPELLINGS,
  canonicalBookName,
  KOREAN_BOOKS,
  resolveEnglishBookName,
} from '../../scripture/references';
import type { SermonType } from '../documents';
import { passageTextOf } from '../open/displayForm';
import { detectSermonType } from '../open/sermonType';
import { categoryDisplayName, isCategoryIdLike, normalizeCompletionStatus, normalizeServiceType } from '../records';
import { contentAsText } from '../text';
import { sermonCategoryLabel } from './categoryLabels';

export interface FilterReference {
  book: string;
  chapter?: number;
  endChapter?: number;
}

export interface SermonFacts {
  sermon: SermonListItem;
  /** YYYY-MM-DD; empty when it can't be read. */
  day: string;
  reference: string;
  passage: FilterReference | null;
  tags: string[];
  type: SermonType | null;
  category: string;
  categoryLabel: string;
  serviceType: string;
  completion: string;
  isDraft: boolean;
  excerpt: string;
}

export const searchForm = (text: string): string => text.normalize('NFC').toLowerCase();

/** By any spelling in either language, or by a beginning that only one book has. */
export function resolveKoreanBookName(token: string): string | null {
  const name = token.trim();
  const compact = name.replace(/\s/g, '');
  const beginning = KOREAN_BOOKS.filter((book) => compact && book.startsWith(compact));
  const known = canonicalBookName(
    resolveEnglishBookName(name) ?? BILINGUAL_BOOK_SPELLINGS.get(compact) ?? compact,
    false,
  );
  return known ?? (beginning.length === 1 ? (beginning[0] ?? null) : null);
}

/** A book, or chapters of one; words may follow the numbers. */
export function parseKoreanPassageFilter(text: string): FilterReference | null {
  const [, name = '', numbers = ''] =
    /^\[?\s*(요한\s*[123]서|\d?[^\d\]]+)(.*)$/s.exec(text.normalize('NFC').trim()) ?? [];
  const book = resolveKoreanBookName(name);
  const [, first, verse, last, lastVerse] =
    /^\s*(\d+)\s*[장편]?(\s*:\s*\d+|\s+\d+)?절?(?:\s*[-~–]\s*(\d+)(\s*[:장]\s*\d)?)?/.exec(numbers) ?? [];
  if (!book || !first) return book ? { book } : null;
  const chapter = Number(first);
  return { book, chapter, endChapter: last && (lastVerse || !verse) ? Math.max(chapter, Number(last)) : chapter };
}

export function parseSermonTags(tags: unknown): string[] {
  let list = tags;
  try {
    if (typeof tags === 'string') list = JSON.parse(tags);
  } catch {
    list = textOf(tags).split(/[,\n]/);
  }
  return Array.isArray(list) ? list.map(trimmedTextOf).filter((tag) => tag && !/^__.*__$/.test(tag)) : [];
}

const AFTER_PASSAGE_TAG =
  /(?:\[본문\]|성경\s*본문)\s*:?\s*((?:[1-3] ?)?[가-힣A-Za-z]+\s*\d+:\d+(?:\s*[-~]\s*\d+(?::\d+)?)?)/;

function readFacts(sermon: SermonListItem) {
  let text: string | undefined;
  // The preview may end inside a picture.
  const excerpt = () => {
    text ??= collapseSpaces(
      contentAsText(textOf(sermon.content_preview ?? sermon.content).replace(/<[a-z][^<>]*$/i, '')),
    );
    return text;
  };
  const hasTag = /본문/.test(sermon.content_preview ?? '');
  const reference = passageTextOf(sermon) || (hasTag && AFTER_PASSAGE_TAG.exec(excerpt().slice(0, 600))?.[1]) || '';
  return {
    day: /^\d{4}-\d{2}-\d{2}/.exec(textOf(sermon.sermon_date) || sermon.created_at)?.[0] ?? '',
    reference,
    passage: parseKoreanPassageFilter(reference),
    tags: parseSermonTags(sermon.tags),
    type: detectSermonType(sermon),
    serviceType: normalizeServiceType(sermon.service_type),
    completion: normalizeCompletionStatus(sermon.completion_status),
    isDraft: sermon.status !== 'final',
    excerpt,
  };
}

const known = new Map<string, { stamp: string; facts: ReturnType<typeof readFacts> }>();

export function sermonFacts(
  sermon: SermonListItem,
  categories: readonly SermonCategory[],
  locale: string,
): SermonFacts {
  const kept = known.get(sermon.id);
  const { excerpt, ...facts } = kept?.stamp === sermon.updated_at ? kept.facts : readFacts(sermon);
  known.set(sermon.id, { stamp: sermon.updated_at, facts: { ...facts, excerpt } });
  const name = categoryDisplayName(sermon.category, categories);
  const category = isCategoryIdLike(name) ? '' : name;
  return {
    ...facts,
    sermon,
    category,
    categoryLabel: sermonCategoryLabel(category, locale),
    get excerpt() {
      return excerpt();
    },
  };
}
