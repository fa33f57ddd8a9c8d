import { serveInWorker } from '../../../platform';
import { storedFiles } from './storedFiles';

serveInWorker(storedFiles);
