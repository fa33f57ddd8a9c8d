/*
 * Gives FindingCards a title renderer and a body renderer for the words of a passage. The labelled
 * facts go through one helper, so a word with no grammar note shows no empty "grammar:" label.
 */
import { methodStudyTexts } from '../../i18n';
import { useTexts } from '../../platform';
import type { BigIdeaProject } from '../outline';
import { FindingCards, Paragraph, read } from './ResearchParts';

/** Older studies have the sound in both scripts. */
type Word = NonNullable<BigIdeaProject['originalLanguage']>[number] & {
  /**
   * Shown in preference to `pronunciation`, which fills the same line only when this one is
   * missing or empty.
   */
  transliteration?: string;
  koreanPronunciation?: string;
};

interface WordCardsProps {
  items?: readonly Word[];
  empty: string;
}

/** The Greek and Hebrew words of a passage. */
export function WordCards({ items, empty }: WordCardsProps) {
  const { words: t } = useTexts(methodStudyTexts);
  // Gives nothing to render when `read` finds no text, so the label goes away with its value.
  const line = (label: string, value: unknown) =>
    read(value) && (
      <span>
        {label}: {read(value)}
      </span>
    );
  return (
    <FindingCards
      items={items}
      empty={empty}
      title={({ word, original }) => (
        <>
          {read(word)} {read(original) && <span className="hv-original">({read(original)})</span>}
        </>
      )}
    >
      {({ transliteration, pronunciation, koreanPronunciation, grammar, contextualMeaning, semanticRange }) => (
        <>
          <p className="hv-cap hv-word-facts">
            {line(t.transliteration, transliteration || pronunciation)}
            {line(t.koreanPronunciation, koreanPronunciation)}
            {line(t.grammar, grammar)}
          </p>
          <Paragraph text={contextualMeaning} />
          {read(semanticRange) && <p className="hv-cap">{line(t.semanticRange, semanticRange)}</p>}
        </>
      )}
    </FindingCards>
  );
}
