import type { ResourceRecord } from '../../storage';
import { classifyResourceLicense } from './resourceLicense';

/** The configuration file of a SWORD module. */
export interface CrosswireConf {
  moduleId?: string;
  description?: string;
  about?: string;
  distributionLicense?: string;
  copyright?: string;
  language?: string;
  category?: string;
  dataPath?: string;
  modDrv?: string;
  sourceType?: string;
  /** Every value by its key in lower case without blanks, and again by section and key. */
  raw: Record<string, string>;
}

const normalizeConfKey = (key: string) => key.replace(/\s+/g, '').toLowerCase();

export function parseCrosswireConf(text: string): CrosswireConf {
  const values = new Map<string, string>();
  let section = '';
  // A backslash at the end of a line continues its value on the next.
  const lines = text.replace(/\\\r?\n/g, ' ').split('\n');
  for (const line of lines.map((each) => each.trim())) {
    if (!line || line.startsWith(';') || line.startsWith('#')) continue;
    const heading = line.match(/^\[(.+)\]$/)?.[1];
    if (heading !== undefined) {
      section = heading.trim();
      continue;
    }
    const equals = line.indexOf('=');
    if (equals < 1) continue;
    const key = line.slice(0, equals);
    const value = line.slice(equals + 1).trim();
    values.set(normalizeConfKey(key), value);
    if (section) values.set(normalizeConfKey(`${section}.${key}`), value);
  }
  const first = (...keys: string[]) => keys.map((key) => values.get(key)).find(Boolean);
  return {
    moduleId: first('module', 'modname', 'moduleid'),
    description: first('description', 'desc'),
    about: first('about'),
    distributionLicense: first('distributionlicense', 'distribution_license'),
    copyright: first('copyright'),
    language: first('lang', 'language'),
    category: first('category', 'cat'),
    dataPath: first('datapath', 'path'),
    modDrv: first('moddrv', 'driver'),
    sourceType: first('sourcetype'),
    raw: Object.fromEntries(values),
  };
}

function guessConfCategory({ category = '', modDrv = '', description = '' }: CrosswireConf): string {
  const words = `${category} ${modDrv} ${description}`.toLowerCase();
  if (/dict|lex/.test(words)) return 'dictionary';
  if (words.includes('comm')) return 'commentary';
  if (words.includes('gen') && words.includes('book')) return 'bible';
  return modDrv.toLowerCase() === 'ztext' ? 'bible' : 'other';
}

/** The registry row of a module that comes with a configuration file. Given fields win over those of the file. */
export function crosswireConfToResource(confText: string, overrides: Partial<ResourceRecord> = {}): ResourceRecord {
  const conf = parseCrosswireConf(confText);
  const code = overrides.code ?? conf.moduleId?.toLowerCase() ?? 'unknown';
  const title = overrides.title ?? conf.description ?? conf.moduleId ?? code;
  const license = conf.distributionLicense || overrides.license_name || null;
  return {
    code,
    title,
    category: overrides.category ?? guessConfCategory(conf),
    language_code: overrides.language_code ?? conf.language ?? null,
    source_provider: overrides.source_provider ?? 'CrossWire',
    source_url: overrides.source_url ?? null,
    license_name: license,
    license_url: overrides.license_url ?? null,
    distribution_license_raw: license,
    ...classifyResourceLicense(license, { code, title }),
    format: overrides.format ?? 'sword',
    local_path: overrides.local_path ?? conf.dataPath ?? null,
    checksum: overrides.checksum ?? null,
    last_checked_at: overrides.last_checked_at ?? Date.now(),
    notes: overrides.notes ?? conf.about ?? conf.copyright ?? null,
  };
}
