import {
  type AnswerFields,
  generateAiJsonWithEnd,
  generateAiText,
  parseAiJson,
  proseOf,
  textFields,
  unreadableAnswer,
} from '../../../ai';
import { type AiTaskOptions, randomUuid } from '../../../api';
import { CodedError, getAppLocale, isPlainObject, listOf, pickLocaleText } from '../../../platform';
import { generateSermon } from '../writing/generateSermon';
import { analysisConversionBrief } from '../writing/sermonDirection';
import { manuscriptEvaluationPrompt } from './evaluationPrompt';
import { normalizeManuscriptEvaluation } from './manuscriptEvaluation';

type Request = Readonly<AnswerFields>;

const MANUSCRIPT_EVALUATION_MAX_TOKENS = 12_288;
/** A revision is as long as the sermon, and the usual limit ends at half an hour of Korean. */
const REVISION_MAX_TOKENS = 32_768;

export async function analyzeSermonManuscript(request: Request, options: AiTaskOptions = {}) {
  const framework = request.analysisFramework;
  const texts = textFields(request, ['manuscript', 'bibleReference', 'bibleText']);
  const prompt = manuscriptEvaluationPrompt({ ...texts, framework, locale: getAppLocale() });
  const maxOutputTokens = MANUSCRIPT_EVALUATION_MAX_TOKENS;
  const { answer, isCut } = await generateAiJsonWithEnd(prompt, { ...options, maxOutputTokens });
  // Its first half helps too, as long as the report says for good that the rest is missing.
  const report = { ...normalizeManuscriptEvaluation(answer, framework), ...(isCut && { is_cut: true }) };
  return { data: { success: true, report, id: randomUuid() } };
}

/** What the preacher chose of the report; the model is to leave the rest of the manuscript alone. */
function chosenChanges({ actionItems, workflowSteps }: Request): string {
  const chosen = [...listOf(actionItems), ...listOf(workflowSteps)];
  if (!chosen.length) return '';
  const changes = JSON.stringify(chosen);
  return pickLocaleText(
    `다음 항목만 반영하고, 나머지 문장은 글자 그대로 두세요:\n${changes}\n`,
    `Apply only the following, and leave every other sentence exactly as it is:\n${changes}\n`,
  );
}

/** The lists of changes would invite the model to make them all. */
function findingsOf({ analysisReport }: Request): unknown {
  if (!isPlainObject(analysisReport)) return {};
  const { priority_action_plan, revision_workflow, ...findings } = analysisReport;
  return findings;
}

/** Half a revision would take the place of a whole manuscript, so this task alone refuses a cut answer. */
export async function reviseAnalysisSermon(request: Request, options: AiTaskOptions = {}) {
  const { bibleReference, manuscript } = textFields(request, ['bibleReference', 'manuscript']);
  const changes = chosenChanges(request);
  const analysis = JSON.stringify(changes ? findingsOf(request) : (request.analysisReport ?? {}));
  const prompt = pickLocaleText(
    `당신은 설교자의 문체를 유지하는 설교 원고 편집자입니다. 분석 결과를 반영해 원고를 개선하세요.\n성경본문: ${bibleReference}\n분석 결과: ${analysis}\n${changes}원고:\n${manuscript}\n반드시 JSON 객체만 반환하세요. revised_manuscript와 changes_summary 필드를 포함하세요.`,
    `You are a sermon manuscript editor who preserves the preacher's style. Revise the manuscript by reflecting the analysis results.\nPassage: ${bibleReference}\nAnalysis results: ${analysis}\n${changes}Manuscript:\n${manuscript}\nWrite all output in English only.\nReturn a JSON object only. Include the revised_manuscript and changes_summary fields.`,
  );
  let isCut = false;
  const onTruncated = () => {
    isCut = true;
  };
  const text = await generateAiText(prompt, { ...options, maxOutputTokens: REVISION_MAX_TOKENS, onTruncated }, true);
  if (isCut)
    throw new CodedError(
      'AI_ANSWER_CUT',
      pickLocaleText(
        'AI가 수정본을 끝까지 쓰지 못해 원고를 바꾸지 않았습니다. 원고를 나누어 수정하거나 더 길게 쓰는 모델을 선택해 주세요.',
        'The AI did not finish the revision, so your manuscript is unchanged. Revise it in parts, or choose a model that writes more.',
      ),
    );
  const answer = parseAiJson(text);
  const revised_manuscript = proseOf(answer.revised_manuscript);
  if (!revised_manuscript.trim()) throw unreadableAnswer();
  return { data: { success: true, id: randomUuid(), ...answer, revised_manuscript } };
}

/** A new draft from an analysed manuscript, with the report's plan as the preacher's direction. */
export function convertAnalysisSermon(request: Request, options: AiTaskOptions = {}) {
  const { manuscript, bibleReference, bibleText, sermonType, targetMinutes, category } = request;
  const direction = { topic: proseOf(manuscript).slice(0, 120), userBrief: analysisConversionBrief(request) };
  return generateSermon({ ...direction, bibleReference, bibleText, sermonType, targetMinutes, category }, options);
}
