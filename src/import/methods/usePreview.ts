import { useEffect, useState } from 'react';
import { importScreenTexts } from '../../i18n';
import { decodePortableModuleFile, isPortableModuleName, titleFromFileName, UNKNOWN_LANGUAGE } from '../../modules';
import { type ImportFormat, type ImportModuleKind, isImportModuleKind } from '../../modules/engine';
import { errorMessage, pickTexts } from '../../platform';
import {
  analyzeImportFile,
  type ImportPreview,
  type ImportSource,
  labelled,
  previewImport,
  type ReadingOptions,
} from '../pipeline';
import type { ImportScreenState } from '../useImportScreen';

/** Its name is all that tells this Bible of the original languages from a Korean one. */
const PARSED_ORIGINALS = { category: 'bible', format: 'sqlite', code: 'wonjeon-bunhae', title: '원전분해' } as const;

async function previewPortableFile({ label, files }: ImportSource): Promise<ImportPreview> {
  const { resource } = await decodePortableModuleFile(files[0]?.file ?? new Blob());
  const named = resource.category === 'topical' ? 'encyclopedia' : resource.category;
  const kind = isImportModuleKind(named) ? named : 'bible';
  return {
    sourceLabel: label,
    code: resource.code,
    title: resource.title || titleFromFileName(label),
    analysis: {
      ...analyzeImportFile(new Uint8Array(), label),
      ...labelled('sqlite', kind),
      formatLabelKo: '자료 파일 (.kvmodule)',
      formatLabelEn: 'Resource file (.kvmodule)',
    },
    detectedFormat: 'sqlite',
    detectedCategory: kind,
    canImport: true,
  };
}

function previewOf(source: ImportSource, options: ReadingOptions): Promise<ImportPreview> {
  if (isPortableModuleName(source.label)) return previewPortableFile(source);
  return previewImport(
    source,
    source.label.toLowerCase() === '원전분해.sdb' ? { ...options, ...PARSED_ORIGINALS } : options,
  );
}

/** Reads the source whenever it or the user's choices change, and fills the form with what was found. */
export function usePreview(
  { basics: { guess }, tell }: ImportScreenState,
  source: ImportSource,
  { category, format }: { category?: ImportModuleKind; format?: ImportFormat },
) {
  const [state, setState] = useState<ImportPreview | 'analysing' | 'stopped'>('analysing');
  const [analysis, setAnalysis] = useState<AbortController | null>(null);
  useEffect(() => {
    const stop = new AbortController();
    setAnalysis(stop);
    setState('analysing');
    previewOf(source, { category, format, signal: stop.signal }).then(
      (preview) => {
        if (stop.signal.aborted) return;
        setState(preview);
        guess({
          code: preview.code,
          title: preview.title,
          category: preview.detectedCategory,
          // An empty field asks for it.
          language: preview.suggestedLanguage === UNKNOWN_LANGUAGE ? '' : preview.suggestedLanguage,
        });
      },
      (error) => {
        if (stop.signal.aborted) return;
        setState('stopped');
        tell({ error: errorMessage(error) });
      },
    );
    return () => {
      stop.abort();
      guess({});
    };
  }, [source, category, format, guess, tell]);
  return {
    preview: typeof state === 'string' ? null : state,
    isAnalysing: state === 'analysing',
    cancel() {
      analysis?.abort();
      setState('stopped');
      tell({ message: () => pickTexts(importScreenTexts).cancelled });
    },
  };
}
