import { pickLocaleText, removeHtmlTags } from '../../platform';
import { lines, paragraphs } from '../aiText';
import { startOfText } from '../asking/wholeSentences';

// What a screen shows, as the text that travels with every question.

export const SESSION_CONTEXT_MAX_CHARS = 14_000;
/** For the lines above a study's material. */
const HEAD_CHARS = 400;
const end = () => pickLocaleText('[세션 컨텍스트 끝]', '[End of the session context]');

export const truncateSessionContext = (text: string, limit = SESSION_CONTEXT_MAX_CHARS): string =>
  text.length <= limit
    ? text
    : `${startOfText(text, limit)}\n${pickLocaleText('…(세션 컨텍스트 일부 생략)', '… (part of the session context left out)')}`;

interface StudySession {
  reference?: string;
  compareResults?: readonly { version: string; verses: readonly { num: string | number; text: string }[] }[];
  wordAnalysis?: readonly { word: string; original?: string; pronunciation?: string; meaning?: string }[];
  deepAnalysis?: object | null;
}

/** One that isn't stored yet would fill the whole context with its letters. */
const withoutPictures = (name: string, value: unknown) => (name.startsWith('visual_') ? undefined : value);

export function buildStudySessionContext(session: StudySession = {}): string {
  const { reference, compareResults = [], wordAnalysis = [], deepAnalysis } = session;
  const versions = compareResults.map(({ version, verses }) =>
    lines(`【${version}】`, ...verses.map(({ num, text }) => `${num} ${text}`)),
  );
  const words = wordAnalysis.map(
    ({ word, original = '', pronunciation = '', meaning = '' }) =>
      `- ${word}: ${original} (${pronunciation}) — ${meaning}`,
  );
  const titled = (title: string, text: string) => text && lines(title, text);
  const studied = paragraphs(
    titled(pickLocaleText('[핵심 원어 분석]', '[Key words of the original]'), lines(...words)),
    titled(
      pickLocaleText('[심층 분석 JSON]', '[Deep analysis, JSON]'),
      Object.keys(deepAnalysis ?? {}).length ? JSON.stringify(deepAnalysis, withoutPictures) : '',
    ),
  );
  // A long chapter in several translations leaves room for what was studied in it.
  const room = SESSION_CONTEXT_MAX_CHARS - Math.min(studied.length + HEAD_CHARS, SESSION_CONTEXT_MAX_CHARS / 2);
  const material = paragraphs(
    lines(
      pickLocaleText('[신학 연구 세션 컨텍스트]', '[Context of the theological study]'),
      `${pickLocaleText('현재 본문 범위', 'Current passage')}: ${reference || pickLocaleText('(미지정)', '(none yet)')}`,
      pickLocaleText(
        '아래 자료를 우선 근거로 답하고, 없는 내용은 일반 신학 지식으로 보완하되 본문 범위를 벗어나지 마십시오.',
        'Answer from this material first, and complete it from general theological knowledge without leaving the passage.',
      ),
    ),
    titled(
      pickLocaleText('[4역본 대조 본문]', '[Translations compared]'),
      truncateSessionContext(paragraphs(...versions), room),
    ),
    studied,
  );
  return lines(truncateSessionContext(material), end());
}

interface DictionarySession {
  term?: string;
  originalLanguage?: string;
  pronunciation?: string;
  definition?: string;
  etymology?: string;
  faithAnalysis?: string;
  significance?: string;
  verses?: readonly { ref: string; text?: string }[];
}

function entryLines(term: string, entry: DictionarySession): string {
  const verses = (entry.verses ?? []).map(({ ref, text }) => `${ref}: ${removeHtmlTags(text ?? '')}`);
  return lines(
    `${pickLocaleText('검색 용어', 'Term')}: ${entry.term || term}`,
    `${pickLocaleText('원어', 'Original')}: ${entry.originalLanguage ?? ''} (${entry.pronunciation ?? ''})`,
    `${pickLocaleText('정의', 'Definition')}: ${entry.definition ?? ''}`,
    `${pickLocaleText('어원', 'Etymology')}: ${entry.etymology ?? ''}`,
    `${pickLocaleText('신학·구속사 분석', 'Theology')}: ${entry.faithAnalysis ?? ''}`,
    `${pickLocaleText('현대 적용', 'Application today')}: ${entry.significance ?? ''}`,
    verses.length > 0 &&
      lines(
        pickLocaleText(
          '주요 용례와 AI의 해설(성경 본문이 아님):',
          "Main verses with the AI's comments (not the Bible's text):",
        ),
        ...verses,
      ),
    pickLocaleText('위 사전 조회 결과를 1차 근거로 답하십시오.', 'Answer from this dictionary entry first.'),
  );
}

export function buildDictionarySessionContext(term: string, entry?: DictionarySession | null): string {
  const notLookedUp = lines(
    `${pickLocaleText('검색 용어', 'Term')}: ${term || pickLocaleText('(없음)', '(none)')}`,
    pickLocaleText(
      '(아직 사전 조회 결과가 없습니다. 일반 성경 사전 지식으로 답하되, 조회 후에는 결과를 우선하십시오.)',
      '(Nothing has been looked up yet. Answer from general knowledge of the Bible; once there is an entry, it comes first.)',
    ),
  );
  const title = pickLocaleText('[성경 사전 세션 컨텍스트]', '[Context of the Bible dictionary]');
  return lines(truncateSessionContext(lines(title, entry ? entryLines(term, entry) : notLookedUp)), end());
}
