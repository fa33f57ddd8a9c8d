import { classifyResourceLicense, getModuleRegistry, type RegistryModule } from '../../scripture';
import {
  isUserImportResource,
  type ResourceRecord,
  sqliteGetAppMeta,
  sqliteListResources,
  sqliteSetAppMeta,
  sqliteUpsertResourcesBatch,
} from '../../storage';

const FINGERPRINT_KEY = 'module_registry_sync_fingerprint';

/** The open licences, under the names that their classification knows. */
export const LICENSE_NAMES: Readonly<Record<string, string>> = {
  cc0: 'CC0',
  'cc-by': 'CC BY 4.0',
  'cc-by-sa': 'CC BY-SA 4.0',
  'public-domain': 'Public Domain',
};

const NOTICE_WORDS = {
  ko: {
    license: '라이선스',
    provider: '제공',
    source: '공식 출처',
    trademark:
      'Biblica®는 Biblica, Inc.의 등록상표입니다. 원문 그대로 사용 시 Biblica® 표기와 저작권 문구를 유지하세요. 번역·수정 시 ® 표기를 제거하고 원작 출처를 명시하세요.',
    download:
      '이 역본은 사용자가 공식 Open/CC BY 경로에서 직접 다운로드하여 설치했습니다. 앱 배포물에는 포함되지 않습니다.',
  },
  en: {
    license: 'License',
    provider: 'Provider',
    source: 'Official source',
    trademark:
      'Biblica® is a registered trademark of Biblica, Inc. Keep Biblica® and copyright notices when using unmodified text. Remove ® and credit the original if you modify the text.',
    download:
      'You downloaded this translation from an official Open/CC BY source. It is not bundled in the app installer.',
  },
};

export function buildAttributionNotice(module: RegistryModule, language: 'ko' | 'en' = 'ko'): string {
  if (module.attribution_notice?.trim()) return module.attribution_notice.trim();
  const words = NOTICE_WORDS[language];
  const name = module.native_name ? `${module.name} (${module.native_name})` : module.name;
  const isTrademark = /biblica\b|®/i.test(name);
  return [
    name,
    module.copyright?.trim(),
    `${words.license}: ${module.license}`,
    module.license_url,
    module.publisher && `${words.provider}: ${module.publisher}`,
    module.license_url && module.install_source === 'helloao' && `${words.source}: ${module.license_url}`,
    isTrademark && words.trademark,
    (isTrademark || module.license_kind.startsWith('cc-by')) && !module.bundled && words.download,
  ]
    .filter(Boolean)
    .join('\n');
}

export function resourceRowFromRegistryModule(module: RegistryModule): ResourceRecord {
  const { code, name: title, license, license_url = null } = module;
  const policy = classifyResourceLicense(LICENSE_NAMES[module.license_kind] ?? license, { code, title });
  return {
    code,
    title,
    category: module.category,
    language_code: module.language,
    source_provider: module.source,
    source_url: license_url,
    license_name: license,
    license_url,
    distribution_license_raw: license,
    redistribution_allowed: policy.redistribution_allowed,
    commercial_allowed: policy.commercial_allowed,
    attribution_required: module.attribution_required ?? policy.attribution_required,
    include_by_default: module.bundled,
    install_mode: module.bundled ? 'bundled' : 'download_only',
    format: module.format,
    local_path: module.download_url ?? null,
    checksum: module.checksum_sha256 ?? null,
    last_checked_at: Date.now(),
    notes: module.description ?? null,
    copyright_notice: buildAttributionNotice(module) || null,
  };
}

/** Writes the rows whose code isn't that of an import of the user; gives their number. */
export async function writeCatalogRows(rows: readonly ResourceRecord[]): Promise<number> {
  const own = new Set((await sqliteListResources()).filter(isUserImportResource).map(({ code }) => code));
  const free = rows.filter(({ code }) => !own.has(code));
  if (free.length) await sqliteUpsertResourcesBatch(free);
  return free.length;
}

export const syncRegistryToResources = (): Promise<number> =>
  writeCatalogRows(getModuleRegistry().modules.map(resourceRowFromRegistryModule));

/** Once for each release of the registry. */
export async function syncRegistryToResourcesIfNeeded(): Promise<number> {
  const { version, updated_at, stats } = getModuleRegistry();
  const fingerprint = `${version}:${updated_at}:${stats.total}`;
  if ((await sqliteGetAppMeta(FINGERPRINT_KEY)) === fingerprint) return 0;
  const written = await syncRegistryToResources();
  await sqliteSetAppMeta(FINGERPRINT_KEY, fingerprint);
  return written;
}
