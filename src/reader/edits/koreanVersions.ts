import { editVersionCode, fetchAllReadVersions, isCoreBibleCode } from '../../scripture';

/** A Korean Bible whose edits can be looked after. */
export interface KoreanVersion {
  code: string;
  title: string;
  /** Published with care: its spacing isn't corrected by rule unless the user insists. */
  isAuthorized: boolean;
}

export async function listKoreanVersions(): Promise<KoreanVersion[]> {
  const versions = new Map<string, KoreanVersion>();
  for (const option of await fetchAllReadVersions()) {
    const code = editVersionCode(option);
    const isKorean = /^kor?(?![a-z])/i.test(option.language?.trim() ?? '') || /[가-힣]/.test(option.title);
    if (!isKorean || !code || code.includes('|') || versions.has(code)) continue;
    const isAuthorized = isCoreBibleCode(code) || option.title.includes('개역');
    versions.set(code, { code, title: option.title, isAuthorized });
  }
  return [...versions.values()];
}
