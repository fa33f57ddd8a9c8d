import { slidePlanningTexts } from '../../../i18n';
import { errorMessage, fieldsOf, isFullDisk } from '../../../platform';
import { finiteIf, textIf } from '../../model/fields';

// biome-ignore format: reads as a list
export type PlanFailureReason =
  | 'disabled' | 'consent' | 'invalid' | 'toolong' | 'cancelled' | 'unsupported' | 'unavailable' | 'rejected' | 'paused' | 'busy' | 'offline' | 'auth' | 'error';

export interface PlanFailure {
  reason: PlanFailureReason;
  code: string;
  /** Korean. */
  message: string;
  messageEn: string;
}

const AI_SLIDES_ERRORS = {
  AI_OUTPUT_INVALID: 'invalid',
  AI_CONSENT_REQUIRED: 'consent',
  AI_IMAGE_PROMPT_REJECTED: 'rejected',
  AI_SLIDES_DISABLED: 'unavailable',
  AI_ROUTING_NOT_CONFIGURED: 'unavailable',
  AI_FEATURE_PAUSED: 'paused',
  AI_REQUEST_ALREADY_PROCESSED: 'busy',
  FEATURE_ROUTE_MISMATCH: 'unavailable',
  VALIDATION_ERROR: 'invalid',
  AI_PROVIDER_RATE_LIMITED: 'busy',
  NETWORK_UNAVAILABLE: 'offline',
  AUTH_REQUIRED: 'auth',
  CLOUD_AI_DISABLED: 'auth',
  SESSION_CHANGED: 'auth',
} as const;

const isKnownCode = (code: string): code is keyof typeof AI_SLIDES_ERRORS => Object.hasOwn(AI_SLIDES_ERRORS, code);

export const planFailure = (
  reason: PlanFailureReason,
  text: keyof ReturnType<typeof slidePlanningTexts>,
  code = '',
): PlanFailure => ({
  reason,
  code,
  message: slidePlanningTexts('ko')[text],
  messageEn: slidePlanningTexts('en')[text],
});

function byCodeOrStatus(code: string, status: number): PlanFailure {
  if (isKnownCode(code)) return planFailure(AI_SLIDES_ERRORS[code], code, code);
  if (status === 404 || status === 405) return planFailure('unsupported', 'unsupported', code);
  if (status === 401) return planFailure('auth', 'AUTH_REQUIRED', code);
  if (status >= 500) return planFailure('unavailable', 'serverDown', code);
  return planFailure('error', status || code ? 'failed' : 'unknown', code);
}

export function describePlanError(
  error: unknown,
  signal?: AbortSignal,
  mode: 'plan' | 'shorten' | 'image' = 'plan',
): PlanFailure {
  const fields = fieldsOf(error);
  const [code, status] = [textIf(fields.code) ?? '', finiteIf(fields.status) ?? 0];
  if (signal?.aborted || fields.name === 'AbortError') return planFailure('cancelled', 'cancelled', code);
  const isNotSetUp = code === 'AI_ROUTING_NOT_CONFIGURED';
  if (isNotSetUp && mode === 'image') return planFailure('unavailable', 'noImages', code);
  const failure = byCodeOrStatus(code, status);
  // Our own service says what to set up, or what the AI server refused; and a picture may find no room on this device.
  const speaksForItself = isNotSetUp || (status === 424 && !isKnownCode(code)) || isFullDisk(error);
  const own = speaksForItself ? textIf(errorMessage(error), /\S/) : undefined;
  // What our service says may end in a command to type, which nothing may follow.
  const told = (message: string, locale: 'ko' | 'en') =>
    (mode === 'plan' ? `${slidePlanningTexts(locale).unchanged} ` : '') + (own ?? message);
  return { ...failure, message: told(failure.message, 'ko'), messageEn: told(failure.messageEn, 'en') };
}
