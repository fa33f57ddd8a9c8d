import { join } from 'node:path';
import { readKept } from '../../nodeKit/wholeFile';
import { ownErrorWords } from '../../src/platform/codedError';
import { isPlainObject } from '../../src/platform/values';
import { Refusal, type Routes } from '../calls';

const DESKTOPS = ['windows', 'macos', 'linux'];

const noRelease = () =>
  new Refusal(404, 'RELEASE_NOT_FOUND', '배포된 새 버전이 없습니다.', 'There is no released version.');

/** A file that was written by hand: whoever wrote it finds in the log what is wrong with it. */
function readRelease(text: string) {
  const release: unknown = JSON.parse(text);
  const { version, notes, download_url } = isPlainObject(release) ? release : {};
  if (typeof version !== 'string' || !/^\d+\.\d+\.\d+$/.test(version))
    throw new Error('"version" must be three numbers, such as "1.2.0"');
  if (typeof notes !== 'string' || !notes.trim()) throw new Error('"notes" must say what is new');
  if (download_url !== undefined && typeof download_url !== 'string') throw new Error('"download_url" must be a text');
  return { release_version: version, notes, download_url };
}

/** What the makers of a service would tell the app. Here whoever runs the service writes it into two files. */
export function newsRoutes(dataFolder: string): Routes {
  return {
    async 'GET announcements'({ query }) {
      const kept: unknown = JSON.parse((await readKept(join(dataFolder, 'announcements.json'))) ?? '[]');
      const ofPage = (it: unknown) =>
        isPlainObject(it) && it.product_id === query.get('product_id') && it.locale === query.get('locale');
      return { items: Array.isArray(kept) ? kept.filter(ofPage) : [] };
    },

    async 'GET program-releases/latest'({ query }) {
      if (!DESKTOPS.includes(query.get('platform') ?? '')) throw noRelease();
      const text = await readKept(join(dataFolder, 'release.json'));
      if (text === null) throw noRelease();
      try {
        return readRelease(text);
      } catch (error) {
        throw new Error(`release.json can't be used: ${ownErrorWords(error)}`);
      }
    },
    'GET program-releases/updater': () => undefined,
  };
}
