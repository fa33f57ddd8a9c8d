import { useEffect, useRef, useState } from 'react';
import {
  ADDRESS_SEARCH_MAX_PAGE,
  type AddressResult,
  PLACE_SEARCH_MAX_PAGE,
  sanitizeAddressKeyword,
  searchAddresses,
  searchPlaces,
} from '../../day/placeSearch';

const TYPING_PAUSE_MS = 350;

export type SearchField = 'place' | 'address' | 'jibunAddress';

export interface Suggestions {
  field: SearchField;
  state: 'loading' | 'ok' | 'empty' | 'unasked' | 'error';
  hits: readonly AddressResult[];
  total: number;
  page: number;
  hasMore: boolean;
  /** Which of the two searches answered. */
  source: 'places' | 'addresses';
}

const NO_HITS = { hits: [], total: 0, page: 0, hasMore: false };

/** The list with its next page. When the search for places fails, addresses answer. */
async function withNextPage(list: Suggestions, keyword: string, signal: AbortSignal): Promise<Suggestions> {
  const places =
    list.source === 'places' ? await searchPlaces(keyword, list.page + 1, { signal }).catch(() => null) : null;
  const { items, total, page } = places ?? (await searchAddresses(keyword, list.page + 1, { signal }));
  const hits = [...list.hits, ...items];
  const goesOn = places
    ? !places.isEnd && page < PLACE_SEARCH_MAX_PAGE
    : hits.length < total && page < ADDRESS_SEARCH_MAX_PAGE;
  const source = places ? 'places' : 'addresses';
  return {
    field: list.field,
    state: hits.length ? 'ok' : 'empty',
    hits,
    total,
    page,
    hasMore: goesOn && items.length > 0,
    source,
  };
}

/** One search for the three fields: only one of them has a list, and only the newest request may fill it. */
export function useAddressSuggestions() {
  const [list, setList] = useState<Suggestions | null>(null);
  const [activeRow, setActiveRow] = useState(-1);
  const newest = useRef<AbortController>(null);
  useEffect(() => () => newest.current?.abort(), []);

  function supersede(): AbortSignal {
    newest.current?.abort();
    newest.current = new AbortController();
    return newest.current.signal;
  }
  function show(next: Suggestions | null) {
    supersede();
    setList(next);
    setActiveRow(-1);
  }
  async function loadMore(from: Suggestions, text: string) {
    const signal = supersede();
    const next = await withNextPage(from, text, signal).catch(
      (): Suggestions => ({ ...from, state: 'error', hasMore: false }),
    );
    if (!signal.aborted) setList(next);
  }
  /** A text that makes no keyword closes the list, unless the user asked for the search in so many words. */
  function search(field: SearchField, text: string, { isAsked = false } = {}) {
    const start = { ...NO_HITS, field, source: field === 'place' ? 'places' : 'addresses' } as const;
    if (!sanitizeAddressKeyword(text)) return show(isAsked ? { ...start, state: 'unasked' } : null);
    show({ ...start, state: 'loading' });
    void loadMore({ ...start, state: 'loading' }, text);
  }
  function searchAfterPause(field: SearchField, text: string) {
    const signal = supersede();
    setActiveRow(-1);
    setTimeout(() => signal.aborted || search(field, text), TYPING_PAUSE_MS);
  }
  /** A list that went while the mouse is down would pull the button below it away from under the pointer. */
  function closeAfterPress() {
    const left = supersede();
    const close = () => setTimeout(() => newest.current?.signal === left && show(null));
    for (const end of ['mouseup', 'keyup']) addEventListener(end, close, { once: true });
  }
  return {
    list,
    activeRow,
    setActiveRow,
    search,
    searchAfterPause,
    loadMore,
    close: () => show(null),
    closeAfterPress,
  };
}
