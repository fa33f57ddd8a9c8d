import { aiErrorsTexts } from '../../i18n';
import { pickTexts, textOf, trimmedTextOf } from '../../platform';

export const AI_ERROR_KINDS = [
  'cancelled',
  'quota',
  'server_busy',
  'rate_limit',
  'model_not_found',
  'api_key_missing',
  'api_key_invalid',
  'timeout',
  'network',
  'postprocess',
  'json_parse',
  'generic',
] as const;

export type AnalysisErrorKind = (typeof AI_ERROR_KINDS)[number];

export interface AiErrorGuide {
  code: AnalysisErrorKind;
  title: string;
  body: string;
  technicalDetail: string | null;
  contextNote: string | null;
}

const at = (value: unknown, ...path: string[]): unknown =>
  path.reduce((inner, name) => (typeof inner === 'object' && inner ? Reflect.get(inner, name) : undefined), value);

export function aiErrorMessage(failure: unknown): string {
  if (failure == null) return '';
  if (failure instanceof Error) return failure.message;
  return (
    textOf(at(failure, 'response', 'data', 'error')) ||
    textOf(at(failure, 'error')) ||
    textOf(at(failure, 'message')) ||
    String(failure)
  );
}

export function aiErrorStatus(failure: unknown): number | undefined {
  const status =
    typeof failure === 'object'
      ? (at(failure, 'response', 'status') ?? at(failure, 'status'))
      : /\b(?:50[0234]|429|404)\b/.exec(textOf(failure))?.[0];
  return Number(status) || undefined;
}

export function readAiErrorCode(failure: unknown): AnalysisErrorKind | undefined {
  const code = trimmedTextOf(at(failure, 'errorCode') ?? at(failure, 'response', 'data', 'errorCode'));
  return AI_ERROR_KINDS.find((kind) => kind === code);
}

export const isCancelledAiError = (failure: unknown): boolean =>
  aiErrorStatus(failure) === 499 || /취소|cancell?ed|aborted/i.test(aiErrorMessage(failure));

export const isDailyLimitMessage = (message: string): boolean =>
  /무료 등급으로 처리되고 있습니다|하루 사용 한도를 모두 사용했습니다/.test(message);

/** Our own service names what went wrong, in a message that is written for the user. */
function kindOfServiceCode(failure: unknown): AnalysisErrorKind | undefined {
  const code = at(failure, 'code');
  if (typeof code !== 'string' || !/^[A-Z][A-Z\d_]+$/.test(code) || /^(?:ERR_|ECONN|ENOT|ETIME)/.test(code))
    return undefined;
  const kinds: [RegExp, AnalysisErrorKind][] = [
    [/^(?:ABORTED|CANCELL?ED)$/, 'cancelled'],
    [/RATE_LIMIT|HTTP_429/, 'rate_limit'],
    [/QUOTA|BUDGET|BALANCE|POINTS|LIMIT/, 'quota'],
    [/CIRCUIT_OPEN|HTTP_503/, 'server_busy'],
    [/MODEL|ROUTING/, 'model_not_found'],
    [/AUTH_FAILED|_40[13]$/, 'api_key_invalid'],
    [/CREDENTIAL|DISABLED|CONSENT|AUTH|SESSION|LOGIN/, 'api_key_missing'],
    [/TIMEOUT/, 'timeout'],
    [/NETWORK|INTERRUPTED/, 'network'],
    [/OUTPUT_INVALID|JSON|UNREADABLE/, 'json_parse'],
  ];
  return kinds.find(([pattern]) => pattern.test(code))?.[1] ?? 'generic';
}

const PROVIDER = /googlegenerativeai|generativelanguage\.googleapis\.com/i;

/** The first that fits decides. Each has words, and perhaps a status. */
const SIGNS: readonly [AnalysisErrorKind, RegExp, number?][] = [
  ['server_busy', /503|unavailable|high demand|혼잡|overloaded/, 503],
  ['rate_limit', /429|quota_exceeded|resource_exhausted|rate limit|할당량/, 429],
  ['model_not_found', /no longer available|^(?=.*not found)(?=.*(?:gemini|model))/s, 404],
  ['api_key_missing', /^(?=.*api key)(?=.*(?:missing|등록))/s],
  ['api_key_invalid', /api_key_invalid|invalid api key|유효하지 않은 api/],
  ['timeout', /timeout|timed out|deadline/],
  [
    'network',
    new RegExp(`econnrefused|enotfound|network error|failed to fetch|^(?!.*(?:${PROVIDER.source})).*fetch`, 's'),
  ],
  ['model_not_found', /404|not found/],
  ['quota', /quota/],
  ['postprocess', /invalid array length|rangeerror|ostrel dedupe|paragraph formatting|ostrel structure pass/],
  [
    'json_parse',
    /json 객체를 찾을 수 없|parsemodeljson|unexpected token|unexpected end of json|unterminated string|^(?=.*json)(?=.*(?:파싱|parse|해석))/s,
  ],
];

export function classifyAiError(failure: unknown): AnalysisErrorKind {
  const message = aiErrorMessage(failure);
  if (isDailyLimitMessage(message)) return 'quota';
  const named = kindOfServiceCode(failure);
  if (named) return named;
  if (isCancelledAiError(failure)) return 'cancelled';
  const status = aiErrorStatus(failure);
  return (
    SIGNS.find(([, words, ownStatus]) => words.test(message.toLowerCase()) || (status && status === ownStatus))?.[0] ??
    'generic'
  );
}

/** `contextNote`: a generation has failed, whose form still holds what was entered. */
export function describeAiError(
  failure: unknown,
  texts: ReturnType<typeof aiErrorsTexts>,
  { contextNote = false } = {},
): AiErrorGuide {
  const explicit = readAiErrorCode(failure);
  const code = explicit ?? classifyAiError(failure);
  const message = aiErrorMessage(failure).trim();
  const isDailyLimit = isDailyLimitMessage(message);
  const isPlainKorean =
    code === 'generic' && /[가-힣]/.test(message) && message.length < 320 && !message.includes('GoogleGenerativeAI');
  const speaksForItself =
    (explicit && message.length > 20) || (message && kindOfServiceCode(failure)) || isDailyLimit || isPlainKorean;
  const body = speaksForItself ? message : texts.bodies[code];
  return {
    code,
    title: code === 'generic' && !contextNote ? texts.otherTask : texts.titles[code],
    body,
    technicalDetail: PROVIDER.test(message) || message.length > body.length + 40 ? message : null,
    contextNote: contextNote && !isDailyLimit ? texts.sermonContextNote : null,
  };
}

/** Why a part of an answer is missing, beside the part that came. */
export const aiErrorReason = (failure: unknown): string => describeAiError(failure, pickTexts(aiErrorsTexts)).body;
