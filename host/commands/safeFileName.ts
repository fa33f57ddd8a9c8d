import { extname } from 'node:path';

const RESERVED_ON_WINDOWS = /^(con|prn|aux|nul|com\d|lpt\d)(\.|$)/i;
/** File systems allow 255 bytes, and a Korean letter has three; the rest is for " (2)" and the like. */
const MAX_BYTES = 200;

/** A name that every system takes and that can't lead out of its folder. */
export function safeFileName(name: string): string {
  const lastPart = name.normalize('NFC').split(/[\\/]/).at(-1) ?? '';
  const clean = lastPart
    // biome-ignore lint/suspicious/noControlCharactersInRegex: these are what must go
    .replace(/[\u0000-\u001f\u007f-\u009f]/g, '')
    .replace(/[<>:"|?*]/g, '_')
    .replace(/^[.\s]+|[.\s]+$/g, '');
  const usable = clean && !RESERVED_ON_WINDOWS.test(clean) ? clean : `_${clean}`;
  const extension = extname(usable).slice(0, 20);
  const letters = [...usable.slice(0, usable.length - extension.length)];
  while (Buffer.byteLength(letters.join('') + extension) > MAX_BYTES) letters.pop();
  return letters.join('') + extension;
}
