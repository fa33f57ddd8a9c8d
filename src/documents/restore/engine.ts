import { collapseSpaces } from '../../platform';
import { detectScriptFamily, type ScriptFamily } from '../cleanup';
import { OcrLineRestoreStage } from './lineRestore';
import type {
  BookKnowledge,
  OcrGeometry,
  OcrLine,
  OcrRestoreLog,
  OcrRestoreState,
  OcrRestoreStrength,
} from './restoreState';
import { clampNumber, computeLocalOcrQualityScore, medianOfPositive } from './scores';
import {
  OcrConfidenceCheckStage,
  OcrMorphologicalAnalysisStage,
  OcrSpacingRestoreStage,
  OcrTextNormalizeStage,
  OcrTypoCorrectionStage,
  OcrWordMergeStage,
} from './stages';

const STAGES = [
  OcrTextNormalizeStage,
  OcrLineRestoreStage,
  OcrWordMergeStage,
  OcrSpacingRestoreStage,
  OcrMorphologicalAnalysisStage,
  OcrTypoCorrectionStage,
  OcrConfidenceCheckStage,
];

export const OcrGeometryAnalyzer = {
  analyze(lines: readonly OcrLine[]): OcrGeometry {
    const heights = lines.map(({ height }) => height);
    const gaps = lines.map(({ y }, index) => Math.abs((lines[index - 1]?.y ?? y) - y));
    const widths = lines.flatMap(({ items }) => items.map(({ text, width }) => width / (text.trim().length || 1)));
    const medianLineHeight = medianOfPositive(heights, 12);
    return {
      medianLineHeight,
      medianLineGap: Math.min(medianOfPositive(gaps, 1.35 * medianLineHeight), 1.45 * medianLineHeight),
      medianCharWidth: medianOfPositive(widths, 7),
    };
  },
};

const VERSES = String.raw`\d{1,3}\s*[:：]\s*\d{1,3}(?:\s*[-~]\s*\d{1,3})?`;
const REFERENCES = [
  new RegExp(String.raw`[가-힣]{1,8}\s*${VERSES}`, 'g'),
  new RegExp(String.raw`\b(?:[1-3]\s*)?[A-Z][a-z]+\.?\s+${VERSES}`, 'g'),
];

export const extractScriptureReferences = (text: string): string[] => [
  ...new Set(REFERENCES.flatMap((pattern) => text.match(pattern) ?? []).map(collapseSpaces)),
];

export interface OcrRestoreResult {
  text: string;
  originalText: string;
  confidence: number;
  qualityScore: number;
  bibleReferences: string[];
  logs: OcrRestoreLog[];
  candidateLogs: OcrRestoreLog[];
  languageFamily: ScriptFamily;
}

function confidenceOf({ logs, candidateLogs }: OcrRestoreState): number {
  if (!logs.length) return 1;
  const mean = logs.reduce((sum, { confidence }) => sum + confidence, 0) / logs.length;
  return clampNumber(mean - 0.015 * candidateLogs.length, 0, 1);
}

/** Makes prose of the pages of one book, and logs what it changes. */
export class LocalOcrAutoRestoreEngine {
  readonly #knowledge: BookKnowledge;

  constructor(knowledge: BookKnowledge = {}) {
    this.#knowledge = knowledge;
  }

  /** The lines come in reading order: sorting them by height would mix the columns. */
  restorePage(lines: readonly OcrLine[], strength: OcrRestoreStrength = 'normal'): OcrRestoreResult {
    const originalText = lines.map(({ text }) => text).join('\n');
    const state = STAGES.reduce<OcrRestoreState>((before, stage) => stage.run(before), {
      ...this.#knowledge,
      lines,
      strength,
      text: originalText,
      logs: [],
      candidateLogs: [],
      geometry: OcrGeometryAnalyzer.analyze(lines),
      languageFamily: detectScriptFamily(originalText),
    });
    const { text, logs, candidateLogs, languageFamily } = state;
    return {
      text,
      originalText,
      confidence: confidenceOf(state),
      qualityScore: computeLocalOcrQualityScore(text),
      bibleReferences: extractScriptureReferences(text),
      logs,
      candidateLogs,
      languageFamily,
    };
  }

  restoreRawText(rawText: string, strength?: OcrRestoreStrength): OcrRestoreResult {
    const lines = rawText
      .split(/\r?\n/)
      .map((text, index) => ({ text, items: [], x: 0, y: 1000 - 14 * index, width: 7 * text.length || 1, height: 12 }));
    return this.restorePage(lines, strength);
  }
}
