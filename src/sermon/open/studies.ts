// The studies of a sermon's passage: which passage each is about, and the earlier ones that newer ones replaced.
import { type Fields, isPlainObject } from '../../platform';
import { normalizeSermonReference } from '../../scripture/references';
import { parseNestedJsonObject, readJsonList } from '../text/jsonFields';
import { passageTextOf, studiedKeyVerses } from './displayForm';

const STUDY_LISTS = ['core_verses', 'historical_context', 'word_studies'];

const hasStudies = (sermon: Fields): boolean =>
  STUDY_LISTS.some((name) => studiedKeyVerses(readJsonList(sermon[name])).length > 0);

const passageOf = (sermon: Fields): string => normalizeSermonReference(passageTextOf(sermon));

/** A sermon names the passage of a list only where it is another than its own. */
const studiedPassages = (sermon: Fields): Fields => ({
  ...Object.fromEntries(STUDY_LISTS.map((name) => [name, passageOf(sermon)])),
  ...parseNestedJsonObject(sermon.studied_passages),
});

const otherThan = (passage: string, studied: Fields): Fields =>
  Object.fromEntries(Object.entries(studied).filter(([, each]) => each !== passage));

/** For a sermon that gets another passage: its studies stay, and say whose they are. */
export const keepStudiedPassages = (sermon: Fields, next: string): Fields =>
  hasStudies(sermon) ? { studied_passages: otherThan(next, studiedPassages(sermon)) } : {};

const studiesOf = (sermon: Fields): Fields => ({
  ...Object.fromEntries(STUDY_LISTS.map((name) => [name, sermon[name] ?? []])),
  studied_passages: studiedPassages(sermon),
});

const earlierStudies = (sermon: Fields): Fields[] => readJsonList(sermon.earlier_studies).filter(isPlainObject);

export const hasEarlierStudies = (sermon: Fields): boolean => earlierStudies(sermon).length > 0;

/** `studies` are the lists that came, all about one passage. What they replace is kept. */
export function withNewStudies(sermon: Fields, studies: Fields, passage: string): Fields {
  if (!Object.keys(studies).length) return {};
  const about = Object.fromEntries(Object.keys(studies).map((name) => [name, normalizeSermonReference(passage)]));
  return {
    ...studies,
    studied_passages: otherThan(passageOf(sermon), { ...studiedPassages(sermon), ...about }),
    ...(hasStudies(sermon) && { earlier_studies: [...earlierStudies(sermon), studiesOf(sermon)] }),
  };
}

/** Brings back the studies that were replaced last. The present ones are kept in their turn: no press loses any. */
export function switchStudies(sermon: Fields): Fields {
  const earlier = earlierStudies(sermon);
  const last = earlier.pop();
  if (!last) return {};
  return {
    ...last,
    studied_passages: otherThan(passageOf(sermon), parseNestedJsonObject(last.studied_passages) ?? {}),
    earlier_studies: [studiesOf(sermon), ...earlier],
  };
}
