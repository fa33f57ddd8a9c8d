import { getAppLocale } from '../../platform';
import {
  coreBible,
  correctionScopesOf,
  getCommentaryTextForPassage,
  type InstalledReferenceModules,
  loadPassageForTranslation,
  searchBibleWord,
  searchInstalledBibleVerses,
} from '../../scripture';
import { applyTextCorrections } from '../../scripture/corrections';
import {
  type BuiltInBibleCode,
  formatPassageReferenceForLanguage,
  iterPassageChapters,
  localizeBookName,
  type PassageReference,
  passageContainsVerse,
  versesInChapter,
} from '../../scripture/references';
import { type HitSource, hitsOrNone, makeHit, type ReferenceHit } from './referenceHits';
import { buildWholeWordHitFilter } from './wholeWords';

const MOST = { bibles: 24, commentaries: 12, commentedVerses: 40, verses: 20 };

const passageNames = (passage: PassageReference) => ({
  key: formatPassageReferenceForLanguage(passage, 'ko'),
  title: formatPassageReferenceForLanguage(passage, getAppLocale()),
});

/** The passage in every Bible that has it, with the user's edits of its verses; the built-in one in the user's language leads. */
export async function* searchBiblePassage(
  passage: PassageReference,
  { coreBibles, bible }: InstalledReferenceModules,
): AsyncGenerator<readonly ReferenceHit[]> {
  const isForeign = (code: BuiltInBibleCode) => Number(coreBible(code).language !== getAppLocale());
  const builtIn = [...coreBibles].sort((a, b) => isForeign(a) - isForeign(b));
  for (const code of [...builtIn, ...bible.slice(0, MOST.bibles).map((module) => module.code)]) {
    const read = await loadPassageForTranslation(code, passage, { purpose: 'reader' });
    if (!read?.text.trim()) continue;
    const source = { code, name: read.versionName, language: read.language };
    yield [makeHit('bible', source, { ...passageNames(passage), body: read.text })];
  }
}

export async function searchCommentariesForPassage(
  passage: PassageReference,
  commentaries: readonly HitSource[],
): Promise<ReferenceHit[]> {
  const { book } = passage;
  const verses = iterPassageChapters(passage)
    .flatMap((chapter) =>
      Array.from({ length: versesInChapter(book, chapter) }, (_, at) => ({ chapter, verse: at + 1 })),
    )
    .filter(({ chapter, verse }) => passageContainsVerse(passage, chapter, verse))
    .slice(0, MOST.commentedVerses);
  const search = async (source: HitSource) => {
    const comments = await Promise.all(
      verses.map(({ chapter, verse }) => getCommentaryTextForPassage(source.code, book, chapter, verse)),
    );
    // Several verses may have the one comment on their chapter.
    const body = [...new Set(comments.map((comment) => comment?.trim()))].filter(Boolean).join('\n\n');
    return body ? [makeHit('commentary', source, { ...passageNames(passage), body })] : [];
  };
  const asked = commentaries.slice(0, MOST.commentaries);
  return (await Promise.all(asked.map((source) => hitsOrNone('commentary search', () => search(source))))).flat();
}

interface Verse {
  book: string;
  chapter: number;
  verse: number;
  text: string;
}
/** Gives the first verses with a term that `accept` takes. */
type FindVerses = (term: string, accept: (text: string) => boolean) => Promise<Verse[]>;

async function verseHits(source: HitSource, terms: readonly string[], find: FindVerses): Promise<ReferenceHit[]> {
  const scopes = correctionScopesOf(source.code, source.name);
  const verses: Verse[] = [];
  for (const term of terms) {
    const { hasWord, keeps } = await buildWholeWordHitFilter([term]);
    const whole = await find(term, (text) => hasWord(applyTextCorrections(text, scopes)));
    // The search also looks across blanks, which helps with 하나님나라 and would drown 요나 in "…이요 나는".
    verses.push(...(whole.length ? whole : await find(term, (text) => keeps(applyTextCorrections(text, scopes)))));
  }
  return verses.map(({ book, chapter, verse, text }) =>
    makeHit('bible', source, {
      key: `${book} ${chapter}:${verse}`,
      title: `${localizeBookName(book, getAppLocale())} ${chapter}:${verse}`,
      body: text,
    }),
  );
}

const SCRIPTS: Readonly<Record<BuiltInBibleCode, RegExp>> = {
  krv: /\p{Script=Hangul}/u,
  kjv: /\p{Script=Latin}/u,
  wlc: /\p{Script=Hebrew}/u,
  sblgnt: /\p{Script=Greek}/u,
};

export async function searchCoreBibleWords(terms: readonly string[], codes: readonly BuiltInBibleCode[]) {
  const search = (code: BuiltInBibleCode) => {
    const { versionName: name, language } = coreBible(code);
    const ofItsScript = terms.filter((term) => SCRIPTS[code].test(term));
    return verseHits({ code, name, language }, ofItsScript, async (term, accept) => {
      const verses: Verse[] = [];
      for (const hit of (await searchBibleWord(code, term)).hits)
        if (verses.length < MOST.verses && accept(hit.text)) verses.push(hit);
      return verses;
    });
  };
  return (await Promise.all(codes.map((code) => hitsOrNone('bible search', () => search(code))))).flat();
}

export function searchBibleFullText(terms: readonly string[], bible: HitSource): Promise<ReferenceHit[]> {
  const find: FindVerses = async (term, accept) =>
    (await searchInstalledBibleVerses(term, bible.code, MOST.verses, { accept })).map((row) => ({
      ...row,
      text: row.snippet,
    }));
  return hitsOrNone('bible FTS', () => verseHits(bible, terms, find));
}
