/*
 * Saves edited verses as a file, with a button for each export format. Scope and checkbox decide
 * which rows `collectEditExport` gathers; `writeEditExport` makes a blob and a file name of them
 * for the download. The outcome goes to the parent through `onMessage`.
 */
import { useState } from 'react';
import { bibleSpacingTexts } from '../../../i18n';
import { downloadBlob, fillTextPlaceholders, useTexts } from '../../../platform';
import { Button, ChoiceSelect } from '../../../platform/ui';
import { collectEditExport, EXPORT_FORMATS, writeEditExport } from '../editExport';

interface ExportEditsProps {
  versionCode: string;
  titleOf(versionCode: string): string;
  onMessage(message: string): void;
}

/** Saves the edited verses as a file. */
export function ExportEdits({ versionCode, titleOf, onMessage }: ExportEditsProps) {
  const texts = useTexts(bibleSpacingTexts).export;
  const [scope, setScope] = useState('current');
  const [includeSpacing, setIncludeSpacing] = useState(false);

  async function save(format: (typeof EXPORT_FORMATS)[number]) {
    // Takes away the last outcome, so it can't be read as the answer to this click while the rows
    // are collected.
    onMessage('');
    try {
      const rows = await collectEditExport({
        versionCode: scope === 'current' ? versionCode : undefined,
        includeSpacing,
        titleOf,
      });
      // Without rows no file is made; the user is told so instead of getting an empty one.
      if (!rows.length) return onMessage(texts.none);
      const { blob, fileName } = writeEditExport(rows, format);
      downloadBlob(blob, fileName);
      // The number counts the exported rows, which depends on the scope and on whether spacing
      // edits are included.
      onMessage(fillTextPlaceholders(texts.done, { n: rows.length, ext: format.toUpperCase() }));
    } catch (error) {
      console.warn('[bible edits] export failed', error);
      onMessage(texts.failed);
    }
  }

  return (
    <div className="hv-spacing__group">
      <div className="hv-spacing__row">
        <ChoiceSelect
          label={texts.scope}
          value={scope}
          onChange={setScope}
          options={[
            { value: 'current', label: texts.current },
            { value: 'all', label: texts.all },
          ]}
        />
        {EXPORT_FORMATS.map((format) => (
          <Button key={format} variant="secondary" size="sm" onClick={() => save(format)}>
            {format.toUpperCase()}
          </Button>
        ))}
      </div>
      <label className="hvi-check">
        <input type="checkbox" checked={includeSpacing} onChange={() => setIncludeSpacing(!includeSpacing)} />
        {texts.includeSpacing}
      </label>
      <p className="hvi-hint">{texts.note}</p>
    </div>
  );
}
