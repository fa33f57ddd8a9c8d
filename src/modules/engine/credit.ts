// What a file says of its makers and their rights. It stays with the module and is shown where the text is read.
import { collapseSpaces, trimmedTextOf } from '../../platform';
import { parseCrosswireConf } from '../../scripture';
import { quoteSqlIdentifier, type SqliteDatabase } from '../../storage';
import { BINARY_IMPORT_FORMATS, hasEnding, importFormatFromFileName, isSqliteHeader } from './formats';
import { decodeTxtBytesWithFallback } from './sourceText';
import { listOwnTables, orElse, withForeignSqlite } from './sqlite/foreignSqlite';

/** Fields that formats have for it, as an element, a member or a line. */
const FIELDS = [
  /<(?:\w+:)?(?:rights|copyright)\b[^>]*>(.+?)<\/(?:\w+:)?(?:rights|copyright)>/is,
  /"(?:copyright|rights|licen[cs]e|attribution)"\s*:\s*"((?:[^"\\]|\\.)+)"/i,
  /^(?:copyright|rights|licen[cs]e)\s*=\s*(\S.*)$/im,
];
/** Any other sentence that only a credit holds. */
const SENTENCE =
  /[^\n"<>{}=]{0,200}(?:©|\(c\)\s*\d{4}|\bcopyright\b.{0,20}\d{4}|creative commons|\bCC[ -]BY\b)[^\n"<>{}=]{0,200}/i;
const USFM_MARKERS = /\\\+?[a-z]+\d?\*?/g;
const LONGEST = 500;
/** It stands before the text, or after it. */
const [HEAD, TAIL] = [2 ** 15, 2 ** 12];

function creditInText(text: string): string {
  const ends = text.length > HEAD + TAIL ? `${text.slice(0, HEAD)}\n${text.slice(-TAIL)}` : text;
  const field = FIELDS.map((pattern) => pattern.exec(ends)?.[1]).find((found) => found?.trim());
  const found = field ?? SENTENCE.exec(ends.replace(USFM_MARKERS, ' '))?.[0] ?? '';
  return collapseSpaces(found.replace(/<[^>]*>|\\[nrt]/g, ' ').replace(/\\(.)/g, '$1'))
    .trim()
    .slice(0, LONGEST);
}

const ABOUT_TABLE = /^(details|info|about|metadata|copyright)$/i;

/** Programs keep it in a table about the module, as columns or as names with values; ours in the document. */
function creditInDatabase(db: SqliteDatabase): string {
  const own = orElse('', () =>
    trimmedTextOf(
      db.get(
        "SELECT nullif(json_extract(bundle_json, '$.copyright'), json_extract(bundle_json, '$.versionName')) AS own FROM bundle_payload",
      )?.own,
    ),
  );
  const lines = listOwnTables(db)
    .filter((table) => ABOUT_TABLE.test(table))
    .flatMap((table) =>
      orElse<Record<string, unknown>[]>([], () => db.all(`SELECT * FROM ${quoteSqlIdentifier(table)} LIMIT 50`)),
    )
    .flatMap((row) => ('name' in row && 'value' in row ? [[row.name, row.value]] : Object.entries(row)))
    .map(([name, value]) => `${trimmedTextOf(name)}=${trimmedTextOf(value).replace(/<[^>]*>/g, ' ')}`);
  return own || creditInText(lines.join('\n'));
}

async function creditInModule(zip: Uint8Array): Promise<string> {
  const { readZipEntries } = await import('./readers/swordModule');
  const [conf] = (await readZipEntries(zip, (path) => hasEnding(path, '.conf'))).values();
  const { copyright, distributionLicense } = parseCrosswireConf(conf ? decodeTxtBytesWithFallback(conf).text : '');
  return [...new Set([copyright, distributionLicense])].filter(Boolean).join(' · ');
}

/** Empty where the file names none. */
export async function creditInFile(bytes: Uint8Array, fileName: string): Promise<string> {
  let credit = '';
  if (isSqliteHeader(bytes)) credit = await withForeignSqlite(bytes, creditInDatabase);
  else if (hasEnding(fileName, '.zip')) credit = await creditInModule(bytes);
  else if (!BINARY_IMPORT_FORMATS.has(importFormatFromFileName(fileName)) && !bytes.subarray(0, HEAD).includes(0))
    credit = creditInText(decodeTxtBytesWithFallback(bytes).text);
  return /^(user import|sword)\b/i.test(credit) ? '' : credit;
}

/** Whether the makers must be named wherever their text is shown. */
export const mustBeCredited = (credit: string): boolean =>
  Boolean(credit) && !/public domain|\bCC0\b|dominio público|퍼블릭 도메인|보호기간 만료/i.test(credit);
