/** Keeps the bundles that were used most recently, by module code. */
export function recentBundles<Bundle>(limit: number) {
  const bundles = new Map<string, Bundle>();
  const prune = (most: number): number => {
    const oldest = [...bundles.keys()].slice(0, Math.max(0, bundles.size - most));
    for (const code of oldest) bundles.delete(code);
    return oldest.length;
  };
  const set = (code: string, bundle: Bundle): void => {
    bundles.delete(code.trim());
    bundles.set(code.trim(), bundle);
    prune(limit);
  };
  return {
    get(code: string): Bundle | undefined {
      const bundle = bundles.get(code.trim());
      if (bundle) set(code, bundle);
      return bundle;
    },
    set,
    delete: (code: string) => bundles.delete(code.trim()),
    clear: () => bundles.clear(),
    prune,
  };
}
