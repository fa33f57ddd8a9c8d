/*
 * Registers startup jobs for stored modules under two moments, stores-open and stores-filled. Each
 * job imports its implementation only when it runs, so loading this code brings in nothing but the
 * platform statically.
 */
import { moments } from '../platform';

const cleanup = () => import('./userImportCleanup');

/**
 * An empty list logs nothing, so a line in the console means that something was removed.
 */
const tellRemoved = (what: string, codes: readonly string[]) => {
  if (codes.length) console.info(`[initSqliteStorage] removed ${what}:`, codes.join(', '));
};

moments.add(
  {
    moment: 'stores-open',
    name: 'resource registry seed',
    run: async () => (await import('./registry/resourceRegistryService')).seedResourceRegistryIfNeeded(),
  },
  { moment: 'stores-open', name: 'user module ids', run: async () => (await cleanup()).migrateUserModuleIds() },
  {
    moment: 'stores-open',
    name: 'untitled user import sweep',
    // The sweeps run one after the other; if the first rejects, the second is not started.
    async run() {
      const { sweepEmptyVirtualMannaCommentary, sweepUntitledUserImportModules } = await cleanup();
      tellRemoved('untitled user imports', await sweepUntitledUserImportModules());
      tellRemoved('empty virtual manna commentary', await sweepEmptyVirtualMannaCommentary());
    },
  },
  {
    moment: 'stores-filled',
    name: 'registry sync',
    run: async () => (await import('./registry/registrySync')).syncRegistryToResourcesIfNeeded(),
  },
  {
    moment: 'stores-filled',
    name: 'user import integrity',
    run: async () => (await import('./userImportIntegrityMigration')).runUserImportIntegrityMigration(),
  },
);
