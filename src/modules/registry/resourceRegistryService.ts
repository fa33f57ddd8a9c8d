import { classifyResourceLicense, crosswireConfToResource, listAllRegistryModules } from '../../scripture';
import {
  type InstallMode,
  isCatalogImportPlaceholder,
  type ResourceFilter,
  type ResourceRecord,
  sqliteCountResources,
  sqliteGetAppMeta,
  sqliteGetResourceByCode,
  sqliteListResources,
  sqliteSetAppMeta,
  sqliteUpsertResource,
} from '../../storage';
import { eBibleMetadataToResource } from './eBibleMetadata';
import { LICENSE_NAMES, writeCatalogRows } from './registrySync';

export const RESOURCE_REGISTRY_SEED_KEY = 'resource_registry_seeded_v1';

type Described =
  | 'language_code'
  | 'source_provider'
  | 'source_url'
  | 'license_name'
  | 'license_url'
  | 'distribution_license_raw'
  | 'format'
  | 'notes';

export interface SeedEntry extends Pick<ResourceRecord, 'code' | 'title' | 'category' | Described> {
  /** Known by name only; it gets no row. */
  import_only?: boolean;
}

const BUILT_IN_TEXTS: readonly SeedEntry[] = [
  {
    code: 'kjv',
    title: 'KJV (King James Version)',
    category: 'bible',
    language_code: 'en',
    source_provider: 'CrossWire',
    license_name: 'Public Domain',
    format: 'sword',
  },
  {
    code: 'sblgnt',
    title: 'SBLGNT (Greek NT)',
    category: 'original',
    language_code: 'grc',
    source_provider: 'SBL / Logos',
    license_name: 'CC BY 4.0',
    license_url: 'https://creativecommons.org/licenses/by/4.0/',
    format: 'json',
    notes: 'Currently bundled in Korvane',
  },
  {
    code: 'wlc',
    title: 'WLC (Hebrew OT)',
    category: 'original',
    language_code: 'he',
    source_provider: 'Open Scriptures',
    license_name: 'Public Domain',
    format: 'json',
    notes: 'morphhb morphology CC BY 4.0 — attribution required for tagged data',
  },
  {
    code: 'krv',
    title: '개역한글',
    category: 'bible',
    language_code: 'ko',
    source_provider: '대한성서공회',
    license_name: 'Public Domain',
    distribution_license_raw: 'Public Domain (저작재산권 소멸)',
    format: 'json',
    notes: '한국어 현대 성경 — 앱 기본 재배포 제외, 사용자 가져오기 전용 정책',
    import_only: true,
  },
];

/** What the registry table holds from the first start on: the built-in texts, and the works that can be installed. */
export const getSourceRegistry = () => ({
  version: 1,
  app_is_commercial: true,
  resources: [
    ...BUILT_IN_TEXTS,
    ...listAllRegistryModules().map(
      ({ code, name, category, language, source, license_kind, format }): SeedEntry => ({
        code,
        title: name,
        category,
        language_code: language,
        source_provider: source,
        license_name: LICENSE_NAMES[license_kind],
        format,
      }),
    ),
  ],
});

export function seedEntryToResource({ import_only, ...entry }: SeedEntry, appIsCommercial = true): ResourceRecord {
  const license = entry.distribution_license_raw || entry.license_name || null;
  const policy = classifyResourceLicense(import_only ? null : license, {
    appIsCommercial,
    code: entry.code,
    title: entry.title,
  });
  return {
    ...entry,
    license_name: entry.license_name ?? license,
    distribution_license_raw: license,
    ...policy,
    install_mode: import_only ? 'import_only' : policy.install_mode,
    last_checked_at: Date.now(),
  };
}

export async function seedResourceRegistryIfNeeded(force = false): Promise<{ seeded: number }> {
  if (!force && (await sqliteGetAppMeta(RESOURCE_REGISTRY_SEED_KEY)) === 'done' && (await sqliteCountResources()))
    return { seeded: 0 };
  const { resources, app_is_commercial } = getSourceRegistry();
  const rows = resources.map((entry) => seedEntryToResource(entry, app_is_commercial));
  const seeded = await writeCatalogRows(rows.filter((row) => !isCatalogImportPlaceholder(row)));
  await sqliteSetAppMeta(RESOURCE_REGISTRY_SEED_KEY, 'done');
  return { seeded };
}

export async function listManagedResources(filter?: ResourceFilter): Promise<ResourceRecord[]> {
  await seedResourceRegistryIfNeeded();
  return sqliteListResources(filter);
}

export async function getManagedResource(code: string): Promise<ResourceRecord | null> {
  await seedResourceRegistryIfNeeded();
  return sqliteGetResourceByCode(code);
}

/** @public */
export const listAttributionRequiredResources = async (): Promise<ResourceRecord[]> =>
  (await listManagedResources()).filter((row) => row.attribution_required && row.install_mode !== 'blocked');

/** @public */
export function groupResourcesByInstallMode(rows: readonly ResourceRecord[]): Record<InstallMode, ResourceRecord[]> {
  const groups: Record<InstallMode, ResourceRecord[]> = {
    bundled: [],
    download_only: [],
    crosswire_only: [],
    download_only_noncommercial: [],
    import_only: [],
    blocked: [],
  };
  for (const row of rows) groups[row.install_mode].push(row);
  return groups;
}

async function register(row: ResourceRecord): Promise<ResourceRecord> {
  await sqliteUpsertResource(row);
  return row;
}

/** @public */
export const registerFromEBibleMetadata = (metadata: unknown, overrides?: Partial<ResourceRecord>) =>
  register(eBibleMetadataToResource(metadata, overrides));
/** @public */
export const registerFromCrosswireConf = (conf: string, overrides?: Partial<ResourceRecord>) =>
  register(crosswireConfToResource(conf, overrides));
