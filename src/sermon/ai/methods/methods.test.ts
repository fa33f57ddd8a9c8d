import { expect, test } from 'vitest';
import { pericopeResearch } from '../../../../tests/ai/methodScript';
import { scriptGateway } from '../../../../tests/ai/scriptedGateway';
import { analyzeOstrelBigIdea, approveOstrelBigIdea, evaluateOstrelSermon, validateOstrelBigIdea } from './bigIdea';
import {
  analyzePellisandPericope,
  approvePellisandPericope,
  evaluatePellisandSermon,
  validatePellisandPericope,
} from './pericope';
import { validatePellisandAnalysis } from './testPericopes';

test('a big idea is studied, passes with two findings but not three, and is approved', async () => {
  const idea = {
    subject: '하나님의 사랑',
    complement: '가'.repeat(20),
    exegeticalIdea: '나'.repeat(30),
    verseMapping: ['16절', '17절'],
  };
  const answer = {
    exegeticalIdeaCandidates: [idea, { subject: '사랑은?', complement: '준다' }],
    purposeStatement: '믿게 한다',
  };
  scriptGateway([{ when: '본문: 요 3:16. 설교 방향: . 청중: 장년.', answer }]);
  const { project } = (await analyzeOstrelBigIdea({ pericope: '요 3:16' })).data;
  expect((await validateOstrelBigIdea({ project })).data.validation).toMatchObject({
    overallPass: true,
    summary: '검토 필요: Subject가 너무 짧습니다. Subject는 질문형 문장이어야 합니다.',
    passageCoverage: [{ ref: '16절', role: 'unknown', status: 'mapped' }, { ref: '17절' }],
  });
  expect((await validateOstrelBigIdea({ project, exegeticalIndex: 1 })).data.validation.overallPass).toBe(false);
  expect((await validateOstrelBigIdea({})).data.validation.overallPass).toBe(false);
  expect((await approveOstrelBigIdea({ project, exegeticalIndex: 1 })).data.approved).toMatchObject({
    big_idea: '사랑은 — 준다',
    purpose_statement: '믿게 한다',
  });
});

test('an evaluation that breaks off says that it is not whole', async () => {
  const scores = { textFidelity: 20, unity: 12, clarity: 12, structure: 8, theologicalAccuracy: 8 };
  const whole = { ...scores, audienceConnection: 8, applicability: 8, deliverability: 4 };
  const model = scriptGateway([{ when: /./, answer: { ...whole, total: 80, strengths: ['분명함'] } }]);
  const evaluate = async (written: object) => {
    // The answer ends before the last brace of what it is to have written.
    model.faults = { cutAfter: JSON.stringify(written).length - 1 };
    return (await evaluateOstrelSermon({ sermon: {} })).data.evaluation;
  };
  expect(await evaluate(scores)).toMatchObject({ total: 60, is_partial: true });
  expect(await evaluate({ ...whole, total: 8 })).toMatchObject({ total: 80, is_partial: true });
  model.faults = {};
  expect((await evaluateOstrelSermon({ sermon: {} })).data.evaluation).not.toHaveProperty('is_partial');
});

test('an evaluation without a total gets the sum of its criteria', async () => {
  scriptGateway([{ when: 'Big Idea: 승인된 것', answer: { total: 0, textFidelity: 20, unity: '9', clarity: '좋음' } }]);
  const sermon = { big_idea: '다른 것', events: JSON.stringify({ ostrel: { big_idea: '승인된 것' } }) };
  expect((await evaluateOstrelSermon({ sermon })).data.evaluation.total).toBe(29);

  scriptGateway([{ when: '본문 신학: 은혜가 먼저다. 원고: 글', answer: { pericopeAccuracy: 15, pointUnity: '8' } }]);
  const project = { selectedPericopalTheology: { statement: '은혜가 먼저다' } };
  expect((await evaluatePellisandSermon({ sermon: { content: '글' }, project })).data.evaluation.total).toBe(23);
});

test('a pericope is studied, passes with one finding but not two, and is approved with the chosen points', async () => {
  const theology = { statement: '가'.repeat(35), textMapping: ['1절'] };
  const pericopalTheologyCandidates = [{ ...theology, divineDemand: '믿으라' }, theology];
  scriptGateway([{ when: 'Pellisand', answer: { pericopalTheologyCandidates, pointCandidates: [...'ABCDE'] } }]);
  const { project } = (await analyzePellisandPericope({ pericope: '요 3' })).data;
  expect(project.selectedPoints).toHaveLength(3);
  const passes = async (theologyIndex: number) =>
    (await validatePellisandPericope({ project, theologyIndex })).data.project.validation.overallPass;
  expect([await passes(0), await passes(1)]).toEqual([true, false]);
  const request = { project, theologyIndex: 1, pointIndices: [2, 9, 0], customTheology: '나의 신학' };
  expect((await approvePellisandPericope(request)).data.approved).toMatchObject({
    theological_intent: '나의 신학',
    point_count: 2,
    sermon_moves: [
      { order: 1, heading: 'C' },
      { order: 2, heading: 'A' },
    ],
  });
});

test.each([
  ['a whole study', {}, []],
  [
    'a point beyond the passage',
    { pointCandidates: [{ textRange: '3:17' }, { textRange: '19-21절' }] },
    ['pointRange'],
  ],
  ['verses without their chapter', { pointCandidates: [{ textRange: '16절' }, { textRange: 'vv. 17–18' }] }, []],
  [
    'no boundary and one point',
    { pericopeBoundary: undefined, pointCandidates: ['하나'] },
    ['boundary', 'pointCount', 'pointRange'],
  ],
  ['another genre than the catalogue', { pericope: '요한복음 3:1-21', genre: '묵시' }, ['genre']],
])('the test suite looks at %s', async (_, change, failing) => {
  const project = { pericope: '요한복음 3:16-18', ...pericopeResearch(), ...change };
  const { checks, overallPass } = (await validatePellisandAnalysis({ project })).data.result;
  expect(checks.filter(({ pass }) => !pass).map(({ id }) => id)).toEqual(failing);
  expect(overallPass).toBe(failing.length === 0);
});
