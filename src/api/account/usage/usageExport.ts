import { accountTexts } from '../../../i18n';
import { type ExportSaveResult, pickTexts, saveExportBlob } from '../../../platform';
import { formatIsoDate } from '../../../platform/days';
import { getVellicordUsageHistory, type TimeRange, type UsageRecord } from '../../cloud/usageHistory';
import { usageCsv } from './usageCsv';

/** Every record of a time, page after page. */
export async function readAllUsage(range?: TimeRange): Promise<UsageRecord[]> {
  const records: UsageRecord[] = [];
  const cursors = new Set<string | undefined>();
  let after: string | undefined;
  do {
    // A service that gives the same page again would never end.
    if (cursors.has(after)) throw new Error(pickTexts(accountTexts).usage.stalled);
    cursors.add(after);
    const page = await getVellicordUsageHistory({ after, range });
    records.push(...page.items);
    after = page.next_after;
  } while (after);
  return records;
}

export function saveUsageCsv(records: readonly UsageRecord[]): Promise<ExportSaveResult> {
  const now = new Date();
  const time = now.toTimeString().slice(0, 5).replace(':', '');
  const mimeType = 'text/csv';
  const file = new Blob([usageCsv(records)], { type: `${mimeType};charset=utf-8` });
  return saveExportBlob(file, `Halvenmoor-AI-usage-${formatIsoDate(now).replaceAll('-', '')}-${time}.csv`, {
    description: 'CSV file',
    mimeType,
    extension: '.csv',
  });
}
