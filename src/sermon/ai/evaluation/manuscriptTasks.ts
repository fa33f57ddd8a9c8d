import {
  type AnswerFields,
  askForForm,
  atSentenceEnd,
  passageFacts,
  passageFromBible,
  text,
  textFields,
} from '../../../ai';
import { type AiTaskOptions, randomUuid } from '../../../api';
import { evaluationTexts, OTHER_MODEL } from '../../../i18n';
import { CodedError, getAppLocale, isPlainObject, listOf, pickLocaleText } from '../../../platform';
import { normalizeSermonFramework } from '../../outline/methodProjects';
import { nonEmptyLines, splitSermonSentences } from '../../text/paragraphs';
import { generateSermon } from '../writing/generateSermon';
import { analysisConversionBrief } from '../writing/sermonDirection';
import { manuscriptEvaluationForm, manuscriptEvaluationPrompt } from './evaluationPrompt';
import { normalizeManuscriptEvaluation } from './manuscriptEvaluation';

type Request = Readonly<AnswerFields>;

const MANUSCRIPT_EVALUATION_MAX_TOKENS = 12_288;
/** A revision is as long as the sermon, and the usual limit ends at half an hour of Korean. */
const REVISION_MAX_TOKENS = 32_768;

export async function analyzeSermonManuscript(request: Request, options: AiTaskOptions = {}) {
  const framework = normalizeSermonFramework(request.analysisFramework);
  const texts = textFields(request, ['manuscript', 'bibleReference', 'bibleText']);
  const found = await passageFromBible(texts.bibleReference, options);
  const bibleText = found?.bible_text ?? texts.bibleText;
  const locale = getAppLocale();
  const prompt = manuscriptEvaluationPrompt({ ...texts, bibleText, framework, locale });
  const form = manuscriptEvaluationForm(evaluationTexts(locale), framework);
  const maxOutputTokens = MANUSCRIPT_EVALUATION_MAX_TOKENS;
  const { answer, isCut } = await askForForm(prompt, form, { ...options, maxOutputTokens });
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

const revisionForm = (length: number) => ({
  revised_manuscript: text(
    `수정된 원고. 고친 부분과 그대로 둔 부분을 모두 담은 전체, ${length}자 안팎`,
    `The revised manuscript. The whole of it, with what you changed and all that you left as it was, about ${length} characters`,
  ),
  changes_summary: text('무엇을 고쳤는지 1~3문장', 'What you changed, in 1–3 sentences'),
});

/** Some models return only the sentence that they changed. */
const LEAST_REVISED = 0.1;
const LAST_PART = 0.85;
const ALIKE = 0.6;

/** The sentences of a text, each as its pairs of letters. */
const sentencesOf = (text: string): Set<string>[] =>
  nonEmptyLines(text)
    .flatMap(splitSermonSentences)
    .map((sentence) => {
      const letters = sentence.replace(/[^\p{L}\p{N}]/gu, '');
      return new Set([...letters].slice(1).map((letter, at) => `${letters[at]}${letter}`));
    })
    .filter(({ size }) => size > 3);

const isLike = (one: Set<string>, other: Set<string>) =>
  [...one].filter((pair) => other.has(pair)).length >= ALIKE * Math.min(one.size, other.size);

/** Behind its last sentence a manuscript may get a hymn, a verse or things to do, which have no full stop. */
function goesOnBehindEnd(revised: string, sentences: readonly Set<string>[]): boolean {
  const isLast = (sentence: Set<string>) => isLike(sentence, sentences.at(-1) ?? new Set());
  return sentences.filter(isLast).length === 1 && sentencesOf(atSentenceEnd(revised)).some(isLast);
}

/** "(이하 동일)", "[Points I–III remain as written]", "...": a line in brackets, or of dots. */
const STANDS_FOR_REST = /^(?:[([][^()[\]]*[)\]]|[.…\s]+)$/;

/** Whether such a line takes the place of much of the manuscript. A new hymn or heading does not. */
function leavesOut(revised: string, manuscript: string, sentences: readonly Set<string>[]): boolean {
  const said = sentencesOf(revised);
  const lengthOf = (part: readonly Set<string>[]) => part.reduce((sum, { size }) => sum + size, 0);
  const placeOf = (each: Set<string>) => sentences.findIndex((sentence) => isLike(each, sentence));
  const isKept = (each: Set<string>) => placeOf(each) >= 0;
  return nonEmptyLines(revised).some((line, at, lines) => {
    if (!STANDS_FOR_REST.test(line) || manuscript.includes(line)) return false;
    const above = sentencesOf(lines.slice(0, at).join('\n'));
    const below = sentencesOf(lines.slice(at + 1).join('\n'));
    const [last, next] = [above.findLast(isKept), below.find(isKept)];
    const missing = sentences
      .slice(last && placeOf(last) + 1, next && placeOf(next))
      .filter((each) => !said.some((other) => isLike(each, other)));
    const written = [...above.slice(last && above.indexOf(last) + 1), ...below.slice(0, next && below.indexOf(next))];
    return lengthOf(missing) > lengthOf(sentences) / 4 && lengthOf(written) < lengthOf(missing) / 3;
  });
}

/** A shorter manuscript may be what was asked for. One that was cut off breaks off in a sentence, or before the last part. */
function isCutOff(revised: string, manuscript: string): boolean {
  // Some preachers write without full stops. "(찬송가 304장)" ends many a sermon, as does a verse, which often has none.
  const isBroken = (text: string) =>
    atSentenceEnd(text) !== text.trimEnd() && !/[다요까라자)\]"'”’」』]$/.test(text.trimEnd());
  const [sentences, said] = [sentencesOf(manuscript), sentencesOf(revised)];
  if (revised.length < manuscript.length * LEAST_REVISED || leavesOut(revised, manuscript, sentences)) return true;
  if (isBroken(revised) && !isBroken(manuscript) && !goesOnBehindEnd(revised, sentences)) return true;
  const earlier = sentences.slice(0, Math.floor(sentences.length * LAST_PART));
  // A refrain tells nothing of the place.
  const last = sentences.slice(earlier.length).filter((each) => !earlier.some((other) => isLike(each, other)));
  // A new conclusion may end with a sentence of the sermon, but has one of its own before it.
  const end = said.slice(-2);
  return (
    last.length > 0 &&
    !last.some((each) => said.some((other) => isLike(each, other))) &&
    end.every((sentence) => earlier.some((each) => isLike(each, sentence)))
  );
}

/** Half a revision would take the place of a whole manuscript, so this task alone refuses a cut answer. */
export async function reviseAnalysisSermon(request: Request, options: AiTaskOptions = {}) {
  const { bibleReference, manuscript } = textFields(request, ['bibleReference', 'manuscript']);
  const changes = chosenChanges(request);
  const analysis = JSON.stringify(changes ? findingsOf(request) : (request.analysisReport ?? {}));
  const passage = bibleReference && (await passageFacts(bibleReference, '', options));
  const prompt = pickLocaleText(
    `당신은 설교자의 문체를 유지하는 설교 원고 편집자입니다. 분석 결과를 반영해 원고를 개선하세요.\n${passage}\n분석 결과: ${analysis}\n${changes}원고:\n${manuscript}`,
    `You are a sermon manuscript editor who preserves the preacher's style. Revise the manuscript by reflecting the analysis results.\n${passage}\nAnalysis results: ${analysis}\n${changes}Manuscript:\n${manuscript}`,
  );
  const { answer, isCut } = await askForForm(prompt, revisionForm(manuscript.length), {
    ...options,
    passage: bibleReference,
    maxOutputTokens: REVISION_MAX_TOKENS,
  });
  if (isCut || isCutOff(answer.revised_manuscript, manuscript))
    throw new CodedError(
      'AI_ANSWER_CUT',
      pickLocaleText(
        `AI가 원고 전체를 돌려주지 않아 원고를 바꾸지 않았습니다. 원고를 나누어 수정하거나 더 길게 쓰는 모델을 선택해 주세요.${OTHER_MODEL.ko}`,
        `The AI did not return the whole manuscript, so yours is unchanged. Revise it in parts, or choose a model that writes more.${OTHER_MODEL.en}`,
      ),
    );
  return { data: { success: true, id: randomUuid(), ...answer } };
}

/** A new draft from an analysed manuscript, with the report's plan as the preacher's direction. */
export function convertAnalysisSermon(request: Request, options: AiTaskOptions = {}) {
  const { bibleReference, bibleText, sermonType, targetMinutes, category } = request;
  const userBrief = analysisConversionBrief(request);
  return generateSermon({ userBrief, bibleReference, bibleText, sermonType, targetMinutes, category }, options);
}
