import { findLayout, type LayoutId, type SlideContent, type SlideIntent, type SlideItem, type SlideLocale, type SlideSpec } from '../../src/deck';

/** One sermon on Psalm 23: every layout with its fewest and its most items, and the variants that families draw apart. */
export function sampleSermon(locale: SlideLocale): SlideSpec[] {
  const t = (korean: string, english: string) => (locale === 'ko' ? korean : english);
  /** "label|text" */
  const item = (korean: string, english: string, more: Partial<SlideItem> = {}): SlideItem => {
    const [text = '', label = ''] = t(korean, english).split('|').reverse();
    return { label, text, ...more };
  };
  const psalm = (verses: string) => `${t('시편', 'Psalm')} 23:${verses}`;

  const verses = [
    item('1 여호와는 나의 목자시니 내가 부족함이 없으리로다', '1 The LORD is my shepherd; I shall not want.'),
    item('2 그가 나를 푸른 초장에 누이시며 쉴만한 물 가으로 인도하시는도다', '2 He maketh me to lie down in green pastures: he leadeth me beside the still waters.'),
    item(
      '3 내 영혼을 소생시키시고 자기 이름을 위하여 의의 길로 인도하시는도다',
      "3 He restoreth my soul: he leadeth me in the paths of righteousness for his name's sake.",
    ),
  ];
  const points = [
    item('채우시는 목자|오늘 필요한 것을 아시고 먹이십니다', 'He provides|He knows what we need today', { short: t('공급', 'Provide'), icon: 'wheat' }),
    item('이끄시는 목자|앞서 걸으시며 바른 길로 인도하십니다', 'He leads|He walks ahead on the right path', { short: t('인도', 'Lead'), icon: 'compass' }),
    item('함께하시는 목자|골짜기에서도 곁을 떠나지 않으십니다', 'He stays|He is near in the darkest valley', { short: t('동행', 'Stay'), icon: 'heart-handshake' }),
    item('높이시는 목자|원수 앞에서 상을 차려 주십니다', 'He honors|He sets a table before our foes', { short: t('잔치', 'Honor'), icon: 'crown' }),
    item('맞으시는 목자|영원한 집으로 데려가십니다', 'He welcomes|He brings us home for ever', { short: t('본향', 'Home'), icon: 'house' }),
  ];
  const stations = [
    item('초장|지친 몸이 쉼을 얻습니다', 'Pasture|The weary find rest', { icon: 'sprout' }),
    item('물가|영혼이 다시 살아납니다', 'Waters|The soul is restored', { icon: 'droplets' }),
    item('골짜기|두려움 속에서 주를 봅니다', 'Valley|Fear meets his presence', { icon: 'mountain' }),
    item('식탁|잔이 넘치도록 받습니다', 'Table|The cup runs over', { icon: 'wine' }),
    item('집|주와 영원히 삽니다', 'Home|We dwell with him', { icon: 'house' }),
    item('찬양|받은 은혜를 노래합니다', 'Praise|We sing of his grace', { icon: 'music' }),
  ];
  const practices = [
    item('아침|시편 23편을 소리 내어 읽기', 'Morning|Read Psalm 23 aloud'),
    item('점심|염려 한 가지를 적어 맡기기', 'Noon|Write down one worry and hand it over'),
    item('저녁|감사한 일 세 가지 나누기', 'Evening|Share three things you are thankful for'),
    item('수요일|골짜기를 지나는 이에게 전화하기', 'Wednesday|Call someone who is in a valley'),
    item('토요일|이웃과 한 끼 식사하기', 'Saturday|Share a meal with a neighbor'),
    item('주일|십 분 일찍 와서 기도하기', 'Sunday|Come ten minutes early to pray'),
    item('날마다|잠들기 전에 1절 암송하기', 'Daily|Say verse 1 before you sleep'),
  ];
  const figures = [
    item('우리에 남은 양|목자는 이들을 들에 둡니다', 'Safe in the field|The shepherd leaves them there', { value: t('99마리', '99') }),
    item('길 잃은 양|찾을 때까지 찾아다닙니다', 'Lost|He searches until he finds it', { value: t('1마리', '1') }),
    item('목자의 양|하나도 포기하지 않습니다', 'His flock|He gives up none of them', { value: t('100마리', '100') }),
  ];
  const questions = [
    item('누가 나의 목자입니까?|나를 지으시고 이름을 아시는 여호와이십니다', 'Who is my shepherd?|The LORD, who made me and knows my name'),
    item('왜 골짜기를 지나게 하십니까?|더 좋은 초장으로 가는 길이기 때문입니다', 'Why the valley?|It is the way to better pasture'),
    item('나는 무엇을 해야 합니까?|그 음성을 듣고 한 걸음 따르면 됩니다', 'What must I do?|Hear his voice and take one step'),
  ];
  const idea = [
    item('목자가 함께하시면 골짜기도 길이 됩니다', 'With the Shepherd, even the valley becomes a road'),
    item('평안은 형편이 아니라 동행에서 옵니다', 'Peace comes from his presence, not from our circumstances'),
  ];
  const asked = [item('나는 지금 누구의 음성을 따라 걷고 있습니까?', 'Whose voice am I following today?'), idea[1]!];
  const contrast = [
    item(
      '삯꾼|이리가 오는 것을 보면 양을 버리고 달아납니다. 양이 제 것이 아니기 때문입니다.',
      'The hired hand|He sees the wolf coming and runs, because the sheep are not his own.',
    ),
    item('선한 목자|양의 이름을 하나하나 부르고, 양을 위하여 자기 목숨을 버립니다.', 'The good shepherd|He calls each sheep by name and lays down his life for them.'),
  ];
  const detail = [
    item('목자는 양보다 먼저 양의 필요를 아십니다', 'The Shepherd knows our need before we do', { value: 'key' }),
    { ...verses[1]!, label: psalm('2'), value: 'verse' },
    item('오늘의 염려 하나를 목자께 맡기십시오', "Hand one of today's worries to him", { value: 'apply' }),
  ];
  const credits = [item(psalm('1-6'), psalm('1-6')), item('김은혜 목사', 'Rev. Grace Kim'), item('2026-05-10', '2026-05-10')];
  const years = stations.map((station, i) => ({ ...station, value: t(`${[2, 3, 4, 5, 6, 6][i]}절`, `v. ${[2, 3, 4, 5, 6, 6][i]}`) }));
  const prayer = item(
    '선한 목자이신 주님, 골짜기에서도 주의 음성을 듣고 따르게 하소서. 아멘.',
    'Good Shepherd, let us hear your voice and follow you, even in the valley. Amen.',
  );
  const quotation = item('아우구스티누스|주님 안에서 쉬기까지 우리 마음은 쉼을 얻지 못합니다', 'Augustine|Our heart is restless until it rests in you');
  const cover = { lead: idea[0]!.text, points: points.slice(0, 3).map(({ short, label }) => ({ word: short!, title: label })) };
  const emphasis = [t('골짜기', 'valley'), t('먼저', 'before'), t('음성', 'voice')];
  const firstPoint = t('첫째 · 채우시는 목자', 'Point 1 · He provides');

  const slides: SlideSpec[] = [];
  const add = (id: string, layout: LayoutId, intent: SlideIntent, content: Omit<SlideContent, 'notes'>) => {
    const rest = { layoutLocked: false, sourceKind: 'body', included: true, imageId: null, imagePlacement: 'right' } as const;
    slides.push({ v: 3, id, intent, layout, content: { emphasis, pointTotal: 3, notes: '', ...content }, ...rest });
  };
  /** With its fewest and its most items, and any count between that is drawn another way. */
  const show = (
    layout: LayoutId,
    intent: SlideIntent,
    heading: string,
    items: SlideItem[],
    more: (count: number) => Partial<SlideContent> = () => ({}),
    between: number[] = [],
  ) => {
    const { minItems, maxItems } = findLayout(layout)!;
    for (const count of new Set([minItems, ...between, maxItems])) add(`${layout}-${count}`, layout, intent, { heading, items: items.slice(0, count), ...more(count) });
  };

  show('titleCenter', 'title', t('여호와는 나의 목자시니', 'The Lord Is My Shepherd'), credits, (count) => (count ? { cover } : {}));
  show('verseQuote', 'verse', t('오늘의 말씀', "Today's reading"), verses, (count) => ({ reference: psalm(count > 1 ? `1-${count}` : '1') }), [2]);
  show('bigIdeaHero', 'bigIdea', t('오늘의 주제', 'The big idea'), idea);
  show('pointPillars', 'pillars', t('목자는 어떤 분이신가', 'Who the Shepherd is'), points, undefined, [3]);
  show('pointDivider', 'divider', t('앞서 걸으며 이끄시는 목자', 'He walks ahead and leads'), [
    item('둘째 대지|', 'Second point|', { value: '2/3', short: t('인도', 'Lead') }),
  ]);
  show('pointDetail', 'pointDetail', firstPoint, detail, undefined, [2]);
  add('pointDetail-noVerse', 'pointDetail', 'pointDetail', { heading: firstPoint, items: [detail[0]!, detail[2]!] });
  add('pointDetail-reference', 'pointDetail', 'pointDetail', { heading: firstPoint, items: detail.with(1, { ...detail[1]!, text: '' }) });
  show('flowArrows', 'flow', t('양이 걷는 길', 'The way of the sheep'), stations, undefined, [4]);
  show('recapNumbers', 'recap', t('다시 보기', 'Looking back'), stations, undefined, [3]);
  show('checklist', 'checklist', t('이번 주에 할 일', 'To do this week'), practices, undefined, [4]);
  add('response', 'bigIdeaHero', 'bigIdea', {
    heading: t('결단', 'Response'),
    items: [item('이번 주, 목자의 음성을 따라 한 걸음 내딛겠습니다', 'This week I will follow his voice one step further')],
  });
  add('prayer', 'bulletsText', 'prayer', { heading: t('함께 드리는 기도', 'Let us pray'), items: [prayer] });
  show('sectionBand', 'section', t('골짜기를 지날 때', 'Through the valley'), [item(psalm('4'), psalm('4'))]);
  show('statementHero', 'statement', t('기억할 한 문장', 'One line to remember'), idea);
  show('bulletsText', 'summary', t('한 주간의 묵상', 'A week with the psalm'), practices);
  show('verseExplainSplit', 'verseExplain', t('푸른 초장과 쉴만한 물가', 'Green pastures, still waters'), [verses[1]!, points[0]!, points[1]!], () => ({
    reference: psalm('2'),
  }));
  show('quoteCard', 'quote', t('믿음의 선배가 남긴 말', 'A word from the past'), [quotation]);
  show('cardsRow', 'summary', t('목자가 하시는 일', 'What the Shepherd does'), points);
  show('stepsChevron', 'steps', t('쉼에서 집까지', 'From rest to home'), stations);
  show('timelineLine', 'timeline', t('시편 23편의 하루', 'A day in Psalm 23'), years);
  show('iconGrid', 'iconGrid', t('시편 23편의 장면들', 'Scenes of the psalm'), stations);
  show('contrastTwoCol', 'contrast', t('삯꾼과 선한 목자', 'Two kinds of shepherd'), contrast);
  show('qaStack', 'qa', t('묻고 답하기', 'Questions and answers'), questions);
  for (const layout of ['bigNumber', 'numberBars', 'statCallout'] as const) show(layout, 'number', t('목자의 셈법', 'How a shepherd counts'), figures);
  show('questionHero', 'question', t('오늘의 질문', "Today's question"), asked);
  show('cycleRing', 'cycle', t('날마다 되풀이되는 은혜', 'Grace, day after day'), stations, () => ({ subheading: t('목자와 함께', 'With the Shepherd') }));
  show('pyramidStack', 'pyramid', t('신뢰가 자라는 자리', 'Where trust grows'), stations);
  show('photoSplit', 'statement', t('묵상 · 유다 광야의 골짜기', 'Reflection · A valley in Judah'), idea);
  return slides;
}
