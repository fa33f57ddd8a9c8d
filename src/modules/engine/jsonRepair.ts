import { isJson, pickLocaleText } from '../../platform';
import { type RepairedText, stripByteOrderMark } from './sourceText';

const quoted = (open: string, close: string) => String.raw`[${open}][^${close}\\]*(?:\\[^][^${close}\\]*)*[${close}]`;
const STRING = [quoted('"', '"'), quoted("'", "'"), quoted('“„‟', '“”'), quoted('‘‚‛', '’')].join('|');

/** Replaces what the pattern finds between strings; strings themselves are stepped over. */
const outsideStrings = (pattern: RegExp, replace: (found: string) => string) => (text: string) =>
  text.replace(new RegExp(`(${STRING})|${pattern.source}`, 'g'), (found, string?: string) => string ?? replace(found));

function inDoubleQuotes(string: string): string {
  if (string.startsWith('"')) return string;
  const inside = string.slice(1, -1).replace(/\\[\s\S]|"/g, (found) => ({ '"': '\\"', "\\'": "'" })[found] ?? found);
  return `"${inside}"`;
}

const STEPS: readonly (readonly [label: string, repair: (text: string) => string])[] = [
  ['strip_json_comments', outsideStrings(/\/\/[^\n]*|\/\*[\s\S]*?(?:\*\/|$)/, () => '')],
  ['remove_trailing_commas', outsideStrings(/,\s*(?=[}\]])/, () => '')],
  [
    'quote_unquoted_keys',
    outsideStrings(/[{,]\s*[A-Za-z_][\w-]*(?=\s*:)/, (found) => found.replace(/[\w-]+$/, '"$&"')),
  ],
  ['single_to_double_quotes', (text) => text.replace(new RegExp(STRING, 'g'), inDoubleQuotes)],
  ['normalize_whitespace', outsideStrings(/\u00A0/, () => ' ')],
];

/** No real file nests so deep, and the browser takes many seconds to refuse one that does. */
const ENDLESS_NESTING = /(?:[[{]\s*){5000}/;

/** Mends JSON written by hand. What is valid already, or doesn't become valid, comes back as it is. */
export function repairJsonText(source: string): RepairedText {
  if (ENDLESS_NESTING.test(source)) return { text: source, repairs: [] };
  let text = stripByteOrderMark(source).trim();
  if (isJson(text)) return { text, repairs: [] };
  const repairs: string[] = [];
  for (const [label, repair] of STEPS) {
    const repaired = repair(text);
    if (repaired === text) continue;
    text = repaired;
    repairs.push(label);
    if (isJson(text)) return { text, repairs };
  }
  return { text: source, repairs: [] };
}

export function parseJsonWithRepair(text: string): unknown {
  const damaged = new Error(
    pickLocaleText(
      'JSON 파일이 중간에 끊겼거나 손상되었습니다. 원래 프로그램에서 다시 내보내거나 다시 받아 주세요.',
      'The JSON file is cut off or damaged. Export it again from its program, or download it again.',
    ),
  );
  if (ENDLESS_NESTING.test(text)) throw damaged;
  try {
    return JSON.parse(text);
  } catch (error) {
    const { text: mended } = /^\s*[[{/]/.test(text) ? repairJsonText(text) : { text };
    if (isJson(mended)) return JSON.parse(mended);
    // One record a line, as databases write them.
    const lines = text.trim().split('\n');
    if (lines.length > 1 && lines.every((line) => /^\s*[[{]/.test(line) && isJson(line)))
      return lines.map((line) => JSON.parse(line));
    console.info('[import] not JSON:', error);
    throw damaged;
  }
}
