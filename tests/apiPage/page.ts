import * as api from '../../src/api';

declare global {
  interface Window {
    api: typeof api;
  }
}
window.api = api;
