import {
  askForForm,
  flag,
  lines,
  list,
  passageFromBible,
  rethrowIfStopped,
  text,
  texts,
  withoutOwnName,
} from '../../../ai';
import { getAppLocale, pickLocaleText } from '../../../platform';
import { formatReferenceParts, referencesIn } from '../../../scripture/references';
import { compact } from '../../text/letters';
import { reviewGroundingAnswer } from './groundingChecks';
import { maxTokensForMinutes } from './lengths';
import {
  allSectionsFilled,
  type Draft,
  getSectionContent,
  isFrameFilled,
  NAMES_OF_FRAME,
  namesOfSection,
  type SermonSectionSlot,
  sermonSectionSlots,
  setSectionContent,
} from './outline';
import { sermonPassageBlock } from './passageBlock';
import type { Writing } from './sermonRequest';

/** The parts of a manuscript by the names under which the model sees and mends them. */
function partsOf(sermon: Draft, writing: Writing): Readonly<Record<string, string>> {
  const sections = sermonSectionSlots(writing).map((slot) => [slot.id, getSectionContent(sermon, slot)]);
  return { introduction: sermon.introduction, ...Object.fromEntries(sections), conclusion: sermon.conclusion };
}

const reviewForm = () => ({
  passed: flag('핵심 검증을 모두 통과하는가', 'whether the manuscript stands up to all of these questions'),
  quotes: texts(
    '0~30',
    '원고에 있는 성경 직접 인용 하나, 없으면 빈 목록',
    'A direct Bible quotation of the manuscript, else an empty list',
  ),
  issues: texts(
    '0~5',
    '설교자가 고칠 구체적인 문제, 없으면 빈 목록',
    'A problem that the preacher has to mend, else an empty list',
  ),
  repair: list('0~5', {
    part: text('문제가 있는 부분의 이름, 없으면 빈 문자열', 'The name of a part with a problem, else an empty text'),
    text: text('그 부분 전체를 다시 쓴 글, 없으면 빈 문자열', 'That part written anew as a whole, else an empty text'),
  }),
});

/** Models copy a quotation with what stands around it in the manuscript: “… 입을 맞추니.” (20절) */
const wordsOfQuote = (quote: string): string =>
  quote.replace(/\s*\([^()]*\)[\s.]*$/, '').replace(/^["“'‘「『]+|["”'’」』.,!?…]+$/g, '');

/** A sermon quotes other verses of the Bible, too, and names them. */
async function otherVerses(manuscript: string, { options }: Writing): Promise<string> {
  const named = referencesIn(manuscript).flatMap(({ passage }) =>
    passage ? formatReferenceParts(passage, getAppLocale()) : [],
  );
  const found = await Promise.all([...new Set(named)].map((reference) => passageFromBible(reference, options)));
  return lines(...found.map((passage) => passage?.bible_verses.map(({ text }) => text).join(' ')));
}

async function review(sermon: Draft, writing: Writing) {
  const prompt = lines(
    sermonPassageBlock(writing),
    pickLocaleText(
      `아래 ${writing.minutes}분 설교 원고를 검토하십시오: 중심 주장과 각 대지가 본문에 근거하는가, 문맥과 저자의 의도에 맞는가, 신학적 추론이 지나치지 않은가, 설교 방향이 본문과 충돌하지 않는가, 서론과 전환과 적용과 결론이 이어지는가.`,
      `Review this manuscript of a ${writing.minutes}-minute sermon: do the central claim and each point rest on the passage, do they fit its context and the author's intent, does the theology go no further than the text, does the preacher's direction agree with it, and do introduction, transitions, application and conclusion hold together?`,
    ),
    ...Object.entries(partsOf(sermon, writing)).map(([name, words]) => `[${name}]\n${words}`),
  );
  const maxOutputTokens = maxTokensForMinutes(writing.minutes);
  // Nobody looks at the language again after this.
  const options = {
    ...writing.options,
    isJoinedLater: false,
    generatePurpose: 'sermon-main',
    maxOutputTokens,
  } as const;
  const { answer } = await askForForm(prompt, reviewForm(), options);
  // Older Korean Bibles space their words in their own way.
  const quotes = answer.quotes.map(wordsOfQuote).map(compact);
  const bibleText = lines(
    writing.bibleText,
    writing.sourceVerses.map(({ text }) => text).join(' '),
    await otherVerses(lines(...Object.values(partsOf(sermon, writing))), writing),
  );
  return { issues: reviewGroundingAnswer({ ...answer, quotes }, compact(bibleText)), repair: answer.repair };
}

/** "[conclusion]", as it stands above the part in the prompt, "결론" and "수정된 결론". */
function namesOfRepair(part: string, slot?: SermonSectionSlot): string[] {
  const names = slot ? namesOfSection(slot.subTitle) : (NAMES_OF_FRAME[part] ?? []);
  return [part, ...names].flatMap((name) => [name, `수정된 ${name}`, `Revised ${name}`]);
}

/** Only what is whole replaces what was there: models also write "no change needed" in these fields. */
function withRepair(sermon: Draft, repair: readonly { part: string; text: string }[], writing: Writing): Draft {
  const parts = partsOf(sermon, writing);
  let mended = sermon;
  for (const { part, text: given } of repair) {
    const before = parts[part];
    const slot = sermonSectionSlots(writing).find(({ id }) => id === part);
    const text = withoutOwnName(given, namesOfRepair(part, slot));
    if (before === undefined || text.length < before.trim().length * 0.8) continue;
    mended = slot ? setSectionContent(mended, slot, text) : { ...mended, [part]: text };
  }
  return mended;
}

export const notReviewed = () =>
  pickLocaleText(
    '자동 검증을 완료하지 못했습니다. 본문과 원고의 근거를 확인해 주세요.',
    'Automatic verification could not be completed. Please check the passage and manuscript basis.',
  );

/** Has the manuscript checked against the passage, takes one repair, and tells what remains to be looked at. */
export async function reviewSermonGrounding(
  draft: Draft,
  writing: Writing,
): Promise<{ sermon: Draft; issues: string[] }> {
  let sermon = draft;
  try {
    const first = await review(draft, writing);
    if (first.issues.length) sermon = withRepair(draft, first.repair, writing);
    const { issues } = sermon === draft ? first : await review(sermon, writing);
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
    return { sermon, issues: [notReviewed()] };
  }
}
