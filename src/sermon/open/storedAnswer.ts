import type { SermonRecord } from '../../api';
import { type Fields, without } from '../records/sermonRow';
import { looksLikeSermonJson } from '../text/aiRepair';
import { finalizeGeneratedSermon } from '../text/generatedSermon';
import { parseNestedJsonObject } from './jsonFields';
import { STORE_OWNED_FIELDS } from './saveQueue';

const isEmpty = (value: unknown) =>
  ['', '[]', '{}', 'null'].includes(typeof value === 'string' ? value.trim() : JSON.stringify(value ?? null));

/**
 * Some early drafts were stored as the AI had answered them, with JSON for a manuscript. Gives the fields of the sermon
 * that it holds; null for any other manuscript.
 */
export function sermonInAnswer(record: SermonRecord): Fields | null {
  const answer = looksLikeSermonJson(record.content) ? parseNestedJsonObject(record.content) : null;
  if (!answer) return null;
  const own = Object.fromEntries(
    Object.entries(record).filter(([name, value]) => name !== 'content' && !isEmpty(value)),
  );
  return without(finalizeGeneratedSermon({ ...answer, ...own }), STORE_OWNED_FIELDS);
}
