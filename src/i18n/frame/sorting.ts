import { textTable } from '../textTable';

/** What a list says whose rows can be moved. */
export const sortingTexts = textTable({
  handle: ['옮기기: {name}', 'Move: {name}'],
  howTo: [
    '스페이스 키로 잡고 화살표 키로 옮긴 뒤 스페이스 키로 놓습니다. Esc 키로 취소합니다.',
    'Press Space to pick it up, the arrow keys to move it, and Space to drop it. Escape cancels.',
  ],
  picked: ['{name}: 잡았습니다. {count}개 중 {place}번째', '{name}: picked up. Place {place} of {count}'],
  moved: ['{name}: {count}개 중 {place}번째', '{name}: place {place} of {count}'],
  dropped: ['{name}: {place}번째에 놓았습니다.', '{name}: dropped at place {place}.'],
  cancelled: ['{name}: 제자리로 돌아갔습니다.', '{name}: back in its place.'],
});
