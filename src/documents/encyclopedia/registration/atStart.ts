import { sqliteDocumentLibraryListDocs } from '../../../storage';

/** An empty library loads nothing more. */
export async function listLibraryEncyclopedias(): Promise<void> {
  if ((await sqliteDocumentLibraryListDocs({ limit: 1 })).total)
    await (await import('./registry')).syncEncyclopediaPdfsIntoResources();
}
