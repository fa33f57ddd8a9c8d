import { api } from '../../api';
import { isPlainObject, parseJsonLoose } from '../../platform';
import { type BibleStudyResult, normalizeBibleStudyResult, type WordAnalysis } from '../../reader';
import type { VersionPassage } from '../../scripture';
import { formatReferenceParts, type PassageReference } from '../../scripture/references';
import type { ResearchRecord } from '../../storage';
import { readPassage, setPassageFromText, showSavedPassages } from './passageReading';

export type StudyRecord = Pick<ResearchRecord, 'type' | 'query' | 'content'> & { id?: string };

/** "analyze" is the older name. */
const ANALYSIS_TYPES = ['analyze', 'bible_analyze'];
/** The kinds of record that belong to the study of Scripture. */
export const STUDY_RECORD_TYPES = ['study', ...ANALYSIS_TYPES, 'bible_chat'];

/** The newest first. */
export async function listSavedStudies(): Promise<ResearchRecord[]> {
  const { data } = await api.getRecords();
  return data.filter(({ type }) => STUDY_RECORD_TYPES.includes(type));
}

/** A list may leave out what a record holds. */
export const readSavedStudy = async (id: string): Promise<ResearchRecord> => (await api.getRecordDetails(id)).data;

const text = (value: unknown): string => (typeof value === 'string' || typeof value === 'number' ? String(value) : '');

function savedPassage(value: unknown): VersionPassage[] {
  if (!isPlainObject(value) || !Array.isArray(value.verses)) return [];
  const verses = value.verses.filter(isPlainObject).map((verse) => ({
    num: text(verse.num),
    text: text(verse.text),
    ...(verse.userModified === true && { userModified: true }),
  }));
  const { originalLang, textSource } = value;
  return [
    {
      version: text(value.version),
      verses,
      ...((textSource === 'offline' || textSource === 'api' || textSource === 'llm') && { textSource }),
      ...((originalLang === 'he' || originalLang === 'gr') && { originalLang }),
    },
  ];
}

const savedWord = (value: Record<string, unknown>): WordAnalysis => ({
  word: text(value.word),
  original: text(value.original),
  pronunciation: text(value.pronunciation),
  root: text(value.root),
  source: text(value.source),
  meaning: text(value.meaning),
});

/** Shows the texts and words of a saved comparison; false when the record holds none. */
function restoreStoredStudy({ query, content }: StudyRecord): boolean {
  const study = parseJsonLoose(content);
  if (!isPlainObject(study) || !Array.isArray(study.results)) return false;
  const passages = study.results.flatMap(savedPassage);
  if (!passages.length) return false;
  const words = Array.isArray(study.wordAnalysis) ? study.wordAnalysis.filter(isPlainObject).map(savedWord) : [];
  showSavedPassages(query, passages, words);
  return true;
}

/** The analysis that a record holds; null when there is nothing in it to read. */
export function parseSavedAnalysis({ query, content }: StudyRecord): BibleStudyResult | null {
  const saved = parseJsonLoose(content);
  if (!isPlainObject(saved)) return null;
  const result = normalizeBibleStudyResult(saved, query);
  const { summary, intentions, wordStudies } = result;
  const illustrations = result.illustrations
    .filter(isPlainObject)
    .map((card) => ({ ...card, title: text(card.title), content: text(card.content) }));
  const hasText =
    summary ||
    Object.values(intentions).some(Boolean) ||
    illustrations.some(({ title, content }) => title || content) ||
    wordStudies.some(({ word, meaning }) => word || meaning);
  return hasText ? { ...result, illustrations } : null;
}

/** The newest readable analysis of just this passage, however its record writes the reference. */
export async function findSavedAnalysis(passage: PassageReference): Promise<BibleStudyResult | null> {
  const keyOf = (named: PassageReference | null) => named && formatReferenceParts(named, 'ko');
  try {
    for (const record of await listSavedStudies()) {
      if (!ANALYSIS_TYPES.includes(record.type) || keyOf(readPassage(record.query)) !== keyOf(passage)) continue;
      const analysis = parseSavedAnalysis(await readSavedStudy(record.id).catch(() => record));
      if (analysis) return analysis;
    }
  } catch (error) {
    console.warn('[bible] the saved analyses could not be read', error);
  }
  return null;
}

type OpenedStudy = { view: 'read' | 'chat' } | { view: 'deep'; analysis: BibleStudyResult };

/** Opens a record with what was saved in it, without asking the AI again; null when it holds nothing to show. */
export function openHistoryRecord(record: StudyRecord): OpenedStudy | null {
  if (record.type === 'study') {
    const isOpened = restoreStoredStudy(record) || !record.query || setPassageFromText(record.query);
    return isOpened ? { view: 'read' } : null;
  }
  const analysis = record.type === 'bible_chat' ? null : parseSavedAnalysis(record);
  if (record.type !== 'bible_chat' && !analysis) return null;
  setPassageFromText(record.query);
  return analysis ? { view: 'deep', analysis } : { view: 'chat' };
}
