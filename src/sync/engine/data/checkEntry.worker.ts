import { serveInWorker } from '../../../platform';
import { checkEntryBytes } from './checkEntry';

serveInWorker(checkEntryBytes);
