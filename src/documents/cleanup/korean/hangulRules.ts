import { atFirstUse } from '../atFirstUse';

type Rule = (text: string) => string;

const readPattern = (match: string): string =>
  match.replaceAll('_', '\\s+').replaceAll('~', '\\s*').replace('W2', '([가-힣]{2,})').replace('W', '([가-힣]+)');

function rule([match, result]: readonly [string, string]): Rule {
  const pattern = readPattern(match);
  if (!match.startsWith('W')) {
    const places = new RegExp(pattern, 'g');
    return (text) => text.replace(places, result);
  }
  const afterWord = new RegExp(pattern.replace(/^\([^)]*\)/, ''));
  // The second branch takes a run that doesn't fit as a whole; trying it from each of its letters would cost its square.
  const places = new RegExp(`${pattern}|[가-힣]+`, 'g');
  return (text) =>
    afterWord.test(text)
      ? text.replace(places, (whole, ...groups: (string | undefined)[]) =>
          groups[0] === undefined ? whole : result.replace(/\$(\d)/g, (_, n) => groups[n - 1] ?? ''),
        )
      : text;
}

/**
 * Replacements that run in their order, each over the whole text. In a match "_" means blanks, "~" blanks or none, and
 * a leading "W" the Hangul before it, as long as possible ("W2": at least two syllables), which the result calls $1.
 */
export function hangulRules(rows: readonly (readonly [match: string, result: string])[]): Rule {
  const rules = atFirstUse(() => rows.map(rule));
  return (text) => rules().reduce((result, apply) => apply(result), text);
}
