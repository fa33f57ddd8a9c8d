import { dictionaryTexts } from '../../../../i18n';
import { both, named } from '../both';
import { SCREENS } from '../names';
import type { MenuManual } from '../shapes';
import { WHERE } from './where';

export const dictionary: MenuManual = {
  title: SCREENS.dictionary,
  intro: both(
    '사람, 땅, 동식물, 원어, 주제의 뜻을 AI가 풀어 줍니다. 한 번 찾은 것은 AI 없이 다시 열립니다.',
    'The AI explains people, places, plants, animals, original words and topics. What you looked up opens again without it.',
  ),
  groups: [
    {
      group: both('찾기', 'Looking up'),
      items: [
        {
          name: named(dictionaryTexts, (t) => t.search.button),
          where: WHERE.head,
          desc: both('낱말을 쓰고 누르세요.', 'Enter a term and press it.'),
        },
        {
          name: named(dictionaryTexts, (t) => t.tabs.chat),
          where: WHERE.tabs,
          desc: both('찾은 내용을 두고 더 묻습니다.', 'Ask more about what you found.'),
        },
        {
          name: named(dictionaryTexts, (t) => t.tabs.history),
          where: WHERE.tabs,
          desc: both('전에 찾은 낱말을 다시 봅니다.', 'The terms that you looked up before.'),
        },
        {
          name: named(dictionaryTexts, (t) => t.result.generateImage),
          where: both('결과 안', 'In the result'),
          desc: both('설명한 장면을 그림으로 만듭니다.', 'Draws the scene that is described.'),
          tip: both('그림을 그릴 수 있는 AI 서버가 필요합니다.', 'Needs an AI server that can draw.'),
        },
      ],
    },
  ],
};
