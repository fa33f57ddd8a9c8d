import { mobileStoreResult, newestFirst, newLocalRecordId, recordList } from '../../storage';

/** A picture that the user had made, with whatever its screen keeps about it. */
export interface GeneratedImageRecord {
  id: string;
  prompt?: string;
  /** A data URL, or the bare base64 of a PNG. */
  imageBase64: string;
  file_name: string;
  created_at: string;
  /** Set while the picture is in the trash. */
  deleted_at: string | null;
  [field: string]: unknown;
}

const list = recordList<GeneratedImageRecord>({
  database: 'halvenmoor_mobile_generated_images',
  key: 'images',
  failures: {
    open: ['이미지 저장소를 열 수 없습니다.', 'Could not open the image storage.'],
    read: ['이미지를 읽을 수 없습니다.', 'Could not read the image.'],
    save: ['이미지를 저장할 수 없습니다.', 'Could not save the image.'],
  },
});

/** What was listed or saved, so that screens can show it without a wait. */
const urls = new Map<string, string>();

function remember({ id, imageBase64 }: GeneratedImageRecord): string {
  const url = imageBase64.startsWith('data:image/') ? imageBase64 : `data:image/png;base64,${imageBase64}`;
  urls.set(id, url);
  return url;
}

/** Lists carry no pixels; these are fetched by id. */
function withoutPixels(record: GeneratedImageRecord) {
  remember(record);
  const { imageBase64, ...rest } = record;
  return rest;
}

export async function getGeneratedImages() {
  const images = (await list.read()).filter((image) => !image.deleted_at);
  return mobileStoreResult(images.sort(newestFirst('created_at')).map(withoutPixels));
}

export const getGeneratedImageTrash = async () =>
  mobileStoreResult((await list.read()).filter((image) => image.deleted_at).map(withoutPixels));

export async function saveGeneratedImage(fields: Partial<GeneratedImageRecord> & { imageBase64: string }) {
  const now = new Date();
  const image: GeneratedImageRecord = {
    ...fields,
    id: newLocalRecordId('image'),
    file_name: `generated-${now.getTime()}.png`,
    created_at: now.toISOString(),
    deleted_at: null,
  };
  await list.change((images) => images.push(image));
  remember(image);
  return mobileStoreResult({ success: true, id: image.id });
}

export async function deleteGeneratedImage(id: string) {
  const success = await list.change((images) => {
    const image = images.find((each) => each.id === id && !each.deleted_at);
    if (image) image.deleted_at = new Date().toISOString();
    return Boolean(image);
  }, Boolean);
  if (success) urls.delete(id);
  return mobileStoreResult({ success });
}

export async function restoreGeneratedImages(ids: readonly string[]) {
  await list.change((images) => {
    for (const image of images) if (ids.includes(image.id)) image.deleted_at = null;
  });
  return mobileStoreResult({ success: true });
}

/** Removes trashed pictures for good: those with the given ids, or all when none are given. */
export async function permanentlyDeleteGeneratedImages(ids: readonly string[] = []) {
  const deleted = await list.change((images) => {
    const kept = images.filter((image) => !image.deleted_at || (ids.length > 0 && !ids.includes(image.id)));
    return images.splice(0, images.length, ...kept).length - kept.length;
  });
  return mobileStoreResult({ success: true, deleted });
}

/** The picture as far as it is known already, for a first look. */
export const generatedImageUrl = (id: string): string => urls.get(id) ?? '';

export async function resolveGeneratedImageUrl(id: string): Promise<string> {
  const known = urls.get(id);
  if (known) return known;
  const image = (await list.read()).find((each) => each.id === id && !each.deleted_at);
  return image ? remember(image) : '';
}
