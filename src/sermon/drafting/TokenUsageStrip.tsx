import { sermonDraftingTexts } from '../../i18n';
import { fillTextPlaceholders, type TokenUsage, useTexts } from '../../platform';

export function TokenUsageStrip({ usage }: { usage: TokenUsage }) {
  const t = useTexts(sermonDraftingTexts).tokens;
  const [input, output, total] = [usage.inputTokens, usage.outputTokens, usage.totalTokens].map((count) =>
    count.toLocaleString('en-US'),
  );
  return (
    <p
      className="hv-line hvi-hint hv-tokens"
      role="group"
      aria-label={t.title}
      title={fillTextPlaceholders(t.hint, { n: usage.requests })}
    >
      {t.title} · {fillTextPlaceholders(t.counts, { input, output, total })}
      <span className={`hvi-badge hvi-badge--${usage.source === 'provider' ? 'ok' : 'warn'}`}>{t[usage.source]}</span>
    </p>
  );
}
