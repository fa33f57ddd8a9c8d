import { serveInWorker } from '../../../platform';
import { joinEntry } from './joinEntry';

serveInWorker(joinEntry);
