import { api, randomUuid } from '../../api';
import { pickLocaleText } from '../../platform';
import { rethrowIfStopped } from '../aiErrors';
import { withAiProgress } from '../aiProgress';
import { type AskOptions, generateAiJson, lines, paragraphs } from '../aiText';
import { objectsOf, proseOf } from '../answerValues';
import { backfillSermonStudies, sermonPassageContext } from './studyLists';

const meaningRequest = () =>
  pickLocaleText(
    lines(
      '이 본문에 대해 아래 두 항목만 JSON으로 출력하세요. 각 항목은 한국어 5~7문장의 문단입니다.',
      'redemptive_history: 하나님의 의도. 구속사의 흐름 속에서 하나님이 이 본문을 통해 말씀하시려는 것.',
      'pastoral_application: 적용과 결단. 오늘의 교회와 성도가 붙들고 실천해야 할 것.',
      '{"redemptive_history":"문단","pastoral_application":"문단"}',
    ),
    lines(
      'Output only these two items as JSON, in English only. Each item is a paragraph of 5–7 English sentences.',
      "redemptive_history: God's intention. What God means to say through this passage within the flow of redemptive history.",
      'pastoral_application: Application and commitment. What the church and believers today should hold to and practise.',
      '{"redemptive_history":"paragraph","pastoral_application":"paragraph"}',
    ),
  );

/** Never fails: the error comes back beside two empty paragraphs. */
async function generatePassageMeaning(range: string, bibleText: string, options: AskOptions) {
  const passage = sermonPassageContext({ title: range, bible_text: bibleText }, { bibleReference: range });
  try {
    const answer = await generateAiJson(lines(passage, meaningRequest()), { ...options, maxOutputTokens: 3072 });
    return {
      redemptive_history: proseOf(answer.redemptive_history).trim(),
      pastoral_application: proseOf(answer.pastoral_application).trim(),
    };
  } catch (error) {
    return { redemptive_history: '', pastoral_application: '', error };
  }
}

/** Background, words, key verses and meaning of a passage. It is saved, so that it opens again without the AI; `isStored` tells whether that worked. */
export async function analyzeBible(range: string, options: AskOptions, bibleText: string) {
  const [{ historical_context, word_studies, core_verses }, { error, ...meaning }] = await withAiProgress(() =>
    Promise.all([
      backfillSermonStudies({ title: range, bible_text: bibleText }, { bibleReference: range }, options),
      generatePassageMeaning(range, bibleText, options),
    ]),
  );
  // Half an analysis would be opened for this passage from now on, in place of a whole one.
  rethrowIfStopped(error, options);
  const isEmpty = [historical_context, word_studies, core_verses, ...Object.values(meaning)].every((it) => !it.length);
  if (isEmpty && error) throw error;
  const result = {
    id: randomUuid(),
    range,
    historical_context,
    ...meaning,
    word_studies,
    wordStudies: word_studies,
    core_verses,
    summary: paragraphs(...objectsOf(historical_context).map(({ content }) => proseOf(content))),
  };
  if (isEmpty) return { data: result, isStored: false };
  try {
    await api.saveRecord({ id: result.id, type: 'bible_analyze', query: range, content: JSON.stringify(result) });
    return { data: result, isStored: true };
  } catch (failure) {
    console.warn('[analyzeBible] 히스토리 저장 실패', failure);
    return { data: result, isStored: false };
  }
}
