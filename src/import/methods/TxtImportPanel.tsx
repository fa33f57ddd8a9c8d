import { importFormTexts, importScreenTexts } from '../../i18n';
import { fillTextPlaceholders as fill, useTexts } from '../../platform';
import { rootLabelOf } from '../../platform/picker';
import { ImportTilePicker } from '../../platform/picker/ui';
import { ImportBasicsForm } from '../ImportBasicsForm';
import type { ImportSource } from '../pipeline';
import type { ImportScreenState } from '../useImportScreen';
import { ConversionReview } from './ConversionReview';

interface TxtImportPanelProps {
  screen: ImportScreenState;
  source: ImportSource | null;
  onFiles(files: File[]): void;
  onDone(): void;
}

export function TxtImportPanel({ screen, source, onFiles, onDone }: TxtImportPanelProps) {
  const t = useTexts(importScreenTexts);
  const { help } = useTexts(importFormTexts);
  const labels = screen.basics.shown.category === 'bible' ? t.bibleTexts : t.entryTexts;
  function txtSelectionLabel({ files, label }: ImportSource) {
    const [folder, count] = [rootLabelOf(files.map(({ file }) => file)), files.length];
    if (folder) return fill(t.textsInFolder, { folder, count });
    return count === 1 ? label : fill(t.looseTexts, { count });
  }
  return (
    <>
      <ImportBasicsForm screen={screen} />
      <ImportTilePicker
        accept={['.txt', 'text/plain']}
        acceptLabel="TXT"
        confirmBeforeImport={false}
        compact
        disabled={screen.busy}
        onImport={onFiles}
      />
      {source && (
        <>
          <p>
            {t.selected} {txtSelectionLabel(source)}
          </p>
          <ConversionReview
            screen={screen}
            source={source}
            onDone={onDone}
            convertLabel={labels.convert}
            convertHelp={help.importTxtDirectoryButton}
          />
        </>
      )}
    </>
  );
}
