import { OLD_TESTAMENT } from './books';
import type { Sources } from './sources';
import { hebrewEntries } from './strongs';
import type { TaggedVerse, TaggedWord } from './verses';

export interface HebrewWord extends TaggedWord {
  /** The number with the letter of its meaning, such as H5892b. */
  readonly sense: string;
}

/** A word, or a mark between words, which has no tags. */
type Piece = HebrewWord | { readonly word: string; readonly strong?: undefined };
const isWord = (piece: Piece): piece is HebrewWord => piece.strong !== undefined;

/**
 * Verses of the Leningrad Codex that the King James Version divides at another word:
 * the number of words in the first part, and the verse that each part belongs to.
 */
const DIVIDED: Record<string, readonly [words: number, first: string, second: string]> = {
  '1Kgs.18.34': [10, '1Kgs.18.33', '1Kgs.18.34'],
  '1Kgs.20.3': [6, '1Kgs.20.2', '1Kgs.20.3'],
  '1Kgs.22.21': [8, '1Kgs.22.21', '1Kgs.22.22'],
  'Ps.13.6': [6, 'Ps.13.5', 'Ps.13.6'],
  'Isa.63.19': [9, 'Isa.63.19', 'Isa.64.1'],
};

/** The numbers of nouns and adjectives that are written like the verb from which they come, with the verb's. */
function verbsWrittenAlike(sources: Sources): ReadonlyMap<string, string> {
  const entries = hebrewEntries(sources);
  const words = new Map(entries.map(({ strong, word }) => [strong, word]));
  return new Map(
    entries.flatMap(({ strong, word, definition }) => {
      const [, origin = ''] = /^Origin: from [^(\n]*\((H\d+)\)/m.exec(definition) ?? [];
      return words.get(origin) === word ? [[strong, origin] as const] : [];
    }),
  );
}

/** A participle may be a noun: "enemy". */
const IS_VERB = /(?:^[HA]|\/)V.[^rs]/;

/** The Hebrew Bible in the verse division of the King James Version. */
export function readHebrew(sources: Sources): TaggedVerse<HebrewWord>[] {
  const xmlOf = (name: string) => sources.packageText(`morphhb/wlc/${name}.xml`);
  const renumbered = new Map<string, string>();
  for (const [, wlc = '', kjv = ''] of xmlOf('VerseMap').matchAll(/<verse wlc="([\w.]+)" kjv="([\w.]+)(?:!\w)?"/g)) {
    renumbered.set(wlc, kjv);
  }
  const verbs = verbsWrittenAlike(sources);
  const withVerb = (word: HebrewWord): HebrewWord => {
    const verb = IS_VERB.test(word.morph) && verbs.get(word.strong);
    return verb ? { ...word, strong: verb, sense: '' } : word;
  };
  return OLD_TESTAMENT.flatMap((book) => {
    const verses = piecesByVerse(xmlOf(book.osis), renumbered);
    return book.verses.flatMap((count, index) =>
      Array.from({ length: count }, (_, before) => {
        const pieces = verses.get(`${book.osis}.${index + 1}.${before + 1}`);
        const words = pieces?.filter(isWord).map(withVerb) ?? [];
        return pieces ? [{ book, chapter: index + 1, verse: before + 1, text: textOf(pieces), words }] : [];
      }).flat(),
    );
  });
}

function piecesByVerse(bookXml: string, renumbered: ReadonlyMap<string, string>): Map<string, Piece[]> {
  const verses = new Map<string, Piece[]>();
  const add = (reference: string, pieces: Piece[]) =>
    verses.set(reference, [...(verses.get(reference) ?? []), ...pieces]);
  for (const [, reference = '', xml = ''] of bookXml.matchAll(/<verse osisID="([^"]+)">(.*?)<\/verse>/gs)) {
    const pieces = readPieces(xml);
    const division = DIVIDED[reference];
    if (division) {
      const [wordsBefore, first, second] = division;
      const cut = pieces.findIndex((_, index) => pieces.slice(0, index + 1).filter(isWord).length > wordsBefore);
      add(first, pieces.slice(0, cut));
      add(second, pieces.slice(cut));
    } else {
      // A psalm's title has a number of its own in the codex only; it opens verse 1.
      add(renumbered.get(reference) ?? reference, pieces);
    }
  }
  return verses;
}

const PIECES =
  /<note\b([^>]*)>(.*?)<\/note>|<w ([^>]*)>(.*?)<\/w>|<seg type="x-(?:maqqef|sof-pasuq|paseq|reversednun)">(.*?)<\/seg>/gs;

/** The words and marks of a verse, in order. Where the margin gives another reading, that is taken. */
function readPieces(verseXml: string): Piece[] {
  const pieces: Piece[] = [];
  for (const [, note, reading = '', attributes = '', word, mark] of verseXml.matchAll(PIECES)) {
    if (word !== undefined) pieces.push(taggedWord(attributes, word));
    else if (mark !== undefined) pieces.push({ word: mark });
    else if (note?.includes('variant')) {
      const written =
        reading
          .match(/<catchWord>(.*?)<\/catchWord>/)?.[1]
          ?.trim()
          .split(/\s+/).length ?? 0;
      dropLastWords(pieces, written);
      for (const [, tags = '', read = ''] of reading.matchAll(/<w ([^>]*)>(.*?)<\/w>/gs)) {
        pieces.push(taggedWord(tags, read));
      }
    }
  }
  return pieces;
}

/** Takes words off the end, and the marks between and behind them. */
function dropLastWords(pieces: Piece[], count: number): void {
  for (let left = count; left > 0 && pieces.length > 0; ) {
    const last = pieces.pop();
    if (last && isWord(last)) left--;
  }
}

function taggedWord(attributes: string, word: string): HebrewWord {
  const [, number, letter] = attributes.match(/lemma="(?:[^"]*\/)?(\d+)(?: (\w))?/) ?? [];
  const strong = number ? `H${number.padStart(4, '0')}` : '';
  return {
    word: word.replace(/<[^>]*>|\//g, ''),
    strong,
    sense: letter ? strong + letter : '',
    morph: attributes.match(/morph="([^"]*)"/)?.[1] ?? '',
  };
}

const textOf = (pieces: readonly Piece[]) =>
  pieces
    .map((piece) => piece.word)
    .join(' ')
    .replace(/ ([־׃])/g, '$1')
    .replace(/־ /g, '־');
