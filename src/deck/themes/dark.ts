import { fixedPalette, pairs } from './palettes';
import { templatesOf } from './template';

/** For dim rooms; dark only. */
// biome-ignore format: a template reads as one card
export const DARK = templatesOf('basic', [
  {
    id: 'nightnavy', name: { ko: '밤하늘 남색', en: 'Night Navy' }, topic: { ko: '저녁 예배', en: 'Evening service' },
    description: {
      ko: '밤하늘 남색. 짙은 남색 밤과 금빛 초승달, 바탕 제목',
      en: 'Night navy: a deep navy night and a golden crescent, serif headings',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'editorial', symbol: 'emblem', emblem: { icon: 'moon', frame: 'halo' },
      cardRadius: 0.06, headingFace: 'Batang',
    },
    palette: fixedPalette('dark', {
      bg: '111A2E', ink: 'F5F2E9', body: 'CBD1DE', muted: '98A2B8', accent: 'E3C27A', accentSoft: '2B3140', hairline: '303C57', panel: '1A2540',
      deep: '0A1120', onDeep: 'F5F2E9', onDeepMuted: 'BEC6D8', deepAccent: 'E3C27A',
      points: pairs('262F44/E3C27A', '1D3050/A3C4F0', '2C2A4A/C6B8EE'),
    }),
  },
  {
    id: 'charcoalgold', name: { ko: '숯과 금', en: 'Charcoal and Gold' }, topic: { ko: '대예배·임직', en: 'Main worship & ordination' },
    description: {
      ko: '숯과 금. 숯빛 바탕에 금빛 테두리와 교회 인장, 바탕 제목',
      en: 'Charcoal and gold: a gold frame and a church seal on charcoal, serif headings',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'minimal', symbol: 'emblem', emblem: { icon: 'church', frame: 'seal' },
      motif: 'frame', checkShape: 'rect', cardRadius: 0.04, headingFace: 'Batang',
    },
    palette: fixedPalette('dark', {
      bg: '1B1B1D', ink: 'F4F0E6', body: 'CFCBC2', muted: '9E9A92', accent: 'D4AF6A', accentSoft: '332E25', hairline: '3B3A39', panel: '262628',
      deep: '101011', onDeep: 'F4F0E6', onDeepMuted: 'C4C0B6', deepAccent: 'D4AF6A',
      points: pairs('302B23/D4AF6A', '2D2E31/C9CCD2', '33281F/DDA583'),
    }),
  },
  {
    id: 'deepforest', name: { ko: '깊은 숲', en: 'Deep Forest' }, topic: { ko: '수련회·묵상', en: 'Retreat & meditation' },
    description: {
      ko: '깊은 숲. 깊은 숲의 초록과 이끼빛, 큰 나무, 둥근 카드',
      en: 'Deep forest: deep forest and moss green, a great tree, round cards',
    },
    decor: { container: 'box', titleStyle: 'center', cardStyle: 'tint' },
    style: {
      family: 'pastel', symbol: 'emblem', emblem: { icon: 'tree-deciduous', frame: 'halo' },
      checkShape: 'roundRect', cardRadius: 0.16,
    },
    palette: fixedPalette('dark', {
      bg: '13261D', ink: 'F1F6EC', body: 'C8D7C8', muted: '98AE9D', accent: 'B8D99A', accentSoft: '26402C', hairline: '31493B', panel: '1B3327',
      deep: '0B1912', onDeep: 'F1F6EC', onDeepMuted: 'BED0BF', deepAccent: 'B8D99A',
      points: pairs('23402B/B8D99A', '383D22/E8D58E', '1A3F3B/93D9C8'),
    }),
  },
  {
    id: 'winered', name: { ko: '포도주빛', en: 'Wine Red' }, topic: { ko: '성찬·고난 묵상', en: 'Communion & passion' },
    description: {
      ko: '포도주빛. 짙은 포도주빛과 장밋빛, 아치 창 안의 포도송이, 바탕 제목',
      en: 'Wine red: dark wine and rose, grapes in an arched window, serif headings',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'editorial', symbol: 'emblem', emblem: { icon: 'grape', frame: 'window' },
      cardRadius: 0.06, headingFace: 'Batang',
    },
    palette: fixedPalette('dark', {
      bg: '2A1218', ink: 'FAF0EC', body: 'E0CBC8', muted: 'B59A9A', accent: 'E8B4A0', accentSoft: '45252A', hairline: '503038', panel: '381A22',
      deep: '1B0A0F', onDeep: 'FAF0EC', onDeepMuted: 'D8C0BE', deepAccent: 'E8B4A0',
      points: pairs('44222A/E8B4A0', '40291F/E6C78E', '3B2036/DDB0D8'),
    }),
  },
  {
    id: 'plumsanctum', name: { ko: '자색 성소', en: 'Plum Sanctuary' }, topic: { ko: '기도회·철야', en: 'Prayer vigil' },
    description: {
      ko: '자색 성소. 별이 뜬 자색 밤과 연보라 면류관',
      en: 'Plum sanctuary: a starlit purple night and a lilac crown',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'minimal', symbol: 'emblem', emblem: { icon: 'crown', frame: 'halo' },
      motif: 'stars', checkShape: 'ellipse', cardRadius: 0.08,
    },
    palette: fixedPalette('dark', {
      bg: '1F1830', ink: 'F5F1FC', body: 'D2CAE3', muted: 'A49ABD', accent: 'C9B6F2', accentSoft: '342A4E', hairline: '3F3558', panel: '2A2141',
      deep: '140F21', onDeep: 'F5F1FC', onDeepMuted: 'C8BFDD', deepAccent: 'C9B6F2',
      points: pairs('332950/C9B6F2', '3B2E36/EBCB94', '3D2544/EDB0D5'),
    }),
  },
  {
    id: 'deepteal', name: { ko: '깊은 물', en: 'Deep Waters' }, topic: { ko: '세례·간증', en: 'Baptism & testimony' },
    description: {
      ko: '깊은 물. 깊은 바다의 청록과 물결, 둥근 카드',
      en: 'Deep waters: the teal of deep water with waves, round cards',
    },
    decor: { container: 'box', titleStyle: 'center', cardStyle: 'tint' },
    style: {
      family: 'pastel', symbol: 'emblem', emblem: { icon: 'waves', frame: 'halo' },
      checkShape: 'roundRect', cardRadius: 0.2,
    },
    palette: fixedPalette('dark', {
      bg: '0D2629', ink: 'EFF9F8', body: 'C2DAD9', muted: '90B0B0', accent: '7FD6CF', accentSoft: '173F41', hairline: '29484B', panel: '143438',
      deep: '07191B', onDeep: 'EFF9F8', onDeepMuted: 'B7D2D1', deepAccent: '7FD6CF',
      points: pairs('134143/7FD6CF', '16384C/96CBF2', '303D30/E3D6A0'),
    }),
  },
  {
    id: 'walnut', name: { ko: '호두나무 서재', en: 'Walnut Study' }, topic: { ko: '강해 설교', en: 'Expository sermon' },
    description: {
      ko: '호두나무 서재. 호두나무빛 서재와 등불색, 두루마리 인장, 바탕 제목',
      en: 'Walnut study: a walnut study by lamplight, a seal with a scroll, serif headings',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'editorial', symbol: 'emblem', emblem: { icon: 'scroll', frame: 'seal' },
      motif: 'margin', cardRadius: 0.03, headingFace: 'Batang', marginX: 0.75,
    },
    palette: fixedPalette('dark', {
      bg: '241B14', ink: 'F8F0E3', body: 'DACBB8', muted: 'AD9C87', accent: 'E5B172', accentSoft: '3E2F1F', hairline: '483A2D', panel: '31251B',
      deep: '17110C', onDeep: 'F8F0E3', onDeepMuted: 'D1C1AC', deepAccent: 'E5B172',
      points: pairs('3B2C1D/E5B172', '30301E/C4CC92', '3E2620/E8A790'),
    }),
  },
  {
    id: 'inkblack', name: { ko: '먹빛', en: 'Ink Black' }, topic: { ko: '짧은 묵상·결단', en: 'Short reflection' },
    description: {
      ko: '먹빛. 먹처럼 검은 바탕에 흰 글자와 주홍 점 하나',
      en: 'Ink black: white type on ink black and a single vermilion dot',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'minimal', symbol: 'dot', checkShape: 'rect', cardRadius: 0.04,
    },
    palette: fixedPalette('dark', {
      bg: '111111', ink: 'F4F4F2', body: 'C9C9C6', muted: '969693', accent: 'E8735A', accentSoft: '2F1E1A', hairline: '303030', panel: '1C1C1C',
      deep: '050505', onDeep: 'F4F4F2', onDeepMuted: 'BDBDBA', deepAccent: 'E8735A',
      points: pairs('2B1B18/E8735A', '262626/D6D6D2'),
    }),
  },
  {
    id: 'slatedawn', name: { ko: '회청 새벽', en: 'Slate Dawn' }, topic: { ko: '새벽기도', en: 'Dawn prayer' },
    description: {
      ko: '회청 새벽. 동트기 전의 회청색, 지평선의 옅은 빛',
      en: 'Slate dawn: the slate blue before sunrise, a pale light on the horizon',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'minimal', symbol: 'horizon', checkShape: 'ellipse', cardRadius: 0.06,
    },
    palette: fixedPalette('dark', {
      bg: '1C2633', ink: 'F2F6FB', body: 'C9D3DF', muted: '9AA8B9', accent: 'A9C7E8', accentSoft: '2D3C4F', hairline: '3A485A', panel: '253243',
      deep: '121A24', onDeep: 'F2F6FB', onDeepMuted: 'BFCAD8', deepAccent: 'A9C7E8',
      points: pairs('2A3B50/A9C7E8', '3E393D/F2C6AA', '33364F/C5BFEC'),
    }),
  },
  {
    id: 'olivenight', name: { ko: '올리브 저녁', en: 'Olive Evening' }, topic: { ko: '감사·가정', en: 'Gratitude & family' },
    description: {
      ko: '올리브 저녁. 저녁 올리브 동산의 초록과 밀빛, 산, 둥근 카드',
      en: 'Olive evening: an olive grove at evening with wheat gold, a mountain, round cards',
    },
    decor: { container: 'box', titleStyle: 'center', cardStyle: 'tint' },
    style: {
      family: 'pastel', symbol: 'emblem', emblem: { icon: 'mountain', frame: 'halo' },
      checkShape: 'roundRect', cardRadius: 0.16,
    },
    palette: fixedPalette('dark', {
      bg: '22281A', ink: 'F6F4E6', body: 'D5D5BE', muted: 'A8AB90', accent: 'E2CB8B', accentSoft: '393C25', hairline: '434A35', panel: '2D3423',
      deep: '161A10', onDeep: 'F6F4E6', onDeepMuted: 'CBCCB3', deepAccent: 'E2CB8B',
      points: pairs('3C3C24/E2CB8B', '2F3F26/B7D394', '413226/EBB592'),
    }),
  },
]);
