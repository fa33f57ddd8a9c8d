/** The two forms of a particle, after a word that ends in a consonant and after one that ends in a vowel. */
const FORMS: Readonly<Record<string, readonly [string, string]>> = {
  '이(가)': ['이', '가'],
  '을(를)': ['을', '를'],
  '은(는)': ['은', '는'],
  '과(와)': ['과', '와'],
  '(으)로': ['으로', '로'],
  '(이)나': ['이나', '나'],
};
const BOTH_FORMS = /([\p{L}\p{N}])([^\p{L}\p{N}\s(]*)(이\(가\)|을\(를\)|은\(는\)|과\(와\)|\(으\)로|\(이\)나)/gu;
/** As they are read: 영 일 이 삼 사 오 육 칠 팔 구; L M N R end in a consonant. */
const SPOKEN_WITH_FINAL = /[013678LMNRlmn]/;
const SPOKEN_WITH_L = /[178LRl]/;

function finalOf(letter: string): 'none' | 'l' | 'other' {
  const at = letter.charCodeAt(0) - 0xac00;
  if (at >= 0 && at < 11_172) return at % 28 === 0 ? 'none' : at % 28 === 8 ? 'l' : 'other';
  if (SPOKEN_WITH_L.test(letter)) return 'l';
  return SPOKEN_WITH_FINAL.test(letter) ? 'other' : 'none';
}

/** "책을(를)" becomes "책을": Korean texts write both forms after a name that is filled in, also behind its quotation mark. */
export const chooseParticles = (text: string): string =>
  text.replace(BOTH_FORMS, (_, letter: string, marks: string, particle: string) => {
    const [afterConsonant, afterVowel] = FORMS[particle] ?? [particle, particle];
    const final = finalOf(letter);
    const isLight = final === 'none' || (final === 'l' && particle === '(으)로');
    return letter + marks + (isLight ? afterVowel : afterConsonant);
  });
