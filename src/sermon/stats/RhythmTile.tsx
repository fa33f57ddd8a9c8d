/*
 * Draws the weeks of a year, the sermons per service and the sermons per month. Weeks and months
 * belong to rhythm.year, whereas services are counted over the chosen period, so their sums can
 * differ.
 */
import { sermonStatsTexts } from '../../i18n';
import { fillTextPlaceholders as fill, formatCount, useTexts } from '../../platform';
import { HubSectionTile } from '../../platform/ui';
import { Bar } from './Bar';
import { type SermonStatsInsights, STATS_SERVICES } from './computeSermonStats';

export function RhythmTile({ stats: { rhythm } }: { stats: SermonStatsInsights }) {
  const { rhythm: t, services, empty } = useTexts(sermonStatsTexts);
  const { year, weeks, monthly, byService } = rhythm;
  // At least 1, since one group may be all zeros while the other has sermons, and 0 / 0 would give
  // NaN as a bar's size.
  const [mostInMonth, mostInService] = [Math.max(1, ...monthly), Math.max(1, ...Object.values(byService))];
  // The total isn't asked here: it is narrowed to the chosen service, while byService counts every
  // service, so there can be something to draw when the total is 0.
  if (![...monthly, ...Object.values(byService)].some((count) => count > 0))
    return (
      <HubSectionTile title={t.title} span={6}>
        <p className="hv-cap">{empty}</p>
      </HubSectionTile>
    );
  // Serves as heading and as the accessible name of the strip, whose cells hold no text.
  const weeksName = fill(t.weeks, { year });
  return (
    <HubSectionTile title={t.title} span={6} className="hv-stats-tile">
      <h3>{weeksName}</h3>
      <div className="hv-week-strip" role="img" aria-label={weeksName}>
        {weeks.map((isHeld, week) => (
          <i key={week} className={isHeld ? 'is-held' : undefined} />
        ))}
      </div>
      <h3>{t.byService}</h3>
      <ul>
        {STATS_SERVICES.map((service) => (
          <Bar
            key={service}
            name={services[service]}
            share={byService[service] / mostInService}
            value={formatCount(byService[service])}
          />
        ))}
      </ul>
      <h3>{t.monthly}</h3>
      <ol className="hv-month-bars">
        {monthly.map((count, at) => {
          // The array has January at 0, the label counts from 1.
          const month = fill(t.month, { n: at + 1 });
          return (
            <li key={month} title={`${month} ${formatCount(count)}`}>
              <i className="hv-month-bars__bar" style={{ blockSize: `${(count / mostInMonth) * 100}%` }} aria-hidden />
              <small>{month}</small>
            </li>
          );
        })}
      </ol>
      <p className="hv-cap">{t.note}</p>
    </HubSectionTile>
  );
}
