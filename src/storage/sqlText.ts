/** For names that come from a database file; those of our own tables are written out. */
export const quoteSqlIdentifier = (name: string) => `"${name.replaceAll('"', '""')}"`;
