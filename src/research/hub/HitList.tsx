import { useVirtualizer } from '@tanstack/react-virtual';
import { type KeyboardEvent, useRef } from 'react';
import { textDirection } from '../../platform';
import { useBaptismTextFormatter } from '../../reader';
import type { ReferenceHit } from '../search';

interface HitListProps {
  hits: readonly ReferenceHit[];
  current: ReferenceHit;
  /** It grows while it is being read. */
  isPartial: boolean;
  label: string;
  categoryLabel(category: ReferenceHit['category']): string;
  onSelect(id: string): void;
}

const MOST_UNWINDOWED = 100;
const ROW_PX = 92;

function moveWithArrows(event: KeyboardEvent<HTMLElement>): void {
  const row = event.currentTarget.parentElement;
  const next =
    event.key === 'ArrowDown' ? row?.nextElementSibling : event.key === 'ArrowUp' && row?.previousElementSibling;
  const button = next ? next.querySelector('button') : null;
  if (!button) return;
  event.preventDefault();
  button.focus();
  button.click();
}

/** The hits of a search; the arrow keys lead from one to the next. */
export function HitList({ hits, current, isPartial, label, categoryLabel, onSelect }: HitListProps) {
  const withBaptismTerm = useBaptismTextFormatter();
  const box = useRef<HTMLDivElement>(null);
  // A growing list must not change its kind: the rows would move under the reader's finger.
  const isWindowed = isPartial || hits.length > MOST_UNWINDOWED;
  const view = useVirtualizer({
    enabled: isWindowed,
    count: hits.length,
    getScrollElement: () => box.current,
    estimateSize: () => ROW_PX,
    overscan: 8,
  });
  const rows = view.getVirtualItems();
  const first = isWindowed ? (rows[0]?.index ?? 0) : 0;
  const shown = isWindowed ? hits.slice(first, first + rows.length) : hits;
  return (
    <div ref={box} className="research-hits kv-scroll">
      <ul
        aria-label={label}
        style={isWindowed ? { blockSize: view.getTotalSize(), paddingBlockStart: rows[0]?.start } : undefined}
      >
        {shown.map((hit, at) => (
          <li
            key={hit.id}
            ref={isWindowed ? view.measureElement : undefined}
            data-index={first + at}
            aria-posinset={first + at + 1}
            aria-setsize={hits.length}
          >
            <button
              type="button"
              className="research-hit"
              aria-current={hit === current}
              tabIndex={hit === current || at === 0 ? 0 : -1}
              onClick={() => onSelect(hit.id)}
              onKeyDown={moveWithArrows}
            >
              <b dir="auto">{hit.title}</b>
              <small dir="auto">
                {[
                  categoryLabel(hit.category),
                  hit.resourceTitle,
                  hit.metadata?.authors.join(', '),
                  hit.metadata?.publisher,
                ]
                  .filter((part) => part?.trim())
                  .join(' · ')}
              </small>
              <span dir={textDirection(hit.preview)}>{withBaptismTerm(hit.preview)}</span>
            </button>
          </li>
        ))}
      </ul>
    </div>
  );
}
