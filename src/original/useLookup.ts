import { useEffect, useState } from 'react';
import { useLatest } from '../platform';

/** Looks something up whenever its key changes, and never gives the answer to an earlier key. No key, no look-up. */
export function useLookup<Value>(key: string | null, lookUp: () => Promise<Value>) {
  const [attempt, setAttempt] = useState(0);
  const request = key === null ? null : `${attempt} ${key}`;
  const [answer, setAnswer] = useState<{ request: string; value?: Value; error?: unknown }>();
  const latest = useLatest(lookUp);
  useEffect(() => {
    if (request === null) return;
    let isWanted = true;
    latest.current().then(
      (value) => isWanted && setAnswer({ request, value }),
      (error) => isWanted && setAnswer({ request, error }),
    );
    return () => {
      isWanted = false;
    };
  }, [request, latest]);
  const current = answer?.request === request ? answer : undefined;
  return {
    value: current?.value,
    error: current?.error,
    isLoading: request !== null && !current,
    retry: () => setAttempt((count) => count + 1),
  };
}
