import { yieldToPage } from '../../platform';

const codeOf = (character: string) => character.charCodeAt(0);
const LIST = codeOf('[');
const QUOTE = codeOf('"');
/** No text holds a bare quotation mark, so nothing but a book begins like this. */
const BOOK = '":[{"chapter":';

/**
 * Parses a Bible's document book by book, with pauses: read whole it blocks the page for a tenth of a second, twice,
 * and leaves several times its own size in memory.
 */
export async function parseBible(json: Uint8Array): Promise<unknown> {
  const decoder = new TextDecoder();
  const textOf = (from: number, to?: number) => decoder.decode(json.subarray(from, to));
  const starts: number[] = [];
  for (let at = json.indexOf(LIST); at >= 0; at = json.indexOf(LIST, at + 1))
    if (textOf(at - 2, at - 2 + BOOK.length) === BOOK) starts.push(json.lastIndexOf(QUOTE, at - 3));
  const last = starts.pop();
  if (last === undefined) return JSON.parse(textOf(0));
  const books: Record<string, unknown> = {};
  for (const [index, start] of starts.entries()) {
    Object.assign(books, JSON.parse(`{${textOf(start, (starts[index + 1] ?? last) - 1)}}`));
    await yieldToPage();
  }
  const rest = JSON.parse(textOf(0, starts[0] ?? last) + textOf(last));
  return { ...rest, books: { ...books, ...rest.books } };
}
