// The exporter and its libraries load when one of these is called.
import { type SaveResult, saveFile } from '../../platform';
import type { FontKinds } from './fontPatch';
import type { DeckBuildOptions } from './writeDeck';

export type { DeckBuildOptions, FontKinds };

export const PPTX_MIME = 'application/vnd.openxmlformats-officedocument.presentationml.presentation';

export interface DeckExportOptions extends DeckBuildOptions {
  fileName: string;
}

export async function buildDeckPptx(options: DeckBuildOptions): Promise<Blob> {
  const { writeDeck } = await import('./writeDeck');
  return new Blob([await writeDeck(options)], { type: PPTX_MIME });
}

/** `save` tells a cancelled dialog from a saved file; `warnings` are sentences on what the file lacks. */
export async function exportDeckPptx({
  fileName,
  ...options
}: DeckExportOptions): Promise<{ save: SaveResult; warnings: string[] }> {
  const warnings = new Set<string>();
  const onWarning = (text: string) => {
    warnings.add(text);
    options.onWarning?.(text);
  };
  const file = await buildDeckPptx({ ...options, onWarning });
  return { save: await saveFile(file, fileName), warnings: [...warnings] };
}

/** For a file that the writer library made elsewhere: repairs it and describes its faces. */
export async function patchPptxFontFaces<File extends Blob | Uint8Array>(
  file: File,
  fontKinds?: FontKinds,
): Promise<File> {
  const { patchWrittenFile } = await import('./fontPatch');
  return (await patchWrittenFile(file, fontKinds, PPTX_MIME)) as File;
}
