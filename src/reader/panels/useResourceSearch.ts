import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { subscribeCorrectionDictionary } from '../../scripture/corrections';

/** A search that runs: what it finds is shown as it comes. */
interface Running<Found> {
  query: string;
  signal: AbortSignal;
  show(found: Found): void;
}

export interface ResourceSearch<Found> {
  query: string;
  setQuery(query: string): void;
  /** The question that was searched last; empty before the first. */
  asked: string;
  found: Found | null;
  state: 'idle' | 'searching' | 'failed';
  search(query?: string): void;
  cancel(): void;
}

/** A search box with what it found. Only the newest search changes the screen. */
export function useResourceSearch<Found>(run: (running: Running<Found>) => Promise<void>): ResourceSearch<Found> {
  const [query, setQuery] = useState('');
  const [asked, setAsked] = useState('');
  const [found, setFound] = useState<Found | null>(null);
  const [state, setState] = useState<ResourceSearch<Found>['state']>('idle');
  const newest = useRef<AbortController>(undefined);

  const search = async (text = query) => {
    const question = text.trim();
    if (!question) return;
    newest.current?.abort();
    newest.current = new AbortController();
    const { signal } = newest.current;
    setAsked(question);
    setFound(null);
    setState('searching');
    try {
      await run({ query: question, signal, show: (next) => signal.aborted || setFound(next) });
      if (!signal.aborted) setState('idle');
    } catch (error) {
      if (signal.aborted) return;
      console.warn('[reader] The search failed', error);
      setState('failed');
    }
  };

  const cancel = () => {
    newest.current?.abort();
    setState('idle');
  };

  // What the user corrected changes what is found, and how it reads.
  const searchAgain = useEffectEvent(() => {
    if (asked) void search();
  });
  useEffect(() => subscribeCorrectionDictionary(() => searchAgain()), []);
  useEffect(() => () => newest.current?.abort(), []);

  return { query, setQuery, asked, found, state, search: (text) => void search(text), cancel };
}
