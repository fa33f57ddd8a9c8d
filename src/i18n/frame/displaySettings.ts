import { textTable } from '../textTable';

/** The settings of how the app looks and speaks. */
export const displaySettingsTexts = textTable({
  title: ['표시와 테마', 'Display and theme'],
  guide: [
    '글자 크기·밝기·화면 모양을 바꿉니다. 바로 적용됩니다.',
    'Change text size, brightness, and screen look. Changes apply right away.',
  ],
  language: {
    title: ['표시 언어', 'Display language'],
    hint: ['메뉴와 도움말, AI가 쓰는 글의 언어입니다.', 'The language of menus, help, and what the AI writes.'],
  },
  textSize: {
    title: ['글자 크기', 'Text size'],
    small: ['작게', 'Small'],
    normal: ['보통', 'Normal'],
    large: ['크게', 'Large'],
    largest: ['아주 크게', 'Very large'],
  },
  brightness: {
    title: ['밝기', 'Brightness'],
    light: ['밝게', 'Light'],
    dark: ['어둡게', 'Dark'],
  },
  layout: {
    title: ['화면 형식', 'Screen layout'],
    hint: [
      '조용한 작업공간과 타일 화면 가운데 하나를 고릅니다. 바로 바뀌고 언제든 다시 바꿀 수 있습니다.',
      'Choose Quiet workspace or Tile view. It changes right away and you can switch back any time.',
    ],
    quiet: ['조용한 작업공간', 'Quiet workspace'],
    tiles: ['타일 화면', 'Tile view'],
  },
  style: {
    title: ['화면 스타일', 'Screen style'],
    hint: ['타일 화면의 분위기를 고릅니다.', 'Choose the look of the tile view.'],
    olvex: ['OLVEX 스타일', 'OLVEX style'],
    mockup: ['처음 시안', 'First draft'],
  },
  baptism: {
    title: ['세례 용어', 'Baptism term'],
    hint: [
      '성경 본문과 사전, AI가 쓰는 글에서 이 말을 씁니다.',
      'The Korean word used in Bible passages, dictionaries, and what the AI writes.',
    ],
    paedo: ['세례', '세례 (baptism)'],
    credo: ['침례', '침례 (by immersion)'],
  },
});
