import type { WebDavProbeResult } from './connectionTest';

/** Where a NAS usually offers WebDAV, and where any other server does. */
const USUAL_PORTS = [5006, 443];

const portOf = (text = '') =>
  /^\d{1,5}$/.test(text) && Number(text) >= 1 && Number(text) <= 65535 ? Number(text) : null;

/** The ports that the wizard tries, in order. One that the user named counts alone. */
export function webDavPortCandidates({
  address,
  port,
  userEdited,
}: {
  address: string;
  port: string;
  userEdited: boolean;
}): number[] {
  const [host = ''] = address
    .trim()
    .replace(/^[a-z][a-z\d+.-]*:\/\//i, '')
    .split(/[/?#]/);
  const inAddress = portOf(/^(?:\[[^\]]+\]|[^:[\]]+):(\d+)$/.exec(host)?.[1]);
  const inField = portOf(port.trim());
  if (inAddress) return [inAddress];
  if (inField && userEdited) return [inField];
  return inField && !USUAL_PORTS.includes(inField) ? [inField, ...USUAL_PORTS] : [...USUAL_PORTS];
}

export const shouldTryNextPort = (result: WebDavProbeResult | undefined): boolean =>
  result?.kind === 'failed' &&
  result.stage === 'root' &&
  (result.networkReason === 'timeout' || result.networkReason === 'unknown');
