/*
 * Shows what the AI features have cost so far, then where data is stored and how it can be
 * recovered. A hook loads the figures and reloads them on usage events and on window focus; the
 * page derives its amounts from the latest answer on each render. Without figures the amounts
 * disappear, but the rates, the store list and the recovery cards remain.
 */
import { Archive, Trash2, Undo2 } from 'lucide-react';
import { useEffect, useState } from 'react';
import { api } from '../../api';
import { helpUiTexts } from '../../i18n';
import { type AppLocale, fillTextPlaceholders, isNonIosBuild, onAppEvent, useI18n, useTexts } from '../../platform';
import { StoreList } from './StoreList';
import { useHelpContent } from './useHelpContent';

/**
 * Taken from the API method's own return type, so it follows any change made there.
 */
type Metrics = Awaited<ReturnType<typeof api.getAiMetrics>>['data'];

/**
 * Waiting time after a usage event, restarted by each further event, so a quick series leads to
 * one request.
 */
const RELOAD_AFTER_MS = 250;

/** The figures so far, kept current while the page is shown; null before the first answer and after a failure. */
function useAiMetrics(): Metrics | null {
  const [metrics, setMetrics] = useState<Metrics | null>(null);
  useEffect(() => {
    // Number of the latest request. Answers can arrive out of order, and only the one whose number
    // still matches may set the state.
    let newest = 0;
    let timer = 0;
    async function load() {
      newest += 1;
      const own = newest;
      // A failed request becomes null here. The callers do not wait for the promise, so a
      // rejection would otherwise go unhandled.
      const answer = await api.getAiMetrics().catch(() => null);
      // If request 1 answers after request 2 has started, own is 1 and newest is 2, and the late
      // answer is dropped.
      if (own === newest) setMetrics(answer?.data ?? null);
    }
    function loadSoon() {
      clearTimeout(timer);
      timer = window.setTimeout(() => void load(), RELOAD_AFTER_MS);
    }
    const stopListening = onAppEvent('ai-usage-updated', loadSoon);
    const onFocus = () => void load();
    window.addEventListener('focus', onFocus);
    void load();
    return () => {
      // Requests count from 1, so no pending answer can match -1 and set state after the page has
      // gone.
      newest = -1;
      clearTimeout(timer);
      stopListening();
      window.removeEventListener('focus', onFocus);
    };
  }, []);
  return metrics;
}

/**
 * Single requests can cost fractions of a cent, hence four to six decimals: 0.5 gives $0.5000 and
 * 0.0000123 gives $0.000012.
 */
const dollars = (usd: number) =>
  new Intl.NumberFormat('en-US', {
    style: 'currency',
    currency: 'USD',
    minimumFractionDigits: 4,
    maximumFractionDigits: 6,
  }).format(usd);

const won = (krw: number, locale: AppLocale) =>
  new Intl.NumberFormat(locale === 'ko' ? 'ko-KR' : 'en-US', {
    style: 'currency',
    currency: 'KRW',
    maximumFractionDigits: 0,
  }).format(krw);

export function HelpCostsPage() {
  const { costsTab: t } = useTexts(helpUiTexts);
  const { COST_NOTES } = useHelpContent();
  const { locale } = useI18n();
  const metrics = useAiMetrics();
  // Missing before the first answer and after a failure, which hides both amounts and the usage
  // note.
  const total = metrics?.total;
  const fees: Partial<Record<string, unknown>> = metrics?.feeBreakdown ?? {};
  // The fallback stands in only for a missing or null rate. A reported 0 stays 0, because ?? does
  // not replace it.
  const percentOf = (name: string, fallback: number) => Number(fees[name] ?? fallback);
  const showsWon = isNonIosBuild();
  // The rates compound in the sum below: 1000 won at the fallback rates is 1000 × 1.03 × 1.10 ×
  // 1.025 = 1161.325, shown without decimals. That sum runs over hidden entries too, which does
  // not matter, since the won amount appears only when showsWon is true and all three are listed.
  const rates = [
    { title: 'Bank', percent: percentOf('bankSpreadPercent', 3), hint: t.feeDesc, isShown: showsWon },
    { title: 'VAT', percent: percentOf('vatPercent', 10), hint: t.vatDesc, isShown: true },
    { title: 'Card', percent: percentOf('cardIssuerFeePercent', 2.5), hint: t.cardDesc, isShown: showsWon },
  ];
  // The rates that the user sees, and nothing else.
  const payingKrw = rates.reduce((krw, { percent }) => krw * (1 + percent / 100), total?.estimatedKrw ?? 0);
  const safety = [
    { icon: Undo2, title: t.undoTitle, desc: t.undoDesc },
    { icon: Trash2, title: t.trashTitle, desc: t.trashDesc },
    { icon: Archive, title: t.backupTitle, desc: t.backupDesc },
  ];
  // The dollar amount is the first of supplierUsd, basisUsd and usd that is not zero: 0, 0.02 and
  // 0.05 give $0.0200. With || a zero counts as absent, unlike in the rates above.
  return (
    <>
      <section>
        <header className="hv-help__intro">
          <h2>{t.title}</h2>
          <p>{t.desc}</p>
        </header>
        {total && (
          <div className="hv-help__cards">
            <div className="hv-help__figure">
              <span>{t.currentTotal}</span>
              <b>{dollars(total.supplierUsd || total.basisUsd || total.usd || 0)}</b>
              <small>{fillTextPlaceholders(t.requests, { n: total.requests.toLocaleString() })}</small>
            </div>
            {showsWon && (
              <div className="hv-help__figure">
                <span>{t.listPriceTotal}</span>
                <b>{won(payingKrw, locale)}</b>
                <small>{COST_NOTES.won}</small>
              </div>
            )}
          </div>
        )}
        <ul className="hv-help__rates">
          {rates
            .filter(({ isShown }) => isShown)
            .map(({ title, percent, hint }) => (
              <li key={title}>
                {title}
                <b>{percent}%</b>
                <small>{hint}</small>
              </li>
            ))}
        </ul>
        <p className="hvi-hint">{COST_NOTES.sums}</p>
        {total && (
          <aside className="hvi-note">
            <div>
              <b>{COST_NOTES.usageTitle}</b>
              <p>{COST_NOTES.usage}</p>
            </div>
          </aside>
        )}
      </section>
      <section>
        <header className="hv-help__intro">
          <p className="hv-help__kicker">SQLite · Local First</p>
          <h2>{t.dbTitle}</h2>
          <p>{t.dbDesc}</p>
        </header>
        <StoreList />
      </section>
      <section>
        <header className="hv-help__intro">
          <h2>{t.safetyTitle}</h2>
          <p>{t.safetySubtitle}</p>
        </header>
        <ul className="hv-help__cards">
          {safety.map(({ icon: Icon, title, desc }) => (
            <li key={title} className="hv-help__card">
              <Icon size={20} aria-hidden />
              <h3>{title}</h3>
              <p>{desc}</p>
            </li>
          ))}
        </ul>
      </section>
    </>
  );
}
