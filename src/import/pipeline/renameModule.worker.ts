import { serveInWorker } from '../../platform';
import { type ModuleNames, renameModuleDatabase } from './writers';

serveInWorker(({ database, names }: { database: Blob; names: ModuleNames }) => renameModuleDatabase(database, names));
