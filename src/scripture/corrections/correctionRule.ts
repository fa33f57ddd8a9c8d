import { collapseSpaces, isPlainObject, toNfc } from '../../platform';

export type CorrectionKind = 'replace' | 'exclude' | 'synonym';

/** One rule of the user's correction dictionary. It changes what is shown or searched, never a stored text. */
export interface CorrectionRule {
  id: string;
  kind: CorrectionKind;
  /** The text to change, the search term, or the first of several words that mean the same. */
  from: string;
  /** The corrected text, the longer word that isn't meant, or the other words. */
  to: string;
  /** Only for "replace": the one resource that the rule is for; empty for all. */
  scope: string;
  scopeLabel?: string;
  enabled: boolean;
  createdAt: number;
  updatedAt: number;
}

export type CorrectionDraft = Pick<CorrectionRule, 'kind' | 'from' | 'to'> &
  Partial<Pick<CorrectionRule, 'scope' | 'scopeLabel'>>;

export const CORRECTION_KINDS: readonly CorrectionKind[] = ['replace', 'exclude', 'synonym'];

export const normalizeCorrectionText = (value: unknown): string => collapseSpaces(toNfc(value));

/** Texts with one key count as the same word. */
export const correctionCompareKey = (value: unknown): string =>
  normalizeCorrectionText(value).normalize('NFKC').toLocaleLowerCase();

export const randomBase36 = (length: number): string =>
  Math.random()
    .toString(36)
    .slice(2, 2 + length);
const newRuleId = () => `cr-${Date.now().toString(36)}-${randomBase36(6)}`;

/** Outside data as a rule; null when it makes none. */
export function normalizeCorrectionRule(value: unknown): CorrectionRule | null {
  if (!isPlainObject(value)) return null;
  const kind = CORRECTION_KINDS.find((known) => known === value.kind);
  const [from, to] = [normalizeCorrectionText(value.from), normalizeCorrectionText(value.to)];
  if (!kind || !from || (!to && kind !== 'replace')) return null;
  const scope = kind === 'replace' ? normalizeCorrectionText(value.scope) : '';
  const scopeLabel = scope && normalizeCorrectionText(value.scopeLabel);
  return {
    id: String(value.id ?? '') || newRuleId(),
    kind,
    from,
    to,
    scope,
    ...(scopeLabel && { scopeLabel }),
    enabled: value.enabled !== false,
    createdAt: Number(value.createdAt) || Date.now(),
    updatedAt: Number(value.updatedAt) || Date.now(),
  };
}

export const isSameCorrectionRule = (a: Omit<CorrectionDraft, 'scopeLabel'>, b: CorrectionDraft): boolean =>
  a.kind === b.kind &&
  correctionCompareKey(a.from) === correctionCompareKey(b.from) &&
  correctionCompareKey(a.to) === correctionCompareKey(b.to) &&
  (a.scope ?? '') === (b.scope ?? '');

export const splitSynonyms = (text: string): string[] => text.split(/[,，=、/]/);

/** The words that a synonym rule groups, by their compare keys. */
export const correctionSynonymGroup = ({ from, to }: Pick<CorrectionRule, 'from' | 'to'>): string[] => [
  ...new Set([from, ...splitSynonyms(to)].map(correctionCompareKey).filter(Boolean)),
];
