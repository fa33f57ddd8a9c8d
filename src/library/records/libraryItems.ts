/*
 * Loads the records and generated pictures of the library or the trash and merges them into one
 * list. Pictures come singly and are gathered by prompt into groups shaped like records, so that a
 * list can treat both alike and ask `isImageGroup` where they differ. A group carries the ids of
 * its pictures, because actions on it are carried out on those.
 */
import { api } from '../../api';
import { libraryTexts } from '../../i18n';
import { listOf, normalizeLookupKey, pickTexts, textOf, trimmedTextOf } from '../../platform';
import { newestFirst, type ResearchRecord } from '../../storage';

export type LibraryScope = 'active' | 'trash';

/** The pictures of one prompt, shaped like a record. Its `visual_image` is the newest. */
export interface GeneratedImageGroup extends ResearchRecord {
  type: 'generated_image';
  visual_images: string[];
  generated_image_ids: string[];
}

export type LibraryItem = ResearchRecord | GeneratedImageGroup;

/**
 * The type alone doesn't make a group: the ids that the actions need must be there too.
 */
export const isImageGroup = (item: LibraryItem): item is GeneratedImageGroup =>
  item.type === 'generated_image' && Array.isArray(item.generated_image_ids);

function groupImages(images: readonly Readonly<Record<string, unknown>>[]): GeneratedImageGroup[] {
  const groups = new Map<string, GeneratedImageGroup>();
  for (const image of images) {
    const [id, prompt] = [textOf(image.id), trimmedTextOf(image.prompt)];
    // A picture without a prompt gets a key from its own id; otherwise all of them would fall into
    // one group.
    const key = normalizeLookupKey(prompt) || `generated-image:${id}`;
    const title = prompt || pickTexts(libraryTexts).image.untitled;
    const own = { visual_image: api.generatedImageUrl(id), created_at: textOf(image.created_at) };
    // The first picture met for a prompt gives the group its id and title.
    const group =
      groups.get(key) ??
      ({
        id: `generated-image-group:${id}`,
        type: 'generated_image',
        query: title,
        content: title,
        ...own,
        created_at: own.created_at || new Date().toISOString(),
        updated_at: '',
        deleted_at: textOf(image.deleted_at) || null,
        visual_images: [],
        generated_image_ids: [],
      } satisfies GeneratedImageGroup);
    // Moves the group's picture and date to the newer one. Dates are compared as text, so an empty
    // one never wins, and on a tie the earlier met stays.
    if (own.created_at > group.created_at) Object.assign(group, own);
    groups.set(key, {
      ...group,
      visual_images: [...group.visual_images, own.visual_image],
      generated_image_ids: [...group.generated_image_ids, id],
    });
  }
  return [...groups.values()];
}

/** The records and pictures of the library or its trash, the newest first; with `types`, only those. */
export async function loadLibraryItems(scope: LibraryScope, types?: readonly string[]): Promise<LibraryItem[]> {
  const isWanted = (type: string) => !types || types.includes(type);
  // If either request fails, the whole load fails. Pictures aren't requested at all when their
  // type isn't wanted.
  const [records, images] = await Promise.all([
    scope === 'trash' ? api.getLibraryRecordTrash() : api.getRecords(),
    isWanted('generated_image')
      ? scope === 'trash'
        ? api.getGeneratedImageTrash()
        : api.getGeneratedImages()
      : { data: [] },
  ]);
  const listed = listOf(records.data).length ? records.data.filter(({ type }) => isWanted(type)) : [];
  return [...listed, ...groupImages(listOf(images.data).length ? images.data : [])].sort(newestFirst('created_at'));
}
