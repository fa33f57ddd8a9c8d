import { type AnswerFields, fieldsOf, generateAiJson, lines, rethrowIfStopped } from '../../../ai';
import { isEnglishAppLocale, pickLocaleText } from '../../../platform';
import { reviewGroundingAnswer } from './groundingChecks';
import { maxTokensForMinutes, sectionTargetChars } from './lengths';
import { allSectionsFilled, type Draft, isFrameFilled, normalizeSermonOutline } from './outline';
import { sermonPassageBlock } from './passageBlock';
import type { Writing } from './sermonRequest';

const manuscriptOf = ({ introduction, body, conclusion }: Draft) => JSON.stringify({ introduction, body, conclusion });

async function review(sermon: Draft, writing: Writing) {
  const prompt = lines(
    sermonPassageBlock(writing),
    `아래 원고를 검토하십시오: 중심 주장과 각 대지의 근거, 문맥과 저자의 의도, 신학적 추론, 사용자 설교 방향과 본문의 충돌, 직접 인용, 서론·전환·적용·결론, 그리고 분량이 ${writing.minutes}분 설교에 맞는지.`,
    manuscriptOf(sermon),
    'JSON만 출력하십시오. passed는 핵심 검증을 모두 통과했는지, quotes는 원고에 있는 성경 직접 인용 전부, issues는 구체적인 이유입니다. repair에는 문제가 있는 필드만 원래 형식으로 다시 쓰십시오. body를 고칠 때는 배열의 순서와 구조, 문제가 없는 칸의 내용을 그대로 유지하십시오.',
    isEnglishAppLocale() && 'Write in English only.',
    '{"passed":true,"quotes":[],"issues":[],"repair":{}}',
  );
  const maxOutputTokens = maxTokensForMinutes(writing.minutes);
  const answer = await generateAiJson(prompt, { ...writing.options, generatePurpose: 'sermon-main', maxOutputTokens });
  return { issues: reviewGroundingAnswer(answer, writing.bibleText), repair: fieldsOf(answer.repair) };
}

/** Only what is whole replaces what was there: models also write "no change needed" in these fields. */
function withRepair(sermon: Draft, repair: AnswerFields, writing: Writing): Draft {
  const rewritten = normalizeSermonOutline({ ...sermon, body: [], ...repair }, writing.onePoint);
  function better(part: 'introduction' | 'conclusion') {
    const least = Math.min(sectionTargetChars(writing.minutes, 'intro'), sermon[part].trim().length);
    return rewritten[part].trim().length >= least ? rewritten[part] : sermon[part];
  }
  return {
    ...sermon,
    introduction: better('introduction'),
    conclusion: better('conclusion'),
    body: allSectionsFilled(rewritten, writing) ? rewritten.body : sermon.body,
  };
}

/** Has the manuscript checked against the passage, takes one repair, and tells what remains to be looked at. */
export async function reviewSermonGrounding(
  draft: Draft,
  writing: Writing,
): Promise<{ sermon: Draft; issues: string[] }> {
  let sermon = draft;
  try {
    const first = await review(draft, writing);
    if (first.issues.length) sermon = withRepair(draft, first.repair, writing);
    const { issues } = manuscriptOf(sermon) === manuscriptOf(draft) ? first : await review(sermon, writing);
    if (!allSectionsFilled(sermon, writing) || !isFrameFilled(sermon, writing))
      issues.push(
        pickLocaleText(
          '서론, 본론 또는 결론이 목표 분량에 미치지 못합니다.',
          'The introduction, body, or conclusion does not reach the target length.',
        ),
      );
    return { sermon, issues };
  } catch (error) {
    rethrowIfStopped(error, writing.options);
    const issue = pickLocaleText(
      '자동 검증을 완료하지 못했습니다. 본문과 원고의 근거를 확인해 주세요.',
      'Automatic verification could not be completed. Please check the passage and manuscript basis.',
    );
    return { sermon, issues: [issue] };
  }
}
