import type { Cancelable } from '../../platform';
import { answerRecord, postJson, requestJson, vellicordAuthedJson } from './requests';

/** The Google client that the user named to the service; null when there is none. */
export async function getGoogleDesktopClientId({ signal }: Cancelable = {}): Promise<string | null> {
  const { google_client_id: id } = answerRecord(await requestJson('service', { signal }));
  return typeof id === 'string' && id ? id : null;
}

interface GoogleAuthorization {
  code: string;
  codeVerifier: string;
  redirectUri: string;
}

/** Trades what Google gave the desktop for its tokens. The service adds the secret that no app can keep. */
export async function exchangeGoogleDesktopAuthorization(
  { code, codeVerifier, redirectUri }: GoogleAuthorization,
  { signal }: Cancelable = {},
): Promise<Record<string, unknown>> {
  const fields = { code, code_verifier: codeVerifier, redirect_uri: redirectUri };
  return answerRecord(await vellicordAuthedJson('backup/google/desktop-exchange', postJson(fields, signal)));
}

/** A new access token. A sign-in that the user withdrew is refused with `GOOGLE_DRIVE_REFRESH_REVOKED`. */
export async function refreshGoogleDriveDesktopAccess(
  refreshToken: string,
  { signal }: Cancelable = {},
): Promise<Record<string, unknown>> {
  return answerRecord(
    await vellicordAuthedJson('backup/google/desktop-refresh', postJson({ refresh_token: refreshToken }, signal)),
  );
}
