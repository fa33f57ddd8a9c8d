import type { SermonRecord } from '../../api';
import type { Fields } from '../../platform';
import { finalizeGeneratedSermon } from '../documents/generatedSermon';
import { writtenSections } from '../documents/sections';
import { without } from '../records/sermonRow';
import { manuscriptFromSermonJson, readSermonJson, withSermonFields } from '../text/aiRepair';
import { longestText } from '../text/paragraphs';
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
  const { content: text, ...held } = { ...withSermonFields(answer), ...own };
  // It may be the body alone.
  const content = text && longestText(text, manuscriptFromSermonJson({ ...held, content: text, body: [] }));
  const sermon = finalizeGeneratedSermon({ ...held, content });
  return writtenSections(sermon).sermonMain ? without(sermon, STORE_OWNED_FIELDS) : null;
}
