import { serveInWorker } from '../../platform';
import { checkModule } from './moduleCheck';

serveInWorker(checkModule);
