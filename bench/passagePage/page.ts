import { loadPassageForTranslation } from '../../src/scripture';

const BIBLES = ['krv', 'kjv'];
const JOHN_3 = { book: '요한복음', chapter: 3, startVerse: 1, endVerse: 36 };

/** The milliseconds until all are there. */
async function timeOf(read: (bible: string) => Promise<unknown>): Promise<number> {
  const start = performance.now();
  const found = await Promise.all(BIBLES.map(read));
  if (found.some((text) => !text)) throw new Error('A Bible is missing');
  return performance.now() - start;
}

const measures = {
  readJohn3: () => timeOf((bible) => loadPassageForTranslation(bible, JOHN_3, {})),
  parseFiles: () => timeOf(async (bible) => (await fetch(`./bible/${bible}/bible.json`)).json()),
};
declare global {
  interface Window {
    passage: typeof measures;
  }
}
window.passage = measures;
