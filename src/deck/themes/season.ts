import { buildPalettePair, pairs } from './palettes';
import { templatesOf } from './template';

/** The five great seasons of the church year. */
// biome-ignore format: a template reads as one card
export const GREAT_FEASTS = templatesOf('season', [
  {
    id: 'christmas', name: { ko: '베들레헴 별', en: 'Star of Bethlehem' }, topic: { ko: '대림·성탄', en: 'Advent & Christmas' },
    description: {
      ko: '베들레헴 별. 전나무 초록 밤하늘의 금빛 별, 가는 테두리, 바탕 제목',
      en: 'Star of Bethlehem: a gold star in a fir-green night, a thin frame, serif headings',
    },
    decor: { container: 'box', titleStyle: 'bleed', cardStyle: 'tint' },
    style: {
      family: 'editorial', symbol: 'star', motif: 'frame', markIcon: 'star',
      cardRadius: 0.06, headingFace: 'Batang', preferredLayouts: ['verseQuote', 'statementHero', 'timelineLine'],
    },
    palette: buildPalettePair('light', {
      bg: 'FBF8F0', ink: '16301F', body: '3C4D40', muted: '616D5F', accent: '8A5D00', accentSoft: 'F3E9CC', hairline: 'E3DAC0', panel: 'FFFEFA',
      deep: '0F3324', onDeep: 'FFFAEB', onDeepMuted: 'CFE0CF', deepAccent: 'EBC566',
      points: pairs('F3E9CC/7D5400'),
    }),
  },
  {
    id: 'easter', name: { ko: '빈 무덤과 아침', en: 'Empty Tomb at Morning' }, topic: { ko: '부활주일', en: 'Easter' },
    description: {
      ko: '빈 무덤과 아침. 새순 초록과 아침 햇살, 돌이 굴려진 빈 무덤',
      en: 'Empty tomb at morning: spring green and morning sun, the empty tomb with its stone rolled away',
    },
    decor: { container: 'rule', titleStyle: 'bleed', cardStyle: 'paper' },
    style: {
      family: 'pastel', symbol: 'tomb', markIcon: 'sunrise', checkShape: 'ellipse',
      cardRadius: 0.2, preferredLayouts: ['statementHero', 'verseQuote', 'stepsChevron'],
    },
    palette: buildPalettePair('light', {
      bg: 'FDFEFB', ink: '1F3010', body: '44543A', muted: '647258', accent: '4D7C0F', accentSoft: 'EDF6DC', hairline: 'E0E9D2', panel: 'FFFFFF',
      deep: '2C4A1C', onDeep: 'FFFFFF', onDeepMuted: 'DCEBC8', deepAccent: 'FDE68A',
      points: pairs('E6F3CF/446E0C', 'FDF2C4/9C5800', 'FDE6DC/A5462A', 'E2EFFA/27639B'),
    }),
  },
  {
    id: 'lent', name: { ko: '가는 십자가와 40일', en: 'Slim Cross and 40 Days' }, topic: { ko: '사순절·고난주간', en: 'Lent & Holy Week' },
    description: {
      ko: '가는 십자가와 40일. 잿빛과 보라, 가는 십자가와 마흔 개의 점, 바탕 제목',
      en: 'Slim cross and 40 days: ash and purple, a slim cross over forty dots, serif headings',
    },
    decor: { container: 'rule', titleStyle: 'bleed', cardStyle: 'paper' },
    style: {
      family: 'minimal', symbol: 'cross', markIcon: 'cross', checkShape: 'rect', cardRadius: 0.04,
      headingFace: 'Batang', preferredLayouts: ['verseQuote', 'bulletsText', 'checklist'],
    },
    palette: buildPalettePair('light', {
      bg: 'F5F3F7', ink: '251B33', body: '494056', muted: '6B6378', accent: '6B3FA0', accentSoft: 'E8E0F1', hairline: 'DAD4E2', panel: 'FCFBFD',
      deep: '261A38', onDeep: 'F4F0F9', onDeepMuted: 'C8BDD8', deepAccent: 'BFA2E6',
      points: pairs('E8E0F1/6B3FA0'),
    }),
  },
  {
    id: 'pentecost', name: { ko: '불의 혀 포스터', en: 'Tongues-of-Fire Poster' }, topic: { ko: '성령강림·선교', en: 'Pentecost & mission' },
    description: {
      ko: '불의 혀 포스터. 붉은 바탕에 타오르는 다섯 불꽃, 주황과 금빛 색 블록',
      en: 'Tongues-of-fire poster: five flames on red, blocks of orange and gold',
    },
    decor: { container: 'box', titleStyle: 'bleed', cardStyle: 'tint' },
    style: {
      family: 'poster', symbol: 'flame', markIcon: 'flame', checkShape: 'rect',
      numberShape: 'square', cardRadius: 0.06, preferredLayouts: ['statementHero', 'cardsRow', 'iconGrid'],
    },
    palette: buildPalettePair('light', {
      bg: 'FFF7F2', ink: '33100C', body: '57302A', muted: '7C5750', accent: 'B3261E', accentSoft: 'FCE3D9', hairline: 'F0D8CD', panel: 'FFFFFF',
      deep: '8F1D17', onDeep: 'FFFFFF', onDeepMuted: 'F8CFC6', deepAccent: 'FFC24B',
      points: pairs('B3261E/FFFFFF', 'FFC24B/33100C', '33100C/FFFFFF', 'FF9A62/33100C'), pop: ['FFC24B', 'FF8A4C', 'FFE08A', 'F2554C'], poster: true,
    }),
  },
  {
    id: 'thanksgiving', name: { ko: '밀 이삭과 들판', en: 'Wheat and Fields' }, topic: { ko: '추수감사', en: 'Thanksgiving' },
    description: {
      ko: '밀 이삭과 들판. 황금 들판과 밀 이삭, 흙빛 표지, 바탕 제목',
      en: 'Wheat and fields: golden fields and ears of wheat, an earth-brown cover, serif headings',
    },
    decor: { container: 'rule', titleStyle: 'bleed', cardStyle: 'tint' },
    style: {
      family: 'editorial', symbol: 'wheat', markIcon: 'wheat', cardRadius: 0.06,
      headingFace: 'Batang', preferredLayouts: ['cardsRow', 'iconGrid', 'bigNumber'],
    },
    palette: buildPalettePair('light', {
      bg: 'FBF3E0', ink: '33230E', body: '57442A', muted: '756040', accent: '8F530C', accentSoft: 'F3E2BD', hairline: 'E4D2A9', panel: 'FFFBF0',
      deep: '4A2C12', onDeep: 'FFF6E0', onDeepMuted: 'E8D3AB', deepAccent: 'F2C063',
      points: pairs('F3E2BD/834B0A'),
    }),
  },
]);

/** The other Sundays with a name of their own. */
// biome-ignore format: a template reads as one card
export const SPECIAL_SUNDAYS = templatesOf('season', [
  {
    id: 'epiphany', name: { ko: '동방의 빛', en: 'Light from the East' }, topic: { ko: '주현절', en: 'Epiphany' },
    description: {
      ko: '동방의 빛. 짙은 쪽빛 밤과 금빛 별무리, 바탕 제목',
      en: 'Light from the East: golden starlight in a deep blue night, serif headings',
    },
    decor: { container: 'rule', titleStyle: 'bleed', cardStyle: 'paper' },
    style: {
      family: 'editorial', symbol: 'emblem', emblem: { icon: 'sparkles', frame: 'halo' },
      motif: 'stars', cardRadius: 0.06, headingFace: 'Batang',
    },
    palette: buildPalettePair('light', {
      bg: 'F5F7FC', ink: '141E42', body: '3B4668', muted: '5E6884', accent: '1E40AF', accentSoft: 'E1E7F8', hairline: 'D8DEEE', panel: 'FFFFFF',
      deep: '121C4D', onDeep: 'FFFFFF', onDeepMuted: 'C7D0F0', deepAccent: 'F5D478',
      points: pairs('E1E7F8/1E40AF'),
    }),
  },
  {
    id: 'palmsunday', name: { ko: '호산나 종려', en: 'Hosanna Palms' }, topic: { ko: '종려주일', en: 'Palm Sunday' },
    description: {
      ko: '호산나 종려. 종려 잎의 초록과 햇살빛, 아래로 이어지는 물결, 둥근 카드',
      en: 'Hosanna palms: palm green and sunlight, a wave along the foot, round cards',
    },
    decor: { container: 'box', titleStyle: 'center', cardStyle: 'tint' },
    style: {
      family: 'pastel', symbol: 'emblem', emblem: { icon: 'leaf', frame: 'halo' }, motif: 'wave',
      checkShape: 'roundRect', cardRadius: 0.18,
    },
    palette: buildPalettePair('light', {
      bg: 'F6F9F3', ink: '1A2E19', body: '3E523B', muted: '5D6F59', accent: '2F6B2F', accentSoft: 'E2EFDA', hairline: 'D7E4CF', panel: 'FFFFFF',
      deep: '1F4423', onDeep: 'FFFFFF', onDeepMuted: 'CFE5C9', deepAccent: 'CBE58A',
      points: pairs('DFEFD7/2F6B2F', 'F6EFCB/915C00', 'F8E1DA/A03A28'),
    }),
  },
  {
    id: 'communion', name: { ko: '떡과 잔', en: 'Bread and Cup' }, topic: { ko: '성찬주일', en: 'Communion Sunday' },
    description: {
      ko: '떡과 잔. 포도주빛과 떡의 밀색, 아치 창 안의 잔, 바탕 제목',
      en: 'Bread and cup: wine red and the wheat of bread, a cup in an arched window, serif headings',
    },
    decor: { container: 'rule', titleStyle: 'bleed', cardStyle: 'paper' },
    style: {
      family: 'editorial', symbol: 'emblem', emblem: { icon: 'wine', frame: 'window' },
      cardRadius: 0.06, headingFace: 'Batang',
    },
    palette: buildPalettePair('light', {
      bg: 'FAF6F2', ink: '2E151C', body: '534046', muted: '745F64', accent: '7F1D3A', accentSoft: 'F3E2E3', hairline: 'E6D9D2', panel: 'FFFDFB',
      deep: '47101F', onDeep: 'FFF7F0', onDeepMuted: 'E8CCCB', deepAccent: 'EBC891',
      points: pairs('F3E0E3/7F1D3A', 'F4E8D2/7D5718'),
    }),
  },
  {
    id: 'baptism', name: { ko: '물과 비둘기', en: 'Water and Dove' }, topic: { ko: '세례·입교', en: 'Baptism & confirmation' },
    description: {
      ko: '물과 비둘기. 맑은 물빛과 잔물결, 둥근 빛 속의 비둘기',
      en: 'Water and dove: clear water blue with ripples, a dove in a ring of light',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'minimal', symbol: 'emblem', emblem: { icon: 'bird', frame: 'halo' }, motif: 'wave',
      checkShape: 'ellipse', cardRadius: 0.12,
    },
    palette: buildPalettePair('light', {
      bg: 'F4F9FB', ink: '0F2B38', body: '37525E', muted: '566F7A', accent: '0B6E8E', accentSoft: 'DCEFF6', hairline: 'D2E4EB', panel: 'FFFFFF',
      deep: '0A3A4F', onDeep: 'FFFFFF', onDeepMuted: 'C2E0EC', deepAccent: '8FDCF5',
      points: pairs('DAEEF6/0A6482', 'DDF2EE/176B60'),
    }),
  },
  {
    id: 'kingdomtide', name: { ko: '자라는 초록', en: 'Growing Green' }, topic: { ko: '성령강림 후 절기', en: 'Season after Pentecost' },
    description: {
      ko: '자라는 초록. 자라는 새싹의 초록, 모서리 꺾쇠, 둥근 카드',
      en: 'Growing green: the green of a growing shoot, corner brackets, round cards',
    },
    decor: { container: 'box', titleStyle: 'bleed', cardStyle: 'tint' },
    style: {
      family: 'pastel', symbol: 'emblem', emblem: { icon: 'sprout', frame: 'halo' },
      checkShape: 'roundRect', cardRadius: 0.16, accentShape: 'corner',
    },
    palette: buildPalettePair('light', {
      bg: 'F5F9F4', ink: '15301F', body: '3A5243', muted: '5A7062', accent: '1F7A4A', accentSoft: 'DFF0E4', hairline: 'D5E5D8', panel: 'FFFFFF',
      deep: '13402B', onDeep: 'FFFFFF', onDeepMuted: 'C6E4D1', deepAccent: '9BE3AE',
      points: pairs('DAF0E0/1A6B40', 'E9F2CF/566A12', 'D8EEF0/146873'),
    }),
  },
  {
    id: 'firstfruits', name: { ko: '첫 열매', en: 'First Fruits' }, topic: { ko: '맥추감사주일', en: 'First-fruits thanksgiving' },
    description: {
      ko: '첫 열매. 풋보리의 연두와 여름 해, 위쪽 띠, 바탕 제목',
      en: 'First fruits: young barley and the summer sun, a rule along the top, serif headings',
    },
    decor: { container: 'rule', titleStyle: 'bleed', cardStyle: 'tint' },
    style: {
      family: 'editorial', symbol: 'emblem', emblem: { icon: 'sun', frame: 'halo' },
      motif: 'topRule', cardRadius: 0.06, headingFace: 'Batang',
    },
    palette: buildPalettePair('light', {
      bg: 'FBF9EE', ink: '2A2C10', body: '4C4E30', muted: '6C6D4C', accent: '5F6D10', accentSoft: 'EFF0CF', hairline: 'E2E0C2', panel: 'FFFEF8',
      deep: '383F12', onDeep: 'FFFDEB', onDeepMuted: 'DEE0B6', deepAccent: 'F2D85C',
      points: pairs('EEF0CB/57640E', 'F9ECC0/7D5C05', 'F8E2CF/99491A'),
    }),
  },
  {
    id: 'childrenday', name: { ko: '푸른 오월', en: 'Blue May' }, topic: { ko: '어린이주일', en: "Children's Sunday" },
    description: {
      ko: '푸른 오월. 오월의 하늘색과 무지개, 네 가지 밝은 색의 둥근 카드',
      en: 'Blue May: the sky of May and a rainbow, round cards in four bright colors',
    },
    decor: { container: 'box', titleStyle: 'center', cardStyle: 'tint' },
    style: {
      family: 'pastel', symbol: 'emblem', emblem: { icon: 'rainbow', frame: 'halo' },
      checkShape: 'ellipse', cardRadius: 0.28,
    },
    palette: buildPalettePair('light', {
      bg: 'F5FAFF', ink: '12294A', body: '3A5070', muted: '586D8A', accent: '1565C0', accentSoft: 'DFEEFD', hairline: 'D5E5F5', panel: 'FFFFFF',
      deep: '14488A', onDeep: 'FFFFFF', onDeepMuted: 'D6E8FC', deepAccent: 'FFE066',
      points: pairs('DCEDFE/135CB0', 'FFF1BF/A65200', 'DCF6E2/1C7038', 'FFE2E6/B32645'), pop: ['4FA8F7', 'FFD23F', '5FCF80', 'FF7F96'],
    }, '0E2845'),
  },
  {
    id: 'parentsday', name: { ko: '카네이션', en: 'Carnation' }, topic: { ko: '어버이주일', en: "Parents' Sunday" },
    description: {
      ko: '카네이션. 카네이션의 붉은빛과 연분홍, 꽃 한 송이, 바탕 제목',
      en: 'Carnation: carnation red and blush, a single flower, serif headings',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'editorial', symbol: 'emblem', emblem: { icon: 'flower', frame: 'halo' },
      cardRadius: 0.08, headingFace: 'Batang',
    },
    palette: buildPalettePair('light', {
      bg: 'FFF8F7', ink: '381A1E', body: '5A3F42', muted: '7B5F61', accent: 'B02A3A', accentSoft: 'FCE4E4', hairline: 'F1DAD8', panel: 'FFFFFF',
      deep: '5C1622', onDeep: 'FFF8F6', onDeepMuted: 'F2D0D0', deepAccent: 'FFB3B8',
      points: pairs('FCE1E2/A52636', 'E3EEDD/3D6633'),
    }),
  },
  {
    id: 'reformation', name: { ko: '오직 말씀', en: 'Sola Scriptura' }, topic: { ko: '종교개혁주일', en: 'Reformation Sunday' },
    description: {
      ko: '오직 말씀. 인쇄 먹과 붉은 인장, 두루마리 문장, 바탕 제목',
      en: "Sola scriptura: printer's black and a red seal with a scroll, serif headings",
    },
    decor: { container: 'rule', titleStyle: 'bleed', cardStyle: 'paper' },
    style: {
      family: 'editorial', symbol: 'emblem',
      emblem: { icon: 'scroll-text', frame: 'seal' }, motif: 'topRule', numberShape: 'square', cardRadius: 0.02, headingFace: 'Batang',
    },
    palette: buildPalettePair('light', {
      bg: 'F8F6F1', ink: '1B1815', body: '403B35', muted: '686158', accent: '9E1B1B', accentSoft: 'F1E0DB', hairline: 'DBD5C8', panel: 'FFFDF9',
      deep: '1F1A17', onDeep: 'F8F3E8', onDeepMuted: 'CFC6B6', deepAccent: 'F08A78',
      points: pairs('F1E0DB/9E1B1B'),
    }),
  },
  {
    id: 'newyear', name: { ko: '새해의 문턱', en: 'Threshold of the Year' }, topic: { ko: '송구영신·신년', en: "New Year's Eve & New Year" },
    description: {
      ko: '새해의 문턱. 자정의 남색과 금빛, 별 아래 모래시계',
      en: 'Threshold of the year: midnight blue and gold, an hourglass under the stars',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'minimal', symbol: 'emblem',
      emblem: { icon: 'hourglass', frame: 'halo' }, motif: 'stars', checkShape: 'ellipse', cardRadius: 0.06,
    },
    palette: buildPalettePair('dark', {
      bg: '10162B', ink: 'F7F3E8', body: 'CDD0DE', muted: '969CB5', accent: 'E9C46A', accentSoft: '2E2F3A', hairline: '2E3654', panel: '1A2240',
      deep: '090D1C', onDeep: 'F7F3E8', onDeepMuted: 'BCC1D4', deepAccent: 'E9C46A',
      points: pairs('2A2C3A/E9C46A'),
    }),
  },
]);
