import type { AppLocale } from '../../platform';

export interface GreetingTemplate {
  /** By its place in the list, so new ones go to the end. */
  id: string;
  lang: AppLocale;
  text: string;
  time: 'any' | 'morning' | 'lunch' | 'afternoon' | 'evening' | 'night';
  weather: 'any' | 'clear' | 'rain' | 'snow' | 'cloudy' | 'hot' | 'cold';
  day: 'any' | 'sunday' | 'saturday' | 'monday';
  needs: readonly ('weather' | 'church' | 'stage')[];
}

/** When they fit, and the texts. `{name}` stands only at the head, before a comma. */
type Group = readonly [Partial<Pick<GreetingTemplate, 'time' | 'weather' | 'day'>>, readonly string[]];

// No particle follows a placeholder: its form would depend on the word that is filled in.
const KOREAN: readonly Group[] = [
  [
    {},
    [
      '{name}, 오늘도 말씀 곁에서 평안하시길 바랍니다.',
      '{name}, 서두르지 않으셔도 괜찮습니다.',
      '{name}, 보이지 않는 수고도 주님은 아십니다.',
      '{name}, 오늘은 한 구절만 깊이 읽어도 넉넉합니다.',
      '{name}, 전하실 말씀이 먼저 위로가 되기를 바랍니다.',
      '{name}, 잠시 숨을 고르고 시작하세요.',
      '{name}, 늘 그 자리를 지켜 주셔서 고맙습니다.',
      '{name}, 몸도 마음도 돌보며 일하세요.',
      '한 문장씩 쓰다 보면 길이 보입니다.',
      '심고 물을 주면 자라게 하시는 분이 계십니다.',
      '본문 앞에 오래 머문 시간은 헛되지 않습니다.',
      '오늘 떠오르는 성도 한 분을 위해 기도해 보세요.',
      '잘 풀리지 않을 때는 잠깐 걸어도 좋습니다.',
      '작은 생각도 적어 두면 설교의 씨앗이 됩니다.',
      '익숙한 본문에서 새 은혜를 만나시길 바랍니다.',
      '오늘 몫의 은혜는 오늘 주어집니다.',
      '모든 것을 한 편에 담지 않아도 됩니다.',
      '따뜻한 차 한 잔과 함께 말씀을 펴 보세요.',
      '듣는 이의 얼굴을 떠올리면 말이 쉬워집니다.',
      '기도로 시작한 일은 조급하지 않습니다.',
      '쉬는 것도 맡은 일의 한 부분입니다.',
      '목자에게도 목자가 계십니다.',
      '소리 내어 읽으면 본문이 새롭게 들립니다.',
      '오늘 만나는 분들에게 평안이 전해지길 바랍니다.',
      '{weekday} {timeOfDay}, 말씀과 함께 차분히 보내세요.',
    ],
  ],
  [
    { time: 'morning' },
    [
      '{name}, 새 아침의 은혜로 하루를 여세요.',
      '새벽부터 수고 많으셨습니다.',
      '맑은 정신으로 본문을 읽기 좋은 시간입니다.',
      '아침 식사도 잊지 말고 챙기세요.',
      '오늘 가장 중요한 한 가지부터 시작해 보세요.',
    ],
  ],
  [
    { time: 'lunch' },
    [
      '{name}, 점심은 든든히 드셨는지요.',
      '오전의 수고는 잠시 내려놓으세요.',
      '식사 뒤에 가볍게 걸어 보셔도 좋겠습니다.',
    ],
  ],
  [
    { time: 'afternoon' },
    [
      '{name}, 남은 오후도 평안하시길 바랍니다.',
      '잠깐 일어나 어깨를 펴 보세요.',
      '나른한 시간에는 읽던 본문을 다시 읽어도 좋습니다.',
      '오후의 만남마다 지혜가 함께하길 바랍니다.',
    ],
  ],
  [
    { time: 'evening' },
    [
      '{name}, 오늘 하루도 수고 많으셨습니다.',
      '오늘 감사했던 일 하나를 떠올려 보세요.',
      '가까운 이들과 따뜻한 저녁 보내세요.',
      '못다 한 일은 내일 이어 가셔도 됩니다.',
    ],
  ],
  [
    { time: 'night' },
    ['{name}, 늦은 시간까지 애쓰십니다.', '남은 염려는 맡기고 편히 쉬세요.', '한숨 자고 나면 문장이 더 잘 보입니다.'],
  ],
  [{}, ['{weather} {timeOfDay}, 마음은 평안하시길 바랍니다.', '바깥 기온은 {temp}, 날씨에 맞게 챙겨 입으세요.']],
  [{ weather: 'clear' }, ['하늘이 맑습니다. 잠시 창밖을 내다보세요.']],
  [{ weather: 'rain' }, ['비가 옵니다. 나가실 때 우산을 챙기세요.']],
  [{ weather: 'snow' }, ['눈이 옵니다. 오가는 길 조심하세요.']],
  [{ weather: 'cloudy' }, ['구름이 많은 날, 차분히 읽기 좋습니다.']],
  [{ weather: 'hot' }, ['지금 {temp}, 물을 자주 드세요.']],
  [{ weather: 'cold' }, ['날이 찹니다. 목을 따뜻하게 하세요.']],
  [
    {},
    [
      '오늘은 {churchSeason}, 그 뜻을 먼저 마음에 새겨 보세요.',
      '{churchSeason}, 교회와 함께 은혜를 누리시길 바랍니다.',
      '준비하시는 설교는 이제 ‘{stage}’ 차례입니다. 한 걸음씩 가시면 됩니다.',
      '최근 설교는 이제 ‘{stage}’ 차례입니다. 여기까지 잘 오셨습니다.',
    ],
  ],
  [{ day: 'sunday' }, ['{name}, 복된 주일 보내세요.', '전하신 말씀의 열매는 주님께 맡기세요.']],
  [{ day: 'saturday' }, ['주일을 앞둔 마음에 평안이 있기를 바랍니다.', '내일을 위해 목과 몸을 아껴 두세요.']],
  [{ day: 'monday' }, ['{name}, 어제 수고 많으셨습니다.', '월요일에는 조금 천천히 가셔도 좋습니다.']],
];

const ENGLISH: readonly Group[] = [
  [
    {},
    [
      '{name}, may the Word keep you company today.',
      '{name}, there is no need to hurry.',
      '{name}, the work nobody sees is seen.',
      '{name}, one verse read well is enough for today.',
      '{name}, may the message comfort you first.',
      '{name}, take a breath before you begin.',
      '{name}, thank you for staying at your post.',
      '{name}, look after yourself as well.',
      'One sentence at a time, the way appears.',
      'You plant and water; the growth is given.',
      'Time spent with the text is never wasted.',
      'Pray for one person who comes to mind today.',
      'When the words won’t come, a short walk helps.',
      'A small thought, written down, can seed a sermon.',
      'May a familiar passage surprise you.',
      'Today’s grace comes today.',
      'One sermon doesn’t have to say everything.',
      'Pour something warm and open the text.',
      'Picture your listeners, and the words grow plain.',
      'Work begun in prayer needn’t rush.',
      'Rest is part of the calling.',
      'Shepherds have a Shepherd too.',
      'Read aloud, the passage sounds new.',
      'May you bring peace to those you meet.',
      'A quiet {weekday} {timeOfDay} to you.',
    ],
  ],
  [
    { time: 'morning' },
    [
      '{name}, mercies are new this morning.',
      'A clear head is a good time to read.',
      'Don’t forget breakfast.',
      'Begin with the one thing that matters most.',
      'Let the day start slowly.',
    ],
  ],
  [
    { time: 'afternoon' },
    [
      '{name}, peace for the rest of your day.',
      'Stand up and stretch for a moment.',
      'A slow hour is good for rereading.',
      'May wisdom go with you to each meeting.',
      'Set the morning’s work down for a while.',
    ],
  ],
  [
    { time: 'evening' },
    [
      '{name}, you have done enough for today.',
      'Recall one thing to be thankful for.',
      'Enjoy the evening with those close to you.',
      'What is unfinished can wait for tomorrow.',
      'Let the day end gently.',
    ],
  ],
  [
    { time: 'night' },
    ['{name}, you are working late.', 'Hand over what worries you, and rest.', 'Sentences look clearer after sleep.'],
  ],
  [
    {},
    [
      'Peace to you on this {weather} {timeOfDay}.',
      'It is {temp} outside; dress for it.',
      'A {weather} {weekday} is a good one for reading.',
      '{temp} and {weather}; go gently.',
    ],
  ],
  [{ weather: 'clear' }, ['The sky is clear. Look up for a moment.']],
  [{ weather: 'rain' }, ['It is raining. Take an umbrella.']],
  [{ weather: 'snow', time: 'morning' }, ['Snow this morning. Mind the roads.']],
  [{ weather: 'cloudy' }, ['Gray skies suit a quiet study.']],
  [{ weather: 'hot' }, ['It is {temp}. Keep water close.']],
  [{ weather: 'cold' }, ['It is cold out. Keep your voice warm.']],
  [
    {},
    [
      'Your sermon is at “{stage}”. One step at a time.',
      'You have come as far as “{stage}”.',
      '“{stage}” is a good place to pick up from.',
      'Latest sermon: “{stage}”. Steady does it.',
    ],
  ],
  [{ day: 'sunday' }, ['{name}, a blessed Lord’s Day to you.', 'Preach, and leave the fruit to God.']],
  [{ day: 'saturday' }, ['Peace to you on the eve of Sunday.', 'Save some voice for tomorrow.']],
  [{ day: 'monday' }, ['{name}, thank you for yesterday.', 'Monday may go a little slower.']],
];

const templatesOf = (lang: AppLocale, groups: readonly Group[]): GreetingTemplate[] =>
  groups
    .flatMap(([when, texts]) => texts.map((text) => ({ ...when, text })))
    .map(({ text, time = 'any', weather = 'any', day = 'any' }, index) => {
      const uses = {
        weather: weather !== 'any' || /\{(weather|temp)\}/.test(text),
        church: text.includes('{churchSeason}'),
        stage: text.includes('{stage}'),
      };
      const needs = (['weather', 'church', 'stage'] as const).filter((need) => uses[need]);
      return { id: `${lang}-${String(index + 1).padStart(3, '0')}`, lang, text, time, weather, day, needs };
    });

export const GREETING_TEMPLATES = [...templatesOf('ko', KOREAN), ...templatesOf('en', ENGLISH)];
