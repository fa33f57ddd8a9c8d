import { ideaBankTexts } from '../../../../i18n';
import { both, named } from '../both';
import { SCREENS } from '../names';
import type { MenuManual } from '../shapes';
import { WHERE } from './where';

export const ideaBank: MenuManual = {
  title: SCREENS.ideas,
  intro: both(
    '떠오른 생각을 글, 사진, 소리로 적어 두었다가 설교를 쓸 때 꺼냅니다.',
    'Keep thoughts as text, pictures or sound until a sermon needs them.',
  ),
  groups: [
    {
      group: both('적기', 'Writing'),
      items: [
        {
          name: named(ideaBankTexts, (t) => t.newNote),
          where: WHERE.head,
          desc: both('빈 메모를 엽니다.', 'Opens an empty note.'),
        },
        {
          name: named(ideaBankTexts, (t) => t.category),
          where: both('제목 아래', 'Below the title'),
          desc: both(
            '아이디어, 예화, 질문, 묵상 같은 종류를 정합니다.',
            'Its kind: idea, illustration, question, devotion and more.',
          ),
        },
        {
          name: named(ideaBankTexts, (t) => t.capture.camera),
          where: both('본문 위', 'Above the text'),
          desc: both(
            '사진을 찍어 넣습니다. 옆 단추로 그림, 소리, 영상도 넣습니다.',
            'Takes a picture. The buttons beside it add images, sound and video.',
          ),
        },
        {
          name: named(ideaBankTexts, (t) => t.capture.dictate),
          where: both('본문 위', 'Above the text'),
          desc: both('말하는 대로 받아 적습니다.', 'Writes down what you say.'),
        },
        {
          name: named(ideaBankTexts, (t) => t.save),
          where: WHERE.head,
          desc: both('메모를 저장합니다.', 'Saves the note.'),
        },
      ],
    },
    {
      group: named(ideaBankTexts, (t) => t.library),
      items: [
        {
          name: named(ideaBankTexts, (t) => t.search),
          where: WHERE.list,
          desc: both('제목, 내용, 태그로 찾습니다.', 'Finds notes by title, text and tags.'),
        },
        {
          name: named(ideaBankTexts, (t) => t.section),
          where: WHERE.list,
          desc: both('종류별로 보거나 휴지통을 엽니다.', 'Shows one kind, or the trash.'),
        },
        {
          name: named(ideaBankTexts, (t) => t.exchange.backUp),
          where: WHERE.more,
          desc: both(
            '메모와 사진, 소리를 파일 하나로 저장합니다.',
            'Saves all notes with their pictures and sound in one file.',
          ),
        },
      ],
    },
  ],
};
