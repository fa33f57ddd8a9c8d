import {
  collapseSpacedLetters,
  fixEnglishOcrLetterConfusions,
  fixOcrDigitConfusions,
  isUnspacedScript,
  repairBrokenHangul,
  repairDamagedSentences,
  repairExtractedTextByScript,
  repairKoreanSpacing,
  type ScriptFamily,
  stripCidAndPrivateUseGlyphs,
  stripCidAndReplacementGlyphs,
  stripInvisibleCharacters,
  tidyPunctuation,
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

const FULL_WIDTH_OFFSET = 0xfee0;

const normalizeLine = (text: string): string =>
  stripInvisibleCharacters(
    text
      .replace(/[“”]/g, '"')
      .replace(/[‘’]/g, "'")
      .replaceAll('ﬁ', 'fi')
      .replaceAll('ﬂ', 'fl')
      .replace(/[\uFF01-\uFF5E]/g, (wide) => String.fromCharCode(wide.charCodeAt(0) - FULL_WIDTH_OFFSET))
      .replace(/[ \t\u3000]+/g, ' ')
      .replace(/\b([A-Z]) \. ?/g, '$1. '),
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

export const OcrWordMergeStage: OcrStage = {
  name: 'Word Merge',
  run: (state) =>
    state.languageFamily === 'korean' || isUnspacedScript(state.languageFamily)
      ? withText(state, collapseSpacedLetters(state.text), ['spacing_remove', 'character_spacing_noise', 0.98])
      : state,
};

export const OcrSpacingRestoreStage: OcrStage = {
  name: 'Spacing Restore',
  run(state) {
    const { text, languageFamily, corrections } = state;
    const repaired = text
      .split('\n\n')
      .map((paragraph) => repairExtractedTextByScript(paragraph, languageFamily, corrections));
    return withText(state, repaired.join('\n\n'), ['spacing_insert', `${languageFamily}_ocr_spacing`, 0.88]);
  },
};

const LONE_PARTICLE = /\s+([은는이가을를에도와과만])(?=[\s,.!?。！？]|$)/g;

export const OcrMorphologicalAnalysisStage: OcrStage = {
  name: 'Morphological Analysis',
  run(state) {
    if (state.languageFamily !== 'korean') return state;
    const attach = (found: string, particle: string) =>
      logChange(state, found, particle, ['morph_boundary', 'particle_attach', 0.96]);
    const text = repairDamagedSentences(state.text, (sentence) =>
      repairKoreanSpacing(sentence.replace(LONE_PARTICLE, attach)),
    );
    return withText(state, text, ['morph_boundary', 'korean_grammar_spacing', 0.94]);
  },
};

type GlyphRepair = readonly [repair: (text: string) => string, reason: string, confidence: number];
const UNSPACED_GLYPHS: GlyphRepair = [stripCidAndPrivateUseGlyphs, 'cjk_broken_glyph_restore', 0.9];
const GLYPH_REPAIRS: Partial<Record<ScriptFamily, GlyphRepair>> = {
  korean: [(text) => repairDamagedSentences(text, repairBrokenHangul), 'korean_broken_glyph_restore', 0.92],
  latin: [fixEnglishOcrLetterConfusions, 'latin_char_restore', 0.93],
  cjk: UNSPACED_GLYPHS,
  japanese: UNSPACED_GLYPHS,
  thai: UNSPACED_GLYPHS,
  cyrillic: [stripCidAndReplacementGlyphs, 'cyrillic_broken_glyph_restore', 0.9],
};

export const OcrTypoCorrectionStage: OcrStage = {
  name: 'Typo Correction',
  run(given) {
    const state = withText(given, fixOcrDigitConfusions(given.text), ['char_correct', 'numeric_latin_lookalike', 0.98]);
    const glyphs = GLYPH_REPAIRS[state.languageFamily];
    if (!glyphs) return state;
    const [repair, reason, confidence] = glyphs;
    return withText(state, repair(state.text), ['char_correct', reason, confidence]);
  },
};

export const reflowOcrParagraphs = (text: string, family: ScriptFamily): string =>
  text
    .replace(/\r\n?/g, '\n')
    .split(/\n{2,}/)
    .map((paragraph) => tidyPunctuation(paragraph.replaceAll('\n', isUnspacedScript(family) ? '' : ' ')))
    .map((paragraph) => paragraph.replace(/[ \t]+/g, ' ').trim())
    .filter(Boolean)
    .join('\n\n');

export const OcrConfidenceCheckStage: OcrStage = {
  name: 'Confidence Check',
  run: (state) => ({ ...state, text: reflowOcrParagraphs(state.text, state.languageFamily) }),
};
