import { Circle, CircleCheck, CircleDashed } from 'lucide-react';
import { sermonTexts } from '../../../i18n';
import { fillTextPlaceholders, useI18n, useTexts } from '../../../platform';
import { useManuscriptFacts } from '../../editor/manuscriptFacts';
import { displayReference } from '../../open/displayForm';
import { useSermonFields } from '../../open/useOpenSermon';
import { sermonStepStatus } from '../../records/sermonSteps';

const MARKS = { done: CircleCheck, partial: CircleDashed, todo: Circle };

export function CharacterCount() {
  const { chars } = useTexts(sermonTexts).steps;
  return fillTextPlaceholders(chars, {
    count: useManuscriptFacts(({ characters }) => characters).toLocaleString('en-US'),
  });
}

export function SermonStepBar() {
  const { steps: t, completion } = useTexts(sermonTexts);
  const { locale } = useI18n();
  const sermon = useSermonFields();
  const characters = useManuscriptFacts((facts) => facts.characters);
  if (!sermon) return null;
  const statuses: Readonly<Record<string, string>> = completion;
  return (
    <ol className="hv-progress" aria-label={t.name}>
      {sermonStepStatus({
        bibleReference: displayReference(sermon, locale),
        characters,
        completionStatus: sermon.completion_status,
      }).map(({ id, value, state }) => {
        const Mark = MARKS[state];
        return (
          <li key={id} className="hv-line" title={t[state]}>
            <Mark size={14} aria-hidden />
            <b>{t[id]}</b>
            <span>
              {state === 'todo' ? t.empty : id === 'manuscript' ? <CharacterCount /> : (statuses[value] ?? value)}
            </span>
            <span className="hvi-sr">{t[state]}</span>
          </li>
        );
      })}
    </ol>
  );
}
