import { useState } from 'react';
import { accountTexts } from '../../../i18n';
import { fillTextPlaceholders, useI18n, useTexts } from '../../../platform';
import { formatIsoDate, LAST_DAY } from '../../../platform/days';
import { Button, ChoiceSelect, Fold } from '../../../platform/ui';
import { getVellicordUsageHistory, type UsagePage } from '../../cloud/usageHistory';
import { TextField } from '../fields';
import type { AccountWork } from '../useAccountWork';
import { UsageRow } from './UsageRow';
import { readAllUsage, saveUsageCsv } from './usageExport';
import { USAGE_PERIODS, type UsagePeriod, usagePeriodRange } from './usagePeriod';

interface UsageHistoryProps {
  /** The records shown; undefined while they are read, null when that failed. */
  page: UsagePage | null | undefined;
  onPage(page: UsagePage): void;
  work: AccountWork;
}

export function UsageHistory({ page, onPage, work }: UsageHistoryProps) {
  const { locale } = useI18n();
  const { usage: t } = useTexts(accountTexts);
  const [period, setPeriod] = useState<UsagePeriod>('all');
  const [day, setDay] = useState(() => formatIsoDate(new Date()));

  function view() {
    const range = usagePeriodRange(period, day);
    if (range === null) return;
    void work.run('usage', async () => {
      onPage(await getVellicordUsageHistory({ range }));
      return null;
    });
  }

  const loadOlder = ({ items, next_after: after, range }: UsagePage) =>
    work.run('usage', async () => {
      const older = await getVellicordUsageHistory({ after, range });
      onPage({ ...older, items: [...items, ...older.items] });
      return null;
    });

  const download = () =>
    work.run('export', async () => {
      const range = usagePeriodRange(period, day);
      if (range === null) throw new Error(t.badRange);
      const records = await readAllUsage(range);
      if (!records.length) return t.nothingToExport;
      const saved = await saveUsageCsv(records);
      if (saved.ok) return fillTextPlaceholders(t.saved, { count: records.length.toLocaleString(locale) });
      if (saved.canceled) return null;
      throw new Error(saved.error || t.notSaved);
    });

  const isBusy = work.running !== null;
  return (
    <Fold title={t.title} open>
      <div className="hv-account__filter">
        <ChoiceSelect
          label={t.period}
          value={period}
          options={USAGE_PERIODS.map((value) => ({ value, label: t.periods[value] }))}
          onChange={(value) => setPeriod(value as UsagePeriod)}
        />
        {period !== 'all' && (
          <TextField
            label={t.date}
            type="date"
            max={LAST_DAY}
            value={day}
            onChange={({ target }) => setDay(target.value)}
          />
        )}
        <Button variant="secondary" disabled={isBusy || (period !== 'all' && !day)} onClick={view}>
          {t.view}
        </Button>
        <Button variant="ghost" disabled={isBusy || !page} onClick={download}>
          {work.running === 'export' ? t.downloading : t.download}
        </Button>
      </div>
      {page?.items.length ? (
        <ul className="hv-account__usage kv-scroll" aria-label={t.title}>
          {page.items.map((record) => (
            <UsageRow key={record.request_id} record={record} />
          ))}
        </ul>
      ) : (
        page !== undefined && <p className="hv-muted">{page ? t.empty : t.unavailable}</p>
      )}
      {page?.next_after && (
        <Button variant="secondary" disabled={isBusy} onClick={() => loadOlder(page)}>
          {work.running === 'usage' ? t.loading : t.older}
        </Button>
      )}
      <p className="hvi-hint">{t.note}</p>
    </Fold>
  );
}
