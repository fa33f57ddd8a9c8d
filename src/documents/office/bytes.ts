/** Little-endian numbers; what lies beyond the end counts as zeros, since every offset here comes from the file. */
export const uint16 = (bytes: Uint8Array, at: number): number => (bytes[at] ?? 0) | ((bytes[at + 1] ?? 0) << 8);
export const uint32 = (bytes: Uint8Array, at: number): number => uint16(bytes, at) + uint16(bytes, at + 2) * 0x10000;

/** `mark` has one character for each byte. */
export const hasMark = (bytes: Uint8Array, mark: string, at = 0): boolean =>
  [...mark].every((letter, index) => bytes[at + index] === letter.charCodeAt(0));

export const UTF8_MARK = '\xEF\xBB\xBF';

export function joinBytes(pieces: readonly Uint8Array[]): Uint8Array {
  const joined = new Uint8Array(pieces.reduce((size, piece) => size + piece.length, 0));
  let at = 0;
  for (const piece of pieces) {
    joined.set(piece, at);
    at += piece.length;
  }
  return joined;
}

const decoders = new Map<string, TextDecoder>();

/** An encoding that the platform doesn't know is read as Windows-1252. */
export function decodeBytes(bytes: Uint8Array, encoding: string): string {
  let decoder = decoders.get(encoding);
  if (!decoder) {
    try {
      decoder = new TextDecoder(encoding);
    } catch {
      decoder = new TextDecoder('windows-1252');
    }
    decoders.set(encoding, decoder);
  }
  if (decoder.encoding !== 'windows-1252') return decoder.decode(bytes);
  // In two steps, because Node's shortcut for whole texts takes Windows-1252 for Latin-1.
  return decoder.decode(bytes, { stream: true }) + decoder.decode();
}
