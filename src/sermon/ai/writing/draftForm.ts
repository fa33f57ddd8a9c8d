import {
  type AnswerFields,
  type AnswerOf,
  choice,
  type Form,
  type FormField,
  group,
  list,
  proseOf,
  text,
  texts,
} from '../../../ai';
import { isEnglishAppLocale } from '../../../platform';
import { toRomanNumeral } from '../../text';
import { sectionTargetChars } from './lengths';
import { countPoints, type Draft, outlineSections, type SermonSectionSlot, type Shape, sectionChars } from './outline';
import type { Writing } from './sermonRequest';

/** A part that is read aloud, of at least so many characters. */
export const spoken = (korean: string, english: string, characters: number): FormField<string> =>
  text(
    `${korean}. 그대로 낭독할 완성된 문장으로 ${characters}자 이상`,
    `${english}. Complete sentences to be read aloud, at least ${characters} characters`,
  );

const story = (characters: number) =>
  text(
    `첫 줄에 [예화]라고 쓰고, 다음 줄부터 이야기 하나를 처음부터 끝까지 ${characters}자 이상`,
    `[Illustration] on the first line, then one story from its beginning to its end, at least ${characters} characters`,
  );

/** Asked for a story, a model begins another one. */
const restOfStory = (characters: number) =>
  text(
    `이미 쓴 이야기에 이어지는 나머지를 ${characters}자 이상. 다른 이야기를 시작하지 않음`,
    `The rest of the story that has begun, at least ${characters} characters. No other story`,
  );

/** What a section of the body is for, by its letter. The names alone mean something to those who know the methods. */
const ONE_POINT = {
  A: [
    '청중의 삶에서 출발해 중심 메시지가 답할 질문을 여는 도입',
    'An opening from the life of the hearers that raises the question which the central message answers',
  ],
  B: [
    '설교 전체가 말하는 한 문장과, 그것이 본문에서 나오는 까닭',
    'The one sentence that the whole sermon says, and why it comes from the passage',
  ],
  C: ['본문을 순서대로 풀이하여 그 한 문장을 설명', 'The passage explained in its order, as it leads to that sentence'],
  D: ['본문의 낱말과 문맥에서 찾은 근거', 'The evidence for it in the words and the context of the passage'],
  F: ['이번 주에 할 수 있는 구체적인 실천', 'Concrete steps that the hearers can take this week'],
} as const;
const MULTI_POINT = {
  A: ['이 대지의 절들이 말하는 것', 'What the verses of this point say'],
  B: ['그 절들이 하나님에 대해 드러내는 것', 'What they reveal about God'],
  C: ['본문이 듣는 이에게 요구하는 것', 'What the passage asks of its hearers'],
  D: ['오늘의 삶에서 그 요구에 응답하는 길', 'How the hearers answer it in their life today'],
  E: ['그 응답이 우리를 그리스도를 닮게 하는 모습', 'How this answer makes them more like Christ'],
} as const;

export function sectionField(
  { onePoint }: Shape,
  title: string,
  characters: number,
  isBegun = false,
): FormField<string> {
  const meanings: Readonly<Record<string, readonly [string, string]>> = onePoint ? ONE_POINT : MULTI_POINT;
  const [korean, english] = meanings[title.charAt(0)] ?? [];
  if (korean && english) return spoken(korean, english, characters);
  return (isBegun ? restOfStory : story)(characters);
}

const bodySections = (shape: Shape) =>
  group(
    Object.fromEntries(
      outlineSections(shape.onePoint).map(({ title }) => [title, sectionField(shape, title, sectionChars(shape))]),
    ),
  );

/** The preacher's own points have their names and verses. */
const headingFields = ({ approvedPoints }: Shape): Form =>
  approvedPoints?.length
    ? {}
    : {
        point: text('대지 제목. 절 범위는 쓰지 않음', 'The heading of the point, without its verses'),
        scripture_ref: text(
          '이 대지가 설명하는 절만. 예: 1–3절, 5절',
          'Only the verses that this point explains, such as vv. 1–3, 5',
        ),
      };

const storyOfPoint = () =>
  text(
    '이 대지를 돕는 짧은 이야기 4~6문장. 다른 칸에 쓴 내용은 되풀이하지 않음',
    'A short story for this point in 4–6 sentences that repeats nothing of its sections',
  );

/** The outline reads it, since models give a body in many ways. */
const asItCame = (field: FormField): FormField => ({ ...field, read: (value) => value });

const body = (shape: Shape) =>
  shape.onePoint
    ? asItCame(
        // Its heading is the central message.
        list('1', { sections: bodySections(shape) }),
      )
    : asItCame(
        list(String(countPoints(shape)), {
          ...headingFields(shape),
          sections: bodySections(shape),
          illustration: storyOfPoint(),
        }),
      );

export const prayer = (korean: string, english: string) =>
  text(`${korean}. 그대로 낭독할 기도문 5~8문장`, `${english}. 5–8 sentences to be prayed aloud`);

export const hymns = () =>
  list('5', {
    // First: of a song in one line, this is the line.
    title: text('번호 없이 제목만', 'Its title'),
    type: choice(
      ['hymn', 'ccm_hymn', 'ccm_praise'],
      '새찬송가 3곡은 hymn, 찬송 CCM은 ccm_hymn, 찬양 CCM은 ccm_praise',
      'the kind of song',
    ),
    number: {
      ...text('새찬송가의 장 번호 숫자. CCM은 빈 문자열', 'Its number'),
      read: (value) => /\d{1,3}/.exec(proseOf(value))?.[0] ?? '',
    },
    reason: text('이 설교에 어울리는 까닭 한 문장', 'Why it fits, in one sentence'),
  });

/** What the whole sermon says, in a few sentences. */
const ideaForm = ({ onePoint }: Shape): Form =>
  onePoint
    ? {
        big_idea: text('중심 메시지 한 문장', 'The central message in one sentence'),
        big_idea_subject: text('본문이 답하는 질문', 'The question that the passage answers'),
        big_idea_complement: text('그 질문에 대한 본문의 답', 'The answer of the passage'),
        central_question: text('청중이 품고 돌아갈 질문', 'The question that the hearers take home'),
        main_points: texts(
          '2~3',
          '중심 메시지를 받치는 본문의 근거 한 문장',
          'A reason from the passage, in one sentence',
        ),
        audience_application: text('청중이 할 일 한 문장', 'What the hearers are to do, in one sentence'),
      }
    : {
        theological_intent: text('본문이 드러내려는 것 한 문장', 'What the passage means to reveal, in one sentence'),
        sermon_core_question: text('설교가 답하는 질문', 'The question that the sermon answers'),
      };

/** The fields of it that the preacher has approved. */
export const approvedIdea = (writing: Writing): AnswerFields =>
  Object.fromEntries(
    Object.entries(writing.approved ?? {}).filter(([name, value]) => value && name in ideaForm(writing)),
  );

/**
 * A whole sermon. Each text is asked for once, nothing that the preacher has approved, and the conclusion after the body
 * that it concludes.
 */
export const draftForm = (shape: Writing) => ({
  title: text('설교 제목', 'The title of the sermon'),
  topic: text('본문의 핵심을 담은 짧은 구', 'What the passage is about, in a few words'),
  ...Object.fromEntries(Object.entries(ideaForm(shape)).filter(([name]) => !(name in approvedIdea(shape)))),
  introduction: spoken('서론', 'The introduction', sectionTargetChars(shape.minutes, 'intro')),
  body: body(shape),
  conclusion: spoken('결론', 'The conclusion', sectionTargetChars(shape.minutes, 'conclusion')),
  opening_prayer: prayer('시작 기도', 'The opening prayer'),
  closing_prayer: prayer('마침 기도', 'The closing prayer'),
  // The hymnals are Korean.
  ...(!isEnglishAppLocale() && { recommended_hymn: hymns() }),
  tags: texts('3~5', '찾기 쉬운 낱말', 'A word to find the sermon by'),
});

export type DraftAnswer = AnswerOf<ReturnType<typeof draftForm>>;

/** The rest of these sections, each by its id, and what else their points lack, by their numerals. */
export const missingSectionsForm = (
  sermon: Draft,
  shape: Shape,
  slots: readonly (SermonSectionSlot & { written: number })[],
): Form => ({
  // First: of an answer that is cut again, only the sections are asked for once more.
  ...missingPointFields(sermon, shape, slots),
  ...Object.fromEntries(
    slots.map(({ id, subTitle, minChars, written }) => [
      id,
      sectionField(shape, subTitle, Math.max(80, minChars - written), written > 0),
    ]),
  ),
});

function missingPointFields(sermon: Draft, shape: Shape, slots: readonly SermonSectionSlot[]): Form {
  if (shape.onePoint) return {};
  const asked = { ...headingFields(shape), illustration: storyOfPoint() };
  return Object.fromEntries(
    [...new Set(slots.map(({ pointIndex }) => pointIndex))].flatMap((index) => {
      const missing = Object.entries(asked).filter(([name]) => !proseOf(sermon.body[index]?.[name]));
      return missing.length ? [[toRomanNumeral(index + 1), group(Object.fromEntries(missing))]] : [];
    }),
  );
}
