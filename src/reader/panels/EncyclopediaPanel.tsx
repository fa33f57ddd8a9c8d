import { useEffect, useMemo, useState } from 'react';
import { analyzeNaturalSearchIntent, askedSubject, storyCalled } from '../../documents/engine';
import { referencePanelTexts } from '../../i18n';
import { fillTextPlaceholders, getAppLocale, useI18n, useTexts } from '../../platform';
import { Button, ProgressBar } from '../../platform/ui';
import {
  formatParsedReference,
  formatPassageReferenceForLanguage,
  parseSingleReference,
} from '../../scripture/references';
import { isPdfDocCode } from '../../storage/documents';
import type { ReferenceResources } from '../resources/useReferenceResources';
import {
  buildPersonProfile,
  dispatchOpenBiblePassage,
  type EncyclopediaHit,
  excerptAroundMatch,
  type PdfIndexProgress,
  type PersonProfile,
  sampleEncyclopedias,
  searchEncyclopediaResources,
} from '../search';
import { EncyclopediaList } from './EncyclopediaList';
import { PersonProfileCard } from './PersonProfileCard';
import { ReferenceEntry } from './ReferenceEntry';
import { SearchForm } from './SearchForm';
import { SearchState } from './SearchState';
import { useResourceSearch } from './useResourceSearch';

interface Findings {
  /** The resources that were chosen for it. Books that are called like one of them answer too. */
  asked: readonly string[];
  hits: readonly EncyclopediaHit[];
  indexing?: PdfIndexProgress | null;
  profile?: PersonProfile | null;
}

async function findPerson(query: string, hits: readonly EncyclopediaHit[]): Promise<PersonProfile | null> {
  try {
    return await buildPersonProfile(analyzeNaturalSearchIntent(query), hits);
  } catch (error) {
    // The articles are worth showing without it.
    console.warn('[reader] The person could not be looked up', error);
    return null;
  }
}

/** Articles to look around in until something is asked. */
function useSamples(chosen: readonly string[], names: ReadonlyMap<string, string>) {
  const [samples, setSamples] = useState<readonly EncyclopediaHit[]>([]);
  const codes = chosen.join('\n');
  // biome-ignore lint/correctness/useExhaustiveDependencies: the names come with the codes
  useEffect(() => {
    if (!codes) return;
    let isLate = false;
    void sampleEncyclopedias(codes.split('\n'), names).then((found) => isLate || setSamples(found));
    return () => {
      isLate = true;
    };
  }, [codes]);
  return samples;
}

const isKorean = (name: string) => /[가-힣]/.test(name);

/** In the user's language, each once: a page may name in English what is known of it in Korean. */
function PassageLinks({ references }: { references: readonly string[] }) {
  const { locale } = useI18n();
  // A hundred articles are drawn anew with each typed letter.
  const names = useMemo(() => {
    const nameOf = (name: string) =>
      locale === 'ko' && isKorean(name) ? name : formatParsedReference(parseSingleReference(name), name, locale);
    return new Set(references.map(nameOf));
  }, [references, locale]);
  return [...names].map((name) => (
    <button key={name} type="button" className="hvi-link" onClick={() => dispatchOpenBiblePassage(name)}>
      {name}
    </button>
  ));
}

interface EncyclopediaPanelProps {
  resources: ReferenceResources;
  /** What was chosen in an earlier reader is only read once somebody looks. */
  isShown: boolean;
  onChoose(): void;
  /** A search begins: a page that was opened from the last one is void. */
  onSearch(): void;
  onOpenPage(code: string, page: number): void;
}

/** Asks the chosen encyclopedias and books, and shows the person that a question is about. */
export function EncyclopediaPanel({ resources, isShown, onChoose, onSearch, onOpenPage }: EncyclopediaPanelProps) {
  const t = useTexts(referencePanelTexts).encyclopedia;
  const chosen = resources.chosen.encyclopedia;
  const names = new Map(resources.lists.encyclopedia.map(({ code, name }) => [code, name]));
  const samples = useSamples(isShown ? chosen : [], names);

  const search = useResourceSearch<Findings>(async ({ query, signal, show }) => {
    onSearch();
    let findings: Findings = { asked: chosen, hits: [] };
    const add = (more: Partial<Findings>) => {
      findings = { ...findings, ...more };
      show(findings);
    };
    const hits = await searchEncyclopediaResources(query, chosen, names, {
      signal,
      onPartial: (found) => add({ hits: found }),
      onPdfIndexProgress: (indexing) => add({ indexing }),
    });
    add({ hits });
    add({ profile: await findPerson(query, hits) });
  });
  const { found, asked, state, query } = search;
  // What is no longer chosen goes at once.
  const hits = (asked ? (found?.hits ?? []) : samples).filter(
    ({ code }) => chosen.includes(code) || (found && !found.asked.includes(code)),
  );
  const story = storyCalled(askedSubject(asked) ?? asked);
  const indexing = state === 'searching' && found?.indexing;
  const pageName = (page: number) => fillTextPlaceholders(t.page, { page });
  const searchFor = (words: string) => {
    search.setQuery(words);
    search.search(words);
  };

  return (
    <>
      <SearchForm search={search} placeholder={t.placeholder} onChoose={chosen.length ? undefined : onChoose} />
      <EncyclopediaList resources={resources} isFolded={asked !== ''} onOpen={(code) => onOpenPage(code, 1)} />
      {indexing ? (
        <ProgressBar
          message={fillTextPlaceholders(indexing.phase === 'extract' ? t.extracting : t.saving, { ...indexing })}
          progress={indexing.total ? (indexing.done / indexing.total) * 100 : 0}
          onCancel={search.cancel}
        />
      ) : (
        <SearchState
          search={search}
          texts={{
            ...t,
            searching: hits.length ? fillTextPlaceholders(t.foundSoFar, { count: hits.length }) : t.searching,
          }}
          hasChosen={chosen.length > 0}
          hits={hits.length}
        />
      )}
      {story && (
        <p className="hv-refs">
          <PassageLinks
            references={story.passages.map((passage) => formatPassageReferenceForLanguage(passage, getAppLocale()))}
          />
        </p>
      )}
      {found?.profile && <PersonProfileCard profile={found.profile} onSearch={searchFor} onOpenPage={onOpenPage} />}
      {hits.length > 0 && (
        <nav aria-label={t.jump}>
          <h3 className="hv-side__title">{t.jump}</h3>
          <div className="hv-reference__chips mobile-swipe-x">
            {hits.map(({ code, name, headword, pageNumber }, index) => (
              <Button
                key={index}
                variant="secondary"
                size="sm"
                title={name}
                onClick={() =>
                  pageNumber
                    ? onOpenPage(code, pageNumber)
                    : document.getElementById(`ency-hit-${index}`)?.scrollIntoView({ behavior: 'smooth' })
                }
              >
                {pageNumber ? pageName(pageNumber) : headword || name}
              </Button>
            ))}
          </div>
        </nav>
      )}
      {hits.map(({ code, name, headword, snippet, pageNumber, scriptureRefs }, index) => (
        <ReferenceEntry
          key={`${code} ${headword} ${pageNumber}`}
          id={`ency-hit-${index}`}
          code={code}
          source={name}
          headword={headword}
          body={isPdfDocCode(code) ? excerptAroundMatch(snippet, query) : snippet}
        >
          {(pageNumber || scriptureRefs.length > 0) && (
            <p className="hv-refs">
              {pageNumber && (
                <button type="button" className="hvi-link" onClick={() => onOpenPage(code, pageNumber)}>
                  {pageName(pageNumber)}
                </button>
              )}
              <PassageLinks references={scriptureRefs} />
            </p>
          )}
        </ReferenceEntry>
      ))}
    </>
  );
}
