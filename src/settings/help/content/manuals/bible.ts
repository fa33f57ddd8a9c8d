import { bibleTexts, readAloudTexts, verseEditTexts } from '../../../../i18n';
import { both, named } from '../both';
import { CONTROLS, SCREENS } from '../names';
import type { MenuManual } from '../shapes';
import { WHERE } from './where';

export const bible: MenuManual = {
  title: SCREENS.bible,
  intro: both(
    '성경을 읽고 깊이 살피는 화면입니다. 기본 성경은 인터넷 없이도 열립니다.',
    'Read Scripture and study it in depth. The built-in Bibles need no connection.',
  ),
  groups: [
    {
      group: both('본문 읽기', 'Reading'),
      items: [
        {
          name: both('본문 입력', 'Passage'),
          where: WHERE.head,
          desc: both(
            '“요 3:16”처럼 쓰고 Enter를 누르거나, 옆에서 책과 장을 고릅니다.',
            'Type “John 3:16” and press Enter, or choose book and chapter beside it.',
          ),
        },
        {
          name: named(bibleTexts, (t) => t.reader.modeNames.version),
          where: WHERE.aboveText,
          desc: both('나란히 볼 역본을 고릅니다.', 'Choose the translations to see side by side.'),
        },
        {
          name: named(bibleTexts, (t) => t.reader.modeNames.commentary),
          where: WHERE.aboveText,
          desc: both('등록한 주석을 본문 옆에 엽니다.', 'Opens commentaries that you installed beside the text.'),
        },
        {
          name: named(bibleTexts, (t) => t.reader.modeNames.dictionary),
          where: WHERE.aboveText,
          desc: both('등록한 사전에서 낱말을 찾습니다.', 'Looks words up in your dictionaries.'),
        },
        {
          name: named(readAloudTexts, (t) => t.playInTurn),
          where: WHERE.more,
          desc: both('고른 역본을 차례로 읽어 줍니다.', 'Reads the chosen translations aloud, one after the other.'),
        },
        {
          name: named(verseEditTexts, (t) => t.toggle),
          where: WHERE.more,
          desc: both(
            '한글 성경의 띄어쓰기나 글자를 고칩니다. 원본으로 언제든 되돌립니다.',
            'Corrects spacing or letters in a Korean Bible. The original can always be restored.',
          ),
        },
      ],
    },
    {
      group: WHERE.tabs,
      items: [
        {
          name: CONTROLS.bibleTabs.strongs,
          where: WHERE.tabs,
          desc: both('스트롱 번호나 원어로 뜻을 찾습니다.', 'Finds a meaning by Strong’s number or original word.'),
        },
        {
          name: CONTROLS.bibleTabs.search,
          where: WHERE.tabs,
          desc: both(
            '이 기기의 성경, 사전, 주석, 백과에서 찾습니다. 원하면 AI에 묻습니다.',
            'Searches the Bibles, dictionaries, commentaries and encyclopedias on this device. Ask the AI if you like.',
          ),
        },
        {
          name: CONTROLS.bibleTabs.history,
          where: WHERE.tabs,
          desc: both('지난 연구를 AI 없이 다시 엽니다.', 'Opens earlier studies again, without the AI.'),
        },
        {
          name: CONTROLS.bibleTabs.deep,
          where: WHERE.tabs,
          desc: both('AI가 배경, 구조, 적용을 풀어 줍니다.', 'The AI explains background, structure and use.'),
        },
        {
          name: CONTROLS.bibleTabs.chat,
          where: WHERE.tabs,
          desc: both('본문에 대해 AI에게 묻습니다.', 'Ask the AI about the passage.'),
          tip: both('AI는 틀릴 수 있으니 출처를 확인하세요.', 'An AI can be wrong: check its sources.'),
        },
      ],
    },
  ],
};
