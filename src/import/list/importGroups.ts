import type { UserImportManageItem } from '../../modules';
import { kindOfCategory } from '../../storage';

export const IMPORT_LIST_GROUPS = ['bible', 'dictionary', 'commentary', 'encyclopedia', 'other'] as const;

export function importListGroup({ category, report }: UserImportManageItem): (typeof IMPORT_LIST_GROUPS)[number] {
  const kinds = [category, report?.menuCategory, report?.detectedCategory];
  if (kinds.some((kind) => kindOfCategory(kind ?? '') === 'encyclopedia')) return 'encyclopedia';
  return IMPORT_LIST_GROUPS.find((group) => group === category) ?? 'other';
}
