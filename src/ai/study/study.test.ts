import { beforeEach, expect, test, vi } from 'vitest';
import { scriptGateway } from '../../../tests/ai/scriptedGateway';
import { answerFile } from '../../../tests/ai/scriptedModel';
import { api } from '../../api';
import { fakeCommandHost } from '../../platform/testing';
import { readGenerationProgress } from '../aiProgress';
import { generateDictionaryEntry } from './dictionaryEntry';
import { generateIllustrationMaterials } from './illustrations';
import { analyzeBible } from './passageAnalysis';
import { webResearch } from './webBriefing';

beforeEach(() => void fakeCommandHost({}));

const items = (count: number) => Array.from({ length: count }, (_, at) => ({ content: `배경 ${at}` }));
const meaning = { when: '두 항목만', answer: { redemptive_history: ['첫째', '둘째'], pastoral_application: '적용' } };
const savedRanges = async () => (await api.getRecords('bible_analyze')).data.map(({ query }) => query);

test('a list that comes too short is asked for in its short form, and one that fails leaves the others', async () => {
  scriptGateway([
    meaning,
    { when: '배경연구만', answer: { historical_context: items(2) } },
    { when: '배경연구 3항', answer: { historical_context: items(1) } },
    { when: '핵심구절만', answer: { core_verses: items(3) } },
    { when: '원어연구', answer: '모르겠습니다' },
  ]);
  const onProgress = vi.fn();
  const { data } = await analyzeBible('요 3:16', { onProgress }, '하나님이 세상을');
  expect(data).toMatchObject({
    summary: '배경 0',
    core_verses: items(3),
    wordStudies: [],
    redemptive_history: '첫째\n\n둘째',
  });
  expect(onProgress.mock.lastCall?.[0].stageLabel).toBe('word_studies는 다음에 이어서 채울 수 있습니다');
  expect(await savedRanges()).toContain('요 3:16');
  expect((await readGenerationProgress()).active).toBe(false);
});

test('an analysis that is cancelled half way, or gets nothing, is not saved', async () => {
  const cancel = new AbortController();
  const model = scriptGateway([meaning, { when: 'JSON', answer: () => new Promise(() => {}) }]);
  const onTokenUsage = () => setTimeout(() => cancel.abort());
  await expect(analyzeBible('롬 8:1', { signal: cancel.signal, onTokenUsage }, '')).rejects.toMatchObject({
    name: 'AbortError',
  });
  model.faults = { status: 404 };
  await expect(analyzeBible('롬 8:1', {}, '')).rejects.toMatchObject({ code: 'AI_MODEL_UNAVAILABLE' });
  expect(await savedRanges()).not.toContain('롬 8:1');
});

test('the examples of an entry are the verses where the word was really found', async () => {
  const model = scriptGateway([{ when: '"헤세드"', answer: answerFile('hesed.json') }]);
  const found = (reference: string, originalForm: string) => ({ reference, originalForm, morphology: 'HNcmsa' });
  const evidence = { strong: 'H2617', occurrences: [found('창세기 19:19', 'חַסְדְּךָ'), found('Genesis 24:12', 'חֶסֶד')] };
  const { data } = await generateDictionaryEntry(' 헤세드 ', { evidence });
  expect(model.prompts[0]).toContain(JSON.stringify(evidence));
  expect(data).toMatchObject({ morphology: '남성 명사', researchEvidence: evidence, detailVersion: 9 });
  expect(data.biblicalExamples).toMatchObject([
    { reference: '창세기 19:19', contextualMeaning: '', translationMatchKo: '' },
    { reference: 'Genesis 24:12', contextualMeaning: expect.stringContaining('아브라함'), translationMatchKo: '은혜' },
  ]);

  model.faults = { dropAfter: 400 };
  expect((await generateDictionaryEntry('헤세드')).data.definition).toContain('신실한 사랑');
  model.faults = { dropAfter: 40 };
  await expect(generateDictionaryEntry('헤세드')).rejects.toMatchObject({ code: 'AI_STREAM_INTERRUPTED' });
});

test('illustrations have the shape that screens rely on, whatever the model gave', async () => {
  const answer = {
    search_focus: '은혜',
    items: [null, '예화', { title: 7, tags: '용서', key_details: [null, '하나'] }],
  };
  scriptGateway([{ when: '허용 범주: metaphor, event.', answer }]);
  const { data } = await generateIllustrationMaterials({ topic: '용서', categories: ['metaphor', 'event'] });
  expect(data).toMatchObject({
    intent_summary: '용서',
    search_focus: ['은혜'],
    items: [{ title: '7', summary: '', tags: ['용서'], key_details: ['하나'] }],
  });
});

test('of illustrations that end in the middle of one, the whole ones are kept', async () => {
  const model = scriptGateway([{ when: '예화 자료', answer: { items: [{ title: '손수건' }, { title: '빚 문서' }] } }]);
  model.faults = { cutAfter: 40 };
  const { data } = await generateIllustrationMaterials({ topic: '용서' });
  expect(data.items.map(({ title }) => title)).toEqual(['손수건']);
  model.faults = { cutAfter: 20 };
  await expect(generateIllustrationMaterials({ topic: '용서' })).rejects.toMatchObject({ code: 'AI_ANSWER_CUT' });
});

test('a web page is read without its scripts, and one that refuses is judged by its address', async () => {
  const model = scriptGateway([{ when: 'URL: ', answer: '분석' }]);
  const fetched = vi.spyOn(globalThis, 'fetch');
  fetched.mockResolvedValueOnce(new Response(`<SCRIPT>a<b\n</script><p>${'말'.repeat(15_000)}`));
  fetched.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  const request = { query: '요약', mode: 'page_analysis', url: 'https://example.org/' };
  expect((await webResearch(request)).data.sources).toMatchObject([
    { provider: 'page_fetch', snippet: '말'.repeat(300) },
  ]);
  expect(model.prompts[0]).toMatch(/본문:\n말{12000}$/);
  expect((await webResearch(request)).data.sources).toMatchObject([{ provider: 'gemini', snippet: '' }]);
  fetched.mockRestore();
});
