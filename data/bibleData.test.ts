// @vitest-environment node
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { buildBibleData } from './bibleData';
import { MissingSource, openSources, sourceSettings } from './sources';
import { isBibleDataUpToDate, isBuiltWithout, writeStamp } from './stamp';
import type { TaggedWord } from './verses';
import { writeWholeFile } from './wholeFile';

let out: string;
// Each test gets an empty folder. The console is silenced by spies, which also lets a test check
// what was printed.
beforeEach(() => {
  out = mkdtempSync(join(tmpdir(), 'bible-data-'));
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
});
afterEach(() => {
  vi.restoreAllMocks();
  rmSync(out, { recursive: true });
});

const json = (path: string) => JSON.parse(readFileSync(join(out, path), 'utf8'));

it('builds what it has sources for, leaves the rest out and tells a damaged source from a missing one', () => {
  // Smith has the same term twice, which must become one entry with a line for each. The mark [3]
  // goes, while the year in brackets stays. Easton breaks off in the middle of its JSON, so it is
  // there but can't be parsed.
  const files: Record<string, string> = {
    Smith:
      '{"data": [{"term": "Aaron", "definition_blocks": ["a mountaineer"]}, {"term": "Aaron", "definition_blocks": ["or enlightened, see [3]Moses [1897]"]}]}',
    Easton: '{"data": ',
  };
  const { files: built, unreadable } = buildBibleData(out, {
    // Throws MissingSource for every other name, as that class is how the build tells a missing
    // source from a damaged one.
    file(name) {
      const text = files[name];
      if (text === undefined) throw new MissingSource(`the source ${name} is missing`);
      return Buffer.from(text);
    },
    packageText(path) {
      throw new MissingSource(`the package of ${path} is not installed`);
    },
  });
  expect(built).toEqual(['resources/dictionaries/smith.json']);
  expect(json('resources/dictionaries/smith.json').entries.Aaron.body).toBe(
    'a mountaineer\nor enlightened, see Moses [1897]',
  );
  // The listing counts folders too: resources, resources/dictionaries and smith.json make three,
  // so nothing was written for the works left out.
  expect(readdirSync(out, { recursive: true })).toHaveLength(3);
  expect(unreadable).toEqual(["Easton's Bible Dictionary (1897)"]);
  expect(console.error).toHaveBeenCalledWith('Korean Revised Version is left out: the source KRV/Genesis is missing');
});

it('takes a source file with another checksum for missing', () => {
  const path = 'OpenChristianData/open-christian-data/data/reference/hitchcocks-bible-names-dictionary.json';
  // The file lies where Hitchcock is looked for and is valid JSON, so only its content can be the
  // reason for refusing it.
  writeWholeFile(join(out, path), '{"data": []}');
  expect(() => openSources({ folders: [out], server: '' }).file('Hitchcock')).toThrow(MissingSource);
});

it('knows that it is up to date until a built file is gone or a missing source can be had', () => {
  // The folder has no stamp yet.
  expect(isBibleDataUpToDate(out)).toBe(false);
  writeFileSync(join(out, 'built.json'), '{}');
  writeStamp(out, { missingFiles: [], builtFiles: ['built.json'] });
  expect(isBibleDataUpToDate(out)).toBe(true);
  // The built file is still there, but now the stamp names a missing source. That alone makes the
  // data no longer up to date, while isBuiltWithout says that a build lacking the same source
  // would bring nothing new.
  writeStamp(out, { missingFiles: ['KorRV'], builtFiles: ['built.json'] });
  expect(isBibleDataUpToDate(out)).toBe(false);
  expect(isBuiltWithout(['KorRV'], out)).toBe(true);
  // With a built file gone, the same missing source is no reason to skip the build any more.
  rmSync(join(out, 'built.json'));
  expect(isBuiltWithout(['KorRV'], out)).toBe(false);
});

const settings = sourceSettings();
/**
 * Read while the tests are being collected, because runIf needs the answer then. Without a
 * LogosBible folder in one of the source folders the whole group is skipped.
 */
const hasSources = settings.folders.some((folder) => existsSync(join(folder, 'LogosBible')));

describe.runIf(hasSources)('the texts built from the real sources', () => {
  it('are complete and agree on their numbering', { timeout: 300_000 }, () => {
    expect(buildBibleData(out, openSources(settings)).unreadable).toEqual([]);

    type Verses = { verse: number; text: string; words: TaggedWord[] }[];
    type Bible = { books: Record<string, { chapter: number; verses: Verses }[]> };
    const bible = (path: string): Bible => json(`${path}.json`);
    const verses = ({ books }: Bible) => Object.values(books).flatMap((book) => book.flatMap(({ verses }) => verses));
    // Gives undefined for a book, chapter or verse that isn't there; letters turns that into an
    // empty text, so the comparison fails with a readable message.
    const verse = ({ books }: Bible, book: string, chapter: number, number: number) =>
      books[book]?.find((entry) => entry.chapter === chapter)?.verses.find((entry) => entry.verse === number)?.text;

    const krv = bible('bible/krv/bible');
    const kjv = bible('bible/kjv/bible');
    const wlc = bible('bible/wlc/bible');
    const sblgnt = bible('bible/sblgnt/bible');
    const all = [krv, kjv, wlc, sblgnt, ...['asv', 'web', 'ylt'].map((code) => bible(`resources/bibles/${code}`))];
    // The counts stand in the order of the list above: the Korean, King James, Hebrew and Greek
    // texts, then asv, web and ylt.
    expect(all.map((one) => verses(one).length)).toEqual([31_102, 31_102, 23_144, 7938, 31_086, 31_098, 31_102]);
    // No verse may be empty or keep markup from its source, such as an angle bracket or an entity
    // like &amp;.
    expect(all.flatMap(verses).filter(({ text }) => !text || /[<>]|&\w+;/.test(text))).toEqual([]);

    // The sources number these verses differently: Malachi 3:19 of the codex, and the verse behind Revelation 12:18.
    const letters = (text = '') => text.normalize('NFD').replace(/\p{M}/gu, '').normalize('NFC');
    // Without their marks the Hebrew and Greek words match whatever their points and accents.
    // Composing again afterwards matters for Korean, whose syllables the first step takes apart.
    expect([krv, kjv, wlc].map((one) => letters(verse(one, '말라기', 4, 1)))).toEqual([
      expect.stringContaining('풀무불'),
      expect.stringContaining('oven'),
      expect.stringContaining('כתנור'),
    ]);
    expect([krv, kjv, sblgnt].map((one) => letters(verse(one, '요한계시록', 13, 1)))).toEqual([
      expect.stringContaining('바다'),
      expect.stringContaining('sea'),
      expect.stringContaining('θαλασσης'),
    ]);

    const { entries } = json('bible/strongs/lexicon.json');
    const tagged = ['hebrew', 'greek'].map((language) =>
      verses(bible(`bible/bethlehem-${language}-tagged/bible`)).flatMap(({ words }) => words),
    );
    expect(tagged.map((words) => words.length)).toEqual([305_525, 137_741]);
    // Words without a number are allowed, but a number that is given must have its entry in the
    // lexicon.
    expect(tagged.flat().filter(({ strong }) => strong && !entries[strong])).toEqual([]);
    expect(entries.G0026).toMatchObject({ word: 'ἀγάπη', transliteration: 'agapē', gloss: 'love' });
    expect(entries.G0032.definition).toMatch(/^a messenger.*\nOrigin: from .*\(to bring tidings\)/);

    // "He will not suffer thy foot to be moved" has the verb, not the yoke of the same letters.
    const psalm = json('bible/hebrew-tagged/chapters/시편/121.json').verses[2].words;
    // readHebrew puts the verb's number in place of a noun's when the word is tagged as a verb.
    // This shows that the change reaches the chapter files.
    expect(psalm.map(({ strong }: TaggedWord) => strong)).toContain('H4131');

    const korean = json('bible/bethlehem-strongs-ko.json').entries;
    for (const words of tagged) {
      const numbered = words.filter(({ strong }) => strong);
      // Counts running words, not different numbers, so a frequent word weighs more. Of 100
      // numbered words at least 96 need a Korean gloss.
      expect(numbered.filter(({ strong }) => korean[strong].glossKo).length / numbered.length).toBeGreaterThan(0.95);
    }
    // Arrays are compared in order, so the Korean lexicon must have the same numbers in the same
    // sequence.
    expect(Object.keys(korean)).toEqual(Object.keys(entries));
    expect(korean.G0026.definitionKo).toMatch(
      /사랑입니다.*\n헬라어 명사.*116번.*\n어원: ἀγαπάω G0025 ‘사랑하다’\nlove, /,
    );
    // The fifth word of John 1:1. The exact comparison also makes sure that lemma and lemmaGloss,
    // which the Greek rows carry, stay out of the chapter file.
    expect(json('bible/greek-tagged/chapters/요한복음/1.json').verses[0].words[4]).toEqual({
      word: 'λόγος',
      strong: 'G3056',
      morph: 'N-NSM',
      gloss: 'Word',
    });
  });
});
