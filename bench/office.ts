import { randomBytes } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { strToU8, type Zippable, zipSync } from 'fflate';
import type { BibleBundle } from '../src/scripture/references';
import { openOfficePage } from '../tests/officePage';
import { type Speed, timesLonger } from './speed';

const ROUNDS = 9;

function docx(paragraphs: readonly string[], media: Zippable = {}): Uint8Array {
  const look = '<w:rPr><w:rFonts w:eastAsia="Batang"/><w:sz w:val="22"/></w:rPr>';
  const xml = paragraphs.map((text) => `<w:p><w:pPr>${look}</w:pPr><w:r>${look}<w:t>${text}</w:t></w:r></w:p>`);
  return zipSync({ 'word/document.xml': strToU8(xml.join('')), ...media });
}

export async function speeds(): Promise<Speed[]> {
  const { books }: BibleBundle = JSON.parse(await readFile('public/bible/krv/bible.json', 'utf8'));
  const verses = Object.values(books).flatMap((chapters) =>
    chapters.flatMap((it) => it.verses.map(({ text }) => text)),
  );
  const { page, close } = await openOfficePage();

  async function timers(name: string, content: Uint8Array) {
    const base64 = Buffer.from(content).toString('base64');
    const bytes = await page.evaluateHandle((text) => window.office.bytesFromBase64(text), base64);
    const time = (what: 'read' | 'unzip' | 'load') => () =>
      bytes.evaluate(
        async (file, task) => {
          const start = performance.now();
          if (task.what === 'read') await window.office.read(task.name, file);
          else if (task.what === 'unzip') window.office.unzipSync(file);
          else await new File([file as BlobPart], task.name).arrayBuffer();
          return performance.now() - start;
        },
        { name, what },
      );
    return { read: time('read'), unzip: time('unzip'), load: time('load') };
  }

  async function fourTimes(name: string, start: string, hostile: string): Promise<Speed> {
    const of = (count: number) => timers(name, strToU8(start + hostile.repeat(count)));
    const ratio = await timesLonger(ROUNDS, (await of(200_000)).read, (await of(50_000)).read);
    return { what: `four times "${hostile}" in ${name}`, ratio, atMost: 6 };
  }

  try {
    const book = await timers('a.docx', docx(verses.slice(0, 12_000)));
    const sermon = verses.slice(0, 200);
    const plain = await timers('a.docx', docx(sermon));
    const photos = await timers('a.docx', docx(sermon, { 'word/media/a.jpg': [randomBytes(40e6), { level: 1 }] }));
    return [
      {
        what: 'a DOCX of 12,000 verses, against unpacking it',
        ratio: await timesLonger(ROUNDS, book.read, book.unzip),
        // Finding the headings and tables of every page takes as long as reading the file.
        atMost: 9,
      },
      {
        what: 'a manuscript with 40 MB of photos, against one without and reading the bytes',
        ratio: await timesLonger(ROUNDS, photos.read, async () => (await plain.read()) + (await photos.load())),
        atMost: 2,
      },
      await fourTimes('a.html', '', '<script><!-- --><p '),
      await fourTimes('a.rtf', '{\\rtf1 ', '{{a'),
    ];
  } finally {
    await close();
  }
}
