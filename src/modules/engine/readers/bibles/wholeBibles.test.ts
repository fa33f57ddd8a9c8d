// @vitest-environment node
// Every verse of a whole Bible arrives in its place, with its words, in the three forms that people have it in.
import { expect, test } from 'vitest';
import { type BibleBundle, englishBookName } from '../../../../scripture/references';
import { builtData } from '../../../../scripture/testing';
import { parseImportFile } from '../..';

interface Chapter {
  book: string;
  name: string;
  chapter: number;
  verses: { verse: number; text: string }[];
}

const WIDTH = 64;
const PAGE = 40;
/** Korean letters are twice as wide. */
const columnsOf = (text: string) => text.length + (text.match(/[\u1100-\uffdc]/g)?.length ?? 0);

function wrap(text: string): string[] {
  const lines = [''];
  for (const word of text.split(' ')) {
    const line = lines.at(-1) ?? '';
    if (!line) lines[lines.length - 1] = word;
    else if (columnsOf(`${line} ${word}`) <= WIDTH) lines[lines.length - 1] = `${line} ${word}`;
    else lines.push(word);
  }
  return lines;
}

const FORMS: Record<string, (chapters: Chapter[]) => string> = {
  'a verse a line': (chapters) =>
    chapters
      .flatMap(({ name, chapter, verses }) => verses.map(({ verse, text }) => `${name} ${chapter}:${verse} ${text}`))
      .join('\n'),
  'wrapped, with headings': (chapters) =>
    chapters
      .flatMap(({ name, chapter, verses }) => [
        ...(chapter === 1 ? ['', name] : []),
        ...['', /[가-힣]/.test(name) ? `제 ${chapter} 장` : `CHAPTER ${chapter}`, ''],
        ...verses.flatMap(({ verse, text }) => wrap(`${verse} ${text}`)),
      ])
      .join('\n'),
  'running text with heads of pages': (chapters) => {
    const written: { line: string; head: string }[] = [];
    for (const { name, chapter, verses } of chapters) {
      const add = (...lines: string[]) => {
        for (const line of lines) written.push({ line, head: `${name} ${chapter}` });
      };
      if (chapter === 1) add('', name);
      add('', `${name} ${chapter}`, '', ...wrap(verses.map(({ verse, text }) => `${verse} ${text}`).join(' ')));
    }
    return written
      .map(({ line, head }, at) => (at % PAGE ? line : `\n${head}    ${at / PAGE + 1}\n\n${line}`))
      .join('\n');
  },
};

const plain = (text: string) => text.replace(/\s+/g, ' ').trim();

test.each(['krv', 'kjv'].flatMap((code) => Object.keys(FORMS).map((form) => [code, form] as const)))(
  'every verse of %s arrives from %s',
  async (code, form) => {
    const { books }: BibleBundle = builtData(`bible/${code}/bible`);
    const chapters = Object.entries(books).flatMap(([book, all]) =>
      all.map((each): Chapter => ({ ...each, book, name: code === 'krv' ? book : englishBookName(book) })),
    );
    const wanted = chapters.flatMap(({ book, chapter, verses }) =>
      verses.map(({ verse, text }) => `${book} ${chapter}:${verse} ${plain(text)}`),
    );
    const { output } = await parseImportFile({
      code: 'x',
      category: 'bible',
      fileName: 'x.txt',
      onlyFormats: ['txt'],
      content: FORMS[form]?.(chapters) ?? '',
    });
    const arrived = (output.verses ?? []).map(
      ({ book, chapter, verse, text }) => `${book} ${chapter}:${verse} ${plain(text)}`,
    );
    const known = new Set(arrived);
    expect(wanted.filter((verse) => !known.has(verse)).slice(0, 5)).toEqual([]);
    expect(arrived).toHaveLength(wanted.length);
  },
  120_000,
);
