import { expect, test } from 'vitest';
import { wholeReport } from '../../../tests/ai/analysisScript';
import { buildAnalysisReportHtml } from './reportHtml';
import { buildAnalysisReportText } from './reportText';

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
