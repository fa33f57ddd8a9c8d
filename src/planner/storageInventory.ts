import { api } from '../api';
import { storageReportTexts } from '../i18n';
import { parseJsonLoose, pickTexts } from '../platform';
import {
  APP_DB,
  type AppDbName,
  dbQuery,
  mobileIllustrationStore,
  mobileResearchRecordStore,
  type StorageInventoryCategory,
  storageInventoryEntry,
} from '../storage';

const RESEARCH_TYPES = [
  'study',
  'analyze',
  'chat',
  'bible_chat',
  'sermon_chat',
  'analysis_chat',
  'dictionary',
  'dictionary_chat',
];

const researchGroup = (type: string) =>
  type.startsWith('dictionary') ? 'dictionary' : type.endsWith('chat') ? 'chat' : 'research';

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

/** The stores of this device with their estimated sizes, and how many records of each kind they hold. */
export async function getStorageInventory() {
  const [sermons, analysed, research, illustrations, images, ideas] = await Promise.all([
    stock(api.getSermons(), api.getDeletedSermons()),
    stock(api.getAnalysisSermons(), api.getDeletedAnalysisSermons()),
    stock(mobileResearchRecordStore.getRecords(), mobileResearchRecordStore.getDeletedRecords()),
    stock(mobileIllustrationStore.getIllustrationRecords(), mobileIllustrationStore.getIllustrationRecords(true)),
    stock(api.getGeneratedImages(), api.getGeneratedImageTrash()),
    dbQuery(APP_DB.ideaBank, 'SELECT json FROM items'),
  ]);
  const texts = pickTexts(storageReportTexts);
  const inSqlite = (id: AppDbName, value: unknown[]) =>
    storageInventoryEntry({ id, name: texts[id], value, format: 'sqlite', path: `sqlite/${id}.db` });
  const inRecords = (id: 'records' | 'illustrations' | 'images', { live, trashed }: Stock) =>
    storageInventoryEntry({ id, name: texts[id], value: [...live, ...trashed] });
  const databases = [
    inSqlite('sermons', [...sermons.live, ...sermons.trashed]),
    inSqlite(
      'idea-bank',
      ideas.map(({ json }) => parseJsonLoose(json)),
    ),
    inSqlite('library', []),
    inSqlite('catalog', []),
    inRecords('records', research),
    inRecords('illustrations', illustrations),
    inRecords('images', images),
  ];

  const kind = (id: string, type: string, dbName: string) => ({ id, group: id, type, dbName });
  const categories: StorageInventoryCategory[] = [
    { ...kind('sermon', 'sermon_chat', 'sermons.db'), ...counted(sermons) },
    { ...kind('sermon_analysis', 'analyze', 'sermons.db'), ...counted(analysed) },
    ...RESEARCH_TYPES.map((type) => ({
      ...kind(`research:${type}`, type, 'halvenmoor_mobile_records'),
      group: researchGroup(type),
      active: research.live.filter((record) => record.type === type).length,
      trash: research.trashed.filter((record) => record.type === type).length,
    })),
    { ...kind('illustration', 'search', 'halvenmoor_mobile_illustrations'), ...counted(illustrations) },
    { ...kind('generated_image', 'archive', 'halvenmoor_mobile_images'), ...counted(images) },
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
