import { yieldToPage } from '../../platform';

const AFTER_BOOK_NAME = '":[{"chapter":';
const BYTES_AT_ONCE = 2 ** 20;

async function decode(bytes: Uint8Array): Promise<string> {
  const decoder = new TextDecoder();
  let text = '';
  for (let at = 0; at < bytes.length; at += BYTES_AT_ONCE) {
    text += decoder.decode(bytes.subarray(at, at + BYTES_AT_ONCE), { stream: true });
    await yieldToPage();
  }
  return text + decoder.decode();
}

/** Parses a Bible's document book by book, with pauses: read whole it blocks the page for a tenth of a second, twice. */
export async function parseBible(json: Uint8Array): Promise<unknown> {
  const text = await decode(json);
  const starts: number[] = [];
  // No text holds a bare quotation mark, so this finds nothing but books.
  for (let at = text.indexOf(AFTER_BOOK_NAME); at >= 0; at = text.indexOf(AFTER_BOOK_NAME, at + 1))
    starts.push(text.lastIndexOf('"', at - 1));
  const last = starts.pop();
  if (last === undefined) return JSON.parse(text);
  const books: Record<string, unknown> = {};
  for (const [index, start] of starts.entries()) {
    Object.assign(books, JSON.parse(`{${text.slice(start, (starts[index + 1] ?? last) - 1)}}`));
    await yieldToPage();
  }
  const rest = JSON.parse(text.slice(0, starts[0] ?? last) + text.slice(last));
  return { ...rest, books: { ...books, ...rest.books } };
}
