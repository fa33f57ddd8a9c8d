import { removeHtmlTags, safeJsonStringify } from '../../platform';
import { lines, paragraphs } from '../aiText';

// What a screen shows, as the text that travels with every question. It is Korean whatever the interface speaks.

export const SESSION_CONTEXT_MAX_CHARS = 14_000;
const END = '[세션 컨텍스트 끝]';

export const truncateSessionContext = (text: string, limit = SESSION_CONTEXT_MAX_CHARS): string =>
  text.length <= limit ? text : `${text.slice(0, limit)}\n…(세션 컨텍스트 일부 생략)`;

interface StudySession {
  reference?: string;
  compareResults?: readonly { version: string; verses: readonly { num: string | number; text: string }[] }[];
  wordAnalysis?: readonly { word: string; original?: string; pronunciation?: string; meaning?: string }[];
  deepAnalysis?: object | null;
}

export function buildStudySessionContext(session: StudySession = {}): string {
  const { reference, compareResults = [], wordAnalysis = [], deepAnalysis } = session;
  const versions = compareResults.map(({ version, verses }) =>
    lines(`【${version}】`, ...verses.slice(0, 40).map(({ num, text }) => `${num} ${text}`)),
  );
  const words = wordAnalysis.map(
    ({ word, original = '', pronunciation = '', meaning = '' }) =>
      `- ${word}: ${original} (${pronunciation}) — ${meaning}`,
  );
  const titled = (title: string, text: string) => text && lines(title, text);
  const material = paragraphs(
    lines(
      '[신학 연구 세션 컨텍스트]',
      `현재 본문 범위: ${reference || '(미지정)'}`,
      '아래 자료를 우선 근거로 답하고, 없는 내용은 일반 신학 지식으로 보완하되 본문 범위를 벗어나지 마십시오.',
    ),
    titled('[4역본 대조 본문]', paragraphs(...versions)),
    titled('[핵심 원어 분석]', lines(...words)),
    titled('[심층 분석 JSON]', Object.keys(deepAnalysis ?? {}).length ? safeJsonStringify(deepAnalysis) : ''),
  );
  return truncateSessionContext(lines(material, END));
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
  const verses = (entry.verses ?? []).slice(0, 8).map(({ ref, text }) => `${ref}: ${removeHtmlTags(text ?? '')}`);
  return lines(
    `검색 용어: ${entry.term || term}`,
    `원어: ${entry.originalLanguage ?? ''} (${entry.pronunciation ?? ''})`,
    `정의: ${entry.definition ?? ''}`,
    `어원: ${entry.etymology ?? ''}`,
    `신학·구속사 분석: ${entry.faithAnalysis ?? ''}`,
    `현대 적용: ${entry.significance ?? ''}`,
    verses.length > 0 && lines('주요 용례와 AI의 해설(성경 본문이 아님):', ...verses),
    '위 사전 조회 결과를 1차 근거로 답하십시오.',
  );
}

export function buildDictionarySessionContext(term: string, entry?: DictionarySession | null): string {
  const notLookedUp = lines(
    `검색 용어: ${term || '(없음)'}`,
    '(아직 사전 조회 결과가 없습니다. 일반 성경 사전 지식으로 답하되, 조회 후에는 결과를 우선하십시오.)',
  );
  return truncateSessionContext(lines('[성경 사전 세션 컨텍스트]', entry ? entryLines(term, entry) : notLookedUp, END));
}
