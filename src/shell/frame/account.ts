import { hasVellicordSession, useVellicord } from '../../api';
import { storedValue, useI18n } from '../../platform';
import { hasOverlay } from '../features';
import { pickLocalized } from '../navigation/screenRegistry';
import { openOverlay } from '../notices/openOverlays';

/** The name of the button that opens the account window. */
export function useAccountLabel(): string {
  const { locale } = useI18n();
  const isSignedIn = useVellicord(hasVellicordSession);
  return pickLocalized(isSignedIn ? { ko: '내 계정', en: 'My account' } : { ko: '로그인', en: 'Sign in' }, locale);
}

const introduced = storedValue({
  key: 'halvenmoor.cloud-account-intro.v1',
  read: (text) => text !== '',
  write: () => 'seen',
  fallback: false,
});

/** The first start shows once where an account can be had; everything on this device works without one. */
export function introduceAccount(): void {
  if (!hasOverlay('account') || introduced.get()) return;
  introduced.set(true);
  if (!hasVellicordSession()) openOverlay('account');
}
