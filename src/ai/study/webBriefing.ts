/*
 * Writes research notes for a sermon, either on one web page or from the model's own knowledge.
 * webResearch checks the query and picks the path: analysePage fetches the page, reduces it to
 * plain text and puts that in the prompt, while brief builds its prompt from topic, keywords and
 * comment. Both return a report whose `analysis` and `text` are the same string, together with a
 * list of sources that stays empty for a briefing.
 */
import type { AiTaskOptions } from '../../api';
import { CodedError, collapseSpaces, isEnglishAppLocale, pickLocaleText } from '../../platform';
import { lines } from '../aiText';
import { askForText } from '../asking/asking';
import { startOfText } from '../asking/wholeSentences';

interface WebResearchRequest {
  query: string;
  mode?: string;
  url?: string;
  keywords?: string;
  comment?: string;
}

/** Empty when the page can't be had; most sites refuse a request from another site's page. */
async function fetchPageText(url: string, signal?: AbortSignal): Promise<string> {
  // A malformed address, a network failure and an abort all end as an empty string, so the
  // analysis goes on without the page.
  try {
    // Anything without a scheme would be a page of the app itself.
    const response = await fetch(new URL(url), { signal, credentials: 'omit' });
    if (!response.ok) return '';
    const html = await response.text();
    // Scripts and styles go first, contents included, because removing only their tags would leave
    // code among the prose. Each tag becomes a space, so that `<td>a</td><td>b</td>` doesn't turn
    // into "ab".
    const text = collapseSpaces(html.replace(/<(script|style)\b.*?<\/\1>/gis, ' ').replace(/<[^<>]+>/g, ' '));
    return startOfText(text, 12_000);
  } catch {
    return '';
  }
}

/** A syllable says as much as two Latin letters. */
const leastLength = () => (isEnglishAppLocale() ? 1200 : 600);
/**
 * A function, so that the language is read for each prompt and not once at loading.
 */
const lengthRule = () =>
  pickLocaleText(`${leastLength()}자 이상으로 쓰세요.`, `Write at least ${leastLength()} characters.`);

/** Two sentences may be all that is known. */
const LEAST_ANSWER = 60;

async function analysePage(query: string, url: string, options: AiTaskOptions) {
  const page = await fetchPageText(url, options.signal);
  // Without page text the model is told so, and has to mark what is unconfirmed as an estimate.
  const task = page
    ? pickLocaleText(
        '다음 웹 페이지를 한국어로 설교 연구 관점에서 분석하세요.',
        'Analyze the following web page from a sermon-research perspective. Write the answer in English only.',
      )
    : pickLocaleText(
        '웹 페이지 본문을 가져오지 못했습니다. URL과 요청만으로 설교 연구 참고 요지를 한국어로 작성하세요. 확인되지 않은 내용은 추정임을 밝히세요.',
        'Could not retrieve the web page text. Write sermon-research reference notes in English only, using only the URL and request. State clearly that unconfirmed content is an estimate.',
      );
  const prompt = lines(
    task,
    lengthRule(),
    `URL: ${url}`,
    `${pickLocaleText('요청', 'Request')}: ${query}`,
    page && lines(pickLocaleText('본문:', 'Page text:'), page),
  );
  // The prompt asks for 600 or 1200 characters, but only 60 are passed on here, so the two figures
  // are set independently.
  const { text } = await askForText(prompt, { ...options, characters: LEAST_ANSWER });
  // `provider` tells the two cases apart: 'page_fetch' when the page was read, 'ai' when the notes
  // rest on address and request alone.
  return {
    report: { intent_summary: query, analysis: text, text },
    sources: [{ title: url, url, snippet: startOfText(page, 300), provider: page ? 'page_fetch' : 'ai' }],
  };
}

async function brief(query: string, request: WebResearchRequest, options: AiTaskOptions) {
  const { keywords = '', comment = '' } = request;
  // An empty mode counts as none and becomes 'briefing'; other values go into the prompt's format
  // line as they are.
  const mode = request.mode || 'briefing';
  const prompt = lines(
    pickLocaleText(
      '웹 검색 없이 알고 있는 지식만으로 한국어 연구 브리핑을 작성하세요. 확인되지 않은 사실은 추정임을 밝히세요.',
      'Without a web search, write a sermon-research briefing in English only, using only what you know. State clearly that unconfirmed facts are estimates.',
    ),
    `${pickLocaleText('주제', 'Topic')}: ${query}`,
    keywords && `${pickLocaleText('키워드', 'Keywords')}: ${keywords}`,
    comment && `${pickLocaleText('요청', 'Request')}: ${comment}`,
    `${pickLocaleText('형식', 'Format')}: ${mode}`,
    lengthRule(),
  );
  const { text } = await askForText(prompt, { ...options, characters: LEAST_ANSWER });
  const limitations = pickLocaleText(
    '웹 검색 없이 AI의 지식만 사용했습니다.',
    "Used only the AI's own knowledge, without a web search.",
  );
  return { report: { intent_summary: query, analysis: text, text, limitations }, sources: [] };
}

/** A briefing on one web page, or from what the model knows. Nothing searches the web. */
export async function webResearch(request: WebResearchRequest, options: AiTaskOptions = {}) {
  const query = request.query.trim();
  if (!query)
    throw new CodedError(
      'QUERY_EMPTY',
      pickLocaleText('질문 또는 주제를 입력해 주세요.', 'Please enter a question or topic.'),
    );
  // Holds an address only if the mode is 'page_analysis' and one was given. An address sent with
  // another mode is ignored.
  const url = request.mode === 'page_analysis' && request.url;
  return { data: url ? await analysePage(query, url, options) : await brief(query, request, options) };
}
