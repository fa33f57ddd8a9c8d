import { originalTexts } from '../../../../i18n';
import { both, named } from '../both';
import { SCREENS } from '../names';
import type { MenuManual } from '../shapes';
import { WHERE } from './where';

export const original: MenuManual = {
  title: SCREENS.original,
  intro: both('히브리어와 헬라어 본문을 낱말마다 살핍니다.', 'Read the Hebrew and Greek text word by word.'),
  groups: [
    {
      group: both('찾기', 'Looking up'),
      items: [
        {
          name: named(originalTexts, (t) => t.screen.passage.title),
          where: WHERE.head,
          desc: both(
            '구절을 쓰고 조회를 누르세요. 낱말을 누르면 스트롱 사전이 열립니다.',
            'Enter a passage and look it up. Press a word to open Strong’s dictionary.',
          ),
        },
        {
          name: named(originalTexts, (t) => t.screen.resources.title),
          where: WHERE.middle,
          desc: both(
            '등록한 원어 사전이나 주석에서 한 권씩 찾습니다.',
            'Searches one of your dictionaries or commentaries.',
          ),
          tip: both(`자료는 「${SCREENS.import.ko}」에서 넣습니다.`, `Add them with “${SCREENS.import.en}”.`),
        },
        {
          name: named(originalTexts, (t) => t.screen.resources.compare),
          where: WHERE.middle,
          desc: both('두 자료를 나란히 봅니다.', 'Shows two resources side by side.'),
        },
        {
          name: named(originalTexts, (t) => t.screen.photo.title),
          where: WHERE.right,
          desc: both(
            '책의 원어를 찍으면 AI가 읽고 번역합니다.',
            'Take a picture of a page, and the AI reads and translates it.',
          ),
          tip: both('그림을 볼 수 있는 AI 모델이 필요합니다.', 'Needs an AI model that can see.'),
        },
      ],
    },
  ],
};
