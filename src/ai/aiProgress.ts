import type { AiProgress } from '../api';
import { containsHangul, isEnglishAppLocale, localizePhrase } from '../platform';
import type { AskOptions } from './aiText';

/** One for the whole window: the last word of any task holds. */
let state: Partial<AiProgress> & { active: boolean } = { active: false };

function inEnglish(label: string): string {
  const phrase = localizePhrase(label).replace(
    /^선택한 엔진으로 이어서 작성 중(?= \(.*\)$)/,
    'Continuing with the Selected Engine',
  );
  if (!containsHangul(phrase)) return phrase;
  return phrase.includes('다음에 이어서') ? 'This research section can be completed later' : 'Writing the next section';
}

export function reportAiProgress({ quietProgress, onProgress }: AskOptions, event: AiProgress): void {
  if (quietProgress) return;
  const { stageLabel } = event;
  const told = stageLabel && isEnglishAppLocale() ? { ...event, stageLabel: inEnglish(stageLabel) } : event;
  state = { active: true, ...told };
  onProgress?.(told);
}

export const readGenerationProgress = async () => ({ ...state });

/** Runs a task that reports progress. It neither starts from what another left behind nor stays active after its end. */
export async function withAiProgress<T>(task: () => Promise<T>): Promise<T> {
  state = { active: false };
  try {
    return await task();
  } finally {
    state = { ...state, active: false };
  }
}
