import * as storage from '../../src/storage';
import { aiDb } from '../../src/storage/ai/aiDb';
import { bookDb } from '../../src/storage/book/browserSqliteStore';
import { openDomainFiles, withBrowserDomainDb } from '../../src/storage/domains/browserDomainSqlite';
import { readImage } from '../../src/storage/images/imageRecords';
import { closeModules, withModule } from '../../src/storage/modules/openModules';

/** What a test may do in a page that has the app's storage and nothing else; with parts that only measurements need. */
const page = {
  ...storage,
  aiDb,
  bookDb,
  closeModules,
  openDomainFiles,
  readImage,
  withBrowserDomainDb,
  withModule,
};

declare global {
  interface Window {
    storage: typeof page;
  }
}
window.storage = page;
