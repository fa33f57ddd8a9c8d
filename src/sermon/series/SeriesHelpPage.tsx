/*
 * Draws the guide to sermon series from the translated texts: purpose, numbered steps, an example
 * and notes. It keeps no state. Its owner decides whether it is embedded, what closing does and
 * who handles a press on the head, so the same guide serves a fold, a dialog and a separate
 * window.
 */
import './series.css';
import { X } from 'lucide-react';
import type { PointerEvent } from 'react';
import { sermonSeriesTexts } from '../../i18n';
import { classNames, getCommonTexts, useTexts } from '../../platform';
import { Button } from '../../platform/ui';

interface SeriesHelpPageProps {
  onClose?(): void;
  /** The head can be grabbed. */
  draggableHeader?: boolean;
  onHeaderMouseDown?(event: PointerEvent): void;
  /** Part of the screen: without a button to close it. */
  embedded?: boolean;
}

/**
 * Splits a text such as 'Title|Words' at the bar. Anything after a second bar is dropped. Without
 * a bar the second part is undefined, despite the type, and React draws nothing for it.
 */
const pairOf = (line: string) => line.split('|', 2) as [string, string];

export function SeriesHelpPage({ onClose, draggableHeader, onHeaderMouseDown, embedded }: SeriesHelpPageProps) {
  const { help: t } = useTexts(sermonSeriesTexts);
  return (
    <article className={classNames('hv-series-help', !embedded && 'hv-series-help--page kv-scroll')}>
      <header className={classNames('hv-line', draggableHeader && 'is-draggable')} onPointerDown={onHeaderMouseDown}>
        <h2>{t.open}</h2>
        {!embedded && (
          <Button
            variant="ghost"
            size="sm"
            icon
            className="hv-end"
            data-no-drag=""
            aria-label={getCommonTexts().close}
            onClick={onClose}
          >
            <X size={18} aria-hidden />
          </Button>
        )}
      </header>
      <h3>{t.purposeTitle}</h3>
      <p>{t.purpose}</p>
      <ol>
        {t.steps.map((step, at) => {
          // The title is also the React key, so two steps mustn't share one in any language.
          const [title, text] = pairOf(step);
          return (
            <li key={title}>
              <span className="hv-cap">{String(at + 1).padStart(2, '0')}</span>
              <span>
                <b>{title}</b>
                {text}
              </span>
            </li>
          );
        })}
      </ol>
      <div className="hv-series-help__more">
        <section>
          <h3>{t.exampleTitle}</h3>
          <dl>
            {t.example.map((line) => {
              // The name is the key here, so each line of the example needs a different one.
              const [name, value] = pairOf(line);
              return (
                <div key={name}>
                  <dt>{name}</dt>
                  <dd>{value}</dd>
                </div>
              );
            })}
          </dl>
        </section>
        <section>
          <h3>{t.notesTitle}</h3>
          <ul>
            {t.notes.map((note) => (
              <li key={note}>{note}</li>
            ))}
          </ul>
        </section>
      </div>
    </article>
  );
}
