import { expect, test } from 'vitest';
import { isTurnedPhoto } from './imageSize';

/** The start of a JPEG whose camera noted how it was held. */
const photo = (orientation: number) =>
  new Uint8Array([
    ...[0xff, 0xd8, 0xff, 0xe1, 0, 34, ...new TextEncoder().encode('Exif\0\0MM\0*')],
    ...[0, 0, 0, 8, 0, 1, 0x01, 0x12, 0, 3, 0, 0, 0, 1, 0, orientation, 0, 0, 0, 0, 0, 0],
  ]);

test.each([
  [photo(1), false],
  [photo(6), true],
  [photo(6).slice(0, 20), false],
  [new Uint8Array(), false],
])('tells a photo that is to be turned', (bytes, turned) => expect(isTurnedPhoto(bytes)).toBe(turned));
