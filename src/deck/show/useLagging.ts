import { useEffect, useState } from 'react';

const LAG_MS = 150;

/**
 * The value, a moment late: for slides that nobody waits for. Console and audience share a thread, and React would
 * draw a merely deferred value before the other window's next frame.
 */
export function useLagging<T>(value: T): T {
  const [lagging, setLagging] = useState(value);
  useEffect(() => {
    const timer = setTimeout(setLagging, LAG_MS, value);
    return () => clearTimeout(timer);
  }, [value]);
  return lagging;
}
