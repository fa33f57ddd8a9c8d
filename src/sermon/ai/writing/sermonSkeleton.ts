import { wordStudyHints } from '../../../ai';
import { pickLocaleText as hint, isEnglishAppLocale } from '../../../platform';
import { charsForMinutes } from './lengths';
import { outlineSections, type Shape } from './outline';
import { illustrationTag } from './passageBlock';

export const HYMN_EXAMPLES = [
  { type: 'hymn', number: '204장', title: '새찬송가 제목', reason: '추천이유' },
  { type: 'ccm_hymn', number: '', title: '찬송 CCM 제목', reason: '추천이유' },
  { type: 'ccm_praise', number: '', title: '찬양 CCM 제목', reason: '추천이유' },
];

export const charsText = (minutes: number): string => charsForMinutes(minutes).toLocaleString('en-US');

const sentences = (least: number, most: number) => hint(`${least}~${most}문장`, `${least}–${most} sentences`);

const studyLists = () => ({
  historical_context: [
    {
      title: hint('사건·주제', 'Event or theme'),
      ref: hint('장절', 'Passage reference'),
      content: sentences(6, 10),
      intention: sentences(4, 6),
    },
  ],
  word_studies: [wordStudyHints(sentences(8, 12))],
  core_verses: [
    {
      ref: hint('요 3:3', 'John 3:3'),
      verse: hint('구절 전문', 'Full verse'),
      importance: sentences(4, 6),
      theological: sentences(6, 10),
      historical: sentences(5, 8),
      cultural: sentences(5, 8),
      literary: sentences(5, 8),
      intent_author: sentences(5, 8),
    },
  ],
});

/** `contents` are the hints by a section's letter. */
const subPoints = (onePoint: boolean, contents: Readonly<Record<string, string>>) =>
  outlineSections(onePoint).map(({ title }) => ({
    title,
    minor_points: [hint('한 줄 개요만', 'brief outline')],
    section_content: contents[title.charAt(0)] ?? '...',
  }));

const onePointFields = () => ({
  body: [
    {
      point: `I. [${hint('big_idea 한 문장', 'one-sentence Big Idea')}]`,
      sub_points: subPoints(true, {
        A: hint('낭독용 본문 최소 3문단', 'at least three complete spoken-manuscript paragraphs'),
        E: `${illustrationTag()}\n${hint('스토리', 'Story')}`,
        F: hint('첫째로/둘째로/셋째로', 'First/Second/Third'),
      }),
      illustration: hint('E와 동일한 예화 한 번만', 'Use the same illustration as section E; do not repeat it'),
    },
  ],
  big_idea: hint('Big Idea 한 문장', 'One-sentence Big Idea'),
  big_idea_subject: 'Subject',
  big_idea_complement: 'Complement',
  central_question: hint('핵심 질문', 'Central question'),
  main_points: [hint('증거1', 'Evidence 1'), hint('증거2', 'Evidence 2')],
  audience_application: hint('적용', 'Application'),
});

const multiPointFields = () => ({
  body: [
    {
      point: `I. ${hint('첫 대지 제목', 'First point title')}`,
      scripture_ref: hint('1–3절, 5절, 8절', 'vv. 1–3, 5, 8'),
      main_content: hint('설교 본론', 'Sermon body'),
      sub_points: subPoints(false, { A: hint('낭독용 본문', 'complete spoken manuscript') }),
      illustration: hint('대지 예화(A~E 본문과 중복 금지)', 'Point-specific illustration; do not repeat sections A–E'),
    },
  ],
  theological_intent: '...',
  sermon_core_question: '...',
});

/** The object that the model is to fill, with a hint in place of each value. */
export const sermonJsonSkeleton = ({ onePoint, minutes }: Shape, withStudies: boolean) => ({
  title: hint('설교 제목', 'Sermon title'),
  topic: hint('성경 메시지 핵심 키워드', 'Key biblical message'),
  bible_verses: [{ ref: hint('구절', 'Passage reference'), text: hint('내용', 'Verse text') }],
  bible_text: hint('성경 본문 전문', 'Full scripture passage'),
  ...(withStudies ? studyLists() : { historical_context: [], word_studies: [], core_verses: [] }),
  opening_prayer: hint('시작 기도문', 'Opening prayer'),
  introduction: hint('설교 서론', 'Sermon introduction'),
  conclusion: hint('설교 결론', 'Sermon conclusion'),
  closing_prayer: hint('마침 기도문', 'Closing prayer'),
  recommended_hymn: isEnglishAppLocale() ? [] : HYMN_EXAMPLES,
  tags: [hint('태그1', 'Tag 1')],
  ...(onePoint ? onePointFields() : multiPointFields()),
  content: hint(
    `[본문]→[제목]→성경본문전문→[시작기도]→[설교전문](서론·본론·결론)→[마침기도]→[찬송가]. [설교전문]은 ${minutes}분(약 ${charsText(minutes)}자 이상)`,
    `[Scripture] → [Title] → Full Scripture Passage → [Opening Prayer] → [Full Sermon] (Introduction · Body · Conclusion) → [Closing Prayer]. [Full Sermon] should be ${minutes} minutes (at least ${charsText(minutes)} characters)`,
  ),
});
