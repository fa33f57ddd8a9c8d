import { sha256 } from 'hash-wasm';
import type { DBSchema } from 'idb';
import { CodedError, mendFromWorkCopy, pickLocaleText, type RecordDb, recordDb } from '../../platform';
import { partsOfReference, pictureReferencesOf, pictureText, putPicturesIn } from './listPictures';

export interface ListSchema extends DBSchema {
  data: { key: string; value: unknown };
}

const databases = new Map<string, RecordDb<ListSchema>>();

/** The record database of a list and its pictures. */
export function listDatabase(name: string): RecordDb<ListSchema> {
  const connect =
    databases.get(name) ??
    recordDb<ListSchema>({
      name,
      holds: 'work',
      version: 1,
      upgrade: (db) => {
        if (!db.objectStoreNames.contains('data')) db.createObjectStore('data');
      },
    });
  databases.set(name, connect);
  return connect;
}

/** The picture's file, of which nothing is read yet: good for an object URL. Null when it is gone. */
export async function findRecordPicture(reference: string): Promise<Blob | null> {
  const { database } = partsOfReference(reference);
  const picture = database && (await (await listDatabase(database)()).get('data', reference));
  return picture instanceof Blob ? picture : null;
}

/** What the pictures of a list take as files; none is read for it. */
export async function recordPictureBytes(value: unknown): Promise<number> {
  let bytes = 0;
  for (const reference of pictureReferencesOf(value)) bytes += (await findRecordPicture(reference))?.size ?? 0;
  return bytes;
}

async function readIfSound(reference: string): Promise<Blob | null> {
  const picture = await findRecordPicture(reference);
  const bytes = await picture?.arrayBuffer().catch(() => null);
  const isSound = bytes && (await sha256(new Uint8Array(bytes))) === partsOfReference(reference).digest;
  return isSound ? new Blob([bytes], { type: picture?.type }) : null;
}

async function readSoundPicture(reference: string): Promise<Blob | null> {
  const picture = await readIfSound(reference);
  if (picture || !(await findRecordPicture(reference))) return picture;
  return (await mendFromWorkCopy(partsOfReference(reference).database, 'data', reference))
    ? readIfSound(reference)
    : null;
}

/** The picture that a list refers to. */
export async function readRecordPicture(reference: string): Promise<Blob> {
  const picture = await readSoundPicture(reference);
  if (picture) return picture;
  throw new CodedError('IMAGE_UNREADABLE', pickLocaleText('이미지를 읽지 못했습니다.', 'Could not read the image.'));
}

/** The pictures as they were saved, by reference. One that is gone is left out: it must not keep the text from the user. */
export async function readPictureTexts(references: Iterable<string>): Promise<Map<string, string>> {
  const texts = new Map<string, string>();
  for (const reference of references) {
    const picture = await readSoundPicture(reference);
    if (picture) texts.set(reference, await pictureText(reference, picture));
  }
  return texts;
}

/** A record, a list or a text with its pictures in the place of their references. */
export const withRecordPictures = async <T>(value: T): Promise<T> =>
  putPicturesIn(value, await readPictureTexts(pictureReferencesOf(value)));
