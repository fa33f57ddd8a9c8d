// What the list, its filters and its figures read of a row, found once.

import type { SermonCategory, SermonListItem } from '../../api';
import { collapseSpaces, searchForm, textOf, trimmedTextOf, visitWithPauses } from '../../platform';
import {
  formatParsedReference,
  type NamedPassage,
  parseSingleReference,
  readPassages,
} from '../../scripture/references';
import { detectSermonType, isScaffoldText, type SermonType } from '../documents';
import { passageTextOf } from '../open/displayForm';
import {
  categoryDisplayName,
  isCategoryIdLike,
  isSermonDraft,
  normalizeCompletionStatus,
  normalizeServiceType,
  sermonScheduleDate,
} from '../records';
import { contentAsText, manuscriptBlocks } from '../text';
import { sermonCategoryLabel } from './categoryLabels';

export interface SermonFacts {
  sermon: SermonListItem;
  /** YYYY-MM-DD; empty when it can't be read. */
  day: string;
  reference: string;
  passages: readonly NamedPassage[];
  /** The passages under the whole names of their books, Korean and English. */
  passageNames: string;
  tags: string[];
  type: SermonType | null;
  category: string;
  categoryLabel: string;
  serviceType: string;
  completion: string;
  isDraft: boolean;
  /** The first words, as plain text. */
  excerpt: string;
  /** Every field that a search looks at, in the form of `searchForm`; the manuscript comes from `manuscripts`. */
  searchText: string;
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

/** The start of the manuscript. The preview may end inside a picture. */
const previewOf = (sermon: SermonListItem) =>
  textOf(sermon.content_preview ?? sermon.content).replace(/<[a-z][^<>]*$/i, '');

/** "성경 본문 요한복음 3:16-18 (개역한글)", as the box of a passage is headed, or "[본문] 요한복음 3:16-18". */
function referenceIn(heading: string): string {
  const words = collapseSpaces(heading.replace(/^\[본문\]\s*|\([^()]*\)$/g, '')).split(' ');
  const isReference = (text: string) => parseSingleReference(text) || (/\d/.test(text) && !readPassages(text).unread);
  const found = words.map((_, at) => words.slice(at).join(' ')).find(isReference) ?? '';
  // The line may go on with the verse.
  return readPassages(found).unread ? found.replace(/(\d\S*)\s\D+$/, '$1') : found;
}

/** The passage of a sermon, wherever it names one: in its fields, its topic or its manuscript. */
export function namedPassageOf(sermon: SermonListItem): string {
  const own = passageTextOf(sermon);
  const content = own ? '' : previewOf(sermon);
  if (!content.includes('본문')) return own;
  const named = manuscriptBlocks({ content }).filter(
    ({ section, kind, text }) =>
      (section === '본문' && (kind === 'reference' || kind === 'heading')) ||
      /^(?:\[본문\]\s*\S|성경\s*본문)/.test(text),
  );
  return named.map(({ text }) => referenceIn(text)).find(Boolean) ?? '';
}

/** What the preacher says, also where the preview ends within the passage. */
function firstWords(sermon: SermonListItem): string {
  const content = previewOf(sermon);
  const said = manuscriptBlocks({ ...sermon, content }).filter(
    ({ section, kind, text }) =>
      section === '설교전문' && kind !== 'section' && kind !== 'verse' && !isScaffoldText(text),
  );
  return said.map(({ text }) => text).join('\n') || contentAsText(sermon.introduction) || contentAsText(content);
}

/** Signs of Markdown mean nothing here, but "3:16~18" is a range. */
const excerptOf = (sermon: SermonListItem) =>
  collapseSpaces(firstWords(sermon).replace(/[#*>`_]+|(?<!\d)~+|~+(?!\d)/g, ' '))
    .trim()
    .slice(0, 240);

function readFacts(sermon: SermonListItem) {
  const reference = namedPassageOf(sermon);
  const { passages } = readPassages(reference);
  return {
    day: sermonScheduleDate(sermon) ?? '',
    reference,
    passages,
    passageNames: ['ko', 'en']
      .flatMap((language) => passages.map((passage) => formatParsedReference(passage, '', language)))
      .join('\n'),
    tags: parseSermonTags(sermon.tags),
    type: detectSermonType(sermon),
    serviceType: normalizeServiceType(sermon.service_type),
    completion: normalizeCompletionStatus(sermon.completion_status),
    isDraft: isSermonDraft(sermon),
  };
}

interface KnownRow {
  stamp: string;
  facts: ReturnType<typeof readFacts>;
  /** By the names of the category, which may change while the row stays. */
  searchText?: { category: string; text: string };
}

const known = new Map<string, KnownRow>();

function knownRow(sermon: SermonListItem): KnownRow {
  const kept = known.get(sermon.id);
  if (kept?.stamp === sermon.updated_at) return kept;
  const row = { stamp: sermon.updated_at, facts: readFacts(sermon) };
  known.set(sermon.id, row);
  return row;
}

/** Reads the rows before they are shown: a thousand at once would hold the page up. */
export const prepareFacts = (sermons: readonly SermonListItem[]): Promise<void> => visitWithPauses(sermons, knownRow);

export function sermonFacts(
  sermon: SermonListItem,
  categories: readonly SermonCategory[],
  locale: string,
): SermonFacts {
  const row = knownRow(sermon);
  const { facts } = row;
  const name = categoryDisplayName(sermon.category, categories);
  const category = isCategoryIdLike(name) ? '' : name;
  const categoryLabel = sermonCategoryLabel(category, locale);
  let excerpt: string | undefined;
  return {
    ...facts,
    sermon,
    category,
    categoryLabel,
    get excerpt() {
      excerpt ??= excerptOf(sermon);
      return excerpt;
    },
    get searchText() {
      const names = `${category}\n${categoryLabel}`;
      if (row.searchText?.category !== names) {
        const { title, topic, bible_text } = sermon;
        const { reference, passageNames, tags } = facts;
        const texts = [title, topic, reference, passageNames, textOf(bible_text), names, ...tags];
        row.searchText = { category: names, text: searchForm(texts.join('\n')) };
      }
      return row.searchText.text;
    },
  };
}
