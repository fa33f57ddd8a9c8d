import { type RefObject, useLayoutEffect, useRef } from 'react';

/** The newest value, for handlers that run long after they were made. */
export function useLatest<T>(value: T): RefObject<T> {
  const latest = useRef(value);
  useLayoutEffect(() => {
    latest.current = value;
  });
  return latest;
}
