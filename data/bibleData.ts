import { readGreek } from './greek';
import { readHebrew } from './hebrew';
import { koreanRevisedVersion } from './koreanRevised';
import { buildLexicon } from './lexicon';
import { writeOriginal } from './originals';
import { openOutput } from './output';
import { dictionary, navesTopicalBible } from './referenceWorks';
import { MissingSource, type Sources } from './sources';
import { type Bible, kingJamesVersion, swordBible, worldEnglishBible } from './translations';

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
  const build = <Work>(title: string, read: () => Work, write: (work: Work) => void): Work | undefined => {
    try {
      const work = read();
      write(work);
      return work;
    } catch (error) {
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
  for (const [title, path, read] of bibles) build(title, read, (bible) => output.bible(path, bible));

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
  build(
    "Strong's lexicon",
    () => buildLexicon(sources, greek ?? [], hebrew ?? []),
    (lexicon) => output.work('bible/strongs/lexicon.json', lexicon, `${Object.keys(lexicon.entries).length} entries`),
  );

  const dictionaries = {
    Easton: "Easton's Bible Dictionary (1897)",
    Smith: "Smith's Bible Dictionary (1863)",
    Hitchcock: "Hitchcock's Bible Names Dictionary (1874)",
  };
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
