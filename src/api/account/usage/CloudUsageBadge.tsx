import { useEffect, useState } from 'react';
import { accountTexts } from '../../../i18n';
import { fillTextPlaceholders, onAppEvent, useI18n, useTexts } from '../../../platform';
import { Badge } from '../../../platform/ui';
import { hasVellicordSession } from '../../cloud/session';
import { getVellicordUsageHistory, type UsageRecord } from '../../cloud/usageHistory';

/** Answers null for "not known", also when nobody is signed in. */
async function readNewestUsage(signal: AbortSignal): Promise<UsageRecord[] | null> {
  if (!hasVellicordSession()) return null;
  return getVellicordUsageHistory({ signal }).then(
    ({ items }) => items,
    () => null,
  );
}

/** Calls `load` now and whenever the figures may have changed; a new call cancels the one before. */
function followUsage(load: (signal: AbortSignal) => void): () => void {
  let loading = new AbortController();
  const reload = () => {
    loading.abort();
    loading = new AbortController();
    load(loading.signal);
  };
  reload();
  window.addEventListener('focus', reload);
  const stops = [onAppEvent('vellicord-session-changed', reload), onAppEvent('ai-usage-updated', reload)];
  return () => {
    loading.abort();
    window.removeEventListener('focus', reload);
    for (const stop of stops) stop();
  };
}

/** How many tokens the account's latest AI requests took. */
export function CloudUsageBadge() {
  const { locale } = useI18n();
  const { usage } = useTexts(accountTexts);
  const [records, setRecords] = useState<UsageRecord[] | null>(null);
  useEffect(
    () =>
      followUsage(async (signal) => {
        const read = await readNewestUsage(signal);
        if (!signal.aborted) setRecords(read);
      }),
    [],
  );
  const sum = (field: 'input_tokens' | 'output_tokens') =>
    records?.reduce((total, record) => total + record[field], 0).toLocaleString(locale) ?? '–';
  return (
    <Badge text={fillTextPlaceholders(usage.badge, { input: sum('input_tokens'), output: sum('output_tokens') })} />
  );
}
