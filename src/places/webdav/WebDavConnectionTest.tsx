import './webDav.css';
import { connectCheckTexts } from '../../i18n';
import { classNames, fillTextPlaceholders, useI18n, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { rowPasses, summarizeWebDavTest, type WebDavCheckRow } from './connectionTest';

interface WebDavConnectionTestProps {
  rows: readonly WebDavCheckRow[];
  checking: boolean;
  cancelled: boolean;
  onAction?(action: 'password' | 'key'): void;
}

const STEPS = ['s1', 's2', 's3', 's4', 's5', 's6'] as const;
const NUMBERS = '①②③④⑤⑥';
const MARKS = { ok: '✓', fail: '✗', later: '◷', warn: '!', skipped: '–', na: '–' };
const SUMMARIES = { ok: 'summaryOk', 'connected-manual': 'summaryConnected', partial: 'summaryPartial' } as const;

/** The six steps of the test, under one line that says how it went. */
export function WebDavConnectionTest({ rows, checking, cancelled, onAction }: WebDavConnectionTestProps) {
  const t = useTexts(connectCheckTexts);
  const { locale } = useI18n();
  if (cancelled)
    return (
      <p role="status" className="hv-connect__status">
        {t.cancelled}
      </p>
    );
  if (!checking && rows.length === 0) return null;
  const summary = checking ? null : summarizeWebDavTest(rows);

  function textOf({ row, state, reason, detail = '' }: WebDavCheckRow): string {
    const time = new Date(detail);
    const next = Number.isNaN(time.getTime()) ? '—' : time.toLocaleString(locale);
    if (reason) return fillTextPlaceholders(t.reasons[reason], { code: detail, next });
    if (state === 'later' || state === 'na') return t[state];
    return row === 5 && summary?.kind === 'fail' ? `${t.skipped} · ${t.keepOld}` : t.skipped;
  }

  return (
    <div className="hv-connect">
      {summary && (
        <p
          role={summary.kind === 'fail' ? 'alert' : 'status'}
          className={classNames('hvi-note', summary.kind === 'fail' && 'hvi-note--bad')}
        >
          {summary.kind === 'fail'
            ? fillTextPlaceholders(t.summaryFail, { n: summary.failed.row, reason: textOf(summary.failed) })
            : t[SUMMARIES[summary.kind]]}
        </p>
      )}
      <ol className="hv-nas-test">
        {STEPS.map((step, index) => {
          const row = rows.find(({ row }) => row === index + 1) ?? {
            row: index + 1,
            state: checking ? 'later' : 'skipped',
          };
          // A clock beside "the folder opened" would leave the user waiting.
          const state = rowPasses(row) ? 'ok' : row.state;
          return (
            <li key={step} data-state={state}>
              <span className="hv-nas-test__title">
                {NUMBERS[index]} {t[step]}
              </span>
              <span className="hv-nas-test__mark">{MARKS[state]}</span>
              <span className="hv-nas-test__text">
                {textOf(row)}
                {onAction && row.reason === 's3Fail' && (
                  <Button size="sm" variant="secondary" onClick={() => onAction('password')}>
                    {t.retypePassword}
                  </Button>
                )}
                {onAction && (row.reason === 's6NeedKey' || row.reason === 's6Off') && (
                  <Button size="sm" variant="secondary" onClick={() => onAction('key')}>
                    {t.prepareKey} ›
                  </Button>
                )}
              </span>
            </li>
          );
        })}
      </ol>
    </div>
  );
}
