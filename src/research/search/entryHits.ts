import {
  englishNamesOf,
  entryOfTerm,
  lookupStrongsEntry,
  resolveKoreanGloss,
  searchStrongsEntries,
} from '../../original';
import { escapeRegExp, getAppLocale, normalizeLookupKey, yieldToPage } from '../../platform';
import {
  findInstalledHeadwords,
  lookupDictionaryEntry,
  searchDictionaryEntries,
  searchInstalledDictionaries,
  searchTopicalTopics,
  titlesLike,
} from '../../scripture';
import { buildBookTokenList, type PassageReference, passagesMeet, RANGE_SIGNS } from '../../scripture/references';
import { MOST_FOUND_PAGES, moduleDbGetDictionaryEntry, sqliteDocumentLibrarySearch } from '../../storage';
import { type HitSource, hitsOrNone, makeHit, type ReferenceHit } from './referenceHits';

/** One way of asking a module, with its limits: so many modules, and so many hits of each term. */
interface EntrySearch {
  name: string;
  modules: number;
  hits: number;
  hitsOfOneModule?: number;
  /** Otherwise the first module would have them all. */
  isShared?: boolean;
  find(source: HitSource, term: string, limit: number): Promise<ReferenceHit[]>;
  /** The titles of all that `find` would give without a limit. */
  titles(source: HitSource, term: string): Promise<string[]>;
}

/** What one kind of source has, as far as it is shown. */
export interface FoundEntries {
  hits: ReferenceHit[];
  /** How many there are besides. */
  more: number;
  /** There may be others still, which are not counted. */
  isOpen?: boolean;
}

const HEADWORDS: EntrySearch = {
  name: 'dictionary search',
  modules: 10,
  hits: 18,
  hitsOfOneModule: 6,
  async find(source, term, limit) {
    const exact = await lookupDictionaryEntry(source.code, term);
    const entries = exact ? [exact] : await searchDictionaryEntries(source.code, term, limit);
    return entries.map(({ term: title, body }) => makeHit('dictionary', source, { title, body }));
  },
  async titles({ code }, term) {
    const exact = await lookupDictionaryEntry(code, term);
    return exact ? [exact.term] : titlesLike(code, term);
  },
};

const FULL_TEXT: EntrySearch = {
  name: 'dictionary FTS',
  modules: Number.POSITIVE_INFINITY,
  hits: 12,
  isShared: true,
  async find(source, term, limit) {
    const hits: ReferenceHit[] = [];
    for (const { headword, snippet } of await searchInstalledDictionaries(term, source.code, limit)) {
      await yieldToPage();
      const entry = await lookupDictionaryEntry(source.code, headword || term);
      const body = entry?.body.trim() || snippet.trim();
      if (body) hits.push(makeHit('dictionary', source, { title: entry?.term || headword || term, body }));
    }
    return hits;
  },
  titles: ({ code }, term) => findInstalledHeadwords(term, code),
};

const TOPICS: EntrySearch = {
  name: 'topical search',
  modules: 8,
  hits: 14,
  hitsOfOneModule: 6,
  find: async (source, term, limit) =>
    (await searchTopicalTopics(source.code, term, limit)).map(({ topic: title, body }) =>
      makeHit('topical', source, { title, body }),
    ),
  titles: ({ code }, term) => titlesLike(code, term),
};

/** Opening a module costs the most, so each is asked everything in one visit. The hits come search by search. */
async function visit(
  sources: readonly HitSource[],
  searches: readonly EntrySearch[],
  terms: readonly string[],
): Promise<FoundEntries> {
  const names = new Set<string>();
  const nameOf = (code: string, title: string) => `${code} ${normalizeLookupKey(title)}`;
  const questions = searches.flatMap((search) => terms.map((term) => ({ search, term, hits: [] as ReferenceHit[] })));
  for (const [position, source] of sources.entries())
    for (const { search, term, hits } of questions) {
      const left = Math.ceil((search.hits - hits.length) / (search.isShared ? sources.length - position : 1));
      const room = position < search.modules ? Math.min(left, search.hitsOfOneModule ?? left) : 0;
      await yieldToPage();
      // The one too many tells that there are others.
      const found = room > 0 ? await hitsOrNone(search.name, () => search.find(source, term, room + 1)) : [];
      hits.push(...found.slice(0, Math.max(room, 0)));
      if (room > 0 && found.length <= room) continue;
      for (const title of await hitsOrNone(search.name, () => search.titles(source, term)))
        names.add(nameOf(source.code, title));
    }
  const hits = questions.flatMap((question) => question.hits);
  for (const { resourceCode, title } of hits) names.delete(nameOf(resourceCode, title));
  return { hits, more: names.size };
}

/** The entries and topics of that very name, or of the first of several. */
export const searchNamedEntries = (
  names: readonly string[],
  sources: Readonly<Record<'dictionary' | 'topical', readonly HitSource[]>>,
) =>
  hitsOrNone('headword search', async () => {
    const hits: ReferenceHit[] = [];
    for (const category of ['dictionary', 'topical'] as const)
      for (const source of sources[category]) {
        const entry = await moduleDbGetDictionaryEntry(source.code, names);
        if (entry?.snippet.trim()) hits.push(makeHit(category, source, { title: entry.headword, body: entry.snippet }));
      }
    return hits;
  });

/** The entries of English works on a person or place with a Korean name. */
export const searchEnglishNames = (name: string, sources: Parameters<typeof searchNamedEntries>[1]) =>
  hitsOrNone('name search', async () => {
    const names = sources.dictionary.length || sources.topical.length ? await englishNamesOf(name) : [];
    return (await Promise.all(names.map((each) => searchNamedEntries([each], sources)))).flat();
  });

export const searchDictionaries = (terms: readonly string[], dictionaries: readonly HitSource[]) =>
  visit(dictionaries, [HEADWORDS, FULL_TEXT], terms);

/** The entries that cite a passage: of "Romans 8:28" one on the Romans says nothing. */
export async function searchEntriesOnPassage(
  passage: PassageReference,
  terms: readonly string[],
  dictionaries: readonly HitSource[],
): Promise<ReferenceHit[]> {
  const names = buildBookTokenList().flatMap(({ book, token }) => (book === passage.book ? token : []));
  // "1 John 3:16" is not in John.
  const cited = new RegExp(
    `(?<!\\p{L}|(?<![\\d:])[1-3] ?)(?:${names.map(escapeRegExp).join('|')})\\.? ?(\\d+)(?:[:.]|장) ?(\\d+)(?:절? ?[${RANGE_SIGNS}] ?(\\d+)(?![\\d:]))?`,
    'giu',
  );
  const { chapter, startVerse, endVerse } = passage;
  const place = endVerse === startVerse ? `${chapter}:${startVerse}` : chapter;
  // Without blanks each is looked for as a phrase, and any of them will do.
  const written = names.map((name) => `${name.replaceAll(' ', '.')}.${place}`).join(' ');
  const { hits } = await visit(dictionaries, [FULL_TEXT], [...terms, written]);
  return hits.filter(({ title, body }) =>
    [...`${title}\n${body}`.matchAll(cited)].some(([, chapter, verse, lastVerse = verse]) =>
      passagesMeet(
        { book: passage.book, chapter: Number(chapter), startVerse: Number(verse), endVerse: Number(lastVerse) },
        passage,
      ),
    ),
  );
}

export const searchTopicalIndexes = (terms: readonly string[], indexes: readonly HitSource[]) =>
  visit(indexes, [TOPICS], terms);

const LEXICON = { code: 'strongs', name: "Strong's Lexicon (STEPBible)" };

/** `number` as `parseStrongNumber` writes it. */
export const lookupStrongsHit = (number: string) =>
  hitsOrNone<ReferenceHit>("Strong's lookup", async () => {
    const entry = await lookupStrongsEntry(number);
    if (!entry) return [];
    const { word, transliteration, gloss, definition } = entry;
    const head = word ? `${word}${transliteration ? ` (${transliteration})` : ''}` : number;
    const korean = getAppLocale() === 'ko' && (await resolveKoreanGloss(number, entry)).glossKo;
    const body = [head, korean && `뜻: ${korean}`, gloss && `Gloss: ${gloss}`, (definition || gloss)?.trim()]
      .filter(Boolean)
      .join('\n\n');
    const hit = makeHit('dictionary', LEXICON, { key: number, title: `${number} · ${word || gloss || number}`, body });
    return [{ ...hit, ttsLang: number.startsWith('H') ? 'he' : 'gr' }];
  });

const MOST_ORIGINAL_WORDS = 6;

/** Greek and Hebrew words by their letters, their sound or their meaning. */
export const searchOriginalWords = async (text: string) =>
  (
    await hitsOrNone('lexicon search', async () => {
      const entries = await searchStrongsEntries(text, MOST_ORIGINAL_WORDS);
      return (await Promise.all(entries.map(({ strong }) => lookupStrongsHit(strong)))).flat();
    })
  ).slice(0, MOST_ORIGINAL_WORDS);

/** The one word that the text means, or that it spells by its sound: 아가페, kyrios. */
export const searchWordOfTerm = (text: string) =>
  hitsOrNone('lexicon search', async () => {
    const entry = await entryOfTerm(text);
    return entry ? lookupStrongsHit(entry.strong) : [];
  });

const MOST_PAGES = 30;

type Page = Awaited<ReturnType<typeof sqliteDocumentLibrarySearch>>[number];

function pageHit(page: Page): ReferenceHit {
  const {
    categories,
    subcategory,
    tags,
    language,
    authors,
    bibleVersion,
    publisher,
    publicationYear,
    totalPages,
    matchCount,
  } = page;
  const name = page.docTitle || page.title || 'Library Document';
  const pageNumber = page.pageNumber || 1;
  const source = { code: page.documentId || 'library_docs', name, language };
  return {
    ...makeHit('library_docs', source, {
      key: `${pageNumber}:${name}`,
      title: `${name} · p. ${pageNumber}`,
      body: page.body.trim(),
    }),
    metadata: {
      categories,
      subcategory,
      tags,
      language,
      authors,
      bibleVersion,
      publisher,
      publicationYear,
      pageNumber,
      totalPages,
      matchCount,
      searchMode: 'fts',
    },
  };
}

const findPages = (text: string) =>
  hitsOrNone('document library search', () =>
    sqliteDocumentLibrarySearch({ pageResults: true, ocrQualityMin: 0 }, text),
  );

/** Where no page has a phrase, those that have its words apart. */
async function searchPages(term: string): Promise<Page[]> {
  const pages = await findPages(term);
  const [longest, ...others] = term.split(/\s+/).sort((a, b) => b.length - a.length);
  if (pages.length || !longest || !others.length) return pages;
  const hasOthers = ({ body }: Page) => others.every((word) => body.toLowerCase().includes(word.toLowerCase()));
  return (await findPages(longest)).filter(hasOthers);
}

/** Pages of books with one of the terms, if their text is accepted. */
export async function searchLibraryDocuments(
  terms: readonly string[],
  accept: (text: string) => boolean,
): Promise<FoundEntries> {
  const shown = new Map<string, Page>();
  const all = new Set<string>();
  let isOpen = false;
  for (const term of terms) {
    const pages = await searchPages(term);
    isOpen ||= pages.length >= MOST_FOUND_PAGES;
    for (const [at, page] of pages.filter(({ body }) => accept(body)).entries()) {
      const place = `${page.documentId} ${page.pageNumber}`;
      all.add(place);
      if (at < MOST_PAGES) shown.set(place, page);
    }
  }
  return { hits: [...shown.values()].map(pageHit), more: all.size - shown.size, isOpen };
}
