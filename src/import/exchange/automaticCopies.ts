import { useEffect, useState } from 'react';
import { importExchangeTexts } from '../../i18n';
import {
  BROWSER_SAVE_DIALOG_DIRECTORY,
  getDefaultPortableExportDirectory,
  pickPortableExportDirectory,
  writePortableModuleToDirectory,
} from '../../modules';
import {
  errorMessage,
  fillTextPlaceholders as fill,
  hasErrorCode,
  inBackground,
  isServedByDesktopHost,
  pickTexts,
  storedValue,
  type Words,
  wordsNow,
} from '../../platform';

const texts = () => pickTexts(importExchangeTexts).copies;

function nameOf(folder: string): string {
  const { downloads, dialog, findingFolder } = texts();
  // The program saves in its downloads folder and asks nothing.
  const usualPlace = isServedByDesktopHost() ? downloads : dialog;
  return folder === BROWSER_SAVE_DIALOG_DIRECTORY ? usualPlace : folder || findingFolder;
}

const storedDirectory = storedValue({
  key: 'halvenmoor.kvmodule.export-directory',
  read: (text) => text?.trim() || undefined,
  fallback: '',
});

/** The module file that is written after each conversion, and where it goes. */
export function useAutomaticCopies(onError: (error: Words) => void) {
  const [directory, setDirectory] = useState(() => storedDirectory.get());
  const [fileName, setFileName] = useState('');
  const [status, setStatus] = useState<Words>('');
  useEffect(() => {
    if (directory) return;
    inBackground('default folder of module files', async () => {
      const usual = await getDefaultPortableExportDirectory();
      if (usual) setDirectory((chosen) => chosen || usual);
    });
  }, [directory]);

  async function writeAutomaticPortableCopy(code: string, filename: string, failure: 'failed' | 'failedOf') {
    try {
      if (!directory) throw new Error(texts().needsFolder);
      setStatus(fill(texts().creating, { code }));
      const saved = await writePortableModuleToDirectory(code, directory, {
        filename,
        onProgress: ({ stage, percent }) =>
          setStatus(`${pickTexts(importExchangeTexts).exportStages[stage]} ${Math.round(percent)}% · ${code}`),
      });
      setStatus(() => () => fill(texts().saved, { filename: saved.filename }));
    } catch (error) {
      setStatus('');
      if (!hasErrorCode(error, 'EXPORT_CANCELED'))
        onError(() => `${fill(texts()[failure], { code })}: ${errorMessage(error)}`);
    }
  }

  return {
    folderName: nameOf(directory),
    /** A save dialog asks for the name itself. */
    takesFileName: directory !== BROWSER_SAVE_DIALOG_DIRECTORY,
    fileName,
    setFileName,
    status: wordsNow(status),
    async chooseFolder() {
      const chosen = await pickPortableExportDirectory().catch((error) => onError(errorMessage(error)));
      if (!chosen) return;
      storedDirectory.set(chosen);
      setDirectory(chosen);
      setStatus(() => () => fill(texts().chosen, { folder: nameOf(chosen) }));
    },
    writeOne(code: string) {
      setFileName('');
      return writeAutomaticPortableCopy(code, fileName, 'failed');
    },
    async writeAll(codes: readonly string[]) {
      for (const code of codes) await writeAutomaticPortableCopy(code, '', 'failedOf');
    },
  };
}
