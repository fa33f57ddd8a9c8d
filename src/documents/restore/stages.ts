import {
  attachLoneParticles,
  collapseSpacedLetters,
  isUnspacedScript,
  mendLetters,
  mendSpacing,
  type ScriptFamily,
  stripInvisibleCharacters,
} from '../cleanup';
import type { OcrRestoreState, OcrStage } from './restoreState';

type Change = readonly [type: string, reason: string, confidence: number];

function logChange(state: OcrRestoreState, original: string, modified: string, [type, reason, confidence]: Change) {
  if (modified !== original) state.logs.push({ original, modified, type, reason, confidence, applied: true });
  return modified;
}

const withText = (state: OcrRestoreState, text: string, change: Change): OcrRestoreState => ({
  ...state,
  text: logChange(state, state.text, text, change),
});

const normalizeLine = (text: string): string =>
  stripInvisibleCharacters(
    text
      .replaceAll('ﬁ', 'fi')
      .replaceAll('ﬂ', 'fl')
      .replace(/[ \t\u3000]+/g, ' '),
  ).trim();

export const OcrTextNormalizeStage: OcrStage = {
  name: 'Text Normalize',
  run(state) {
    const change: Change = ['text_normalize', 'unicode_and_space_normalization', 0.99];
    const lines = state.lines.map((line) => ({
      ...line,
      text: logChange(state, line.text, normalizeLine(line.text), change),
    }));
    return { ...state, lines, text: lines.map(({ text }) => text).join('\n') };
  },
};

/** Each mends only what the whole page shows to be damaged. */
const mendingStage = (name: string, mend: (page: string) => string, change: Change): OcrStage => ({
  name,
  run: (state) => withText(state, mend(state.text), change),
});

export const OcrWordMergeStage = mendingStage('Word Merge', collapseSpacedLetters, [
  'spacing_remove',
  'character_spacing_noise',
  0.98,
]);
export const OcrSpacingRestoreStage = mendingStage('Spacing Restore', mendSpacing, [
  'spacing_insert',
  'ocr_spacing',
  0.88,
]);
export const OcrMorphologicalAnalysisStage = mendingStage('Morphological Analysis', attachLoneParticles, [
  'morph_boundary',
  'particle_attach',
  0.96,
]);
export const OcrTypoCorrectionStage = mendingStage('Typo Correction', mendLetters, [
  'char_correct',
  'misread_characters',
  0.92,
]);

export const reflowOcrParagraphs = (text: string, family: ScriptFamily): string =>
  text
    .replace(/\r\n?/g, '\n')
    .split(/\n{2,}/)
    .map((paragraph) => paragraph.replaceAll('\n', isUnspacedScript(family) ? '' : ' '))
    .map((paragraph) => paragraph.replace(/[ \t]+/g, ' ').trim())
    .filter(Boolean)
    .join('\n\n');

export const OcrConfidenceCheckStage: OcrStage = {
  name: 'Confidence Check',
  run: (state) => ({ ...state, text: reflowOcrParagraphs(state.text, state.languageFamily) }),
};
