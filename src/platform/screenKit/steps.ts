import type { AppLocale } from '../language/appLocale';

export type StepState = 'done' | 'current' | 'todo' | 'warn';

/** Exactly one open step is the current one, as long as any is open. */
export function resolveStepStates(
  ids: readonly string[],
  doneIds: readonly string[],
  currentId?: string,
  warnIds: readonly string[] = [],
): StepState[] {
  const open = ids.filter((id) => !doneIds.includes(id) && !warnIds.includes(id));
  const current = open.find((id) => id === currentId) ?? open[0];
  return ids.map((id) => {
    if (doneIds.includes(id)) return 'done';
    if (warnIds.includes(id)) return 'warn';
    return id === current ? 'current' : 'todo';
  });
}

export function stepProgressText(states: readonly StepState[], locale: AppLocale): string {
  const done = states.filter((state) => state === 'done').length;
  return locale === 'en' ? `${done} of ${states.length} done` : `${states.length}단계 중 ${done} 완료`;
}
