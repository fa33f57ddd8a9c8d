import { useEffect, useState } from 'react';
import { importScreenTexts } from '../../i18n';
import { isPortableModuleName, UNKNOWN_LANGUAGE } from '../../modules';
import type { ImportFormat, ImportModuleKind } from '../../modules/engine';
import { errorMessage, pickTexts } from '../../platform';
import { previewPortableFile } from '../exchange/portableFile';
import { type ImportPreview, type ImportSource, previewImport, type ReadingOptions } from '../pipeline';
import type { ImportScreenState } from '../useImportScreen';

/** Its name is all that tells this Bible of the original languages from a Korean one. */
const PARSED_ORIGINALS = { category: 'bible', format: 'sqlite', code: 'wonjeon-bunhae', title: '원전분해' } as const;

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
