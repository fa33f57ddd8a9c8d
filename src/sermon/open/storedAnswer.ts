import type { SermonRecord } from '../../api';
import { writtenSections } from '../documents/sections';
import { type Fields, without } from '../records/sermonRow';
import { readSermonJson } from '../text/aiRepair';
import { finalizeGeneratedSermon } from '../text/generatedSermon';
import { longestText } from '../text/paragraphs';
import { parseNestedJsonObject } from './jsonFields';
import { STORE_OWNED_FIELDS } from './saveQueue';

const isEmpty = (value: unknown) =>
  ['', '[]', '{}', 'null'].includes(typeof value === 'string' ? value.trim() : JSON.stringify(value ?? null));

/**
 * Some early drafts were stored as the AI had answered them, with JSON for a manuscript. Gives the fields of the sermon
 * that it holds; null for any other manuscript, and where that would be left without a main text.
 */
export function sermonInAnswer(record: SermonRecord): Fields | null {
  const { sermon: answer = null, after = '' } = readSermonJson(record.content) ?? {};
  if (!answer || after) return null;
  const own = Object.fromEntries(
    Object.entries(record).filter(([name, value]) => name !== 'content' && !isEmpty(value)),
  );
  // Some have all of it under one name, as fields or as the finished text.
  const held = parseNestedJsonObject(answer.sermon) ?? { content: longestText(answer.content, answer.sermon) };
  const sermon = finalizeGeneratedSermon({ ...answer, ...held, ...own });
  return writtenSections(sermon).sermonMain ? without(sermon, STORE_OWNED_FIELDS) : null;
}
