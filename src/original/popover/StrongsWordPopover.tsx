import { lazy, type Ref, Suspense, useEffect, useImperativeHandle, useState } from 'react';
import { inBackground } from '../../platform';
import type { TaggedWord } from '../lexicon/originalWord';
import type { Opening } from './StrongsPopoverPanel';

const loadPanel = () => import('./StrongsPopoverPanel');
const Panel = lazy(loadPanel);

export interface StrongsWordPopoverHandle {
  /** For a bare number: `{ word: '', strong }`. Without a rectangle it opens in the middle of the window. */
  openForWords(words: readonly TaggedWord[], anchorRect?: DOMRect): void;
  close(): void;
}

/** Explains Hebrew and Greek words beside their text. Placed once in a screen, which opens it through `ref`. */
export function StrongsWordPopover({ ref }: { ref: Ref<StrongsWordPopoverHandle> }) {
  const [opening, setOpening] = useState<Opening | null>(null);
  useImperativeHandle(
    ref,
    () => ({
      openForWords(words, anchorRect = new DOMRect(innerWidth / 2, innerHeight / 2, 1, 1)) {
        if (words.length) setOpening((before) => ({ words, anchorRect, count: (before?.count ?? 0) + 1 }));
      },
      close: () => setOpening(null),
    }),
    [],
  );
  // The first press shall not wait for the panel or the meanings.
  useEffect(() => inBackground('strongs', async () => (await loadPanel()).prepareMeanings()), []);
  return (
    <Suspense>
      <Panel opening={opening} onClose={() => setOpening(null)} />
    </Suspense>
  );
}
