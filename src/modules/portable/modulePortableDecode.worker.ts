import { serveInWorker } from '../../platform';
import { runCodec } from './portablePayload';

serveInWorker(runCodec);
