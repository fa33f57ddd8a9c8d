import { useState } from 'react';
import { getVellicordSessionRevision } from '../../cloud/session';

const unsent = new Map<string, string>();

/** What the user types for the service; a window that is closed by accident brings it back while they are signed in. */
export function useUnsentText(name: string): [text: string, change: (text: string) => void] {
  const key = `${getVellicordSessionRevision()} ${name}`;
  const [, redraw] = useState('');
  return [
    unsent.get(key) ?? '',
    (text) => {
      unsent.set(key, text);
      redraw(text);
    },
  ];
}
