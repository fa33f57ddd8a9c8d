import { accountTexts } from '../../i18n';
import { isPlainObject, pickTexts } from '../../platform';
import { vellicordAuthedJson } from '../cloud/requests';
import { clearVellicordSession } from '../cloud/session';

/** Asks the service to delete the account and signs out. Gives what to tell the user. */
export async function deleteVellicordAccount(): Promise<string> {
  const answer = await vellicordAuthedJson('account/profile', { method: 'DELETE' });
  clearVellicordSession();
  const message = isPlainObject(answer) && typeof answer.message === 'string' ? answer.message.trim() : '';
  return message || pickTexts(accountTexts).account.deleted;
}
