import type { Cancelable } from '../../platform';
import { answerRecord, requestJson } from './requests';

export interface ServiceInfo {
  googleClientId: string | null;
  /** One that several computers use. The host's own service answers this computer alone. */
  isShared: boolean;
}

/** What the service tells before anybody signs in. */
export async function readServiceInfo({ signal }: Cancelable = {}): Promise<ServiceInfo> {
  const { google_client_id: id, shared } = answerRecord(await requestJson('service', { signal }));
  return { googleClientId: typeof id === 'string' && id ? id : null, isShared: shared === true };
}
