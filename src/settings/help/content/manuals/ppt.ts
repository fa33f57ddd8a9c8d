import { pptTexts, slideShowTexts, studioTexts } from '../../../../i18n';
import { both, named } from '../both';
import { SCREENS } from '../names';
import type { MenuManual } from '../shapes';
import { WHERE } from './where';

export const ppt: MenuManual = {
  title: SCREENS.slides,
  intro: both(
    '설교를 고르면 슬라이드가 만들어집니다. AI 없이도 됩니다.',
    'Choose a sermon, and its slides are made. It works without the AI.',
  ),
  groups: [
    {
      group: named(studioTexts, (t) => t.steps.create.name),
      items: [
        {
          name: named(pptTexts, (t) => t.selectSermon),
          where: WHERE.left,
          desc: both('슬라이드로 만들 설교를 고릅니다.', 'The sermon to turn into slides.'),
        },
        {
          name: named(pptTexts, (t) => t.options),
          where: WHERE.left,
          desc: both(
            '표지, 본문 말씀, 개요, 본론, 결론 가운데 넣을 것을 고릅니다.',
            'Title, verses, outline, body and conclusion, as you like.',
          ),
        },
        {
          name: named(pptTexts, (t) => t.template),
          where: WHERE.right,
          desc: both('모양을 고릅니다. 글은 그대로 남습니다.', 'The look. Your words stay.'),
        },
        {
          name: named(pptTexts, (t) => t.brand.title),
          where: WHERE.left,
          desc: both(
            '교회의 이름, 색, 로고를 모든 슬라이드에 입힙니다.',
            'Puts your church’s name, colors and logo on every slide.',
          ),
        },
      ],
    },
    {
      group: named(studioTexts, (t) => t.steps.refine.name),
      items: [
        {
          name: named(studioTexts, (t) => t.railLabel),
          where: WHERE.left,
          desc: both('장을 고르고, 끌어서 순서를 바꿉니다.', 'Choose a slide, or drag it to another place.'),
        },
        {
          name: named(studioTexts, (t) => t.regenFromManuscript),
          where: WHERE.head,
          desc: both(
            '원고가 슬라이드와 달라졌을 때 나옵니다. 직접 고친 장은 지키며 반영합니다.',
            'Stands there when the manuscript differs from the slides, and brings it in. What you edited is kept.',
          ),
        },
      ],
    },
    {
      group: named(studioTexts, (t) => t.steps.export.name),
      items: [
        {
          name: named(slideShowTexts, (t) => t.slideshow),
          where: WHERE.left,
          desc: both('전체 화면으로 발표합니다.', 'Presents in full screen.'),
        },
        {
          name: named(pptTexts, (t) => t.generate),
          where: WHERE.left,
          desc: both('PowerPoint에서 여는 파일로 저장합니다.', 'Saves a file that PowerPoint opens.'),
        },
      ],
    },
  ],
};
