import { useState } from 'react';
import { classicHomeTexts } from '../../../i18n';
import { fillTextPlaceholders as fill, useI18n, useTexts } from '../../../platform';
import { formatDay, isoDay } from '../../../platform/days';
import { ChoiceSelect } from '../../../platform/ui';
import type { DashboardSummary } from '../../dashboardSummary';
import { HomeCard, ViewLink } from '../homeParts';

const DASHBOARD_CHART_WIDTH = 320;
const DASHBOARD_CHART_HEIGHT = 128;
const [LEFT, BASE, PLOT_HEIGHT, SLOT, BAR] = [26, 108, 98, 24, 11.04];

export function DashboardStatsChart({
  monthly,
  year,
  onYearChange,
}: Pick<DashboardSummary, 'monthly' | 'year'> & { onYearChange(year: number): void }) {
  const t = useTexts(classicHomeTexts).stats;
  const { locale } = useI18n();
  const [hovered, setHovered] = useState(-1);
  const months = Array.from({ length: 12 }, (_, at) => {
    const { sermons = 0, views = 0 } = (monthly.length === 12 && monthly[at]) || {};
    return {
      at,
      sermons,
      views,
      x: LEFT + SLOT * (at + 0.5),
      label: formatDay(isoDay(year, at + 1, 1), locale, { month: 'short' }),
    };
  });
  const barTop = Math.max(4, ...months.map(({ sermons }) => sermons));
  const lineTop = Math.max(1, ...months.map(({ views }) => views));
  const yOf = (value: number, top: number) => BASE - (value / top) * PLOT_HEIGHT;
  const years = [0, 1, 2, 3, 4].map((back) => String(new Date().getFullYear() - back));
  const told = months[hovered];
  return (
    <HomeCard
      className="hv-span-4"
      title={t.title}
      end={
        <>
          <ViewLink view="sermon-stats">{t.details}</ViewLink>
          <ChoiceSelect
            unboxed
            compactSheet
            label={t.title}
            value={String(year)}
            options={years.map((value) => ({ value, label: fill(t.year, { year: value }) }))}
            onChange={(value) => onYearChange(Number(value))}
          />
        </>
      }
    >
      <svg
        className="hv-classic-chart"
        viewBox={`0 0 ${DASHBOARD_CHART_WIDTH} ${DASHBOARD_CHART_HEIGHT}`}
        role="img"
        aria-label={t.title}
      >
        {[0, 1, 2, 3, 4]
          .map((step) => Math.round((barTop / 4) * step))
          .map((value) => (
            <g key={value} transform={`translate(0 ${yOf(value, barTop)})`}>
              <line x1={LEFT} x2={316} />
              <text x={21} y={3} textAnchor="end">
                {value}
              </text>
            </g>
          ))}
        <polyline points={months.map(({ x, views }) => `${x},${yOf(views, lineTop).toFixed(1)}`).join(' ')} />
        {months.map(({ at, x, sermons, views, label }) => {
          const height = sermons && Math.max(2, BASE - yOf(sermons, barTop));
          return (
            <g key={at} onPointerEnter={() => setHovered(at)} onPointerLeave={() => setHovered(-1)}>
              <rect x={x - BAR / 2} y={BASE - height} width={BAR} height={height} rx={2} />
              <circle cx={x} cy={yOf(views, lineTop)} r={at === hovered ? 3.2 : 2} />
              <text x={x} y={122} textAnchor="middle">
                {label}
              </text>
            </g>
          );
        })}
      </svg>
      <p className="hv-card__foot">
        {told
          ? fill(t.tooltip, { ...told, views: told.views.toLocaleString(locale) })
          : `▮ ${t.sermonCount}  ─ ${t.viewCount}`}
      </p>
    </HomeCard>
  );
}
