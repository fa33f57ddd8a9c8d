import * as modules from '../../src/modules';
import * as samples from '../../src/modules/testing/moduleFiles';
import * as storage from '../../src/storage';

/** What a test or a measurement may do in a page that has the app's modules, their workers and no screen. */
const page = { ...modules, ...samples, storage };

declare global {
  interface Window {
    modules: typeof page;
  }
}
window.modules = page;
