import { sermonStudyTexts } from '../../i18n';
import { coerceJsonObject, isPlainObject, parseJsonLoose, pickLocaleText, pickTexts } from '../../platform';

/** A card; the study screen adds the pictures that were drawn for it. */
export interface StudyIllustration {
  title: string;
  content: string;
}

const WORD_FIELDS = {
  word: 'word term koreanTerm label gloss translation',
  original: 'original originalWord original_word lemma greek hebrew form surfaceForm surface_form',
  pronunciation: 'pronunciation transliteration koreanPronunciation phonetic reading',
  root: 'root etymology origin rootMeaning',
  meaning:
    'meaning definition explanation analysis exegesis description gloss contextualMeaning contextual_meaning content ' +
    'details fullMeaning full_meaning definitionText definition_text',
  grammar: 'grammar morphology grammaticalForm grammatical_form',
  tense: 'tense',
  image: 'image visualImage',
  context: 'situation context contextualUse contextual_use usage passageMeaning passage_meaning application',
  strongsNumber: 'strongsNumber strongs_number strongs strong strongCode strong_code',
} as const;

export type WordStudyEntry = Record<keyof typeof WORD_FIELDS, string>;

export interface BibleStudyResult {
  id?: unknown;
  /** The passage that the study covers. */
  range: string;
  summary: string;
  /** With the marks `<b>` and `<br/>`. */
  intentions: { author: string; god: string; application: string };
  illustrations: StudyIllustration[];
  wordStudies: WordStudyEntry[];
}

/** A key word of a compared passage, as saved studies keep it. */
export type WordAnalysis = Readonly<
  Record<'word' | 'original' | 'pronunciation' | 'root' | 'source' | 'meaning', string>
>;

type Fields = Record<string, unknown>;

const TEXT_FIELDS = 'content text definition meaning explanation analysis description gloss summary';
const LIST_FIELDS = ['items', 'words', 'entries', 'studies', 'wordStudies', 'word_studies'];

function studyValueText(value: unknown): string {
  if (typeof value === 'string') return value.trim();
  if (typeof value === 'number') return String(value);
  if (Array.isArray(value)) return value.map(studyValueText).filter(Boolean).join('\n\n');
  return isPlainObject(value) ? firstStudyText(value, TEXT_FIELDS) : '';
}

const firstStudyText = (fields: Fields, names: string): string =>
  names
    .split(' ')
    .map((name) => studyValueText(fields[name]))
    .find(Boolean) ?? '';

function studyValueList(value: unknown): unknown[] {
  const read = parseJsonLoose(value);
  if (Array.isArray(read)) return read;
  if (!isPlainObject(read)) return [];
  const inner = LIST_FIELDS.find((name) => Array.isArray(read[name]) || typeof read[name] === 'string');
  return inner ? studyValueList(read[inner]) : [read];
}

const STUDY_RESULT_KEYS = [
  ...['summary', 'range', 'passage', 'intentions', 'illustrations', 'wordStudies', 'word_studies'],
  ...['originalLanguage', 'original_language', 'original_language_studies'],
  ...['historical_context', 'theological_themes', 'core_verses'],
];
const ENVELOPES = ['result', 'analysis', 'payload', 'response', 'data', 'content'];
const MOST_ENVELOPES = 4;

/** Models like to put words or a code fence around their JSON. */
const objectIn = (value: unknown) =>
  coerceJsonObject(typeof value === 'string' ? value.slice(value.indexOf('{'), value.lastIndexOf('}') + 1) : value);

/** Opens the envelopes around a study. */
function unwrapStudyAnswer(answer: unknown): Fields {
  let level = objectIn(answer);
  for (let pass = 0; pass < MOST_ENVELOPES && level; pass++) {
    const fields: Fields = level;
    if (STUDY_RESULT_KEYS.some((key) => key in fields)) return fields;
    const inner = ENVELOPES.map((key) => fields[key]).find(
      (value) => (typeof value === 'object' && value !== null) || (typeof value === 'string' && value.trim()),
    );
    if (!inner) return fields;
    level = objectIn(inner);
  }
  return level ?? {};
}

const WORD_STUDIES = [
  ...['wordStudies', 'word_studies', 'wordStudy', 'word_study', 'keyConcepts', 'key_concepts'],
  ...['originalLanguage', 'original_language', 'original_language_studies', 'wordStudyResults', 'original_words'],
];

function wordStudy(item: unknown): WordStudyEntry {
  const read = (names: string) => (isPlainObject(item) ? firstStudyText(item, names) : '');
  const entry = Object.fromEntries(
    Object.entries(WORD_FIELDS).map(([field, names]) => [field, read(names)]),
  ) as WordStudyEntry;
  return { ...entry, meaning: (typeof item === 'string' ? item.trim() : entry.meaning) || entry.context };
}

const normalizeWordStudies = (study: Fields): WordStudyEntry[] =>
  (WORD_STUDIES.map((key) => studyValueList(study[key])).find((list) => list.length) ?? [])
    .map(wordStudy)
    .filter((entry) => Object.values(entry).some(Boolean));

const joined = (...parts: unknown[]) => parts.filter(Boolean).join(' ');

function intentionBlock(item: unknown): string {
  if (!isPlainObject(item)) return item == null ? '' : String(item);
  const heading = joined(item.title, item.ref && `(${item.ref})`);
  // A list keeps its lines, and what follows it is no part of its last item.
  const gap = /(?:^|\n)(?:•|\d+\.) .*$/.test(String(item.content)) ? '\n' : ' ';
  const body = [item.content, item.intention].filter(Boolean).join(gap).replace(' • ', '\n• ');
  return heading ? `<b>${heading}</b><br/>${body}` : body;
}

function intentionText(value: unknown): string {
  if (Array.isArray(value)) return value.map(intentionBlock).filter(Boolean).join('\n\n');
  if (isPlainObject(value)) return String(value.content || value.text || '');
  return value == null ? '' : String(value);
}

/** Each with its label, without which six texts would run into each other. */
const VERSE_NOTES = {
  analysis: '',
  importance: 'importance',
  theological: 'theological',
  historical: 'historical',
  cultural: 'cultural',
  literary: 'literary',
  intent_author: 'authorIntent',
} as const;

const VERSES_TITLE = ['핵심 구절 해설', 'Key verse commentary'] as const;
const APPLICATION_TITLE = ['목회적 적용', 'Pastoral application'] as const;
const THEME_TITLE = ['신학적 주제', 'Theological theme'] as const;

/** Whether a card is called after its place in the study, and not after what it tells. */
export const isGeneralTitle = (title: string): boolean =>
  [...VERSES_TITLE, ...APPLICATION_TITLE, ...THEME_TITLE].some((general) => general === title);

function themeCards({ theological_themes, core_verses, pastoral_application }: Fields): StudyIllustration[] {
  const { labels } = pickTexts(sermonStudyTexts);
  const objects = (value: unknown) => (Array.isArray(value) ? value.filter(isPlainObject) : []);
  const cards = objects(theological_themes).map(({ theme, explanation }) => ({
    title: String(theme || pickLocaleText(...THEME_TITLE)),
    content: String(explanation ?? ''),
  }));
  const verses = objects(core_verses).flatMap(({ ref, verse, ...notes }) => {
    const said = Object.entries(VERSE_NOTES).flatMap(([name, label]) => {
      const text = studyValueText(notes[name]);
      return text ? [label ? `<b>${labels[label]}</b><br/>${text}` : text] : [];
    });
    if (said.length && verse) said.unshift(pickLocaleText(`「${verse}」`, `“${verse}”`));
    return said.length ? `<b>${ref ?? ''}</b>: ${said.join('<br/>')}` : [];
  });
  if (verses.length) {
    cards.push({
      title: pickLocaleText(...VERSES_TITLE),
      content: verses.join('<br/><br/>'),
    });
  }
  const application = intentionText(pastoral_application);
  return cards.length || !application ? cards : [{ title: pickLocaleText(...APPLICATION_TITLE), content: application }];
}

/** Reads the study of a passage from any shape in which models and saved records hold it. Never fails. */
export function normalizeBibleStudyResult(answer: unknown, fallbackRange = ''): BibleStudyResult {
  const study = unwrapStudyAnswer(answer);
  const { id, range, passage, summary, intentions, illustrations } = study;
  const shared = { id, summary: studyValueText(summary), wordStudies: normalizeWordStudies(study) };
  if (intentions && Array.isArray(illustrations)) {
    const { author, god, application } = isPlainObject(intentions) ? intentions : {};
    return {
      ...shared,
      range: String(range || passage || fallbackRange),
      intentions: {
        author: intentionText(author),
        god: intentionText(god),
        application: intentionText(application),
      },
      illustrations,
    };
  }
  return {
    ...shared,
    range: String(passage || range || fallbackRange),
    intentions: {
      author: intentionText(study.historical_context),
      god: intentionText(study.redemptive_history),
      application: intentionText(study.pastoral_application),
    },
    illustrations: themeCards(study),
  };
}
