import { escapeRegExp } from '../../platform';
import { getCorrectionDictionaryVersion, getCorrectionRules } from './correctionDictionary';
import { normalizeCorrectionText } from './correctionRule';

/** The resource that a text belongs to, by each of its names; none: only rules for all resources apply. */
export type CorrectionScopes = string | readonly string[];

/** A space in the source stands for any white space, also a line break. */
export const correctionSourcePattern = (source: string): string =>
  normalizeCorrectionText(source).split(' ').map(escapeRegExp).join('\\s+');

interface Replacer {
  pattern: RegExp;
  targets: readonly string[];
}

const MOST_REPLACERS = 200;
const replacers = new Map<string, Replacer | null>();
let compiledVersion = 0;

/** All rules for these scopes as one pattern, the longest source first: every verse on the screen passes it. */
function replacerFor(given: CorrectionScopes): Replacer | null {
  if (compiledVersion !== getCorrectionDictionaryVersion() || replacers.size > MOST_REPLACERS) replacers.clear();
  compiledVersion = getCorrectionDictionaryVersion();
  const scopes = [...new Set([given].flat().map(normalizeCorrectionText).filter(Boolean))];
  const key = scopes.join('\u0001');
  const known = replacers.get(key);
  if (known !== undefined) return known;
  const rules = getCorrectionRules()
    .filter(({ kind, enabled, scope }) => kind === 'replace' && enabled && (!scope || scopes.includes(scope)))
    .sort((a, b) => b.from.length - a.from.length);
  const replacer = rules.length
    ? {
        pattern: new RegExp(rules.map(({ from }) => `(${correctionSourcePattern(from)})`).join('|'), 'g'),
        targets: rules.map(({ to }) => to),
      }
    : null;
  replacers.set(key, replacer);
  return replacer;
}

/** The text as the user's replace rules want it shown. */
export function applyTextCorrections(text: string, scopes: CorrectionScopes = []): string {
  const replacer = text ? replacerFor(scopes) : null;
  if (!replacer) return text;
  return text.replace(
    replacer.pattern,
    (_match, ...groups) => replacer.targets[groups.findIndex((group) => group !== undefined)] ?? '',
  );
}

export const hasCorrectionReplaceRules = (scopes: CorrectionScopes = []): boolean => replacerFor(scopes) !== null;
