/*
 * Lays out a storage inventory as a row of key figures, a table of databases and one table of
 * categories for each group. It holds no state: each render derives everything from the report,
 * the texts and the locale. Codes in the report are turned into words through text tables, mostly
 * with a fallback for codes the tables lack.
 */
import { dbInfoTexts } from '../../i18n';
import type { StorageInventory } from '../../planner';
import { fillTextPlaceholders as fill, formatCount, formatDateTime, useI18n, useTexts } from '../../platform';
import { Badge } from '../../platform/ui';
import { formatByteSize } from './formatByteSize';

/**
 * The badge falls back to 'bad' for a status that is not listed here, so an unknown one stands out
 * instead of looking fine.
 */
const TONES = { connected: 'ok', missing: 'idle', error: 'bad' } as const;
/**
 * Lets a plain string from the report serve as a key. A code without a text gives undefined, which
 * is why group and type names fall back to the code itself.
 */
const textIn = (table: Readonly<Record<string, string>>, key: string) => table[key];

/**
 * The names taken out here leave the rest in `report`, which below means only the remaining
 * fields, such as rootPath and generatedAt.
 */
export function StorageReport({ report: { summary, databases, categories, ...report } }: { report: StorageInventory }) {
  const t = useTexts(dbInfoTexts);
  const { locale } = useI18n();
  const count = (number: number) => formatCount(number, locale);
  const size = (bytes: number) => formatByteSize(bytes, locale);
  // Each entry is label, value and hint. The value is filled in for both {count} and {size}, so a
  // hint may use either one. The first entry carries two numbers: with 5 databases listed and 3
  // existing, the label is filled with 5 and the value is 3. Labels also serve as React keys and
  // must therefore differ from each other.
  const figures = [
    [fill(t.summary.dbCount, { count: count(summary.dbCount) }), count(summary.existingDbCount), t.summary.existing],
    [t.cards.size, size(summary.totalBytes), t.summary.size],
    [t.cards.active, count(summary.activeRecords), t.summary.active],
    [t.cards.trash, count(summary.trashRecords), t.summary.trash],
    [t.generatedAt, formatDateTime(report.generatedAt, locale), report.rootPathLabel],
  ] as const;
  // One database with a date is enough for the column. Head and rows test the same flag, which
  // keeps their cells aligned; a row without a date shows the text for missing.
  const hasDates = databases.some(({ modifiedAt }) => modifiedAt);
  // A Set keeps the order of first appearance, so categories in groups a, b, a give the tables a
  // and b, and the rows of a come together under one head.
  const groups = [...new Set(categories.map(({ group }) => group))];
  // A database that does not exist shows the text for missing in place of a size, and an estimated
  // size is worded through its own template. Verse and entry counts are compared with undefined
  // rather than tested for truth, so a count of 0 is still printed; the parts that do not apply
  // become false and are filtered out before joining, which avoids stray separators.
  return (
    <>
      <ul className="hv-storage__figures">
        {figures.map(([label, value, hint]) => (
          <li key={label} title={fill(hint, { count: value, size: value })}>
            {label}
            <b>{value}</b>
          </li>
        ))}
      </ul>
      <h3>{t.databasesTitle}</h3>
      <table>
        <thead>
          <tr>
            <th>{t.columns.name}</th>
            <th className="hv-wide">{t.columns.kind}</th>
            <th className="hv-storage__number">{t.columns.size}</th>
            {hasDates && <th className="hv-wide">{t.columns.modified}</th>}
            <th>{t.columns.status}</th>
            <th className="hv-wide">{t.columns.path}</th>
          </tr>
        </thead>
        <tbody>
          {databases.map((entry) => (
            <tr key={entry.id}>
              <td>{entry.name}</td>
              <td className="hv-wide">{textIn(t.kinds, entry.kind)}</td>
              <td className="hv-storage__number">
                {!entry.exists
                  ? t.missing
                  : fill(entry.isEstimate ? t.estimate : '{size}', { size: size(entry.totalBytes) })}
              </td>
              {hasDates && <td className="hv-wide">{formatDateTime(entry.modifiedAt, locale, t.missing)}</td>}
              <td>
                <Badge tone={TONES[entry.status] ?? 'bad'} text={textIn(t.status, entry.status) ?? ''} />
                {entry.error && <small className="hv-risk">{entry.error}</small>}
              </td>
              <td className="hv-wide">
                <code>{entry.path}</code>
              </td>
            </tr>
          ))}
        </tbody>
      </table>
      <p className="hvi-hint">
        {t.rootPath}: {report.rootPath}
      </p>
      <h3>{t.categoriesTitle}</h3>
      {groups.map((group) => (
        <table key={group} aria-label={textIn(t.groups, group) ?? group}>
          <thead>
            <tr>
              <th>{textIn(t.groups, group) ?? group}</th>
              <th className="hv-wide">{t.columns.db}</th>
              <th className="hv-storage__number">{t.columns.active}</th>
              <th className="hv-storage__number">{t.columns.trash}</th>
            </tr>
          </thead>
          <tbody>
            {categories
              .filter((row) => row.group === group)
              .map((row) => (
                <tr key={row.id}>
                  <td>
                    {textIn(t.types, row.type) ?? row.type}
                    {row.moduleCode && (
                      <small>
                        {[
                          fill(t.moduleMeta, { code: row.moduleCode, category: row.moduleCategory ?? row.type }),
                          row.verseCount !== undefined && fill(t.verses, { count: count(row.verseCount) }),
                          row.entryCount !== undefined && fill(t.entries, { count: count(row.entryCount) }),
                        ]
                          .filter(Boolean)
                          .join(' · ')}
                      </small>
                    )}
                  </td>
                  <td className="hv-wide">
                    <code>{row.dbName}</code>
                  </td>
                  <td className="hv-storage__number">{count(row.active)}</td>
                  <td className="hv-storage__number hv-risk">{count(row.trash)}</td>
                </tr>
              ))}
          </tbody>
        </table>
      ))}
    </>
  );
}
