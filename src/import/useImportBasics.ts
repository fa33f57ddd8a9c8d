import { useState } from 'react';
import type { ImportFormat, ImportModuleKind } from '../modules/engine';
import { DEFAULT_IMPORT_LICENSE } from './pipeline';

/** What an import is registered under. */
export interface ImportBasics {
  code?: string;
  title?: string;
  category?: ImportModuleKind;
  format?: ImportFormat;
  language?: string;
  licenseName?: string;
}

/** Keeps what the user typed or chose apart from the screen's guesses, which are made anew for each file. */
export function useImportBasics(initialCategory?: ImportModuleKind) {
  const [typed, setTyped] = useState<ImportBasics>({ category: initialCategory });
  const [guessed, guess] = useState<ImportBasics>({});
  return {
    typed,
    shown: {
      code: typed.code ?? guessed.code ?? '',
      title: typed.title ?? guessed.title ?? '',
      category: typed.category ?? guessed.category ?? 'bible',
      language: typed.language ?? guessed.language ?? 'en',
      licenseName: typed.licenseName ?? DEFAULT_IMPORT_LICENSE,
    },
    type: (change: ImportBasics) => setTyped((before) => ({ ...before, ...change })),
    guess,
  };
}
