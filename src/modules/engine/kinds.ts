import { categoryOfKind } from '../../storage';
import type { ImportFormat } from './formats';

export const IMPORT_MODULE_KINDS = ['bible', 'dictionary', 'commentary', 'encyclopedia'] as const;
export type ImportModuleKind = (typeof IMPORT_MODULE_KINDS)[number];

/** What a look into a file has found, such as "usfm_markers". */
type Hints = readonly string[];

export const isImportModuleKind = (value: unknown): value is ImportModuleKind =>
  IMPORT_MODULE_KINDS.some((kind) => kind === value);

export const bundleKindForImportKind = (kind: string): string =>
  isImportModuleKind(kind) ? categoryOfKind(kind) : 'dictionary';

/** @public */
export const resourceCategoryForImportKind = (kind: string): string =>
  isImportModuleKind(kind) ? categoryOfKind(kind) : 'other';

/** The first that fits decides: endings, then words. */
const FILE_NAME_CATEGORY_RULES: readonly (readonly [RegExp, ImportModuleKind])[] = [
  [/\.(cmt[xi]|cdb)$|\.cmti?\.mybible|\.commentaries\./, 'commentary'],
  [/\.(dct[xi]?|hdb)$|\.dct\.mybible|\.dictionary\./, 'dictionary'],
  [/\.(bbl[xi]?|mybible(\.gz)?|[bs]db|u?sfm|osis(\.xml)?)$/, 'bible'],
  [/dict|lexicon|사전/, 'dictionary'],
  [/comment|주석|강해/, 'commentary'],
  [/encycl|topical|백과|주제/, 'encyclopedia'],
];

export function guessCategoryFromFileName(fileName = ''): ImportModuleKind {
  const name = fileName.trim().toLowerCase();
  return FILE_NAME_CATEGORY_RULES.find(([rule]) => rule.test(name))?.[1] ?? 'bible';
}

const ENTRY_HINTS = ['json_dictionary_entries', 'txt_dictionary_entries'];
const HINTED_KINDS: readonly (readonly [Hints, readonly ImportModuleKind[]])[] = [
  [
    ['json_bible_books', 'usfm_markers', 'osis_xml', 'json_flat_verse_keys', 'txt_bible_verses', 'zefania_xml'],
    ['bible'],
  ],
  [['json_topical_topics'], ['encyclopedia', 'dictionary']],
  [ENTRY_HINTS, ['dictionary', 'commentary', 'encyclopedia']],
  [['esword_commentary'], ['commentary']],
  [['esword_dictionary'], ['dictionary']],
  [['esword_bible'], ['bible']],
];

const hasAny = (hints: Hints, wanted: Hints) => wanted.some((hint) => hints.includes(hint));

export const categoriesFromStructureHints = (hints: Hints): ImportModuleKind[] => [
  ...new Set(HINTED_KINDS.flatMap(([wanted, kinds]) => (hasAny(hints, wanted) ? kinds : []))),
];

/** The kinds to try with a format, the most likely first; only the chosen one when it is locked. */
export function candidateCategoriesForFormat(
  chosen: string,
  format: ImportFormat,
  hints: Hints = [],
  locked = false,
): ImportModuleKind[] {
  if (locked && isImportModuleKind(chosen)) return [chosen];
  const own = isImportModuleKind(chosen) ? chosen : 'bible';
  const hinted = format === 'mysql' || format === 'postgresql' ? [] : categoriesFromStructureHints(hints);
  const contentDecides = format === 'json' || format === 'txt' || format === 'sqlite';
  return [...new Set([...(contentDecides ? [...hinted, own] : [own, ...hinted]), ...IMPORT_MODULE_KINDS])];
}

/** The kind to propose for a file that was looked into. `chosen`: what the user picked. */
export function suggestImportCategory(
  current: ImportModuleKind,
  hints: Hints,
  fileName: string,
  chosen?: string | null,
): ImportModuleKind {
  const eSwordKind = (...order: ImportModuleKind[]) => order.find((kind) => hints.includes(`esword_${kind}`));
  if (isImportModuleKind(chosen)) return eSwordKind('bible', 'commentary', 'dictionary') ?? chosen;
  if (hints.includes('json_topical_topics')) return 'encyclopedia';
  const namesBible = hints.some((hint) => /bible|usfm|osis|^json_flat_verse_keys$/.test(hint));
  if (namesBible && categoriesFromStructureHints(hints).includes('bible')) return 'bible';
  if (hasAny(hints, ENTRY_HINTS))
    return [guessCategoryFromFileName(fileName), current].find((kind) => kind !== 'bible') ?? 'dictionary';
  return eSwordKind('commentary', 'dictionary', 'bible') ?? current;
}
