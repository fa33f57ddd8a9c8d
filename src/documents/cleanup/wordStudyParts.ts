// What an AI tells of a word: labelled parts, which may run together in one paragraph.
import { trimmedTextOf } from '../../platform';

/** The label under which a field stands inside a meaning. */
export const WORD_STUDY_FIELD_LABELS = {
  grammar: '문법/형태:',
  tense: '시제/상/태:',
  etymology: '어원/어근:',
  meaning: '뜻과 주해:',
  image: '단어 이미지:',
  situation: '본문 상황:',
  application: '설교 적용:',
} as const;

export const WORD_STUDY_LABELS: readonly string[] = [
  ...Object.values(WORD_STUDY_FIELD_LABELS),
  ...['어근 및 고대 기원:', '심층적 신학의미:', 'Root and ancient origin:', 'Theological meaning in depth:'],
];

const BEFORE_LABEL = new RegExp(`(?=${WORD_STUDY_LABELS.join('|')})`);
const PERSPECTIVE =
  '(?:사전적|신학적|구속사적|설교적|실용적|실교적)(?:으로)?[는 ]|문맥(?:상|적으로)?[는 ]|본문(?:에서| 상)';
const DIVISIONS = [/\n\s*\n/, BEFORE_LABEL, new RegExp(String.raw`(?<=[.!?…])\s+(?=${PERSPECTIVE})`)];

const partsOf = (text: string, division: RegExp) =>
  text
    .split(division)
    .map((part) => part.trim())
    .filter(Boolean);

export const splitAtWordStudyLabels = (text: string): string[] => partsOf(text, BEFORE_LABEL);

/** By the first sign that divides the text: blank lines, labels, or a change of perspective. */
export function splitWordStudyParagraphs(value: string): string[] {
  const text = value.trim();
  return DIVISIONS.map((division) => partsOf(text, division)).find((parts) => parts.length > 1) ?? (text ? [text] : []);
}

type WordAnalysis = Partial<
  Record<'word' | 'original' | 'pronunciation' | 'root' | 'source' | 'meaning' | 'visualImage', string>
>;

/** A word with all that is told of it, in its parts. */
export function wordStudyCopyText(entry: WordAnalysis): string {
  const [original, sound] = [trimmedTextOf(entry.original), trimmedTextOf(entry.pronunciation)];
  const form = original && sound && !original.includes('(') ? `${original} (${sound})` : `${original} ${sound}`;
  const meaning = splitWordStudyParagraphs(entry.meaning ?? '');
  return [entry.word, form, entry.root, entry.source, ...meaning, entry.visualImage]
    .map(trimmedTextOf)
    .filter(Boolean)
    .join('\n\n');
}
