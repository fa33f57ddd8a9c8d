import type { ReactNode } from 'react';
import { dashboardTexts } from '../../i18n';
import { classNames, fillTextPlaceholders as fill, useI18n, useTexts } from '../../platform';
import { formatDay } from '../../platform/days';
import { navigate } from '../../shell';
import { lastMonths } from './homeSermons';
import type { HomeProps } from './useDashboardData';

interface StatCardProps {
  title: string;
  /** A figure, or a short text. */
  value: number | string;
  unit?: string;
  sub: string;
  /** What a press does, for those who don't see the card. */
  action: string;
  onClick(): void;
  children?: ReactNode;
}

function StatCard({ title, value, unit, sub, action, onClick, children }: StatCardProps) {
  const { locale } = useI18n();
  const button = (
    <button type="button" className="hv-stat" onClick={onClick}>
      <span className="hv-stat__label">{title}</span>{' '}
      <span className={classNames('hv-stat__value', typeof value === 'string' && 'hv-stat__value--text')}>
        {value.toLocaleString(locale)}
        {unit && <small>{unit}</small>}
      </span>{' '}
      <span className="hv-stat__sub">{sub}</span> <span className="hvi-sr">{action}</span>
    </button>
  );
  if (!children) return button;
  return (
    <div className="hv-stat hv-stat--bars">
      {button}
      {children}
    </div>
  );
}

function BarRows({
  data,
  ariaLabel,
  unit,
}: {
  data: readonly { label: string; value: number }[];
  ariaLabel: string;
  unit: string;
}) {
  const { highest } = useTexts(dashboardTexts);
  const bars = data.map(({ label, value }) => ({
    label,
    value: Math.max(0, value),
    text: `${label} ${value}${unit}`,
  }));
  const top = Math.max(0, ...bars.map(({ value }) => value));
  const first = bars.find(({ value }) => value === top);
  return (
    <div className="hv-bars" role="img" aria-label={first ? `${ariaLabel} ${highest} ${first.text}` : ariaLabel}>
      {bars.map(({ label, value, text }) => (
        <span key={label} title={text} style={{ blockSize: `${top && ((value / top) * 100).toFixed(1)}%` }} />
      ))}
    </div>
  );
}

const NO_BREAK_SPACE = '\u00a0';

/** The key figures of all layouts. The classic one has illustrations and images where the others have the backup. */
export function KeyFigures({ data, now, classic }: Omit<HomeProps, 'active'> & { classic?: boolean }) {
  const t = useTexts(dashboardTexts);
  const { locale } = useI18n();
  const { sermons, series, illustrations, images } = data.summary.kpi;
  const sermonView = classic ? 'sermon' : 'sermon-db';
  const months = lastMonths(data.summary, now).map(({ ym, sermons }) => ({
    label: formatDay(`${ym}-01`, locale, { month: 'short' }),
    value: sermons,
  }));
  const figures: (Omit<StatCardProps, 'onClick'> & { view: string; action: string })[] = [
    {
      title: t.total,
      value: sermons.total,
      unit: t.unit,
      // The list that opens hasn't those of the analysis.
      sub: [
        fill(t.thisMonth, { n: sermons.thisMonth }),
        !!sermons.analysed && fill(t.analysed, { n: sermons.analysed }),
      ]
        .filter(Boolean)
        .join(' · '),
      view: sermonView,
      action: t.openList,
      children: !classic && <BarRows data={months} ariaLabel={t.monthly} unit={t.unit} />,
    },
    {
      title: t.inProgress,
      value: sermons.inProgress,
      unit: t.unit,
      sub: fill(t.inProgressBody, sermons),
      view: sermonView,
      action: t.openList,
    },
    {
      title: t.series,
      value: series.total,
      unit: t.seriesUnit,
      sub: fill(t.seriesBody, series),
      view: 'series',
      action: t.openSeries,
    },
    ...(classic
      ? [
          {
            title: t.illustrations,
            value: illustrations.items,
            sub: fill(t.illustrationsBody, illustrations),
            view: 'illustrations',
            action: t.findIllustration,
          },
          {
            title: t.images,
            value: images.total,
            sub: fill(t.thisMonth, { n: images.thisMonth }),
            view: 'image-studio',
            action: t.makeImage,
          },
        ]
      : [{ title: t.backup, value: t.backupUnknown, sub: t.backupBody, view: 'settings-data', action: t.openBackup }]),
  ];
  return (
    <div className="hv-card hv-band hv-span-12">
      {figures.map(({ view, ...figure }) => (
        <StatCard
          key={figure.title}
          {...figure}
          onClick={() => navigate(view)}
          {...(!data.isKnown &&
            typeof figure.value === 'number' && {
              value: NO_BREAK_SPACE,
              unit: '',
              sub: NO_BREAK_SPACE,
            })}
        />
      ))}
    </div>
  );
}
