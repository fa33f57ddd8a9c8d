/*
 * Runs sending and receiving between two devices that share one folder in memory. The reader's
 * records and the confirm dialog are replaced by the state in "device", which the tests change to
 * play another device, other edits or another answer. Sealing, naming and splitting run as they
 * are, so the tests can look at the files in the shared folder as well as at the results.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { BIBLE_EDIT_FILES, BibleEditTooLargeError, buildBibleEditParts } from './bibleEditParts';
import { downloadBibleEdits, uploadBibleEdits } from './bibleEditSync';
import { runBibleEditSync } from './runBibleEditSync';
import { SharedFolder } from './testing';

const KEY = 'a1'.repeat(32);
const OTHER_KEY = 'b2'.repeat(32);
const STUDY = '1'.repeat(16);
const LAPTOP = '2'.repeat(16);

/**
 * Hoisted because vi.mock factories run before the ordinary constants of this module are set.
 */
const device = vi.hoisted(() => ({
  dev: '',
  records: [] as object[],
  merged: [] as unknown[][],
  refusal: { rejectedDevices: 0, futureRejected: 0 },
  agrees: true,
  asked: 0,
}));
vi.mock('../../reader', async (load) => ({
  ...(await load<object>()),
  getBibleEditDevice: async () => ({ dev: device.dev, persistent: true }),
  purgeExpiredTombs: async () => 0,
  exportBibleEditSyncState: async () => device.records,
  // Keeps the lists for the test to look at and counts each entry as applied.
  async mergeRemoteBibleEdits(lists: unknown[][]) {
    device.merged = lists;
    return { applied: lists.flat().length, removed: 0, settings: 0, unchanged: 0, tombsStored: 0, ...device.refusal };
  },
}));
vi.mock('../../platform', async (load) => ({
  ...(await load<object>()),
  async showConfirmDialog() {
    device.asked += 1;
    return device.agrees;
  },
}));

const edit = (verse: number, text: string) => ({
  kind: 'verseText',
  versionCode: 'krv',
  book: '요한복음',
  chapter: 3,
  verse,
  text,
});

let shared: SharedFolder;
let folder: ReturnType<SharedFolder['of']>;
/** From now on the calls come from this device, with its own settings. */
function on(dev: string) {
  // Settings survive repeated calls from one device. As beforeEach sets dev to '', the first call
  // in a test also clears what the test before it left.
  if (dev !== device.dev) localStorage.clear();
  device.dev = dev;
}

beforeEach(() => {
  shared = new SharedFolder();
  folder = shared.of(BIBLE_EDIT_FILES);
  Object.assign(device, { dev: '', merged: [], agrees: true, asked: 0, records: [edit(2, '둘'), edit(1, '하나')] });
  device.refusal = { rejectedDevices: 0, futureRejected: 0 };
});

test('what one device edited reaches the other, and nothing is sent twice', async () => {
  on(STUDY);
  expect(await uploadBibleEdits(folder, KEY)).toMatchObject({ status: 'uploaded', verses: 2, gen: 1, parts: 1 });
  // Another order of the same records must give the same hash.
  device.records.reverse();
  expect(await uploadBibleEdits(folder, KEY)).toMatchObject({ status: 'unchanged' });
  // A device passes over its own files, so nothing is applied.
  expect(await downloadBibleEdits(folder, [KEY])).toMatchObject({ applied: 0 });
  device.records = [edit(1, '고친 하나')];
  expect(await uploadBibleEdits(folder, KEY)).toMatchObject({ gen: 2 });
  // The file of generation 1 is removed once generation 2 is stored.
  expect(shared.files.size).toBe(1);
  expect(await shared.files.values().next().value?.text()).not.toContain('하나');

  on(LAPTOP);
  expect(await downloadBibleEdits(folder, [OTHER_KEY])).toMatchObject({ applied: 0, unreadableDevices: 1 });
  expect(await downloadBibleEdits(folder, [OTHER_KEY, KEY])).toMatchObject({ applied: 1, unreadableDevices: 0 });
  expect(device.merged).toEqual([[edit(1, '고친 하나')]]);
});

test('a generation whose rest is missing is passed over for the one before', async () => {
  on(STUDY);
  await uploadBibleEdits(folder, KEY);
  const [first] = shared.files.entries();
  // Each syllable takes 3 bytes in UTF-8, so an entry has about 1.2 million bytes. Three fit into
  // a part and a fourth doesn't: six entries make two parts.
  device.records = Array.from({ length: 6 }, (_, verse) => edit(verse, '가'.repeat(400_000)));
  expect(await uploadBibleEdits(folder, KEY)).toMatchObject({ gen: 2, parts: 2 });
  // Leaves part 0 of generation 2, which declares two parts. Generation 1 is then put back, and
  // its two records are the ones applied.
  const last = [...shared.files.keys()].at(-1) ?? '';
  shared.files.delete(last);
  if (first) shared.files.set(...first);
  on(LAPTOP);
  expect(await downloadBibleEdits(folder, [KEY])).toMatchObject({ applied: 2, unreadableDevices: 0 });
});

test('a broken-off send never shares its number, and too much is said to be too much', async () => {
  on(STUDY);
  // The generation number is saved before the first create, so the failed try uses up 1 and the
  // next one sends 2.
  const broken = { ...folder, create: async () => ({ status: 'retry' as const }) };
  await expect(uploadBibleEdits(broken, KEY)).rejects.toThrow('일시적으로');
  expect(await uploadBibleEdits(folder, KEY)).toMatchObject({ gen: 2 });
  // With its comma this entry is one byte over the room in a part.
  const entries = ['x'.repeat(3_668_992)];
  expect(() => buildBibleEditParts({ entries, stateHash: '' }, { dev: STUDY, gen: 1, createdAt: '' })).toThrow(
    BibleEditTooLargeError,
  );
});

test('asks before the first receive, and tells which devices were refused and why', async () => {
  on(STUDY);
  await uploadBibleEdits(folder, KEY);
  on(LAPTOP);
  const receive = () => runBibleEditSync({ direction: 'receive', folder, keys: [KEY] });
  device.agrees = false;
  expect(await receive()).toBe('성경 본문 고침: 받기를 건너뛰었습니다.');
  device.agrees = true;
  // Of two refused devices one has a clock that is ahead, which leaves 2 − 1 = 1 for the other
  // count.
  device.refusal = { rejectedDevices: 2, futureRejected: 1 };
  expect(await receive()).toContain('읽지 못한 기기 0 · 받지 않은 기기 1 · 시계가 앞서 있어 받지 않은 기기 1(');
  await receive();
  // Asked once for the refusal and once for the consent; the third receive finds the consent
  // saved.
  expect(device.asked).toBe(2);

  // A canceled run rejects, whereas a key that can't be used ends in a message for the user.
  const stop = AbortSignal.abort();
  await expect(runBibleEditSync({ direction: 'send', folder, keys: [KEY], signal: stop })).rejects.toThrow();
  expect(await runBibleEditSync({ direction: 'send', folder, keys: ['x'] })).toContain('동기화 실패');
});
