const LETTER = /[\p{L}\p{M}\p{N}]/u;
/** Scripts that don't part words with blanks: any letter may begin one. */
const UNSPACED =
  /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}\p{Script=Thai}\p{Script=Lao}\p{Script=Khmer}\p{Script=Myanmar}]/u;

interface Letter {
  char: string;
  at: number;
  beginsWord: boolean;
}

/** What can be compared of a text: recognisers differ in blanks, marks and capitals when they repeat themselves. */
function lettersOf(text: string): Letter[] {
  const letters: Letter[] = [];
  let before = '';
  for (const { 0: char, index: at } of text.matchAll(/./gsu)) {
    if (LETTER.test(char))
      letters.push({ char: char.toLowerCase(), at, beginsWord: !LETTER.test(before) || UNSPACED.test(char) });
    before = char;
  }
  return letters;
}

/** How many letters at the end of one text are the beginning of the next, as whole words. */
function overlapOf(previous: readonly Letter[], next: readonly Letter[]): number {
  for (let size = Math.min(previous.length, next.length); size > 0; size--) {
    const end = previous.slice(-size);
    // Of a repeated phrase the last word may have grown: "태초에 하나님", then "태초에 하나님이 천지를".
    const isPhrase = end.filter(({ beginsWord }) => beginsWord).length > 1;
    const isWords = end[0]?.beginsWord && (isPhrase || (next[size]?.beginsWord ?? true));
    // A single letter without blanks around it is often the same by chance.
    const isChance = size === 1 && UNSPACED.test(end[0]?.char ?? '');
    if (isWords && !isChance && end.every(({ char }, index) => char === next[index]?.char)) return size;
  }
  return 0;
}

/** What the next piece adds to the text so far; recognisers say again what they have already said. */
export function newTranscriptTail(previous: string, next: string): string {
  const letters = lettersOf(next);
  const rest = letters[overlapOf(lettersOf(previous.slice(-2 * next.length)), letters)];
  return rest ? next.slice(rest.at).trim() : '';
}

/** The text so far with what the next piece adds. */
export const mergeTranscript = (previous: string, next: string): string =>
  [previous.trimEnd(), newTranscriptTail(previous, next)].filter(Boolean).join(' ');

const LEAST_PHRASE_WORDS = 3;

/** Drops a phrase that follows itself at once, as recognisers write it; "holy, holy, holy" stays. */
export function normalizeSpeechTranscript(text: string): string {
  const words = text.split(/\s+/).filter(Boolean);
  for (let size = Math.floor(words.length / 2); size >= LEAST_PHRASE_WORDS; size--) {
    for (let start = 0; start + 2 * size <= words.length; ) {
      const isRepeated = words.slice(start, start + size).every((word, index) => word === words[start + size + index]);
      if (isRepeated) words.splice(start, size);
      else start++;
    }
  }
  return words.join(' ');
}

/**
 * Writes what one dictation has heard so far into a text, changing only its own words. Words that the user has changed
 * meanwhile are the user's, and it goes on at the end.
 */
export function dictationWriter(joint = '\n') {
  let [given, own, start] = [0, '', 0];
  return (body: string, heard: string): string => {
    // Asked first where they were: below them the user may write the same letters.
    const found = body.startsWith(own, start) ? start : body.lastIndexOf(own);
    const at = own ? found : -1;
    if (own && at < 0) given += own.length;
    const replaced = own.length;
    own = heard.slice(given);
    const before = at < 0 ? body.trimEnd() && body.trimEnd() + joint : body.slice(0, at);
    start = before.length;
    if (at >= 0) return before + own + body.slice(at + replaced);
    return own ? before + own : body;
  };
}
