import { api } from '../api';
import { DECK_KEY_PREFIX, listDeckRecords } from '../deck';
import { storageReportTexts } from '../i18n';
import { pickTexts } from '../platform';
import { BUILT_IN_RESOURCE_LIST } from '../scripture/registry';
import { readTrashedModuleTimes } from '../scripture/resources';
import {
  databaseSizes,
  mobileIllustrationStore,
  mobileResearchRecordStore,
  moduleSizes,
  recordStoreBytes,
  type StorageInventoryCategory,
  type StorageInventoryEntry,
  sqliteDocumentLibraryListDocs,
  sqliteGetResourceByCode,
} from '../storage';
import { pdfOriginalsSize } from '../storage/documents';
import { allIdeaItems } from './ideas/store/sermonIdeaBankService';

const RESEARCH_TYPES = [
  'study',
  'analyze',
  'bible_analyze',
  'sermon_research_note',
  'chat',
  'bible_chat',
  'sermon_chat',
  'analysis_chat',
  'dictionary',
  'dictionary_chat',
];

const researchGroup = (type: string) =>
  type.startsWith('dictionary') ? 'dictionary' : type.endsWith('chat') ? 'chat' : 'research';

/** The lists that the browser keeps apart from the databases. */
const RECORD_STORES = {
  records: 'halvenmoor_mobile_research_records',
  illustrations: 'halvenmoor_mobile_illustrations',
  images: 'halvenmoor_mobile_generated_images',
} as const;

interface Stock<Live = unknown, Trashed = Live> {
  live: readonly Live[];
  trashed: readonly Trashed[];
}

type Answer<T> = Promise<{ data: readonly T[] }>;

async function stock<Live, Trashed>(live: Answer<Live>, trashed: Answer<Trashed>): Promise<Stock<Live, Trashed>> {
  const answers = await Promise.all([live, trashed]);
  return { live: answers[0].data, trashed: answers[1].data };
}

const counted = ({ live, trashed }: Stock) => ({ active: live.length, trash: trashed.length });
const sum = (numbers: readonly number[]) => numbers.reduce((total, each) => total + each, 0);

const entry = (
  fields: Pick<StorageInventoryEntry, 'id' | 'name' | 'kind' | 'format' | 'path' | 'totalBytes' | 'isEstimate'>,
): StorageInventoryEntry => ({ ...fields, exists: true, connected: true, status: 'connected' });

async function libraryBooks() {
  const [active, trash] = await Promise.all(
    (['active', 'trash'] as const).map((scope) => sqliteDocumentLibraryListDocs({ scope, limit: 1 })),
  );
  return { active: active?.total ?? 0, trash: trash?.total ?? 0 };
}

async function installedModules() {
  const trashed = await readTrashedModuleTimes();
  const modules = [];
  for (const size of await moduleSizes()) {
    const resource = await sqliteGetResourceByCode(size.code);
    const isTrashed = trashed.has(resource?.module_id ?? size.code) || trashed.has(size.code);
    const builtIn = BUILT_IN_RESOURCE_LIST.find(({ code }) => code === size.code);
    modules.push({ ...size, name: resource?.title || builtIn?.title || size.code, isTrashed });
  }
  return modules;
}

/** The slides of each sermon, with what the AI prepared for them. */
async function slideDecks() {
  const records = Object.entries(await listDeckRecords());
  const ofSermons = records.filter(([key]) => key.startsWith(DECK_KEY_PREFIX));
  return { count: ofSermons.length, bytes: new Blob(records.flat()).size };
}

/** The stores of this device with their sizes, and how many records of each kind they hold. */
export async function getStorageInventory() {
  // It opens the databases, without which the counts would be nought.
  const files = await databaseSizes();
  const [sermons, analysed, research, illustrations, images, ideas, books, modules, decks, originals] =
    await Promise.all([
      stock(api.getSermons(), api.getDeletedSermons()),
      stock(api.getAnalysisSermons(), api.getDeletedAnalysisSermons()),
      stock(mobileResearchRecordStore.getRecords(), mobileResearchRecordStore.getDeletedRecords()),
      stock(mobileIllustrationStore.getIllustrationRecords(), mobileIllustrationStore.getIllustrationRecords(true)),
      stock(api.getGeneratedImages(), api.getGeneratedImageTrash()),
      allIdeaItems(),
      libraryBooks(),
      installedModules(),
      slideDecks(),
      pdfOriginalsSize(),
    ]);
  const texts = pickTexts(storageReportTexts);
  const databases = files.map(({ id, bytes }) =>
    entry({ id, name: texts[id], kind: 'core', format: 'sqlite', path: `sqlite/${id}.db`, totalBytes: bytes }),
  );
  for (const id of ['records', 'illustrations', 'images'] as const) {
    const totalBytes = await recordStoreBytes(RECORD_STORES[id]);
    const path = `IndexedDB/${RECORD_STORES[id]}`;
    databases.push(
      entry({ id, name: texts[id], kind: 'core', format: 'indexeddb', path, totalBytes, isEstimate: true }),
    );
  }
  const estimate = { kind: 'core', format: 'indexeddb', isEstimate: true } as const;
  databases.push(
    entry({ ...estimate, id: 'decks', name: texts.decks, path: 'IndexedDB/halvenmoor-decks', totalBytes: decks.bytes }),
    entry({
      ...estimate,
      id: 'pdf-originals',
      name: texts.pdfOriginals,
      path: 'IndexedDB/halvenmoor-pdf-originals',
      totalBytes: originals.bytes,
    }),
  );
  for (const { code, name, bytes } of modules)
    databases.push(
      entry({
        id: `module:${code}`,
        name,
        kind: 'module',
        format: 'sqlite',
        path: `modules/${code}`,
        totalBytes: bytes,
      }),
    );

  const kind = (id: string, type: string, dbName: string) => ({ id, group: id, type, dbName });
  const categories: StorageInventoryCategory[] = [
    { ...kind('sermon', 'sermon', 'sermons.db'), ...counted(sermons) },
    { ...kind('sermon_analysis', 'analysed_sermon', 'sermons.db'), ...counted(analysed) },
    ...RESEARCH_TYPES.map((type) => ({
      ...kind(`research:${type}`, type, RECORD_STORES.records),
      group: researchGroup(type),
      active: research.live.filter((record) => record.type === type).length,
      trash: research.trashed.filter((record) => record.type === type).length,
    })),
    {
      ...kind('idea', 'idea', 'idea-bank.db'),
      active: ideas.filter(({ deletedAt }) => !deletedAt).length,
      trash: ideas.filter(({ deletedAt }) => deletedAt).length,
    },
    { ...kind('book', 'library', 'book.db'), ...books },
    {
      ...kind('book:originals', 'pdf_original', 'halvenmoor-pdf-originals'),
      group: 'book',
      active: originals.count,
      trash: 0,
    },
    { ...kind('deck', 'deck', 'halvenmoor-decks'), active: decks.count, trash: 0 },
    { ...kind('illustration', 'search', RECORD_STORES.illustrations), ...counted(illustrations) },
    { ...kind('generated_image', 'archive', RECORD_STORES.images), ...counted(images) },
    ...modules.map(({ code, name, category, verses, entries, isTrashed }) => ({
      ...kind(`module:${code}`, name, `modules/${code}`),
      group: 'module',
      active: isTrashed ? 0 : 1,
      trash: isTrashed ? 1 : 0,
      moduleCode: code,
      moduleCategory: category,
      verseCount: verses || undefined,
      entryCount: entries || undefined,
    })),
  ];
  const summary = {
    dbCount: databases.length,
    existingDbCount: databases.length,
    totalBytes: sum(databases.map(({ totalBytes }) => totalBytes)),
    activeRecords: sum(categories.map(({ active }) => active)),
    trashRecords: sum(categories.map(({ trash }) => trash)),
  };
  const generatedAt = new Date().toISOString();
  return { data: { rootPath: 'sqlite', rootPathLabel: texts.root, generatedAt, summary, databases, categories } };
}

export type StorageInventory = Awaited<ReturnType<typeof getStorageInventory>>['data'];
