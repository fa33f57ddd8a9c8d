import { serveInWorker } from '../../platform';
import { buildRegistryDatabase } from './registryDatabase';

serveInWorker(buildRegistryDatabase);
