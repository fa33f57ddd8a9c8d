import type { Cancelable } from '../../../platform';
import { getVellicordApiBaseUrl, VELLICORD_PRODUCT_ID } from '../apiAddress';
import { answerRecord, type Page, postJson, readPage, requestJson, vellicordAuthedJson } from '../requests';
import {
  clearVellicordSession,
  getVellicordSessionRevision,
  hasVellicordSession,
  withVellicordAbort,
} from '../session';
import { clientError } from '../vellicordError';
import { isDeviceId } from './deviceId';
import { rememberScheme } from './prelogin';

export interface VellicordRegistration {
  email: string;
  password: string;
  displayName: string;
  locale: 'ko' | 'en';
  referralCode?: string;
}

/** Asks for a new account; the service sends a mail to its address. */
export async function registerVellicord(registration: VellicordRegistration): Promise<unknown> {
  const { email, password, displayName, locale, referralCode = '' } = registration;
  const referral = referralCode.trim().toUpperCase();
  const answer = await requestJson(
    'auth/register',
    postJson({
      email: email.trim(),
      password,
      display_name: displayName.trim(),
      product_id: VELLICORD_PRODUCT_ID,
      locale,
      ...(referral && { referral_code: referral }),
    }),
  );
  // A new account begins with its password, whatever one of this address did before.
  await rememberScheme(email.trim().toLowerCase(), 'password');
  return answer;
}

const invalidLink = (korean: string, english: string) => clientError('INVALID_VERIFICATION_LINK', korean, english);

const MAX_TOKEN_LENGTH = 1024;

/** Other web sites that may send verification links, set when the app is built and separated by blanks. */
const verificationSites = (): string[] => (import.meta.env.VITE_VELLICORD_SITES ?? '').split(' ').filter(Boolean);

/** Confirms an address with the link from the service's mail. */
export async function verifyVellicordEmailLink(link: string): Promise<void> {
  const text = link.trim();
  if (!URL.canParse(text))
    throw invalidLink(
      '이메일에 있는 인증 링크 전체를 붙여넣어 주세요.',
      'Paste the full verification link from the email.',
    );
  const { origin, pathname, searchParams } = new URL(text);
  const isOurs =
    (origin === new URL(getVellicordApiBaseUrl()).origin && pathname === '/account.html') ||
    (verificationSites().includes(origin) && pathname === '/verify.html');
  const token = searchParams.get('token');
  if (!isOurs || !token || token.length > MAX_TOKEN_LENGTH)
    throw invalidLink(
      '이 서버에서 발급한 이메일 인증 링크를 사용해 주세요.',
      'Use an email verification link issued by this server.',
    );
  await requestJson('auth/verify-email', postJson({ token }));
}

/** Signs out here in any case; fails when the service didn't hear of it. */
export async function logoutVellicord(): Promise<void> {
  const revision = getVellicordSessionRevision();
  try {
    if (hasVellicordSession()) await vellicordAuthedJson('auth/logout', { method: 'POST' });
  } finally {
    if (getVellicordSessionRevision() === revision) clearVellicordSession();
  }
}

/** The account as the service knows it. */
export interface VellicordProfile {
  id: string;
  email: string;
  display_name: string;
  created_at: string;
}

export async function readVellicordProfile({ signal }: Cancelable = {}): Promise<VellicordProfile> {
  const profile = answerRecord(await vellicordAuthedJson('account/profile', { signal }));
  const text = (field: keyof VellicordProfile) => String(profile[field] ?? '').trim();
  return { id: text('id'), email: text('email'), display_name: text('display_name'), created_at: text('created_at') };
}

async function profileText(field: keyof VellicordProfile, { signal }: Cancelable = {}): Promise<string> {
  if (!hasVellicordSession()) return '';
  try {
    return (await withVellicordAbort((call) => readVellicordProfile({ signal: call }), signal))[field];
  } catch {
    return '';
  }
}

export const getVellicordAccountEmail = async (): Promise<string | null> => (await profileText('email')) || null;

/** Keeps what is remembered for one account apart from the next one's; empty when nobody is signed in. */
export const getVellicordAccountKey = (options?: Cancelable): Promise<string> => profileText('id', options);

/** A device that signed in to the account. */
export interface RegisteredDevice {
  id: string;
  /** What sign-in and removal know it by. */
  device_id: string;
  label: string;
  platform: string;
  app_version: string;
  /** "active", or anything else once it is removed. */
  status: string;
  last_validated_at: string;
  registered_at: string;
}

export async function listVellicordDevices({ signal }: Cancelable = {}): Promise<Page<RegisteredDevice>> {
  const query = new URLSearchParams({ product_id: VELLICORD_PRODUCT_ID });
  return readPage(await vellicordAuthedJson(`account/devices?${query}`, { signal }));
}

/** Removes another device from the account; it is signed out there. */
export async function revokeVellicordDevice(deviceId: string): Promise<unknown> {
  if (!isDeviceId(deviceId))
    throw clientError(
      'INVALID_DEVICE_ID',
      '기기 식별자가 올바르지 않습니다.',
      'The device identifier is invalid.',
      400,
    );
  return vellicordAuthedJson(`account/devices/${encodeURIComponent(deviceId)}`, { method: 'DELETE' });
}
