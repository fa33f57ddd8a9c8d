const SLICE = 0x8000;

/** Newer engines do it themselves, twenty times as fast. */
const native: { toBase64?(): string } = Uint8Array.prototype as object;
const nativeReader: { fromBase64?(text: string): Uint8Array<ArrayBuffer> } = Uint8Array as object;

/** In slices, since a call takes only so many arguments. Spreading them would take three times as long. */
export function base64FromBytes(bytes: Uint8Array): string {
  if (native.toBase64) return native.toBase64.call(bytes);
  let text = '';
  for (let at = 0; at < bytes.length; at += SLICE)
    text += Reflect.apply(String.fromCharCode, null, bytes.subarray(at, at + SLICE));
  return btoa(text);
}

export function bytesFromBase64(base64: string): Uint8Array<ArrayBuffer> {
  if (nativeReader.fromBase64) return nativeReader.fromBase64(base64);
  const text = atob(base64);
  const bytes = new Uint8Array(text.length);
  for (let i = 0; i < text.length; i++) bytes[i] = text.charCodeAt(i);
  return bytes;
}

/** A multiple of three, so that the texts of the slices join into one. */
const BLOB_SLICE = 3 * 0x40000;

/** Slice by slice, since a large file in one go would hold up the page. */
export async function base64FromBlob(blob: Blob): Promise<string> {
  const texts: string[] = [];
  for (let at = 0; at < blob.size; at += BLOB_SLICE)
    texts.push(base64FromBytes(new Uint8Array(await blob.slice(at, at + BLOB_SLICE).arrayBuffer())));
  return texts.join('');
}
