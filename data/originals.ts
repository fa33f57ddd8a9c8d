/*
 * Writes one original-language Bible in the forms that its readers load: plain text, tagged text
 * and an index of Strong's numbers. The same rows feed them all, and the language picks the
 * credits and folder names. Files go out through the given output, which also notes the larger
 * works but not the single chapters.
 */
import { occurrencesByNumber } from './lexicon';
import type { Output } from './output';
import { booksOfText } from './translations';
import { groupVerses, type TaggedVerse, type TaggedWord } from './verses';

/**
 * The keys are part of the paths of the tagged folders, while "code" names the folder of the plain
 * text; changing either moves files.
 */
const ORIGINALS = {
  hebrew: {
    code: 'wlc',
    credits: {
      versionName: 'WLC (Westminster Leningrad Codex, Hebrew OT)',
      source: 'Open Scriptures Hebrew Bible',
      copyright: 'WLC (Public Domain) · Open Scriptures Hebrew Bible (morphhb), CC BY 4.0',
    },
    tagCredits: {
      versionName: 'Open Scriptures Hebrew Bible',
      source: 'morphhb',
      license: 'CC BY 4.0',
      copyright:
        'Original work of the Open Scriptures Hebrew Bible available at https://github.com/openscriptures/morphhb',
    },
  },
  greek: {
    code: 'sblgnt',
    credits: {
      versionName: 'SBLGNT (SBL Greek New Testament)',
      source: 'SBLGNT',
      copyright: 'SBL Greek New Testament © SBL & Logos, CC BY 4.0',
    },
    tagCredits: {
      versionName: 'SBLGNT with STEPBible word tags',
      source: 'SBLGNT; STEPBible TAGNT',
      license: 'CC BY 4.0',
      copyright:
        'SBL Greek New Testament © SBL & Logos, CC BY 4.0 · Word tags: STEP Bible (www.STEPBible.org), CC BY 4.0, adapted',
    },
  },
};

/** The plain text, the tagged text as a whole and by chapter, and where each Strong's number occurs. */
export function writeOriginal(output: Output, language: keyof typeof ORIGINALS, rows: readonly TaggedVerse[]): void {
  const { code, credits, tagCredits } = ORIGINALS[language];
  output.bible(`bible/${code}/bible.json`, { ...credits, books: booksOfText(rows) });

  // Groups the verses with their words cut down to the four published fields.
  const books = groupVerses(rows, ({ words }) => ({ words: words.map(withoutEmptyTags) }));
  const words = rows.reduce((sum, row) => sum + row.words.length, 0);
  // Both folders get the same chapter files, but only this one has the whole tagged Bible, and
  // only the other has the occurrences.
  const readerFolder = `bible/bethlehem-${language}-tagged`;
  const evidenceFolder = `bible/${language}-tagged`;
  output.work(`${readerFolder}/bible.json`, { ...tagCredits, books }, `${rows.length} verses, ${words} words`);
  for (const [book, chapters] of Object.entries(books)) {
    for (const { chapter, verses } of chapters) {
      // Serialized once, since the same text is written to two folders.
      const json = JSON.stringify({ verses });
      for (const folder of [readerFolder, evidenceFolder]) {
        output.chapter(`${folder}/chapters/${book}/${chapter}.json`, json);
      }
    }
  }
  // Holds at most 100 verses for each number, as in the lexicon; the count in the summary is of
  // numbers, not of verses.
  const occurrences = occurrencesByNumber(rows);
  const count = Object.keys(occurrences).length;
  output.work(`${evidenceFolder}/strongs-occurrences.json`, occurrences, `${count} numbers`);
}

/**
 * Spreading an empty string adds nothing, so a word with no strong has no such key at all, which
 * keeps the files smaller. Fields that are not named here, such as a lemma, are dropped too.
 */
const withoutEmptyTags = ({ word, strong, morph, gloss }: TaggedWord) => ({
  word,
  ...(strong && { strong }),
  ...(morph && { morph }),
  ...(gloss && { gloss }),
});
