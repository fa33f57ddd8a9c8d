/*
 * Finds the study result inside a stored item, whose `data` may be an object, JSON text or another
 * saved item. `extractResearchPayload` tries `data` first and then the item itself; each is
 * unwrapped, checked against the shape of its type and brought to the form used for that type.
 * What fits no shape is mostly still handed back if it has members.
 */
import { isPlainObject, parseJsonLoose } from '../../platform';

type Fields = Record<string, unknown>;

/**
 * An empty string counts too, so `{ term: '' }` is a dictionary result.
 */
const isText = (value: unknown) => typeof value === 'string';
const anyText =
  (...names: string[]) =>
  (fields: Fields) =>
    names.some((name) => isText(fields[name]));

/** What a result of each type shows; any other type is a record with at least one member. */
const SHAPES: Record<string, (fields: Fields) => boolean> = {
  passage_comparison: ({ comparisons }) => Array.isArray(comparisons),
  encyclopedia: (fields) => isPlainObject(fields.textData) || anyText('term', 'summary')(fields),
  dictionary: anyText('originalWord', 'term'),
  worldview: anyText('topic', 'factualSummary'),
  analysis: (fields) =>
    anyText('passage', 'coreMessage', 'historicalContext')(fields) || isPlainObject(fields.intentions),
  exploration: anyText('query', 'authorIntent', 'godIntent', 'biblicalIntent'),
  book_analysis: anyText('bookName', 'overview'),
};

const isResearchPayloadShape = (type: string, value: unknown): value is Fields =>
  isPlainObject(value) && (SHAPES[type] ?? ((fields) => Object.keys(fields).length > 0))(value);

/** Saved items were at times saved again inside others; no more of them than this are taken off. */
const DEEPEST_WRAPPER = 8;

/**
 * Goes inward only while `data` itself looks like a saved item. A record that fits its type ends
 * the search even if it has such members; for a type without an entry in `SHAPES` any record with
 * members fits, so there one level is taken off.
 */
function unwrapResearchPayload(value: unknown, type: string): unknown {
  let record = parseJsonLoose(value);
  for (let level = 0; level < DEEPEST_WRAPPER; level++) {
    if (!isPlainObject(record) || record.data == null) return record;
    const data = parseJsonLoose(record.data);
    const isSavedItem = isPlainObject(data) && 'data' in data && ('type' in data || 'createdAt' in data);
    if (!isSavedItem || isResearchPayloadShape(type, data)) return data;
    record = data;
  }
  return record;
}

function normalizeResearchPayload(type: string, value: unknown): unknown {
  const payload = unwrapResearchPayload(value, type);
  if (type === 'passage_comparison' && Array.isArray(payload)) return payload;
  if (!isResearchPayloadShape(type, payload)) return undefined;
  if (type === 'passage_comparison') return payload.comparisons;
  // A bare text record such as `{ term: 'x' }` becomes `{ textData: { term: 'x' },
  // generatedImageUrl: null }`.
  if (type === 'encyclopedia' && !isPlainObject(payload.textData))
    return { textData: payload, generatedImageUrl: payload.generatedImageUrl || payload.imageData || null };
  return payload;
}

const hasMembers = (value: unknown): value is Fields => isPlainObject(value) && Object.keys(value).length > 0;

/** The result that a saved item carries, in whatever way the release that saved it wrapped it; undefined when none. */
export function extractResearchPayload(type: string, value: unknown): unknown {
  if (type === 'passage_comparison' && Array.isArray(value)) return value;
  if (!isPlainObject(value)) return undefined;
  const data = parseJsonLoose(value.data);
  const found = normalizeResearchPayload(type, data) ?? normalizeResearchPayload(type, value);
  if (found !== undefined) return found;
  // A result of an unexpected shape is kept rather than lost.
  if (Array.isArray(data) || hasMembers(data)) return data;

  // Without the item's own members, `{ title: 'only a title' }` leaves nothing, which gives
  // undefined.
  const { id, type: _type, title, createdAt, deletedAt, ...rest } = value;
  if (!hasMembers(rest)) return undefined;
  return normalizeResearchPayload(type, rest) ?? (type === 'passage_comparison' ? undefined : rest);
}
