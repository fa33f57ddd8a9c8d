import type { ScriptLine } from './scriptedModel';

let told = 0;

/** At least so many characters of paragraphs that no other call gives. */
export function prose(length: number): string {
  let text = '';
  while (text.length < length)
    text += `${++told}번째로 말씀드립니다. 하나님의 사랑은 우리보다 먼저 시작되었습니다.\n\n`;
  return `${text}아멘.`;
}

const hymns = ['304장', '305장', '310장', '은혜', '사랑'].map((title) => ({ type: 'hymn', title }));
const worship = () => ({ opening_prayer: prose(60), closing_prayer: prose(60), recommended_hymn: hymns });

export const sections = (letters: string, length: number) =>
  [...letters].map((letter) => ({
    title: `${letter}. 소제목`,
    minor_points: ['개요'],
    section_content: prose(length),
  }));

/** A one-point sermon of thirty minutes, with the fields that models like to add. */
export const wholeSermon = () => ({
  id: '1',
  status: 'published',
  created_at: '2020-01-01',
  title: '먼저 온 사랑',
  ...worship(),
  introduction: prose(960),
  conclusion: prose(960),
  tags: ['사랑', '은혜'],
  body: [{ point: 'I. 사랑', sub_points: sections('ABCDEF', 1013) }],
});

const studies = Array.from({ length: 6 }, (_, at) => ({ title: `연구 ${at}` }));

/** Answers every request of writing a Korean sermon of up to thirty minutes. */
export const sermonScript: readonly ScriptLine[] = [
  { when: '한 번의 JSON으로', answer: wholeSermon },
  {
    when: '{"slots":',
    answer: (prompt) => ({ slots: [...prompt.matchAll(/- id "(.+?)"/g)].map(([, id]) => ({ id, text: prose(1013) })) }),
  },
  { when: /작성 칸: |만 낭독 문장으로/, answer: () => prose(1013) },
  { when: '[설교 기도문·찬송', answer: worship },
  {
    when: /배경연구|원어연구|핵심구절/,
    answer: { historical_context: studies, word_studies: studies, core_verses: studies },
  },
];
