import { expect, test } from 'vitest';
import { recordsToAdd } from './joinedRecords';

const since = Date.parse('2026-01-10');
const row = (id: string, updated_at: string, name = '주일예배') => ({ id, name, updated_at });

test.each([
  ['only here, and new', row('a', '2026-01-11'), undefined, ['주일예배']],
  ['deleted there', row('a', '2026-01-09'), undefined, []],
  ['changed there alone', row('a', '2026-01-09'), row('a', '2026-01-11', '주일 예배'), []],
  ['changed here alone', row('a', '2026-01-11', '주일 예배'), row('a', '2026-01-09'), ['주일 예배']],
  ['made by the app in both', row('a', '2026-01-12'), row('a', '2026-01-11'), []],
  ['changed in both', row('a', '2026-01-12', '새벽'), row('a', '2026-01-11', '저녁'), ['새벽', '저녁 (다른 브라우저)']],
])('a record that was %s', (_what, own, other, added) => {
  expect(recordsToAdd([own], other ? [other] : [], since).map(({ name }) => name)).toEqual(added);
});
