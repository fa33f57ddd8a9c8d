import { join } from 'node:path';
import { isPlainObject } from '../src/platform/values';
import { Refusal, type Routes } from './calls';
import { readKept } from './keptFile';

/** What the makers of a service would tell the app. Here the user is the maker: news stand in a file, and there are no releases. */
export function newsRoutes(dataFolder: string): Routes {
  return {
    async 'GET announcements'({ query }) {
      const kept: unknown = JSON.parse((await readKept(join(dataFolder, 'announcements.json'))) ?? '[]');
      const ofPage = (it: unknown) =>
        isPlainObject(it) && it.product_id === query.get('product_id') && it.locale === query.get('locale');
      return { items: Array.isArray(kept) ? kept.filter(ofPage) : [] };
    },

    'GET program-releases/latest'() {
      throw new Refusal(404, 'RELEASE_NOT_FOUND', '배포된 새 버전이 없습니다.', 'There is no released version.');
    },
    'GET program-releases/updater': () => undefined,
  };
}
