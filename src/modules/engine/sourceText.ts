import { analyse } from 'chardet';
import type { ImportContent } from './formats';

export interface DecodedText {
  text: string;
  /** In lower case, as `TextDecoder` names it. */
  encoding: string;
}

/** A text and the labels of the repairs that changed it. */
export interface RepairedText {
  text: string;
  repairs: string[];
}

export const importContentToText = (content: ImportContent): string =>
  typeof content === 'string' ? content : new TextDecoder().decode(content);
export const importContentToBytes = (content: ImportContent): Uint8Array =>
  typeof content === 'string' ? new TextEncoder().encode(content) : content;

export const stripByteOrderMark = (text: string): string => text.replace(/^\uFEFF/, '');
export const normalizeNewlines = (text: string): string => text.replace(/\r\n?/g, '\n');

/** Typographic quotes belong to the text and stay. */
export function normalizeImportWhitespace(source: string): RepairedText {
  const text = stripByteOrderMark(normalizeNewlines(source)).replaceAll('\u00A0', ' ');
  return { text, repairs: text === source ? [] : ['normalize_whitespace'] };
}

/** UTF-16 without a mark shows in the zero bytes of its blanks, digits and Latin letters. */
export function guessUtf16ByteOrder(bytes: Uint8Array): 'utf-16le' | 'utf-16be' | null {
  const pairs = Math.floor(Math.min(bytes.length, 4096) / 2);
  if (pairs < 4) return null;
  let even = 0;
  let odd = 0;
  for (let pair = 0; pair < pairs; pair++) {
    if (bytes[2 * pair] === 0) even++;
    if (bytes[2 * pair + 1] === 0) odd++;
  }
  const outweighs = (many: number, few: number) => many / pairs >= 0.1 && few / pairs < 0.05;
  if (outweighs(odd, even)) return 'utf-16le';
  return outweighs(even, odd) ? 'utf-16be' : null;
}

const count = (text: string, run: RegExp) => text.length - text.replace(run, '').length;
const lostLetters = (text: string) => count(text, /\uFFFD+/g);
const foreignLetters = (text: string) => count(text, /[^\p{ASCII}\s]+/gu);

export const hangulShareOfNonAscii = (text: string): number => count(text, /[가-힣]+/g) / (foreignLetters(text) || 1);

/** Null where the platform lacks the encoding, or, when `fatal`, the bytes don't fit it. */
function decodeAs(label: string, bytes: Uint8Array, fatal = false): DecodedText | null {
  try {
    const decoder = new TextDecoder(label, { fatal });
    // As a stream: in one go some releases of Node read Windows-1252 as Latin-1.
    return { text: decoder.decode(bytes, { stream: true }) + decoder.decode(), encoding: decoder.encoding };
  } catch {
    return null;
  }
}

function asUtf16(bytes: Uint8Array): DecodedText | null {
  const marked = { '255,254': 'utf-16le', '254,255': 'utf-16be' }[bytes.subarray(0, 2).join()];
  const order = marked ?? guessUtf16ByteOrder(bytes);
  return order ? decodeAs(order, bytes) : null;
}

function asDeclared(bytes: Uint8Array): DecodedText | null {
  const start = new TextDecoder().decode(bytes.subarray(0, 200));
  const label = /^\s*<\?xml[^>]*\sencoding\s*=\s*["']([\w-]+)/i.exec(start)?.[1];
  // A declaration that could be read byte by byte isn't in UTF-16, whatever it says.
  return label && !/16/.test(label) ? decodeAs(label, bytes, true) : null;
}

function asKorean(bytes: Uint8Array, utf8: string): DecodedText | null {
  // The platform's "euc-kr" is Windows-949.
  const korean = decodeAs('euc-kr', bytes);
  if (!korean || lostLetters(korean.text) >= lostLetters(utf8)) return null;
  // "doesn’t" and “we” of a Western file have rare syllables: Korean is written in the common ones, two high bytes each.
  const commonBytes = count(decodeAs('windows-1252', bytes)?.text ?? '', WESTERN_KOREAN);
  if (commonBytes < count(korean.text, /[가-힣]+/g)) return null;
  return hangulShareOfNonAscii(korean.text) >= Math.max(0.6, hangulShareOfNonAscii(utf8)) ? korean : null;
}

const SAMPLE_BYTES = 2 ** 16;

/** The first lines with foreign letters: among whole books of plain English the few that matter would drown. */
function foreignLines(bytes: Uint8Array): Uint8Array {
  const sample = new Uint8Array(SAMPLE_BYTES);
  let size = 0;
  for (let start = 0; start < bytes.length && size < SAMPLE_BYTES; ) {
    const end = bytes.indexOf(0x0a, start) + 1 || bytes.length;
    const line = bytes.subarray(start, end);
    if (line.some((byte) => byte > 0x7f)) {
      const part = line.subarray(0, SAMPLE_BYTES - size);
      sample.set(part, size);
      size += part.length;
    }
    start = end;
  }
  return sample.subarray(0, size);
}

function asDetected(bytes: Uint8Array): DecodedText | null {
  for (const { name } of analyse(foreignLines(bytes))) {
    const decoded = /^(utf|ascii)/i.test(name) ? null : decodeAs(name, bytes);
    if (decoded && lostLetters(decoded.text) * 20 <= foreignLetters(decoded.text)) return decoded;
  }
  return decodeAs('windows-1252', bytes);
}

/** The text of a file in whatever encoding it has. Never fails. */
export function decodeTxtBytesWithFallback(bytes: Uint8Array): DecodedText {
  const { text, encoding } = decodedText(bytes);
  // Zeros at the beginning tell that it is no text; further on they are what a failing disk left of it.
  return { text: text.slice(0, 4096).includes('\0') ? text : text.replace(/\0+/g, '\uFFFD'), encoding };
}

/** Old editors end a text with one, which weighs much in a short note. */
const ODD_SIGNS = 2;

/** The bytes of common Korean syllables, as Western letters: "°¡³ª¾È". */
const WESTERN_KOREAN = /(?:[°-È][¡-þ])+/g;

/** A picture or a program that is called "….txt" is full of control characters, and so is Korean that was encoded twice. Zeros in a row are what a failing disk left. */
export function isGarbledText(text: string): boolean {
  const controls = text.match(/\0+|[^\P{Cc}\s\0]/gu)?.length ?? 0;
  return (controls - ODD_SIGNS) * 50 > text.length || count(text, WESTERN_KOREAN) * 4 > text.length;
}

function decodedText(bytes: Uint8Array): DecodedText {
  // Sound UTF-8 comes before a declaration: editors save in it and leave the old declaration standing.
  const certain = asUtf16(bytes) ?? decodeAs('utf-8', bytes, true) ?? asDeclared(bytes);
  if (certain) return certain;
  const utf8 = { text: new TextDecoder().decode(bytes), encoding: 'utf-8' };
  const lost = lostLetters(utf8.text);
  const isDamagedUtf8 = foreignLetters(utf8.text) - lost >= lost * 4;
  return isDamagedUtf8 ? utf8 : (asKorean(bytes, utf8.text) ?? asDetected(bytes) ?? utf8);
}
