import { api, randomUuid } from '../../api';
import { withAiProgress } from '../aiProgress';
import { type AskOptions, paragraphs } from '../aiText';
import { isFilled, text } from '../asking/form';
import { askTogether, STUDIES, studyOf, studyPassage, withVerseTexts } from './studyLists';

const BACKGROUND = {
  summary: text('요약. 본문 전체를 4~6문장으로', 'A summary. The whole passage in 4–6 sentences'),
  historical_context: STUDIES.historical_context,
  redemptive_history: text(
    '하나님의 의도. 구속사의 흐름 속에서 하나님이 이 본문을 통해 말씀하시려는 것 5~7문장',
    "God's intention: what God means to say through this passage within the flow of redemptive history, in 5–7 sentences",
  ),
  pastoral_application: text(
    '적용과 결단. 오늘의 교회와 성도가 붙들고 실천해야 할 것 5~7문장',
    'Application and commitment: what the church and believers today should hold to and practise, in 5–7 sentences',
  ),
};

/**
 * Background, words, key verses and meaning of a passage. A whole one is saved, so that it opens again without the AI;
 * `isStored` tells whether that worked. A part that didn't come is missing in it, and `failure` tells why.
 */
export async function analyzeBible(range: string, options: AskOptions, bibleText: string) {
  const passage = { reference: range, bibleText };
  let isCut = false;
  const onTruncated = () => {
    isCut = true;
    options.onTruncated?.();
  };
  const { answers, failure } = await withAiProgress(() =>
    askTogether(
      [
        (asking) => studyPassage(passage, BACKGROUND, asking),
        (asking) => studyPassage(passage, { word_studies: STUDIES.word_studies }, asking),
        async (asking) => {
          const { core_verses } = await studyPassage(passage, studyOf('core_verses', range), asking);
          return { core_verses: await withVerseTexts(core_verses, asking) };
        },
      ] as const,
      { ...options, onTruncated },
    ),
  );
  const [background, words, verses] = answers;
  if (!background && !words && !verses) throw failure;
  const result = {
    id: randomUuid(),
    range,
    ...background,
    ...(words && { ...words, wordStudies: words.word_studies }),
    ...verses,
    summary: background?.summary || paragraphs(...(background?.historical_context ?? []).map(({ content }) => content)),
  };
  const isWhole = Object.values({ ...background, summary: result.summary }).every(isFilled);
  // Half an analysis would be opened for this passage from now on, in place of a whole one.
  if (failure || isCut || !isWhole) return { data: result, isStored: false, isPartial: true, failure };
  try {
    await api.saveRecord({ id: result.id, type: 'bible_analyze', query: range, content: JSON.stringify(result) });
    return { data: result, isStored: true };
  } catch (error) {
    console.warn('[analyzeBible] 히스토리 저장 실패', error);
    return { data: result, isStored: false };
  }
}
