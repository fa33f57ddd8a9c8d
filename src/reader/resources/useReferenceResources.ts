import { useEffect, useMemo, useRef, useState } from 'react';
import { isEncyclopediaDocument, MOST_BOOKS, pdfDocumentResource } from '../../documents/encyclopedia';
import { listOutdatedModules } from '../../modules';
import {
  isPlainObject,
  jsonReader,
  onAppEvent,
  scheduleDeferredStartup,
  storedValue,
  toStringList,
} from '../../platform';
import {
  BUILT_IN_RESOURCE_LIST,
  getInstalledReferenceModules,
  getRegistryModule,
  invalidateInstalledReferenceModulesCache,
} from '../../scripture';
import { sqliteDocumentLibraryListDocs } from '../../storage';
import { isPdfDocCode } from '../../storage/documents';

export type ReferenceMode = 'commentary' | 'dictionary' | 'encyclopedia';

/** A module or book that can stand beside the passage. */
export interface ReferenceResource {
  code: string;
  name: string;
  /** "missing": the app knows it, but it isn't on this device. */
  state: 'registered' | 'book' | 'missing';
  /** The registry has a newer version of it. */
  isOutdated?: boolean;
}

type Lists = Readonly<Record<ReferenceMode, readonly ReferenceResource[]>>;

/** Codes in the order in which they were chosen. */
type Chosen = Readonly<Record<ReferenceMode, readonly string[]>>;

export interface ReferenceResources {
  lists: Lists;
  /** Not yet, right after the start: then the lists are empty and say nothing. */
  isListed: boolean;
  chosen: Chosen;
  choose(mode: ReferenceMode, codes: readonly string[]): void;
  /** Chooses one more: who downloads a work wants to look into it. */
  add(mode: ReferenceMode, code: string): void;
}

/** A list that the user opens must be there. */
const SOON_MS = 300;

const NONE = { commentary: [], dictionary: [], encyclopedia: [] };

/** Without the commentaries: those are read with each passage, also while none is shown. */
const remembered = storedValue<Chosen>({
  key: 'halvenmoor.reader.lookupWorks',
  read: jsonReader((value) => {
    if (!isPlainObject(value)) return undefined;
    const { dictionary, encyclopedia } = value;
    return { ...NONE, dictionary: toStringList(dictionary) ?? [], encyclopedia: toStringList(encyclopedia) ?? [] };
  }),
  write: ({ dictionary, encyclopedia }) => JSON.stringify({ dictionary, encyclopedia }),
  fallback: NONE,
});

async function loadLists(): Promise<Lists> {
  invalidateInstalledReferenceModulesCache();
  const [modules, books, outdated] = await Promise.all([
    getInstalledReferenceModules(),
    sqliteDocumentLibraryListDocs({ limit: MOST_BOOKS }).catch(() => ({ docs: [] })),
    listOutdatedModules(),
  ]);
  const registered = ({ code, name }: { code: string; name: string }): ReferenceResource => ({
    code,
    name,
    state: isPdfDocCode(code) ? 'book' : 'registered',
    isOutdated: outdated.has(code),
  });
  const encyclopedias = [...modules.topical, ...books.docs.filter(isEncyclopediaDocument).map(pdfDocumentResource)];
  const missing = (kind: string, present: readonly { code: string }[]) =>
    BUILT_IN_RESOURCE_LIST.filter(
      ({ code, category }) =>
        category === kind && getRegistryModule(code) && !present.some((here) => here.code === code),
    ).map(({ code, title }): ReferenceResource => ({ code, name: title, state: 'missing' }));
  return {
    commentary: modules.commentary.map(registered),
    dictionary: [...modules.dictionary.map(registered), ...missing('dictionary', modules.dictionary)],
    encyclopedia: [
      // A book can also stand among the modules.
      ...new Map(encyclopedias.map((resource) => [resource.code, registered(resource)])).values(),
      ...missing('topical', encyclopedias),
    ],
  };
}

/** What can stand beside the passage, and what the user chose of it. Lives as long as the reader. */
export function useReferenceResources(reference: string): ReferenceResources {
  const [lists, setLists] = useState<Lists>(NONE);
  const [chosenBefore] = useState(remembered.get);
  /** Also what is gone from this device, or not listed yet. */
  const [wanted, setWanted] = useState(chosenBefore);
  const [changes, setChanges] = useState(0);
  const seenChanges = useRef(0);

  useEffect(() => {
    const reload = () => setChanges((count) => count + 1);
    const stops = [
      onAppEvent('kv-reference-resources-changed', reload),
      onAppEvent('halvenmoor-bible-catalog-updated', reload),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new passage is a moment to look again.
  useEffect(() => {
    let isLate = false;
    const load = () =>
      loadLists().then(
        (found) => isLate || setLists(found),
        (error) => console.warn('[reader] The resources could not be listed', error),
      );
    // The text comes first; but a work that has just been installed must not be offered for download again.
    if (seenChanges.current === changes) scheduleDeferredStartup(() => isLate || load(), SOON_MS);
    else void load();
    seenChanges.current = changes;
    return () => {
      isLate = true;
    };
  }, [reference, changes]);

  useEffect(() => {
    if (wanted !== chosenBefore) remembered.set(wanted);
  }, [wanted, chosenBefore]);
  const chosen = useMemo(() => {
    const present = (mode: ReferenceMode) =>
      wanted[mode].filter((code) => lists[mode].some((it) => it.code === code && it.state !== 'missing'));
    return {
      commentary: present('commentary'),
      dictionary: present('dictionary'),
      encyclopedia: present('encyclopedia'),
    };
  }, [wanted, lists]);

  return {
    lists,
    isListed: lists !== NONE,
    chosen,
    choose: (mode, codes) => setWanted((all) => ({ ...all, [mode]: codes })),
    add: (mode, code) =>
      setWanted((all) => ({ ...all, [mode]: [...all[mode].filter((other) => other !== code), code] })),
  };
}
