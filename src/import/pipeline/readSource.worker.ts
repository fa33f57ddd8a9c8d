import { serveInWorker } from '../../platform';
import { readSource } from './readSource';

serveInWorker(readSource);
