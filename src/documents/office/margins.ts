import { Account, type LeftOut } from '../../modules/engine';
import type { Cancelable } from '../../platform';

export interface ReaderOptions extends Cancelable {
  /** Hears each running header and footer, since these stay out of the text. */
  onMargin?(text: string): void;
}

const PAGE_WORDS = /\b(?:pages?|pg?|of)\b|페이지|쪽|총|전체|중/gi;
/** At most "3 of 12"; with more numbers it is a date. */
const PAGE_NUMBERS = /^[^\p{L}\p{N}]*(?:(?:\d{1,4}|[ivxlcdm]{1,8})(?![\p{L}\p{N}])[^\p{L}\p{N}]*){0,2}$/iu;

/** Takes the margins of one document together, where each section may repeat them. A page's number isn't missed. */
export function accountOfMargins(texts: readonly string[]): LeftOut[] {
  const lines = texts.flatMap((text) => text.split('\n')).map((line) => line.normalize().replace(/\s+/g, ' ').trim());
  const account = new Account();
  for (const line of new Set(lines))
    if (!PAGE_NUMBERS.test(line.replace(PAGE_WORDS, ' '))) account.leaveOut('margins', line);
  return account.leftOut;
}
