import { pickLocaleText } from '../../platform';
import { OPENAI_PRICES } from './priceList';

const OPENAI_MODEL_INFO: Readonly<Record<string, readonly [name: string, korean: string, english: string]>> = {
  'gpt-6-astra': ['GPT-6 Astra', '최상위 플래그십 — 심층 추론·장문', 'Top flagship — deep reasoning and long text'],
  'gpt-5.6-sol': ['GPT-5.6 Sol', '전문 플래그십 — 고품질 장문', 'Professional flagship — high-quality long text'],
  'gpt-5.6': ['GPT-5.6', 'Sol 별칭 — Sol과 동일 단가', 'Sol alias — same price as Sol'],
  'gpt-5.6-terra': ['GPT-5.6 Terra', '균형형 — 일상 설교·연구', 'Balanced — everyday sermons and research'],
  'gpt-5.6-luna': ['GPT-5.6 Luna', '고속·저비용 — 초안·요약', 'Fast, low cost — drafts and summaries'],
  'gpt-5.6-cyber': ['GPT-5.6 Cyber', '고난도 전문 작업', 'Advanced specialist tasks'],
  'gpt-5.5': ['GPT-5.5', 'GPT-5.5 플래그십', 'GPT-5.5 flagship'],
  'gpt-5.4-mini': ['GPT-5.4 mini', '경량 5.4', 'Lightweight 5.4'],
  'gpt-5.4': ['GPT-5.4', 'GPT-5.4 플래그십', 'GPT-5.4 flagship'],
  'gpt-5-mini': ['GPT-5 mini', '경량 GPT-5', 'Lightweight GPT-5'],
  'gpt-5-nano': ['GPT-5 nano', '초저비용 GPT-5', 'Ultra-low-cost GPT-5'],
  'gpt-5-chat-latest': ['GPT-5 Chat', 'ChatGPT 스냅샷', 'ChatGPT snapshot'],
  'gpt-5': ['GPT-5', 'GPT-5 플래그십', 'GPT-5 flagship'],
  'gpt-4.1-mini': ['GPT-4.1 mini', '경량 4.1', 'Lightweight 4.1'],
  'gpt-4.1-nano': ['GPT-4.1 nano', '초경량 4.1', 'Ultra-lightweight 4.1'],
  'gpt-4.1': ['GPT-4.1', '긴 문맥 플래그십', 'Long-context flagship'],
  'gpt-4o-mini': ['GPT-4o mini', '고속·저비용', 'Fast, low cost'],
  'gpt-4o': ['GPT-4o', '범용 안정형', 'General-purpose, stable'],
  'gpt-4-turbo': ['GPT-4 Turbo', '이전 세대 고성능', 'Previous-generation high performance'],
  'o4-mini': ['o4-mini', '경량 추론', 'Lightweight reasoning'],
  'o3-mini': ['o3-mini', '경량 추론', 'Lightweight reasoning'],
  o3: ['o3', '심층 추론', 'Deep reasoning'],
  'o1-mini': ['o1-mini', '경량 추론', 'Lightweight reasoning'],
  o1: ['o1', '심층 추론', 'Deep reasoning'],
  'text-embedding-3-small': ['text-embedding-3-small', '임베딩 — 입력만 과금', 'Embedding — billed on input only'],
  'text-embedding-3-large': [
    'text-embedding-3-large',
    '고정밀 임베딩 — 입력만 과금',
    'High-precision embedding — billed on input only',
  ],
  'text-embedding-ada-002': [
    'text-embedding-ada-002',
    '레거시 임베딩 — 입력만 과금',
    'Legacy embedding — billed on input only',
  ],
};

/** The price list that the settings show, in dollars and in won. */
export function openAiPricingView(currentChatEngine: string, currentEmbedEngine: string, krwRate: number) {
  const rows = Object.entries(OPENAI_PRICES).map(([id, price]) => {
    const [displayName, korean, english] = OPENAI_MODEL_INFO[id] ?? [id, '', ''];
    return {
      id,
      displayName,
      category: 'logic',
      billingMode: 'token',
      inputUsdPerMillion: price.inputPer1MUsd,
      outputUsdPerMillion: price.outputPer1MUsd,
      cachedUsdPerMillion: price.cachedInputPer1MUsd,
      unitLabel: pickLocaleText('100만 토큰당 USD', 'USD per 1M tokens'),
      description: pickLocaleText(korean, english),
      feeMultiplier: 1,
      inputKrwPerMillion: price.inputPer1MUsd * krwRate,
      outputKrwPerMillion: price.outputPer1MUsd * krwRate,
    };
  });
  return {
    feeMultiplier: 1,
    feeNote: pickLocaleText(
      'OpenAI 공식 단가(USD). 캐시 입력·272K 초과 장문은 청구와 같은 구간 단가를 적용합니다. 원화는 환전·부가세 참고 추정치입니다.',
      'OpenAI official pricing (USD). Cached input and long context over 272K use the same tier rates as billing. KRW amounts are reference estimates for exchange and VAT.',
    ),
    currentChatEngine,
    currentEmbedEngine,
    chatEngines: rows.filter(({ id }) => !id.includes('embedding')),
    embedEngines: rows.filter(({ id }) => id.includes('embedding')),
  };
}
