import { expect, test } from 'vitest';
import { fakeCommandHost } from '../../../platform/testing';
import { readVellicordDeviceId } from './deviceId';

test('a computer that got a copy of the data folder is a device of its own', async () => {
  let mark = 'study';
  fakeCommandHost({ computer_mark: () => mark });
  const study = await readVellicordDeviceId();
  expect(await readVellicordDeviceId()).toBe(study);
  mark = 'laptop';
  const laptop = await readVellicordDeviceId();
  expect([laptop !== study, await readVellicordDeviceId()]).toEqual([true, laptop]);
});
