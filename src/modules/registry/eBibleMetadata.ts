import { isPlainObject, textOf } from '../../platform';
import { classifyResourceLicense } from '../../scripture';
import type { ResourceRecord } from '../../storage';

/** Each field, with the other names that it goes by. */
const FIELDS = {
  id: ['translation_id', 'code'],
  name: ['title', 'translation'],
  language: ['lang'],
  languageCode: ['language_code', 'iso'],
  license: ['license_name', 'distributionLicense'],
  licenseUrl: ['license_url'],
  copyright: [],
  description: ['about'],
  url: ['source_url', 'homepage'],
  format: [],
  category: [],
};

/** The record with its fields under our names; what it has under one of these already stays as it is. */
export function parseEBibleMetadata(value: unknown): Record<string, unknown> {
  if (!isPlainObject(value)) return {};
  const named = Object.entries(FIELDS).flatMap(([field, names]) => {
    const found = names.map((name) => value[name]).find((each) => each != null);
    return typeof found === 'string' && found.trim() ? [[field, found.trim()]] : [];
  });
  return { ...Object.fromEntries(named), ...value };
}

export function eBibleMetadataToResource(value: unknown, overrides: Partial<ResourceRecord> = {}): ResourceRecord {
  const metadata = parseEBibleMetadata(value);
  const field = (name: keyof typeof FIELDS) => textOf(metadata[name]) || null;
  const code = overrides.code ?? field('id')?.toLowerCase() ?? 'unknown';
  const title = overrides.title ?? field('name') ?? code;
  const license = field('license') ?? (overrides.license_name || null);
  const kind = `${field('category')} ${field('format')}`.toLowerCase();
  return {
    code,
    title,
    category:
      overrides.category ?? (kind.includes('dict') ? 'dictionary' : kind.includes('comm') ? 'commentary' : 'bible'),
    language_code: overrides.language_code ?? field('languageCode') ?? field('language'),
    source_provider: overrides.source_provider ?? 'eBible',
    source_url: overrides.source_url ?? field('url'),
    license_name: license,
    license_url: overrides.license_url ?? field('licenseUrl'),
    distribution_license_raw: license,
    ...classifyResourceLicense(license, { code, title }),
    format: overrides.format ?? field('format') ?? 'usfm',
    local_path: overrides.local_path ?? null,
    checksum: overrides.checksum ?? null,
    last_checked_at: overrides.last_checked_at ?? Date.now(),
    notes: overrides.notes ?? field('copyright') ?? field('description'),
  };
}
