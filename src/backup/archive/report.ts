/*
 * Takes a backup report from response headers and puts it into words in the user's language.
 * readBackupReportHeader gives the report or null, backupReportParts turns a report into four
 * texts, and formatBackupReport joins those into one. leftOutLine also serves alone, for what was
 * left out of a backup that has no report.
 */
import { backupReportTexts, leftOutTexts } from '../../i18n';
import { type AppLocale, fillTextPlaceholders, formatLocalizedDate, getAppLocale, isPlainObject } from '../../platform';
import { LEFT_OUT_KINDS, type LeftOutOfBackup, parsedJson, readLeftOut } from './content';

export const REPORT_HEADER = 'x-halvenmoor-backup-report';
/**
 * The lookup goes by exact key, so each name is listed in both spellings. The first one that is
 * set counts.
 */
const HEADERS = [
  REPORT_HEADER,
  'X-Halvenmoor-Backup-Report',
  'x-brindlewood-backup-report',
  'X-Brindlewood-Backup-Report',
];

/** What went into a backup, as the app or a backend tells it. */
export interface BackupReport {
  databases?: { name: string; included: boolean; missing?: boolean; warning?: string }[];
  vaults?: { path: string; included: boolean; archiveName?: string; fileCount?: number; warning?: string }[];
  mediaIncluded?: boolean;
  warnings?: string[];
  leftOut?: LeftOutOfBackup;
}

/** One line; empty when nothing is left out. */
export function leftOutLine(leftOut: LeftOutOfBackup, locale: AppLocale = getAppLocale()): string {
  const texts = leftOutTexts(locale);
  const { lostPictures, damagedSlides } = leftOut;
  // The two lists are replaced by their lengths, so that every kind is looked up alike. Zero and
  // undefined both give no phrase.
  const counts = { ...leftOut, lostPictures: lostPictures?.length, damagedSlides: damagedSlides?.length };
  const sermons = damagedSlides?.map(({ title }) => title).join(', ');
  const day = formatLocalizedDate(leftOut.generatedUntil, locale, '');
  // With a day, the pictures get the phrase made for it; with an empty one they keep their plain
  // phrase.
  const phrases = { ...texts, ...(day && { generatedImages: texts.generatedUntil }) };
  const named = [...LEFT_OUT_KINDS, 'lostPictures' as const, 'damagedSlides' as const].flatMap((kind) =>
    counts[kind] ? fillTextPlaceholders(phrases[kind], { n: counts[kind], day, sermons }) : [],
  );
  return named.length ? fillTextPlaceholders(texts.line, { what: named.join(', ') }) : '';
}

function percentDecoded(text: string): string {
  // Decoding throws at a stray percent sign, as in "100%"; the text is then taken as it stands.
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

export function readBackupReportHeader(headers: Readonly<Record<string, unknown>> = {}): BackupReport | null {
  const text = String(HEADERS.map((name) => headers[name]).find((value) => value !== undefined) ?? '');
  // The raw text is the second try: in {"a":"%22"} decoding yields a quote that breaks the JSON,
  // while the raw text parses. Without a header the text is empty and the result is null.
  const report = parsedJson(percentDecoded(text)) ?? parsedJson(text);
  return isPlainObject(report) ? report : null;
}

/**
 * Paragraphs without text vanish, so an empty part leaves no gap between its neighbours.
 */
const joined = (paragraphs: readonly (readonly string[])[]): string =>
  paragraphs
    .map((lines) => lines.join('\n'))
    .filter(Boolean)
    .join('\n\n');

/** In short how the backup went, and all that it holds. */
export function backupReportParts(report: BackupReport, locale: AppLocale = getAppLocale()) {
  // A backend sends null for a list that it doesn't have.
  const [databases, vaults, warnings] = [report.databases ?? [], report.vaults ?? [], report.warnings ?? []];
  const texts = backupReportTexts(locale);
  const item = (text: string) => `  · ${text}`;
  const excluded = (warning?: string) => (warning ? `${texts.excluded} — ${warning}` : texts.excluded);
  const names: Readonly<Record<string, string>> = texts.names;
  // "Included" goes before "missing", and a warning is shown only for a database that is neither.
  // A name without a text of its own appears as it is.
  const databaseLines = databases.map(({ name, included, missing, warning }) =>
    item(`${names[name] ?? name}: ${included ? texts.included : missing ? texts.missing : excluded(warning)}`),
  );
  const vaultLines = vaults.map(({ path, included, archiveName, fileCount, warning }) =>
    included
      ? `${item(path)}\n    → ${archiveName} (${fillTextPlaceholders(texts.fileCount, { count: fileCount ?? 0 })})`
      : item(`${path}: ${excluded(warning)}`),
  );
  // Whatever a backend sent, only counts above zero remain, rounded.
  const leftOut = readLeftOut(report.leftOut);
  // The extra line on pictures needs both: pictures left out, and an included database of one of
  // these two names.
  const holdsImported = databases.some(({ name, included }) => included && /^(imported-modules|books)$/.test(name));
  return {
    complete: texts.complete,
    leftOut: joined([
      [leftOutLine(leftOut, locale), ...(leftOut.generatedImages && holdsImported ? [texts.picturesApart] : [])],
    ]),
    contents: joined([
      [texts.databases, ...databaseLines],
      [texts.vaults, ...(vaults.length ? vaultLines : [texts.noVaults])],
      [`${texts.media} ${report.mediaIncluded ? texts.included : texts.mediaNone}`],
    ]),
    warnings: joined([warnings.length ? [texts.warnings, ...warnings.map(item)] : []]),
  };
}

/** @public All of it as one text. */
export function formatBackupReport(report: BackupReport, locale?: AppLocale): string {
  const { complete, leftOut, contents, warnings } = backupReportParts(report, locale);
  return joined([[complete], [leftOut], [contents], [warnings]]);
}
