/*
 * Holds the catalogue of fonts for decks, finds the CSS stack and width factor of a face, and
 * reads stored font choices. A face outside the catalogue has to be registered before its stack
 * can be found, and the register lives in memory, so that is needed again in each session. Stored
 * choices arrive as unknown data and are reduced to known roles, a face that passes the pattern
 * and a factor.
 */
import { fieldsOf } from '../../platform';
import type { FontRole } from '../scene/sceneNode';
import { SANS_FONT_STACK, SERIF_FONT_STACK } from '../scene/tokens';
import { clampedIf, oneOf, present, readMap, roundTo, textIf, unlessEmpty } from './fields';

export interface DeckFont {
  id: string;
  face: string;
  name: { ko: string; en: string };
  css: string;
  /** How much wider it sets a text than the measuring font. */
  factor: number;
  serif: boolean;
}

export interface DeckFontChoice {
  face: string;
  factor: number;
  kind?: 'gothic' | 'serif';
  fallback?: string;
}
export type DeckFonts = Partial<Record<FontRole, DeckFontChoice>>;

/**
 * The space in ' serif' matters: a stack that ends in `sans-serif` also ends in `serif`, but has a
 * hyphen before it.
 */
const font = (face: string, ko: string, en: string, factor: number, css: string): DeckFont => ({
  id: face,
  face,
  name: { ko, en },
  css,
  factor,
  serif: css.endsWith(' serif'),
});

export const DECK_FONTS: readonly DeckFont[] = [
  font('Pretendard', '프리텐다드', 'Pretendard', 0.98, '"Pretendard", "Malgun Gothic", "Noto Sans KR", sans-serif'),
  font(
    'Malgun Gothic',
    '맑은 고딕',
    'Malgun Gothic',
    1,
    '"Malgun Gothic", "Apple SD Gothic Neo", "Noto Sans KR", sans-serif',
  ),
  font('NanumGothic', '나눔고딕', 'Nanum Gothic', 1, '"NanumGothic", "Nanum Gothic", "Malgun Gothic", sans-serif'),
  font(
    'NanumMyeongjo',
    '나눔명조',
    'Nanum Myeongjo',
    1.06,
    '"NanumMyeongjo", "Nanum Myeongjo", "Batang", "Noto Serif KR Variable", "Noto Serif KR", serif',
  ),
  font(
    'Batang',
    '바탕',
    'Batang',
    1.08,
    '"Batang", "바탕", "Noto Serif KR Variable", "AppleMyungjo", "Noto Serif KR", serif',
  ),
  font('Dotum', '돋움', 'Dotum', 0.98, '"Dotum", "돋움", "Malgun Gothic", sans-serif'),
];

export const FONT_ROLES = ['heading', 'body', 'scripture'] as const;
/** Of a face that nobody has measured. */
export const DEFAULT_FONT_FACTOR = 1.1;

/** The face of an exported deck, unless the church has its own. */
export const portableFontFace = (): string => 'Pretendard';

export const deckFontById = (id: unknown): DeckFont | undefined => DECK_FONTS.find((row) => row.id === id);
export const isDeckFontId = (id: unknown): id is string => !!deckFontById(id);

/**
 * No face means the measuring font itself, hence 1. Batang gives 1.08, and a face outside the
 * catalogue, such as Gulim, gives 1.1.
 */
export const fontFactorForFace = (face?: string): number =>
  face ? (deckFontById(face)?.factor ?? DEFAULT_FONT_FACTOR) : 1;

const customFaces = new Map<string, { serif: boolean }>();

/** Lets slides be drawn in a face of the user's computer. */
export function registerCustomFace(face: string, serif = false): void {
  // Catalogue faces are passed over, so their own stacks stay in force. Registering a face again
  // replaces its serif flag.
  if (face && !isDeckFontId(face)) customFaces.set(face, { serif });
}

/**
 * Undefined for an empty face and for one that is neither in the catalogue nor registered.
 */
export function cssFontStackFor(face = ''): string | undefined {
  const custom = customFaces.get(face);
  return custom ? `"${face}", ${custom.serif ? SERIF_FONT_STACK : SANS_FONT_STACK}` : deckFontById(face)?.css;
}

/** A face goes into CSS and XML as it is. */
// biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is refused
const faceIf = (value: unknown) => textIf(textIf(value)?.trim(), /^[^\0-\x1F<>"&;\\]{1,64}$/);

/**
 * Without a usable face the whole choice is dropped, whatever else it holds. The other fields are
 * mended singly: a missing factor becomes 1.1, and a fallback equal to the face is left out as it
 * would add nothing.
 */
export function normalizeDeckFontChoice(raw: unknown): DeckFontChoice | undefined {
  const choice = fieldsOf(raw);
  const [face, fallback] = [faceIf(choice.face), faceIf(choice.fallback)];
  if (!face) return undefined;
  return present({
    face,
    factor: roundTo(clampedIf(choice.factor, 0.7, 1.5) ?? DEFAULT_FONT_FACTOR, 2),
    kind: oneOf(choice.kind, ['gothic', 'serif']),
    fallback: fallback === face ? undefined : fallback,
  });
}

export const normalizeDeckFonts = (raw: unknown): DeckFonts | undefined =>
  unlessEmpty(readMap(raw, (choice, role) => oneOf(role, FONT_ROLES) && normalizeDeckFontChoice(choice)));
