import { accountTexts } from '../../../i18n';
import { csvFile, pickTexts } from '../../../platform';
import type { UsageRecord } from '../../cloud/usageHistory';

type Labels = Readonly<Record<string, string>>;
const labelOf = (labels: Labels, code: string) => (Object.hasOwn(labels, code) && labels[code]) || code;

export const usageFeatureLabel = (code: string): string => labelOf(pickTexts(accountTexts).usage.features, code);
export const usageStatusLabel = (code: string): string => labelOf(pickTexts(accountTexts).usage.statuses, code);

/** A spreadsheet would run a text that begins like a formula. */
const csvCell = (cell: string | number) => (typeof cell === 'string' && /^\s*[=+\-@]/.test(cell) ? `'${cell}` : cell);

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
  return csvFile([csvHeader, ...rows].map((row) => row.map(csvCell)));
}
