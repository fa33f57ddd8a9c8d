import type { AiTaskOptions, IllustrationRequest } from '../../api';
import { CodedError, pickLocaleText } from '../../platform';
import type { AnswerFields } from '../aiJson';
import { generateAiJsonWithEnd, lines } from '../aiText';
import { objectsOf, proseOf, textFields, textsOf } from '../answerValues';

const ALL_CATEGORIES = 'sermon_illustration, metaphor, event, daily_life, experience';
const ITEM_TEXTS = [
  'category',
  'title',
  'summary',
  'background_context',
  'full_narrative',
  'quote_ready',
  'theological_connection',
  'source',
  'citation',
  'usage_tip',
] as const;

const readMaterial = (item: AnswerFields) => ({
  ...item,
  ...textFields(item, ITEM_TEXTS),
  key_details: textsOf(item.key_details),
  tags: textsOf(item.tags),
});

export type IllustrationMaterial = ReturnType<typeof readMaterial>;

export type IllustrationMaterialsResult = {
  intent_summary: string;
  search_focus: string[];
  items: IllustrationMaterial[];
  webResearch: false;
};

function illustrationPrompt(request: IllustrationRequest): string {
  const [topic, keywords, comment, categories] = [request.topic, request.keywords, request.comment, request.categories]
    .map(textsOf)
    .map((texts) => texts.join(', '));
  const keys = (list: string) =>
    `category, title, summary, background_context, full_narrative, key_details(${list}), quote_ready, theological_connection, source, citation, usage_tip, tags(${list})`;
  return pickLocaleText(
    lines(
      `한국어 설교 예화 자료를 작성하세요. 주제: ${topic}. 핵심어: ${keywords}. 요청: ${comment}.`,
      `허용 범주: ${categories || ALL_CATEGORIES}. intent_summary 문자열, search_focus 문자열 배열, items 배열을 가진 JSON 객체만 반환하세요.`,
      `각 항목의 키: ${keys('문자열 배열')}. 출처가 확인되지 않은 사실은 그렇다고 분명히 밝히세요.`,
    ),
    lines(
      `Write sermon illustration material in English only. Topic: ${topic}. Keywords: ${keywords}. Request: ${comment}.`,
      `Allowed categories: ${categories || ALL_CATEGORIES}. Return a JSON object only, with an intent_summary string, a search_focus string array and an items array.`,
      `Keys of each item: ${keys('string array')}. State clearly when the source of a fact is unconfirmed.`,
    ),
  );
}

export async function generateIllustrationMaterials(
  request: IllustrationRequest,
  options: AiTaskOptions = {},
): Promise<{ data: IllustrationMaterialsResult }> {
  const { answer, isCut } = await generateAiJsonWithEnd(illustrationPrompt(request), {
    ...options,
    vellicordFeature: 'illustration',
  });
  const items = objectsOf(answer.items).map(readMaterial);
  // Half a story would look like a whole one.
  if (isCut) items.pop();
  if (isCut && !items.length)
    throw new CodedError(
      'AI_ANSWER_CUT',
      pickLocaleText(
        'AI가 예화를 끝까지 쓰지 못했습니다. 자료 종류를 줄여 다시 찾아 주세요.',
        'The AI did not finish a single illustration. Choose fewer kinds of material and try again.',
      ),
    );
  return {
    data: {
      intent_summary: proseOf(answer.intent_summary) || proseOf(request.topic),
      search_focus: textsOf(answer.search_focus),
      items,
      webResearch: false,
    },
  };
}
