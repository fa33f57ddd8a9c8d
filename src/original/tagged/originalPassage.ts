import { isOldTestamentBook, type PassageReference, passagesToLookUp } from '../../scripture/references';
import { preloadStrongsLexicon } from '../lexicon/strongsLexiconService';
import { preloadTaggedChapter, type TaggedLanguage } from './taggedBibleService';

/** Null unless the text names a verse: "요한복음 3" doesn't, "유다서 5" does. */
export function readVerseReference(text: string): PassageReference | null {
  const [passage] = passagesToLookUp(text);
  if (!passage) return null;
  const namesVerse = /\d(?:\s+\d|\s*(?:[:：.절]|[장편]\s*제?\s*\d|,? ?v))/i.test(
    text.replace(/^\s*\d\.?/, '').replace(/\.\s*$/, ''),
  );
  return namesVerse || passage.startVerse > 1 ? passage : null;
}

export function originalLanguageOfReference(reference: string): TaggedLanguage | null {
  const [passage] = passagesToLookUp(reference);
  return passage ? (isOldTestamentBook(passage.book) ? 'he' : 'gr') : null;
}

export function preloadTaggedPassage(language: TaggedLanguage, book: string, chapter: number): void {
  preloadTaggedChapter(language, book, chapter);
  preloadStrongsLexicon();
}

export function preloadOriginalPassage(reference: string, language: TaggedLanguage): void {
  const [passage] = passagesToLookUp(reference);
  if (passage) preloadTaggedPassage(language, passage.book, passage.chapter);
}
