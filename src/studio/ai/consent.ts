/*
 * Accepts a stored agreement if it belongs to the current account and covers the present consent
 * version; otherwise it asks in a dialog and stores a yes.
 */
import { getVellicordAccountKey, SLIDES_CONSENT_VERSION } from '../../api';
import { pptTexts } from '../../i18n';
import { pickTexts, showConfirmDialog } from '../../platform';
import { setPrefs } from '../session/deckSaving';
import { studio } from '../session/studioState';

/** Asked once for each account, before any of a sermon's text leaves the device. */
export async function hasConsent(signal: AbortSignal): Promise<boolean> {
  const accountKey = await getVellicordAccountKey();
  signal.throwIfAborted();
  const given = studio().prefs.aiConsent;
  // Without an account key no stored agreement counts, and the dialog appears again.
  if (accountKey && given?.accountKey === accountKey && given.version >= SLIDES_CONSENT_VERSION) return true;
  const agreed = await showConfirmDialog(pickTexts(pptTexts).ai.consent);
  // Stored before the second abort check, so a yes outlasts a cancelled run.
  if (agreed)
    setPrefs({ aiConsent: { version: SLIDES_CONSENT_VERSION, acceptedAt: new Date().toISOString(), accountKey } });
  signal.throwIfAborted();
  return agreed;
}
