/*
 * Checks the rules by which two sides are joined, mostly as tables with one case a row. A case
 * gives what is here, what is there and what both had before, and expects what is to be added or
 * what remains. `recordsToAdd` is tried on simple records, `joinRecords` on sermons, and
 * `joinedSetting` on stored texts. The last two tests run `replaceSettings` on `localStorage`
 * itself.
 */
import { expect, test } from 'vitest';
import { joinedSetting, joinRecords, recordsToAdd } from './joinedRecords';
import { replaceSettings } from './watchedSettings';

/**
 * The id is the same on every side, so the rows are states of one record.
 */
const row = (name: string, updated_at = '2026-01-11') => ({ id: 'a', name, updated_at });
const old = row('주일예배', '2026-01-09');

// The columns are own, other, before, and the names to add; null means that the side lacks the
// record. The same name with another date adds nothing, so a date alone is no change. The date of
// 1980 still wins, because the other side is equal to what was before.
test.each([
  ['only here, and new', row('새벽'), null, null, ['새벽']],
  ['only here, with an old date, as an import brings it', old, null, null, ['주일예배']],
  ['deleted there', old, null, old, []],
  ['changed there alone', old, row('새벽'), old, []],
  ['changed here alone', row('새벽'), old, old, ['새벽']],
  ['changed here alone, by a clock that was wrong', row('새벽', '1980-01-01'), old, old, ['새벽']],
  ['made by the app in both', row('주일예배', '2026-01-12'), row('주일예배'), null, []],
  ['changed in both', row('새벽', '2026-01-12'), row('저녁'), old, ['새벽', '저녁 (다른 브라우저)']],
])('a record that was %s', (_what, own, other, before, added) => {
  const rows = [own, other, before].map((each) => (each ? [each] : []));
  expect(recordsToAdd(rows[0] ?? [], rows[1] ?? [], rows[2] ?? []).map(({ name }) => name)).toEqual(added);
});

/**
 * The status follows from the day, compared as text: 2026-01-04 is still a draft, 2026-01-05 is
 * completed. So some states differ in more than their content.
 */
const sermon = (content: string, day: string, deleted_at = '') => ({
  id: 'a',
  title: '부활',
  content,
  status: day > '2026-01-04' ? 'completed' : 'draft',
  updated_at: day,
  deleted_at,
});
const first = sermon('<p>첫 문장. 둘째 문장.</p>', '2026-01-01');
/**
 * Holds both sentences of `first` in their order, with more between and after them, so it counts
 * as written on and can replace `first` without loss.
 */
const longer = sermon('<p>첫 문장. 사이. 둘째 문장.</p><p>셋째.</p>', '2026-01-05');
/**
 * Shares no sentence with the other two, so neither text can stand for the other and both have to
 * stay.
 */
const other = sermon('<p>다른 말.</p>', '2026-01-04');
const trashed = sermon(first.content, '2026-01-06', '2026-01-06');
const gone = sermon(longer.content, '2026-01-06', '2026-01-06');
/**
 * Dated before `first`, so a join that trusted the dates would take the later text for the older
 * one.
 */
const slow = (row: typeof first) => ({ ...row, updated_at: '2025-12-31' });
/**
 * Found by content alone: `trashed` reads as `first` and `gone` as `longer`, each with the word
 * for the trash behind it.
 */
const NAMES = new Map([
  [first.content, '첫'],
  [longer.content, '사이'],
  [other.content, '다른'],
]);

// The sides are own, other and before. The same sides can end differently by state: with `first`
// here and before but nothing there, “newer” takes it for deleted and leaves nothing, while
// “unsure” and “restored” keep it.
test.each<[string, 'newer' | 'unsure' | 'restored', (object | null)[], string[]]>([
  ['written only here', 'newer', [first, null, null], ['첫']],
  ['deleted there', 'newer', [first, null, first], []],
  ['deleted here', 'newer', [null, first, first], []],
  ['deleted here, and written on there', 'newer', [null, longer, first], ['사이']],
  ['deleted there, and written on here', 'newer', [longer, null, first], ['사이']],
  ['written on there, and put into the trash here', 'newer', [trashed, longer, first], ['첫 trashed', '사이']],
  ['written on here, from what the other one has changed in its title only', 'newer', [longer, first, null], ['사이']],
  ['changed in both', 'newer', [longer, other, first], ['사이', '다른']],
  ['put into the trash there, where nobody knows what both had', 'unsure', [first, trashed, null], ['첫 trashed']],
  ['put into the trash here, where nobody knows what both had', 'unsure', [trashed, first, null], ['첫 trashed']],
  ['missing in an older state', 'unsure', [first, null, first], ['첫']],
  ['missing in an older state, and in the trash', 'unsure', [trashed, null, trashed], []],
  ['in an older form there', 'unsure', [longer, first, longer], ['사이']],
  ['in an older form there, and in the trash here', 'unsure', [gone, first, gone], ['사이 trashed', '첫']],
  ['changed there, by a release that tells nothing', 'unsure', [first, other, first], ['다른']],
  ['written since the copy that is restored', 'restored', [first, null, first], ['첫']],
  ['written on since the copy', 'restored', [longer, first, longer], ['사이']],
  ['written anew since the copy', 'restored', [other, first, other], ['다른', '첫']],
  ['written on since the copy, by a slow clock', 'restored', [slow(longer), first, slow(longer)], ['사이']],
  ['written anew since the copy, by a slow clock', 'restored', [slow(other), first, slow(other)], ['다른', '첫']],
  ['written on in the copy', 'restored', [first, longer, first], ['사이']],
  ['put into the trash since the copy', 'restored', [trashed, first, trashed], ['첫']],
  ['written on, then put into the trash', 'restored', [gone, first, gone], ['사이 trashed', '첫']],
])('two devices join a sermon that was %s', (_what, state, sides, expected) => {
  // A second record that is equal everywhere, so no side is an empty list when it lacks the
  // sermon.
  const records = [{ id: 'b', title: '또 하나' }];
  const [own = [], others = [], before = []] = sides.map((side) => (side ? [side, ...records] : records));
  const { put, deleted } = joinRecords({ own, others, before, state });
  // What is put replaces a record of the same id in its old place, and a new id goes to the end.
  // So where the other side has the sermon, the first text expected is the one under its own id,
  // and a doubled one follows.
  const joined = new Map([...others, ...put].map((row) => [Object(row).id, row]));
  for (const id of deleted) joined.delete(id);
  joined.delete('b');
  const texts = [...joined.values()].map((row) => {
    const { content = '', deleted_at = '' } = row as Partial<typeof first>;
    return `${NAMES.get(content)}${deleted_at && ' trashed'}`;
  });
  expect(texts).toEqual(expected);
});

// Own and before are the same, so nothing was changed here. The other side lacks record b and has
// another text under a later date; b must come back, and the longer text must stay beside the
// other one under a marked title.
test('who writes on in an older state takes away nothing that was written before it', () => {
  const before = [longer, { id: 'b', title: '또 하나' }];
  const others = [{ ...other, updated_at: '2026-01-06' }];
  const { put, isDoubled } = joinRecords({ own: before, others, before, state: 'unsure' });
  expect([put.map(({ title }) => title), isDoubled]).toEqual([['부활 (다른 기기)', '또 하나'], true]);
});

const drafts = (texts: object) => JSON.stringify(texts);
/**
 * `log(1, 2)` gives two records with nothing but their number, so they can be told apart only by
 * content.
 */
const log = (...tokens: number[]) => JSON.stringify(tokens.map((promptTokens) => ({ promptTokens })));
// The columns are own, other, before and the result, where undefined means that the other side's
// value stays. Drafts are joined key by key, but a list of choices is taken whole: joined by its
// items, KJV would return although it was removed here. Without a state before, a differing value
// here doesn't win.
test.each([
  ['a choice made only here', '크게', '작게', '작게', '크게'],
  ['a choice of several, made only here', '["KRV"]', '["KRV","KJV"]', '["KRV","KJV"]', '["KRV"]'],
  ['a choice made only there', '작게', '크게', '작게', undefined],
  [
    'drafts for different sermons',
    drafts({ a: '여기', b: '' }),
    drafts({ a: '', b: '저기' }),
    drafts({ a: '', b: '' }),
    drafts({ a: '여기', b: '저기' }),
  ],
  ['a log whose records have no ids', log(1, 2, 3), log(1, 2), log(1, 2), log(1, 2, 3)],
  ['what a new browser begins with', '작게', '크게', undefined, undefined],
])('%s', (_what, own, other, before, joined) => expect(joinedSetting(own, other, before)).toBe(joined));

// Both lists name another key only, so the to-dos were never on the other side, and their absence
// there is no deletion.
test('the first to-do stays, though neither the other browser nor the copy had any', () => {
  const todos = '[{"id":"a","title":"심방"}]';
  localStorage.setItem('halvenmoor.mobile.todos', todos);
  replaceSettings([['halvenmoor.test', '1']], 1, [['halvenmoor.test', '1']]);
  expect(localStorage.getItem('halvenmoor.mobile.todos')).toBe(todos);
});

// The second key is expected to change, which shows that the list was applied and the first key
// wasn't kept merely because nothing happened.
test('what the copy has lost of the settings stays as the browser has it', () => {
  localStorage.setItem('halvenmoor.mobile.todos', '[1]');
  localStorage.setItem('halvenmoor.test', 'old');
  replaceSettings([['halvenmoor.test', 'new']], 1, null, false);
  const values = ['halvenmoor.mobile.todos', 'halvenmoor.test'].map((key) => localStorage.getItem(key));
  expect(values).toEqual(['[1]', 'new']);
});
