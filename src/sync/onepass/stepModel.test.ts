import { expect, test } from 'vitest';
import { buildOnePassView, cellsFromRows, NO_CELLS, type OnePassStepInput } from './stepModel';

/** The first computer, with everything set up. */
const READY: OnePassStepInput = {
  loggedIn: true,
  hasKeyStore: true,
  vault: 'open',
  place: 'nas',
  isConnected: true,
  cells: NO_CELLS,
  needsPaper: true,
  hasPaper: true,
  canSync: true,
  syncPhase: 'idle',
  isBackedUp: true,
};
const ALL_OK = { reach: 'ok', login: 'ok', folder: 'ok', write: 'ok', read: 'ok' } as const;

test.each<[string, Partial<OnePassStepInput>, object]>([
  ['everything is set up', {}, { step: 'done' }],
  ['signed out', { loggedIn: false, place: null }, { step: 'login', action: 'login' }],
  ['no key store', { hasKeyStore: false }, { step: 'place', fix: 'noKeyStore', action: 'recheck' }],
  ['the key is still asked for', { vault: 'unknown' }, { step: 'place', action: undefined }],
  ['a key that the password does not open', { vault: 'locked' }, { step: 'place', action: undefined }],
  ['no place', { vault: 'none', place: null }, { step: 'place', action: undefined }],
  // A key from the account says nothing about the connection of this computer.
  ['an open vault without a connection', { isConnected: false }, { step: 'check', action: undefined }],
  ['a connection without a key', { vault: 'none' }, { step: 'check', action: 'startCheck' }],
  [
    'a folder that refuses files',
    { vault: 'none', cells: { ...ALL_OK, write: 'fail' } },
    { step: 'check', fix: 'write', action: 'retryCheck' },
  ],
  [
    'a Google Drive that refuses files',
    { vault: 'none', place: 'drive', cells: { ...ALL_OK, write: 'fail' } },
    { step: 'check', fix: 'driveWrite', action: 'retryCheck' },
  ],
  ['a second computer', { needsPaper: false, hasPaper: false }, { step: 'done' }],
  ['a key that is nowhere on paper', { hasPaper: false }, { step: 'paper', action: undefined }],
  ['no backup yet', { isBackedUp: false }, { step: 'finish', action: 'finishSetup' }],
  ['sync is off', { syncPhase: 'needs-key' }, { step: 'finish', action: 'finishSetup' }],
  ['sync stands still', { syncPhase: 'error' }, { step: 'finish', fix: 'syncError', action: 'retrySync' }],
  ['a service of its own', { canSync: false, syncPhase: 'off' }, { step: 'done' }],
  ['a version waits', { syncPhase: 'apply-ready' }, { step: 'done' }],
  ['another device edits', { syncPhase: 'read-only' }, { step: 'done' }],
])('%s', (_, change, view) => {
  expect(buildOnePassView({ ...READY, ...change })).toMatchObject(view);
});

test('a place that was connected elsewhere and has no key yet counts as connected', () => {
  const { steps } = buildOnePassView({ ...READY, vault: 'none' });
  expect(steps[2]).toEqual({ key: 'check', state: 'current', summary: 'checkOk' });
});

test('steps behind the current one say nothing yet', () => {
  const { steps } = buildOnePassView({ ...READY, isConnected: false });
  expect(steps.map(({ state }) => state)).toEqual(['done', 'done', 'current', 'todo', 'todo']);
  expect(steps[4]?.summary).toBeUndefined();
});

test('the rows of the NAS test become cells', () => {
  const rows = [1, 2, 3].map((row) => ({ row, state: row === 3 ? 'fail' : 'ok' }) as const);
  expect(cellsFromRows(rows as Parameters<typeof cellsFromRows>[0], false)).toEqual({
    ...NO_CELLS,
    reach: 'ok',
    login: 'fail',
  });
  expect(cellsFromRows([], true)).toMatchObject({ reach: 'pending', write: null });
});
