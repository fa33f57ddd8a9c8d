import type { Cancelable } from '../../../platform';
import { answerRecord, postJson, vellicordAuthedJson } from '../requests';
import { readServiceInfo } from '../serviceInfo';

/** The Google client that the user named to the service; null when there is none. */
export const getGoogleDesktopClientId = async (options?: Cancelable): Promise<string | null> =>
  (await readServiceInfo(options)).googleClientId;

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
