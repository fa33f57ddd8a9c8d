import { runOnce, yieldToPage } from '../../platform';
import { getBibleTranslationBundle } from '../../scripture';
import { fetchTaggedChapter } from '../tagged/taggedBibleService';
import { foldOriginalWord } from './sounds';
import { type OriginalLanguage, parseStrongNumber } from './strongsNumber';

interface FoldedChapter {
  book: string;
  chapter: number;
  /** Its words between blanks. */
  words: string;
}

const TEXTS = {
  greek: { bible: 'sblgnt', tagged: 'bethlehem-greek-tagged' },
  hebrew: { bible: 'wlc', tagged: 'bethlehem-hebrew-tagged' },
} as const;

async function readFoldedText(language: OriginalLanguage): Promise<FoldedChapter[]> {
  const bible = await getBibleTranslationBundle(TEXTS[language].bible);
  const folded: FoldedChapter[] = [];
  for (const [book, chapters] of Object.entries(bible?.books ?? {}))
    for (const { chapter, verses } of chapters) {
      const words = verses.flatMap(({ text }) => text.split(/[\s\u05be]+/).map(foldOriginalWord));
      folded.push({ book, chapter, words: ` ${words.join(' ')} ` });
      await yieldToPage();
    }
  return folded;
}
const foldedText = { greek: runOnce(() => readFoldedText('greek')), hebrew: runOnce(() => readFoldedText('hebrew')) };

const CHAPTERS_ASKED = 3;

/** The number of an inflected form: the lexicon has only headwords, but the tagged texts know each form. */
export async function numberOfForm(text: string, language: OriginalLanguage): Promise<string | null> {
  const form = foldOriginalWord(text);
  const chapters = form ? await foldedText[language]().catch(() => []) : [];
  const having = chapters.filter(({ words }) => words.includes(` ${form} `)).slice(0, CHAPTERS_ASKED);
  const uses = new Map<string, number>();
  for (const place of having)
    for (const { words } of (await fetchTaggedChapter(TEXTS[language].tagged, place).catch(() => null)) ?? [])
      for (const { word, strong } of words) {
        const number = foldOriginalWord(word) === form ? parseStrongNumber(strong) : null;
        if (number) uses.set(number, (uses.get(number) ?? 0) + 1);
      }
  return [...uses].sort(([, a], [, b]) => b - a)[0]?.[0] ?? null;
}
