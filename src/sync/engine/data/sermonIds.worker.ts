import { serveInWorker } from '../../../platform';
import { sermonIdsIn } from './sermonIds';

serveInWorker(sermonIdsIn);
