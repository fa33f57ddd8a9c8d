import { lazy, Suspense } from 'react';
import { referencePanelTexts, strongsTabTexts } from '../../i18n';
import { WorkCredit } from '../../modules/ui';
import { useTexts } from '../../platform';
import { Badge, Fold } from '../../platform/ui';
import type { ReferenceResources } from '../resources/useReferenceResources';
import { type DictionaryIntentHit, searchDictionaryModulesByIntent } from '../search';
import { ReferenceEntry } from './ReferenceEntry';
import { SearchForm } from './SearchForm';
import { SearchState } from './SearchState';
import { useResourceSearch } from './useResourceSearch';

const CameraPanel = lazy(async () => ({
  default: (await import('../../original/camera/ui')).OriginalScriptCameraPanel,
}));

interface DictionaryPanelProps {
  resources: ReferenceResources;
  onChoose(): void;
}

/** Looks words up in the chosen dictionaries. */
export function DictionaryPanel({ resources, onChoose }: DictionaryPanelProps) {
  const t = useTexts(referencePanelTexts).dictionary;
  const { cameraTitle, aiUse } = useTexts(strongsTabTexts);
  const chosen = resources.chosen.dictionary;
  const search = useResourceSearch<DictionaryIntentHit[]>(async ({ query, signal, show }) => {
    const names = new Map(resources.lists.dictionary.map(({ code, name }) => [code, name]));
    show(await searchDictionaryModulesByIntent(query, chosen, names, { signal }));
  });
  const hits = (search.found ?? []).filter(({ code }) => chosen.includes(code));
  // Only the best known names and words are translated for the search.
  const hasMissedInKorean =
    chosen.length > 0 && search.state === 'idle' && !hits.length && /[가-힣]/.test(search.asked);
  return (
    <>
      <SearchForm search={search} placeholder={t.placeholder} onChoose={chosen.length ? undefined : onChoose} />
      <Fold
        title={
          <>
            {cameraTitle} <Badge tone="info" text={aiUse} />
          </>
        }
      >
        <Suspense>
          <CameraPanel onOpenStrong={search.setQuery} />
        </Suspense>
      </Fold>
      <SearchState search={search} texts={t} hasChosen={chosen.length > 0} hits={hits.length} />
      {hasMissedInKorean && <p className="hvi-hint">{t.inItsLanguage}</p>}
      {hits.map(({ code, name, headword, snippet }) => (
        <ReferenceEntry key={`${code} ${headword}`} code={code} source={name} headword={headword} body={snippet} />
      ))}
      {[...new Map(hits.map(({ code, name }) => [code, name]))].map(([code, name]) => (
        <WorkCredit key={code} code={code} name={name} />
      ))}
    </>
  );
}
