import { Account } from '../account';
import { hasEnding } from '../formats';
import { areHeadwords, type DictionaryTextReading } from './dictionaryText';

const CELLS = {
  ',': /(?:"((?:[^"]|"")*)"|([^,\n]*))(,|\n|$)/y,
  // Spreadsheets write it where numbers have a comma: "Genesis";"1";"1";"In the beginning".
  ';': /(?:"((?:[^"]|"")*)"|([^;\n]*))(;|\n|$)/y,
};
const BEGINS_WITH_SEMICOLON = /^(?:"[^"]*"|[^",;]*);/;

function rowsIn(text: string, mark: keyof typeof CELLS): string[][] | null {
  const cell = CELLS[mark];
  const rows: string[][] = [];
  let row: string[] = [];
  for (let from = 0; from < text.length || row.length; ) {
    cell.lastIndex = from;
    const found = cell.exec(text);
    if (!found) return null;
    const [{ length }, quoted, bare = '', end] = found;
    row.push(quoted?.replaceAll('""', '"') ?? bare);
    from += length;
    if (end === mark) continue;
    if (row.some((cell) => cell.trim())) rows.push(row);
    row = [];
  }
  return rows;
}

/**
 * The rows of a file as spreadsheets write it, with commas between the cells and quotation marks around those that need
 * it. Null for any other text: only its name or most of its lines tell, for every sentence has commas.
 */
export function commaTable(text: string, fileName: string): string[][] | null {
  const lines = text.split('\n').filter((line) => line.trim());
  const quoted = lines.filter((line) => /^"[^"]+",|,"[^"]+"(?:,|$)/.test(line)).length;
  if (!hasEnding(fileName, '.csv') && quoted * 2 < lines.length) return null;
  const mark = lines.filter((line) => BEGINS_WITH_SEMICOLON.test(line)).length * 2 > lines.length ? ';' : ',';
  const rows = rowsIn(text, mark) ?? [];
  const widths = rows.map(({ length }) => length).sort((a, b) => a - b);
  // Most rows are as wide as the narrowest: a text without quotation marks may have commas of its own.
  const width = widths[Math.floor(widths.length * 0.1)] ?? 0;
  if (width < 2) return null;
  return rows.map((row) => [...row.slice(0, width - 1), row.slice(width - 1).join(mark)].map((cell) => cell.trim()));
}

const HEADWORD =
  /^(?:표제어|용어|단어|낱말|항목|제목|이름|어휘|주제|(?:head)?word|term|entry|title|name|topic|subject)$/i;
const MEANING =
  /^(?:내용|설명|뜻|뜻풀이|풀이|정의|해설|의미|definition|description|body|text|meaning|content|explanation|entry)$/i;

/** A headword and its text in each row. The first row may name them, and a table may count its rows. */
export function parseDictionaryTable(rows: readonly string[][]): DictionaryTextReading {
  const [first = []] = rows;
  const isNamed = first.some((cell) => MEANING.test(cell)) && first.some((cell) => HEADWORD.test(cell));
  const isCounted = first.length > 2 && rows.slice(1).every(([cell]) => /^\d+$/.test(cell ?? ''));
  const column = isNamed ? first.findIndex((cell) => HEADWORD.test(cell)) : Number(isCounted);
  const account = new Account();
  const entries = rows.slice(Number(isNamed)).flatMap((row) => {
    const headword = row[column] ?? '';
    const texts = row.filter((cell, at) => cell && at !== column && !(isCounted && at === 0));
    const body = texts.join('\n').replace(/\n+/g, '\n\n');
    if (!headword || !body) account.leaveOut(headword ? 'noText' : 'noEntry', headword || body);
    return headword && body ? { headword, body } : [];
  });
  return { entries, leftOut: account.leftOut, isSure: areHeadwords(entries) };
}
