/*
 * Builds the Bible texts, tagged originals, lexicons and reference works into one output folder.
 * Each work passes through the same step, which reads it, writes it and catches its failure, so
 * that one bad source doesn't stop the others. Order matters in the middle: the Hebrew and Greek
 * rows feed the lexicon, and all three feed the Korean lexicon, which is also checked against the
 * Korean Bible. The reference works depend on nothing built before them.
 */
import { createHash } from 'node:crypto';
import { readGreek } from './greek';
import { readHebrew } from './hebrew';
import { buildKoreanLexicon, namesNotInBible, readKoreanGlosses, shareWithGloss } from './koreanGlosses';
import { koreanRevisedVersion } from './koreanRevised';
import { buildLexicon } from './lexicon';
import { writeOriginal } from './originals';
import { openOutput } from './output';
import { dictionary, navesTopicalBible } from './referenceWorks';
import { MissingSource, type Sources } from './sources';
import { type Bible, kingJamesVersion, swordBible, worldEnglishBible } from './translations';
import type { TaggedVerse } from './verses';

export interface BuildResult {
  /** The built files, without those of single chapters. */
  readonly files: readonly string[];
  /** Works whose source is there but can't be read. */
  readonly unreadable: readonly string[];
}

/** Builds every text that the sources allow. What lacks its source is left out with a line that says so. */
export function buildBibleData(folder: string, sources: Sources): BuildResult {
  const output = openOutput(folder);
  const unreadable: string[] = [];
  // Gives the work only when both reading and writing went through. After a failure it gives
  // undefined, which the later steps test for.
  const build = <Work>(title: string, read: () => Work, write: (work: Work) => void): Work | undefined => {
    try {
      const work = read();
      write(work);
      return work;
    } catch (error) {
      // Any error but a missing source counts here, even one from writing. data/build.ts then sets
      // a failing exit code and writes no stamp.
      if (!(error instanceof MissingSource)) unreadable.push(title);
      console.error(`${title} is left out: ${error instanceof Error ? error.message : error}`);
    }
  };

  const asv = 'American Standard Version (1901)';
  const ylt = "Young's Literal Translation (1898)";
  const bibles: [title: string, path: string, read: () => Bible][] = [
    ['Korean Revised Version', 'bible/krv/bible.json', () => koreanRevisedVersion(sources)],
    ['King James Version', 'bible/kjv/bible.json', () => kingJamesVersion(sources)],
    [asv, 'resources/bibles/asv.json', () => swordBible(sources.file('ASV'), asv)],
    ['World English Bible', 'resources/bibles/web.json', () => worldEnglishBible(sources)],
    [ylt, 'resources/bibles/ylt.json', () => swordBible(sources.file('YLT'), ylt)],
  ];
  // Only the first result is kept, so the Korean Revised Version must stay at the head of the
  // list.
  const [krv] = bibles.map(([title, path, read]) => build(title, read, (bible) => output.bible(path, bible)));

  const hebrew = build(
    'The Hebrew Old Testament',
    () => readHebrew(sources),
    (rows) => writeOriginal(output, 'hebrew', rows),
  );
  const greek = build(
    'The Greek New Testament',
    () => readGreek(sources),
    (rows) => writeOriginal(output, 'greek', rows),
  );
  // An original that could not be built counts as having no rows, so the lexicon is still
  // attempted without it.
  const lexicon = build(
    "Strong's lexicon",
    () => buildLexicon(sources, greek ?? [], hebrew ?? []),
    (work) => {
      output.work('bible/strongs/lexicon.json', work, `${Object.keys(work.entries).length} entries`);
      // By this the app sees that its stored copy is out of date.
      const version = createHash('sha256').update(JSON.stringify(work)).digest('hex').slice(0, 16);
      // The hash is taken over the JSON text, so a mere change in the order of the entries gives a
      // new version too.
      output.work('bible/strongs/version.json', { version }, version);
    },
  );
  if (lexicon && hebrew && greek) {
    // Read outside of build, so an error here ends the whole run instead of leaving out one work.
    const glosses = readKoreanGlosses();
    // A share of 0.9537 is shown as "95.4 %".
    const share = (rows: readonly TaggedVerse[]) => `${(shareWithGloss(glosses, rows) * 100).toFixed(1)} %`;
    build(
      'The Korean lexicon',
      () => {
        const rows = [...hebrew, ...greek];
        // Without the Korean Bible there is nothing to compare the names with, and the check is
        // passed over.
        const wrongNames = krv ? namesNotInBible(glosses, rows, krv) : [];
        // A plain Error, so the Korean lexicon is listed as unreadable and not taken for one that
        // lacks its source.
        if (wrongNames.length) throw new Error(`no Korean verse of their number has ${wrongNames.join(', ')}`);
        return buildKoreanLexicon(lexicon, rows, glosses);
      },
      (work) => {
        const summary = `a gloss for ${share(hebrew)} of the Hebrew words and ${share(greek)} of the Greek`;
        output.work('bible/bethlehem-strongs-ko.json', work, summary);
      },
    );
  }

  const dictionaries = {
    Easton: "Easton's Bible Dictionary (1897)",
    Smith: "Smith's Bible Dictionary (1863)",
    Hitchcock: "Hitchcock's Bible Names Dictionary (1874)",
  };
  // The key is both the name of the source and, in lower case, that of the file: Easton becomes
  // easton.json.
  for (const [name, title] of Object.entries(dictionaries)) {
    build(
      title,
      () => dictionary(sources.file(name).toString('utf8'), title),
      (work) => {
        const path = `resources/dictionaries/${name.toLowerCase()}.json`;
        output.work(path, work, `${Object.keys(work.entries).length} entries`);
      },
    );
  }
  build(
    "Nave's Topical Bible",
    () => navesTopicalBible(sources.file('Nave').toString('utf8')),
    (work) => output.work('resources/topical/nave.json', work, `${Object.keys(work.topics).length} topics`),
  );
  return { files: output.files, unreadable };
}
