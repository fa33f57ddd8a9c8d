import { imageStudioTexts } from '../../../../i18n';
import { both, named } from '../both';
import { SCREENS } from '../names';
import type { MenuManual } from '../shapes';
import { WHERE } from './where';

export const imageStudio: MenuManual = {
  title: SCREENS.images,
  intro: both(
    '설교에 쓸 그림을 AI로 만듭니다. 그림을 그릴 수 있는 AI 서버가 필요합니다.',
    'Have the AI draw pictures for a sermon. It needs an AI server that can draw.',
  ),
  groups: [
    {
      group: both('만들고 보관하기', 'Drawing and keeping'),
      items: [
        {
          name: named(imageStudioTexts, (t) => t.promptLabel),
          where: WHERE.head,
          desc: both('무엇을 그릴지 적습니다.', 'Say what to draw.'),
        },
        {
          name: named(imageStudioTexts, (t) => t.aspectRatio),
          where: WHERE.head,
          desc: both('가로와 세로의 비율을 고릅니다.', 'The shape of the picture.'),
        },
        {
          name: named(imageStudioTexts, (t) => t.generate),
          where: WHERE.head,
          desc: both('그림을 만듭니다.', 'Draws it.'),
        },
        {
          name: named(imageStudioTexts, (t) => t.save),
          where: both('새 그림', 'The new picture'),
          desc: both(
            '보관하지 않은 그림은 앱을 닫으면 사라집니다.',
            'A picture that you don’t keep is gone when you close the app.',
          ),
        },
        {
          name: named(imageStudioTexts, (t) => t.download),
          where: both('새 그림', 'The new picture'),
          desc: both('그림을 파일로 저장합니다.', 'Saves the picture as a file.'),
        },
      ],
    },
  ],
};
