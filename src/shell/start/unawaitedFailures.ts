import { isAbortError, notify, pickLocaleText } from '../../platform';

/** One notice for a burst: a broken store fails in many places at once. */
const QUIET_MS = 30_000;
let toldAt = -Infinity;

/** A failure that nobody awaited would reach the console alone, while the user takes the work for done. */
export function tellUnawaitedFailures(): void {
  window.addEventListener('unhandledrejection', ({ reason }) => {
    if (isAbortError(reason) || performance.now() - toldAt < QUIET_MS) return;
    toldAt = performance.now();
    notify({
      type: 'error',
      title: pickLocaleText('마치지 못한 작업이 있습니다', 'Something did not finish'),
      message: pickLocaleText(
        '방금 하신 일이 화면에 그대로 있는지 확인하고, 아니면 한 번 더 해 주세요.',
        'Check that what you just did is there. If not, please do it once more.',
      ),
    });
  });
}
