import { useEffect } from 'react';
import { originalTexts } from '../../i18n';
import { errorMessage, getAppLocale, onAppEvent, pickTexts } from '../../platform';
import {
  installedBibles,
  listReferenceResourceCatalog,
  readCommentary,
  readReferenceLibraryDefaultCode,
  searchInstalledDictionaries,
} from '../../scripture';
import {
  formatReferenceParts,
  type PassageReference,
  passageContainsVerse,
  passagesToLookUp,
} from '../../scripture/references';
import { moduleDbGetBibleChapter } from '../../storage';
import { findOriginalWord } from '../lexicon/lexiconSearch';
import { readStrongsEntry } from '../lexicon/linkedDictionaries';
import { parseStrongNumber } from '../lexicon/strongsNumber';
import { useLookup } from '../useLookup';

export type LookupKind = 'dictionary' | 'commentary';

export interface Resource {
  kind: LookupKind;
  code: string;
  title: string;
}

/** It keeps the title of what was searched, whatever is chosen afterwards. */
export interface ResourceAnswer {
  title: string;
  articles: readonly { heading?: string; text: string }[];
  error?: string;
}

const MOST_HITS = 30;

/** Undefined while they are read. */
export function useInstalledResources(): readonly Resource[] | undefined {
  const installed = async (kind: LookupKind) =>
    (await listReferenceResourceCatalog(kind, { installedOnly: true })).map(({ code, title }) => ({
      kind,
      code,
      title,
    }));
  const { value, error, retry } = useLookup('installed', async () =>
    (await Promise.all([installed('dictionary'), installed('commentary')])).flat(),
  );
  useEffect(() => onAppEvent('kv-reference-resources-changed', retry));
  return error ? [] : value;
}

/** The chosen one while it is installed, else the remembered one, else the first. */
export function chooseDefaultResource(
  installed: readonly Resource[],
  { kind, code }: Omit<Resource, 'title'>,
): Resource | undefined {
  const ofKind = installed.filter((resource) => resource.kind === kind);
  const withCode = (wanted: string | null) => ofKind.find((resource) => resource.code === wanted);
  return withCode(code) ?? withCode(readReferenceLibraryDefaultCode(kind)) ?? ofKind[0];
}

async function commentsOn(code: string, passages: readonly PassageReference[]): Promise<ResourceAnswer['articles']> {
  const comments = passages.map(async (passage) => ({
    // Comments name their verses without the book.
    heading: passages.length > 1 ? formatReferenceParts(passage, getAppLocale()) : undefined,
    text: await readCommentary(code, passage),
  }));
  return (await Promise.all(comments)).filter(({ text }) => text);
}

async function articlesOn({ kind, code }: Resource, query: string): Promise<ResourceAnswer['articles']> {
  const comments = kind === 'commentary' ? await commentsOn(code, passagesToLookUp(query)) : [];
  if (comments.length) return comments;
  // Few type the accents and points of an original word, without which the search doesn't know it.
  const strong = parseStrongNumber(query) ?? (await findOriginalWord(query).catch(() => []))[0]?.strong;
  const entry = strong && (await readStrongsEntry(code, strong));
  const hits = await searchInstalledDictionaries(entry ? entry.headword : query, code, MOST_HITS);
  return hits.map(({ headword, snippet }) => ({ heading: headword || query, text: snippet }));
}

export async function lookupInResource(resource: Resource, query: string): Promise<ResourceAnswer> {
  const { title, kind } = resource;
  try {
    const articles = await articlesOn(resource, query);
    return {
      title,
      articles,
      error: articles.length ? undefined : pickTexts(originalTexts).screen.resources.notFound[kind],
    };
  } catch (error) {
    return { title, articles: [], error: errorMessage(error) };
  }
}

const ANALYSIS = '원전분해';

/** The passage's first chapter in the user's own word-by-word analysis of the original, where one is installed. */
export async function readAnalysisVerses(passage: PassageReference) {
  const module = (await installedBibles.ready()).find(
    ({ source, code, title }) =>
      source === 'user-module' && (/^wonjeon-bunhae(-|$)/i.test(code) || title.includes(ANALYSIS)),
  );
  if (!module) return null;
  const chapter = await moduleDbGetBibleChapter(module.code, passage.book, passage.chapter);
  const verses = chapter?.verses.filter(({ verse }) => passageContainsVerse(passage, passage.chapter, verse)) ?? [];
  return verses.length
    ? { title: module.title.includes(ANALYSIS) ? module.title : `${ANALYSIS} · ${module.title}`, verses }
    : null;
}
