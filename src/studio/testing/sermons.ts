export const MANUSCRIPT = [
  '서론',
  '하나님은 세상을 사랑하십니다.',
  '본론',
  'I. 먼저 주신 사랑',
  '3.1 운동 때에도 교회는 이 사랑을 붙들었습니다.',
  '우리가 알기 전에 그분이 먼저 찾아오셨습니다.',
  'II. 값을 치른 사랑',
  '그리스도(메시아)는 기름 부음 받은 자(왕)입니다.',
  '그분이 십자가에서 우리의 빚을 갚으셨습니다.',
  'III. 살리는 사랑',
  '믿는 사람은 심판을 받지 않습니다.',
  '영생은 오늘 여기에서 시작됩니다.',
  '결론',
  '이번 주에 한 사람에게 그 사랑을 전합시다.',
];

export const PASSAGE = [
  '16 하나님이 세상을 이처럼 사랑하사 독생자를 주셨으니 이는 저를 믿는 자마다 멸망치 않고 영생을 얻게 하려 하심이니라',
  '17 하나님이 그 아들을 세상에 보내신 것은 세상을 심판하려 하심이 아니요 저로 말미암아 세상이 구원을 받게 하려 하심이라',
  '18 저를 믿는 자는 심판을 받지 아니하는 것이요 믿지 아니하는 자는 하나님의 독생자의 이름을 믿지 아니하므로 벌써 심판을 받은 것이니라',
];

export const sermonOf = (lines: readonly string[] = MANUSCRIPT, fields: Record<string, unknown> = {}) => ({
  title: '이처럼 사랑하사',
  sermon_type: 'one-point',
  sermon_date: '2026-12-27',
  bible_reference: '요한복음 3:16-18',
  bible_text: PASSAGE.join('\n'),
  content: lines.map((line) => `<p>${line}</p>`).join(''),
  ...fields,
});
