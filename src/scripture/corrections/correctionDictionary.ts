import { correctionTexts } from '../../i18n';
import { announce, fillTextPlaceholders, jsonReader, onAppEvent, pickTexts, storedValue } from '../../platform';
import { forgetSearchedText } from '../bundles/bundleMemory';
import {
  type CorrectionDraft,
  type CorrectionRule,
  correctionCompareKey,
  correctionSynonymGroup,
  isSameCorrectionRule,
  normalizeCorrectionRule,
  normalizeCorrectionText,
  randomBase36,
} from './correctionRule';

const stored = storedValue<readonly CorrectionRule[]>({
  key: 'halvenmoor.correction_dictionary.v1',
  read: jsonReader((list) =>
    Array.isArray(list) ? list.flatMap((entry) => normalizeCorrectionRule(entry) ?? []) : undefined,
  ),
  write: JSON.stringify,
  fallback: [],
  keepsUnreadable: true,
});

let cached: readonly CorrectionRule[] | null = null;
let version = 0;

/** The same array until the next change. */
export function getCorrectionRules(): readonly CorrectionRule[] {
  cached ??= stored.get();
  return cached;
}

/** Grows with every change, also one of another window. */
export const getCorrectionDictionaryVersion = (): number => version;

function tellChanged(): void {
  cached = null;
  version += 1;
  forgetSearchedText();
  announce('halvenmoor-correction-dictionary-changed', { version });
}

// Another window changed the rules, or cleared the whole store.
globalThis.addEventListener?.('storage', ({ key }) => {
  if (key === stored.key || key === null) tellChanged();
});

export const subscribeCorrectionDictionary = (listener: () => void): (() => void) =>
  onAppEvent('halvenmoor-correction-dictionary-changed', listener);

/** Starts from what is stored, not from what this window remembers: another one may have changed it. */
function changeRules(edit: (rules: readonly CorrectionRule[]) => readonly CorrectionRule[]): void {
  if (!stored.set(edit(stored.get()))) throw new Error(pickTexts(correctionTexts).notSaved);
  tellChanged();
}

/** Puts a new rule first; null when the draft makes none. Throws a readable error when it can't be stored. */
export function addCorrectionRule(draft: CorrectionDraft): CorrectionRule | null {
  const rule = normalizeCorrectionRule(draft);
  if (rule) changeRules((rules) => [rule, ...rules]);
  return rule;
}

export function updateCorrectionRule(id: string, patch: Partial<CorrectionRule>): void {
  changeRules((rules) =>
    rules.map((rule) => {
      if (rule.id !== id) return rule;
      const { createdAt } = rule;
      return normalizeCorrectionRule({ ...rule, ...patch, id, createdAt, updatedAt: Date.now() }) ?? rule;
    }),
  );
}

export const removeCorrectionRule = (id: string): void =>
  changeRules((rules) => rules.filter((rule) => rule.id !== id));

/** Why a draft can't be saved, in the user's words; null when it can. */
export function validateCorrectionDraft(draft: CorrectionDraft, editingId?: string): string | null {
  const { invalid } = pickTexts(correctionTexts);
  const [from, to] = [normalizeCorrectionText(draft.from), normalizeCorrectionText(draft.to)];
  const [term, word] = [correctionCompareKey(from), correctionCompareKey(to)];
  if (draft.kind === 'replace') {
    if (from.length < 2) return invalid.shortSource;
    if (from === to) return invalid.sameText;
  } else if (draft.kind === 'exclude') {
    if (term.length < 2) return invalid.shortTerm;
    if (!word.includes(term)) return fillTextPlaceholders(invalid.termNotInside, { term: from });
    if (word === term) return invalid.sameTerm;
  } else if (correctionSynonymGroup({ from, to }).length < 2) {
    return invalid.fewWords;
  }
  const scope = draft.kind === 'replace' ? normalizeCorrectionText(draft.scope) : '';
  const exists = getCorrectionRules().some(
    (rule) => rule.id !== editingId && isSameCorrectionRule(rule, { ...draft, from, to, scope }),
  );
  return exists ? invalid.exists : null;
}

/** Adds the rules of a file that aren't there yet. Throws when it isn't such a file. */
export function importCorrectionDictionary(text: string): { added: number; skipped: number } {
  const file = JSON.parse(text);
  const list: unknown = Array.isArray(file) ? file : file?.rules;
  if (!Array.isArray(list)) throw new Error(pickTexts(correctionTexts).notAFile);
  const withAdded = (present: readonly CorrectionRule[]) => {
    const rules = [...present];
    for (const entry of list) {
      const rule = normalizeCorrectionRule(entry);
      if (!rule || rules.some((known) => isSameCorrectionRule(known, rule))) continue;
      if (rules.some(({ id }) => id === rule.id)) rule.id += `-${randomBase36(4)}`;
      rules.push(rule);
    }
    return rules;
  };
  const present = getCorrectionRules();
  const added = withAdded(present).length - present.length;
  if (added) changeRules(withAdded);
  return { added, skipped: list.length - added };
}

export const exportCorrectionDictionary = (): string =>
  JSON.stringify(
    {
      format: 'halvenmoor-correction-dictionary',
      version: 1,
      exportedAt: new Date().toISOString(),
      rules: getCorrectionRules(),
    },
    null,
    2,
  );
