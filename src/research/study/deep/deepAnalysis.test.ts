import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { api } from '../../../api';
import { onAppEvent } from '../../../platform';
import { onThisDevice } from '../../../platform/testing';
import { saveEverything } from '../../../shell';
import { mobileResearchRecordStore } from '../../../storage';
import { readPassage, usePassageReading } from '../passageReading';
import { normalizedAnalysisKey, parseSavedAnalysis } from '../savedStudies';
import { deleteIllustrationImage, generateIllustrationImage } from './analysisPictures';
import { analysisOf, listenForAnalyses, runDeepAnalysis, showSavedAnalysis, useDeepAnalysis } from './deepAnalysis';

vi.mock('../../../reader', async (original) => ({
  ...(await original<object>()),
  loadPassageTextForAnalysis: async () => null,
}));

const PICTURE = 'data:image/png;base64,AAAA';
const content = JSON.stringify({ summary: '요약', intentions: {}, illustrations: [{ title: '등대', content: '빛' }] });
const pick = (text: string) => usePassageReading.setState({ passage: readPassage(text) });
const shown = () => analysisOf(useDeepAnalysis.getState(), normalizedAnalysisKey(usePassageReading.getState().passage));
const stored = async (id: string) => (await api.getRecordDetails(id)).data;

async function open(text: string) {
  pick(text);
  await runDeepAnalysis();
  return shown() ?? expect.unreachable();
}

onThisDevice();

beforeEach(async () => {
  vi.restoreAllMocks();
  vi.stubGlobal('confirm', () => true);
  useDeepAnalysis.setState(useDeepAnalysis.getInitialState());
  await mobileResearchRecordStore.list.replaceWhole([]);
  await api.saveRecord({ id: 'john', type: 'analyze', query: 'John 3:16', content });
  await api.saveRecord({ id: 'romans', type: 'bible_analyze', query: '롬 8', content });
  return listenForAnalyses();
});

test('a picture that comes late goes into the record that it was drawn for, which keeps its passage and type', async () => {
  let handOver = (_: Awaited<ReturnType<typeof api.visualizeTerm>>) => {};
  vi.spyOn(api, 'visualizeTerm').mockReturnValue(new Promise((resolve) => (handOver = resolve)));
  const drawing = generateIllustrationImage(await open('요 3:16'), 0);
  await open('롬 8');
  handOver({ data: { imageData: PICTURE, images: [PICTURE], engine: 'vellicord', savedToRecord: false } });
  await drawing;
  expect(await stored('john')).toMatchObject({
    type: 'analyze',
    query: 'John 3:16',
    content: expect.stringContaining(PICTURE),
  });
  expect([(await stored('romans')).content, shown()?.result.illustrations[0]?.visual_image]).toEqual([
    content,
    undefined,
  ]);
});

test('a picture is drawn of the passage, and of all that its card tells', async () => {
  const drawn = vi.spyOn(api, 'visualizeTerm').mockRejectedValue(new Error('offline'));
  const importance = '그가 우리를 먼저 사랑하셨습니다. '.repeat(30).trim();
  const core_verses = [{ ref: '요 3:16', importance }];
  await api.saveRecord({ id: 'psalm', type: 'analyze', query: '시 23', content: JSON.stringify({ core_verses }) });
  await generateIllustrationImage(await open('시 23'), 0);
  await generateIllustrationImage(await open('요 3:16'), 0);
  const [psalm = '', john = ''] = drawn.mock.calls.map(([prompt]) => prompt);
  expect(psalm).toMatch(/scene: "Psalms? 23/);
  expect(psalm).toContain(importance);
  expect(john).toContain('scene: "등대 (John 3:16)"');
});

test('the picture of an older record stays when deleting fails, and is gone for good when it works', async () => {
  await api.updateRecord('john', { visual_image: PICTURE });
  const analysis = await open('요 3:16');
  const told = vi.fn();
  onTestFinished(onAppEvent('halvenmoor-notify', ({ type }) => told(type)));
  vi.spyOn(api, 'updateRecord').mockRejectedValueOnce(new Error('full'));
  await deleteIllustrationImage(analysis, 0);
  expect([told.mock.calls, shown()?.result.illustrations[0]?.visual_engine]).toEqual([
    [['error']],
    'imagen-4.0-generate-001',
  ]);
  await deleteIllustrationImage(analysis, 0);
  expect(parseSavedAnalysis(await stored('john'))?.illustrations[0]?.visual_image).toBeUndefined();
});

test('says that the candidates go with the picture', async () => {
  const asked = vi.fn((_: string) => false);
  vi.stubGlobal('confirm', asked);
  await api.updateRecord('john', {
    visual_image: PICTURE,
    visual_images_history: JSON.stringify([PICTURE, `${PICTURE}BBBB`]),
  });
  await deleteIllustrationImage(await open('요 3:16'), 0);
  expect(asked.mock.calls).toEqual([[expect.stringContaining('그림 2장')]]);
});

test('an analysis that was not stored is kept while another passage is shown; a trashed one goes', async () => {
  vi.spyOn(api, 'analyzeBible').mockResolvedValue({ data: { summary: '새 요약' }, isStored: false });
  await open('시 23');
  await open('롬 8');
  await api.deleteRecord('romans');
  await vi.waitFor(() => expect(shown()).toBeUndefined());
  expect(await open('시 23')).toMatchObject({ isStored: false, result: { summary: '새 요약' } });
  expect(api.analyzeBible).toHaveBeenCalledOnce();

  const goes = () => dispatchEvent(new Event('beforeunload', { cancelable: true }));
  expect(goes()).toBe(false);
  await saveEverything();
  expect([goes(), shown()?.isStored]).toEqual([true, true]);
});

test('a part of an analysis outlives another record of its passage on a full disk, and opens in no whole one’s place', async () => {
  vi.spyOn(api, 'analyzeBible').mockResolvedValue({ data: { summary: '절반' }, isStored: false, isPartial: true });
  vi.spyOn(console, 'warn').mockReturnValue();
  pick('요 3:16');
  await runDeepAnalysis(true);
  const saving = vi.spyOn(api, 'saveRecord').mockRejectedValueOnce(new Error('full'));
  showSavedAnalysis(parseSavedAnalysis(await stored('john')) ?? expect.unreachable(), 'john');
  await vi.waitFor(() => expect(saving).toHaveBeenCalled());
  expect(shown()?.id).toBe('john');
  await saveEverything();
  expect((await api.getRecords()).data[0]?.content).toContain('절반');

  useDeepAnalysis.setState(useDeepAnalysis.getInitialState());
  expect((await open('요 3:16')).id).toBe('john');
});

test('several ranges without their text are not sent to the AI', async () => {
  const analyze = vi.spyOn(api, 'analyzeBible');
  pick('요 3:1-2, 16');
  await runDeepAnalysis();
  expect([useDeepAnalysis.getState().failure?.message, analyze.mock.calls]).toEqual([
    expect.stringMatching(/구간|ranges/),
    [],
  ]);
});
