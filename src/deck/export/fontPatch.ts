// A file names its faces only. With their kind beside the name, a computer that lacks one picks a Korean face like it.
import { portableFontFace } from '../model/deckFonts';
import { ownEntry } from '../model/fields';
import { repairPackage } from './packageRepair';
import { type PackageParts, packPackage, rewriteParts, unpackParts, xmlAttributes } from './pptxPackage';

export type FontKinds = Readonly<Record<string, 'gothic' | 'serif'>>;

const FONT_KIND_PANOSE = {
  gothic: { panose: '020B0503020000020004', pitchFamily: 34 },
  serif: { panose: '02030600000101010101', pitchFamily: 18 },
};
const HANGUL_CHARSET = -127;

function describeFaces(xml: string, kinds: FontKinds): string {
  return xml
    .replace(/<a:(latin|ea|cs) typeface="([^"<>&]+)"[^>]*\/>/g, (element, script: string, typeface: string) => {
      const details = ownEntry(FONT_KIND_PANOSE, ownEntry(kinds, typeface) ?? '');
      if (!details) return element.replace('charset="-122"', `charset="${HANGUL_CHARSET}"`);
      return `<a:${script}${xmlAttributes({ typeface, ...details, charset: script === 'ea' ? HANGUL_CHARSET : 0 })}/>`;
    })
    .replace(/\blang="en-US"/g, 'lang="ko-KR"');
}

export function patchFontFaces(parts: PackageParts, fontKinds?: FontKinds): void {
  const kinds: FontKinds = { ...fontKinds, [portableFontFace()]: 'gothic' };
  rewriteParts(parts, /^ppt\/(slides|slideLayouts|slideMasters|notesSlides|notesMasters|theme)\/[^/]+\.xml$/, (xml) =>
    describeFaces(xml, kinds),
  );
}

/** Repairs and completes a file of the writer library. What can't be opened comes back as it is. */
export async function patchWrittenFile(
  file: Blob | Uint8Array,
  fontKinds: FontKinds | undefined,
  mimeType: string,
): Promise<Blob | Uint8Array> {
  try {
    const parts = unpackParts(file instanceof Blob ? new Uint8Array(await file.arrayBuffer()) : file);
    repairPackage(parts);
    patchFontFaces(parts, fontKinds);
    return file instanceof Blob ? new Blob([packPackage(parts)], { type: file.type || mimeType }) : packPackage(parts);
  } catch (error) {
    console.warn('[pptStudio] The fonts of the file were not completed.', error);
    return file;
  }
}
