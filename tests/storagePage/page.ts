import { loadScheduleEvents, saveScheduleEvent } from '../../src/planner/schedule/scheduleEvents';
import { broughtBack, completeWorkCopy, startWorkCopy, useLastingNotices } from '../../src/platform';
import { readRawOverrideRecordsStrict, writeRawOverrideRecords } from '../../src/reader/edits/editRecords';
import * as storage from '../../src/storage';
import { aiDb } from '../../src/storage/ai/aiDb';
import { bookDb } from '../../src/storage/book/browserSqliteStore';
import { withBrowserDomainDb } from '../../src/storage/domains/browserDomainSqlite';
import { readImage } from '../../src/storage/images/imageRecords';
import { closeModules, withModule } from '../../src/storage/modules/openModules';

/** What a test may do in a page that has the app's storage and nothing else; with parts that only measurements need. */
const page = {
  ...storage,
  aiDb,
  bookDb,
  broughtBack,
  closeModules,
  completeWorkCopy,
  loadScheduleEvents,
  lastingNotices: () => Object.keys(useLastingNotices.getState()),
  readImage,
  readRawOverrideRecordsStrict,
  saveScheduleEvent,
  withBrowserDomainDb,
  withModule,
  writeRawOverrideRecords,
};

declare global {
  interface Window {
    storage: typeof page;
    isBringingBack?: boolean;
  }
}

// Only where the host serves this page in the place of the app is there a copy.
await startWorkCopy(() => {
  window.isBringingBack = true;
});
await storage.joinWork(() => {});
window.storage = page;
