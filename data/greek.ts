import { type Book, NEW_TESTAMENT } from './books';
import type { Sources } from './sources';
import { greekEntries, LAST_GREEK_NUMBER } from './strongs';
import type { TaggedVerse, TaggedWord } from './verses';

export interface GreekWord extends TaggedWord {
  readonly lemma?: string;
  readonly lemmaGloss?: string;
}

/** A word of the tagged source: chapter number, then verse number, then the words in order. */
interface SourceWord {
  greek: string;
  gloss: string;
  strongs: string;
  morph: string;
  lemma: string;
  lemmaGloss: string;
}
type SourceBook = Record<string, Record<string, SourceWord[]>>;

type Tag = Omit<GreekWord, 'word'>;
interface Tags {
  readonly byVerse: ReadonlyMap<string, readonly { form: string; tag: Tag }[]>;
  /** The commonest tag of each word form. */
  readonly byForm: ReadonlyMap<string, Tag>;
}

/** The Greek New Testament, its words tagged from another edition by their form. */
export function readGreek(sources: Sources): TaggedVerse<GreekWord>[] {
  const tags = readTags(sources);
  const rows: TaggedVerse<GreekWord>[] = [];
  for (const book of NEW_TESTAMENT) {
    const lines = sources
      .file(`SBLGNT/${book.osis}`)
      .toString('utf8')
      .matchAll(/^.* (\d+):(\d+)\t(.*)$/gm);
    for (const [, chapterText, verseText, line = ''] of lines) {
      const chapter = Number(chapterText);
      const verse = Number(verseText);
      const text = line.replace(/[⸀-⸅]\d?/g, '').trim(); // marks of the critical apparatus
      const words = tagWords(text, tags, `${book.osis}.${chapter}.${verse}`);
      const last = rows.at(-1);
      if (last && verse > lastVerse(book, chapter)) {
        // Revelation 12:18 belongs to verse 17 elsewhere.
        rows[rows.length - 1] = { ...last, text: `${last.text} ${text}`, words: [...last.words, ...words] };
      } else {
        rows.push({ book, chapter, verse, text, words });
      }
    }
  }
  return rows;
}

/** The app shows 3 John with 15 verses, as most editions since the King James Version do. */
const lastVerse = (book: Book, chapter: number) => (book.osis === '3John' ? 15 : (book.verses[chapter - 1] ?? 0));

function readTags(sources: Sources): Tags {
  // Numbers beyond Strong's own become the number that he gives to the same headword, where there is one.
  const strongOf = new Map(greekEntries(sources).map(({ word, strong }) => [word, strong]));
  const byVerse = new Map<string, { form: string; tag: Tag }[]>();
  const usesByForm = new Map<string, Map<string, { tag: Tag; count: number }>>();
  for (const { osis } of NEW_TESTAMENT) {
    const chapters: SourceBook = JSON.parse(sources.file(`TAGNT/${osis}`).toString('utf8'));
    for (const [chapter, verses] of Object.entries(chapters)) {
      for (const [verse, words] of Object.entries(verses)) {
        const tagged = words.map((word) => ({ form: formOf(word.greek), tag: tagOf(word, strongOf) }));
        byVerse.set(`${osis}.${chapter}.${verse}`, tagged);
        for (const [index, { form, tag }] of tagged.entries()) {
          const code = `${words[index]?.strongs} ${tag.morph}`;
          for (const key of [form, lettersOf(form)]) {
            const uses = usesByForm.get(key) ?? new Map<string, { tag: Tag; count: number }>();
            usesByForm.set(key, uses.set(code, { tag, count: (uses.get(code)?.count ?? 0) + 1 }));
          }
        }
      }
    }
  }
  const byForm = new Map<string, Tag>();
  for (const [form, uses] of usesByForm) {
    const [commonest] = [...uses.values()].sort((a, b) => b.count - a.count);
    if (commonest) byForm.set(form, commonest.tag);
  }
  return { byVerse, byForm };
}

function tagOf({ gloss, strongs, morph, lemma, lemmaGloss }: SourceWord, strongOf: ReadonlyMap<string, string>): Tag {
  const number = strongs.match(/\d+/)?.[0] ?? '';
  return {
    strong: (Number(number) > LAST_GREEK_NUMBER && strongOf.get(lemma)) || `G${number}`,
    morph,
    gloss: gloss
      .replace(/</g, '[')
      .replace(/>/g, ']')
      .replace(/[.,;:?!]+$/, ''),
    lemma,
    lemmaGloss,
  };
}

function tagWords(text: string, { byVerse, byForm }: Tags, reference: string): GreekWord[] {
  const open = [...(byVerse.get(reference) ?? [])];
  const words = text.split(/\s+/).map((token) => token.replace(/^[^\p{L}]+|[^\p{L}\p{M}]+$/gu, ''));
  return words.filter(Boolean).map((word) => {
    const form = formOf(word);
    const here = open.findIndex((candidate) => candidate.form === form);
    const [match] = here < 0 ? [] : open.splice(here, 1);
    return { word, ...(match?.tag ?? byForm.get(form) ?? byForm.get(lettersOf(form)) ?? { strong: '', morph: '' }) };
  });
}

/** A word form without what its neighbours change: case, grave and second accents, elision, movable nu. */
function formOf(word: string): string {
  let accents = 0;
  return word
    .normalize('NFD')
    .toLowerCase()
    .replace(/[^\p{Ll}\p{M}]/gu, '')
    .replace(/[\u0300\u0301\u0342]/g, (accent) => (accents++ ? '' : accent.replace('\u0300', '\u0301')))
    .replace(/(?<=..[ιε]\p{M}*)ν$/u, '');
}

const lettersOf = (form: string) => form.replace(/\p{M}/gu, '');
