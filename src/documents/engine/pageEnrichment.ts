import type { LibraryPageAnalysis } from '../../storage';
import { buildStructuredDocument, type StructuredPage } from '../structure';
import { detectPdfBibleReferences } from './bibleReferences';

const words = (text: string) => text.split(' ');

const PDF_PAGE_TOPIC_KEYWORDS = new Map([
  ['구원', ['구원', '구속', '속량']],
  ['믿음', ['믿음', '신앙']],
  ['은혜', ['은혜']],
  ['성화', ['성화', '거룩']],
  ['칭의', ['칭의', '의롭다']],
  ['교회', ['교회', '성도']],
  ['성령', ['성령']],
  ['기도', ['기도']],
  ['예배', ['예배']],
  ['회개', ['회개']],
  ['언약', ['언약', '계약']],
  ['하나님나라', ['하나님 나라', '하나님나라', '천국']],
]);
const PDF_PAGE_PERSONS = words('예수 그리스도 바울 베드로 모세 다윗 아브라함 요한 야고보 마리아 솔로몬');
const PDF_PAGE_PLACES = words('예루살렘 갈릴리 베들레헴 로마 고린도 에베소 애굽 이집트 가나안 시내산');
const PDF_PAGE_EVENTS = words('출애굽 십자가 부활 오순절 창조 홍수 포로 승천 재림');
const PDF_PAGE_KEYWORD_STOP_WORDS = words('그리고 그러나 그러므로 이것은 그것은 있는 없는 하는 위하여 대한 통하여');
const MOST_KEYWORDS = 40;

/** The words that occur most; of two that occur as often, the longer. */
function extractPageKeywords(body: string): string[] {
  const counts = new Map<string, number>();
  for (const match of body.match(/\p{Script=Hangul}{2,}|[A-Za-z]{3,}/gu) ?? []) {
    const word = match.toLowerCase();
    if (!PDF_PAGE_KEYWORD_STOP_WORDS.includes(word)) counts.set(word, (counts.get(word) ?? 0) + 1);
  }
  return [...counts]
    .sort(([a, countA], [b, countB]) => countB - countA || b.length - a.length)
    .slice(0, MOST_KEYWORDS)
    .map(([word]) => word);
}

export interface PdfPageEnrichment {
  structure: StructuredPage;
  analysis: LibraryPageAnalysis;
}

interface PdfPageText {
  sourcePath: string;
  pageNumber: number;
  body: string;
}

/** By what a page is found beside its words: passage, person, place, event and topic. */
export function analyzePageForSearch(body: string): LibraryPageAnalysis {
  const isNamed = (name: string) => body.includes(name);
  return {
    bibleReferences: detectPdfBibleReferences(body),
    topics: [...PDF_PAGE_TOPIC_KEYWORDS].filter(([, names]) => names.some(isNamed)).map(([topic]) => topic),
    persons: PDF_PAGE_PERSONS.filter(isNamed),
    places: PDF_PAGE_PLACES.filter(isNamed),
    events: PDF_PAGE_EVENTS.filter(isNamed),
    keywords: extractPageKeywords(body),
  };
}

/** A page with its blocks and what the search knows of it. @public */
export async function enrichPdfPageForSearch({
  sourcePath,
  pageNumber,
  body,
}: PdfPageText): Promise<PdfPageEnrichment> {
  const document = await buildStructuredDocument({ sourceType: 'pdf', sourcePath, title: sourcePath, pages: [body] });
  const blocks = document.pages[0]?.blocks ?? [];
  return {
    structure: {
      pageNumber,
      text: body,
      blocks: blocks.map((block) => ({ ...block, sourcePath: `${sourcePath}#page=${pageNumber}` })),
    },
    analysis: analyzePageForSearch(body),
  };
}
