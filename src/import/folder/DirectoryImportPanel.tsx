import { useState } from 'react';
import { importFolderTexts } from '../../i18n';
import { hasEnding, importFormatFromFileName, importProgressLabel } from '../../modules/engine';
import { fillTextPlaceholders as fill, pickTexts, useI18n, useTexts } from '../../platform';
import { rootLabelOf } from '../../platform/picker';
import { ImportTilePicker } from '../../platform/picker/ui';
import { Button } from '../../platform/ui';
import type { ImportScreenState } from '../useImportScreen';
import { DirectoryItemRow } from './DirectoryItemRow';
import { convertDirectoryItems } from './directoryConversion';
import { type DirectoryImportItem, isImportCandidate, scanDirectoryForImport } from './directoryScan';

const texts = () => pickTexts(importFolderTexts);

interface DirectoryImportPanelProps {
  screen: ImportScreenState;
  files?: File[];
  onFiles(files: File[]): void;
}

export function DirectoryImportPanel({ screen, files, onFiles }: DirectoryImportPanelProps) {
  const t = useTexts(importFolderTexts);
  const isKo = useI18n().locale === 'ko';
  const { busy, basics } = screen;
  const [scanned, setScanned] = useState<{ files?: File[]; items: DirectoryImportItem[] }>({ items: [] });
  const [onlyImportable, setOnlyImportable] = useState(false);
  const items = scanned.files === files ? scanned.items : [];
  const selected = items.filter((item) => item.selected);
  const importable = items.filter(({ verdict }) => verdict === 'importable');
  const change = (changeOf: (item: DirectoryImportItem) => Partial<DirectoryImportItem> | false) =>
    setScanned((before) => ({ ...before, items: before.items.map((item) => ({ ...item, ...changeOf(item) })) }));

  const scan = () =>
    screen.run(t.scanning, async ({ signal, show }) => {
      const found = await scanDirectoryForImport(files ?? [], {
        signal,
        onProgress: ({ current, total, label }) =>
          show(`${current}/${total} · ${label}`, 8 + ((current - 1) / total) * 88),
      });
      setScanned({ files, items: found });
      const counts = { units: found.length, importable: found.filter((item) => item.selected).length };
      screen.tell({ message: () => fill(texts().scanned, counts) });
    });

  const convert = () =>
    screen.run(fill(t.convert, { count: selected.length }), async ({ signal, show }) => {
      const { results, codes, ...counts } = await convertDirectoryItems(selected, {
        signal,
        language: basics.typed.language,
        license_name: basics.shown.licenseName.trim(),
        onProgress: ({ current, title, percent, file }) =>
          show(`[${current}/${selected.length}] ${title} · ${importProgressLabel(file, isKo)}`, percent),
      });
      const failed = results.filter(({ result }) => !result.ok);
      const errors = new Map(failed.map(({ item, result }) => [item.unit, result.error ?? '']));
      change(({ unit }) => errors.has(unit) && { verdict: 'maybe', message: errors.get(unit) });
      screen.tell({ message: () => fill(texts().converted, counts), error: failed[0]?.result.error });
      const last = codes.at(-1);
      screen.showImported(last ? { code: last } : undefined);
      if (!screen.isMobile) void screen.copies.writeAll(codes);
    });

  function askToConvert() {
    if (selected.some(({ code, title }) => !code.trim() || !title.trim()))
      screen.tell({ error: () => texts().needsNames });
    else if (selected.some(({ category }) => category === 'bible')) screen.withConsent(convert);
    else void convert();
  }

  function folderLine(picked: File[]) {
    const count = picked.filter(
      ({ name }) => importFormatFromFileName(name) === 'sqlite' || hasEnding(name, '.cmp'),
    ).length;
    return fill(t.picked, {
      root: rootLabelOf(picked) ?? picked[0]?.name.normalize(),
      count: picked.filter(isImportCandidate).length,
      sqlite: count ? fill(t.sqlite, { count }) : '',
    });
  }

  const quiet = { variant: 'ghost', size: 'sm' } as const;
  return (
    <>
      <ImportTilePicker
        accept={['*']}
        acceptLabel={t.kinds}
        tiles={['folder']}
        confirmBeforeImport={false}
        compact
        disabled={busy}
        onImport={(picked) => {
          screen.tell({});
          onFiles(picked);
        }}
      />
      {files && (
        <div className="hv-import__bar">
          <Button variant={items.length ? 'secondary' : 'primary'} disabled={busy} onClick={scan}>
            {t.scan}
          </Button>
          <span>{folderLine(files)}</span>
          {!items.length && !busy && <span className="hvi-hint">{t.scanFirst}</span>}
        </div>
      )}
      {items.length > 0 && (
        <>
          <div className="hv-import__bar">
            <span>
              {fill(t.totals, { units: items.length, importable: importable.length, selected: selected.length })}
            </span>
            <Button
              {...quiet}
              disabled={busy || !importable.length}
              onClick={() => change(({ verdict }) => verdict === 'importable' && { selected: true })}
            >
              {t.selectImportable}
            </Button>
            <Button {...quiet} disabled={busy || !selected.length} onClick={() => change(() => ({ selected: false }))}>
              {t.deselect}
            </Button>
            <label className="hvi-check">
              <input
                type="checkbox"
                checked={onlyImportable}
                onChange={({ target }) => setOnlyImportable(target.checked)}
              />
              {t.onlyImportable}
            </label>
          </div>
          <ul>
            {(onlyImportable ? importable : items).map((item) => (
              <DirectoryItemRow
                key={item.unit.sourceLabel}
                item={item}
                disabled={busy}
                onChange={(edit) => change(({ unit }) => unit === item.unit && edit)}
              />
            ))}
          </ul>
          <p className="hvi-hint">{t.note}</p>
          <div>
            <Button disabled={busy || !selected.length} onClick={askToConvert}>
              {fill(t.convert, { count: selected.length })}
            </Button>
          </div>
        </>
      )}
    </>
  );
}
