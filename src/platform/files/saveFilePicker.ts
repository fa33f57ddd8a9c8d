import { ownErrorWords } from '../codedError';
import { hasErrorName } from './saveOutcome';

/** As much of the browser's file handle as a save needs. */
interface ChosenFile {
  name: string;
  createWritable(): Promise<{ write(data: Blob): Promise<void>; close(): Promise<void>; abort(): Promise<void> }>;
}

type SaveFilePicker = (options: {
  suggestedName: string;
  types: { description: string; accept: Record<string, string[]> }[];
}) => Promise<ChosenFile>;

declare global {
  interface Window {
    showSaveFilePicker?: SaveFilePicker;
  }
}

function findSaveFilePicker(ofAnyWindow: boolean): SaveFilePicker | null {
  const owners = ofAnyWindow ? [() => window, () => window.parent, () => window.top] : [() => window];
  for (const owner of owners) {
    try {
      const found = owner();
      if (typeof found?.showSaveFilePicker === 'function') return found.showSaveFilePicker.bind(found);
    } catch {
      // A window of another site doesn't let us look.
    }
  }
  return null;
}

async function writeFile(file: ChosenFile, blob: Blob): Promise<void> {
  const target = await file.createWritable();
  try {
    await target.write(blob);
    await target.close();
  } catch (error) {
    await target.abort().catch(() => {});
    // Once a place is chosen, the browser gave up and not the user.
    throw hasErrorName(error, 'AbortError') ? new Error(ownErrorWords(error), { cause: error }) : error;
  }
}

interface PickerSave {
  fileName: string;
  description: string;
  mimeType: string;
  extension: string;
  /** Also uses the picker of the windows around this one. */
  ofAnyWindow?: boolean;
}

/** Saves through the page's own picker and gives the chosen name; null when no picker opens and a download should serve. */
export async function saveWithPicker(blob: Blob, save: PickerSave): Promise<string | null> {
  const pick = findSaveFilePicker(save.ofAnyWindow ?? false);
  if (!pick) return null;
  // The picker refuses parameters such as ";charset=utf-8".
  const mimeType = save.mimeType.replace(/;.*/, '').trim();
  const accept = { [mimeType]: save.extension ? [save.extension] : [] };
  let file: ChosenFile;
  try {
    file = await pick({ suggestedName: save.fileName, types: [{ description: save.description, accept }] });
  } catch (error) {
    // Some seconds after the click that asked for it, a page may no longer open a picker.
    if (hasErrorName(error, 'SecurityError', 'NotAllowedError', 'TypeError')) return null;
    throw error;
  }
  await writeFile(file, blob);
  return file.name || save.fileName;
}
