import { extractQueryTerms, normalizeQueryText } from './queryText';

/** The place of a feature: 32-bit FNV-1a over its UTF-16 units. Stored vectors depend on it, so it never changes. */
function slotOf(feature: string, slots: number): number {
  let hash = 2166136261;
  for (let at = 0; at < feature.length; at++) hash = Math.imul(hash ^ feature.charCodeAt(at), 16777619);
  return (hash >>> 0) % slots;
}

/** What a text is about, as a vector of its words and letter groups; the same on every device. */
export function createLocalEmbedding(text: string, dimensions = 128): number[] {
  const vector = new Array<number>(dimensions).fill(0);
  const add = (feature: string) => {
    const slot = slotOf(feature, dimensions);
    vector[slot] = (vector[slot] ?? 0) + 1;
  };
  extractQueryTerms(text).forEach(add);
  const flat = normalizeQueryText(text).replaceAll(' ', '_');
  for (let at = 0; at + 3 <= flat.length; at++) add(flat.slice(at, at + 3));
  const length = Math.sqrt(vector.reduce((sum, value) => sum + value * value, 0)) || 1;
  return vector.map((value) => value / length);
}

/** How close two texts are in meaning, from 0 to 1. */
export function cosineSimilarity(a: readonly number[], b: readonly number[]): number {
  const sum = a.reduce((total, value, at) => total + value * (b[at] ?? 0), 0);
  return Math.min(Math.max(sum, 0), 1);
}
