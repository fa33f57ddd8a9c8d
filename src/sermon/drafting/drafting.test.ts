import { afterEach, expect, test, vi } from 'vitest';
import { api } from '../../api';
import type { Fields } from '../../platform';
import * as platform from '../../platform';
import * as reader from '../../reader';
import { newInstallation } from '../../storage/testing';
import '../feature';
import { onThisDevice } from '../../platform/testing';
import { sanitizeTopic, titleOfTopic } from '../documents/topic';
import { changeMove } from '../methods/moves';
import { useChoices } from '../open/choices';
import { openFullSermon } from '../open/lifeCycle';
import { readPericopeProject, updateBigIdeaFields } from '../open/methodFields';
import { methodResultChange } from '../open/methodResults';
import { changeSermon, presentSermon } from '../open/openSermon';
import * as analysed from '../records/analysisSermons';
import * as sermons from '../records/sermons';
import { contentAsText } from '../text';
import { buildSermonPrintHtml } from '../transfer/printHtml';
import { cancelGeneration, runAiJob, useAiJob } from './aiJob';
import { regenerateSermon } from './generation';
import { analysedSource, applyActionItem, convertManuscript, useAnalysisInput } from './manuscriptTools';
import { approveResearch } from './researchWindows';
import { summarySource } from './summary';

onThisDevice();

afterEach(() => {
  cancelGeneration();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

test.each([
  ['[창세기 1:1-5] 본문의 모든 내용을 자세하게 성경적으로 분석하고 30분 분량의 설교문으로 만들어줘', '[창세기 1:1-5]'],
  ['[MULTI_POINT_SERMON] [요한복음 3:16] 사랑', '[요한복음 3:16] 사랑'],
  ['설교문 작성해줘', '설교문 작성해줘'],
  ['[시편 139:23] 내 마음을 분석하고 회개하자', '[시편 139:23] 내 마음을 분석하고 회개하자'],
  ['[시편 139:23] 회개, 30분 분량 설교문으로', '[시편 139:23] 회개'],
])('the topic %s reads %s', (topic, shown) => expect(sanitizeTopic(topic)).toBe(shown));

test('a draft without a title is called after its passage, in the language of the app', () => {
  vi.spyOn(platform, 'getUiLocaleKoEn').mockReturnValue('en');
  expect(titleOfTopic('[ONE_POINT_SERMON] [요한복음 3:16-18]')).toBe('John 3:16-18');
});

test.each([
  ['', ''],
  ['<p>비가 왔습니다.</p>', '비가 왔습니다.'],
  ['<h2>[시작기도]</h2><p>주여 오소서.</p>', '주여 오소서.'],
  ['<h2>[설교전문]</h2><h2>서론 (Introduction)</h2><h3>A. Text (본문)</h3><p></p>', ''],
])('a summary is made of what the preacher wrote below the verses: "%s"', (written, source) =>
  expect(
    summarySource({ content: reader.buildPassageBlockHtml('요한복음 3:16', '16 하나님이 세상을', '본문') + written }),
  ).toBe(source),
);

test.each([
  [[{ point: 'I. 먼저 주신 사랑', main_content: '하나님이 먼저 오셨습니다.' }], '', '하나님이 먼저 오셨습니다.'],
  [[{ point: '', sub_points: [{ title: 'A. Hook (관심 유발)' }] }], '', ''],
  [[], '지난 주 원고', '지난 주 원고'],
])('an outline that is not in the manuscript yet can be summarized: %j', (body, source_manuscript, source) =>
  expect(summarySource({ content: '', body, source_manuscript })).toBe(source),
);

test.each([
  ['제목: 파수꾼의 노래\n본문: 하박국 3:16-19\n\n무화과나무가 …', '하박국 3:16-19'],
  ['The Watchman\nPassage: Habakkuk 3:16-19\n\nThough the fig tree …', '하박국 3:16-19'],
  ['어머니는 하박국 3:16을 좋아하셨습니다.', undefined],
  ['내가 가진 전부\n본문 (시편 23편)', '시편 23편'],
])('a pasted sermon names its own passage: %j', (text, bibleReference) => {
  useAnalysisInput.setState({ text });
  expect(analysedSource(null)).toEqual({ manuscript: text, bibleReference });
  useAnalysisInput.setState({ text: '' });
});

test('a cancelled job is silent and leaves the next alone, which refuses an approval', async () => {
  let fail = (_: Error) => {};
  const first = runAiJob(
    { kind: 'generation' },
    () =>
      new Promise((_, reject) => {
        fail = reject;
      }),
  );
  cancelGeneration();
  void runAiJob({ kind: 'revision' }, () => new Promise(() => {}));
  fail(new Error('the connection broke'));
  await first;
  const alert = vi.fn();
  vi.stubGlobal('alert', alert);
  await approveResearch('ostrel', { mode: 'ai', pericope: '요한복음 3:16' }, { project: {}, approved: {} });
  expect(useAiJob.getState()).toMatchObject({ job: { kind: 'revision' }, guide: null });
  expect(alert).toHaveBeenCalledOnce();
});

test('a sermon that is written from an approved study keeps the study', async () => {
  await newInstallation();
  const asked = vi.spyOn(api, 'generateSermon').mockResolvedValue({ data: { title: '사랑', content: '<p>아멘</p>' } });
  const project = { pericope: '요한복음 3:16', authorIntent: '믿게 하려고' };
  const approved = { big_idea: '사랑은 먼저 내어 줍니다' };
  await approveResearch('ostrel', { mode: 'ai', pericope: '요한복음 3:16' }, { project, approved });
  expect(asked.mock.calls[0]?.[0]).toMatchObject({ approvedBigIdea: approved, ostrelProject: project });
  expect(presentSermon()).toMatchObject({
    title: '사랑',
    events: { ostrel: approved, ostrel_project: project },
  });
});

test.each([
  [{ topic: '[MULTI_POINT_SERMON] [요한복음 3:16] 사랑' }, '[요한복음 3:16] 사랑'],
  [{ topic: '[MULTI_POINT_SERMON] [요한복음 3:16]' }, undefined],
  [{ topic: '먼저 온 사랑', events: { preacher_direction: '청년에게' } }, '청년에게'],
])('a sermon with %j is written anew in the direction %s', async (fields, userBrief) => {
  await newInstallation();
  const bible_reference = '요한복음 3:16';
  await sermons.saveSermon({ id: 'old', bible_reference, sermon_type: 'three', content: '<p>사랑</p>', ...fields });
  await openFullSermon('old');
  vi.spyOn(platform, 'showConfirmDialog').mockResolvedValue(true);
  const bible = { bible_text: '16 하나님이 세상을', bible_verses: [], versionLabel: '' };
  vi.spyOn(reader, 'loadPassageTextForAnalysis').mockResolvedValue(bible);
  const asked = vi.spyOn(api, 'generateSermon').mockResolvedValue({ data: { title: '사랑', content: '<p>아멘</p>' } });
  await regenerateSermon();
  const request = asked.mock.calls[0]?.[0] as { userBrief?: string; topic: string };
  expect(request.userBrief).toBe(userBrief);
  expect(request.topic.split('요한복음')).toHaveLength(2);
});

test('a passage that no Bible has is named as that, and costs no request', async () => {
  await newInstallation();
  await sermons.saveSermon({
    id: 'nowhere',
    bible_reference: '요한복음 3:77',
    sermon_type: 'three',
    content: '<p>사랑</p>',
  });
  await openFullSermon('nowhere');
  vi.spyOn(platform, 'showConfirmDialog').mockResolvedValue(true);
  const told = vi.spyOn(platform, 'showAlertDialog').mockResolvedValue();
  const asked = vi.spyOn(api, 'generateSermon');
  await regenerateSermon();
  expect(told).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('성경에 없는 구절'));
  expect(asked).not.toHaveBeenCalled();
});

const IDEA = { big_idea: '사랑은 먼저 내어 줍니다', central_question: '누가 먼저입니까?' };
const MOVES = [{ heading: '일하신다', textRange: '요한복음 3:16' }];
const THEOLOGY = { pericopal_theology: '하나님이 먼저 사랑하십니다', sermon_moves: MOVES };
const having = (fields: object) => expect.objectContaining(fields);

test.each([
  ['ostrel', IDEA, '요한복음 3:16-18', having({ approvedBigIdea: having({ ...IDEA, big_idea: '고친 생각' }) })],
  ['pellisand', THEOLOGY, '요한복음 3:16-18', having({ approvedPellisand: having({ point_headings: ['일하신다'] }) })],
  ['ostrel', IDEA, '로마서 8:1', expect.not.objectContaining({ approvedBigIdea: expect.anything() })],
] as const)(
  'what was approved by %s holds when the AI writes the sermon anew, as the preacher has it by now',
  async (method, approved, bible_reference, expected) => {
    await newInstallation();
    const project = { pericope: '요한복음 3:16', sermonMoves: MOVES, evaluation: { total: 80 } };
    const sermon = { id: 'a', bible_reference, content: '<p>내가 쓴 원고</p>' };
    await sermons.saveSermon({ ...sermon, ...methodResultChange(sermon, { method, project, approved }) });
    await openFullSermon('a');
    if (method === 'ostrel') await changeSermon('a', (now) => updateBigIdeaFields(now, { big_idea: '고친 생각' }));
    vi.spyOn(platform, 'showConfirmDialog').mockResolvedValue(true);
    const bible = { bible_text: '16 하나님이 세상을', bible_verses: [], versionLabel: '' };
    vi.spyOn(reader, 'loadPassageTextForAnalysis').mockResolvedValue(bible);
    const asked = vi
      .spyOn(api, 'generateSermon')
      .mockResolvedValue({ data: { title: '새 설교', content: '<p>아멘</p>' } });
    useChoices.setState({ aiTopic: '다른 설교의 방향' });
    await regenerateSermon();
    expect(asked).toHaveBeenCalledWith(expected, expect.anything());
    expect(JSON.stringify(asked.mock.calls)).not.toContain('다른 설교의 방향');
    expect(JSON.stringify(presentSermon()?.events)).not.toContain('evaluation');
  },
);

test('a sermon without a title takes the first that its study proposes', () => {
  const project = { titleCandidates: ['먼저 온 사랑', '내어 주신 아들'] };
  const study = { method: 'ostrel', project, approved: { big_idea: '사랑은 먼저 내어 줍니다' } } as const;
  expect([methodResultChange({}, study).title, methodResultChange({ title: '빛' }, study).title]).toEqual([
    '먼저 온 사랑',
    undefined,
  ]);
});

test.each(['I. 대지', 'I. Point'])('an approved point replaces "%s", and no name of the preacher', (point) => {
  const sermon_moves = [
    { heading: '일하신다', textRange: '요한복음 3:16' },
    { heading: '보내신다', textRange: '요한복음 3:17' },
  ];
  const study = { method: 'pellisand', project: {}, approved: { sermon_moves } } as const;
  expect(methodResultChange({ body: [{ point }, { point: 'II. 나의 대지' }] }, study).body).toMatchObject([
    { point: 'I. 일하신다', scripture_ref: '요한복음 3:16' },
    { point: 'II. 나의 대지' },
  ]);
});

test('what the preacher wrote on the moves outlives another approval', () => {
  const approve = (sermon: Fields, ...sermonMoves: object[]) => ({
    ...sermon,
    ...methodResultChange(sermon, { method: 'pellisand', project: { sermonMoves }, approved: {} }),
  });
  const [works, sends, gives] = ['일하신다', '보내신다', '주신다'].map((claim, at) => ({
    heading: claim,
    claim,
    textRange: `3:${16 + at}`,
  })) as [object, object, object];
  let sermon: Fields = approve({}, works, sends);
  sermon = { ...sermon, ...changeMove(sermon, 0, { transition: '그래서' }, false) };
  sermon = { ...sermon, ...changeMove(sermon, 1, { illustration: '등대지기' }, false) };
  const movesOf = (now: Fields) => readPericopeProject(now)?.sermonMoves;
  expect(movesOf(approve(sermon, sends, gives))).toMatchObject([
    { ...sends, illustration: '등대지기' },
    { ...gives, transition: '그래서' },
  ]);
  expect(movesOf(approve(sermon, sends))).toMatchObject([{ ...sends, illustration: '등대지기', transition: '그래서' }]);
  // In the same verses, each in its own move.
  const inOneVerse = [works, sends].map((move) => ({ ...move, textRange: '3:16' }));
  sermon = { ...sermon, ...changeMove(approve({}, ...inOneVerse), 0, { transition: '그래서' }, false) };
  expect(movesOf(approve(sermon, ...inOneVerse.toReversed()))?.map(({ transition }) => transition)).toEqual([
    undefined,
    '그래서',
  ]);
});

test('a revision is a new analysed sermon, made for the most urgent item', async () => {
  await newInstallation();
  await analysed.saveAnalysisSermon({
    id: 'x',
    source_manuscript: '처음 원고',
    analysis_report: { priority_action_plan: [{ priority: 2 }, { priority: 1 }] },
  });
  await openFullSermon('x', 'analysis');
  const asked = vi.spyOn(api, 'reviseAnalysisSermon').mockResolvedValue({ data: { revised_manuscript: '고친 원고' } });
  await applyActionItem(0);
  expect(asked.mock.calls[0]?.[0]).toMatchObject({ manuscript: '처음 원고', actionItems: [{ priority: 1 }] });
  expect((await analysed.getAnalysisSermon('x')).data.source_manuscript).toBe('처음 원고');
  expect(presentSermon('analysis')?.source_manuscript).toBe('고친 원고');
  // Beside a rebuilt draft it is still the manuscript that is revised, and nothing of the draft stands in front of it.
  await analysed.saveAnalysisSermon({ id: 'x', category: '원포인트 재구성', introduction: '초안의 서론' });
  await openFullSermon('x', 'analysis');
  await applyActionItem(0);
  expect(presentSermon('analysis')).toMatchObject({ source_manuscript: '고친 원고', category: '설교분석' });
  expect(presentSermon('analysis')?.introduction).toBeFalsy();
});

test('a draft that is rebuilt from a manuscript gets the studies that follow it', async () => {
  await newInstallation();
  await analysed.saveAnalysisSermon({ id: 'x', source_manuscript: '처음 원고' });
  await openFullSermon('x', 'analysis');
  const word_studies = [{ word: '사랑', meaning: '내어 주는 사랑입니다.' }];
  const lists = {
    bible_reference: '',
    word_studies,
    historical_context: [],
    core_verses: [],
    generation_token_usage: null,
  };
  vi.spyOn(api, 'convertAnalysisSermon').mockImplementation(async (_, options) => {
    options?.onSupplement?.({ id: 'new', ...lists });
    return { data: { id: 'new', title: '새 초안', content: '<p>아멘</p>' } };
  });
  await convertManuscript('one-point');
  await vi.waitFor(() => expect(presentSermon('analysis')).toMatchObject({ id: 'new', word_studies }));
});

test.each(['요한복음 3:16', '[요한복음 3:16] Love'])(
  'the English page has English tags and references: %s',
  (topic) => {
    localStorage.setItem('halvenmoor_app_locale', 'en');
    const word_studies = [{ word: 'love', original: 'ἀγάπη', grammar: 'noun', meaning: 'A love that gives.' }];
    const html = buildSermonPrintHtml({
      topic,
      closing_prayer: 'Amen.',
      content: '<p>For God so loved</p>',
      word_studies,
    });
    expect(html).toMatch(/John 3:16.*\[Full Sermon\].*For God so loved/s);
    expect(html).not.toMatch(/설교전문|요한복음|문법/);
  },
);

test('the printed page escapes what the record says', () => {
  const html = buildSermonPrintHtml({
    title: '<b>',
    topic: '[ONE_POINT_SERMON] 사랑',
    body: [{ illustration_image: '" onerror="x' }],
  });
  expect(html).toContain('<h1>&lt;b&gt;</h1>');
  expect(html).not.toMatch(/" onerror|ONE_POINT/);
});

test('the printed page keeps the lines of a list in the research', () => {
  const historical_context = [{ title: '흉년', content: '• 흉년은 흔했습니다.\n• 외국인이 먼저 굶었습니다.' }];
  expect(contentAsText(buildSermonPrintHtml({ historical_context }))).toContain(historical_context[0]!.content);
});

test('the printed page tells each hymn once', () => {
  const recommended_hymn = [
    { type: 'hymn', number: '304', title: '그 크신 하나님의 사랑', reason: '사랑을 노래합니다.' },
  ];
  expect(
    buildSermonPrintHtml({ title: '사랑', content: '<p>원고</p>', recommended_hymn }).split('그 크신'),
  ).toHaveLength(2);
  const quoted = [{ type: 'ccm_hymn', title: '"은혜" (손경민)' }];
  const content = '<p>찬송 CCM - "은혜" (손경민)</p>';
  expect(buildSermonPrintHtml({ title: '사랑', content, recommended_hymn: quoted }).split('손경민')).toHaveLength(2);
});
