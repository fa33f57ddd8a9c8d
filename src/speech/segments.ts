import { splitSentences } from '../platform';
import type { SpeechLanguageSlot } from '../scripture';
import { isVerseNote } from '../scripture/references';
import { expandReferencesForSpeech } from './dictation/spokenReferences';

/** How long to rest after a piece. */
type Rest = 'sentence' | 'halfway' | 'clause';

export interface SpeechSegment {
  text: string;
  /** The verse that the words belong to; null in a text without verse numbers. */
  verse: number | null;
  rest: Rest;
}
/** A text cut into what is spoken in one breath. */
export type SpeechMap = readonly SpeechSegment[];

type Piece = Pick<SpeechSegment, 'text' | 'rest'>;

const linesOf = (text: string) =>
  text
    .split(/\r?\n/)
    .map((line) => line.trim())
    .filter(Boolean);

/** "3:16. For God" and "16 For God"; null for a line without a number or without words. */
function parseVerseLine(line: string): { verse: number; body: string } | null {
  const [, verse, body] = /^\d+:(\d+)\.?\s+(.+)$/.exec(line) ?? /^(\d+)(?![.,]?\d)\s*\.?\s*([^\s:].*)/.exec(line) ?? [];
  return verse && body ? { verse: Number(verse), body } : null;
}

function looksLikeVerseLines(lines: readonly string[]): boolean {
  const numbered = lines.filter((line) => /^\d/.test(line)).length;
  return lines.length === 1 ? numbered === 1 : numbered >= 2 && numbered >= 0.7 * lines.length;
}

/** For a lone mark some voices never tell that they have ended. */
const canBeSaid = (text: string) => /[\p{L}\p{N}]/u.test(text);

const sentencesOf = (text: string) =>
  splitSentences(text)
    .map((sentence) => sentence.trim())
    .filter(canBeSaid);

/** Colons and commas between digits belong to references and numbers. */
const CLAUSE_END = /([;·׃׀]|(?<!\d):|:(?!\d)|(?<!\d),|,(?!\s*\d))/;
const REST_AFTER: Record<string, Rest> = { ',': 'clause', ';': 'halfway', '·': 'halfway', ':': 'halfway' };

function clausesOf(sentence: string): Piece[] {
  const parts = sentence.split(CLAUSE_END);
  const clauses = parts.flatMap((part, index): Piece[] => {
    const text = part.trim();
    return index % 2 || !canBeSaid(text) ? [] : [{ text, rest: REST_AFTER[parts[index + 1] ?? ''] ?? 'sentence' }];
  });
  return clauses.map((clause, index) => (index < clauses.length - 1 ? clause : { ...clause, rest: 'sentence' }));
}

/** Where a long clause without any mark can take a breath. */
const BREATHS: Partial<Record<SpeechLanguageSlot, { from: number; at: RegExp }>> = {
  ko: {
    from: 18,
    at: /(?<=[가-힣](?:시고|하며|하니|하리라|하라|이라|이니|하나|하옵|하시매|하시니|하시더라|하더라|하더니))\s+(?=[가-힣「『])/,
  },
  en: {
    from: 24,
    at: /\s+(?=(?:and|but|for|then|so|because|when|while|that|which|who|then)\s+[a-z「"'])/i,
  },
  he: { from: 24, at: /\s+(?=ו[\u0590-\u05ff])/ },
};

function breathsOf(clause: Piece, lang: SpeechLanguageSlot): Piece[] {
  const breath = BREATHS[lang];
  if (!breath || clause.text.length < breath.from || /[.!?…׃]/.test(clause.text)) return [clause];
  const parts = clause.text.split(breath.at).filter(canBeSaid);
  return parts.map((text, index) => ({ text, rest: index < parts.length - 1 ? 'sentence' : clause.rest }));
}

const segmentSpeechText = (text: string, lang: SpeechLanguageSlot): Piece[] =>
  sentencesOf(expandReferencesForSpeech(text, lang))
    .flatMap(clausesOf)
    .flatMap((clause) => breathsOf(clause, lang));

/** Bible text, a verse a line. A line without a number goes on with the verse before it. */
export function buildPassageSpeechMap(text: string, lang: SpeechLanguageSlot): SpeechMap {
  const lines = linesOf(text);
  const inVerses = looksLikeVerseLines(lines);
  let verse: number | null = null;
  return lines.flatMap((line, index) => {
    // In other text only a number at the very beginning is a verse's.
    const numbered = inVerses || index === 0 ? parseVerseLine(line) : null;
    if (inVerses) verse = numbered?.verse ?? verse;
    const words = numbered?.body ?? line;
    return isVerseNote(words) ? [] : segmentSpeechText(words, lang).map((piece) => ({ ...piece, verse }));
  });
}

/** The text from one verse on, up to another unless that is 0; all of it when it has none of these verses. */
export function keepVerseRange(map: SpeechMap, from: number, to = 0): SpeechMap {
  const kept = map.filter(({ verse }) => verse !== null && verse >= from && (to < 1 || verse <= to));
  return kept.length ? kept : map;
}

const MOST_PIECES = 4;
const MOST_CHARACTERS = 720;
/** Inside a stretch the voice itself rests at the mark. */
const MARK_OF: Record<Rest, string> = { clause: ',', halfway: ';', sentence: '' };

const joinPieces = (pieces: readonly Piece[]) =>
  pieces.map(({ text, rest }, at) => (at < pieces.length - 1 ? text + MARK_OF[rest] : text)).join(' ');

/** Prose in stretches of a few clauses, which sound better in one go. */
export function buildProseSpeechMap(text: string, lang: SpeechLanguageSlot): SpeechMap {
  const stretches: Piece[][] = [];
  for (const piece of text
    .split(/\n\s*\n/)
    .flatMap((paragraph) => segmentSpeechText(paragraph.replace(/\s+/g, ' '), lang))) {
    const last = stretches.at(-1);
    const fits = last && last.length < MOST_PIECES && joinPieces([...last, piece]).length <= MOST_CHARACTERS;
    if (fits) last.push(piece);
    else stretches.push([piece]);
  }
  return stretches.map((pieces) => ({
    text: joinPieces(pieces),
    verse: null,
    rest: pieces.at(-1)?.rest ?? 'sentence',
  }));
}

export interface SpeechPauses {
  /** Between verses. */
  pauseMs: number;
  sentencePauseMs: number;
  clausePauseMs: number;
}

/** How long to rest after each segment but the last. */
export function computeSegmentPauses(map: SpeechMap, pauses: SpeechPauses): number[] {
  const { pauseMs, sentencePauseMs, clausePauseMs } = pauses;
  const lengths: Record<Rest, number> = {
    sentence: sentencePauseMs,
    halfway: Math.round((sentencePauseMs + clausePauseMs) / 2),
    clause: clausePauseMs,
  };
  return map.slice(1).map((next, index) => {
    const segment = map[index] as SpeechSegment;
    return next.verse === segment.verse ? lengths[segment.rest] : pauseMs;
  });
}
