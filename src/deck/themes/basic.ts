import { buildPalettePair, pairs } from './palettes';
import { templatesOf } from './template';

/** For the services of every week. */
// biome-ignore format: a template reads as one card
export const BASIC = templatesOf('basic', [
  {
    id: 'classic', name: { ko: '맑은 인포그래픽', en: 'Clear Infographic' }, topic: { ko: '주일 설교', en: 'Sunday sermon' },
    description: {
      ko: '맑은 인포그래픽. 대지마다 파랑·청록·호박·보라, 둥근 카드와 기하 블록 표지',
      en: 'Clear infographic: four point colors, rounded cards and a geometric-block cover',
    },
    decor: { container: 'box', titleStyle: 'bleed', cardStyle: 'tint' },
    style: {
      family: 'pastel', symbol: 'blocks', checkShape: 'roundRect', cardRadius: 0.16,
    },
    palette: buildPalettePair('light', {
      bg: 'F6F8FB', ink: '14233D', body: '3E4C63', muted: '5F6B80', accent: '1D4ED8', accentSoft: 'E3EBFB', hairline: 'DCE3EE', panel: 'FFFFFF',
      deep: '14233D', onDeep: 'FFFFFF', onDeepMuted: 'C9D3E6', deepAccent: '9DBBFF',
      points: pairs('DFE9FC/1D4ED8', 'D7F0EB/0F766E', 'FCEBD5/A9500A', 'E8E4F8/5B4BB0'),
    }),
  },
  {
    id: 'worship', name: { ko: '아치 창 에디토리얼', en: 'Arch-Window Editorial' }, topic: { ko: '주일 대예배', en: 'Main worship' },
    description: {
      ko: '아치 창 에디토리얼. 크림색 바탕과 호박빛, 짙은 갈색 표지의 아치 창, 바탕 제목',
      en: 'Arch-window editorial: cream and amber, an arched window on a dark brown cover, serif headings',
    },
    decor: { container: 'rule', titleStyle: 'bleed', cardStyle: 'tint' },
    style: {
      family: 'editorial', symbol: 'arch', markIcon: 'church', cardRadius: 0.06,
      headingFace: 'Batang',
    },
    palette: buildPalettePair('light', {
      bg: 'FBF6EF', ink: '2E1D12', body: '54402F', muted: '77624F', accent: 'A64B0A', accentSoft: 'F5E6D2', hairline: 'E5D7C3', panel: 'FFFDF9',
      deep: '35200F', onDeep: 'FFF7EA', onDeepMuted: 'E3CDB0', deepAccent: 'F0B45E',
      points: pairs('F5E6D2/99440A'),
    }),
  },
  {
    id: 'focus', name: { ko: '렌즈 스터디 노트', en: 'Lens Study Notes' }, topic: { ko: '성경공부', en: 'Bible study' },
    description: {
      ko: '렌즈 스터디 노트. 청록 한 색, 눈금 렌즈와 점선 모눈, 단정한 노트 구성',
      en: 'Lens study notes: one teal, a graduated lens and a dotted rule, tidy study pages',
    },
    decor: { container: 'rule', titleStyle: 'bleed', cardStyle: 'paper' },
    style: {
      family: 'editorial', symbol: 'lens', motif: 'grid', markIcon: 'target', cardRadius: 0.06,
    },
    palette: buildPalettePair('light', {
      bg: 'F7FAFA', ink: '102A2B', body: '35504F', muted: '56706F', accent: '0F766E', accentSoft: 'DCF0ED', hairline: 'D3E2E0', panel: 'FFFFFF',
      deep: '0C3534', onDeep: 'F4FFFD', onDeepMuted: 'B9DAD6', deepAccent: '6EDDCB',
      points: pairs('DCF0ED/0D6B64'),
    }),
  },
  {
    id: 'minimal', name: { ko: '붉은 한 점', en: 'One Red Dot' }, topic: { ko: '짧은 묵상', en: 'Short meditation' },
    description: {
      ko: '붉은 한 점. 흰 여백 위 검은 글자와 붉은 점 하나',
      en: 'One red dot: black type on white space and a single red dot',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'minimal', symbol: 'dot', checkShape: 'rect', cardRadius: 0.06,
    },
    palette: buildPalettePair('light', {
      bg: 'FFFFFF', ink: '111111', body: '3D3D3D', muted: '6B6B6B', accent: 'B42318', accentSoft: 'FCE9E7', hairline: 'E2E2E2', panel: 'F6F6F6',
      deep: '161616', onDeep: 'FFFFFF', onDeepMuted: 'CFCFCF', deepAccent: 'FF7A6B',
      points: pairs('FCE9E7/B42318'),
    }),
  },
  {
    id: 'dawn', name: { ko: '지평선 새벽빛', en: 'Horizon First Light' }, topic: { ko: '새벽기도', en: 'Dawn prayer' },
    description: {
      ko: '지평선 새벽빛. 별이 남은 남색 하늘, 지평선에 떠오르는 호박빛 해',
      en: 'Horizon first light: a navy sky with the last stars, an amber sun on the horizon',
    },
    decor: { container: 'rule', titleStyle: 'bleed', cardStyle: 'paper' },
    style: {
      family: 'minimal', symbol: 'horizon', motif: 'stars', markIcon: 'sunrise',
      checkShape: 'ellipse', cardRadius: 0.06, preferredLayouts: ['verseQuote', 'statementHero', 'bulletsText'],
    },
    palette: buildPalettePair('dark', {
      bg: '0E1433', ink: 'EEF0FA', body: 'C3C8E3', muted: '8B93BA', accent: 'FFB74D', accentSoft: '2A2A48', hairline: '2A3466', panel: '172050',
      deep: '080C22', onDeep: 'EEF0FA', onDeepMuted: 'AEB5D6', deepAccent: 'FFB74D',
      points: pairs('2A2A48/FFB74D'),
    }),
  },
  {
    id: 'youth', name: { ko: '포스터 블록', en: 'Poster Blocks' }, topic: { ko: '청년·대학부', en: 'Youth & young adults' },
    description: {
      ko: '포스터 블록. 보라와 노랑의 굵은 색 블록, 사선 띠와 아주 큰 숫자',
      en: 'Poster blocks: bold blocks of violet and yellow, slanted bands and huge numerals',
    },
    decor: { container: 'rule', titleStyle: 'bleed', cardStyle: 'tint' },
    style: {
      family: 'poster', symbol: 'poster', checkShape: 'rect', numberShape: 'square',
      cardRadius: 0.06, preferredLayouts: ['cardsRow', 'stepsChevron', 'bigNumber'],
    },
    palette: buildPalettePair('light', {
      bg: 'FAFAFA', ink: '160D2E', body: '332B4A', muted: '5F5878', accent: '6D28D9', accentSoft: 'EDE6FD', hairline: 'E3DEF0', panel: 'FFFFFF',
      deep: '2E1065', onDeep: 'FFFFFF', onDeepMuted: 'D4C8F5', deepAccent: 'FACC15',
      points: pairs('6D28D9/FFFFFF', 'FACC15/160D2E', '160D2E/FFFFFF', 'F9A8D4/160D2E'), poster: true,
    }),
  },
  {
    id: 'kids', name: { ko: '풍선 파스텔', en: 'Balloon Pastel' }, topic: { ko: '어린이·주일학교', en: 'Kids & Sunday school' },
    description: {
      ko: '풍선 파스텔. 알록달록한 풍선과 색종이, 아주 둥근 파스텔 카드',
      en: 'Balloon pastel: bright balloons and confetti, very round pastel cards',
    },
    decor: { container: 'box', titleStyle: 'center', cardStyle: 'tint' },
    style: {
      family: 'pastel', symbol: 'balloons', motif: 'dots', checkShape: 'ellipse',
      cardRadius: 0.32, marginX: 0.55, preferredLayouts: ['cardsRow', 'iconGrid', 'qaStack'],
    },
    palette: buildPalettePair('light', {
      bg: 'FFF9EE', ink: '33261C', body: '574536', muted: '786552', accent: 'C2410C', accentSoft: 'FFE8D1', hairline: 'F0DFC4', panel: 'FFFFFF',
      deep: '283A6B', onDeep: 'FFFFFF', onDeepMuted: 'D5DFF7', deepAccent: 'FFD166',
      points: pairs('FFE3D3/B03A0A', 'D9EFFF/0B63A8', 'DDF5DA/24702B', 'FDE0EE/AD1F63'), pop: ['FF8A5B', '4DB5F0', 'FFC93C', '6CCB7E'],
    }),
  },
  {
    id: 'expository', name: { ko: '줄 공책', en: 'Ruled Notebook' }, topic: { ko: '강해 설교', en: 'Expository sermon' },
    description: {
      ko: '줄 공책. 미색 공책과 붉은 여백선, 절마다 큰 번호, 바탕 제목',
      en: 'Ruled notebook: a cream notebook with a red margin, a large number for each verse, serif headings',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'editorial', symbol: 'notebook', motif: 'margin', markIcon: 'book-open',
      cardRadius: 0.03, headingFace: 'Batang', marginX: 0.75, preferredLayouts: ['verseExplainSplit', 'contrastTwoCol', 'checklist'],
    },
    palette: buildPalettePair('light', {
      bg: 'F7F1E3', ink: '2A2118', body: '4B4034', muted: '6E6150', accent: '8B2E1F', accentSoft: 'EFE0CC', hairline: 'DCCFB4', panel: 'FFFBF1',
      deep: '3B2420', onDeep: 'FBF4E4', onDeepMuted: 'DECDB4', deepAccent: 'EDB08C',
      points: pairs('EFE0CC/8B2E1F'),
    }),
  },
  {
    id: 'neon', name: { ko: '네온 궤도', en: 'Neon Orbit' }, topic: { ko: '저녁 예배·찬양', en: 'Evening worship' },
    description: {
      ko: '네온 궤도. 검은 화면에 민트색 네온, 격자 위의 궤도와 가는 테두리',
      en: 'Neon orbit: mint neon on black, an orbit over a grid and a thin frame',
    },
    decor: { container: 'rule', titleStyle: 'bleed', cardStyle: 'paper' },
    style: {
      family: 'minimal', symbol: 'orbit', motif: 'frame', checkShape: 'rect',
      numberShape: 'square', cardRadius: 0.06, preferredLayouts: ['statementHero', 'bigNumber', 'timelineLine'],
    },
    palette: buildPalettePair('dark', {
      bg: '0B0B10', ink: 'F5F7FA', body: 'C4C9D4', muted: '8E94A3', accent: '22E5C4', accentSoft: '12302F', hairline: '2A2C38', panel: '16161F',
      deep: '050508', onDeep: 'F5F7FA', onDeepMuted: 'B4BAC8', deepAccent: '22E5C4',
      points: pairs('12302F/22E5C4'),
    }),
  },
  {
    id: 'soft', name: { ko: '물빛 번짐', en: 'Watercolor Wash' }, topic: { ko: '위로·추모', en: 'Comfort & remembrance' },
    description: {
      ko: '물빛 번짐. 옅은 초록과 하늘빛이 번지는 수채, 조용한 바탕 제목',
      en: 'Watercolor wash: pale green and sky blue running like watercolor, quiet serif headings',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'minimal', symbol: 'wash', motif: 'wash', checkShape: 'ellipse',
      cardRadius: 0.24, headingFace: 'Batang', preferredLayouts: ['verseQuote', 'quoteCard', 'bulletsText'],
    },
    palette: buildPalettePair('light', {
      bg: 'F7FAF7', ink: '22352F', body: '44574F', muted: '5F7169', accent: '3A7563', accentSoft: 'E2EFE8', hairline: 'D8E4DC', panel: 'FFFFFF',
      deep: '28443C', onDeep: 'F6FBF7', onDeepMuted: 'CBDFD5', deepAccent: 'A9DCC6',
      points: pairs('DCEDE3/2F6553', 'DDEAF3/37617F', 'F5E6E2/8F5046', 'EAE5F2/635489'),
    }),
  },
]);
