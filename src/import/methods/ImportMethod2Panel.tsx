import { importScreenTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Switch } from '../../platform/ui';
import { DirectoryImportPanel } from '../folder/DirectoryImportPanel';
import { ImportBasicsForm } from '../ImportBasicsForm';
import type { ImportSource } from '../pipeline';
import type { ImportScreenState } from '../useImportScreen';
import { SingleFileImportPanel } from './SingleFileImportPanel';

export type Method2Choice = { mode: 'single'; source?: ImportSource } | { mode: 'folder'; files?: File[] };

interface ImportMethod2PanelProps {
  screen: ImportScreenState;
  choice: Method2Choice;
  onChoice(choice: Method2Choice): void;
}

export function ImportMethod2Panel({ screen, choice, onChoice }: ImportMethod2PanelProps) {
  const t = useTexts(importScreenTexts).files;
  const options = (['single', 'folder'] as const).map((value) => ({ value, label: t[value], disabled: screen.busy }));
  return (
    <>
      {/* A phone can't pick a folder, but a narrow window can be dropped one. */}
      {(!screen.isMobile || choice.mode === 'folder') && (
        <div className="hv-import__bar">
          <Switch
            label={t.title}
            value={choice.mode}
            options={options}
            onChange={(mode) => mode === choice.mode || onChoice({ mode })}
          />
        </div>
      )}
      <ImportBasicsForm screen={screen} />
      {choice.mode === 'single' ? (
        <SingleFileImportPanel
          screen={screen}
          source={choice.source}
          onSource={(source) => onChoice({ mode: 'single', source })}
        />
      ) : (
        <DirectoryImportPanel
          screen={screen}
          files={choice.files}
          onFiles={(files) => onChoice({ mode: 'folder', files })}
        />
      )}
    </>
  );
}
