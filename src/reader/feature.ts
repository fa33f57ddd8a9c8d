import { textLayer } from '../scripture';

textLayer.fill(async () => {
  const [{ loadOverrides }, { applyTextCorrections }] = await Promise.all([
    import('./edits/bibleTextOverrideStore'),
    import('./corrections'),
  ]);
  return { loadOverrides, applyTextCorrections };
});
