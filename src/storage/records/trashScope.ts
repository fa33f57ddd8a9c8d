/** Deleted rows lie in the trash until they are deleted for good. */
export type TrashScope = 'active' | 'trash' | 'all';

/** The WHERE condition of a scope. */
export const inScope = (scope: TrashScope): string =>
  scope === 'all' ? '1' : `deleted_at IS ${scope === 'trash' ? 'NOT ' : ''}NULL`;
