import { CodedError, isPlainObject, pickLocaleText } from '../../platform';
import { vellicordErrorText } from './serverMessages';

const MAX_FIELD_ERRORS = 20;
const MAX_FIELD_ERROR_LENGTH = 120;

/** A refusal of the cloud service, or what kept a request from it. The message is for the user. */
export class VellicordApiError extends CodedError {
  /** The parsed answer that the error was made from. */
  body?: unknown;
  /** How long the service wants to be left alone. */
  retryAfterSeconds?: number;
  /** What an AI had written when its answer broke off. */
  receivedText?: string;

  constructor(
    message: string,
    code: string,
    /** 0 when no answer came. */
    readonly status = 0,
    readonly retryable = false,
    readonly fieldErrors: readonly Readonly<Record<string, string>>[] = [],
  ) {
    super(code, message);
    this.name = 'VellicordApiError';
  }
}

/** An error that this client finds by itself, in the user's language. */
export const clientError = (code: string, korean: string, english: string, status = 0, retryable = false) =>
  new VellicordApiError(pickLocaleText(korean, english), code, status, retryable);

export const getVellicordApiErrorMessage = (error: unknown, fallback: string): string =>
  error instanceof VellicordApiError && error.message.trim() ? error.message : fallback;

const textOr = <T>(value: unknown, fallback: T): string | T => (typeof value === 'string' ? value : fallback);

function readFieldErrors(value: unknown): Record<string, string>[] {
  if (!Array.isArray(value)) return [];
  return value
    .slice(0, MAX_FIELD_ERRORS)
    .filter(isPlainObject)
    .map((entry) =>
      Object.fromEntries(
        Object.entries(entry).flatMap(([name, text]) =>
          typeof text === 'string' ? [[name, text.slice(0, MAX_FIELD_ERROR_LENGTH)]] : [],
        ),
      ),
    );
}

/** The service names what went wrong in one of three places: beside, inside or instead of the detail. */
export function vellicordErrorFromBody(status: number, body: unknown): VellicordApiError {
  const record = isPlainObject(body) ? body : {};
  const detail = record.detail ?? record.message;
  const inner = isPlainObject(detail) ? detail : {};
  const code = textOr(record.code, textOr(detail, textOr(inner.code, `HTTP_${status}`)));
  const message = textOr(detail, textOr(inner.message, textOr(record.message, code)));
  const error = new VellicordApiError(
    vellicordErrorText(code, message),
    code,
    status,
    status === 408 || status === 429 || status >= 500,
    readFieldErrors(record.field_errors),
  );
  error.body = body;
  return error;
}

/** Only whole seconds; the header may also hold a date. */
export function parseRetryAfterSeconds(header: string | null): number | undefined {
  const text = header?.trim() ?? '';
  const seconds = Number(text);
  return /^\d+$/.test(text) && Number.isSafeInteger(seconds) ? seconds : undefined;
}
