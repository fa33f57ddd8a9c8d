// What a press costs depends on what it shows, not on what is stored: what was read or made stays until it changes.
// Everybody gets the same value, so nobody may change it, and a screen sees by its identity that nothing is new.

/** Reads again only when `versionOf` says something new. Without a version nothing is kept. */
export function keptWhileSame<T>(
  versionOf: () => Promise<string | undefined> | string | undefined,
  read: () => Promise<T>,
) {
  let kept: { version: string; value: Promise<T> } | undefined;
  return async (): Promise<T> => {
    // Asked first: what changes during the reading is read again by the next caller.
    const version = await versionOf();
    if (version === undefined) return read();
    // Screens that hear of the same change share one reading.
    if (kept?.version !== version) {
      const reading = { version, value: read() };
      kept = reading;
      reading.value.catch(() => {
        if (kept === reading) kept = undefined;
      });
    }
    return kept.value;
  };
}

/** Makes the result anew only when an argument is another one than last time. */
export function madeOnceFor<Args extends readonly unknown[], T>(make: (...args: Args) => T): (...args: Args) => T {
  let last: { args: Args; made: T } | undefined;
  return (...args) => {
    if (!last?.args.every((arg, at) => Object.is(arg, args[at]))) last = { args, made: make(...args) };
    return last.made;
  };
}
