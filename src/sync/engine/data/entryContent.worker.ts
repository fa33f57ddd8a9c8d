import { serveInWorker } from '../../../platform';
import { readEntryContent } from './entryContent';

serveInWorker(readEntryContent);
