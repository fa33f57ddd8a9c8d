/*
 * Runs both preaching methods through their steps, from the study to the scored sermon, against
 * scripted models and an installed Bible. The scripted gateway keeps the prompts, so the tests can
 * look at what was asked as well as at what came back, and count the requests. Validation and
 * approval need no model and get hand-made projects, built so that the rule under test decides the
 * outcome. Where the two methods behave alike, one test body loops over both.
 */
import { expect, onTestFinished, test } from 'vitest';
import { installJohn3, JOHN_3_16 } from '../../../../tests/ai/johnThree';
import { failing, refusing, SMALL_FAULTS, small, strong, worded } from '../../../../tests/ai/models';
import { scriptGateway } from '../../../../tests/ai/scriptedGateway';
import { installedBible, isFilled } from '../../../ai';
import { analyzeOstrelBigIdea, approveOstrelBigIdea, evaluateOstrelSermon, validateOstrelBigIdea } from './bigIdea';
import {
  analyzePellisandPericope,
  approvePellisandPericope,
  evaluatePellisandSermon,
  validatePellisandPericope,
} from './pericope';
import { validatePellisandAnalysis } from './testPericopes';

const verse = (ref: string, role: string, note: string) => ({ ref, role, note });

/** A study of John 3:16-18 for several points. */
const pericopeResearch = () => ({
  pericopeBoundary: { status: '적절', recommendedRange: '요한복음 3:16-18', reason: '한 단락으로 끊긴다' },
  bookContext: { genre: '복음서 담화', bookPurpose: '믿게 하려고' },
  genre: { name: '복음서 담화' },
  structure: [{ refRange: '3:16', summary: '사랑' }],
  textSays: [{ ref: '3:16', category: '선언', content: '하나님이 세상을 사랑하셨다' }],
  textDoes: [{ ref: '3:18', category: '부름', content: '믿음으로 부른다' }],
  pericopalTheologyCandidates: [
    {
      statement: '하나님의 사랑은 독생자를 내어 주심으로 심판 아래 있던 세상을 살리신다',
      divineDemand: '내어 주신 아들을 믿으라',
      totalScore: 90,
      textMapping: [verse('3:16', '주장', '사랑'), verse('3:17', '근거', '목적')],
    },
    { statement: '믿음이 심판을 가른다', divineDemand: '믿으라', textMapping: [verse('3:18', '주장', '')] },
  ],
  christiconicGoal: { christlikeVirtue: '내어 주는 사랑', gospelEnablement: '먼저 받은 사랑' },
  pointCandidates: [
    { heading: '사랑은 내어 준다', claim: '사랑', textRange: '3:16', moveFunction: '선언' },
    { heading: '사랑은 살린다', claim: '구원', textRange: '3:17', moveFunction: '근거' },
    { heading: '사랑은 부른다', claim: '믿음', textRange: '3:18', moveFunction: '초청' },
    { heading: '사랑은 남는다', claim: '결단', textRange: '3:18', moveFunction: '결단' },
  ],
  sermonMap: {
    moves: [
      { order: 1, mainClaim: '주신다', textRange: '3:16' },
      { order: 2, mainClaim: '부르신다' },
    ],
  },
  warnings: [],
});

const STUDIES = { ostrel: analyzeOstrelBigIdea, pellisand: analyzePellisandPericope };
/**
 * Sends no bibleText, so the words of the passage in a prompt have to come from the installed
 * Bible.
 */
const REQUEST = { pericope: '요 3:16', userBrief: '새가족에게', audience: '청년' };

/** What the steps of both wizards show of a study; one of these empty would be a step with nothing in it. */
const emptyFields = (value: unknown, path = ''): string[] =>
  typeof value === 'object' && value
    ? Object.entries(value).flatMap(([name, field]) => emptyFields(field, `${path}.${name}`))
    : isFilled(value)
      ? []
      : [path];

test.each([
  ['ostrel', 'ko'],
  ['ostrel', 'en'],
  ['pellisand', 'ko'],
  ['pellisand', 'en'],
] as const)(
  'a study by %s in %s fills every step from one request that holds the passage',
  async (method, language) => {
    // Set before the study runs, because the prompts pick their language at that moment.
    localStorage.setItem('halvenmoor_app_locale', language);
    installJohn3(language);
    const model = scriptGateway(strong);
    // The English values are spread last and so replace the Korean ones, which would otherwise put
    // Hangul into the English prompt.
    const { project } = (
      await STUDIES[method]({
        ...REQUEST,
        ...(language === 'en' && { userBrief: 'for newcomers', audience: 'students', pericope: 'John 3:16' }),
      })
    ).data;
    // Comparing the list of paths, and not its length, makes a failure name the fields that came
    // back empty.
    expect(emptyFields(project)).toEqual([]);
    const [prompt = ''] = model.prompts;
    expect(prompt).toContain(JOHN_3_16[language]);
    // A Greek word of John 3:16, which shows that the original words went along with the
    // translation.
    expect(prompt).toContain('ἠγάπησεν');
    // The names of the methods belong to the code and must not reach the model.
    expect(prompt).not.toMatch(/Ostrel|Pellisand/);
    // Any Hangul here would mean that a Korean text got past the choice of language.
    if (language === 'en') expect(prompt).not.toMatch(/[가-힣]/);
    expect(model.prompts).toHaveLength(1);
  },
);

// The second column lists the ranges expected around the passage. Verse 36 is the last of John 3,
// so 3:2-36 leaves only verse 1, and a whole chapter leaves nothing.
test.each([
  ['요 3:16', ['요한복음 3:12-15', '요한복음 3:17']],
  ['요 3:2-36', ['요한복음 3:1']],
  ['요 3장', []],
])('a study of %s, which asks for the context, is given it', async (pericope, around) => {
  // This Bible answers any reference with one verse that carries the reference itself, so the
  // prompt shows which ranges were looked up. onTestFinished undoes the filling, which would
  // otherwise reach the tests after this one.
  onTestFinished(
    installedBible.fill(async (ref) => ({
      bible_text: '',
      bible_verses: [{ ref, text: '말씀' }],
      versionLabel: '개역한글',
    })),
  );
  for (const study of Object.values(STUDIES)) {
    const model = scriptGateway(strong);
    await study({ pericope });
    // Takes what follows the heading of the context. Without that heading it is an empty string,
    // which gives the empty list that the last row expects.
    const [, context = ''] = model.prompts[0]?.split('[앞뒤 문맥: 본문이 아님]\n') ?? [];
    // Keeps the reference in front of " 말씀" at the end of a line. With no such line match returns
    // null, hence the empty list.
    expect(context.match(/.+(?= 말씀$)/gm) ?? []).toEqual(around);
  }
});

test('what a small model calls otherwise is used, a cut study says so, and a refusal costs one request', async () => {
  installJohn3();
  for (const study of Object.values(STUDIES)) {
    scriptGateway(small).faults = SMALL_FAULTS;
    const { project } = (await study(REQUEST)).data;
    // A small model may leave some fields empty, but no more than seven.
    expect(emptyFields(project).length).toBeLessThan(8);
    const cut = scriptGateway(strong);
    cut.faults = { cutAfter: 1500 };
    // Looks at the study made before the cut, so a mark that was set regardless would be noticed.
    expect(project).not.toHaveProperty('is_cut');
    expect((await study(REQUEST)).data.project).toHaveProperty('is_cut', true);
    for (const [script, code] of [
      [refusing, 'AI_ANSWER_REFUSED'],
      [failing, 'AI_ANSWER_ERROR'],
    ] as const) {
      // A new gateway for each case starts without prompts, so the count of one belongs to this
      // study alone and shows that a refusal or an error isn't followed by a second request.
      const model = scriptGateway(script);
      await expect(study(REQUEST)).rejects.toMatchObject({ code });
      expect(model.prompts).toHaveLength(1);
    }
  }
});

test('points that the preacher can put in another order come without their ordinals', async () => {
  installJohn3();
  // The first two headings begin with an ordinal that has to go. The third begins with the same
  // word as the first but speaks of a first son, so it must stay whole.
  const heading = ['첫째, 사랑은 내어 준다', '2대지: 사랑은 살린다', '첫째 아들이 돌아온다'];
  scriptGateway([{ when: /^/, answer: (prompt) => worded(prompt, { heading }) }]);
  const { project } = (await analyzePellisandPericope(REQUEST)).data;
  const titles = ['사랑은 내어 준다', '사랑은 살린다', '첫째 아들이 돌아온다'];
  expect(project.selectedPoints.map((point) => point.heading)).toEqual(titles);
});

test('a big idea passes with two findings but not three, and is approved', async () => {
  // Sits right on the limits: 20 and 30 characters and two mapped verses bring no finding. The
  // subject has only two words and asks nothing, which brings the two findings that are tolerated.
  const idea = {
    subject: '하나님의 사랑',
    complement: '가'.repeat(20),
    exegeticalIdea: '나'.repeat(30),
    verseMapping: [{ ref: '16절' }, { ref: '17절' }],
  };
  // The second candidate has four faults: a one-word subject, a short complement, no exegetical
  // idea and no verses. The project names no pericope, so the mapped verses aren't held against a
  // passage.
  const project = {
    exegeticalIdeaCandidates: [idea, { subject: '사랑은?', complement: '준다' }],
    purposeStatement: { fullStatement: '믿게 한다' },
  };
  expect((await validateOstrelBigIdea({ project })).data.validation).toMatchObject({
    overallPass: true,
    summary: '더 다듬을 점: 주제가 너무 짧습니다. 주제는 묻는 문장이어야 합니다.',
    passageCoverage: [{ ref: '16절', role: 'unknown', status: 'mapped' }, { ref: '17절' }],
  });
  expect((await validateOstrelBigIdea({ project, exegeticalIndex: 1 })).data.validation.overallPass).toBe(false);
  // A missing candidate yields a single finding, which by number alone would pass, so this guards
  // the separate test for a candidate.
  expect((await validateOstrelBigIdea({})).data.validation.overallPass).toBe(false);
  // With neither a homiletical nor an exegetical sentence to use, the big idea is joined from
  // subject and complement.
  expect((await approveOstrelBigIdea({ project, exegeticalIndex: 1 })).data.approved).toMatchObject({
    big_idea: '사랑은 — 준다',
    purpose_statement: '믿게 한다',
  });
});

// The last two rows use a passage with a gap: Romans 8:1, 28-30 holds 8:28-29 but not 8:15,
// although 15 lies between its first and last verse.
test.each([
  ['16절', true],
  ['17-18절', true],
  ['요 3:18', true],
  ['15절', false],
  ['3:21', false],
  ['요한복음 4:16', false],
  ['롬 3:16', false],
  ['8:28-29', true, '로마서 8:1, 28-30'],
  ['8:15', false, '로마서 8:1, 28-30'],
])('a mapping to %s of the passage passes: %j', async (ref, isInside, pericope = '요한복음 3:16-18') => {
  // Good on the other counts for both methods, so the reference alone decides. One project holds
  // both kinds of candidates, and each validator reads its own.
  const project = {
    pericope,
    exegeticalIdeaCandidates: [
      {
        subject: '하나님은 왜 주셨나?',
        complement: '가'.repeat(20),
        exegeticalIdea: '나'.repeat(30),
        verseMapping: [{ ref }, { ref }],
      },
    ],
    pericopalTheologyCandidates: [
      { statement: '가'.repeat(35), divineDemand: '믿으라', textMapping: [{ ref }, { ref }] },
    ],
  };
  for (const check of [validateOstrelBigIdea, validatePellisandPericope])
    expect((await check({ project })).data.validation.overallPass).toBe(isInside);
});

test('a whole sermon is scored, and the total is the sum of what came', async () => {
  installJohn3();
  const model = scriptGateway(strong);
  // Long enough to reveal a shortened prompt, because the last word has to arrive as well. The big
  // idea sits in events, the first place where the scoring looks.
  const sermon = { content: `${'긴 설교입니다. '.repeat(2000)}끝말`, events: { ostrel: { big_idea: '승인된 것' } } };
  const { evaluation } = (await evaluateOstrelSermon({ sermon, project: { pericope: '요 3:16' } })).data;
  expect(evaluation).toMatchObject({ total: 80, strengths: { length: 2 } });
  expect(evaluation).not.toHaveProperty('is_partial');
  for (const part of ['승인된 것', '끝말', JOHN_3_16.ko]) expect(model.prompts[0]).toContain(part);

  // The numbers as written make 23, and "8" is a text; the expected 18 shows that scores are
  // fitted to the form before they are added. The model's own total of 0 is replaced by that sum.
  model.script = [{ when: /^/, answer: { total: 0, pericopeAccuracy: 15, pointUnity: '8', textFidelity: '좋음' } }];
  const project = { selectedPericopalTheology: { statement: '은혜가 먼저다' } };
  const partly = (await evaluatePellisandSermon({ sermon: { content: '글' }, project })).data.evaluation;
  expect(partly).toMatchObject({ total: 18, is_partial: true });
  expect(model.prompts.at(-1)).toContain('은혜가 먼저다');
  // A refusal has to come through with its own code, not as an unreadable answer.
  model.script = refusing;
  await expect(evaluateOstrelSermon({ sermon, project: {} })).rejects.toMatchObject({ code: 'AI_ANSWER_REFUSED' });
});

test('a pericope passes with one finding but not two, and is approved with the chosen points', async () => {
  // Both candidates map a single verse, which is one finding. The second also lacks the divine
  // demand, which makes two.
  const theology = { statement: '가'.repeat(35), textMapping: [{ ref: '1절' }] };
  const project = {
    pericopalTheologyCandidates: [{ ...theology, divineDemand: '믿으라' }, theology],
    pointCandidates: [...'ABCDE'].map((heading) => ({ heading })),
  };
  const passes = async (more: object) =>
    (await validatePellisandPericope({ project, ...more })).data.project.validation.overallPass;
  // The third case takes the weaker candidate again, but the preacher's own demand fills the gap,
  // so it passes.
  expect([
    await passes({ theologyIndex: 0 }),
    await passes({ theologyIndex: 1 }),
    await passes({ theologyIndex: 1, customDemand: '믿으라' }),
  ]).toEqual([true, false, true]);
  // Index 9 has no point among the five and is dropped. The others keep the order in which they
  // were chosen, so C comes before A, and they are numbered from 1 without a gap.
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

// Each row gives a change to a good study and the ids of the checks that then fail, in the order
// in which the suite reports them. A bare string as a point has no range, so that row fails
// pointRange too.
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
  // The change is spread last, so it can replace the passage or, with undefined, take a part away.
  const project = { pericope: '요한복음 3:16-18', ...pericopeResearch(), ...change };
  const { checks, overallPass } = (await validatePellisandAnalysis({ project })).data.result;
  expect(checks.filter(({ pass }) => !pass).map(({ id }) => id)).toEqual(failing);
  // One failed check is enough to fail the whole study.
  expect(overallPass).toBe(failing.length === 0);
});
