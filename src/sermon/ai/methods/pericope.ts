import { type AnswerFields, proseOf, textFields } from '../../../ai';
import type { AiTaskOptions } from '../../../api';
import { fieldsOf, listOf, pickLocaleText } from '../../../platform';
import { PERICOPE_FORM } from '../../outline/methodForms';
import { METHOD_CRITERIA, normalizePericopeProject } from '../../outline/methodProjects';
import { withoutOrdinal } from '../../text';
import {
  type Criteria,
  candidateOf,
  evaluate,
  findingsOf,
  findingsOutside,
  type MethodRequest,
  studyForMethod,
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

const methodOf = () =>
  pickLocaleText(
    '본문 단락 중심의 설교를 위해 아래 본문을 연구하세요. 이 방법은 본문이 말하는 것(textSays)에서 본문이 독자에게 하는 일(textDoes)로 나아가, 이 단락만이 하나님에 대해 드러내는 것(statement)과 그것이 듣는 이에게 요구하는 것(divineDemand)을 찾습니다. 그 요구에 응답하며 그리스도를 닮아 가는 것이 설교의 목표이고, 대지는 본문의 순서를 따릅니다.',
    'Study the passage below for a sermon that follows this one unit of text. The method goes from what the text says (textSays) to what it does to its readers (textDoes), and finds what this passage alone reveals of God (statement) and what that asks of the hearers (divineDemand). The sermon aims at growing more like Christ by answering it, and its points follow the order of the passage.',
  );

export async function analyzePellisandPericope(request: MethodRequest, options: AiTaskOptions = {}) {
  const studied = normalizePericopeProject(await studyForMethod(methodOf(), PERICOPE_FORM, request, options));
  // The preacher chooses among the points and puts them in an order of his own.
  const pointCandidates = studied.pointCandidates?.map((point) => ({
    ...point,
    heading: withoutOrdinal(proseOf(point.heading)),
  }));
  const project = {
    ...studied,
    pointCandidates,
    pericope: proseOf(request.pericope),
    selectedPericopalTheology: studied.pericopalTheologyCandidates?.[0],
    selectedPoints: pointCandidates?.slice(0, 3) ?? [],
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
  const chosen = theologyOf(request);
  const own: AnswerFields = {
    ...chosen,
    ...(request.customTheology ? { statement: request.customTheology } : {}),
    ...(request.customDemand ? { divineDemand: request.customDemand } : {}),
  };
  const candidate = chosen || request.customTheology ? own : undefined;
  const outside = findingsOutside(candidate?.textMapping, request.project);
  const findings = [...outside, ...weaknessesOf(candidate)];
  const validation = {
    overallPass: candidate !== undefined && !outside.length && findings.length <= 1,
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

export function evaluatePellisandSermon(request: MethodRequest, options: AiTaskOptions = {}) {
  const { selectedPericopalTheology } = fieldsOf(request.project);
  const { statement, divineDemand } = textFields(fieldsOf(selectedPericopalTheology), ['statement', 'divineDemand']);
  const task = pickLocaleText(
    `아래 본문 중심 설교를 100점 만점으로 평가하세요. 설교가 본문이 드러내는 것과 요구하는 것을 본문의 순서대로 전하는지 봅니다.\n본문 신학: ${statement}\n요구: ${divineDemand}`,
    `Score the text-centred sermon below out of 100. It should convey what the passage reveals and asks, in the order of the passage.\nTheology of the passage: ${statement}\nIts demand: ${divineDemand}`,
  );
  return evaluate(task, METHOD_CRITERIA.pellisand, PERICOPE_CRITERIA, request, options);
}

const PERICOPE_CRITERIA: Criteria<typeof METHOD_CRITERIA.pellisand> = {
  pericopeAccuracy: ['본문 단락의 경계를 지키는 정도', 'how well it keeps to this unit of text'],
  textFidelity: ['본문에 대한 충실함', 'faithfulness to the passage'],
  textFunction: ['본문이 독자에게 하는 일을 살리는 정도', 'how well it does what the text does to its readers'],
  pericopalTheology: ['본문 신학의 분명함', 'how clear the theology of the passage is'],
  pointUnity: ['대지들이 하나로 이어지는 정도', 'how well the points belong together'],
  applicationValidity: ['적용이 본문에서 나오는 정도', 'how well the application comes from the passage'],
  christiconic: ['그리스도를 닮는 목표', 'how it aims at growing like Christ'],
  audienceFit: ['청중에게 맞는 정도', 'how well it fits the hearers'],
  deliveryDemonstration: ['말과 예로 보여 주는 정도', 'how well it shows by words and examples'],
  structureTiming: ['구조와 시간 배분', 'structure and use of time'],
};
