/*
 * Draws the findings of a pericope study as tabs, and as two columns that set what the text says
 * beside what it does. PanelTabs holds the open tab and asks for its content by key; the key picks
 * a function that reads its part of the project and builds it from the shared list, card and
 * paragraph pieces. Nothing is changed or fetched here, so what appears follows from the project
 * passed in. A missing part ends in a hint in place of an empty panel.
 */
import type { ReactNode } from 'react';
import { methodStudyTexts, pericopeTexts } from '../../i18n';
import { useTexts } from '../../platform';
import type { PericopeProject, ProjectItem } from '../outline';
import { FindingCards, FindingList, PanelTabs, Paragraph, read } from './ResearchParts';
import { WordCards } from './WordCards';

/** What the research of a pericope has found, in eight tabs. */
export function PericopeResearchTabs({ project }: { project: PericopeProject }) {
  const { findings: t, researchTabs, wizard } = useTexts(pericopeTexts);
  const { nothing } = useTexts(methodStudyTexts);
  const { bookContext: book, adjacentContext: adjacent, pericopeBoundary: boundary, genre } = project;
  // The keys are tied to those of researchTabs, so a tab text added without a view fails the type
  // check. The values are functions so that just the open tab is built.
  const views: Readonly<Record<keyof typeof researchTabs, () => ReactNode>> = {
    book: () =>
      book && (
        <FindingList
          items={[
            [t.genre, book.genre],
            [t.purpose, book.bookPurpose],
            [t.position, book.pericopePosition],
          ]}
        />
      ),
    context: () =>
      adjacent && (
        <>
          <FindingList
            items={[
              [t.before, adjacent.beforeSummary],
              [t.after, adjacent.afterSummary],
            ]}
          />
          <strong>
            <Paragraph text={adjacent.distinctiveContribution} />
          </strong>
        </>
      ),
    boundary: () =>
      boundary && (
        <>
          <FindingList
            items={[
              [t.status, boundary.status],
              [t.recommended, boundary.recommendedRange],
            ]}
          />
          <Paragraph text={boundary.reason} />
        </>
      ),
    genre: () =>
      genre && (
        <>
          <strong>
            <Paragraph text={genre.name} />
          </strong>
          <Paragraph text={genre.notes} />
          <FindingList items={[[t.genreRules, genre.analysisRules]]} />
        </>
      ),
    // The card views need no guard as the tabs above do: FindingCards takes undefined items and
    // shows its own empty text. A card without a range is titled by its place, so the first
    // becomes 1.
    structure: () => (
      <FindingCards
        items={project.structure}
        empty={t.noStructure}
        title={({ refRange }, index) => read(refRange) || index + 1}
      >
        {({ summary }) => <Paragraph text={summary} />}
      </FindingCards>
    ),
    observations: () => (
      <FindingCards
        items={project.observations}
        empty={t.noObservations}
        title={({ type, ref }) => `${read(type)} ${read(ref)}`}
      >
        {({ detail, interpretation }) => (
          <>
            <Paragraph text={detail} />
            <Paragraph text={interpretation} />
          </>
        )}
      </FindingCards>
    ),
    original: () => <WordCards items={project.originalLanguage} empty={nothing} />,
    // Blank parts are dropped before joining, so a feature without a range shows its type alone,
    // with no dangling dot.
    literary: () => (
      <FindingCards
        items={project.literaryFeatures}
        empty={t.noLiterary}
        title={({ featureType, textRange }) => [read(featureType), read(textRange)].filter(Boolean).join(' · ')}
      >
        {({ observation, readerEffect }) => (
          <>
            <Paragraph text={observation} />
            <Paragraph text={readerEffect} />
          </>
        )}
      </FindingCards>
    ),
  };
  // A guarded view gives back the missing finding itself, and ?? turns that null or undefined into
  // the hint.
  return (
    <PanelTabs label={wizard.steps.pericope} tabs={researchTabs}>
      {(tab) => views[tab]() ?? <p className="hvi-hint">{nothing}</p>}
    </PanelTabs>
  );
}

/**
 * Both columns go through this one component, so their headings, cards and empty texts stay alike.
 */
const TextActions = ({ title, items, empty }: { title: string; items?: ProjectItem[]; empty: string }) => (
  <section>
    <h3>{title}</h3>
    <FindingCards
      items={items}
      empty={empty}
      title={({ ref, category }) => (
        <>
          {read(ref)} <span className="hv-cap">{read(category)}</span>
        </>
      )}
    >
      {({ content }) => <Paragraph text={content} />}
    </FindingCards>
  </section>
);

/** What the text says beside what it does. */
export function TextSaysDoesView({ project }: { project: PericopeProject }) {
  const { textAction: t } = useTexts(pericopeTexts);
  return (
    <div className="hv-side-by-side">
      <TextActions title={t.says} items={project.textSays} empty={t.emptySays} />
      <TextActions title={t.does} items={project.textDoes} empty={t.emptyDoes} />
    </div>
  );
}
