import { grammarTexts } from '../../i18n';
import type { AppLocale } from '../../platform';

type Words = Readonly<Record<string, string>>;

/** The words for these letters, without those that stand for nothing worth telling. */
const read = (...letters: [Words, string | undefined][]): string =>
  letters.flatMap(([words, letter = '']) => (Object.hasOwn(words, letter) ? (words[letter] ?? []) : [])).join(' ');
const listed = (groups: readonly string[]): string => groups.filter(Boolean).join(', ');

/** Such as "V-PAI-3S", and "CONJ + G1565=D-NSM" for two words in one. */
function readGreek(part: string, { person, number, gender, greek }: ReturnType<typeof grammarTexts>): string {
  const [kind = '', ...fields] = part.replace(/^G\d+=/, '').split('-');
  const [, tense, voice, mood] = (kind === 'V' && /^2?(.)(.)(.)$/.exec(fields.shift() ?? '')) || [];
  const form = kind.length > 1 ? '' : (fields.shift() ?? '');
  const [, who, whose, role, count, sex] = /^(\d?)([SP]?)([NGDAV]?)([SP]?)([MFN]?)$/.exec(form) ?? [];
  return listed([
    read([greek.kind, kind]),
    read([greek.tense, tense], [greek.voice, voice], [greek.mood, mood]),
    read([person, who], [number, whose?.toLowerCase()]),
    read([greek.case, role], [number, count?.toLowerCase()], [gender, sex?.toLowerCase()]),
    read([greek.more, fields[0]]),
  ]);
}

/** Such as "Vqw3ms". */
function readHebrew(part: string, stems: Words, texts: ReturnType<typeof grammarTexts>): string {
  const { person, number, gender, hebrew } = texts;
  const kind = part.slice(0, 2) in hebrew.kind ? part.slice(0, 2) : part.slice(0, 1);
  const isVerb = kind === 'V';
  const [, who, sex, count, state] = /^(\d?)(.?)(.?)(.?)$/.exec(part.slice(isVerb ? 3 : 2)) ?? [];
  return listed([
    read([hebrew.kind, kind]),
    isVerb ? read([stems, part[1]], [hebrew.form, part[2]]) : '',
    read([person, who], [gender, sex], [number, count], [hebrew.state, state]),
  ]);
}

/** Kinds of words in the lexicon, by the letters that the tagged text has for them. */
const LEXICON_KINDS: Words = {
  N: 'N',
  V: 'V',
  A: 'A',
  Adv: 'D',
  Prep: 'R',
  Conj: 'C',
  Intj: 'Tj',
  Intg: 'Ti',
  Neg: 'Tn',
  Part: 'T',
  Cond: 'T',
  PerP: 'Pp',
  DemP: 'Pd',
  RelP: 'Pr',
  IndP: 'Pf',
};

/** Such as "H:N-M" and "N:N-M-P" of the lexicon's Hebrew and Aramaic words. */
function readLexicon(part: string, { gender, greek, hebrew }: ReturnType<typeof grammarTexts>): string {
  const [, kind = '', sex = '', type] =
    /^[HAN]:([A-Z][A-Za-z]*)(?:-([MF]?)(?:\/F|[SP])?)?(?:-([A-Z]+))?$/.exec(part) ?? [];
  const word = read([hebrew.kind, LEXICON_KINDS[kind]]);
  return word && listed([word, read([gender, sex.toLowerCase()]), read([greek.more, type])]);
}

function readCode(code: string, texts: ReturnType<typeof grammarTexts>): string {
  const inLexicon = code.split(' / ').map((part) => readLexicon(part, texts));
  if (inLexicon.every(Boolean)) return inLexicon.join(' / ');
  const greek = code.split(' + ').map((part) => readGreek(part, texts));
  if (greek.every(Boolean)) return greek.join(' + ');
  const { stem, aramaicStem } = texts.hebrew;
  const [, language, parts = ''] = /^([HA])([A-Z].*)$/.exec(code) ?? [];
  const hebrew = parts.split('/').map((part) => readHebrew(part, language === 'A' ? aramaicStem : stem, texts));
  return hebrew.every(Boolean) ? hebrew.join(' + ') : code;
}

/** The grammar codes of the tagged texts in words. What others wrote stays as it is. */
export const explainGrammar = (codes: string, locale: AppLocale): string =>
  codes
    .split(' · ')
    .map((code) => readCode(code, grammarTexts(locale)))
    .join(' · ');
