import { analyzeNaturalSearchIntent, expandNaturalSearchTerms, intentTags } from '../../documents/engine';
import { containsHangul } from '../../platform';

const REQUESTS = '무엇인지 설명 설명해줘 알려줘 찾아줘 해주세요 해줘 내용 관련'.split(' ');
const MOST_TERMS = 8;

/** What a question was taken to ask about, to show it above the answers: no Korean to who asked in English. */
export function understoodTerms(query: string): string[] {
  const intent = analyzeNaturalSearchIntent(query);
  const isKorean = containsHangul(query);
  return [...new Set([...intentTags(intent), ...expandNaturalSearchTerms(intent)])]
    .filter((term) => (isKorean || !containsHangul(term)) && term.split(/\s+/).length <= 2 && !REQUESTS.includes(term))
    .slice(0, MOST_TERMS);
}
