import { generatedImageList } from '../../src/api';
import { installModuleFromRegistry } from '../../src/modules';
import { buildModuleDatabase } from '../../src/modules/engine';
import { base64FromBytes } from '../../src/platform';
import { searchReferenceLibrary } from '../../src/research/search';
import * as scripture from '../../src/scripture';
import * as storage from '../../src/storage';

const versesOf = async (code: 'krv' | 'kjv') =>
  Object.entries((await scripture.getBibleTranslationBundle(code))?.books ?? {}).flatMap(([book, chapters]) =>
    chapters.flatMap(({ chapter, verses }) => verses.map((verse) => ({ book, chapter, ...verse }))),
  );

/** Copies of the built-in Bibles, as if the user had imported them. */
async function installBibles(originals: readonly ('krv' | 'kjv')[]): Promise<string[]> {
  await storage.ensureDeferredSqliteMaintenanceReady();
  const files = new Map<string, Uint8Array>();
  const codes: string[] = [];
  for (const original of originals) {
    const module = { code: `copy_${codes.length}`, category: 'bible' } as const;
    const bytes =
      files.get(original) ??
      (await buildModuleDatabase(module, { category: 'bible', verses: await versesOf(original) })).bytes;
    files.set(original, bytes);
    await storage.moduleDbImportRawBytes(module.code, 'bible', bytes.slice());
    await storage.sqliteUpsertResource({
      ...module,
      title: module.code,
      install_mode: 'import_only',
      source_provider: storage.USER_IMPORT_PROVIDER,
    });
    codes.push(module.code);
  }
  await scripture.getInstalledReferenceModules();
  await storage.sqliteFlushPersist();
  return codes;
}

const PICTURE_BYTES = 1_500_000;

function picture(): string {
  const bytes = new Uint8Array(PICTURE_BYTES);
  for (let at = 0; at < bytes.length; at += 65_536) crypto.getRandomValues(bytes.subarray(at, at + 65_536));
  return `data:image/png;base64,${base64FromBytes(bytes)}`;
}

/** With pictures: one in each of 50 records, and 100 generated ones. */
async function fillLibrary(count: number, withPictures: boolean): Promise<void> {
  const verses = (await versesOf('krv')).map(({ text }) => text);
  const dated = (at: number) => ({
    id: `${at}`,
    created_at: new Date(1.7e12 - at * 3.6e6).toISOString(),
    deleted_at: null,
  });
  await storage.mobileResearchRecordStore.list.replaceWhole(
    Array.from({ length: count }, (_, at) => ({
      ...dated(at),
      updated_at: '',
      type: 'dictionary',
      query: `기록 ${at}`,
      content: JSON.stringify({ term: `기록 ${at}`, definition: verses.slice(at * 14, at * 14 + 40).join(' ') }),
      visual_image: withPictures && at % 40 === 20 ? picture() : null,
    })),
  );
  await generatedImageList.replaceWhole(
    Array.from({ length: withPictures ? 100 : 0 }, (_, at) => ({
      ...dated(at * 20 + 1),
      prompt: `그림 ${at}`,
      file_name: '',
      imageBase64: picture(),
    })),
  );
}

/** Until the first hits stand on the screen, which are those of the built-in Bibles. */
const searchUntilFirstHits = (word: string) =>
  new Promise<void>((found) => {
    void searchReferenceLibrary(word, { onProgress: () => found() });
  });

export const shelf = {
  scripture,
  storage,
  versesOf,
  installBibles,
  installModuleFromRegistry,
  fillLibrary,
  searchUntilFirstHits,
};

declare global {
  interface Window {
    shelf: typeof shelf;
  }
}
// The Bible files are asked for beside the app's own page.
history.replaceState(null, '', '/');
window.shelf = shelf;
