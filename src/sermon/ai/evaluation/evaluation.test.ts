import { expect, test, vi } from 'vitest';
import { strong } from '../../../../tests/ai/models';
import { scriptGateway } from '../../../../tests/ai/scriptedGateway';
import { formatSummaryParagraphs, summarizeSermon } from '../../../ai';
import { analyzeSermonManuscript, convertAnalysisSermon, reviseAnalysisSermon } from './manuscriptTasks';

test('a report is asked for in the form of its framework, and mended', async () => {
  const answer = {
    improvements: '적용이 약함',
    multi_point_evaluation: { score: 1 },
    one_point_evaluation: { score: '87.6', strengths: [' 분명함 ', null] },
    biblical_context_analysis: { context_alignment_score: '높음' },
    priority_action_plan: [{ priority: '2' }, '글', {}],
    revision_workflow: [{ checklist: '하나' }],
    practical_application: { point_applications: [], weekly_challenge: 7 },
  };
  const model = scriptGateway([{ when: '설교 원고:\n나의 원고', answer }]);
  const { data } = await analyzeSermonManuscript({ manuscript: '나의 원고', analysisFramework: 'one-point' });
  expect(model.prompts[0]).toContain('"single_big_idea"');
  expect(model.prompts[0]).not.toMatch(/multi_point_|point_applications/);
  expect(data.report).toEqual({
    analysis_framework: 'one-point',
    sermon_overview: { issues: ['적용이 약함'] },
    one_point_evaluation: { score: 88, strengths: ['분명함'] },
    biblical_context_analysis: {},
    priority_action_plan: [{ priority: 2 }, { priority: 2 }],
    revision_workflow: [{ checklist: ['하나'] }],
    practical_application: {},
  });
  model.faults = { cutAfter: 40 };
  expect((await analyzeSermonManuscript({ manuscript: '나의 원고' })).data.report.is_cut).toBe(true);
});

test('a new draft is written from the manuscript and its report', async () => {
  const model = scriptGateway(strong);
  const onSupplement = vi.fn();
  const request = {
    manuscript: '옛 원고',
    analysisReport: { priority_action_plan: ['적용을 보탤 것'] },
    bibleReference: '요 3:16',
    bibleText: '사랑하사',
    sermonType: 'one-point',
  };
  const { data } = await convertAnalysisSermon(request, { onSupplement });
  await vi.waitFor(() => expect(onSupplement).toHaveBeenCalled());
  expect(model.prompts[0]).toMatch(/옛 원고.*적용을 보탤 것/);
  expect(data).toMatchObject({ status: 'draft', bible_reference: '요한복음 3:16' });
});

test('a revision is given whole or not at all', async () => {
  const model = scriptGateway([{ when: '분석 결과: {}', answer: { revised_manuscript: ['첫 문단', '둘째 문단'] } }]);
  expect((await reviseAnalysisSermon({ manuscript: '원고' })).data.revised_manuscript).toBe('첫 문단\n\n둘째 문단');
  const chosen = { title: '도입 줄이기' };
  await reviseAnalysisSermon({
    manuscript: '원고',
    analysisReport: { revision_workflow: [chosen, { title: '결론 늘리기' }] },
    workflowSteps: [chosen],
  });
  const prompt = JSON.stringify(model.prompts.at(-1));
  expect(prompt).toContain('도입 줄이기');
  expect(prompt).not.toContain('결론 늘리기');
  model.faults = { cutAfter: 28 };
  await expect(reviseAnalysisSermon({ manuscript: '원고' })).rejects.toMatchObject({ code: 'AI_ANSWER_CUT' });
});

test.each([
  ['## 제목\n- **은혜**\n2. 평강 ❤️!!!\n\n---', '제목 은혜 평강!'],
  ['3.1운동과 3장 1~5절, 3:16-18, 1/3과 50% 그리고~ 가-나', '3.1운동과 3장 1~5절, 3:16-18, 1/3과 50% 그리고 가 나'],
  ['חֶסֶד', 'חֶסֶד'],
  [`${'가'.repeat(160)} 3.5배입니다. 끝.`, `${'가'.repeat(160)} 3.5배입니다.\n\n끝.`],
  [
    `${'가'.repeat(80)}. 따라서 ${'나'.repeat(40)}. ${'다'.repeat(60)}.`,
    `${'가'.repeat(80)}.\n\n따라서 ${'나'.repeat(40)}. ${'다'.repeat(60)}.`,
  ],
])('a summary of %j reads well and keeps its references', (text, plain) =>
  expect(formatSummaryParagraphs(text)).toBe(plain),
);

test('a summary tells its length', async () => {
  const model = scriptGateway([{ when: '약 50자', answer: '* 은혜 위에 은혜' }]);
  const { data } = await summarizeSermon({ manuscript: '원고', targetChars: 50 });
  expect(data).toMatchObject({ summary: '은혜 위에 은혜', charCount: 8, charCountNoSpaces: 6, withinTolerance: false });
  expect(model.requests[0]).toMatchObject({ feature: 'sermon', maxOutputTokens: 1024 });
});
