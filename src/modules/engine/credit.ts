// What a file says of its makers, their rights and its language. It stays with the module and is shown where the text is read.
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
const LANGUAGES = [
  /<osisText\b[^>]*\bxml:lang="([a-z]{2,3})\b/i,
  /<language(?:Code)?\b[^>]*>\s*([a-z]{2,3})\s*</i,
  /"(?:lang|language|language_code)"\s*:\s*"([a-z]{2,3})"/i,
  /^lang(?:uage)?\s*=\s*([a-z]{2,3})\b/im,
];
/** "zh-Hant", "en" of "en_US" */
const LANGUAGE_CODE = /^[a-z]{2,3}(?:-[a-z]{4})?(?![a-z])/i;
const USFM_MARKERS = /\\\+?[a-z]+\d?\*?/g;
const LONGEST = 500;
/** It stands before the text, or after it. */
const [HEAD, TAIL] = [2 ** 15, 2 ** 12];

export interface AboutFile {
  /** Empty where the file names no makers. */
  credit: string;
  /** A code of two letters where the language has one. A converter may have written its own. */
  language?: string;
  /** What the makers call the work, where a format has a place for it. */
  title?: string;
}

const shortCode = (language?: string) => language && Intl.getCanonicalLocales(language)[0];

function aboutText(text: string): AboutFile {
  const ends = text.length > HEAD + TAIL ? `${text.slice(0, HEAD)}\n${text.slice(-TAIL)}` : text;
  const language = LANGUAGES.map((pattern) => pattern.exec(ends)?.[1]).find(Boolean);
  return { credit: creditInText(ends), language: shortCode(language) };
}

function creditInText(ends: string): string {
  const field = FIELDS.map((pattern) => pattern.exec(ends)?.[1]).find((found) => found?.trim());
  const found = field ?? SENTENCE.exec(ends.replace(USFM_MARKERS, ' '))?.[0] ?? '';
  return collapseSpaces(found.replace(/<[^>]*>|\\[nrt]/g, ' ').replace(/\\(.)/g, '$1'))
    .trim()
    .slice(0, LONGEST);
}

const ABOUT_TABLE = /^(details|info|about|metadata|copyright)$/i;

/** Programs keep it in a table about the module, as columns or as names with values; ours in the document. */
function aboutDatabase(db: SqliteDatabase): AboutFile {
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
  const about = aboutText(lines.join('\n'));
  return { ...about, credit: own || about.credit };
}

async function aboutModule(zip: Uint8Array): Promise<AboutFile> {
  const { readZipEntries } = await import('./readers/programs/swordModule');
  const [conf] = (await readZipEntries(zip, (path) => hasEnding(path, '.conf'))).values();
  const { copyright, distributionLicense, language, description, moduleId } = parseCrosswireConf(
    conf ? decodeTxtBytesWithFallback(conf).text : '',
  );
  const credit = [...new Set([copyright, distributionLicense])].filter(Boolean).join(' · ');
  const title = collapseSpaces(description ?? moduleId ?? '').trim();
  return { credit, title, language: shortCode(LANGUAGE_CODE.exec(language ?? '')?.[0]) };
}

async function readAbout(bytes: Uint8Array, fileName: string): Promise<AboutFile> {
  if (isSqliteHeader(bytes)) return withForeignSqlite(bytes, aboutDatabase);
  if (hasEnding(fileName, '.zip')) return aboutModule(bytes);
  const isText = !BINARY_IMPORT_FORMATS.has(importFormatFromFileName(fileName)) && !bytes.subarray(0, HEAD).includes(0);
  return isText ? aboutText(decodeTxtBytesWithFallback(bytes).text) : { credit: '' };
}

export async function aboutFile(bytes: Uint8Array, fileName: string): Promise<AboutFile> {
  const about = await readAbout(bytes, fileName);
  return /^(user import|sword)\b/i.test(about.credit) ? { ...about, credit: '' } : about;
}

/** Whether the makers must be named wherever their text is shown. */
export const mustBeCredited = (credit: string): boolean =>
  Boolean(credit) && !/public domain|\bCC0\b|dominio público|퍼블릭 도메인|보호기간 만료/i.test(credit);
