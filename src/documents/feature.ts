import { moments, scheduleDeferredStartup } from '../platform';

moments.add({
  moment: 'stores-filled',
  name: 'encyclopedias of the library',
  run: () =>
    scheduleDeferredStartup(async () => {
      const { sqliteDocumentLibraryListDocs } = await import('../storage');
      if (!(await sqliteDocumentLibraryListDocs({ limit: 1 })).total) return;
      await (await import('./encyclopedia/registration')).syncEncyclopediaPdfsIntoResources();
    }),
});
