import { lines } from '../../../ai';
import { getTextModel, isEnglishAppLocale, pickLocaleText } from '../../../platform';
import { MULTI_POINT_ORDER, ONE_POINT_ORDER, sermonPassageBlock } from './passageBlock';
import type { Writing } from './sermonRequest';
import { charsText, sermonJsonSkeleton } from './sermonSkeleton';

/** A longer sermon leaves no room for the study lists in its answer; they are written afterwards. */
const STUDIES_BELOW_MINUTES = 20;

export function sermonRoleInstruction(onePoint: boolean): string {
  const role = onePoint
    ? pickLocaleText(
        `당신은 원포인트 강해설교 전문가입니다. 한 편의 설교는 단 하나의 Big Idea만 전달합니다.\nbody 배열의 길이는 1이며 ${ONE_POINT_ORDER}을 모두 낭독할 수 있는 완성된 문장으로 작성합니다.`,
        `You are an expert in one-point expository preaching. A single sermon delivers only one Big Idea.\nThe body array has length 1. Write all of ${ONE_POINT_ORDER} as complete, speakable sentences.`,
      )
    : pickLocaleText(
        `당신은 대지형 강해설교 전문가입니다.\n본문의 Pericopal Theology를 따라 대지 I/II/III을 세우고, 모든 대지에 ${MULTI_POINT_ORDER}을 작성합니다.`,
        `You are an expert in multi-point expository preaching.\nBuild points I/II/III following the passage's Pericopal Theology, and write ${MULTI_POINT_ORDER} for every point.`,
      );
  return lines(
    role,
    pickLocaleText(
      '어떠한 설명 없이 제시된 JSON 형식으로만 응답하십시오.',
      'Respond only in the JSON format provided, without any explanation.',
    ),
  );
}

const isGeminiFlash37Model = (model: string): boolean => /3\.[78]/.test(model);

const modelSpecificGuidance = ({ onePoint, minutes }: Writing) =>
  pickLocaleText(
    lines(
      '[Gemini 3.7/3.8 Flash - 본문 중심 심층 주해]',
      `- 출력 형식을 유지하십시오: JSON 필드, ${onePoint ? '원포인트 A~F 소제목' : '대지 I~III과 A~E 소단락'}, 태그 순서 [본문]→[제목]→성경본문→[시작기도]→[설교전문]→[마침기도]→[찬송가], 새찬송가 3곡과 CCM, 시작 기도와 마침 기도.`,
      '- 본문의 저자, 청중, 역사, 문학, 신학을 본문의 순서대로 설명하고 본문 밖의 주제를 끌어오지 마십시오.',
      `- 각 칸은 개요가 아니라 ${minutes}분 낭독에 맞는 완성된 문장으로 쓰십시오.`,
    ),
    lines(
      '[Gemini 3.7/3.8 Flash - text-centered exegesis]',
      `- Keep the JSON fields and format: ${onePoint ? 'one-point A–F sections' : 'three points I–III with A–E subsections'}, with Scripture, title, opening prayer, sermon manuscript and closing prayer. Keep recommended_hymn as an empty array.`,
      "- Explain the passage's author, audience, history, literature and theology in passage order, without outside topics.",
      `- Write complete readable sentences for a ${minutes}-minute sermon. Use English only and do not include Korean text.`,
    ),
  );

const scriptureRefRule = () =>
  pickLocaleText(
    '각 대지의 scripture_ref에는 선택한 본문 가운데 그 대지가 설명하는 절만 적으십시오. 한 장 안의 범위는 "1–3절", 낱절은 "5절, 8절"처럼 쉼표로 잇고, 본문이 여러 장에 걸치면 장을 각각 밝히십시오. 본문 밖의 절을 넣지 말고 대지 제목에는 절 범위를 쓰지 마십시오.',
    'Fill the scripture_ref of every point with only the verses of the selected passage that the point explains, joined by commas as in "1–3, 5, 8". Name each chapter when the passage crosses chapters. Include no verse outside the passage, and put no verse range in the point title.',
  );

export function sermonMainPrompt(writing: Writing): string {
  const { onePoint, minutes } = writing;
  const withStudies = minutes < STUDIES_BELOW_MINUTES;
  const kind = onePoint
    ? pickLocaleText('원포인트 강해설교', 'one-point expository sermon')
    : pickLocaleText('대지 강해설교', 'multi-point expository sermon');
  return lines(
    `다음 성경 본문에 기초하여 **${kind}** 자료를 한 번의 JSON으로 구성해 주세요.`,
    sermonPassageBlock(writing),
    '[필수]',
    writing.bibleText.trim()
      ? '1. bible_text에는 위에 주어진 본문을 구간별로 빠짐없이 그대로 옮기십시오. 절을 더하거나 선택된 부분을 빼지 마십시오.'
      : '1. bible_text에는 해당 범위의 실제 장절 번호와 본문을 쓰십시오. 절 번호 뒤에 마침표를 찍지 마십시오.',
    '2. introduction, 본론의 모든 칸, conclusion은 낭독할 수 있는 완성된 문장으로 쓰십시오. 한 문단은 2문장 이하, 문단 사이는 \\n\\n으로 구분하고 개요나 생략 표시를 쓰지 마십시오.',
    onePoint
      ? `3. body는 길이 1이며 ${ONE_POINT_ORDER}의 section_content를 모두 채우십시오.`
      : lines(
          `3. body에 대지 I/II/III을 두고, 대지마다 ${MULTI_POINT_ORDER}의 section_content를 모두 채우십시오.`,
          scriptureRefRule(),
        ),
    `4. [설교전문]은 ${minutes}분(약 ${charsText(minutes)}자 이상).`,
    withStudies
      ? '5. historical_context 5항, word_studies 6항, core_verses 4항을 지정 본문에 맞게 채우십시오.'
      : '5. historical_context, word_studies, core_verses는 빈 배열로 두십시오. 연구 필드는 나중에 채웁니다.',
    pickLocaleText(
      '6. opening_prayer, closing_prayer, recommended_hymn(새찬송가 3곡 + CCM 2곡)을 채우십시오.',
      '6. Complete opening_prayer and closing_prayer. Set recommended_hymn to an empty array. Do not recommend hymns or CCM songs or add a hymn section to content.',
    ),
    isEnglishAppLocale() &&
      'OUTPUT: Write all human-readable values in English only. Translate Korean examples and user input. Do not include Korean in titles, headings, body text, labels, references, or JSON values.',
    isGeminiFlash37Model(getTextModel()) && modelSpecificGuidance(writing),
    '반드시 아래 JSON 객체만 출력하십시오.',
    JSON.stringify(sermonJsonSkeleton(writing, withStudies)),
  );
}

export const groundingPlanPrompt = (writing: Writing): string =>
  lines(
    sermonPassageBlock(writing),
    `본문과 그 목적을 연구하여 설교를 JSON으로 설계하십시오. points는 ${writing.onePoint ? '1개' : '3개'}입니다. reference에는 근거 장절 목록의 표기를 그대로 옮기고, quote에는 그 절의 짧은 인용을 쓰십시오. 저자의 의도와 하나님의 뜻에 대한 해석에는 그 근거를 설명하고, 부족한 문맥은 reviewNotes에 적으십시오.`,
    `근거 장절 목록: ${JSON.stringify(writing.sourceVerses)}`,
    '{"mainClaim":"","literaryContext":"","authorIntent":"","divineIntentInterpretation":"","purpose":"","userIntentAdjustment":"","points":[{"claim":"","reference":"","quote":"","application":""}],"reviewNotes":[]}',
  );
