import { expect, test, vi } from 'vitest';
import { installJohn3, JOHN_3_16 } from '../../../../tests/ai/johnThree';
import { failing, refusing, strong } from '../../../../tests/ai/models';
import { scriptGateway } from '../../../../tests/ai/scriptedGateway';
import { formatSummaryParagraphs, summarizeSermon } from '../../../ai';
import { evaluationTexts } from '../../../i18n';
import { manuscriptEvaluationForm } from './evaluationPrompt';
import { analyzeSermonManuscript, convertAnalysisSermon, reviseAnalysisSermon } from './manuscriptTasks';

const REPORT = (locale: 'ko' | 'en', framework: string) => manuscriptEvaluationForm(evaluationTexts(locale), framework);

test.each([
  ['ko', 'one-point', 'multi_point_'],
  ['ko', 'multi-point', 'one_point_'],
  ['en', 'dual', 'no such'],
] as const)('a report in %s on a %s sermon has every part that its screen shows', async (locale, framework, other) => {
  localStorage.setItem('halvenmoor_app_locale', locale);
  installJohn3(locale);
  const model = scriptGateway(strong);
  const manuscript = `${{ ko: '나의 원고.', en: 'My words.' }[locale]} `.repeat(3000).trim();
  const request = { manuscript, analysisFramework: framework, bibleReference: 'John 3:16' };
  const { report } = (await analyzeSermonManuscript(request)).data;
  expect(Object.keys(report)).toEqual(expect.arrayContaining(Object.keys(REPORT(locale, framework))));
  expect(JSON.stringify(report)).not.toMatch(new RegExp(`${other}|""`));
  expect(report).toMatchObject({
    priority_action_plan: [{ priority: 1 }, { priority: 2 }, { priority: 3 }],
    revision_workflow: [{ step: 1 }, { step: 2 }, { step: 3 }],
    biblical_context_analysis: { context_alignment_score: 80 },
  });
  expect(model.prompts).toHaveLength(1);
  expect(model.prompts[0]).toContain(manuscript);
  expect(model.prompts[0]).toContain(JOHN_3_16[locale]);
  if (locale === 'en') expect(model.prompts[0]).not.toMatch(/[가-힣]/);

  model.faults = { cutAfter: 300 };
  expect((await analyzeSermonManuscript(request)).data.report.is_cut).toBe(true);
});

const MANUSCRIPT = '옛 원고입니다. 두 제자는 길을 걷습니다.';

test.each([
  ['a report', () => analyzeSermonManuscript({ manuscript: MANUSCRIPT })],
  ['a revision', () => reviseAnalysisSermon({ manuscript: MANUSCRIPT })],
  ['a new draft', () => convertAnalysisSermon({ manuscript: MANUSCRIPT, bibleReference: '요 3:16' })],
  ['a summary', () => summarizeSermon({ manuscript: MANUSCRIPT.repeat(30), targetChars: 300 })],
])('%s by a model that refuses costs one request and says so', async (_, run) => {
  for (const [script, code] of [
    [refusing, 'AI_ANSWER_REFUSED'],
    [failing, 'AI_ANSWER_ERROR'],
  ] as const) {
    const model = scriptGateway(script);
    await expect(run()).rejects.toMatchObject({ code });
    expect(model.prompts).toHaveLength(1);
  }
});

test('without a passage no prompt speaks of its text', async () => {
  const model = scriptGateway(strong);
  await analyzeSermonManuscript({ manuscript: MANUSCRIPT });
  await convertAnalysisSermon({ manuscript: MANUSCRIPT });
  expect(model.prompts).toHaveLength(2);
  for (const prompt of model.prompts) expect(prompt).not.toMatch(/위에 주어진|다음 성경 본문|역본의 본문|^성경 본문:/m);
});

test('a new draft is written from the manuscript and its report', async () => {
  installJohn3();
  const model = scriptGateway(strong);
  const onSupplement = vi.fn();
  const request = {
    manuscript: MANUSCRIPT,
    analysisReport: { priority_action_plan: ['적용을 보탤 것'] },
    bibleReference: '요 3:16',
    sermonType: 'one-point',
  };
  const { data } = await convertAnalysisSermon(request, { onSupplement });
  await vi.waitFor(() => expect(onSupplement).toHaveBeenCalled());
  expect(model.prompts[0]).toMatch(/옛 원고.*적용을 보탤 것/);
  expect(model.prompts).toHaveLength(4);
  await convertAnalysisSermon({ ...request, bibleReference: undefined });
  // Where there is no passage, there is none to study.
  expect(model.prompts).toHaveLength(5);
  expect(data).toMatchObject({
    status: 'draft',
    bible_reference: '요한복음 3:16',
    bible_text: `16 ${JOHN_3_16.ko}`,
  });
});

test('a revision is given whole or not at all', async () => {
  const model = scriptGateway(strong);
  const manuscript = '두 제자는 예루살렘을 등지고 길을 걷고 있었습니다. '.repeat(20);
  const revised = (await reviseAnalysisSermon({ manuscript })).data.revised_manuscript;
  expect(revised.length).toBeGreaterThan(manuscript.length / 2);
  const chosen = { title: '도입 줄이기' };
  await reviseAnalysisSermon({
    manuscript,
    analysisReport: { revision_workflow: [chosen, { title: '결론 늘리기' }] },
    workflowSteps: [chosen],
  });
  const prompt = JSON.stringify(model.prompts.at(-1));
  expect(prompt).toContain('도입 줄이기');
  expect(prompt).not.toContain('결론 늘리기');
  model.faults = { cutAfter: 400 };
  await expect(reviseAnalysisSermon({ manuscript })).rejects.toMatchObject({ code: 'AI_ANSWER_CUT' });
  model.faults = {};
  model.script = [{ when: /^/, answer: { revised_manuscript: '두 제자는 돌아섰습니다.', changes_summary: '한 문장' } }];
  await expect(reviseAnalysisSermon({ manuscript })).rejects.toMatchObject({ code: 'AI_ANSWER_CUT' });
});

test('a revision that is shorter on purpose is told from one that was cut off', async () => {
  const places = [...'가나다라마바사아자차카타파하거너더러머버서어저처커터퍼허고노'];
  const sentences = places.map(
    (name, at) => `${name}${at}마을 ${name}람이 ${at}번째 ${name}침에 ${name}${name}을 보았습니다.`,
  );
  const model = scriptGateway(strong);
  const revisedTo = async (revised_manuscript: string) => {
    model.script = [{ when: /^/, answer: { revised_manuscript, changes_summary: '줄였습니다.' } }];
    const { data } = await reviseAnalysisSermon({ manuscript: sentences.join('\n\n') });
    return data.revised_manuscript;
  };
  const half = sentences.filter((_, at) => at % 2).join('\n\n');
  expect(await revisedTo(half)).toBe(half);
  const sung = `${half}\n\n(찬송가 304장)`;
  expect(await revisedTo(sung)).toBe(sung);
  const quoting = `${half}\n\n“내가 세상 끝날까지 너희와 항상 함께 있으리라”`;
  expect(await revisedTo(quoting)).toBe(quoting);
  for (const cut of [sentences.slice(0, 17).join('\n\n'), sentences.join('\n\n').slice(0, -9)])
    await expect(revisedTo(cut)).rejects.toMatchObject({ code: 'AI_ANSWER_CUT' });
});

test('a revision that only names what it left as it was is not whole', async () => {
  const places = [...'가나다라마바사아자차카타파하거너더러머버'];
  const sentences = places.map(
    (name, at) => `${name}${at}마을 ${name}람이 ${at}번째 ${name}침에 ${name}${name}을 보았습니다.`,
  );
  const refrain = '하나님이 우리를 먼저 사랑하셨습니다.';
  const opening = '혹시 집 앞까지 갔다가 돌아선 적이 있으십니까?';
  const manuscript = [refrain, ...sentences, refrain].join('\n\n');
  const model = scriptGateway(strong);
  const revisedTo = async (...lines: string[]) => {
    const revised_manuscript = lines.join('\n\n');
    model.script = [{ when: /^/, answer: { revised_manuscript, changes_summary: '서론을 고쳤습니다.' } }];
    return (await reviseAnalysisSermon({ manuscript })).data.revised_manuscript === revised_manuscript;
  };
  for (const lines of [
    [opening, ...sentences.slice(0, 4), '(이하 원고 동일)'],
    [opening, '[본론은 그대로 둡니다]', ...sentences.slice(-2), refrain],
    [opening, ...sentences.slice(0, 3), '...', refrain],
  ])
    await expect(revisedTo(...lines)).rejects.toMatchObject({ code: 'AI_ANSWER_CUT' });
  expect(await revisedTo(opening, refrain, ...sentences, refrain, '(다 함께 기도합니다)')).toBe(true);
  const story =
    '어머니는 버스가 끊긴 길을 시오리나 걸어 면회를 오셨습니다. 고무신에는 진흙이 묻어 있었고 품에는 식은 떡이 들어 있었습니다. 저는 그 떡을 지금도 잊지 못합니다.';
  expect(await revisedTo(refrain, ...sentences.slice(0, 6), '[예화]', story, ...sentences.slice(13))).toBe(true);
});

test.each([
  ['서론', (text: string) => text, '성함을 적어 주시면 성경책을 준비해 드리겠습니다.'],
  ['돌베개 위의 하늘', (text: string) => `# ${text}\n\n---\n*(총 212자)*`, '(다 함께 찬송)'],
  [
    '돌베개 위의 하늘',
    (text: string) => `**[수정된 원고]**\n\n${text}`,
    '하나님은 들으십니다. 추가로 기도가 필요하시면 말씀해 주세요.',
  ],
])('a revision keeps the heading “%s” and the last line of the manuscript', async (heading, written, last) => {
  const points = [
    '1. 하늘이 열립니다',
    '야곱은 돌을 베고 잤습니다.',
    '2. 약속을 듣습니다',
    '하나님은 떠나지 않으십니다.',
  ];
  const manuscript = [heading, ...points, last].join('\n\n');
  scriptGateway([{ when: /^/, answer: { revised_manuscript: written(manuscript), changes_summary: '다듬었습니다.' } }]);
  expect((await reviseAnalysisSermon({ manuscript })).data.revised_manuscript).toBe(manuscript);
});

test.each([
  ['# 집으로 가는 길', '집으로 가는 길'],
  ['# 아버지의 마당 (누가복음 15:11-24)', '아버지의 마당 (누가복음 15:11-24)'],
  ['## 서론: 집을 떠난 아들', '서론: 집을 떠난 아들'],
  ['### 수정된 설교 원고\n\n---\n\n# 아버지의 마당', '아버지의 마당'],
  ['**Revised Sermon Manuscript**\n\n아버지의 마당', '아버지의 마당'],
])('a revision below %j begins with “%s”', async (written, heading) => {
  const sermon = ['작은아들은 먼 나라로 떠났습니다.', '아버지는 날마다 길을 보았습니다.'];
  const revised_manuscript = [written, ...sermon].join('\n\n');
  scriptGateway([{ when: /^/, answer: { revised_manuscript, changes_summary: '제목을 고쳤습니다.' } }]);
  const { data } = await reviseAnalysisSermon({ manuscript: ['제목: 아버지의 마당', ...sermon].join('\n\n') });
  expect(data.revised_manuscript).toBe([heading, ...sermon].join('\n\n'));
});

test('a revision that adds a hymn behind the last sentence is whole, one that breaks off before it is not', async () => {
  const model = scriptGateway(strong);
  const revisedTo = async (revised_manuscript: string) => {
    model.script = [{ when: /^/, answer: { revised_manuscript, changes_summary: '찬송을 보탰습니다.' } }];
    return (await reviseAnalysisSermon({ manuscript: MANUSCRIPT })).data.revised_manuscript;
  };
  const sung = `${MANUSCRIPT}\n\n찬송가 304장`;
  expect(await revisedTo(sung)).toBe(sung);
  await expect(revisedTo('옛 원고입니다. 두 제자는')).rejects.toMatchObject({ code: 'AI_ANSWER_CUT' });
});

test.each([
  ['## 제목\n- **은혜**\n2. 평강 ❤️!!!\n\n---', '제목 은혜 평강!'],
  ['3.1운동과 3장 1~5절, 3:16-18, 1/3과 50% 그리고~ 가-나', '3.1운동과 3장 1~5절, 3:16-18, 1/3과 50% 그리고 가 나'],
  ['חֶסֶד', 'חֶסֶד'],
  ...['용서는 7×70번이고 사랑은 1+1이 아닙니다.', 'Jesus + nothing = everything.'].map((text) => [text, text]),
  ['기다렸습니다… 그리고 “하나님이 … 사랑하사”라고', '기다렸습니다… 그리고 “하나님이 … 사랑하사”라고'],
  [
    'Grace came first—we came later. Law & grace – both are his.',
    'Grace came first, we came later. Law & grace, both are his.',
  ],
  ['신·구약의 옷·가락지·신 · 잔치', '신·구약의 옷·가락지·신 잔치'],
  ['요한복음 3:16 – 4:2은 1914 – 1918년에도 읽혔습니다.', '요한복음 3:16 – 4:2은 1914 – 1918년에도 읽혔습니다.'],
  ['At 3 a.m., after the call, he prayed.', 'At 3 a.m., after the call, he prayed.'],
  [
    '1. 한밤중에도 찬송하십시오\n바울은 옥에서 찬송했습니다.\n\n2. 곁에 머무르십시오 (27–31절)\n- 그는 간수를 살렸습니다.',
    '한밤중에도 찬송하십시오. 바울은 옥에서 찬송했습니다.\n\n곁에 머무르십시오 (27–31절). 그는 간수를 살렸습니다.',
  ],
  ['서론: 밤이 왔습니다.\n\n결론: 아침이 옵니다.', '밤이 왔습니다.\n\n아침이 옵니다.'],
  ...['베드로: 물 위를 걸었습니다.\n\n유다: 은을 받았습니다.'].map((said) => [said, said]),
  ['그게 전부였습니다. — 그런데 그날은 달랐습니다.', '그게 전부였습니다. 그런데 그날은 달랐습니다.'],
  ...['"Who is it?" she asked.', 'C. S. Lewis wrote.', 'St. Paul wrote.'].map((end) => [
    `${'Grace '.repeat(26)}comes. ${end}`,
    `${'Grace '.repeat(26)}comes.\n\n${end}`,
  ]),
  [`${'가'.repeat(160)} 3.5배입니다. 끝.`, `${'가'.repeat(160)} 3.5배입니다.\n\n끝.`],
  [`${'가'.repeat(158)}니다. (눅 24:34) 끝.`, `${'가'.repeat(158)}니다. (눅 24:34)\n\n끝.`],
  [
    `${'가'.repeat(80)}. 따라서 ${'나'.repeat(40)}. ${'다'.repeat(60)}.`,
    `${'가'.repeat(80)}.\n\n따라서 ${'나'.repeat(40)}. ${'다'.repeat(60)}.`,
  ],
  ...['Rom. 8:28', 'Mt. Sinai'].map((place) => Array(2).fill(`${'Grace '.repeat(25)}is told in ${place} to all.`)),
])('a summary of %j reads well and keeps its references', (text, plain) =>
  expect(formatSummaryParagraphs(text)).toBe(plain),
);

test('a summary tells its length', async () => {
  const model = scriptGateway([{ when: '약 50자', answer: '* 은혜 위에 은혜' }]);
  const { data } = await summarizeSermon({ manuscript: '원고', targetChars: 50 });
  expect(data).toMatchObject({ summary: '은혜 위에 은혜', charCount: 8, charCountNoSpaces: 6, withinTolerance: false });
  expect(model.requests[0]).toMatchObject({ feature: 'sermon', maxOutputTokens: 1024 });
});

test('a new conclusion may end with a sentence of the sermon', async () => {
  const refrain = '하나님이 우리를 먼저 사랑하셨습니다.';
  const sermon = `니고데모는 밤에 예수님을 찾아왔습니다. ${refrain} 어머니의 편지에는 만 원 한 장이 들어 있었습니다. 누구든지 믿으면 영생을 얻습니다. 여기에는 차별이 없습니다.`;
  const revised_manuscript = `${sermon} 오늘 저녁 한 사람에게 전화를 겁시다. ${refrain}`;
  const model = scriptGateway(strong);
  model.script = [{ when: /^/, answer: { revised_manuscript, changes_summary: '결론을 새로 썼습니다.' } }];
  const { data } = await reviseAnalysisSermon({ manuscript: `${sermon} 말씀을 맺겠습니다.` });
  expect(data.revised_manuscript).toBe(revised_manuscript);
});
