import { expect, onTestFinished, test, vi } from 'vitest';
import { newInstallation } from '../../storage/testing';
import '../feature';
import * as sermons from '../records/sermons';
import { listConflictDrafts } from './conflictDrafts';
import { changeSermon, dropOpenSermon, openSermonOf, setOpenSermon } from './openSermon';
import { readSermon } from './saveQueue';
import { keepUnsavedCopy, recoverUnsavedSermons } from './unsavedCopies';

vi.mock('../../platform/runtime/serverAddress', async (original) => ({
  ...(await original<object>()),
  isStandaloneMode: () => true,
}));

const PICTURE = 'data:image/png;base64,AAAA';

test('a draft whose pictures have no room in the settings store is a sermon of its own after the next start', async () => {
  await newInstallation();
  const setItem = Storage.prototype.setItem;
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, value) {
    if (value.includes(PICTURE)) throw new Error('full');
    setItem.call(this, key, value);
  });
  onTestFinished(() => void vi.restoreAllMocks());

  const closed = { content: `<p>닫힌 창의 말</p><img src="${PICTURE}">` };
  await sermons.saveSermon({ id: 'a', title: '사랑', sermon_date: '2027-01-03' });
  await keepUnsavedCopy({ workspace: 'management', id: 'a', kind: 'changed', revision: 'older', fields: closed });

  await sermons.saveSermon({ id: 'b', title: '빛' });
  const stored = await readSermon('management', 'b');
  setOpenSermon('management', stored.data, stored);
  const body = [{ point: '나의 대지', illustration_image: PICTURE }];
  await changeSermon('b', { body });
  await sermons.saveSermon({ id: 'b', body: [{ point: '다른 대지' }] });
  await expect(openSermonOf('management')?.save()).rejects.toThrow();
  expect(listConflictDrafts()).toMatchObject([{ id: 'b', fields: { body: [{ point: '나의 대지' }] } }]);
  dropOpenSermon('management');

  await recoverUnsavedSermons();
  const { data } = await sermons.getSermons();
  const added = data.filter(({ id }) => !['a', 'b'].includes(id)).map(({ id }) => sermons.getSermon(id));
  const recovered = (await Promise.all(added)).map((answer) => answer.data);
  expect(recovered.toSorted((x, y) => x.title.localeCompare(y.title))).toMatchObject([
    { title: '빛', body },
    { title: '사랑', ...closed },
  ]);
  expect(recovered.some(({ sermon_date }) => sermon_date)).toBe(false);
});
