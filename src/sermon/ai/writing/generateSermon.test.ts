import { expect, test, vi } from 'vitest';
import { scriptGateway } from '../../../../tests/ai/scriptedGateway';
import type { Faults } from '../../../../tests/ai/scriptedModel';
import { prose, sections, sermonScript, wholeSermon } from '../../../../tests/ai/sermonScript';
import { fieldsOf, outputLanguageRule, readGenerationProgress } from '../../../ai';
import { mergeContinuation } from './continuation';
import { generateSermon } from './generateSermon';
import { allSectionsFilled, type Draft, isFrameFilled } from './outline';

const REQUEST = {
  topic: '사랑',
  bibleReference: '요 3:16',
  bibleText: '하나님이 세상을 이처럼 사랑하사',
  targetMinutes: 30,
};
const MAIN = '한 번의 JSON으로';

/** Waits for the study lists too, so that no request outlives its test. */
async function write(more: object = {}) {
  const onSupplement = vi.fn();
  const { data } = await generateSermon({ ...REQUEST, ...more }, { onSupplement });
  await vi.waitFor(() => expect(onSupplement).toHaveBeenCalled());
  const sermon: Draft = data;
  return { sermon, supplement: onSupplement.mock.lastCall?.[0] };
}

const isWhole = (sermon: Draft, onePoint = true) =>
  [allSectionsFilled, isFrameFilled].every((check) => check(sermon, { onePoint, minutes: 30 }));

test('a good answer is the sermon; its id and status are ours, and its studies follow', async () => {
  const model = scriptGateway(sermonScript);
  const approvedBigIdea = { big_idea: '사랑이 먼저다' };
  const illustrationMaterials = [{ title: '탕자', quoteReady: '아버지가 달려왔다' }];
  const { sermon, supplement } = await write({ approvedBigIdea, illustrationMaterials, category: '주일' });
  expect(sermon).toMatchObject({
    id: expect.stringMatching(/^.{36}$/),
    status: 'draft',
    category: '주일',
    bible_reference: '요한복음 3:16',
    tags: ['사랑', '은혜', '__SERMON_TYPE_ONE_POINT__'],
    generation_token_usage: { requests: 1 },
  });
  expect(sermon.content).toContain(sermon.body[0]?.sub_points[5]?.section_content.slice(0, 12));
  expect(sermon.created_at).toBeUndefined();
  expect(supplement).toMatchObject({
    id: sermon.id,
    word_studies: { length: 6 },
    generation_token_usage: { requests: 4 },
  });
  const { prompt = '', systemInstruction = '' } = model.requests[0] ?? {};
  expect([prompt, systemInstruction].every((text) => text.startsWith(outputLanguageRule()))).toBe(true);
  for (const part of [
    REQUEST.bibleText,
    '30분(약 8,000자 이상)',
    'Big Idea: 사랑이 먼저다',
    '아버지가 달려왔다',
    '빈 배열로',
  ])
    expect(prompt).toContain(part);
  expect(await readGenerationProgress()).toMatchObject({ active: false, progress: 100 });
});

test.each<[Faults, string?]>([
  [{ fence: true, prose: true }],
  [{ wrongTypes: true }],
  [{ cutAfter: 700 }],
  [{ cutAfter: 4000 }],
  [{ dropAfter: 700 }],
  [{ dropAfter: 4000 }],
  [{ empty: true, only: MAIN }],
  [{ status: 503, only: 'JSON만 출력하십시오' }, 'Pellisand'],
  [{ status: 429, every: 2 }, 'multi-point'],
])('the sermon is whole with a model that does %j', async (faults, sermonType) => {
  scriptGateway(sermonScript).faults = faults;
  const { sermon } = await write({ sermonType });
  expect(isWhole(sermon, !sermonType)).toBe(true);
  expect(JSON.stringify(sermon)).not.toContain('```');
});

test('what came before the connection dropped is kept, and only the rest is asked for', async () => {
  const answer = wholeSermon();
  const model = scriptGateway([{ when: MAIN, answer }, ...sermonScript]);
  model.faults = { dropAfter: JSON.stringify(answer).length - 500, only: MAIN };
  const { sermon } = await write();
  expect(sermon.introduction).toBe(answer.introduction);
  expect(sermon.body[0]?.sub_points[5]?.section_content).toContain(
    answer.body[0]?.sub_points[5]?.section_content.slice(0, 400),
  );
  expect(model.prompts[1]?.match(/- id "\S+"/g)).toEqual(['- id "one-5"']);
});

test('sections that one failed follow-up leaves empty are written one by one, whatever the blanks in their titles', async () => {
  const written = { title: 'B.Big Idea', section_content: prose(1013) };
  const model = scriptGateway([
    { when: MAIN, answer: { ...wholeSermon(), body: [{ subPoints: [...sections('FA', 1013), written] }] } },
    { when: '{"slots":', answer: '죄송합니다.' },
    { when: '작성 칸: ', answer: () => `\`\`\`text\n${prose(1013)}\n\`\`\`` },
    ...sermonScript,
  ]);
  const { sermon } = await write();
  expect(model.prompts.flatMap((prompt) => /작성 칸: (.)/.exec(prompt)?.[1] ?? [])).toEqual(['C', 'D', 'E']);
  expect(sermon.body[0]?.sub_points[1]?.section_content).toBe(written.section_content);
  expect(sermon.illustration).toBe(sermon.body[0]?.sub_points[4]?.section_content);
  expect(isWhole(sermon)).toBe(true);
});

test('an answer without JSON goes on in parts, and a model that writes too little is asked three times', async () => {
  const model = scriptGateway([
    { when: MAIN, answer: '설교를 써 드리겠습니다.' },
    { when: '서론만', answer: () => prose(50) },
    { when: '결론만', answer: '```json\n{"conclusion":"끝"}\n```' },
    ...sermonScript,
  ]);
  const { sermon } = await write({ topic: '[ONE_POINT_SERMON] [요한복음 3:16] 사랑' });
  expect(sermon).toMatchObject({ title: '사랑', conclusion: '', recommended_hymn: { length: 5 } });
  expect(sermon.introduction.match(/아멘/g)).toHaveLength(3);
  expect(model.waits).toEqual([]);
});

test.each([
  [404, 'AI_MODEL_UNAVAILABLE', 1, [], false],
  [404, 'AI_MODEL_UNAVAILABLE', 1, [], true],
  [429, 'AI_PROVIDER_RATE_LIMITED', 5, [1000, 1000], false],
] as const)(
  'a service that only answers %i gives its error, never an empty sermon',
  async (status, code, asked, waits, groundedGeneration) => {
    const model = scriptGateway([]);
    model.faults = { status };
    await expect(generateSermon({ ...REQUEST, groundedGeneration })).rejects.toMatchObject({ code });
    expect([model.prompts.length, model.waits]).toEqual([asked, waits]);
    expect((await readGenerationProgress()).active).toBe(false);
  },
);

test('cancelling ends the run, also in a wait between two tries', async () => {
  const model = scriptGateway([]);
  model.faults = { status: 503 };
  const cancel = new AbortController();
  vi.spyOn(model.waits, 'push').mockImplementation(() => {
    cancel.abort();
    return 0;
  });
  await expect(generateSermon(REQUEST, cancel)).rejects.toMatchObject({ name: 'AbortError' });
  expect(model.prompts).toHaveLength(3);
});

test('a grounded sermon is planned, kept free of method names, and repaired only by what is whole', async () => {
  const conclusion = `Ostrel의 Big-Idea. ${prose(960)}`;
  const repair = { introduction: 'no change needed', conclusion, body: [{ sub_points: sections('ABC', 1013) }] };
  const reviews = [
    { passed: false, issues: ['결론이 약함'], quotes: [], repair },
    { passed: true, issues: [], quotes: ['세상을\n이처럼'] },
  ];
  const model = scriptGateway([
    {
      when: '근거 장절 목록',
      answer: { mainClaim: '빅 아이디어', points: [{ reference: '요 3:16', quote: '세상을' }] },
    },
    { when: '원고를 검토', answer: () => reviews.shift() ?? '' },
    ...sermonScript,
  ]);
  await expect(write({ groundedGeneration: true, bibleText: ' ' })).rejects.toThrow('성경 본문을 불러오지 못했습니다');
  const { sermon } = await write({
    groundedGeneration: true,
    sourceVerses: [{ ref: '요 3:16', text: REQUEST.bibleText }],
  });
  expect(isWhole(sermon)).toBe(true);
  expect(sermon.conclusion).toContain('Central message.');
  expect(sermon.events).toMatchObject({
    sermon_grounding: {
      plan: { mainClaim: '중심 메시지' },
      issues: [expect.stringContaining('설교 목적이 빠졌습니다')],
      estimatedMinutes: 31,
    },
  });
  expect(model.prompts[1]).toContain('"mainClaim":"중심 메시지"');
  expect(model.prompts.join() + JSON.stringify(sermon)).not.toMatch(/Ostrel|Big Idea/);
});

test.each([
  ['the second time', 2, ['mainClaim']],
  ['never', 3, []],
])('a grounded sermon whose study is answered in prose, and in JSON %s, is still written', async (_, from, planned) => {
  const tries: string[] = [];
  const model = scriptGateway([
    {
      when: '근거 장절 목록',
      answer: (prompt) => (tries.push(prompt) < from ? '이 본문은 사랑을 말합니다.' : { mainClaim: '사랑' }),
    },
    { when: '원고를 검토', answer: { passed: true, issues: [], quotes: [] } },
    ...sermonScript,
  ]);
  const { sermon } = await write({ groundedGeneration: true });
  expect(isWhole(sermon)).toBe(true);
  expect(tries).toHaveLength(2);
  expect(model.prompts[2]?.includes('[본문 연구와 원고 설계]')).toBe(planned.length > 0);
  const { plan, issues } = fieldsOf(fieldsOf(sermon.events).sermon_grounding);
  expect(Object.keys(fieldsOf(plan))).toEqual(planned);
  expect(issues).toContainEqual(expect.stringContaining('빠졌습니다'));
});

test('an English sermon is twice as long, and has no hymns', async () => {
  localStorage.setItem('halvenmoor_app_locale', 'en');
  const answer = { ...wholeSermon(), content: 'Amen.\n\nRecommended Hymns & CCM\n1. Amazing Grace' };
  const model = scriptGateway([{ when: MAIN, answer }, { when: /word studies/, answer: {} }, ...sermonScript]);
  const { sermon } = await write({ targetMinutes: 15 });
  expect(model.prompts[0]).toMatch(/15분\(약 8,000자 이상\)\.\n5\. historical_context 5항/);
  expect(sermon.recommended_hymn).toEqual([]);
  expect(sermon.content).not.toContain('Amazing Grace');
});

const LONG =
  '사랑은 오래 참고 사랑은 온유하며 시기하지 아니하며 사랑은 자랑하지 아니하며 교만하지 아니하며 무례히 행하지 않습니다.';

test.each([
  ['God  is love.', 'god is LOVE.', 'God  is love.'],
  ['처음.', '처음. 다음.', '처음. 다음.'],
  [`앞. ${LONG}`, `${LONG.slice(-40)} 다음.`, `앞. ${LONG}\n\n다음.`],
  [`앞. ${LONG}`, `${LONG.slice(-19)} 다음.`, `앞. ${LONG}\n\n${LONG.slice(-19).trim()} 다음.`],
  [`앞. ${LONG}`, '않습니다.', `앞. ${LONG}`],
])('joins %j and %j', (existing, addition, joined) => expect(mergeContinuation(existing, addition)).toBe(joined));
