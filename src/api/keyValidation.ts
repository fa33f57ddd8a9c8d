import { isPlainObject, pickLocaleText } from '../platform';

type ListedModel = Readonly<Record<string, unknown>>;

/** What a backend found out about the key of an AI provider. */
export type KeyValidation =
  | {
      ok: true;
      /** Set when the key is good, but could not be kept. */
      saveError: unknown;
      status: unknown;
      modelCount: unknown;
      sampleModels: unknown[];
      logicModels: ListedModel[];
      visualModels: ListedModel[];
      allModels: unknown[];
      warning?: string;
      /** The provider can't be asked now; this is what it said before. */
      staleValidation: boolean;
    }
  /** After a transient failure the key may still be good. */
  | { ok: false; transient: boolean; error: string };

const textOf = (value: unknown): string => (typeof value === 'string' ? value.trim() : '');
const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

const TIERS: unknown[] = ['strong', 'fast', 'value', 'reasoning'];
const normalizeModelTier = ({ tier, ...model }: Record<string, unknown>): ListedModel =>
  TIERS.includes(tier) ? { ...model, tier } : model;
const modelsOf = (value: unknown) => listOf(value).filter(isPlainObject).map(normalizeModelTier);

/** What a proxy says, often with a page of its own, when the backend behind it is not there. */
const PROXY_WORDS = /<!doctype html|<html|ECONNREFUSED|proxy error/i;

const isServerUnreachableResponse = (status: number, error: string): boolean =>
  [0, 502, 503, 504].includes(status) ||
  error === 'SERVER_UNREACHABLE' ||
  (status >= 500 && (!error || PROXY_WORDS.test(error)));

/** Reads the answer to "is this key good?". @public */
export function readValidateKeyResult(answer: { status: number; data: unknown }): KeyValidation {
  const data = isPlainObject(answer.data) ? answer.data : {};
  const error = textOf(data.error);
  const unreachable = pickLocaleText(
    '서버에 연결할 수 없습니다. 프로그램이 켜져 있는지 확인한 뒤 다시 시도해 주세요.',
    'The server cannot be reached. Check that the program is running, then try again.',
  );
  if (isServerUnreachableResponse(answer.status, error)) return { ok: false, transient: true, error: unreachable };
  if (answer.status >= 500) return { ok: false, transient: true, error };
  if (data.valid === true) {
    const { saveError, status, modelCount } = data;
    return {
      ok: true,
      saveError,
      status,
      modelCount,
      sampleModels: listOf(data.sampleModels),
      logicModels: modelsOf(data.logicModels),
      visualModels: modelsOf(data.visualModels),
      allModels: listOf(data.allModels),
      warning: textOf(data.validationWarning) || undefined,
      staleValidation: data.staleValidation === true,
    };
  }
  if (data.transient === true) return { ok: false, transient: true, error: error || unreachable };
  const refused = pickLocaleText(
    'API 키를 확인하지 못했습니다. 키가 맞는지 확인해 주세요.',
    'The API key was not accepted. Check that it is correct.',
  );
  return { ok: false, transient: false, error: error || refused };
}
