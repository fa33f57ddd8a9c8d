import { isPlainObject, listOf, onAppEvent, parseJsonLoose, taskQueue } from '../../../platform';
import { APP_DB, ideaTables } from '../../../storage';
import { type IdeaItem, type IdeaMedium, mediaOf, normalizeIdeaItem, titleToStore } from './ideaItem';
import { blobKeysOf, deletePhoneFiles, loadIdeaMedia, saveIdeaMediaFile } from './ideaMedia';
import { type IdeaListQuery, koreanOrder, queryIdeaItems, statsOf } from './ideaQueries';

let remembered: Promise<IdeaItem[]> | undefined;
const listeners = new Set<() => void>();

function bankChanged(): void {
  remembered = undefined;
  for (const listener of listeners) listener();
}
onAppEvent('halvenmoor-local-data-changed', ({ name }) => name === APP_DB.ideaBank && bankChanged());
onAppEvent('halvenmoor-databases-reset', bankChanged);

export function onIdeaBankChanged(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Every readable note, those in the trash too. They are read once for each change of the bank. */
export function allIdeaItems(): Promise<readonly IdeaItem[]> {
  remembered ??= ideaTables.readItems().then(
    (rows) => rows.map(parseJsonLoose).filter(isPlainObject).map(normalizeIdeaItem),
    (error) => {
      remembered = undefined;
      throw error;
    },
  );
  return remembered;
}

export const listIdeaItems = async (query: IdeaListQuery = {}) => queryIdeaItems(await allIdeaItems(), query);
export const getIdeaItem = async (id: string) => (await allIdeaItems()).find((item) => item.id === id) ?? null;
export const ideaBankStats = async () => statsOf(await allIdeaItems());
export const listIdeaTags = async (): Promise<string[]> =>
  listOf(parseJsonLoose(await ideaTables.readTags())).map(String);

const inTurn = taskQueue();

interface Change {
  put?: readonly IdeaItem[];
  remove?: readonly IdeaItem[];
  /** Of no stored note, like a picture that was taken out again before its note was saved. */
  dropped?: readonly IdeaMedium[];
  tags?: readonly string[];
}

/** One write, planned from the notes as they are when its turn has come. What no note names afterwards goes with it. */
const changeBank = (plan: (items: readonly IdeaItem[]) => Change | Promise<Change>) =>
  inTurn(async () => {
    const items = await allIdeaItems();
    const { put = [], remove = [], dropped = [], tags } = await plan(items);
    if (!put.length && !remove.length && !dropped.length) return;
    const changed = new Set([...put, ...remove].map(({ id }) => id));
    const [replaced, others] = [items.filter(({ id }) => changed.has(id)), items.filter(({ id }) => !changed.has(id))];
    const keysOf = (notes: readonly IdeaItem[]) => notes.flatMap(mediaOf).flatMap(blobKeysOf);
    const named = new Set(keysOf([...others, ...put]));
    const gone = [...new Set([...dropped.flatMap(blobKeysOf), ...keysOf(replaced)])].filter((key) => !named.has(key));
    await ideaTables.change({ put, remove: remove.map(({ id }) => id), removeBlobs: gone, tags });
    bankChanged();
    await deletePhoneFiles(gone);
  });

const cleanTags = (tags: readonly string[]) => [...new Set(tags.map((tag) => tag.trim()).filter(Boolean))];

export async function saveIdeaItems(
  items: readonly IdeaItem[],
  dropped: readonly IdeaMedium[] = [],
): Promise<IdeaItem[]> {
  const updatedAt = new Date().toISOString();
  const put = items.map((item) =>
    normalizeIdeaItem({ ...item, updatedAt, title: titleToStore(item), tags: cleanTags(item.tags) }),
  );
  await changeBank(async () => ({
    put,
    dropped,
    tags: cleanTags([...(await listIdeaTags()), ...put.flatMap(({ tags }) => tags)]).sort(koreanOrder),
  }));
  return put;
}

export const saveIdeaItem = async (item: IdeaItem, dropped?: readonly IdeaMedium[]): Promise<IdeaItem> =>
  (await saveIdeaItems([item], dropped))[0] ?? item;

export const deleteIdeaMedia = (dropped: readonly IdeaMedium[]) => changeBank(() => ({ dropped }));

const setDeletedAt = (ids: readonly string[], deletedAt: string) =>
  changeBank((items) => ({
    put: items
      .filter((item) => ids.includes(item.id) && !item.deletedAt !== !deletedAt)
      .map((item) => ({ ...item, deletedAt })),
  }));

export const trashIdeaItems = (ids: readonly string[]) => setDeletedAt(ids, new Date().toISOString());
export const restoreIdeaItems = (ids: readonly string[]) => setDeletedAt(ids, '');

/** For good, with their media. */
export const deleteIdeaItems = (ids: readonly string[]) =>
  changeBank((items) => ({ remove: items.filter(({ id }) => ids.includes(id)) }));
export const emptyIdeaTrash = () => changeBank((items) => ({ remove: items.filter((item) => item.deletedAt) }));

/** Gives the pictures and voice memos of older releases a path. */
export const migrateIdeaBankMedia = () =>
  changeBank(async (items) => {
    const dropped: IdeaMedium[] = [];
    async function moved<Medium extends IdeaMedium>(medium: Medium, folder: 'images' | 'audio', type: string) {
      const blob = !medium.filePath && (await loadIdeaMedia(medium, type));
      if (!blob) return medium;
      dropped.push(medium);
      return { ...medium, filePath: await saveIdeaMediaFile(folder, blob, { isMove: true }), blobId: '' };
    }
    const put: IdeaItem[] = [];
    for (const item of items.filter((each) => !each.deletedAt && mediaOf(each).some(({ blobId }) => blobId))) {
      const before = dropped.length;
      const images = await Promise.all(item.images.map((image) => moved(image, 'images', image.mime)));
      const audios = await Promise.all(item.audios.map((audio) => moved(audio, 'audio', 'audio/webm')));
      if (dropped.length > before) put.push({ ...item, images, audios, updatedAt: new Date().toISOString() });
    }
    return { put, dropped };
  });
