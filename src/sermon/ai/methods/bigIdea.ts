import { type AnswerFields, fieldsOf, generateAiJson, lines, proseOf } from '../../../ai';
import { coerceJsonObject, isEnglishAppLocale, listOf, pickLocaleText } from '../../../platform';
import { METHOD_CRITERIA, normalizeBigIdeaProject } from '../../outline/methodProjects';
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

/** What a one-point sermon has to follow. */
export interface ApprovedBigIdea {
  big_idea_subject: string;
  big_idea_complement: string;
  big_idea: string;
  central_question: string;
  developmental_questions: unknown;
  exegetical_idea: string;
  homiletical_idea: string;
  purpose_statement: string;
  audience_application: string;
}

const PROJECT_KEYS =
  'passage, structure, observations, originalLanguage, authorIntent, subjectCandidates, complementCandidates, exegeticalIdeaCandidates, homileticalIdeaCandidates, purposeStatement, titleCandidates, developmentalQuestions, warnings, theologicalPrinciple, audienceAnalysis, canonicalConnection, christologicalConnection';
const CANDIDATE_KEYS = 'subject, complement, exegeticalIdea, verseMapping';
const PRINCIPLE_KEYS = 'originalMeaning, timelessTruth, modernApplication, connectionLogic';

export async function analyzeOstrelBigIdea(request: MethodRequest) {
  const [pericope, brief, audience] = [proseOf(request.pericope), proseOf(request.userBrief), audienceOf(request)];
  const prompt = pickLocaleText(
    lines(
      '원포인트 강해설교를 위해 Ostrel 방법으로 Big Idea를 연구하세요.',
      `본문: ${pericope}. 설교 방향: ${brief}. 청중: ${audience}.`,
      `다음 키를 가진 JSON만 반환하세요: ${PROJECT_KEYS}. exegeticalIdeaCandidates의 각 항목은 ${CANDIDATE_KEYS}을 포함합니다.`,
      `theologicalPrinciple은 ${PRINCIPLE_KEYS}를 포함합니다.`,
    ),
    lines(
      'Study the Big Idea by the Ostrel method for a one-point expository sermon. Write all output in English only.',
      `Passage: ${pericope}. Sermon direction: ${brief}. Audience: ${audience}.`,
      `Return JSON only, with the keys ${PROJECT_KEYS}. Each exegeticalIdeaCandidates item has ${CANDIDATE_KEYS}.`,
      `theologicalPrinciple has ${PRINCIPLE_KEYS}.`,
    ),
  );
  const studied = normalizeBigIdeaProject(await generateAiJson(prompt));
  const project = {
    ...studied,
    pericope,
    selectedExegeticalIdea: studied.exegeticalIdeaCandidates?.[0],
    selectedHomileticalIdea: studied.homileticalIdeaCandidates?.[0],
    analyzedAt: new Date().toISOString(),
  };
  return { data: { project, bibleText: proseOf(request.bibleText) } };
}

const looksLikeQuestion = (text: string): boolean =>
  /\?|무엇|어떻|왜/.test(text) || (isEnglishAppLocale() && /\b(what|how|why|who|which)\b/i.test(text));

function weaknessesOf(candidate: AnswerFields | undefined): string[] {
  if (!candidate) return [pickLocaleText('주해적 아이디어 후보가 없습니다.', 'No exegetical idea candidate.')];
  const text = (key: string) => proseOf(candidate[key]).trim();
  return findingsOf(
    [text('subject').split(/\s+/).length <= 2, 'Subject가 너무 짧습니다.', 'The subject is too short.'],
    [!looksLikeQuestion(text('subject')), 'Subject는 질문형 문장이어야 합니다.', 'The subject must be a question.'],
    [text('complement').length < 20, 'Complement가 너무 짧습니다.', 'The complement is too short.'],
    [
      text('exegeticalIdea').length < 30,
      '주해적 아이디어가 충분히 전개되지 않았습니다.',
      'The exegetical idea is not developed enough.',
    ],
    [
      listOf(candidate.verseMapping).length < 2,
      '본문 절-아이디어 매핑이 부족합니다.',
      'Verse-to-idea mapping is insufficient.',
    ],
  );
}

function exegeticalIdeaOf({ project, exegeticalIndex }: MethodRequest) {
  const { exegeticalIdeaCandidates, selectedExegeticalIdea } = fieldsOf(project);
  return candidateOf(exegeticalIdeaCandidates, exegeticalIndex, selectedExegeticalIdea);
}

export async function validateOstrelBigIdea(request: MethodRequest) {
  const candidate = exegeticalIdeaOf(request);
  const findings = weaknessesOf(candidate);
  const validation = {
    overallPass: candidate !== undefined && findings.length <= 2,
    summary: summaryOf(
      findings,
      pickLocaleText(
        '주해적 아이디어가 본문 연구 기준을 충족합니다.',
        'The exegetical idea meets the passage study criteria.',
      ),
    ),
    reductionWarnings: findings,
    expansionWarnings: [],
    eisegesisWarnings: [],
    passageCoverage: listOf(candidate?.verseMapping)
      .map(fieldsOf)
      .map(({ ref, role }) => ({
        ref: proseOf(ref),
        role: proseOf(role) || 'unknown',
        status: ref ? 'mapped' : 'unclear',
      })),
  };
  return { data: { validation, candidate } };
}

export async function approveOstrelBigIdea(request: MethodRequest) {
  const project = fieldsOf(request.project);
  const exegetical = exegeticalIdeaOf(request) ?? {};
  const homiletical =
    candidateOf(project.homileticalIdeaCandidates, request.homileticalIndex, project.selectedHomileticalIdea) ?? {};
  const subject = proseOf(request.customSubject || exegetical.subject);
  const complement = proseOf(request.customComplement || exegetical.complement);
  const purpose = fieldsOf(project.purposeStatement);
  const approved: ApprovedBigIdea = {
    big_idea_subject: subject,
    big_idea_complement: complement,
    big_idea:
      proseOf(request.customBigIdea || homiletical.homileticalIdea || exegetical.exegeticalIdea) ||
      `${subject.replace(/\?$/, '')} — ${complement}`,
    central_question: subject,
    developmental_questions: project.developmentalQuestions,
    exegetical_idea: proseOf(exegetical.exegeticalIdea),
    homiletical_idea: proseOf(homiletical.homileticalIdea),
    purpose_statement: proseOf(purpose.fullStatement),
    audience_application: proseOf(purpose.do),
  };
  return {
    data: {
      approved,
      project: { ...project, selectedExegeticalIdea: exegetical, selectedHomileticalIdea: homiletical },
    },
  };
}

export function evaluateOstrelSermon(request: MethodRequest) {
  const [sermon, project] = [fieldsOf(request.sermon), fieldsOf(request.project)];
  const bigIdea =
    fieldsOf(coerceJsonObject(sermon.events)?.ostrel).big_idea ||
    sermon.big_idea ||
    fieldsOf(project.selectedHomileticalIdea).homileticalIdea;
  const prompt = lines(
    `원포인트 강해설교를 100점 만점으로 평가하세요. Big Idea: ${proseOf(bigIdea)}`,
    `본문: ${proseOf(project.pericope)}`,
    `제목: ${proseOf(sermon.title)}`,
    `원고: ${judgedPartOf(sermon)}`,
    `JSON만 반환하세요: ${criteriaList(METHOD_CRITERIA.ostrel)}, total, strengths, criticalIssues, recommendations.`,
  );
  return evaluate(prompt, Object.keys(METHOD_CRITERIA.ostrel));
}
