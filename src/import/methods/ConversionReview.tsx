import { useState } from 'react';
import { importScreenTexts } from '../../i18n';
import { isPortableModuleName } from '../../modules';
import { type ImportModuleKind, importProgressLabel } from '../../modules/engine';
import { useI18n, useTexts } from '../../platform';
import { Button, ProgressBar } from '../../platform/ui';
import { convertPortableFile } from '../exchange/portableFile';
import { ImportAnalysisCard } from '../ImportAnalysisCard';
import { type ImportPreview, type ImportSource, importModule } from '../pipeline';
import type { ImportScreenState } from '../useImportScreen';
import { outcomeOfConversion } from './conversion';
import { usePreview } from './usePreview';

interface ConversionReviewProps {
  screen: ImportScreenState;
  source: ImportSource;
  convertLabel: string;
  convertHelp: string;
  /** The source was converted or skipped. */
  onDone(): void;
}

/** The road that a file and a set of texts share: analysis, approval, conversion. */
export function ConversionReview({ screen, source, convertLabel, convertHelp, onDone }: ConversionReviewProps) {
  const t = useTexts(importScreenTexts);
  const isKo = useI18n().locale === 'ko';
  const { typed, shown, type } = screen.basics;
  // A choice on the card is meant for this file alone.
  const [forced, setForced] = useState<{ source: ImportSource; kind: ImportModuleKind } | null>(null);
  const category = typed.category ?? (forced?.source === source ? forced.kind : undefined);
  const format = source.kind === 'file' ? typed.format : undefined;
  const { preview, isAnalysing, cancel } = usePreview(screen, source, { category, format });
  const [approved, setApproved] = useState<ImportPreview | null>(null);

  if (isAnalysing) return <ProgressBar message={t.analysing} onCancel={cancel} />;
  if (!preview) return null;
  const isPortable = isPortableModuleName(source.label);
  const names = isPortable
    ? {}
    : { code: typed.code?.trim() || preview.code, title: typed.title?.trim() || preview.title };

  const convert = () =>
    screen.run(source.label, async ({ signal, show }) => {
      const result = isPortable
        ? await convertPortableFile(source)
        : await importModule(source, {
            ...names,
            format,
            signal,
            category: preview.detectedCategory,
            language: typed.language,
            license_name: shown.licenseName.trim(),
            onProgress: (progress) => show(importProgressLabel(progress, isKo), progress.percent),
          });
      screen.tell(outcomeOfConversion(result, source.kind === 'texts' ? 'txt' : format));
      if (!result.ok) return screen.showImported();
      // Only the rights are meant for the next file too.
      type({ code: undefined, title: undefined, category: undefined, format: undefined, language: undefined });
      onDone();
      if (result.skipped) return;
      screen.showImported({ code: result.code, category: result.detectedCategory });
      if (!screen.isMobile) void screen.copies.writeOne(result.code);
    });

  return (
    <>
      {preview.strongsKind && <p className="hvi-note">{t.strongs[preview.strongsKind]}</p>}
      <ImportAnalysisCard
        preview={{ ...preview, ...names }}
        approved={approved === preview}
        disabled={screen.busy}
        onApprove={(isApproved) => setApproved(isApproved ? preview : null)}
        onCategory={(kind) => (typed.category ? type({ category: kind }) : setForced({ source, kind }))}
      />
      <div>
        <Button
          data-tooltip={convertHelp}
          disabled={screen.busy || approved !== preview}
          onClick={() => (preview.detectedCategory === 'bible' ? screen.withConsent(convert) : convert())}
        >
          {convertLabel}
        </Button>
      </div>
    </>
  );
}
