/*
 * Shows the books of the Bible as two groups of buttons, shaded by how many selected sermons cite
 * them: level 0 for none, 1 for one, 2 for two or three and 3 from four on. Pressing a book lists
 * its sermons below the map. The books left alone longest and the number never preached on follow;
 * these two are counted over all records, not just the selection.
 */
import { useState } from 'react';
import { sermonStatsTexts } from '../../i18n';
import { fillTextPlaceholders as fill, formatCount, formatLocalizedDay, useI18n, useTexts } from '../../platform';
import { HubSectionTile } from '../../platform/ui';
import { localizeBookName } from '../../scripture/references';
import type { BookFigures, SermonStatsInsights } from './computeSermonStats';

/** The shade of a book. */
export const bookHeatLevel = (count: number): number => (count >= 4 ? 3 : Math.min(count, 2));

export function ScriptureMapTile({ stats: { total, bible } }: { stats: SermonStatsInsights }) {
  const { map: t, empty } = useTexts(sermonStatsTexts);
  const { locale } = useI18n();
  // Just the name is kept, so after a change of period or service the same book shows its new
  // figures.
  const [picked, setPicked] = useState<string | null>(null);
  const nameOf = (book: string) => localizeBookName(book, locale);
  const counted = (count: number) => fill(t.count, { n: formatCount(count) });
  // The list holds every book in any selection, even with a count of 0, so a picked book is still
  // found when its sermons drop out. Undefined means that nothing is picked.
  const book = bible.books.find(({ name }) => name === picked);
  // The hooks stand above this return because React needs the same hooks in the same order on
  // every render. The pick also outlasts an empty selection.
  if (!total)
    return (
      <HubSectionTile title={t.title} span={6}>
        <p className="hv-cap">{empty}</p>
      </HubSectionTile>
    );
  // Pressing the picked book again clears the pick, and the hint to pick one comes back.
  return (
    <HubSectionTile title={t.title} span={6} className="hv-stats-tile">
      {(['ot', 'nt'] as const).map((testament) => (
        <section key={testament}>
          <h3>{testament === 'ot' ? t.old : t.new}</h3>
          <div className="hv-book-map">
            {bible.books
              .filter((each) => each.testament === testament)
              .map(({ name, count }) => (
                <button
                  key={name}
                  type="button"
                  data-heat={bookHeatLevel(count)}
                  aria-pressed={name === picked}
                  title={`${nameOf(name)} ${counted(count)}`}
                  onClick={() => setPicked(name === picked ? null : name)}
                >
                  {nameOf(name)}
                </button>
              ))}
          </div>
        </section>
      ))}
      {book ? (
        <BookSermons book={book} name={`${nameOf(book.name)} · ${counted(book.count)}`} />
      ) : (
        <p className="hv-cap">{t.pick}</p>
      )}
      <h3>{t.stalest}</h3>
      {bible.stalest.length ? (
        <ul className="hv-stats-lines">
          {bible.stalest.map(({ name, lastDate }) => (
            <li key={name}>
              {nameOf(name)}{' '}
              <span className="hv-cap">{fill(t.last, { date: formatLocalizedDay(lastDate, locale) })}</span>
            </li>
          ))}
        </ul>
      ) : (
        <p className="hv-cap">{t.stalestEmpty}</p>
      )}
      <p>
        <b>{fill(t.never, { n: bible.neverCount })}</b>
        {bible.unrecognized > 0 && ` · ${fill(t.unrecognized, { n: bible.unrecognized })}`}
      </p>
      <p className="hv-cap">{t.note}</p>
    </HubSectionTile>
  );
}

/**
 * The sermons arrive sorted newest first. A book without any in the selection can be picked as
 * well and then shows the text for none.
 */
function BookSermons({ book, name }: { book: BookFigures; name: string }) {
  const { map: t } = useTexts(sermonStatsTexts);
  const { locale } = useI18n();
  return (
    <section>
      <h3>{name}</h3>
      {book.sermons.length ? (
        <ul className="hv-stats-lines hv-stats-scroll kv-scroll">
          {book.sermons.map(({ id, title, date }) => (
            <li key={id}>
              {title || '—'} <span className="hv-cap">{formatLocalizedDay(date, locale)}</span>
            </li>
          ))}
        </ul>
      ) : (
        <p className="hv-cap">{t.none}</p>
      )}
    </section>
  );
}
