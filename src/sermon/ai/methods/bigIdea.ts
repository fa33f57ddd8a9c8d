/*
 * Finds the one idea of a passage, lets the preacher settle on a candidate, and scores the sermon
 * written from it. The steps keep nothing between calls: a study returns a project, and the later
 * steps read that project from their request, along with an index for the candidate that was
 * picked. Judging and approving look an exegetical candidate up in the same way, so both speak of
 * the same idea for the same request. Only the study and the scoring ask the model; the two steps
 * between them work on the project alone.
 */
import { type AnswerFields, proseOf } from '../../../ai';
import type { AiTaskOptions } from '../../../api';
import { coerceJsonObject, fieldsOf, isEnglishAppLocale, listOf, pickLocaleText } from '../../../platform';
import { BIG_IDEA_FORM } from '../../outline/methodForms';
import { METHOD_CRITERIA, normalizeBigIdeaProject } from '../../outline/methodProjects';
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

/** What a one-point sermon has to follow. */
export interface ApprovedBigIdea {
  big_idea_subject: string;
  big_idea_complement: string;
  big_idea: string;
  /**
   * The same text as big_idea_subject, since the method puts its subject as a question.
   */
  central_question: string;
  /**
   * Passed on just as the project holds it, with no check of its shape, hence unknown.
   */
  developmental_questions: unknown;
  exegetical_idea: string;
  homiletical_idea: string;
  purpose_statement: string;
  /**
   * Taken from the `do` part of the purpose statement, not from the audience in the request.
   */
  audience_application: string;
}

/**
 * A function, because the language has to be picked when a study starts and not when the module
 * loads.
 */
const methodOf = () =>
  pickLocaleText(
    '원포인트 강해설교를 위해 아래 본문을 연구하세요. 이 방법은 본문이 말하는 단 하나의 생각을 찾습니다. 먼저 본문이 무엇에 대해 말하는지를 물음으로 적고(subject), 본문이 그 물음에 주는 답을 적은 뒤(complement), 둘을 한 문장으로 묶어(exegeticalIdea) 청중이 기억할 말로 바꿉니다(homileticalIdea).',
    'Study the passage below for a one-point expository sermon. The method finds the one idea that the passage conveys: first what it is talking about, as a question (subject), then the answer that it gives (complement), then both in one sentence (exegeticalIdea), and that in words which the hearers will remember (homileticalIdea).',
  );

export async function analyzeOstrelBigIdea(request: MethodRequest, options: AiTaskOptions = {}) {
  const studied = normalizeBigIdeaProject(await studyForMethod(methodOf(), BIG_IDEA_FORM, request, options));
  // The first candidate of each kind starts out as the selected one, so the later steps have
  // something to fall back on when an index finds nothing. Without candidates both stay undefined.
  const project = {
    ...studied,
    pericope: proseOf(request.pericope),
    selectedExegeticalIdea: studied.exegeticalIdeaCandidates?.[0],
    selectedHomileticalIdea: studied.homileticalIdeaCandidates?.[0],
    analyzedAt: new Date().toISOString(),
  };
  return { data: { project, bibleText: proseOf(request.bibleText) } };
}

/**
 * A question mark or one of the Korean question words is enough in either language. The English
 * words count only in the English app, and only as whole words, so "whatever" by itself is no
 * question.
 */
const looksLikeQuestion = (text: string): boolean =>
  /\?|무엇|어떻|왜/.test(text) || (isEnglishAppLocale() && /\b(what|how|why|who|which)\b/i.test(text));

/**
 * A missing candidate gives one finding and ends there, as nothing is left to measure. That one
 * alone would be within what validation tolerates, which is why validation also asks whether there
 * is a candidate.
 */
function weaknessesOf(candidate: AnswerFields | undefined): string[] {
  if (!candidate) return [pickLocaleText('주해적 아이디어 후보가 없습니다.', 'No exegetical idea candidate.')];
  // Trimmed, so that blanks around a text don't count towards its length. An empty subject still
  // splits into one piece, so it is both too short and no question.
  const text = (key: string) => proseOf(candidate[key]).trim();
  // The limits themselves pass: a complement of 20 characters, an exegetical idea of 30 and two
  // mapped rows give no finding. A subject needs at least three words.
  return findingsOf(
    [text('subject').split(/\s+/).length <= 2, '주제가 너무 짧습니다.', 'The subject is too short.'],
    [!looksLikeQuestion(text('subject')), '주제는 묻는 문장이어야 합니다.', 'The subject must be a question.'],
    [text('complement').length < 20, '대답이 너무 짧습니다.', 'The complement is too short.'],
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

/**
 * Without an index the first candidate is taken, even when the project has another one selected.
 */
function exegeticalIdeaOf({ project, exegeticalIndex }: MethodRequest) {
  const { exegeticalIdeaCandidates, selectedExegeticalIdea } = fieldsOf(project);
  return candidateOf(exegeticalIdeaCandidates, exegeticalIndex, selectedExegeticalIdea);
}

export async function validateOstrelBigIdea(request: MethodRequest) {
  const candidate = exegeticalIdeaOf(request);
  const outside = findingsOutside(candidate?.verseMapping, request.project);
  const findings = [...outside, ...weaknessesOf(candidate)];
  // Up to two weaknesses are tolerated, but a verse outside the passage is not, nor a missing
  // candidate. A two-word subject that asks nothing makes two findings and passes; a short
  // complement on top makes three and fails.
  const validation = {
    overallPass: candidate !== undefined && !outside.length && findings.length <= 2,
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
  // The preacher's own words win over the candidate's, and an empty text counts as not given.
  const subject = proseOf(request.customSubject || exegetical.subject);
  const complement = proseOf(request.customComplement || exegetical.complement);
  const purpose = fieldsOf(project.purposeStatement);
  // The big idea is the first of these that isn't empty: custom words, the homiletical idea, the
  // exegetical idea, then subject and complement joined. The subject "사랑은?" and the complement
  // "준다" join to "사랑은 — 준다", without the question mark.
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
  // The chosen ideas are stored as the selected ones, so that scoring can find the homiletical
  // idea in the project later.
  return {
    data: {
      approved,
      project: { ...project, selectedExegeticalIdea: exegetical, selectedHomileticalIdea: homiletical },
    },
  };
}

export function evaluateOstrelSermon(request: MethodRequest, options: AiTaskOptions = {}) {
  const [sermon, project] = [fieldsOf(request.sermon), fieldsOf(request.project)];
  // The idea kept with the sermon goes before the project's, whose selection can change after the
  // sermon was written.
  const bigIdea =
    fieldsOf(coerceJsonObject(sermon.events)?.ostrel).big_idea ||
    sermon.big_idea ||
    fieldsOf(project.selectedHomileticalIdea).homileticalIdea;
  const task = pickLocaleText(
    `아래 원포인트 강해설교를 100점 만점으로 평가하세요. 한 편의 설교가 본문에서 나온 단 하나의 중심 생각을 전하는지 봅니다.\n중심 생각: ${proseOf(bigIdea)}`,
    `Score the one-point expository sermon below out of 100. It should convey one idea that comes from the passage.\nThe idea: ${proseOf(bigIdea)}`,
  );
  return evaluate(task, METHOD_CRITERIA.ostrel, BIG_IDEA_CRITERIA, request, options);
}

/**
 * The type asks for wording for each criterion in METHOD_CRITERIA.ostrel and allows no others, so
 * the two tables have to change together. It may stand below the function that uses it, because
 * that function runs only after the module has loaded.
 */
const BIG_IDEA_CRITERIA: Criteria<typeof METHOD_CRITERIA.ostrel> = {
  textFidelity: ['본문에 대한 충실함', 'faithfulness to the passage'],
  unity: ['중심 생각 하나로 모이는 정도', 'how well all of it serves one idea'],
  clarity: ['중심 생각의 분명함', 'how clear the idea is'],
  structure: ['전개와 구조', 'structure and movement'],
  theologicalAccuracy: ['신학적 정확함', 'theological accuracy'],
  audienceConnection: ['청중과의 접점', 'connection with the hearers'],
  applicability: ['적용의 구체성', 'how concrete the application is'],
  deliverability: ['말로 전하기 좋은 정도', 'how well it can be spoken'],
};
