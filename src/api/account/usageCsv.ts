import { accountTexts } from '../../i18n';
import { pickTexts } from '../../platform';
import type { UsageRecord } from '../cloud/usageHistory';

type Labels = Readonly<Record<string, string>>;
const labelOf = (labels: Labels, code: string) => (Object.hasOwn(labels, code) && labels[code]) || code;

export const usageFeatureLabel = (code: string): string => labelOf(pickTexts(accountTexts).usage.features, code);
export const usageStatusLabel = (code: string): string => labelOf(pickTexts(accountTexts).usage.statuses, code);

export function csvCell(value: string | number | null | undefined): string {
  const text = String(value ?? '');
  // A spreadsheet would run a text that begins like this.
  const safe = typeof value === 'string' && /^\s*[=+\-@]/.test(value) ? `'${text}` : text;
  return /["\r\n,]/.test(safe) ? `"${safe.replaceAll('"', '""')}"` : safe;
}

export function usageCsv(records: readonly UsageRecord[]): string {
  const { csvHeader, csvEstimated, csvReported } = pickTexts(accountTexts).usage;
  const rows = records.map((it) => [
    it.created_at,
    usageFeatureLabel(it.feature),
    usageStatusLabel(it.status),
    it.input_tokens,
    it.output_tokens,
    it.cache_tokens,
    it.input_tokens + it.output_tokens,
    it.image_count,
    it.is_estimated ? csvEstimated : csvReported,
  ]);
  // The mark at the start tells spreadsheets that the letters are UTF-8.
  return `\uFEFF${[csvHeader, ...rows].map((row) => `${row.map(csvCell).join(',')}\r\n`).join('')}`;
}
