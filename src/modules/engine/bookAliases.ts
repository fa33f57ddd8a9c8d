import { normalizeBookValue } from '../../scripture/references';

/** The canonical name for a Korean or English name or abbreviation; other text stays as it is. Null when it is blank. @public */
export const resolveKoreanBookAlias = (value: unknown): string | null =>
  normalizeBookValue(String(value ?? '')) || null;
