/*
 * Draws one sermon as a card, in a modern and a classic form. Both turn the facts into a row model
 * with useRowModel, then hand that row and the actions to the shared checkbox, title, badge and
 * tools. Both are memoized, so a parent's redraw passes over a card whose facts, selection and
 * actions are the same as before.
 */
import { memo } from 'react';
import { sermonListTexts } from '../../../i18n';
import { useTexts } from '../../../platform';
import { OpenTitle, RowTools, SelectBox, type SermonRowProps, StatusBadge, useRowModel } from './rowParts';

export const SermonCard = memo(function SermonCard({ facts, isSelected, actions }: SermonRowProps) {
  // A sermon without a day shows a dash for the day number, and the empty day becomes undefined so
  // that the time element gets no dateTime attribute at all.
  const row = useRowModel(facts);
  return (
    <article className="hv-card hv-sermon-card">
      <header className="hv-line">
        <SelectBox {...{ row, isSelected, actions }} />
        <time className="hv-cap" dateTime={row.day || undefined}>
          <b>{row.dayNumber}</b> {row.month} {row.weekday && `(${row.weekday})`}
        </time>
        <span className="hv-end">
          <StatusBadge row={row} />
        </span>
      </header>
      <OpenTitle {...{ row, actions }}>
        <cite>{row.reference}</cite>
      </OpenTitle>
      <p>{facts.excerpt}</p>
      <footer className="hv-line">
        <span className="hv-cap hv-sermon-card__kinds">
          {[row.type, row.category, row.service].filter(Boolean).join(' · ')}
        </span>
        <RowTools withName {...{ row, actions }} />
      </footer>
    </article>
  );
});

export const ClassicCard = memo(function ClassicCard({ facts, isSelected, actions }: SermonRowProps) {
  const t = useTexts(sermonListTexts);
  const row = useRowModel(facts);
  // Pairs of label and value. A pair with an empty value is dropped, so a sermon without a topic
  // has no bare label. The labels serve as React keys below and must differ from each other.
  const lines = [
    [t.passage, row.reference],
    [t.topic, row.topic],
    [t.service, row.serviceLine],
    [t.summary, facts.excerpt],
  ].filter(([, value]) => value);
  return (
    <article className="hv-card hv-sermon-card">
      <header className="hv-line">
        <SelectBox {...{ row, isSelected, actions }} />
        <time className="hv-cap">{row.created}</time>
        <span className="hv-end">
          <StatusBadge row={row} />
        </span>
      </header>
      <OpenTitle {...{ row, actions }} />
      <dl>
        {lines.map(([name, value]) => (
          <div key={name}>
            <dt>{name}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
      <footer className="hv-line">
        <span className="hv-cap hv-sermon-card__kinds">{row.type}</span>
        <RowTools {...{ row, actions }} />
      </footer>
    </article>
  );
});
