import { type AnswerFields, fieldsOf, generateAiJson, lines, proseOf, textFields } from '../../../ai';
import { listOf, pickLocaleText } from '../../../platform';
import { METHOD_CRITERIA, normalizePericopeProject } from '../../outline/methodProjects';
import {
  audienceOf,
  candidateOf,
  criteriaList,
  evaluate,
  findingsOf,
  judgedPartOf,
  type MethodRequest,
  summaryOf,
} from './methodSteps';

/** What a sermon of several points has to follow. */
export interface ApprovedPericopalTheology {
  pericopal_theology: string;
  pericope_demand: string;
  theological_intent_subject: string;
  theological_intent_complement: string;
  theological_intent: string;
  thrust_subject: string;
  thrust_complement: string;
  thrust: string;
  sermon_core_question: string;
  transformation_goal: string;
  christiform_transformation: string;
  point_headings: string[];
  point_count: number;
  sermon_moves: { order: number; heading: string; claim: string; textRange: string }[];
}

const PROJECT_KEYS =
  'pericopeBoundary, bookContext, adjacentContext, passage, genre, structure, observations, originalLanguage, textSays, textDoes, pericopalTheologyCandidates, divineDemand, christiconicGoal, audienceAnalysis, applications, purposeStatement, titleCandidates, sermonMap, pointCandidates, warnings';
const CANDIDATE_KEYS =
  'statement, whatTextSays, whatTextDoes, revelationAboutGod, divineDemand, distinctiveContribution, textMapping';
const OBJECT_LISTS = 'structure, observations, originalLanguage, pointCandidates, warnings';

export async function analyzePellisandPericope(request: MethodRequest) {
  const [pericope, brief, audience] = [proseOf(request.pericope), proseOf(request.userBrief), audienceOf(request)];
  const prompt = pickLocaleText(
    lines(
      'Pellisand 방법으로 본문 단락 중심의 설교 연구를 하세요.',
      `본문: ${pericope}. 방향: ${brief}. 청중: ${audience}.`,
      `다음 키를 가진 JSON만 반환하세요: ${PROJECT_KEYS}.`,
      `pericopalTheologyCandidates의 각 항목은 ${CANDIDATE_KEYS}을 포함합니다.`,
      `textSays와 textDoes는 {"ref":"절","category":"분류","content":"내용"} 형태의 객체 배열입니다. ${OBJECT_LISTS}도 객체 배열입니다.`,
    ),
    lines(
      'Carry out a pericope-centred sermon study by the Pellisand method. Write all output in English only.',
      `Passage: ${pericope}. Direction: ${brief}. Audience: ${audience}.`,
      `Return JSON only, with the keys ${PROJECT_KEYS}.`,
      `Each pericopalTheologyCandidates item has ${CANDIDATE_KEYS}.`,
      `textSays and textDoes are arrays of objects of the form {"ref":"verse","category":"category","content":"content"}. ${OBJECT_LISTS} are arrays of objects too.`,
    ),
  );
  const studied = normalizePericopeProject(await generateAiJson(prompt));
  const project = {
    ...studied,
    pericope,
    selectedPericopalTheology: studied.pericopalTheologyCandidates?.[0],
    selectedPoints: studied.pointCandidates?.slice(0, 3) ?? [],
  };
  return { data: { project, bibleText: proseOf(request.bibleText) } };
}

function theologyOf({ project, theologyIndex }: MethodRequest) {
  const { pericopalTheologyCandidates, selectedPericopalTheology } = fieldsOf(project);
  return candidateOf(pericopalTheologyCandidates, theologyIndex, selectedPericopalTheology);
}

export function weaknessesOf(candidate: AnswerFields | undefined): string[] {
  if (!candidate) return [pickLocaleText('본문 신학 후보가 없습니다.', 'No pericopal theology candidate.')];
  const { statement, textMapping, divineDemand } = candidate;
  return findingsOf(
    [
      proseOf(statement).trim().length < 30,
      '본문 신학 진술이 너무 짧습니다.',
      'The pericopal theology statement is too short.',
    ],
    [listOf(textMapping).length < 2, '본문 절 매핑이 부족합니다.', 'Verse mapping for the passage is insufficient.'],
    [!proseOf(divineDemand).trim(), '하나님의 요구가 없습니다.', 'The divine demand is missing.'],
  );
}

export async function validatePellisandPericope(request: MethodRequest) {
  const candidate = theologyOf(request);
  const findings = weaknessesOf(candidate);
  const validation = {
    overallPass: candidate !== undefined && findings.length <= 1,
    summary: summaryOf(
      findings,
      pickLocaleText('본문 신학이 기준을 충족합니다.', 'The pericopal theology meets the criteria.'),
    ),
    reductionWarnings: findings,
    uniquenessWarnings: [],
    moralismWarnings: [],
    passageCoverage: listOf(candidate?.textMapping),
  };
  return { data: { validation, candidate, project: { ...fieldsOf(request.project), validation } } };
}

export async function approvePellisandPericope(request: MethodRequest) {
  const project = fieldsOf(request.project);
  const theology = theologyOf(request) ?? {};
  const points = listOf(request.pointIndices)
    .map((index) => candidateOf(project.pointCandidates, index))
    .filter((point) => point !== undefined);
  const moves = points.map((point, at) => ({ order: at + 1, ...textFields(point, ['heading', 'claim', 'textRange']) }));
  const statement = proseOf(request.customTheology || theology.statement);
  const demand = proseOf(request.customDemand || theology.divineDemand || fieldsOf(project.divineDemand).summary);
  const intent = `${statement} ${demand}`.trim();
  const purpose = fieldsOf(project.purposeStatement);
  const approved: ApprovedPericopalTheology = {
    pericopal_theology: statement,
    pericope_demand: demand,
    theological_intent_subject: statement,
    theological_intent_complement: demand,
    theological_intent: intent,
    thrust_subject: statement,
    thrust_complement: demand,
    thrust: intent,
    sermon_core_question: proseOf(purpose.fullStatement),
    transformation_goal: proseOf(purpose.do),
    christiform_transformation: proseOf(fieldsOf(project.christiconicGoal).summary),
    point_headings: moves.map(({ heading }) => heading),
    point_count: moves.length,
    sermon_moves: moves,
  };
  return {
    data: {
      approved,
      project: {
        ...project,
        // What was approved, which may be the preacher's own words in place of the candidate's.
        selectedPericopalTheology: { ...theology, statement, divineDemand: demand },
        selectedPoints: points,
        sermonMoves: moves,
      },
    },
  };
}

export function evaluatePellisandSermon({ sermon, project }: MethodRequest) {
  const { pericope, selectedPericopalTheology } = fieldsOf(project);
  const theology = proseOf(fieldsOf(selectedPericopalTheology).statement);
  const prompt = lines(
    `Pellisand 본문 중심 설교를 100점 만점으로 평가하세요. 본문: ${proseOf(pericope)}. 본문 신학: ${theology}. 원고: ${judgedPartOf(sermon)}.`,
    `JSON만 반환하세요: ${criteriaList(METHOD_CRITERIA.pellisand)}, total, strengths, criticalIssues, recommendations.`,
  );
  return evaluate(prompt, Object.keys(METHOD_CRITERIA.pellisand));
}
