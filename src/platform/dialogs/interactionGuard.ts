/** Ignores what the end of a drag would also press: a guard holds the time until which clicks don't count. */
export function armInteractionGuard(guard: { current: number }, spanMs = 500, now = performance.now()): void {
  guard.current = now + spanMs;
}

export const isInteractionGuardActive = (deadline: number, now = performance.now()): boolean => now < deadline;
