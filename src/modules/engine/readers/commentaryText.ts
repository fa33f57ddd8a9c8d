import {
  formatReferenceParts,
  KOREAN_BOOK_SET,
  readTypedReference,
  resolveBookHeading,
  versesInChapter,
} from '../../../scripture/references';
import { Account, type LeftOut } from '../account';
import type { ParsedDictionaryEntry } from '../payload';
import { remembering } from './biblePayload';
import { paragraphsOf, wrappedLines } from './wrappedLines';

export interface CommentaryTextReading {
  entries: ParsedDictionaryEntry[];
  leftOut: LeftOut[];
  /** Whether the text is made of notes on passages; any book cites a few at the beginning of a line. */
  isSure: boolean;
}

const VERSES = String.raw`\s*\d{1,3}\s*절?(?:\s*[-–—~]\s*(?:\d{1,3}\s*[:장편]\s*)?\d{1,3}\s*절?)?`;
/** A line that begins with a passage: "마태복음 5:14 산 위의 …", "5:3-12", "시편 23편". */
const PASSAGE_FIRST = new RegExp(
  String.raw`^[[(【<]?((?:\d?[^\d:\n]{1,30}?(?:[123]서)?\s*)?\d{1,3}\s*(?::${VERSES}|[장편](?:${VERSES})?))[\])】>]?(?:\s*[:.–—-]\s+|\s+|$)(.*)$`,
);

/** A whole chapter, "Psalm 108", is one only by itself or before a colon: any sentence may begin so. */
const CHAPTER_FIRST = /^[[(【<]?(\d?[^\d:\n]{1,30}?\s*\d{1,3})[\])】>]?\s*(?:[:.–—-]\s+(.+))?$/;

/** The passage under the name by which the reader finds it; a whole chapter has no verses. */
function headwordOf(text: string): string | null {
  const passage = readTypedReference(text);
  if (!passage || !KOREAN_BOOK_SET.has(passage.book)) return null;
  const { book, chapter, startVerse, endVerse, endChapter } = passage;
  const isChapter =
    !endChapter && startVerse === 1 && endVerse === versesInChapter(book, chapter) && !text.includes(':');
  return isChapter ? `${book} ${chapter}` : formatReferenceParts(passage).replace(/절$/, '');
}

/** Notes that begin with their passage; all lines up to the next passage belong to them. */
export function parseCommentaryText(source: string, defaultBook?: string | null): CommentaryTextReading {
  const account = new Account();
  const lines = source.split('\n').map((line) => line.trim());
  const isWrapped = wrappedLines(lines);
  const headwordFor = remembering(headwordOf);
  let book = defaultBook ?? '';
  const notes: { headword: string; body: string }[] = [];
  for (const [at, line] of lines.entries()) {
    const [, passage = '', text = ''] =
      (!isWrapped(at) && (PASSAGE_FIRST.exec(line) ?? CHAPTER_FIRST.exec(line))) || [];
    const headword = passage && (headwordFor(/^\d+\s*[:장편]/.test(passage) ? `${book} ${passage}` : passage) ?? '');
    const heading = !headword && !lines[at - 1] && line.length < 20 ? resolveBookHeading(line) : null;
    if (headword) {
      book = headword.replace(/ .*/, '');
      notes.push({ headword, body: text });
    } else if (heading) book = heading;
    else if (notes.length) (notes.at(-1) as { body: string }).body += paragraphsOf(lines, isWrapped, at, at + 1);
    else if (line) account.leaveOut('noPlace', line);
  }
  const entries = notes.flatMap(({ headword, body }) => {
    const text = body.trim();
    if (!text) account.leaveOut('noText', headword);
    return text ? { headword, body: text, scriptureRefs: [headword] } : [];
  });
  const paragraphs = lines.filter((line, at) => line && !isWrapped(at)).length;
  // Verses of several Bibles come under the same passages too.
  const isDistinct = new Set(entries.map(({ headword }) => headword)).size >= entries.length * 0.8;
  return { entries, leftOut: account.leftOut, isSure: isDistinct && entries.length * 4 >= paragraphs };
}
