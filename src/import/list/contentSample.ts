import { cleanImportedBodyText } from '../../documents/cleanup';
import { importListTexts } from '../../i18n';
import { fillTextPlaceholders as fill, getAppLocale, pickTexts } from '../../platform';
import {
  getBibleResourceBundle,
  getTopicalResourceBundle,
  isResourceBundleInstalled,
  withoutStrongs,
} from '../../scripture';
import { KOREAN_BOOKS, localizeBookName } from '../../scripture/references';
import {
  moduleDbDictionarySample,
  moduleDbGetBibleChapter,
  sqliteGetResourceByCode,
  USER_IMPORT_PROVIDER,
} from '../../storage';

export interface ImportContentSample {
  sampleTitle: string;
  sampleText: string;
}

const LONGEST_BODY = 220;

function clipped(body: string): string {
  const text = cleanImportedBodyText(body);
  return text.length <= LONGEST_BODY ? text : `${text.slice(0, LONGEST_BODY - 1)}…`;
}

const sampleOfEntries = (entries: readonly (readonly [string, string])[]): ImportContentSample | undefined =>
  entries[0] && {
    sampleTitle: entries[0][0],
    sampleText: entries.map(([head, body]) => `${head}\n${clipped(body)}`).join('\n\n'),
  };

/** Asks for single chapters first: a whole Bible would hold up the page. */
async function firstChapter(code: string) {
  for (const book of KOREAN_BOOKS) {
    const chapter = await moduleDbGetBibleChapter(code, book, 1);
    if (chapter?.verses.length) return { book, ...chapter };
  }
  const books = Object.entries((await getBibleResourceBundle(code))?.books ?? {});
  return books
    .flatMap(([book, chapters]) => chapters.map((chapter) => ({ book, ...chapter })))
    .find(({ verses }) => verses.length);
}

/** The first verses, entries or topics of an import; null when the code isn't one. */
export async function loadImportContentSample(code: string): Promise<ImportContentSample | null> {
  const t = pickTexts(importListTexts).samples;
  const row = await sqliteGetResourceByCode(code);
  if (row?.install_mode !== 'import_only' || row.source_provider !== USER_IMPORT_PROVIDER) return null;
  const saying = (sampleText: string) => ({ sampleTitle: row.title, sampleText });
  if (!(await isResourceBundleInstalled(code))) return saying(t.notHere);
  if (row.category === 'bible') {
    const found = await firstChapter(code);
    if (!found) return saying(t.noBible);
    return {
      sampleTitle: fill(t.chapter, { book: localizeBookName(found.book, getAppLocale()), chapter: found.chapter }),
      sampleText: found.verses
        .slice(0, 8)
        .map(({ verse, text }) => `${verse}. ${withoutStrongs(text).trim()}`)
        .join('\n'),
    };
  }
  if (row.category === 'dictionary' || row.category === 'other')
    return (
      sampleOfEntries((await moduleDbDictionarySample(code, 4)).map(({ headword, snippet }) => [headword, snippet])) ??
      saying(t.noDictionary)
    );
  if (row.category !== 'topical') return saying(t.unsupported);
  const bundle = await getTopicalResourceBundle(code);
  const topics = Object.values(bundle?.topics ?? {}).slice(0, 3);
  return (
    sampleOfEntries(topics.map(({ topic, body, scriptureRefs }) => [topic, body || scriptureRefs.join(', ')])) ??
    saying(bundle ? t.noTopic : t.noTopics)
  );
}
