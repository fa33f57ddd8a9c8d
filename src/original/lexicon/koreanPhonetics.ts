// What each letter or pair sounds like, in single Hangul letters. A whole syllable stands as it is.
const LETTERS =
  'a ㅏ,e ㅔ,i ㅣ,o ㅗ,u ㅜ,y ㅣ,x ㄱㅅ,b ㅂ,c ㄱ,d ㄷ,f ㅍ,g ㄱ,h ㅎ,j ㅈ,k ㅋ,l ㄹ,m ㅁ,n ㄴ,p ㅍ,q ㅋ,r ㄹ,s ㅅ,t ㅌ,v ㅂ,z ㅅ';
// Two vowels are read one after the other, as Koreans write them: 카이로스, 코이노니아. Only these two are one sound.
const GREEK = 'ou ㅜ,eu ㅠ,ch ㅋ,th ㅌ,ph ㅍ,kh ㅋ,sh ㅅ,rh ㄹ,ps ㅍㅅ,ng ㅇ';
const HEBREW = 'ts 츠,tz 츠,sh ㅅ,ch ㅎ,kh ㅎ,th ㅌ,ph ㅍ,qu ㅋ,w ㅜ';

function soundTable(ownSounds: string) {
  const rows = `${ownSounds},${LETTERS}`.split(',').map((row) => row.split(' '));
  const sounds = new Map(rows.map(([letters = '', sound = '']) => [letters, sound]));
  const pattern = new RegExp([...sounds.keys()].join('|').replace('|y|', '|(?<!i)y|'), 'g');
  return { sounds, pattern };
}
const TABLES = { greek: soundTable(GREEK), hebrew: soundTable(HEBREW) };

const FOLDED: Readonly<Record<string, string>> = { ā: 'a', ă: 'a', ē: 'e', ī: 'i', ō: 'o', ū: 'u' };

// In Unicode's order.
const INITIALS = 'ㄱㄲㄴㄷㄸㄹㅁㅂㅃㅅㅆㅇㅈㅉㅊㅋㅌㅍㅎ';
const MEDIALS = 'ㅏㅐㅑㅒㅓㅔㅕㅖㅗㅘㅙㅚㅛㅜㅝㅞㅟㅠㅡㅢㅣ';
const FINAL_NG = 21;

const syllable = (initial: string, medial: string, final: number) =>
  String.fromCharCode(0xac00 + (INITIALS.indexOf(initial) * 21 + MEDIALS.indexOf(medial)) * 28 + final);

/** How a Korean reader says a word: "agapē" is 아가페. Only the Greek "ng" closes a syllable. */
export function transliterationToHangul(transliteration: string | null | undefined, language?: string | null): string {
  const { sounds, pattern } = TABLES[language === 'hebrew' ? 'hebrew' : 'greek'];
  const plain = (transliteration ?? '')
    .toLowerCase()
    .replace(/[āăēīōū]/g, (letter) => FOLDED[letter] ?? letter)
    .replace(/([aeiouy])\1+/g, '$1');
  return (plain.match(pattern) ?? [])
    .map((letters) => sounds.get(letters))
    .join('')
    .replace(/ㅇ(?=[ㅏ-ㅣ])/g, 'ㅇㄱ')
    .replace(/(?=[ㄱ-ㅣ])([ㄱ-ㅎ])?([ㅏ-ㅣ])?(ㅇ)?/g, (_, initial = 'ㅇ', medial = 'ㅡ', ng) =>
      syllable(initial, medial, ng ? FINAL_NG : 0),
    );
}
