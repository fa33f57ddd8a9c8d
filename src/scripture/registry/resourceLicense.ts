import type { InstallMode } from '../../storage';

/** What the app may do with a module. */
export interface LicensePolicy {
  include_by_default: boolean;
  redistribution_allowed: boolean;
  commercial_allowed: boolean;
  attribution_required: boolean;
  install_mode: InstallMode;
}

export interface LicenseContext {
  appIsCommercial?: boolean;
  code?: string | null;
  title?: string | null;
}

const OPEN_LICENSE_NAMES = ['Public Domain', 'CC0', 'CC BY', 'CC BY 4.0', 'CC BY-SA', 'CC BY-SA 4.0'];
const NON_COMMERCIAL = 'Copyrighted; Free non-commercial distribution';
const GRANTED_TO_CROSSWIRE = 'Copyrighted; Permission to distribute granted to CrossWire';

const KOREAN_COPYRIGHTED_CODES = new Set([
  ...['krv', 'krv-1985', 'kor-niv', 'kor-rsv', 'kor-nrsv', 'kor-gnb', 'kor-easy', 'kor-cev', 'kor-nkrv', 'kor-kcb'],
  ...['kor-krv', '개역개정', '개역한글', '새번역', '공동번역', '쉬운성경', '현대인의성경'],
]);
const KOREAN_COPYRIGHTED_TITLE =
  /개역\s*개정|개역\s*한글|새\s*번역|공동\s*번역|쉬운\s*성경|현대인의\s*성경|우리말\s*성경|표준\s*새\s*번역/;

/** Korean translations that are accepted only as the user's own import, whatever their file says. */
const isKoreanCopyrightedTranslation = (code: string, title: string) =>
  KOREAN_COPYRIGHTED_CODES.has(code.trim().toLowerCase()) || KOREAN_COPYRIGHTED_TITLE.test(`${code} ${title}`);

const isCcByLicense = (license: string) => license.startsWith('CC BY');

const refused: LicensePolicy = {
  include_by_default: false,
  redistribution_allowed: false,
  commercial_allowed: false,
  attribution_required: false,
  install_mode: 'blocked',
};

export function classifyResourceLicense(
  licenseText: string | null | undefined,
  { appIsCommercial = true, code, title }: LicenseContext = {},
): LicensePolicy {
  const license = licenseText?.trim() ?? '';
  if (isKoreanCopyrightedTranslation(code ?? '', title ?? '')) return { ...refused, install_mode: 'import_only' };
  if (OPEN_LICENSE_NAMES.includes(license)) {
    return {
      include_by_default: true,
      redistribution_allowed: true,
      commercial_allowed: true,
      attribution_required: isCcByLicense(license),
      install_mode: 'bundled',
    };
  }
  if (license === NON_COMMERCIAL) {
    return {
      ...refused,
      redistribution_allowed: !appIsCommercial,
      attribution_required: true,
      install_mode: 'download_only_noncommercial',
    };
  }
  if (license === GRANTED_TO_CROSSWIRE) {
    return { ...refused, attribution_required: true, install_mode: 'crosswire_only' };
  }
  return { ...refused, attribution_required: isCcByLicense(license) };
}
