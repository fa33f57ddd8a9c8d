import { type Cancelable, CodedError, pickLocaleText } from '../../platform';
import { buildAiMetricsView } from '../aiCosts/aiMetrics';
import { clearAiUsageRecords } from '../aiCosts/usageLog';
import { del, get, onDeviceOr, post } from '../backend/client';
import { type AiFile, answersOf, type ChatHistoryEntry } from '../localAnswers';
import { readStandaloneSettings } from '../settings';

const aiTasks = answersOf('aiTasks');

const CLOUD_PROVIDERS = [
  { id: 'gemini', label: 'Gemini (Google Cloud)', kind: 'cloud' },
  { id: 'openai', label: 'ChatGPT (OpenAI)', kind: 'cloud' },
];

const noEngines = { live: false, hasKey: false, discoveredCount: 0, fetchedAt: null, error: null };

const refuseOwnKey = (provider: string) => async (): Promise<never> => {
  throw new CodedError(
    'PERSONAL_KEYS_UNUSED',
    pickLocaleText(
      `${provider} 개인 키는 더 이상 사용하지 않습니다. 서버 로그인 후 AI 기능을 이용해 주세요.`,
      `Personal ${provider} keys are no longer used. Sign in to the server to use AI features.`,
    ),
  );
};

const success = async () => ({ data: { success: true } });

/** The screens read the reason where a backend would put it. */
async function refuseWebSearch(_query: string): Promise<never> {
  const error = pickLocaleText(
    '웹 검색 API 키가 없습니다. Gemini 연구로 대체됩니다.',
    'No web search API key. Gemini research will be used instead.',
  );
  throw Object.assign(new CodedError('WEB_SEARCH_KEY_MISSING', error), { response: { data: { error } } });
}

const searchKeyUnused = async (_key?: string) => ({
  data: {
    valid: false,
    error: pickLocaleText(
      'Android 단독 모드에서는 웹 검색 키를 사용하지 않습니다.',
      'Web search keys are not used in Android standalone mode.',
    ),
  },
});
const keyBody = (key?: string) => (key ? { apiKey: key.trim() } : {});

interface ChatOptions extends Cancelable {
  fileData?: AiFile | null;
  history?: readonly ChatHistoryEntry[];
}

/** AI engines, their use and costs, and searching the web. */
export const aiOperations = {
  generateAI: (prompt: string, context = '', { fileData, history = [], signal }: ChatOptions = {}) =>
    aiTasks.generateAI(prompt, context, fileData, history, { signal }),
  webResearch: aiTasks.webResearch,

  getAiProviders: onDeviceOr(
    async () => ({ data: { providers: CLOUD_PROVIDERS } }),
    () => get('/ai/providers'),
  ),
  getOpenAiEngineOptions: async () => ({ data: { ...noEngines, logicEngines: [], embedEngines: [] } }),
  getGeminiEngineOptions: async () => ({ data: { ...noEngines, logicEngines: [], visualEngines: [] } }),
  getAiMetrics: onDeviceOr(buildAiMetricsView, () => get('/ai-metrics')),
  clearAiMetrics: onDeviceOr(
    async () => {
      clearAiUsageRecords();
      return success();
    },
    () => del('/ai-metrics'),
  ),

  validateKey: refuseOwnKey('Gemini'),
  validateOpenAiKey: refuseOwnKey('OpenAI'),
  validateStoredKey: async () => ({
    status: 200,
    data: { valid: false, logicModels: [], visualModels: [], allModels: [], modelCount: 0 },
  }),
  validateStoredOpenAiKey: async () => ({
    status: 200,
    data: { valid: false, invalid: false, hasKey: false, transient: false },
  }),

  getWebSearchStatus: onDeviceOr(readStandaloneSettings, () => get('/web-search/status')),
  testWebSearch: onDeviceOr(refuseWebSearch, (query) => post('/web-search/test', { query })),
  validateTavilyKey: onDeviceOr(searchKeyUnused, (key) => post('/web-search/validate-tavily', keyBody(key))),
  validateSerperKey: onDeviceOr(searchKeyUnused, (key) => post('/web-search/validate-serper', keyBody(key))),
  clearTavilyKey: onDeviceOr(success, () => del('/web-search/tavily-key')),
  clearSerperKey: onDeviceOr(success, () => del('/web-search/serper-key')),
};
