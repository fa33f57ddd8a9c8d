import type { ReactNode } from 'react';
import { bigIdeaTexts, methodStudyTexts } from '../../i18n';
import { fillTextPlaceholders, useTexts } from '../../platform';
import type { BigIdeaProject } from '../outline';
import { FindingCards, FindingList, PanelTabs, Paragraph, read } from './ResearchParts';
import { WordCards } from './WordCards';

/** What the research of a big idea has found, in seven tabs. */
export function BigIdeaResearchTabs({ project }: { project: BigIdeaProject }) {
  const { findings: t, researchTabs, wizard } = useTexts(bigIdeaTexts);
  const { nothing } = useTexts(methodStudyTexts);
  const passage = project.passage ?? {};
  const views: Readonly<Record<keyof typeof researchTabs, () => ReactNode>> = {
    background: () => (
      <FindingList
        empty={nothing}
        items={[
          [t.author, passage.author],
          [t.date, passage.date],
          [t.originalAudience, passage.originalAudience],
          [t.purpose, passage.purpose],
          [t.historicalBackground, passage.historicalBackground],
          [t.authorIntent, project.authorIntent],
        ]}
      />
    ),
    context: () => (
      <FindingList
        empty={nothing}
        items={[
          [t.contextBefore, passage.literaryContextBefore],
          [t.contextAfter, passage.literaryContextAfter],
          [t.canonicalPosition, passage.canonicalPosition],
        ]}
      />
    ),
    genre: () => (
      <FindingList
        empty={nothing}
        items={[
          [t.genreLabel, passage.genre],
          [t.genreNotes, passage.genreNotes],
        ]}
      />
    ),
    structure: () => (
      <FindingCards
        items={project.structure}
        empty={t.noStructure}
        title={({ refRange, discourseRole }, index) =>
          [read(refRange) || fillTextPlaceholders(t.unitFallback, { n: index + 1 }), read(discourseRole)]
            .filter(Boolean)
            .join(' · ')
        }
      >
        {({ summary, contributionToBigIdea }) => (
          <>
            <Paragraph text={summary} />
            {read(contributionToBigIdea) && (
              <p className="hv-cap">
                {t.bigIdeaContribution}: {read(contributionToBigIdea)}
              </p>
            )}
          </>
        )}
      </FindingCards>
    ),
    observations: () => (
      <FindingCards
        items={project.observations}
        empty={t.noObservations}
        title={({ type, ref }) => [read(type), read(ref)].filter(Boolean).join(' · ')}
      >
        {({ detail, interpretation }) => (
          <>
            <Paragraph text={detail} />
            {read(interpretation) && (
              <p className="hv-cap">
                {t.interpretation}: {read(interpretation)}
              </p>
            )}
          </>
        )}
      </FindingCards>
    ),
    original: () => <WordCards items={project.originalLanguage} empty={t.noOriginalLanguage} />,
    canonical: () => (
      <FindingList
        empty={nothing}
        items={[
          [t.canonicalConnection, project.canonicalConnection],
          [t.christologicalConnection, project.christologicalConnection],
        ]}
      />
    ),
  };
  return (
    <PanelTabs label={wizard.steps.research} tabs={researchTabs}>
      {(tab) => views[tab]()}
    </PanelTabs>
  );
}
