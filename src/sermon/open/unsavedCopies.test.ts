import { expect, onTestFinished, test, vi } from 'vitest';
import { unsavedCopies, useLastingNotices } from '../../platform';
import { saveEverything } from '../../shell';
import { newInstallation } from '../../storage/testing';
import '../feature';
import { onThisDevice } from '../../platform/testing';
import * as sermons from '../records/sermons';
import { listConflictDrafts } from './conflictDrafts';
import { changeSermon, dropOpenSermon, openSermonOf, setOpenSermon } from './openSermon';
import { readSermon } from './saveQueue';
import { keepUnsavedCopy, recoverUnsavedSermons } from './unsavedCopies';

onThisDevice();

const PICTURE = 'data:image/png;base64,AAAA';

/** The settings store has no room for a picture until the test ends. */
function refusePictures(): void {
  const setItem = Storage.prototype.setItem;
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, value) {
    if (value.includes(PICTURE)) throw new Error('full');
    setItem.call(this, key, value);
  });
  onTestFinished(() => void vi.restoreAllMocks());
}

/** The open sermon and the stored one have each got another outline. */
async function openWithConflict(id: string, fields: Parameters<typeof changeSermon>[1]): Promise<void> {
  const stored = await readSermon('management', id);
  setOpenSermon('management', stored.data, stored);
  await changeSermon(id, fields);
  await sermons.saveSermon({ id, body: [{ point: '다른 대지' }] });
  await expect(openSermonOf('management')?.save()).rejects.toThrow();
}

test('a draft whose pictures have no room in the settings store is a sermon of its own after the next start', async () => {
  await newInstallation();
  refusePictures();
  const closed = { content: `<p>닫힌 창의 말</p><img src="${PICTURE}">` };
  await sermons.saveSermon({ id: 'a', title: '사랑', sermon_date: '2027-01-03' });
  await keepUnsavedCopy({ workspace: 'management', id: 'a', kind: 'changed', revision: 'older', fields: closed });

  await sermons.saveSermon({ id: 'b', title: '빛' });
  const body = [{ point: '나의 대지', illustration_image: PICTURE }];
  await openWithConflict('b', { body });
  expect(listConflictDrafts()).toMatchObject([{ id: 'b', fields: { body: [{ point: '나의 대지' }] } }]);
  dropOpenSermon('management');

  await recoverUnsavedSermons();
  expect(Object.values(useLastingNotices.getState()).map(({ message }) => message)).toEqual(
    expect.arrayContaining(['사랑', '빛'].map((title) => expect.stringContaining(`‘${title}’`))),
  );
  const { data } = await sermons.getSermons();
  const added = data.filter(({ id }) => !['a', 'b'].includes(id)).map(({ id }) => sermons.getSermon(id));
  const recovered = (await Promise.all(added)).map((answer) => answer.data);
  expect(recovered.toSorted((x, y) => x.title.localeCompare(y.title))).toMatchObject([
    { title: '빛', body },
    { title: '사랑', ...closed },
  ]);
  expect(recovered.some(({ sermon_date }) => sermon_date)).toBe(false);
});

test('the exit waits for the pictures of a sermon that was changed elsewhere too, and fails where they have no room', async () => {
  await newInstallation();
  refusePictures();
  await sermons.saveSermon({ id: 'c', title: '길' });
  const body = [{ point: '나의 대지', illustration_image: PICTURE }];
  await openWithConflict('c', { body });
  const { put } = IDBObjectStore.prototype;
  const writes = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (
    this: IDBObjectStore,
    ...given
  ) {
    if (this.name === 'copies') throw new DOMException('full', 'QuotaExceededError');
    return put.apply(this, given);
  });
  await expect(saveEverything()).rejects.toThrow('full');
  writes.mockRestore();
  await saveEverything();
  expect(await unsavedCopies('halvenmoor-unsaved-sermons').all()).toMatchObject([{ kind: 'new', record: { body } }]);
  dropOpenSermon('management');
});
