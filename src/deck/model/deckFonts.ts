import type { FontRole } from '../scene/sceneNode';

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

export const cssFontStackFor = (face: string | undefined): string | undefined =>
  DECK_FONTS.find((row) => row.face === face)?.css;
