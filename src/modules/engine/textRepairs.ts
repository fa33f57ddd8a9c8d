import {
  BINARY_IMPORT_FORMATS,
  hasEnding,
  type ImportContent,
  type ImportFormat,
  importFormatFromFileName,
  looksLikeJson,
  sniffImportFormat,
  VERSE_LINE_EXTENSIONS,
} from './formats';
import { repairJsonText } from './jsonRepair';
import {
  decodeTxtBytesWithFallback,
  normalizeImportWhitespace,
  normalizeNewlines,
  type RepairedText,
  stripByteOrderMark,
} from './sourceText';

type Repairs = Readonly<Record<string, (text: string) => string>>;

/** Runs the steps in their order, and names those that changed something. */
const repairing =
  (steps: Repairs) =>
  (source: string): RepairedText => {
    let text = source;
    const repairs: string[] = [];
    for (const [label, repair] of Object.entries(steps)) {
      const before = text;
      text = repair(text);
      if (text !== before) repairs.push(label);
    }
    return { text, repairs };
  };

/** No Strong's number, <WG1063> or <S>1063</S>, which belongs to its verse, and no title, <천로역정> or <Mere Christianity>. */
const TAG = /<(?!\/?S>|W?[GH]\d+>)(?:[!?][^<>]*|\/?[a-z][\w:.-]*(?:\s[^<>=]*=[^<>]*|\s*\/?))>/gi;

/** "<Aaron> a teacher": tags come again and again, and terms once. */
const TERM_IN_BRACKETS = /^<(\p{L}[^<>=\n]*)>(?=\s*[^\s<])/gmu;
const FEWEST_TERMS = 5;

export const preprocessBibleTxtSource = repairing({
  strip_bom: stripByteOrderMark,
  normalize_eol: normalizeNewlines,
  normalize_colons: (text) => text.replace(/[\uFF1A\u2236\uFE55]/g, ':'),
  // No tag: "<창세기>" is how many write a heading or a headword.
  headings_in_brackets: (text) => text.replace(/^[ \t]*<([^<>\n]*[가-힣][^<>\n=]*)>[ \t]*$/gm, '$1'),
  terms_in_brackets: (text) => {
    const lines = text.split('\n').filter((line) => line.trim()).length;
    const terms = new Set(text.match(TERM_IN_BRACKETS));
    return terms.size >= FEWEST_TERMS && terms.size * 2 > lines ? text.replace(TERM_IN_BRACKETS, '[$1]') : text;
  },
  strip_html: (text) => text.replace(/<br\s*\/?>|<\/p>/gi, '\n').replace(TAG, ''),
  normalize_usfm: (text) => text.replace(/\\par\b/gi, '\n'),
});

export const aggressiveNormalizeBibleTxt = repairing({
  // A number above a numbered verse, or above its title, is that of the chapter.
  markdown: (text) =>
    text
      .replace(/^#{1,6} +(?=\d{1,3}\n+(?:[^\d\n#*].*\n+)?(?:\*\*|__)?\d+\b)/gm, 'Chapter ')
      .replace(/^#{1,6} +|^(?:[-*+>] +)+(?=(?:\*\*|__)?\d)/gm, '')
      .replace(/^(\*\*|__)(.+?)\1/gm, '$2'),
  plain_digits: (text) => text.replace(/[０-９⁰¹²³⁴-⁹]/g, (digit) => digit.normalize('NFKC')),
  normalize_ko_spacing: (text) =>
    text.replace(/(\d) *장 *(\d) *절/g, '$1장 $2절').replace(/([가-힣])(?=\d+ *: *\d|\d+장)/g, '$1 '),
  dot_to_colon_verse: (text) => text.replace(/^(\d{1,3})\.(\d{1,3})[ \t]+/gm, '$1:$2 '),
  pipe_to_spaces: (text) => text.replace(/^(\d{1,3})\|(\d{1,3})\|(\d{1,3})\|(.+)$/gm, '$1 $2 $3 $4'),
  json_array_to_spaces: (text) =>
    text.replace(/^\[ *(\d{1,2}) *, *(\d{1,3}) *, *(\d{1,3}) *, *"(.*)" *\]$/gm, '$1 $2 $3 $4'),
  unpack_bcv_digits: (text) => text.replace(/^(\d{2})(\d{3})(\d{3})[ \t]+(?=\S)/gm, '$1 $2 $3 '),
});

const SQL_STRING = String.raw`'[^'\\]*(?:\\[^][^'\\]*)*'`;
const outsideSqlStrings = (pattern: RegExp, by: string) => (text: string) =>
  pattern.test(text)
    ? text.replace(new RegExp(`(${SQL_STRING}|^--.*)|${pattern.source}`, 'gim'), (_, kept?: string) => kept ?? by)
    : text;

export const repairSqlDumpText = repairing({
  strip_mysql_conditional_comments: outsideSqlStrings(/\/\*![\s\S]*?(?:\*\/|(?![\s\S]))/, ''),
  strip_sql_block_comments: outsideSqlStrings(/\/\*[\s\S]*?(?:\*\/|(?![\s\S]))/, ''),
  normalize_insert_keywords: outsideSqlStrings(/(?<=(?:insert|replace)\s)ignore\s+(?=into)/i, ''),
});

/** Joins a name that a line break has parted before an initial: "John⏎F. Kennedy". @public */
export const repairInitialLineBreaks = (text: string): string =>
  text.replaceAll('\r\n', '\n').replace(/(\b[A-Z]\.|[A-Za-z]) *\n[\n ]*(?=[A-Z]\.\s+\p{L})/gu, '$1 ');

/** The format that a decoded text shows; null for plain text, also when its lines begin with "[1:1]". */
export function formatOfText(text: string, fileName: string): ImportFormat | null {
  const head = text.slice(0, 2 ** 19);
  const isBracketedLine = /^\s*\[(?!\s*(?:[[{"'/]|$))|^\s*\[\s*\d/.test(head) && !hasEnding(fileName, '.json');
  if (/^COPY \S+ .*FROM stdin;/m.test(head)) return 'postgresql';
  return isBracketedLine ? null : sniffImportFormat(head, fileName);
}

export interface PreparedImportContent {
  content: ImportContent;
  format: ImportFormat;
  repairs: string[];
}

/** Decodes a text file. Only plain text loses its tags: in every other format they mean something. */
export function prepareImportContent(
  bytes: Uint8Array,
  fileName: string,
  preferred?: ImportFormat,
): PreparedImportContent {
  const named = sniffImportFormat(bytes, fileName) ?? preferred ?? importFormatFromFileName(fileName);
  if (BINARY_IMPORT_FORMATS.has(named) || hasEnding(fileName, '.zip'))
    return { content: bytes, format: named, repairs: [] };
  const { text, encoding } = decodeTxtBytesWithFallback(bytes);
  const format = preferred ?? formatOfText(text, fileName) ?? named;
  const steps: ((text: string) => RepairedText)[] =
    format === 'json' && looksLikeJson(text) ? [repairJsonText] : [normalizeImportWhitespace];
  // Tags tell the notes of such a file from its verses.
  if (format === 'txt' && !hasEnding(fileName, ...VERSE_LINE_EXTENSIONS)) steps.push(preprocessBibleTxtSource);
  if (format === 'mysql') steps.push(repairSqlDumpText);
  const prepared = { content: text, format, repairs: encoding === 'utf-8' ? [] : [`decode_${encoding}`] };
  for (const step of steps) {
    const repaired = step(prepared.content);
    prepared.content = repaired.text;
    prepared.repairs.push(...repaired.repairs);
  }
  return prepared;
}
