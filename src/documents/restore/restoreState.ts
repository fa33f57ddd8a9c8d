import type { LearnedCorrections, ScriptFamily } from '../cleanup';
import type { BookWords } from './words';

const THRESHOLDS = { weak: 0.92, normal: 0.86, strong: 0.75 };
const LEAST_CANDIDATE = 0.55;

export type OcrRestoreStrength = keyof typeof THRESHOLDS;
export const OCR_RESTORE_STRENGTHS = ['weak', 'normal', 'strong'] as const;

/** Text in its place on a page: the page's own units, with y growing upwards. */
export interface PlacedText {
  text: string;
  x: number;
  y: number;
  width: number;
  height: number;
}

export interface OcrLine extends PlacedText {
  items: readonly PlacedText[];
}

export interface OcrRestoreLog {
  original: string;
  modified: string;
  type: string;
  confidence: number;
  applied: boolean;
  reason?: string;
}

export interface OcrGeometry {
  medianLineHeight: number;
  medianLineGap: number;
  medianCharWidth: number;
}

/** What is known beyond the page: from the rest of the book, and from the user. */
export interface BookKnowledge {
  words?: BookWords;
  corrections?: LearnedCorrections;
}

export interface OcrRestoreState extends BookKnowledge {
  lines: readonly OcrLine[];
  text: string;
  logs: OcrRestoreLog[];
  /** What the strength refused. */
  candidateLogs: OcrRestoreLog[];
  strength: OcrRestoreStrength;
  geometry: OcrGeometry;
  languageFamily: ScriptFamily;
}

export interface OcrStage {
  name: string;
  run(state: OcrRestoreState): OcrRestoreState;
}

/** Logs a change as applied or as a candidate, and tells whether to make it. */
export function acceptOcrCorrection(state: OcrRestoreState, log: Omit<OcrRestoreLog, 'applied'>): boolean {
  const applied = log.confidence >= THRESHOLDS[state.strength];
  if (applied) state.logs.push({ ...log, applied });
  else if (log.confidence > LEAST_CANDIDATE) state.candidateLogs.push({ ...log, applied });
  return applied;
}
