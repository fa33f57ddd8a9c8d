/*
 * Cuts a list into pages, lets the caller draw the current one and adds the pager when there is
 * more than one.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { bibleSpacingTexts } from '../../../i18n';
import { useTexts } from '../../../platform';
import { Button } from '../../../platform/ui';

interface PagedProps<Item> {
  items: readonly Item[];
  pageSize: number;
  children(page: readonly Item[]): ReactNode;
}

/** A long list, a page at a time. */
export function Paged<Item>({ items, pageSize, children }: PagedProps<Item>) {
  const texts = useTexts(bibleSpacingTexts).pager;
  const [chosen, setChosen] = useState(0);
  // Counted from 0: 61 items at 30 a page give ceil(2.03) - 1 = 2, the third page. An empty list
  // would give -1 and is held at 0.
  const last = Math.max(0, Math.ceil(items.length / pageSize) - 1);
  // The list can shrink while its last page is open. With 31 items and page 1 chosen, deleting one
  // leaves `last` at 0, and page 0 is drawn instead of an empty one.
  const page = Math.min(chosen, last);
  return (
    <>
      {children(items.slice(page * pageSize, (page + 1) * pageSize))}
      {last > 0 && (
        <div className="hv-spacing__pager">
          <Button
            variant="ghost"
            size="sm"
            icon
            aria-label={texts.previous}
            disabled={page === 0}
            onClick={() => setChosen(page - 1)}
          >
            <ChevronLeft className="hvi-flip" size={16} aria-hidden />
          </Button>
          <span className="hv-num">
            {page + 1} / {last + 1}
          </span>
          <Button
            variant="ghost"
            size="sm"
            icon
            aria-label={texts.next}
            disabled={page === last}
            onClick={() => setChosen(page + 1)}
          >
            <ChevronRight className="hvi-flip" size={16} aria-hidden />
          </Button>
        </div>
      )}
    </>
  );
}
