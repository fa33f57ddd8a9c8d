import { expect, onTestFinished, test, vi } from 'vitest';
import { savingRhythm } from './savingRhythm';

/** Types every 200 ms until `typedUntil`, and gives when it was copied and saved. */
function tasksOf(typedUntil: number, saveAtLatestMs?: number) {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const start = Date.now();
  const done: string[] = [];
  const note = (task: string) => done.push(`${task} ${Date.now() - start}`);
  const rhythm = savingRhythm({
    copy: () => note('copy'),
    save() {
      rhythm.stopSave();
      note('save');
    },
    saveAtLatestMs,
  });
  for (let typed = 0; typed <= typedUntil; typed += 200) {
    rhythm.copySoon();
    rhythm.saveAfter(700);
    vi.advanceTimersByTime(200);
  }
  vi.runAllTimers();
  return done;
}

test.each([
  ['a copy follows the first letter, and a save the last', 0, undefined, ['copy 300', 'save 700']],
  ['typing puts off the save, not the copies', 600, undefined, ['copy 300', 'copy 700', 'save 1300']],
  [
    'typing without end is saved in its midst',
    1000,
    900,
    ['copy 300', 'copy 700', 'save 900', 'copy 1100', 'save 1700'],
  ],
] as const)('%s', (_, typedUntil, saveAtLatestMs, done) => expect(tasksOf(typedUntil, saveAtLatestMs)).toEqual(done));

test('who copies or saves at once stops what was due', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const [copy, save] = [vi.fn(), vi.fn()];
  const rhythm = savingRhythm({ copy, save, saveAtLatestMs: 900 });
  rhythm.copySoon();
  rhythm.saveAfter(700);
  rhythm.stopSave();
  expect(rhythm.isCopyDue()).toBe(true);
  rhythm.stopCopy();
  expect(rhythm.isCopyDue()).toBe(false);
  vi.runAllTimers();
  expect([copy, save].map(({ mock }) => mock.calls)).toEqual([[], []]);
});
