import { containsHangul, inWorker, startWorker, taskQueue } from '../../platform';
import { prepareBibleSearch } from '../../scripture/search';
import { findVersesLike, mayBeVerse, type VersePlace } from './likeVerse';

const job = {
  start: () => startWorker('ai/scripture/likeVerse'),
  onPage: findVersesLike,
};

interface Pass {
  quotations: string[];
  places: Promise<(VersePlace | null)[]>;
}
const inTurn = taskQueue();
const waiting = new Map<string, Pass>();

function nextPass(bible: string): Pass {
  const quotations: string[] = [];
  const places = inTurn(async () => {
    const books = await prepareBibleSearch(bible).finally(() => waiting.delete(bible));
    return inWorker(job, { quotations, books: books.map(({ book, lines }) => ({ book, lines })) });
  });
  return { quotations, places };
}

/** The verse that a quotation surely means. All that are asked for at the same time are looked for in one pass. */
export async function verseLike(quotation: string): Promise<VersePlace | null> {
  if (!mayBeVerse(quotation)) return null;
  const bible = containsHangul(quotation) ? 'krv' : 'kjv';
  const pass = waiting.get(bible) ?? nextPass(bible);
  waiting.set(bible, pass);
  const at = pass.quotations.push(quotation) - 1;
  try {
    return (await pass.places)[at] ?? null;
  } catch (error) {
    console.warn('[ai] A quotation was not looked up.', error);
    return null;
  }
}
