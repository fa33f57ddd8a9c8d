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
  storedValue,
  useTexts,
} from '../../platform';

const storedDirectory = storedValue({
  key: 'halvenmoor.kvmodule.export-directory',
  read: (text) => text?.trim() || undefined,
  fallback: '',
});

/** The module file that is written after each conversion, and where it goes. */
export function useAutomaticCopies(onError: (error: string) => void) {
  const { copies: t, exportStages } = useTexts(importExchangeTexts);
  const [directory, setDirectory] = useState(() => storedDirectory.get());
  const [fileName, setFileName] = useState('');
  const [status, setStatus] = useState('');
  // The program saves in its downloads folder and asks nothing.
  const usualPlace = isServedByDesktopHost() ? t.downloads : t.dialog;
  const nameOf = (folder: string) =>
    folder === BROWSER_SAVE_DIALOG_DIRECTORY ? usualPlace : folder || t.findingFolder;
  useEffect(() => {
    if (directory) return;
    inBackground('default folder of module files', async () => {
      const usual = await getDefaultPortableExportDirectory();
      if (usual) setDirectory((chosen) => chosen || usual);
    });
  }, [directory]);

  async function writeAutomaticPortableCopy(code: string, filename: string, failure: string) {
    try {
      if (!directory) throw new Error(t.needsFolder);
      setStatus(fill(t.creating, { code }));
      const saved = await writePortableModuleToDirectory(code, directory, {
        filename,
        onProgress: ({ stage, percent }) => setStatus(`${exportStages[stage]} ${Math.round(percent)}% · ${code}`),
      });
      setStatus(fill(t.saved, { filename: saved.filename }));
    } catch (error) {
      setStatus('');
      if (!hasErrorCode(error, 'EXPORT_CANCELED')) onError(`${fill(failure, { code })}: ${errorMessage(error)}`);
    }
  }

  return {
    folderName: nameOf(directory),
    /** A save dialog asks for the name itself. */
    takesFileName: directory !== BROWSER_SAVE_DIALOG_DIRECTORY,
    fileName,
    setFileName,
    status,
    async chooseFolder() {
      const chosen = await pickPortableExportDirectory().catch((error) => onError(errorMessage(error)));
      if (!chosen) return;
      storedDirectory.set(chosen);
      setDirectory(chosen);
      setStatus(fill(t.chosen, { folder: nameOf(chosen) }));
    },
    writeOne(code: string) {
      setFileName('');
      return writeAutomaticPortableCopy(code, fileName, t.failed);
    },
    async writeAll(codes: readonly string[]) {
      for (const code of codes) await writeAutomaticPortableCopy(code, '', t.failedOf);
    },
  };
}
