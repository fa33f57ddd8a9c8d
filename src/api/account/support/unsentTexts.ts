import { useState } from 'react';
import { getVellicordSessionRevision } from '../../cloud/session';

const unsent = new Map<string, string>();

/** What the user types for the service; a window that is closed by accident brings it back while they are signed in. */
export function useUnsentText(name: string): [text: string, change: (text: string) => void, noteSent: () => void] {
  const key = `${getVellicordSessionRevision()} ${name}`;
  const [, redraw] = useState('');
  const shown = unsent.get(key) ?? '';
  function change(text: string) {
    unsent.set(key, text);
    redraw(text);
  }
  return [
    shown,
    change,
    () => {
      // More may have been typed meanwhile.
      if (unsent.get(key) === shown) change('');
    },
  ];
}
