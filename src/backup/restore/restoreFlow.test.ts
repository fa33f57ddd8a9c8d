import { expect, test, vi } from 'vitest';
import { fakeCommandHost } from '../../platform/testing';
import type { PlaceOptions } from '../places/connectPlace';
import { createRestoreFlow } from './restoreFlow';

const folders = vi.hoisted(() => ({ chosen: [] as string[], own: [] as string[] }));
vi.mock('../places/connectPlace', () => ({
  connectPlace: async (_place: string, _kind: string, { inOwnFolder = false }: PlaceOptions = {}) => ({
    list: async () => folders[inOwnFolder ? 'own' : 'chosen'].map((name) => ({ id: name, name })),
    get: async () => new File([], 'none'),
  }),
}));

const AUTOMATIC = 'halvenmoor-backup-11111111-1111-4111-8111-111111111111.hvbak';
const OTHER = AUTOMATIC.replaceAll('1', '2');

test.each([
  ['the folder that the user names', [AUTOMATIC], [OTHER], AUTOMATIC, undefined],
  ['the folder that the program had made, where that one is empty', [], [OTHER], OTHER, true],
])('whoever has lost the computer finds the backups in %s', async (_, chosen, own, found, inOwnFolder) => {
  Object.assign(folders, { chosen, own });
  fakeCommandHost({});
  const flow = createRestoreFlow(() => '');
  await flow.choosePlace('nas');
  expect(flow.store.getState()).toMatchObject({ step: 'list', entries: [{ name: found }] });
  expect(Object(flow.store.getState()).inOwnFolder).toBe(inOwnFolder);
  flow.stop();
});
