// A sermon's research as cards, for the panel, the full reader and print alike.
import { splitWordStudyParagraphs } from '../../documents/cleanup';
import { sermonStudyTexts } from '../../i18n';
import { type Fields, isPlainObject, pickLocaleText, pickTexts, textOf } from '../../platform';
import { parseReferenceText } from '../../scripture/references';
import { padVerseNumber } from '../../scripture/verseLines';
import {
  DEFAULT_BACKGROUND_TITLE,
  intentionLabel,
  isNearSameText,
  normalizeBackgroundEntries,
  normalizeCoreVerses,
  normalizeWordStudies,
  studiedElsewhere,
  wordStudyParts,
} from '../text';
import { readJsonList } from '../text/jsonFields';
import { passageTextOf, studiedKeyVerses } from './displayForm';

export const STUDY_TABS = ['coreVerses', 'background', 'wordStudy'] as const;

export type StudyTab = (typeof STUDY_TABS)[number];

export const RESEARCH_TABS = [...STUDY_TABS, 'notes'] as const;

export type ResearchTab = (typeof RESEARCH_TABS)[number];

export interface ResearchCard {
  title: string;
  /** A reference, or a word in its own script. */
  aside: string;
  quote?: string;
  spoken?: { original: string; pronunciation: string };
  parts: { label: string; paragraphs: string[] }[];
}

const partsOf = (...parts: [label: string, text: string][]): ResearchCard['parts'] =>
  parts
    .filter(([, text]) => text.trim())
    .map(([label, text]) => ({ label, paragraphs: splitWordStudyParagraphs(text) }));

const LISTS = { coreVerses: 'core_verses', background: 'historical_context', wordStudy: 'word_studies' } as const;

/** The passage that the cards of a tab are about, where the sermon has another by now; else empty. */
export const otherPassageOf = (sermon: Fields, tab: StudyTab): string => studiedElsewhere(sermon, LISTS[tab]);

export function researchCards(sermon: Fields, tab: StudyTab): ResearchCard[] {
  const t = pickTexts(sermonStudyTexts).labels;
  if (tab === 'coreVerses') {
    return normalizeCoreVerses(studiedKeyVerses(readJsonList(sermon.core_verses))).map((note, index) => ({
      title: `${t.coreVerse} ${padVerseNumber(index + 1)}`,
      aside: note.ref,
      quote: pickLocaleText(note.verse, note.verse.replace(/^「(.*)」$/s, '“$1”')),
      parts: partsOf(
        [t.importance, note.importance],
        [t.theological, note.theological],
        [t.historical, note.historical],
        [t.cultural, note.cultural],
        [t.authorIntent, note.intent_author],
        [t.literary, note.literary],
      ),
    }));
  }
  if (tab === 'background') {
    const passage = otherPassageOf(sermon, tab) || passageTextOf(sermon);
    return normalizeBackgroundEntries(readJsonList(sermon.historical_context), passage).map((note) => {
      const saysMore = !isNearSameText(note.content, note.intention);
      return {
        title: note.title === DEFAULT_BACKGROUND_TITLE ? pickLocaleText(note.title, t.historical) : note.title,
        aside: note.ref,
        parts: partsOf(['', note.content], [intentionLabel(note, t), saysMore ? note.intention : '']),
      };
    });
  }
  return normalizeWordStudies(readJsonList(sermon.word_studies)).map((study) => ({
    title: study.word,
    aside: study.original,
    spoken: study,
    parts: partsOf(...wordStudyParts(study)),
  }));
}

/** Older sermons keep a whole passage in one item, with the numbers in its text. */
export function splitPassageVerses(value: unknown): { num: number; ref: string; text: string }[] {
  return readJsonList(value)
    .filter(isPlainObject)
    .flatMap((item) => {
      const [ref, text] = [textOf(item.ref), textOf(item.text)];
      const start = parseReferenceText(ref)?.startVerse ?? 1;
      const [lead = '', ...numbered] = text.split(/(?<!\S)(\d+)\s/);
      const verses = lead.trim() || !numbered.length ? [{ num: start, ref, text: lead }] : [];
      // Some are numbered from 1.
      const shift = !verses.length && Number(numbered[0]) < start ? start - 1 : 0;
      for (let at = 0; at < numbered.length; at += 2) {
        const [marker, words = ''] = numbered.slice(at, at + 2);
        const num = Number(marker) + shift;
        const last = verses.at(-1);
        // Verses follow one another: "a total of 930 years" begins none.
        if (last && num !== last.num + 1) last.text += `${marker} ${words}`;
        else verses.push({ num, ref: ref.replace(/:\d.*$/, `:${num}`), text: words });
      }
      return verses.map((verse) => ({ ...verse, text: verse.text.trim() }));
    });
}
