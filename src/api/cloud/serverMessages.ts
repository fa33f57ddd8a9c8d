import { OTHER_MODEL } from '../../i18n';
import { pickLocaleText } from '../../platform';

/** What the user reads for a refusal of the service, Korean and English. Codes that are not here keep the service's own words. */
const MESSAGES: Readonly<Record<string, readonly [string, string]>> = {
  AI_ROUTING_NOT_CONFIGURED: [
    '이 기능에 사용할 AI 모델이 서버에 배정되지 않았습니다. 프로그램을 설치해 준 분에게 물어보세요.',
    'No AI model is assigned to this feature on the server. Ask whoever installed the program.',
  ],
  AI_MODEL_NOT_AVAILABLE: [
    '이 기능에 배정된 AI 모델이 비활성 상태입니다. 프로그램을 설치해 준 분에게 물어보세요.',
    'The AI model assigned to this feature is inactive. Ask whoever installed the program.',
  ],
  AI_MODEL_UNAVAILABLE: [
    'AI 서버에 그 이름의 모델이 없습니다. AI 서버의 모델 이름이 맞는지 확인하세요.',
    'The AI server has no model of that name. Check the name of the model.',
  ],
  AI_MODEL_CAPABILITY_UNAVAILABLE: [
    '서버에 배정된 모델이 이 기능을 지원하지 않습니다. 다른 모델을 쓰거나, 프로그램을 설치해 준 분에게 물어보세요.',
    'The model assigned on the server does not support this feature. Use another model, or ask whoever installed the program.',
  ],
  AI_PROVIDER_CREDENTIAL_UNAVAILABLE: [
    'AI 서버의 인증 정보를 사용할 수 없습니다. 프로그램을 설치해 준 분에게 물어보세요.',
    'The credentials for the AI server are unavailable. Ask whoever installed the program.',
  ],
  AI_PROVIDER_AUTH_FAILED: [
    '등록된 API 키를 AI 서버가 거절했습니다. 키가 맞고 아직 쓸 수 있는지 확인하세요.',
    'The AI server refused the registered API key. Check that the key is right and still valid.',
  ],
  AI_PROVIDER_STATUS_401: [
    '등록된 API 키를 AI 서버가 거절했습니다. 키가 맞고 아직 쓸 수 있는지 확인하세요.',
    'The AI server refused the registered API key. Check that the key is right and still valid.',
  ],
  AI_PROVIDER_STATUS_403: [
    '등록된 API 키에 AI 서버를 쓸 권한이 없습니다. 키의 권한을 확인하세요.',
    'The registered API key lacks a permission that the AI server requires. Check what the key may be used for.',
  ],
  AI_PROVIDER_BILLING_REQUIRED: [
    'AI 서버의 설정 확인이 필요합니다. 프로그램을 설치해 준 분에게 물어보세요.',
    'The settings of the AI server need attention. Ask whoever installed the program.',
  ],
  AI_PROVIDER_RATE_LIMITED: [
    'AI 서버의 요청 한도에 도달했습니다. 잠시 후 다시 시도해 주세요.',
    'The request limit of the AI server was reached. Try again shortly.',
  ],
  AI_PROVIDER_CIRCUIT_OPEN: [
    'AI 서버의 오류가 되풀이되어 요청을 잠시 멈췄습니다. 잠시 후 다시 시도해 주세요.',
    'The AI server failed repeatedly, so requests are paused for a while. Try again shortly.',
  ],
  AI_PROVIDER_UNAVAILABLE: [
    'AI 서버를 일시적으로 사용할 수 없습니다. 잠시 뒤에 다시 해 보세요.',
    'The AI server is temporarily unavailable. Try again in a while.',
  ],
  AI_BUDGET_UNCONFIGURED: [
    'AI 사용 예산이 서버에 설정되지 않았습니다. 프로그램을 설치해 준 분에게 물어보세요.',
    'The AI usage budget is not set on the server. Ask whoever installed the program.',
  ],
  AI_GATEWAY_DISABLED: [
    '서버에서 AI Gateway가 꺼져 있습니다. 프로그램을 설치해 준 분에게 물어보세요.',
    'The AI Gateway is turned off on the server. Ask whoever installed the program.',
  ],
  AI_CONTEXT_TOO_LONG: [
    `이 AI 모델이 한 번에 읽을 수 있는 분량을 넘었습니다. 본문을 줄이거나, 더 긴 글을 읽는 모델을 선택해 주세요.${OTHER_MODEL.ko}`,
    `The text is longer than this AI model can read at once. Choose a shorter passage or a model with more room.${OTHER_MODEL.en}`,
  ],
  AI_OUTPUT_INVALID: [
    'AI가 올바른 형식으로 답하지 못했습니다. 다시 시도해 주세요.',
    'The AI could not respond in the correct format. Try again.',
  ],
  AI_CONSENT_REQUIRED: [
    'AI 슬라이드 기능을 쓰려면 먼저 사용 동의가 필요합니다.',
    'Consent is required before you can use AI slides.',
  ],
  AI_IMAGE_PROMPT_REJECTED: [
    '배경 그림 설명이 안전 기준에 맞지 않아 만들지 않았습니다.',
    'The background image description did not meet the safety standards, so no image was created.',
  ],
  AI_SLIDES_DISABLED: [
    '서버에서 AI 슬라이드 기능이 아직 켜지지 않았습니다.',
    'AI slides are not yet enabled on the server.',
  ],
  AI_FEATURE_PAUSED: [
    '운영자가 이 AI 기능을 잠시 멈췄습니다. 나중에 다시 시도해 주세요.',
    'The operator has paused this AI feature for now. Try again later.',
  ],
  AI_REQUEST_ALREADY_PROCESSED: [
    '같은 요청이 이미 처리되었습니다. 다시 시도해 주세요.',
    'The same request was already processed. Try again.',
  ],
  FEATURE_ROUTE_MISMATCH: [
    '서버의 AI 경로 설정이 맞지 않습니다. 프로그램을 설치해 준 분에게 물어보세요.',
    'The AI route settings on the server do not match. Ask whoever installed the program.',
  ],
  REFERRAL_CODE_INVALID: [
    '추천인 코드를 확인해 주세요. 코드가 없으면 비워 두셔도 됩니다.',
    "Check the referral code. You can leave it empty if you don't have one.",
  ],
};

/** Only the service itself knows the AI server that it asks, and how its user can mend what is wrong with it. */
const TOLD_BY_SERVICE = [
  'AI_ROUTING_NOT_CONFIGURED',
  'AI_MODEL_UNAVAILABLE',
  'AI_PROVIDER_AUTH_FAILED',
  'AI_PROVIDER_STATUS_403',
  'AI_PROVIDER_BILLING_REQUIRED',
  'AI_PROVIDER_UNAVAILABLE',
];
const tellsMore = (code: string, words: string) => TOLD_BY_SERVICE.includes(code) && words !== code;

export function vellicordErrorText(code: string, words: string): string {
  const texts = Object.hasOwn(MESSAGES, code) ? MESSAGES[code] : undefined;
  return texts && !tellsMore(code, words) ? pickLocaleText(...texts) : words;
}
