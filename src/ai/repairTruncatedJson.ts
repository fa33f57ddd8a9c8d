import { isJson } from '../platform';

/** A backslash that waits for its letter, or a letter's code that was cut off. */
const HALF_ESCAPE = /(?<!\\)((?:\\\\)*)\\(?:u[\da-f]{0,3})?$/i;

/** Closes JSON whose end is missing, since an answer that broke off was paid for. A field without a value is left out. */
export function repairTruncatedJson(text: string): string {
  const json = text.trim();
  const open: string[] = [];
  let inText = false;
  let lastMember = 0;
  for (let at = 0; at < json.length; at++) {
    const letter = json.charAt(at);
    if (inText && letter === '\\') at += 1;
    else if (letter === '"') inText = !inText;
    else if (inText) continue;
    else if (letter === '{' || letter === '[') {
      open.push(letter === '{' ? '}' : ']');
      lastMember = at + 1;
    } else if (letter === '}' || letter === ']') open.pop();
    else if (letter === ',') lastMember = at;
  }
  const end = open.reverse().join('');
  const closed = inText ? `${json.replace(HALF_ESCAPE, '$1')}"${end}` : json.replace(/,$/, '') + end;
  return isJson(closed) ? closed : json.slice(0, lastMember) + end;
}
