/** Makes a table or a pattern when it is first asked for: made as the app starts, they would hold up its first screen. */
export function atFirstUse<T>(make: () => T): () => T {
  let made: T | undefined;
  return () => (made ??= make());
}
