import type { UserImportManageItem } from '../../modules';

export const IMPORT_LIST_GROUPS = ['bible', 'dictionary', 'commentary', 'encyclopedia', 'other'] as const;

export function importListGroup({ category, report }: UserImportManageItem): (typeof IMPORT_LIST_GROUPS)[number] {
  const kinds = [category, report?.menuCategory, report?.detectedCategory];
  if (kinds.includes('encyclopedia') || kinds.includes('topical')) return 'encyclopedia';
  return IMPORT_LIST_GROUPS.find((group) => group === category) ?? 'other';
}
