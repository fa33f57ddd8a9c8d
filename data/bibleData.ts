import { join } from 'node:path';
import { readGreek } from './greek';
import { readHebrew } from './hebrew';
import { buildLexicon, occurrencesByNumber } from './lexicon';
import { dictionary, navesTopicalBible } from './referenceWorks';
import { MissingSource, type Sources } from './sources';
import {
  type Bible,
  booksOfText,
  kingJamesVersion,
  koreanRevisedVersion,
  swordBible,
  worldEnglishBible,
} from './translations';
import { countVerses, groupVerses, type TaggedVerse, type TaggedWord } from './verses';
import { writeWholeFile } from './wholeFile';

export interface BuildResult {
  /** The built files, without those of single chapters. */
  readonly files: string[];
  /** Works whose source is there but can't be read. */
  readonly unreadable: string[];
}

/** Builds every text that the sources allow. What lacks its source is left out with a line that says so. */
export function buildBibleData(out: string, sources: Sources): BuildResult {
  const files: string[] = [];
  const unreadable: string[] = [];

  const attempt = <Work>(title: string, create: () => Work): Work | null => {
    try {
      return create();
    } catch (error) {
      if (!(error instanceof MissingSource)) unreadable.push(title);
      console.error(`${title} is left out: ${error instanceof Error ? error.message : error}`);
      return null;
    }
  };
  const writeWork = (path: string, work: object, summary: string) => {
    writeWholeFile(join(out, path), JSON.stringify(work));
    files.push(path);
    console.log(`${path}: ${summary}`);
  };
  const writeBible = (path: string, bible: Bible | null) => {
    if (bible) writeWork(path, bible, `${Object.keys(bible.books).length} books, ${countVerses(bible.books)} verses`);
  };
  const writeTagged = (language: 'hebrew' | 'greek', rows: readonly TaggedVerse[], credits: object) => {
    const books = groupVerses(rows, ({ words }) => ({ words: words.map(withoutEmptyTags) }));
    const words = rows.reduce((sum, row) => sum + row.words.length, 0);
    writeWork(
      `bible/bethlehem-${language}-tagged/bible.json`,
      { ...credits, books },
      `${rows.length} verses, ${words} words`,
    );
    for (const [book, chapters] of Object.entries(books)) {
      for (const { chapter, verses } of chapters) {
        const json = JSON.stringify({ verses });
        // The reader and the dictionary's evidence each look in a folder of their own.
        for (const folder of [`bethlehem-${language}-tagged`, `${language}-tagged`]) {
          writeWholeFile(join(out, 'bible', folder, 'chapters', book, `${chapter}.json`), json);
        }
      }
    }
    const occurrences = occurrencesByNumber(rows);
    writeWork(
      `bible/${language}-tagged/strongs-occurrences.json`,
      occurrences,
      `${Object.keys(occurrences).length} numbers`,
    );
  };

  writeBible(
    'bible/krv/bible.json',
    attempt('Korean Revised Version', () => koreanRevisedVersion(sources)),
  );
  writeBible(
    'bible/kjv/bible.json',
    attempt('King James Version', () => kingJamesVersion(sources)),
  );

  const hebrew = attempt('Hebrew Old Testament', () => readHebrew(sources));
  if (hebrew) {
    writeBible('bible/wlc/bible.json', {
      versionName: 'WLC (Westminster Leningrad Codex, Hebrew OT)',
      source: 'Open Scriptures Hebrew Bible',
      copyright: 'WLC (Public Domain) · Open Scriptures Hebrew Bible (morphhb), CC BY 4.0',
      books: booksOfText(hebrew),
    });
    writeTagged('hebrew', hebrew, {
      versionName: 'Open Scriptures Hebrew Bible',
      source: 'morphhb',
      license: 'CC BY 4.0',
      copyright:
        'Original work of the Open Scriptures Hebrew Bible available at https://github.com/openscriptures/morphhb',
    });
  }

  const greek = attempt('Greek New Testament', () => readGreek(sources));
  if (greek) {
    writeBible('bible/sblgnt/bible.json', {
      versionName: 'SBLGNT (SBL Greek New Testament)',
      source: 'SBLGNT',
      copyright: 'SBL Greek New Testament © SBL & Logos, CC BY 4.0',
      books: booksOfText(greek),
    });
    writeTagged('greek', greek, {
      versionName: 'SBLGNT with STEPBible word tags',
      source: 'SBLGNT; STEPBible TAGNT',
      license: 'CC BY 4.0',
      copyright:
        'SBL Greek New Testament © SBL & Logos, CC BY 4.0 · Word tags: STEP Bible (www.STEPBible.org), CC BY 4.0, adapted',
    });
  }

  const lexicon = attempt("Strong's lexicon", () => buildLexicon(sources, greek ?? [], hebrew ?? []));
  if (lexicon) {
    writeWork('bible/strongs/lexicon.json', lexicon, `${Object.keys(lexicon.entries).length} entries`);
  }

  const englishBibles = {
    asv: () => swordBible(sources.file('ASV'), 'American Standard Version (1901)'),
    web: () => worldEnglishBible(sources),
    ylt: () => swordBible(sources.file('YLT'), "Young's Literal Translation (1898)"),
  };
  for (const [code, create] of Object.entries(englishBibles)) {
    writeBible(`resources/bibles/${code}.json`, attempt(code.toUpperCase(), create));
  }

  const dictionaries = {
    Easton: "Easton's Bible Dictionary (1897)",
    Smith: "Smith's Bible Dictionary (1863)",
    Hitchcock: "Hitchcock's Bible Names Dictionary (1874)",
  };
  for (const [name, title] of Object.entries(dictionaries)) {
    const work = attempt(title, () => dictionary(sources.file(name).toString('utf8'), title));
    const path = `resources/dictionaries/${name.toLowerCase()}.json`;
    if (work) writeWork(path, work, `${Object.keys(work.entries).length} entries`);
  }
  const nave = attempt("Nave's Topical Bible", () => navesTopicalBible(sources.file('Nave').toString('utf8')));
  if (nave) writeWork('resources/topical/nave.json', nave, `${Object.keys(nave.topics).length} topics`);

  return { files, unreadable };
}

const withoutEmptyTags = ({ word, strong, morph, gloss }: TaggedWord) => ({
  word,
  ...(strong && { strong }),
  ...(morph && { morph }),
  ...(gloss && { gloss }),
});
