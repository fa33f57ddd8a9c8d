// For tests that need a page, and requests to the account service that are Node's own: no other origin stops those.
import { Window } from 'happy-dom';
import { vi } from 'vitest';

export function openPageOnNode(): void {
  const page = new Window({ url: 'http://127.0.0.1/' });
  for (const name of [
    'window',
    'document',
    'localStorage',
    'sessionStorage',
    'location',
    'navigator',
    'Event',
    'CustomEvent',
    'DOMParser',
    'HTMLElement',
    'Element',
    'Node',
    'MutationObserver',
  ] as const)
    vi.stubGlobal(name, page[name]);
  for (const name of ['addEventListener', 'removeEventListener', 'dispatchEvent'] as const)
    vi.stubGlobal(name, page[name].bind(page));
}
