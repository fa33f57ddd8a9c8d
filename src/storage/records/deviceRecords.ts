import { pickLocaleText } from '../../platform';

/** What the device's own stores answer, in the shape of an HTTP answer. */
export interface ApiResult<T> {
  data: T;
}

export const mobileStoreResult = async <T>(data: T): Promise<ApiResult<T>> => ({ data });

export const notSavedError = () =>
  new Error(
    pickLocaleText(
      '이 기기에 저장할 수 없습니다. 저장 공간을 확인한 뒤 다시 시도해 주세요.',
      'Could not save on this device. Check its free space and try again.',
    ),
  );

/** A new record's id. Pages on plain HTTP have no UUIDs. */
export function newLocalRecordId(prefix: string): string {
  if (typeof crypto.randomUUID === 'function') return crypto.randomUUID();
  const random = crypto.getRandomValues(new Uint32Array(2));
  return `${prefix}-${Date.now()}-${Array.from(random, (part) => part.toString(16)).join('')}`;
}

/** A record with the given fields laid over it. Fields that are undefined are not given, as in the JSON of a request. */
export const withFields = <T extends object>(record: T | undefined, fields: object): Partial<T> => ({
  ...record,
  ...Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)),
});

/** Sorts by a text such as an ISO time; a missing one counts as the oldest. */
export const newestFirst =
  <Field extends string>(field: Field) =>
  (a: { [F in Field]?: string | null }, b: { [F in Field]?: string | null }) =>
    compareTexts(b[field] ?? '', a[field] ?? '');

export const compareTexts = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0);
