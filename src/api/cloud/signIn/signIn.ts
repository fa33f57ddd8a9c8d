import { hasErrorCode } from '../../../platform';
import { VELLICORD_PRODUCT_ID } from '../apiAddress';
import { answerRecord, postJson, readSession, requestJson, sendVellicordRequest } from '../requests';
import { clearVellicordSession, sessionGuard, startSession } from '../session';
import { deriveVaultKeys, newVaultSalt } from '../vault/vaultKeys';
import { clientError } from '../vellicordError';
import { readVellicordProfile } from './account';
import { readVellicordDeviceId, renewVellicordDeviceId } from './deviceId';
import { getPostLoginHandler, noteSignIn, type PostLoginInfo } from './postLogin';
import { rememberScheme, signInScheme } from './prelogin';

type DevicePlatform = 'android' | 'ios' | 'web';

/** Signs in; `platform` names the kind of device to register, and without it none is. */
export const loginVellicord = (email: string, password: string, platform?: DevicePlatform): Promise<void> =>
  noteSignIn(signIn(email, password, platform));

async function signIn(typedEmail: string, password: string, platform?: DevicePlatform): Promise<void> {
  const email = typedEmail.trim().toLowerCase();
  if (!email || !password)
    throw clientError('LOGIN_FIELDS_REQUIRED', '이메일과 비밀번호를 입력해 주세요.', 'Enter your email and password.');
  clearVellicordSession();
  const checkSession = sessionGuard();
  const checkSignIn = () =>
    checkSession('로그인 중 서버 또는 세션이 변경되었습니다.', 'The server or session changed during sign-in.');

  const account = await signInScheme(email);
  const credentials =
    account.scheme === 'zk1'
      ? { auth_key: (await deriveVaultKeys(password, account.salt, account.kdf)).authKey }
      : { password };
  checkSignIn();
  const { answer, deviceId } = await login({ email, ...credentials, product_id: VELLICORD_PRODUCT_ID }, platform);
  checkSignIn();
  if ('mfa_required' in answer)
    throw clientError(
      'ADMIN_MFA_REQUIRED',
      '관리자 계정은 관리자 웹에서 MFA 로그인을 진행해 주세요.',
      'Admin accounts must sign in with MFA on the admin web.',
      403,
    );
  startSession(readSession(answer, deviceId));

  const newSalt = account.scheme === 'password' && account.upgrade ? await moveToKey(password) : null;
  const accountSalt = account.scheme === 'zk1' ? account.salt : newSalt;
  const scheme = accountSalt ? 'zk1' : 'password';
  await rememberScheme(email, scheme);
  await afterLogin({ email, scheme, accountSalt, password, upgraded: newSalt !== null }, checkSignIn);
}

/** A device that the user removed from the account comes back as a new one. */
async function login(fields: object, platform?: string) {
  const send = async (deviceId?: string) => {
    const device = deviceId && { device_id: deviceId, platform, product_id: VELLICORD_PRODUCT_ID };
    const answer = await requestJson('auth/login', postJson(device ? { ...fields, device } : fields));
    return { answer: answerRecord(answer), deviceId };
  };
  const deviceId = platform && (await readVellicordDeviceId());
  if (!deviceId) return send();
  return send(deviceId).catch((error) => {
    const renewed = hasErrorCode(error, 'DEVICE_REVOKED') && renewVellicordDeviceId();
    if (!renewed) throw error;
    return send(renewed);
  });
}

/** Lets the account sign in with a key from now on. Gives its salt, or null when the account stays as it was. */
async function moveToKey(password: string): Promise<string | null> {
  try {
    const salt = newVaultSalt();
    const { authKey } = await deriveVaultKeys(password, salt);
    const request = postJson({ password, salt, auth_key: authKey });
    return (await sendVellicordRequest('auth/zk-upgrade', request, true)).status === 204 ? salt : null;
  } catch {
    return null;
  }
}

/** The user is signed in, whatever happens here. */
async function afterLogin(info: Omit<PostLoginInfo, 'userId'>, checkSignIn: () => void): Promise<void> {
  const postLoginHandler = getPostLoginHandler();
  if (!postLoginHandler) return;
  try {
    checkSignIn();
    const { id } = await readVellicordProfile();
    checkSignIn();
    await postLoginHandler({ ...info, userId: id });
  } catch (error) {
    const code = error instanceof Error && 'code' in error ? error.code : 'POST_LOGIN_FAILED';
    console.warn('[vellicord] post-login step skipped', code);
  }
}
