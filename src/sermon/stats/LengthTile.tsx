/*
 * Shows how long the sermons with a manuscript are: an average, a median and a list that marks
 * those far from their target. Sizes and minutes come computed in length and are put into
 * localized texts here.
 */
import { sermonStatsTexts } from '../../i18n';
import { fillTextPlaceholders as fill, formatCount, useTexts } from '../../platform';
import { HubSectionTile } from '../../platform/ui';
import type { SermonStatsInsights } from './computeSermonStats';

/**
 * The items come newest first, so the list holds the latest twelve, while the average and the
 * median above it cover them all.
 */
const SHOWN = 12;

export function LengthTile({ stats: { total, length } }: { stats: SermonStatsInsights }) {
  const { length: t, chars, empty } = useTexts(sermonStatsTexts);
  const size = (count: number) => fill(chars, { n: formatCount(count) });
  const time = (minutes: number) => fill(t.minutes, { n: minutes });
  // No sermon in the selection at all. Sermons without a manuscript are a different case: they get
  // the tile's own empty text further down, along with their number.
  if (!total)
    return (
      <HubSectionTile title={t.title} span={6}>
        <p className="hv-cap">{empty}</p>
      </HubSectionTile>
    );
  return (
    <HubSectionTile title={t.title} span={6} className="hv-stats-tile">
      {length.items.length ? (
        <>
          <p className="hv-stats-pair">
            <span>
              {t.average} <b>{size(length.avgChars)}</b> · {time(length.avgMinutes)}
            </span>
            <span>
              {t.median} <b>{size(length.medianChars)}</b> · {time(length.medianMinutes)}
            </span>
          </p>
          <ul className="hv-stats-lines">
            {length.items.slice(0, SHOWN).map(({ id, title, chars: count, minutes, targetMinutes, badge }) => (
              <li key={id}>
                {title || '—'}{' '}
                <span className="hv-cap">
                  {size(count)} · {time(minutes)}
                  {targetMinutes && ` (${fill(t.target, { n: targetMinutes })})`}
                  {badge && <b className={`is-${badge}`}> {t[badge]}</b>}
                </span>
              </li>
            ))}
          </ul>
        </>
      ) : (
        <p className="hv-cap">{t.empty}</p>
      )}
      {length.withoutManuscript > 0 && <p>{fill(t.without, { n: length.withoutManuscript })}</p>}
      <p className="hv-cap">{t.note}</p>
    </HubSectionTile>
  );
}
