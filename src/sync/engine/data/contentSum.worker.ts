import { serveInWorker } from '../../../platform';
import { sumOfContent } from './contentSum';

serveInWorker(sumOfContent);
