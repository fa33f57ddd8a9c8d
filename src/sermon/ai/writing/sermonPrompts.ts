import { formRequest, lines, list, text, texts } from '../../../ai';
import { pickLocaleText } from '../../../platform';
import { draftForm } from './draftForm';
import { charsForMinutes } from './lengths';
import { countPoints, type Shape } from './outline';
import { MULTI_POINT_ORDER, ONE_POINT_ORDER, sermonPassageBlock } from './passageBlock';
import type { Writing } from './sermonRequest';

export function sermonRoleInstruction(shape: Shape): string {
  const points = countPoints(shape);
  return shape.onePoint
    ? pickLocaleText(
        `당신은 원포인트 강해설교 전문가입니다. 한 편의 설교는 단 하나의 Big Idea만 전달합니다. Big Idea는 본문이 답하는 질문과 그 답을 한 문장으로 묶은 중심 메시지이며, ${ONE_POINT_ORDER}이 모두 그 한 문장을 전개합니다.`,
        `You are an expert in one-point expository preaching. A single sermon delivers only one Big Idea: the question that the passage answers and its answer, in one sentence. All of ${ONE_POINT_ORDER} develop that sentence.`,
      )
    : pickLocaleText(
        `당신은 대지형 강해설교 전문가입니다. 먼저 본문이 하나님과 우리에 대해 드러내는 것(Pericopal Theology)을 찾고, 그것을 본문의 순서대로 펼치는 대지 ${points}개를 세웁니다. 대지마다 ${MULTI_POINT_ORDER}으로 나아갑니다.`,
        `You are an expert in multi-point expository preaching. First find what the passage reveals about God and about us (its Pericopal Theology), then build ${points} points that unfold it in the order of the passage. Each point moves through ${MULTI_POINT_ORDER}.`,
      );
}

const hasPassage = ({ bibleText, sourceVerses }: Writing) => bibleText.trim() !== '' || sourceVerses.length > 0;

export function manuscriptRules(writing: Writing): string {
  const quoting = hasPassage(writing)
    ? pickLocaleText(
        '성경은 위에 주어진 본문에서 글자 그대로만 인용하십시오. 다른 구절은 장절만 밝히고 인용부호 없이 풀어 말하십시오.',
        'Quote the Bible only from the text given above, word for word. Of other passages name chapter and verse, and retell them without quotation marks.',
      )
    : pickLocaleText(
        '성경 구절은 장절만 밝히고 인용부호 없이 풀어 말하십시오.',
        'Of Bible passages name chapter and verse, and retell them without quotation marks.',
      );
  return pickLocaleText(
    `[필수]\n1. 강단에서 그대로 읽을 수 있는 완성된 문장으로 쓰고, 개요나 생략 표시를 쓰지 마십시오.\n2. 한 문단은 2문장 이하로 하고 문단 사이에 빈 줄을 두십시오.\n3. ${quoting}\n4. 같은 이야기, 같은 문장을 두 번 쓰지 마십시오.`,
    `[Required]\n1. Write complete sentences that can be read from the pulpit as they stand, without outlines or omissions.\n2. No more than two sentences per paragraph, with a blank line between paragraphs.\n3. ${quoting}\n4. Tell no story and write no sentence twice.`,
  );
}

const kindOf = ({ onePoint }: Writing): string =>
  onePoint
    ? pickLocaleText('원포인트 강해설교', 'one-point expository sermon')
    : pickLocaleText('대지 강해설교', 'multi-point expository sermon');

export function sermonMainPrompt(writing: Writing): string {
  const { minutes } = writing;
  const characters = charsForMinutes(minutes).toLocaleString('en-US');
  const isOnPassage = hasPassage(writing) || writing.bibleReference !== '';
  return lines(
    pickLocaleText(
      `${isOnPassage ? '다음 성경 본문' : '다음 내용'}에 기초하여 **${kindOf(writing)}** 원고를 써 주세요. 전체 분량은 ${minutes}분(약 ${characters}자 이상)입니다.`,
      `Write the manuscript of a **${kindOf(writing)}** on ${isOnPassage ? 'the Bible passage' : 'what is given'} below. It takes ${minutes} minutes to preach (at least ${characters} characters).`,
    ),
    sermonPassageBlock(writing),
    manuscriptRules(writing),
    formRequest(draftForm(writing)),
  );
}

/** The design of a sermon, made from its passage before a word is written. */
export const planForm = (shape: Shape) => ({
  mainClaim: text('본문의 중심 주장 한 문장', 'The main claim of the passage, in one sentence'),
  literaryContext: text(
    '앞뒤 문맥에서 본문이 하는 역할',
    'What the passage does between what stands before and after it',
  ),
  authorIntent: text(
    '저자가 첫 독자에게 하려던 말과 그 근거',
    'What the author meant to tell the first readers, with the evidence',
  ),
  divineIntentInterpretation: text(
    '본문이 드러내는 하나님의 뜻에 대한 해석과 그 근거',
    "An interpretation of God's intent in the passage, with the evidence",
  ),
  purpose: text('설교를 듣고 청중이 믿거나 할 일', 'What the hearers are to believe or do after the sermon'),
  userIntentAdjustment: text(
    '설교자의 방향을 본문에 맞추어 고친 점, 없으면 빈 문자열',
    "How the preacher's direction was fitted to the passage, else an empty text",
  ),
  points: list(String(countPoints(shape)), {
    claim: text('이 대지의 주장 한 문장', 'The claim of this point, in one sentence'),
    reference: text(
      '근거가 되는 장절 하나, 위 본문에 적힌 그대로',
      'One verse reference as it stands in the text above',
    ),
    quote: text('그 절에서 글자 그대로 옮긴 짧은 구절', 'A few words copied from that verse'),
    application: text('오늘의 적용 한 문장', 'The application today, in one sentence'),
  }),
  reviewNotes: texts('0~3', '설교자가 확인할 점, 없으면 빈 목록', 'What the preacher should check, else an empty list'),
});

export const groundingPlanPrompt = (writing: Writing): string =>
  lines(
    sermonPassageBlock(writing),
    pickLocaleText(
      `본문과 그 목적을 연구하여 ${kindOf(writing)}를 설계하십시오.`,
      `Study the passage and its purpose, and design a ${kindOf(writing)}.`,
    ),
  );
