// Each picture travels as a sealed ZIP with one entry.
import { randomUuid } from '../../api';
import { pictureArchiveTexts } from '../../i18n';
import type { BackupEntry } from '../../places';
import { type Cancelable, pickTexts } from '../../platform';
import { inArchiveWorker } from '../archive/archiveWorker';
import { readTypedKey } from '../keys/keyForm';
import { freshDriveSession } from '../places/connectPlace';
import { driveFiles } from '../places/driveBackups';
import { webDavFiles } from '../places/webDavBackups';
import { type DestinationKind, useDictionaryImageDestinations } from './destinations';

const MOST_BYTES = 28 * 1024 * 1024;
const TYPES = { jpg: 'image/jpeg', png: 'image/png', webp: 'image/webp', gif: 'image/gif' };

const failure = (why: keyof ReturnType<typeof pictureArchiveTexts>['errors']) =>
  new Error(pickTexts(pictureArchiveTexts).errors[why]);

function filesOf(kind: DestinationKind) {
  const destination = useDictionaryImageDestinations.getState().all.find((it) => it.kind === kind);
  if (!destination) throw failure('reconnect');
  if (destination.kind === 'webdav') return webDavFiles(destination.connection, 'picture');
  return driveFiles(async () => (await freshDriveSession()) ?? destination.connection, 'picture');
}

interface Saving extends Cancelable {
  readImage(reference: string): Promise<Blob>;
  recoveryKey: string;
  onProgress?(saved: number): void;
}

let isSaving = false;

/** Gives how many were saved. After a failure those before it stay. */
export async function saveDictionaryImagesToCloud(
  kind: DestinationKind,
  references: readonly string[],
  { readImage, recoveryKey, onProgress, signal }: Saving,
): Promise<number> {
  const [files, key] = [filesOf(kind), readTypedKey(recoveryKey)];
  if (!key || !references.length) throw failure('needsKey');
  if (isSaving) throw failure('busy');
  isSaving = true;
  let saved = 0;
  try {
    for (const reference of new Set(references)) {
      const image = await readImage(reference);
      const extension = Object.entries(TYPES).find(([, type]) => type === image.type)?.[0];
      if (!extension || !image.size || image.size > MOST_BYTES) throw failure('formatOrSize');
      const name = `image-${randomUuid()}.${extension}`;
      await files.put(
        `${name}.hvimg`,
        await inArchiveWorker('seal', { files: new Map([[name, image]]), key }, { signal }),
        { signal },
      );
      saved++;
      onProgress?.(saved);
    }
    return saved;
  } finally {
    isSaving = false;
  }
}

export const listDictionaryCloudArchives = async (
  kind: DestinationKind,
  options?: Cancelable,
): Promise<BackupEntry[]> => filesOf(kind).list(options);

export async function downloadDictionaryCloudImage(
  kind: DestinationKind,
  item: BackupEntry,
  { recoveryKey, signal }: Cancelable & { recoveryKey: string },
): Promise<File> {
  const [files, key] = [filesOf(kind), readTypedKey(recoveryKey)];
  if (!key) throw failure('needsKey');
  if (!(await files.list({ signal })).some(({ id, name }) => id === item.id && name === item.name))
    throw failure('notFound');
  const entries = await inArchiveWorker('open', { file: await files.get(item, { signal }), key }, { signal });
  const name = item.name.replace(/\.hvimg$/, '');
  const image = entries.get(name);
  if (!image || entries.size > 1) throw failure('format');
  return new File([image], name, { type: TYPES[name.split('.')[1] as keyof typeof TYPES] });
}
