import { textTable } from '../textTable';

/** What an exported deck lacks. Those that end in a colon are followed by the cause. */
export const slideExportTexts = textTable({
  picture: [
    '{slide}장의 그림을 찾지 못해 그림 없이 내보냈습니다.',
    'A picture of slide {slide} was not found, so it was left out.',
  ],
  library: [
    '전환·애니메이션 자료를 불러오지 못해 동작 없이 내보냅니다: ',
    'Could not load transition and animation data, so exporting without motion: ',
  ],
  glass: ['{slide}장의 유리 효과를 넣지 못했습니다: ', 'Could not add glass effect on slide {slide}: '],
  hang: ['{slide}장의 절 번호 들여쓰기를 넣지 못했습니다: ', 'Could not add verse number indent on slide {slide}: '],
  align: [
    '{slide}장의 양쪽 맞춤·배분을 넣지 못했습니다: ',
    'Could not add justify or distribute alignment on slide {slide}: ',
  ],
  motion: ['{slide}장의 애니메이션을 넣지 못했습니다: ', 'Could not add animation on slide {slide}: '],
  texture: ['종이 무늬를 넣지 못했습니다: ', 'Could not add paper texture as tiles: '],
  noBackground: ['배경 블록을 찾지 못했습니다', 'Background block not found'],
  dropped: ['효과를 넣지 못한 요소: ', 'Could not add effects to: '],
});
