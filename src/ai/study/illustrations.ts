/*
 * Asks the model for five sermon illustrations and returns them with a summary of what was sought.
 * Passages named anywhere in the request are looked up first, and their text goes into the prompt
 * ahead of the request itself. The form from `formOf` both shapes the answer and, through
 * `AnswerOf`, gives the items their type, so a field added there reaches callers by itself. An
 * answer that stopped at its limit loses its last item, and fails when no item is left.
 */
import type { AiTaskOptions, IllustrationRequest } from '../../api';
import { CodedError, getAppLocale, pickLocaleText } from '../../platform';
import { formatReferenceParts, referencesIn } from '../../scripture/references';
import { lines, paragraphs } from '../aiText';
import { proseOf, textsOf } from '../answerValues';
import { askForForm } from '../asking/asking';
import { type AnswerOf, choice, list, nameField, needed, text, texts } from '../asking/form';
import { passageFacts } from './passageFacts';

/**
 * Offered when the request names no categories of its own.
 */
const KINDS = ['sermon_illustration', 'metaphor', 'event', 'daily_life', 'experience'] as const;

/**
 * Built for each request because the permitted categories vary: with `['metaphor']` the model has
 * a single value to choose from.
 */
const formOf = (kinds: readonly string[]) => ({
  intent_summary: text('설교자가 찾는 것 한 문장', 'What the preacher is looking for, in one sentence'),
  search_focus: texts('2~4', '자료를 고른 초점', 'What the material was chosen for'),
  items: needed(
    list('5', {
      category: choice(kinds, '자료의 종류', 'the kind of material'),
      title: text('제목', 'A title'),
      summary: text('한 문장 요약', 'A summary in one sentence'),
      background_context: text('배경 1~2문장', 'The background, in 1–2 sentences'),
      full_narrative: text(
        '강단에서 그대로 들려줄 이야기를 처음부터 끝까지 8~12문장',
        'The whole story as it can be told from the pulpit, in 8–12 sentences',
      ),
      key_details: texts('2~4', '기억할 사실', 'A fact to remember'),
      quote_ready: text('설교에 바로 쓸 한 문장', 'One sentence ready for the sermon'),
      theological_connection: text('주제와 이어지는 점 2~3문장', 'How it connects to the theme, in 2–3 sentences'),
      source: nameField(
        text(
          '기억하는 출처. 지어낸 이야기이거나 분명하지 않으면 그렇다고 밝힘',
          'The source as you remember it; say so when the story is made up or the source is unclear',
        ),
      ),
      citation: nameField(text('인용 표기, 출처가 분명할 때만', 'A citation, only when the source is certain')),
      usage_tip: text('설교의 어디에 어떻게 쓸까 한 문장', 'Where and how to use it, in one sentence'),
      tags: texts('2~4', '찾기 쉬운 낱말', 'A word to find it by'),
    }),
  ),
});

export type IllustrationMaterial = AnswerOf<ReturnType<typeof formOf>>['items'][number];

export type IllustrationMaterialsResult = {
  intent_summary: string;
  search_focus: string[];
  items: IllustrationMaterial[];
  webResearch: false;
  /**
   * Present only when the last item was dropped; a whole answer lacks the key instead of holding
   * false.
   */
  is_cut?: true;
};

/** The passages that the preacher names in any field. */
const passagesOf = ({ topic, keywords, comment }: IllustrationRequest): string[] =>
  referencesIn([topic, keywords, comment].flatMap(textsOf).join('\n')).flatMap(({ passage }) =>
    passage ? formatReferenceParts(passage, getAppLocale()) : [],
  );

function illustrationPrompt(request: IllustrationRequest): string {
  // An absent keyword or comment becomes an empty string here, which lets the `&&` below leave out
  // its sentence.
  const [topic, keywords, comment] = [request.topic, request.keywords, request.comment]
    .map(textsOf)
    .map((given) => given.join(', '));
  return pickLocaleText(
    lines(
      `한국어 설교 예화 자료를 작성하세요. 주제: ${topic}.`,
      keywords && `핵심어: ${keywords}.`,
      comment && `요청: ${comment}.`,
      '실제 있었던 일은 아는 대로만 쓰고, 이름, 날짜, 인용을 지어내지 마세요.',
    ),
    lines(
      `Write sermon illustration material in English only. Topic: ${topic}.`,
      keywords && `Keywords: ${keywords}.`,
      comment && `Request: ${comment}.`,
      'Tell real events only as you know them, and make up no names, dates or quotations.',
    ),
  );
}

export async function generateIllustrationMaterials(
  request: IllustrationRequest,
  options: AiTaskOptions = {},
): Promise<{ data: IllustrationMaterialsResult }> {
  const wanted = textsOf(request.categories);
  const passages = passagesOf(request);
  // The lookups run together, yet `Promise.all` keeps the order of `passages`, so the facts appear
  // in the prompt as the preacher named them.
  const facts = await Promise.all(passages.map((passage) => passageFacts(passage, '', options)));
  const prompt = paragraphs(...facts, illustrationPrompt(request));
  // `options` is spread first, so a caller can't override the passage, the feature name or the
  // output limit.
  const { answer, isCut } = await askForForm(prompt, formOf(wanted.length ? wanted : KINDS), {
    ...options,
    passage: passages[0],
    vellicordFeature: 'illustration',
    maxOutputTokens: 12_288,
  });
  const { items } = answer;
  // Half a story would look like a whole one.
  if (isCut) items.pop();
  // Checked after the `pop`: an answer cut within its first item has none left, while one cut
  // within its second still returns one.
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
      intent_summary: answer.intent_summary || proseOf(request.topic),
      search_focus: answer.search_focus,
      items,
      webResearch: false,
      ...(isCut && { is_cut: true }),
    },
  };
}
