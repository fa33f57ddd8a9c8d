import * as storage from '../../src/storage';
import { aiDb } from '../../src/storage/aiDb';
import { bookDb } from '../../src/storage/browserSqliteStore';

/** What a test may do in a page that has the app's storage and nothing else. */
const page = { ...storage, aiDb, bookDb };

declare global {
  interface Window {
    storage: typeof page;
  }
}
window.storage = page;
