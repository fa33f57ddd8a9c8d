import { fixedPalette, pairs } from './palettes';
import { type CardGlass, templatesOf } from './template';

const GLASS: CardGlass = {
  fillAlpha: 0.62,
  borderColor: 'FFFFFF',
  borderAlpha: 0.16,
  borderWidth: 0.75,
  sheenColor: 'FFFFFF',
  sheenAlpha: 0.06,
  glow: { colors: ['5EEAD4', 'A5B4FC'], alphas: [0.16, 0.14] },
};

/** Each is made for one variant, down to its cards. */
// biome-ignore format: a template reads as one card
export const SIGNATURE = templatesOf('signature', [
  {
    id: 'darkglass', name: { ko: '다크 글래스', en: 'Dark Glass' }, topic: { ko: '저녁 예배·청년 집회', en: 'Evening & youth gatherings' },
    description: {
      ko: '다크 글래스. 깊은 남색 바탕, 반투명 유리 카드와 옅은 빛 테두리, 청록 한 색 (어두운 배경 전용)',
      en: 'Dark glass: deep navy, translucent glass cards with a faint light rim, one teal accent (dark background only)',
    },
    decor: { container: 'box', titleStyle: 'center', cardStyle: 'tint' },
    style: {
      family: 'pastel', symbol: 'blocks', motif: 'circles', checkShape: 'roundRect',
      cardRadius: 0.2, elevation: 'flat', cardGlass: GLASS,
    },
    palette: fixedPalette('dark', {
      bg: '0B1226', ink: 'F4F7FF', body: 'C7D2EA', muted: '8C9AB8', accent: '5EEAD4', accentSoft: '1E2D52', hairline: '3B4A72', panel: '16213D',
      deep: '0F1A38', onDeep: 'F4F7FF', onDeepMuted: 'B6C3E0', deepAccent: '5EEAD4',
      points: pairs('1A2A52/5EEAD4', '1A2A52/5EEAD4', '1A2A52/5EEAD4'), pop: ['5EEAD4', '7DD3FC', 'A5B4FC'],
    }, { overlay: '0B1226', paper: '16213D', onPrimary: '06121F', onOverlay: 'F4F7FF' }),
  },
  {
    id: 'paperminimal', name: { ko: '미니멀 종이', en: 'Minimal Paper' }, topic: { ko: '묵상·강해', en: 'Meditation & exposition' },
    description: {
      ko: '미니멀 종이. 미색 종이와 넓은 여백, 주홍 점 하나, 크게 놓인 말씀 (밝은 배경 전용)',
      en: 'Minimal paper: warm paper and wide margins, one vermilion dot, scripture set large (light background only)',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'minimal', symbol: 'dot', motif: 'topRule', checkShape: 'rect',
      numberShape: 'square', cardRadius: 0.02, headingFace: 'Batang', marginX: 0.85, elevation: 'flat', tune: { verse: 'paper' },
    },
    palette: fixedPalette('light', {
      bg: 'FAF7F0', ink: '1C1B19', body: '3A3833', muted: '757167', accent: 'B4361F', accentSoft: 'EDE8DB', hairline: 'D9D3C4', panel: 'F2EEE4',
      deep: 'F2EEE4', onDeep: '1C1B19', onDeepMuted: '5A564B', deepAccent: 'B4361F',
      points: pairs('F2EEE4/B4361F'), pop: ['B4361F'],
    }, { overlay: '1C1B19', paper: 'FFFFFF', onPrimary: 'FFFFFF', onOverlay: 'FAF7F0' }),
  },
  {
    id: 'warmnature', name: { ko: '따뜻한 자연', en: 'Warm Nature' }, topic: { ko: '감사·가정·소그룹', en: 'Gratitude, family & small groups' },
    description: {
      ko: '따뜻한 자연. 모래빛 바탕에 흙과 올리브 색, 둥근 카드, 크게 놓인 기도 (밝은 배경 전용)',
      en: 'Warm nature: clay and olive on sand, round cards, the prayer set large (light background only)',
    },
    decor: { container: 'box', titleStyle: 'bleed', cardStyle: 'tint' },
    style: {
      family: 'pastel', symbol: 'blocks', motif: 'wash', checkShape: 'roundRect',
      cardRadius: 0.28, headingFace: 'Batang', tune: { prayer: 'large', symbolDensity: 'sparse' },
    },
    palette: fixedPalette('light', {
      bg: 'F4EBDC', ink: '35281C', body: '554534', muted: '70604C', accent: 'A74C2B', accentSoft: 'EFDCC6', hairline: 'DECDB2', panel: 'FCF7EE',
      deep: '3D4A33', onDeep: 'FBF5E8', onDeepMuted: 'DDE0C8', deepAccent: 'F0C08E',
      points: pairs('F3DAC6/964226', 'DDE3C8/4A5F2C', 'F1E1B4/765712'), pop: ['C9744D', '8A9F66', 'DDB357'],
    }, { overlay: '30261B', paper: 'FFFCF6', onPrimary: 'FFFFFF', onOverlay: 'FBF5E8' }),
  },
]);
