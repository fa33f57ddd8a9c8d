import { fixedPalette, pairs } from './palettes';
import { templatesOf } from './template';

/** On Korean mulberry paper; light only. */
// biome-ignore format: a template reads as one card
export const HANJI = templatesOf('basic', [
  {
    id: 'hanjibaekja', name: { ko: '백자 청화', en: 'Blue-and-White Porcelain' }, topic: { ko: '주일 대예배', en: 'Main worship' },
    description: {
      ko: '백자 청화. 흰 한지 결 위 코발트 청색, 아치 창, 바탕 제목',
      en: 'Blue-and-white porcelain: white hanji grain, cobalt blue, arched window, serif headings',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'editorial', symbol: 'arch', cardRadius: 0.06, headingFace: 'Batang',
      texture: { kind: 'hanji', strength: 'soft' },
    },
    palette: fixedPalette('light', {
      bg: 'F7F6F1', ink: '16233F', body: '3A465E', muted: '586176', accent: '1F4E9C', accentSoft: 'E1E7F1', hairline: 'D5D7D6', panel: 'FDFDFA',
      deep: '183566', onDeep: 'FBFBF6', onDeepMuted: 'CDD8EB', deepAccent: 'AFCBF7',
      points: pairs('E1E7F1/1F4E9C', 'E3ECEC/2A6270', 'ECE7DA/6B5A33'),
    }),
  },
  {
    id: 'hanjimuk', name: { ko: '먹과 한지', en: 'Ink on Hanji' }, topic: { ko: '강해·묵상', en: 'Exposition & meditation' },
    description: {
      ko: '먹과 한지. 결이 짙은 한지에 번진 청먹 한 점, 바탕 제목',
      en: 'Ink on hanji: one drop of blue-black ink on strongly grained hanji, serif headings',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'minimal', symbol: 'dot', checkShape: 'rect', cardRadius: 0.04,
      headingFace: 'Batang', texture: { kind: 'hanji', strength: 'medium' },
    },
    palette: fixedPalette('light', {
      bg: 'F4EFE3', ink: '1A1A1A', body: '3A3936', muted: '59564F', accent: '3D4F63', accentSoft: 'E0DFD8', hairline: 'CFC8B7', panel: 'FAF7EE',
      deep: '23262A', onDeep: 'F6F2E7', onDeepMuted: 'CBC9C1', deepAccent: 'B4C4D6',
      points: pairs('E0E0DB/3D4F63', 'E9DFCB/66502E'),
    }),
  },
  {
    id: 'hanjijjok', name: { ko: '쪽빛 한지', en: 'Indigo Hanji' }, topic: { ko: '주일 설교', en: 'Sunday sermon' },
    description: {
      ko: '쪽빛 한지. 한지에 물들인 쪽빛, 둥근 빛 속의 십자가',
      en: 'Indigo hanji: indigo dyed into hanji, a cross in a ring of light',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'editorial', symbol: 'emblem', emblem: { icon: 'cross', frame: 'halo' },
      cardRadius: 0.06, texture: { kind: 'hanji', strength: 'soft' },
    },
    palette: fixedPalette('light', {
      bg: 'F3F4F1', ink: '171E40', body: '3A4160', muted: '585E77', accent: '2E3F8F', accentSoft: 'DFE2EF', hairline: 'D2D5D8', panel: 'FBFBFA',
      deep: '1B2559', onDeep: 'F8F9FC', onDeepMuted: 'C9CFEA', deepAccent: 'B3C0FA',
      points: pairs('DEE2F1/2E3F8F', 'DCE8EC/265F75', 'E8E2EE/5A4480'),
    }),
  },
  {
    id: 'hanjisol', name: { ko: '솔잎 한지', en: 'Pine Hanji' }, topic: { ko: '새가족·교제', en: 'Newcomers & fellowship' },
    description: {
      ko: '솔잎 한지. 한지 위 솔잎 초록과 나무껍질빛, 소나무, 둥근 카드',
      en: 'Pine hanji: pine green and bark on hanji, a pine tree, round cards',
    },
    decor: { container: 'box', titleStyle: 'center', cardStyle: 'tint' },
    style: {
      family: 'pastel', symbol: 'emblem', emblem: { icon: 'tree-pine', frame: 'halo' },
      checkShape: 'roundRect', cardRadius: 0.16, texture: { kind: 'hanji', strength: 'soft' },
    },
    palette: fixedPalette('light', {
      bg: 'F5F3EA', ink: '1B2C20', body: '3D4C40', muted: '586356', accent: '2E5E3E', accentSoft: 'E0E8D8', hairline: 'D5D5C3', panel: 'FCFBF5',
      deep: '1F3D2A', onDeep: 'F9F8EE', onDeepMuted: 'CEDCCA', deepAccent: 'C3DDA0',
      points: pairs('DDE8D6/2E5E3E', 'EEE3CC/71531E', 'DAE6E4/275E5C'),
    }),
  },
  {
    id: 'hanjimosi', name: { ko: '모시 결', en: 'Ramie Weave' }, topic: { ko: '추모·위로', en: 'Remembrance & comfort' },
    description: {
      ko: '모시 결. 모시처럼 수수한 회백색과 삼베빛, 깃털, 바탕 제목',
      en: 'Ramie weave: the plain gray-white of ramie with hemp brown, a feather, serif headings',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'minimal', symbol: 'emblem', emblem: { icon: 'feather', frame: 'halo' },
      checkShape: 'ellipse', cardRadius: 0.04, headingFace: 'Batang', texture: { kind: 'hanji', strength: 'soft' },
    },
    palette: fixedPalette('light', {
      bg: 'F2F1EC', ink: '2A2721', body: '49453C', muted: '615C51', accent: '6A5838', accentSoft: 'E6E1D3', hairline: 'D3CFC3', panel: 'FAF9F5',
      deep: '3A362E', onDeep: 'F7F5EE', onDeepMuted: 'D6D1C3', deepAccent: 'DCC9A0',
      points: pairs('E6E1D3/6A5838', 'E0E2DF/4C5853'),
    }),
  },
  {
    id: 'hanjisalgu', name: { ko: '살구빛 한지', en: 'Apricot Hanji' }, topic: { ko: '가정·감사', en: 'Family & gratitude' },
    description: {
      ko: '살구빛 한지. 살구빛 한지와 감빛 표지, 둥근 동심원, 바탕 제목',
      en: 'Apricot hanji: apricot hanji and a persimmon cover, concentric rings, serif headings',
    },
    decor: { container: 'rule', titleStyle: 'bleed', cardStyle: 'tint' },
    style: {
      family: 'editorial', symbol: 'lens', cardRadius: 0.06, headingFace: 'Batang',
      texture: { kind: 'hanji', strength: 'medium' },
    },
    palette: fixedPalette('light', {
      bg: 'FAF2E8', ink: '35201A', body: '543C32', muted: '6C5347', accent: '9A4A28', accentSoft: 'F5E0CD', hairline: 'E3CFBA', panel: 'FFFAF3',
      deep: '5A2C1B', onDeep: 'FFF6EC', onDeepMuted: 'EFD5C2', deepAccent: 'F9C29A',
      points: pairs('F6DFCB/8F4424', 'EFE6C6/6C5A16', 'F5DEDC/923C42'),
    }),
  },
  {
    id: 'hanjicheongja', name: { ko: '청자 한지', en: 'Celadon Hanji' }, topic: { ko: '성경공부', en: 'Bible study' },
    description: {
      ko: '청자 한지. 청자의 비색 한지, 아치 창 안의 펼친 성경',
      en: 'Celadon hanji: celadon hanji, an open Bible in an arched window',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'editorial', symbol: 'emblem', emblem: { icon: 'book-open', frame: 'window' },
      cardRadius: 0.06, texture: { kind: 'hanji', strength: 'soft' },
    },
    palette: fixedPalette('light', {
      bg: 'F0F5F1', ink: '16302C', body: '38504B', muted: '516560', accent: '2A6B62', accentSoft: 'DAE9E2', hairline: 'CBD9D1', panel: 'FAFCFA',
      deep: '1D4640', onDeep: 'F6FBF8', onDeepMuted: 'C9E0D8', deepAccent: 'ABDDCB',
      points: pairs('D6E8E0/27645B', 'E6EAD5/56632A', 'DBE5EC/345C78'),
    }),
  },
  {
    id: 'hanjiodong', name: { ko: '오동꽃 한지', en: 'Paulownia Hanji' }, topic: { ko: '기도회·수요예배', en: 'Prayer meeting & midweek' },
    description: {
      ko: '오동꽃 한지. 오동꽃의 연보라 한지, 둥근 빛 속의 새',
      en: 'Paulownia hanji: hanji in the pale violet of paulownia, a bird in a ring of light',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'minimal', symbol: 'emblem', emblem: { icon: 'bird', frame: 'halo' },
      checkShape: 'ellipse', cardRadius: 0.08, texture: { kind: 'hanji', strength: 'soft' },
    },
    palette: fixedPalette('light', {
      bg: 'F5F3F6', ink: '261E3A', body: '474059', muted: '625B73', accent: '5A4686', accentSoft: 'E6E1EF', hairline: 'D8D3DE', panel: 'FCFBFD',
      deep: '33284F', onDeep: 'F9F7FC', onDeepMuted: 'D5CDE6', deepAccent: 'CDBBF2',
      points: pairs('E5DFF0/5A4686', 'EFE0EA/7F3F69', 'DFE4F0/40548A'),
    }),
  },
  {
    id: 'hanjijindallae', name: { ko: '진달래 한지', en: 'Azalea Hanji' }, topic: { ko: '여전도회·봄 예배', en: 'Spring & women’s ministry' },
    description: {
      ko: '진달래 한지. 진달래 분홍이 스민 한지, 봄꽃 한 송이, 바탕 제목',
      en: 'Azalea hanji: hanji steeped in azalea pink, a spring flower, serif headings',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'editorial', symbol: 'emblem', emblem: { icon: 'flower-2', frame: 'halo' },
      cardRadius: 0.08, headingFace: 'Batang', texture: { kind: 'hanji', strength: 'soft' },
    },
    palette: fixedPalette('light', {
      bg: 'F8F2F1', ink: '351C24', body: '553E45', muted: '6F575E', accent: '93384E', accentSoft: 'F3DFE3', hairline: 'E2D2D2', panel: 'FEFAFA',
      deep: '58212F', onDeep: 'FFF7F7', onDeepMuted: 'EDD0D6', deepAccent: 'F8B6C6',
      points: pairs('F4DDE2/93384E', 'E2E9D8/4B6330', 'F4E5D2/80541F'),
    }),
  },
  {
    id: 'hanjihaneul', name: { ko: '하늘 한지', en: 'Sky Hanji' }, topic: { ko: '찬양예배·주일 오후', en: 'Praise & afternoon service' },
    description: {
      ko: '하늘 한지. 맑은 하늘빛 한지, 구름 사이의 해, 둥근 카드',
      en: 'Sky hanji: hanji in clear sky blue, the sun between clouds, round cards',
    },
    decor: { container: 'box', titleStyle: 'center', cardStyle: 'tint' },
    style: {
      family: 'pastel', symbol: 'emblem', emblem: { icon: 'cloud-sun', frame: 'halo' },
      checkShape: 'roundRect', cardRadius: 0.2, texture: { kind: 'hanji', strength: 'soft' },
    },
    palette: fixedPalette('light', {
      bg: 'F2F6F8', ink: '162B40', body: '3A4E61', muted: '546575', accent: '2A5C88', accentSoft: 'DDE9F2', hairline: 'D0DBE2', panel: 'FBFDFE',
      deep: '1F4263', onDeep: 'F8FBFE', onDeepMuted: 'CDDFEE', deepAccent: 'B4DBFA',
      points: pairs('D9E8F3/2A5C88', 'F4EBCF/8F5A0A', 'DAECE8/24665C'),
    }),
  },
]);
