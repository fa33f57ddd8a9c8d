import { buildPalettePair, pairs } from './palettes';
import { templatesOf } from './template';

/** The three that their families are named after. */
// biome-ignore format: a template reads as one card
export const FAMILY_ORIGINALS = templatesOf('creative', [
  {
    id: 'journey', name: { ko: '여정 지도', en: 'Journey Map' }, topic: { ko: '대지형·내러티브 설교', en: 'Point-by-point & narrative sermons' },
    description: {
      ko: '여정 지도. 지도 종이 위의 점선 길, 대지마다 정류장, 도착 깃발',
      en: 'Journey map: a dashed road on map paper, a stop for each point, a flag at the end',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'journey', checkShape: 'ellipse', cardRadius: 0.14,
    },
    palette: buildPalettePair('light', {
      bg: 'F4EFE4', ink: '22302E', body: '45504B', muted: '64695F', accent: 'B04A1A', accentSoft: 'F3E0CC', hairline: 'D9CFB9', panel: 'FFFCF5',
      deep: '1F3B3A', onDeep: 'FBF6EA', onDeepMuted: 'C9D8D0', deepAccent: 'F4B072',
      points: pairs('F6DECB/9E4115', 'D8E9E2/1F6559', 'F2E6BE/785B0A', 'DDE3F0/3B5490'),
    }),
  },
  {
    id: 'typeset', name: { ko: '한 문장 타이포', en: 'One-Line Type' }, topic: { ko: '짧고 강한 메시지', en: 'Short, strong messages' },
    description: {
      ko: '한 문장 타이포. 장마다 문장 하나, 아주 큰 굵은 글자, 주홍 한 색, 도형 거의 없음',
      en: 'One-line typography: one sentence per slide, very large heavy type, a single vermilion accent, almost no shapes',
    },
    decor: { container: 'none', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'typeset', checkShape: 'rect', cardRadius: 0,
    },
    palette: buildPalettePair('light', {
      bg: 'F3F0E8', ink: '15130F', body: '3B372F', muted: '68635A', accent: 'C2361E', accentSoft: 'F3DDD2', hairline: 'D8D3C6', panel: 'FBF9F4',
      deep: '15130F', onDeep: 'F3F0E8', onDeepMuted: 'C4BFB2', deepAccent: 'FF7A5C',
      points: pairs('F3DDD2/AE2E18'),
    }),
  },
  {
    id: 'magazine', name: { ko: '말씀 매거진', en: 'Word Magazine' }, topic: { ko: '강해·주보 연동', en: 'Expository & bulletin tie-in' },
    description: {
      ko: '말씀 매거진. 제호와 겹줄, 차례가 있는 자줏빛 표지, 단으로 나눈 본문, 바탕 제목',
      en: 'Word magazine: masthead and double rule, a burgundy cover with contents, text in columns, serif headings',
    },
    decor: { container: 'rule', titleStyle: 'bleed', cardStyle: 'paper' },
    style: {
      family: 'magazine', numberShape: 'square', cardRadius: 0.02, headingFace: 'Batang',
    },
    palette: buildPalettePair('light', {
      bg: 'FBFAF6', ink: '1D1718', body: '443C3C', muted: '6C6362', accent: '7A1F2B', accentSoft: 'F2E3E1', hairline: 'DCD7CC', panel: 'F3EFE6',
      deep: '40131B', onDeep: 'FBF6EE', onDeepMuted: 'E2CBC6', deepAccent: 'EBBE8F',
      points: pairs('F2E3E1/7A1F2B'),
    }),
  },
]);

/** Looks with an idea of their own. */
// biome-ignore format: a template reads as one card
export const CREATIVE = templatesOf('creative', [
  {
    id: 'stainedglass', name: { ko: '스테인드글라스', en: 'Stained Glass' }, topic: { ko: '대예배·절기 행사', en: 'Festive worship' },
    description: {
      ko: '스테인드글라스. 납빛 바탕에 호박·청옥·홍옥·비취색 유리 조각',
      en: 'Stained glass: panes of amber, sapphire, ruby and jade set in lead',
    },
    decor: { container: 'box', titleStyle: 'center', cardStyle: 'tint' },
    style: {
      family: 'pastel', symbol: 'blocks', motif: 'frame', checkShape: 'rect',
      numberShape: 'square', cardRadius: 0.04,
    },
    palette: buildPalettePair('dark', {
      bg: '14161F', ink: 'F6F3EC', body: 'CECBD0', muted: '9A98A5', accent: 'F2B84B', accentSoft: '322C26', hairline: '363949', panel: '1F2230',
      deep: '0B0C13', onDeep: 'F6F3EC', onDeepMuted: 'C2C0C9', deepAccent: 'F2B84B',
      points: pairs('3A2E17/F2B84B', '172C4F/7DB4FF', '431C2B/FF8FA8', '14382F/62D6A8'), pop: ['F2B84B', '5B9BF5', 'E85D7E', '45C496'],
    }),
  },
  {
    id: 'chalkboard', name: { ko: '칠판 강의', en: 'Chalkboard Lesson' }, topic: { ko: '성경공부·제자훈련', en: 'Bible study & discipleship' },
    description: {
      ko: '칠판 강의. 초록 칠판과 노란 분필, 가는 테두리',
      en: 'Chalkboard lesson: a green board and yellow chalk, a thin frame',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'editorial', motif: 'frame', markIcon: 'pen-line', checkShape: 'rect',
      cardRadius: 0.04,
    },
    palette: buildPalettePair('dark', {
      bg: '1F3A30', ink: 'F7F7EF', body: 'D8E2D8', muted: 'ABBFB2', accent: 'F6D66B', accentSoft: '37503C', hairline: '47645A', panel: '27463A',
      deep: '152A22', onDeep: 'F7F7EF', onDeepMuted: 'C6D5CA', deepAccent: 'F6D66B',
      points: pairs('37503C/F6D66B', '2A4D4C/A5DDF0', '48473F/F8BCC4'),
    }),
  },
  {
    id: 'starmap', name: { ko: '별자리 여정', en: 'Constellation Journey' }, topic: { ko: '청년·저녁 집회', en: 'Youth & evening gatherings' },
    description: {
      ko: '별자리 여정. 밤하늘의 별을 잇는 점선 길, 대지마다 다른 별빛',
      en: 'Constellation journey: a dashed path from star to star, a different starlight for each point',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'journey', motif: 'stars', checkShape: 'ellipse', cardRadius: 0.14,
    },
    palette: buildPalettePair('dark', {
      bg: '0F1730', ink: 'F1F5FF', body: 'C4CEE8', muted: '909CC0', accent: '9CC3FF', accentSoft: '1F2E54', hairline: '2D3A63', panel: '182244',
      deep: '080E20', onDeep: 'F1F5FF', onDeepMuted: 'B5C1E0', deepAccent: '9CC3FF',
      points: pairs('1E3058/9CC3FF', '38342F/F7D98B', '2F2856/C9B3FF', '143A44/86E0D2'),
    }),
  },
  {
    id: 'river', name: { ko: '강물 따라', en: 'Along the River' }, topic: { ko: '순례·간증 설교', en: 'Pilgrimage & testimony' },
    description: {
      ko: '강물 따라. 강물빛 길과 물결, 물가의 초록과 모래색 정류장',
      en: 'Along the river: a river-blue road over ripples, stops in reed green and sand',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'journey', motif: 'wave', checkShape: 'ellipse', cardRadius: 0.14,
    },
    palette: buildPalettePair('light', {
      bg: 'F3F8F8', ink: '112E35', body: '38535A', muted: '566F75', accent: '0E7490', accentSoft: 'D9EDF0', hairline: 'CFE1E2', panel: 'FFFFFF',
      deep: '0F3E4A', onDeep: 'F6FDFD', onDeepMuted: 'C1E0E4', deepAccent: '8ADFE3',
      points: pairs('D6EDF2/0C667F', 'DCEEDF/2B6A40', 'F2EAD3/765C1C', 'DEE5F6/3A569C'),
    }),
  },
  {
    id: 'nightline', name: { ko: '밤의 한 문장', en: 'One Line at Night' }, topic: { ko: '저녁 묵상·결단', en: 'Evening reflection & commitment' },
    description: {
      ko: '밤의 한 문장. 검은 바탕에 아주 큰 흰 글자, 불씨 같은 주황 한 색',
      en: 'One line at night: very large white type on black, a single ember orange',
    },
    decor: { container: 'none', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'typeset', checkShape: 'rect', cardRadius: 0,
    },
    palette: buildPalettePair('dark', {
      bg: '121212', ink: 'F5F2ED', body: 'CBC7C1', muted: '96928C', accent: 'FF6B4A', accentSoft: '33201B', hairline: '333230', panel: '1D1D1C',
      deep: '050505', onDeep: 'F5F2ED', onDeepMuted: 'BDB9B3', deepAccent: 'FF6B4A',
      points: pairs('33201B/FF6B4A'),
    }),
  },
  {
    id: 'brushstroke', name: { ko: '먹 한 획', en: 'One Brush Stroke' }, topic: { ko: '시편·묵상', en: 'Psalms & meditation' },
    description: {
      ko: '먹 한 획. 화선지 위 큰 먹빛 바탕 글자, 낙관의 붉은색',
      en: 'One brush stroke: large ink-black serif type on rice paper, the red of a seal',
    },
    decor: { container: 'none', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'typeset', checkShape: 'rect', cardRadius: 0, headingFace: 'Batang',
    },
    palette: buildPalettePair('light', {
      bg: 'F5F1E6', ink: '1A1714', body: '403A33', muted: '696155', accent: '8F1D1D', accentSoft: 'EDDFD0', hairline: 'D9D1BE', panel: 'FBF8F0',
      deep: '221E1A', onDeep: 'F5F1E6', onDeepMuted: 'CBC3B2', deepAccent: 'E89580',
      points: pairs('EDDFD0/8F1D1D'),
    }),
  },
  {
    id: 'newsletter', name: { ko: '교회 소식지', en: 'Church Newsletter' }, topic: { ko: '광고·소식·주보 연동', en: 'Announcements & bulletin' },
    description: {
      ko: '교회 소식지. 남색 제호와 겹줄, 고딕 제목, 신문처럼 나눈 단',
      en: 'Church newsletter: a navy masthead and double rule, sans headings, newspaper columns',
    },
    decor: { container: 'rule', titleStyle: 'bleed', cardStyle: 'paper' },
    style: {
      family: 'magazine', numberShape: 'square', cardRadius: 0.02,
    },
    palette: buildPalettePair('light', {
      bg: 'FAFAF7', ink: '141B2D', body: '3B4356', muted: '61687A', accent: '1E3A8A', accentSoft: 'E3E8F5', hairline: 'D9DAD8', panel: 'F0F1F0',
      deep: '16264F', onDeep: 'FFFFFF', onDeepMuted: 'CBD4EB', deepAccent: 'FFD27A',
      points: pairs('E3E8F5/1E3A8A'),
    }),
  },
  {
    id: 'riso', name: { ko: '리소 2도', en: 'Riso Two-Color' }, topic: { ko: '청년·수련회', en: 'Youth & retreats' },
    description: {
      ko: '리소 2도. 분홍과 파랑 두 잉크로 찍은 색 블록, 모서리 띠',
      en: 'Riso two-color: blocks printed in two inks, pink and blue, with a corner band',
    },
    decor: { container: 'rule', titleStyle: 'bleed', cardStyle: 'tint' },
    style: {
      family: 'poster', checkShape: 'rect', numberShape: 'square', cardRadius: 0.04, accentShape: 'band',
    },
    palette: buildPalettePair('light', {
      bg: 'FBF7F0', ink: '1B2255', body: '363C69', muted: '5C6084', accent: 'C2255C', accentSoft: 'FBE0E7', hairline: 'E7DED2', panel: 'FFFDF9',
      deep: '1E2F8F', onDeep: 'FFFFFF', onDeepMuted: 'D3D9FA', deepAccent: 'FF9EC0',
      points: pairs('C2255C/FFFFFF', '1E2F8F/FFFFFF', 'FFC2D6/1B2255'), pop: ['FF6FA5', '3450D8', 'FFC2D6'], poster: true,
    }),
  },
  {
    id: 'gallery', name: { ko: '갤러리 액자', en: 'Gallery Frame' }, topic: { ko: '성화 묵상·문화 주일', en: 'Sacred art & culture Sunday' },
    description: {
      ko: '갤러리 액자. 전시실의 흰 벽과 낡은 금빛 액자, 바탕 제목',
      en: 'Gallery frame: a white gallery wall and an old gilt frame, serif headings',
    },
    decor: { container: 'rule', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'minimal', symbol: 'emblem', emblem: { icon: 'image', frame: 'window' },
      motif: 'frame', checkShape: 'rect', numberShape: 'square', cardRadius: 0.02, headingFace: 'Batang',
    },
    palette: buildPalettePair('light', {
      bg: 'F7F6F3', ink: '201E1B', body: '46423C', muted: '6B665E', accent: '82612A', accentSoft: 'EEE7D8', hairline: 'DDD9D0', panel: 'FFFFFF',
      deep: '2B2926', onDeep: 'F7F5F0', onDeepMuted: 'D0CBC0', deepAccent: 'D9B976',
      points: pairs('EEE7D8/775826'),
    }),
  },
  {
    id: 'versecards', name: { ko: '말씀 카드', en: 'Verse Cards' }, topic: { ko: '암송·소그룹', en: 'Memory verses & small groups' },
    description: {
      ko: '말씀 카드. 크라프트지 위의 각진 암송 카드, 책갈피와 모서리 꺾쇠',
      en: 'Verse cards: square memory cards on kraft paper, a bookmark and corner brackets',
    },
    decor: { container: 'box', titleStyle: 'center', cardStyle: 'paper' },
    style: {
      family: 'pastel', symbol: 'emblem', emblem: { icon: 'bookmark', frame: 'halo' },
      checkShape: 'rect', numberShape: 'square', cardRadius: 0.03, accentShape: 'corner',
    },
    palette: buildPalettePair('light', {
      bg: 'F2EADB', ink: '2E2117', body: '504132', muted: '6C5C49', accent: '93381C', accentSoft: 'EBD9C3', hairline: 'D8C9AE', panel: 'FFFBF3',
      deep: '43291B', onDeep: 'FFF8EC', onDeepMuted: 'E4D1B8', deepAccent: 'F3BC85',
      points: pairs('F6DDCB/93381C', 'DCE5CF/435E2C', 'D9E2E8/2F5570', 'F3E3B3/72540C'),
    }),
  },
]);
