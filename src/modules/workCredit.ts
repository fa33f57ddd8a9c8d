import { BIBLE_SOURCE_NOTICES, getRegistryModule } from '../scripture';
import { isUserImportResource, sqliteGetResourceByCode } from '../storage';
import { buildAttributionNotice } from './registry/registrySync';

/** How the makers of a work must be named wherever it is shown; empty for a work that asks for nothing. */
export async function creditOfWork(code: string, locale: string): Promise<string> {
  const row = await sqliteGetResourceByCode(code);
  if (!row?.attribution_required) return '';
  const builtIn = BIBLE_SOURCE_NOTICES.find(({ id }) => id === code);
  const module = isUserImportResource(row) ? null : getRegistryModule(code);
  if (module) return buildAttributionNotice(module, locale === 'ko' ? 'ko' : 'en').replaceAll('\n', ' · ');
  return row.copyright_notice ?? (builtIn ? `${builtIn.title} · ${builtIn.license}` : '');
}
