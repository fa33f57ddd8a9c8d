import { OTHER_MODEL } from '../otherModel';
import { textTable } from '../textTable';

const SIGN_IN = [
  '로그인이 필요합니다. 맨 위의 「로그인」을 눌러 로그인해 주세요.',
  'Press “Sign in” at the top and sign in first.',
] as const;

/** Why the AI made no slides. Names in capitals are the service's error codes. */
export const slidePlanningTexts = textTable({
  unchanged: ['지금 슬라이드는 그대로입니다.', 'Your slides are unchanged.'],
  disabled: ['AI 슬라이드 기획은 아직 사용할 수 없습니다.', 'AI planning is not available yet.'],
  noConsent: ['AI 사용에 동의하지 않아 슬라이드를 그대로 두었습니다.', 'No AI consent; your slides are unchanged.'],
  empty: ['원고가 비어 있어 AI 기획을 건너뛰었습니다.', 'The manuscript is empty.'],
  unusablePlan: [
    'AI가 만든 구성을 쓸 수 없어 슬라이드를 그대로 두었습니다. 다시 시도해 주세요.',
    'The AI plan could not be used, so your slides are unchanged. Try again.',
  ],
  cancelled: ['취소했습니다.', 'Canceled.'],
  noImages: [
    '배경 그림 기능이 서버에 아직 준비되지 않았습니다. 그림 없이 진행합니다.',
    'Background images are not set up on the server yet.',
  ],
  unsupported: [
    '연결된 서버가 아직 AI 슬라이드 기능을 지원하지 않습니다.',
    'The connected server does not support AI slides yet.',
  ],
  unknown: ['AI에 묻지 못했습니다. 다시 시도해 주세요.', 'The AI could not be asked. Try again.'],
  serverDown: [
    'AI의 답을 끝까지 받지 못했습니다. 잠시 후 다시 시도해 주세요.',
    'No whole answer came from the AI. Try again in a while.',
  ],
  failed: ['AI 요청이 실패했습니다. 다시 시도해 주세요.', 'The AI request failed. Try again.'],
  AI_OUTPUT_INVALID: [
    `AI의 답을 슬라이드로 쓸 수 없습니다. 나중에 다시 시도하거나 다른 AI 모델을 선택해 주세요.${OTHER_MODEL.ko}`,
    `The AI’s answer is of no use for slides. Try again later, or choose another AI model.${OTHER_MODEL.en}`,
  ],
  AI_CONSENT_REQUIRED: [
    'AI 슬라이드 기능을 쓰려면 먼저 사용 동의가 필요합니다.',
    'Consent is required before using AI slides.',
  ],
  AI_IMAGE_PROMPT_REJECTED: [
    '배경 그림 설명이 안전 기준에 맞지 않아 이 슬라이드는 기본 배경을 씁니다.',
    'The background description was rejected for safety; the default background is used.',
  ],
  AI_SLIDES_DISABLED: [
    '서버에서 AI 슬라이드 기능이 아직 켜지지 않았습니다.',
    'AI slides are not enabled on the server yet.',
  ],
  AI_ROUTING_NOT_CONFIGURED: [
    '서버에 이 기능의 AI 모델이 아직 배정되지 않았습니다. 프로그램을 설치해 준 분에게 물어보세요.',
    'No AI model is assigned to this feature on the server yet. Ask whoever installed the program.',
  ],
  AI_FEATURE_PAUSED: [
    '운영자가 이 AI 기능을 잠시 멈췄습니다. 나중에 다시 시도해 주세요.',
    'The operator has paused this AI feature. Try again later.',
  ],
  AI_REQUEST_ALREADY_PROCESSED: [
    '같은 요청이 이미 처리되었습니다. 잠시 후 다시 눌러 주세요.',
    'That request was already processed. Try again in a moment.',
  ],
  FEATURE_ROUTE_MISMATCH: [
    '서버의 AI 경로 설정이 맞지 않습니다. 프로그램을 설치해 준 분에게 물어보세요.',
    'The AI settings of the server do not match. Ask whoever installed the program.',
  ],
  VALIDATION_ERROR: [
    '서버가 원고를 받아들이지 않았습니다. 너무 길 수 있으니 줄인 뒤 다시 시도해 주세요.',
    'The server did not take the manuscript. It may be too long: shorten it and try again.',
  ],
  AI_PROVIDER_RATE_LIMITED: [
    'AI 서버의 요청 한도에 도달했습니다. 잠시 후 다시 시도해 주세요.',
    'The request limit of the AI server was reached. Try again shortly.',
  ],
  NETWORK_UNAVAILABLE: [
    '서버에 연결할 수 없습니다. 네트워크를 확인해 주세요.',
    'Cannot reach the server. Check your connection.',
  ],
  AUTH_REQUIRED: SIGN_IN,
  CLOUD_AI_DISABLED: SIGN_IN,
  SESSION_CHANGED: ['로그인 상태가 바뀌어 작업을 멈췄습니다. 다시 시도해 주세요.', 'The session changed; try again.'],
});
