import { accountTexts } from '../../../i18n';
import { fillTextPlaceholders, useI18n, useTexts } from '../../../platform';
import type { UsageRecord } from '../../cloud/usageHistory';
import { formatLocalDateTime } from '../formatLocalDateTime';
import { usageFeatureLabel, usageStatusLabel } from './usageCsv';

export function UsageRow({ record }: { record: UsageRecord }) {
  const { locale } = useI18n();
  const { usage: t } = useTexts(accountTexts);
  const { input_tokens: input, output_tokens: output, cache_tokens: cached } = record;
  const number = (value: number) => value.toLocaleString(locale);
  const tokens = { input: number(input), output: number(output), total: number(input + output) };
  const details = [
    fillTextPlaceholders(t.tokens, tokens),
    ...(cached > 0 ? [`${t.cached} ${number(cached)}`] : []),
    ...(record.is_estimated ? [t.estimated] : []),
  ];
  return (
    <li className="hvi-row">
      <span className="hvi-row__text">
        <span className="hvi-row__title">
          {formatLocalDateTime(record.created_at, locale)} · {usageFeatureLabel(record.feature)}
        </span>
        <span className="hvi-row__sub hv-num">{details.join(' · ')}</span>
      </span>
      <span className="hvi-hint">{usageStatusLabel(record.status)}</span>
    </li>
  );
}
