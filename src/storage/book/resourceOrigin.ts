/** The fields of a registry row that tell where the module came from. */
export interface ResourceOrigin {
  code: string;
  title?: string | null;
  source_provider?: string | null;
  notes?: string | null;
  module_id?: string | null;
  install_mode?: string | null;
  local_path?: string | null;
}

export const USER_IMPORT_PROVIDER = 'User Import';

const UUID = /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/i;
const RAW_IMPORT_CODE = /^import-[a-z0-9]+$/i;
const CHAPTER_CACHE_KEY = /^commentary(:|_[a-z0-9]+_[a-z0-9]+_\d+$)/i;

/** A module that the user brought in from a file. */
export function isUserImportResource(row: ResourceOrigin): boolean {
  if (row.source_provider === USER_IMPORT_PROVIDER || row.notes?.includes('Imported:')) return true;
  return row.install_mode === 'import_only' && Boolean(row.local_path) && UUID.test(row.module_id?.trim() ?? '');
}

/** A module that the catalogue names and the user could import, but has not. */
export const isCatalogImportPlaceholder = (row: ResourceOrigin) =>
  row.install_mode === 'import_only' && !isUserImportResource(row);

/** Commentary lists take only the user's own from the registry. */
export const isVirtualCommentaryResource = (row: ResourceOrigin) => !isUserImportResource(row);

/** The code given to an import whose file name tells nothing better. */
export const isRawUserImportCode = (code: string) => RAW_IMPORT_CODE.test(code.trim());

/** An import without a name that its user could recognise. */
export function isUntitledUserImportResource({ code, title }: ResourceOrigin): boolean {
  const name = title?.trim() ?? '';
  return isRawUserImportCode(code) && (!name || name === code || isRawUserImportCode(name));
}

/** Recognises one Korean commentary series by its title or code. */
export const isMannaCommentaryLabel = (...labels: (string | null | undefined)[]) =>
  labels.some((label) => {
    const name = label?.replace(/\s+/g, '').toLowerCase() ?? '';
    return /만나주석|mannacommentary/.test(name) || name === 'manna' || name === '만나';
  });

/** A cached chapter of a commentary, kept among the modules without being one. */
export const isCommentaryChapterCacheKey = (code: string) => CHAPTER_CACHE_KEY.test(code.trim());
