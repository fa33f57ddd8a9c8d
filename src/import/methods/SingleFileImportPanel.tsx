import { importFormTexts, importScreenTexts } from '../../i18n';
import { hasNativeImportPicker, PORTABLE_MODULE_EXTENSION, pickImportFileNative } from '../../modules';
import { errorMessage, pickLocalFiles, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { fileSource, type ImportSource, listImportFileExtensions, WRITTEN_DOCUMENTS } from '../pipeline';
import type { ImportScreenState } from '../useImportScreen';
import { ConversionReview } from './ConversionReview';

interface SingleFileImportPanelProps {
  screen: ImportScreenState;
  source?: ImportSource;
  onSource(source?: ImportSource): void;
}

const MODULE_IMPORT_ACCEPT = [...listImportFileExtensions(), ...WRITTEN_DOCUMENTS, '.gz', PORTABLE_MODULE_EXTENSION];

const pickFile = async () =>
  hasNativeImportPicker()
    ? (await pickImportFileNative(MODULE_IMPORT_ACCEPT.map((extension) => extension.slice(1))))?.file
    : (await pickLocalFiles(MODULE_IMPORT_ACCEPT.join()))[0];

export function SingleFileImportPanel({ screen, source, onSource }: SingleFileImportPanelProps) {
  const t = useTexts(importScreenTexts);
  const form = useTexts(importFormTexts);
  const take = (next: ImportSource) => {
    screen.tell({});
    onSource(next);
  };
  const choose = () =>
    pickFile().then(
      (file) => file && take(fileSource(file)),
      (error) => screen.tell({ error: errorMessage(error) }),
    );
  return (
    <>
      <div className="hv-import__bar">
        <Button variant={source ? 'secondary' : 'primary'} disabled={screen.busy} onClick={choose}>
          {source ? t.files.chooseAnother : t.files.choose}
        </Button>
        {source && (
          <>
            <Button
              variant="ghost"
              data-tooltip={form.autoHint}
              disabled={screen.busy}
              onClick={() => take({ ...source })}
            >
              {t.files.analyze}
            </Button>
            <span>
              {t.selected} <code>{source.label}</code>
            </span>
          </>
        )}
      </div>
      {source && (
        <ConversionReview
          screen={screen}
          source={source}
          onDone={() => onSource()}
          convertLabel={t.files.convert}
          convertHelp={form.help.importButton}
        />
      )}
    </>
  );
}
