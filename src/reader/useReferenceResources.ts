import { useEffect, useState } from 'react';
import { isEncyclopediaDocument, pdfDocumentResource } from '../research/search';
import { sqliteDocumentLibraryListDocs } from '../storage';

export type ReferenceMode = 'commentary' | 'dictionary' | 'encyclopedia';

/** A module or book that can stand beside the passage. */
export interface ReferenceResource {
  code: string;
  name: string;
  language: string;
  category: string;
}

export interface ReferenceResources {
  lists: Readonly<Record<ReferenceMode, readonly ReferenceResource[]>>;
  /** Codes in the order in which they were chosen. */
  chosen: Readonly<Record<ReferenceMode, readonly string[]>>;
  choose(mode: ReferenceMode, codes: readonly string[]): void;
}

const NONE = { commentary: [], dictionary: [], encyclopedia: [] };
const MOST_BOOKS = 400;

/** What can stand beside the passage, and what the user chose of it. Lives as long as the reader. */
export function useReferenceResources(reference: string): ReferenceResources {
  const [lists, setLists] = useState<ReferenceResources['lists']>(NONE);
  const [chosen, setChosen] = useState<ReferenceResources['chosen']>(NONE);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new passage is the moment to look again.
  useEffect(() => {
    let isLate = false;
    sqliteDocumentLibraryListDocs({ limit: MOST_BOOKS })
      .then(({ docs }) => docs.filter(isEncyclopediaDocument).map(pdfDocumentResource))
      .catch(() => [])
      .then((encyclopedia) => isLate || setLists({ ...NONE, encyclopedia }));
    return () => {
      isLate = true;
    };
  }, [reference]);

  return { lists, chosen, choose: (mode, codes) => setChosen((all) => ({ ...all, [mode]: codes })) };
}
