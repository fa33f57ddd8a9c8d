import { serveInWorker } from '../../platform';
import { findVersesLike } from './likeVerse';

serveInWorker(findVersesLike);
