// A list holds references in the place of its pictures. Each picture is stored once, with its reference as its key.
import { createSHA256, type IHasher } from 'hash-wasm';
import { base64FromBlob, bytesFromBase64, isPlainObject, runOnce } from '../../platform';

const SCHEME = 'record-picture://';
/** The list's database and key; how the picture was written; its type; the digest of its bytes. */
const REFERENCE = /record-picture:\/\/([\w.-]+)\/[\w.-]+\/(url|bare)\/([a-z0-9.+-]+)\/([0-9a-f]{64})/g;

/** How the base64 of a picture's file begins. */
const TYPES: Readonly<Record<string, string>> = { iVBORw0KGgo: 'png', '/9j/': 'jpeg', R0lGOD: 'gif', UklGR: 'webp' };
const BEGINNINGS = Object.keys(TYPES).join('|');
/** A data URL anywhere; bare base64 where it is a whole text, also one inside JSON. */
const PICTURE = new RegExp(
  `data:image/([a-z0-9.+-]+);base64,([A-Za-z0-9+/]+=*)|(${BEGINNINGS})(?<=(?:^|")\\3)[A-Za-z0-9+/]{32}[A-Za-z0-9+/]*=*`,
  'g',
);

export const isRecordPicture = (text: string): boolean => text.startsWith(SCHEME);
export const loadPictureHasher = runOnce(() => createSHA256());

export function partsOfReference(reference: string) {
  const [, database = '', form = '', type = '', digest = ''] = new RegExp(REFERENCE).exec(reference) ?? [];
  return { database, form, type, digest };
}

/** What the references of one list begin with. */
export const picturesOfList = (database: string, key: string): string => `${SCHEME}${database}/${key}/`;

/** The value with each of its texts changed; what stays the same is not copied. */
function mapTexts<T>(value: T, change: (text: string) => string): T {
  if (typeof value === 'string') return change(value) as T;
  if (!Array.isArray(value) && !isPlainObject(value)) return value;
  if (ArrayBuffer.isView(value)) return value;
  let copy: Record<string, unknown> | undefined;
  for (const [name, part] of Object.entries(value)) {
    const changed = mapTexts(part, change);
    if (Object.is(changed, part)) continue;
    copy ??= Object.assign(Array.isArray(value) ? [] : {}, value) as Record<string, unknown>;
    copy[name] = changed;
  }
  return (copy as T | undefined) ?? value;
}

const mapReferences = <T>(value: T, change: (reference: string) => string): T =>
  mapTexts(value, (text) => (text.includes(SCHEME) ? text.replace(REFERENCE, change) : text));

export function pictureReferencesOf(value: unknown): Set<string> {
  const found = new Set<string>();
  mapReferences(value, (reference) => {
    found.add(reference);
    return reference;
  });
  return found;
}

/** Other base64 would not come back as it was saved, and stays where it is. */
function isExactBase64(base64: string): boolean {
  const end = base64.slice(-4);
  return base64.length % 4 === 0 && /^[^=]{2}(?:==|[^=].)$/.test(end) && btoa(atob(end)) === end;
}

/** The record with references that begin with `list`, and the pictures that were in it. */
export function takePicturesOut<T>(record: T, list: string, hasher: IHasher) {
  const pictures = new Map<string, Blob>();
  const takeOut = (whole: string, urlType?: string, base64 = whole, beginning = '') => {
    if (!isExactBase64(base64)) return whole;
    const bytes = bytesFromBase64(base64);
    const type = urlType ?? TYPES[beginning];
    const reference = `${list}${urlType ? 'url' : 'bare'}/${type}/${hasher.init().update(bytes).digest('hex')}`;
    pictures.set(reference, new Blob([bytes], { type: `image/${type}` }));
    return reference;
  };
  return { record: mapTexts(record, (text) => text.replace(PICTURE, takeOut)), pictures };
}

/** The picture in the form in which it was saved. */
export async function pictureText(reference: string, picture: Blob): Promise<string> {
  const { form, type } = partsOfReference(reference);
  return (form === 'url' ? `data:image/${type};base64,` : '') + (await base64FromBlob(picture));
}

export const putPicturesIn = <T>(value: T, texts: ReadonlyMap<string, string>): T =>
  mapReferences(value, (reference) => texts.get(reference) ?? reference);
