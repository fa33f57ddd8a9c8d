import { isPlainObject, listOf, parseJsonLoose, trimmedTextOf } from '../../platform';
import { longestText, paragraphizeSermonText } from './paragraphs';

export type CoreVerseEntry = Record<
  'ref' | 'verse' | 'importance' | 'theological' | 'historical' | 'cultural' | 'literary' | 'intent_author',
  string
>;

const quoted = (text: string) => text && `「${text}」`;

function normalizeCoreVerse(item: Readonly<Record<string, unknown>>): CoreVerseEntry {
  const longest = (...names: string[]) => longestText(...names.map((name) => item[name]));
  const explanation = (...names: string[]) => {
    const text = longest(...names);
    return text.length > 120 ? paragraphizeSermonText(text) : text;
  };
  const ref = longest('ref', 'reference');
  return {
    ref,
    verse: longest('verse', 'text', 'passage', 'quote') || quoted(ref),
    importance: explanation('importance', 'summary', 'significance'),
    theological: explanation(
      'theological',
      'theological_background',
      'theology',
      'theological_meaning',
      'analysis',
      'explanation',
      'commentary',
    ),
    historical: explanation('historical', 'historical_background', 'history', 'archaeological'),
    cultural: explanation('cultural', 'cultural_background', 'customs'),
    literary: explanation('literary', 'literary_background', 'literary_structure'),
    intent_author: explanation('intent_author', 'author_intent', 'authorIntent', 'intention'),
  };
}

/** A sermon's `core_verses`. Without any, each verse of its passage is one. */
export function normalizeCoreVerses(value: unknown, verses: unknown = []): CoreVerseEntry[] {
  const given = parseJsonLoose(value);
  const items = typeof given === 'string' && given.trim() ? [{ analysis: given }] : listOf(given);
  if (!items.length) {
    return listOf(verses)
      .filter(isPlainObject)
      .map(({ ref, text }) => ({
        ...normalizeCoreVerse({ ref, importance: '본문 핵심 구절' }),
        verse: quoted(trimmedTextOf(text)),
      }));
  }
  return items
    .map((item) => (typeof item === 'string' ? { verse: item, theological: item } : item))
    .filter(isPlainObject)
    .map(normalizeCoreVerse)
    .filter(({ importance, ...rest }) => Object.values(rest).some(Boolean));
}
