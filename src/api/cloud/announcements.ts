import { type AppLocale, isPlainObject } from '../../platform';
import { VELLICORD_PRODUCT_ID } from './apiAddress';
import { requestJson } from './requests';

/** A notice of the service, as the list of notices shows it. */
export interface VellicordAnnouncement {
  /** Changes with every version, so that a reader sees what was changed. */
  id: string;
  kind: 'update' | 'maintenance' | 'notice';
  severity: 'warning' | 'urgent' | 'info';
  title: string;
  body: string;
  createdAt: string;
}

const TIMEOUT_MS = 3500;
const MAX_ITEMS = 50;

const isText = (value: unknown, maxLength: number): value is string =>
  typeof value === 'string' && value.trim() !== '' && value.length <= maxLength;

const oneOf = <T extends string>(value: unknown, known: readonly T[], fallback: T): T =>
  known.find((each) => each === value) ?? fallback;

function readAnnouncement(item: unknown, locale: AppLocale): VellicordAnnouncement[] {
  if (!isPlainObject(item) || item.product_id !== VELLICORD_PRODUCT_ID || item.locale !== locale) return [];
  const { id, version, title, body, kind, severity } = item;
  const time = Math.max(...[item.published_at, item.updated_at].map((date) => Date.parse(String(date))));
  if (typeof id !== 'string' || !/^[\da-f-]{36}$/i.test(id)) return [];
  if (!Number.isSafeInteger(version) || Number(version) < 1 || Number.isNaN(time)) return [];
  if (!isText(title, 200) || !isText(body, 10_000)) return [];
  return [
    {
      id: `vl-notice:${id}:${version}`,
      kind: oneOf(kind, ['update', 'maintenance'], 'notice'),
      severity: oneOf(severity, ['warning', 'urgent'], 'info'),
      title,
      body,
      createdAt: new Date(time).toISOString(),
    },
  ];
}

/** The newest notices in this language, or null when they can't be read now. */
export async function readVellicordAnnouncements(locale: AppLocale): Promise<VellicordAnnouncement[] | null> {
  const query = new URLSearchParams({ product_id: VELLICORD_PRODUCT_ID, locale });
  try {
    const answer = await requestJson(`announcements?${query}`, {
      credentials: 'omit',
      signal: AbortSignal.timeout(TIMEOUT_MS),
    });
    if (!isPlainObject(answer) || !Array.isArray(answer.items)) return null;
    return answer.items.slice(0, MAX_ITEMS).flatMap((item) => readAnnouncement(item, locale));
  } catch {
    return null;
  }
}
