// Builds the Bible texts, word tags, lexicon and reference works that the app reads by path, into `public`.
import { fetchMissingFiles, openSources, sourceSettings } from './sources';
import { isBibleDataUpToDate, isBuiltWithout, writeStamp } from './stamp';

const OUT = 'public';

if (isBibleDataUpToDate(OUT)) {
  console.log('The Bible data is up to date');
} else {
  const settings = sourceSettings();
  const missingFiles = await fetchMissingFiles(settings);
  if (!isBuiltWithout(missingFiles, OUT)) {
    const { buildBibleData } = await import('./bibleData');
    const { files, unreadable } = buildBibleData(OUT, openSources(settings));
    if (unreadable.length > 0) process.exitCode = 1;
    else writeStamp(OUT, { missingFiles, builtFiles: files });
  }
}
