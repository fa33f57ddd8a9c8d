import { expect, test } from 'vitest';
import { buildAnalysisReportHtml } from './reportHtml';
import { buildAnalysisReportText } from './reportText';

const judged = { strengths: ['본문의 질문이 살아 있습니다'], issues: ['결론이 짧습니다'] };

/** A report with every part that one can have. */
const wholeReport = {
  friendly_opening: '본문을 사랑하는 마음이 잘 보이는 원고입니다.',
  overall_summary: '엠마오로 가는 두 제자의 마음을 따라가며 <위로>를 전합니다.\n다만 적용이 한곳에 몰려 있습니다.',
  detected_structure_guess: 'one-point',
  sermon_overview: { detected_format: '강해설교', progress_structure: '도입, 본문, 결론', ...judged },
  biblical_context_analysis: {
    passage_summary: '부활하신 주님이 길에서 제자들을 만나십니다.',
    historical_cultural_background: '엠마오는 예루살렘에서 이십오 리 떨어진 마을입니다.',
    context_alignment_score: 85,
    context_issues: ['24장 전체의 흐름이 빠졌습니다'],
    context_correction_guide: '첫 단락에 24장 1절부터의 흐름을 한 문장으로 넣으세요.',
  },
  framework_guidance: { ostrel_summary: '한 가지 생각으로 모입니다.', recommended_restructure: 'one-point' },
  multi_point_flow_analysis: {
    detected_outline: '두 대지',
    outline_map: [
      { section: '도입', function: '관심', assessment: '좋습니다', suggestion: '더 짧게' },
      { section: '본론', function: '해설', assessment: '깁니다', suggestion: '둘로 나누기' },
    ],
    flow_score: 70,
    flow_strengths: ['전환이 자연스럽습니다'],
    rewrite_suggestions: ['둘째 대지를 앞으로'],
  },
  one_point_flow_analysis: {
    detected_big_idea: '주님이 먼저 걸음을 맞추십니다',
    subject_complement_draft: { subject: '주님은 누구신가', complement: '먼저 다가오시는 분' },
    hook_to_conclusion_map: [{ step: 'Hook', content_found: '여행 이야기', assessment: '생생합니다' }],
    unity_score: 90,
    dilution_points: ['교회 소식이 끼어듭니다'],
  },
  multi_point_evaluation: {
    score: 72,
    summary: '대지가 본문을 따릅니다.',
    ...judged,
    correction_guide: '대지마다 적용을 하나씩 두세요.',
    criteria: { text_observation: '관찰이 꼼꼼합니다', message_unity: ' ', own_key: '고유 기준입니다' },
  },
  one_point_evaluation: { score: 88, summary: '중심 생각이 분명합니다.', big_idea_clarity: '분명합니다.', ...judged },
  priority_action_plan: [
    { priority: 2, area: '결론', action: '결론에 초청을 넣기', example: '오늘 그 길을 함께 걷지 않겠습니까?' },
    {
      priority: 1,
      area: '도입',
      action: '도입을 한 단락으로 줄이기',
      manuscript_excerpt: '한 해의 마지막 주일입니다.',
    },
  ],
  revision_workflow: [
    { step: 1, title: '도입 줄이기', instruction: '첫 두 단락을 하나로 합치세요.', checklist: ['세 문장 이내'] },
    { step: 2, title: '결론 다시 쓰기', instruction: '초청으로 끝내세요.' },
  ],
  practice_exercises: [{ title: '한 문장 요약', instruction: '원고를 한 문장으로 줄이세요.', goal: '중심 생각 찾기' }],
  learning_recommendations: ['누가복음 24장을 소리 내어 읽기'],
  practical_application: {
    key_takeaways: ['주님은 먼저 다가오십니다'],
    weekly_challenge: '이번 주에 한 사람과 함께 걸으세요.',
    application_points: [
      { audience: '청년', situation: '취업 준비', action: '함께 기도하기', scripture_basis: '24:15' },
    ],
    point_applications: [
      { point: '첫째 대지', key_truth: '동행', application: '먼저 묻기', question: '누구와 걷나요?' },
    ],
    audience_questions: ['어디로 걷고 있습니까?'],
  },
};

const exportedAt = new Date(2026, 11, 27, 9, 5);

test('a report that only has a summary is a head and that summary', () => {
  const text = buildAnalysisReportText({ overall_summary: ' 좋습니다 ' }, { title: '길', exportedAt }, 'ko');
  expect(text.split('\n')).toEqual([
    '설교 분석·평가 리포트',
    'Halvenmoor',
    '',
    '제목: 길',
    expect.stringMatching(/^출력 일시: .*09:05$/),
    '',
    '■ 전체 요약',
    '좋습니다',
    '',
  ]);
});

test('the text file says every part in its order', () => {
  const text = buildAnalysisReportText(wholeReport, { sourceManuscript: '원고' }, 'ko');
  for (const part of [
    '맥락 정합성: 85 / 100\n\n▶ 본문 요약\n',
    '▶ 구간별 흐름 맵\n  1. 도입 — 관심\n     평가: 좋습니다\n     제안: 더 짧게\n',
    '  1. [Hook] 여행 이야기\n     평가: 생생합니다\n',
    '점수: 72 / 100\n\n[총평]\n대지가 본문을 따릅니다.\n\n▶ 강점\n',
    '▶ 세부 평가 기준\n  · 본문 관찰 (Text)\n    관찰이 꼼꼼합니다\n  · own_key\n    고유 기준입니다\n\n',
    '1. [도입] 도입을 한 단락으로 줄이기\n2. [결론] 결론에 초청을 넣기\n   예시: 오늘',
  ])
    expect(text).toContain(part);
  expect(text).not.toMatch(/도입 줄이기|메시지 일관성 *\n {4}\n/);
});

test('the page on paper escapes what the report says, and reads a report of another shape', () => {
  const html = buildAnalysisReportHtml(
    { ...wholeReport, learning_recommendations: '한 권 읽기', sermon_overview: { detected_format: ['가', '나'] } },
    { title: '<b>길', sourceManuscript: '첫 줄\n<b>둘째' },
    'en',
  );
  expect(html).toContain('<h1>&lt;b&gt;길</h1>');
  expect(html).toContain('첫 줄<br/>&lt;b&gt;둘째');
  expect(html).toContain('<p>가<br/>나</p>');
  expect(html).toContain('<ul><li>한 권 읽기</li></ul>');
  expect(html).toContain('<strong>Context alignment</strong> 85 pts');
  expect(html).toContain('<strong>Text observation (Text)</strong>');
});
