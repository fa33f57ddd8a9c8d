import * as storage from '../../src/storage';
import { aiDb } from '../../src/storage/aiDb';
import { openDomainFiles, withBrowserDomainDb } from '../../src/storage/browserDomainSqlite';
import { bookDb } from '../../src/storage/browserSqliteStore';
import { readImage } from '../../src/storage/imageRecords';
import { closeModules, withModule } from '../../src/storage/openModules';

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
