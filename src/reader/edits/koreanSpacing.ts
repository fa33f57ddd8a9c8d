import { splitLettersAndGaps } from '../../scripture';

/** In the order in which the user is shown them. */
export const SPACING_RULES = [
  'no-space-before-punct',
  'space-after-punct',
  'collapse-space',
  'trim-space',
  'no-space-inside-bracket',
  'join-split-word',
] as const;
export type SpacingRule = (typeof SPACING_RULES)[number];

/** Joining words may join what belongs apart, so the user must ask for it. */
export const defaultSpacingRuleIds = (includeSuggest = false): SpacingRule[] =>
  SPACING_RULES.filter((rule) => includeSuggest || rule !== 'join-split-word');

const SENTENCE_MARK = /^[.,?!;:]/;
const CLOSING_MARK = /^[)\]}”’」』》〉）］]/;
const OPENING_MARK = /^[([{“‘「『《〈（［]/;
const HANGUL = /^[\u3131-\u318E\uAC00-\uD7A3]/;
const NUMBER_OR_LATIN = /^[\p{Nd}\p{Script=Latin}]/u;

/** Common words that line breaks and text extraction split. */
const SPLIT_WORDS = ['하나님', '그리스도', '이스라엘', '예루살렘'].flatMap((word) =>
  [1, 2].map((split) => ({ letters: [...word], split })),
);

interface GapChange {
  at: number;
  rule: SpacingRule;
}

/** What one rule makes of the gap at `at`; the first that acts decides. */
function correctGap(letters: readonly string[], gap: string, at: number, isOn: (rule: SpacingRule) => boolean) {
  const [beforeLast = '', last = '', next = ''] = [letters[at - 2], letters[at - 1], letters[at]];
  const change = (rule: SpacingRule, corrected: string) => ({ rule, corrected });
  if (!gap) {
    const isAfterSentence = SENTENCE_MARK.test(last) && HANGUL.test(beforeLast) && HANGUL.test(next);
    return isAfterSentence && isOn('space-after-punct') ? change('space-after-punct', ' ') : null;
  }
  if (!last || !next) return isOn('trim-space') ? change('trim-space', '') : null;
  // "3 : 16" and "v. 2" are left alone.
  if (!NUMBER_OR_LATIN.test(last) && !NUMBER_OR_LATIN.test(next)) {
    const closes = CLOSING_MARK.test(next);
    if ((closes || SENTENCE_MARK.test(next)) && isOn('no-space-before-punct')) {
      return change('no-space-before-punct', '');
    }
    if ((closes || OPENING_MARK.test(last)) && isOn('no-space-inside-bracket')) {
      return change('no-space-inside-bracket', '');
    }
  }
  return gap !== ' ' && isOn('collapse-space') ? change('collapse-space', ' ') : null;
}

/** Gaps in which a word was split: it must begin a word, and be whole but for this one gap. */
function findSplitWords(letters: readonly string[], gaps: readonly string[]): number[] {
  return SPLIT_WORDS.flatMap((word) =>
    letters.flatMap((_, start) => {
      const isWord = word.letters.every((letter, index) => letters[start + index] === letter);
      if (!isWord || (start > 0 && !gaps[start])) return [];
      const isSplitOnce = word.letters.every(
        (_, index) => index === 0 || !gaps[start + index] === (index !== word.split),
      );
      return isSplitOnce ? start + word.split : [];
    }),
  );
}

/** The text with its spaces put right, and the rules that did it; its letters never change. */
export function correctKoreanSpacing(
  text: string,
  rules: readonly SpacingRule[],
): { text: string; rules: SpacingRule[] } {
  const { letters, gaps } = splitLettersAndGaps(text);
  const changes: GapChange[] = [];
  if (!letters.length) return { text, rules: [] };
  const isOn = (rule: SpacingRule) => rules.includes(rule);
  const corrected = gaps.map((gap, at) => {
    const change = correctGap(letters, gap, at, isOn);
    if (change) changes.push({ at, rule: change.rule });
    return change ? change.corrected : gap;
  });
  if (isOn('join-split-word')) {
    for (const at of findSplitWords(letters, corrected)) {
      if (changes.some((change) => change.at === at)) continue;
      corrected[at] = '';
      changes.push({ at, rule: 'join-split-word' });
    }
  }
  if (!changes.length) return { text, rules: [] };
  return {
    text: corrected.map((gap, at) => gap + (letters[at] ?? '')).join(''),
    rules: [...new Set(changes.sort((a, b) => a.at - b.at).map(({ rule }) => rule))],
  };
}
