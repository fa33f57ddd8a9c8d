import { type AnswerFields, lines, paragraphs, proseOf, textsOf } from '../../../ai';
import { getAppLocale, pickLocaleText } from '../../../platform';
import { wordsOfTopic } from '../../documents/topic';
import { localizeReference } from '../../text';
import { sermonDirectionGuidance } from './sermonDirection';
import type { Writing } from './sermonRequest';

export const ONE_POINT_ORDER =
  'A. Hook → B. Big Idea → C. Explanation → D. Evidence → E. Illustration → F. Application';
export const MULTI_POINT_ORDER = 'A. Text → B. Theology → C. Demand → D. Application → E. Christiform Transformation';

const labelled = (value: unknown, korean: string, english = korean) =>
  `${pickLocaleText(korean, english)}: ${proseOf(value)}`;

/** Nothing without a text. */
const headed = (text: string, korean: string, english: string) =>
  text.trim() && lines(pickLocaleText(korean, english), text);

function approvedBigIdea(idea: AnswerFields): string {
  const reasons = textsOf(idea.main_points).join(' | ');
  return lines(
    pickLocaleText('[승인된 Big Idea — 반드시 준수]', '[Approved Big Idea — must follow]'),
    labelled(idea.big_idea_subject, 'Subject'),
    labelled(idea.big_idea_complement, 'Complement'),
    labelled(idea.big_idea, 'Big Idea'),
    labelled(idea.central_question, '핵심 질문', 'Central question'),
    labelled(idea.exegetical_idea, '주해적 아이디어', 'Exegetical idea'),
    labelled(idea.homiletical_idea, '설교적 아이디어', 'Homiletical idea'),
    reasons && labelled(reasons, '본문의 근거', 'Reasons from the passage'),
    labelled(idea.audience_application, '적용', 'Application'),
    pickLocaleText('A~F가 모두 이 Big Idea를 전개해야 합니다.', 'A–F must all develop this Big Idea.'),
  );
}

const approvedTheology = (theology: AnswerFields, points: Writing['approvedPoints']) =>
  lines(
    pickLocaleText('[승인된 Pericopal Theology — 반드시 준수]', '[Approved Pericopal Theology — must follow]'),
    labelled(theology.pericopal_theology, '본문 신학', 'Pericopal theology'),
    labelled(theology.pericope_demand, '본문의 요구', 'Demand of the passage'),
    labelled(theology.theological_intent || theology.thrust, '신학 의도', 'Theological intent'),
    labelled(theology.sermon_core_question, '핵심 질문', 'Central question'),
    labelled(theology.christiform_transformation || theology.transformation_goal, '변화 목표', 'Transformation goal'),
    points.length > 0 &&
      lines(
        labelled(
          points.map(({ heading, verses }) => (verses ? `${heading} (${verses})` : heading)).join(' | '),
          '승인 대지',
          'Approved points',
        ),
        pickLocaleText(
          '본론은 승인 대지를 이 순서대로 전개합니다.',
          'The body develops the approved points in this order.',
        ),
      ),
    pickLocaleText(
      `모든 대지는 이 신학을 전개하며 ${MULTI_POINT_ORDER}을 모두 작성합니다.`,
      `Every point develops this theology and writes all of ${MULTI_POINT_ORDER}.`,
    ),
  );

function materialBlock(material: AnswerFields, index: number): string {
  const name = `${pickLocaleText('자료', 'Material')} ${index + 1}`;
  const story = material.full_narrative || material.fullNarrative || material.quote_ready || material.quoteReady;
  const connection = material.theological_connection || material.theologicalConnection;
  return paragraphs(
    `${name}: ${proseOf(material.title) || name}`,
    headed(proseOf(story), '[상세 본문]', '[Full text]'),
    headed(proseOf(connection), '[주제와의 연결]', '[Connection to the theme]'),
  );
}

const illustrationMaterialsBlock = (materials: readonly AnswerFields[]) =>
  lines(
    pickLocaleText(
      '[선택된 예화 자료 — 설교 예화에 반드시 반영]\n아래 자료를 설교의 예화로 사용하십시오.',
      "[Selected illustration materials — must be used in the sermon illustrations]\nUse these materials as the sermon's illustrations.",
    ),
    paragraphs(...materials.map(materialBlock)),
  );

/** What every prompt of a sermon knows of the passage and of the preacher's wishes. */
export function sermonPassageBlock(writing: Writing): string {
  const { bibleReference, userBrief, onePoint, groundingPlan, approved, approvedPoints, illustrationMaterials } =
    writing;
  const topic = wordsOfTopic(writing.topic);
  return lines(
    bibleReference && labelled(`"${localizeReference(bibleReference, getAppLocale())}"`, '본문 단락', 'Passage'),
    headed(
      // With its full reference each verse can be named without a mistake.
      writing.sourceVerses.map(({ ref, text }) => `${ref} ${text}`).join('\n') || writing.bibleText,
      '[선택된 구간의 실제 성경 본문 — 모든 구간을 빠짐없이 분석·반영]',
      '[Actual Bible text of the selected section — analyze and reflect every section without omission]',
    ),
    topic && !userBrief.includes(topic) && labelled(`"${topic}"`, '설교 주제·키워드', 'Sermon topic/keywords'),
    userBrief.trim() && headed(`"""${userBrief}"""`, '[사용자 설교 방향]', "[Preacher's direction for the sermon]"),
    sermonDirectionGuidance(userBrief, onePoint),
    headed(
      writing.literaryContext,
      '[같은 장의 문맥 참고 자료]',
      '[Literary context from the same chapter, for reference]',
    ),
    groundingPlan &&
      headed(JSON.stringify(groundingPlan), '[본문 연구와 원고 설계]', '[Passage study and manuscript design]'),
    approved && (onePoint ? approvedBigIdea(approved) : approvedTheology(approved, approvedPoints)),
    illustrationMaterials.length > 0 && illustrationMaterialsBlock(illustrationMaterials),
  );
}
