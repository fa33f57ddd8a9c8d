import { textTable } from '../textTable';

/** Where a picture is described, drawn and kept. */
export const imageStudioTexts = textTable({
  title: ['설교 그림', 'Sermon image'],
  promptLabel: ['이미지 설명', 'Describe the picture'],
  promptPlaceholder: ['예: 새벽 갈릴리 호수에 떠 있는 고깃배', 'e.g. a fishing boat on the Sea of Galilee at dawn'],
  aspectRatio: ['이미지 화면 비율', 'Image aspect ratio'],
  generate: ['이미지 만들기', 'Create image'],
  generating: ['만드는 중…', 'Creating…'],
  promptRequired: ['어떤 그림을 만들지 써 주세요.', 'Describe the picture first.'],
  failed: ['그림을 만들지 못했습니다. 다시 시도해 주세요.', 'Could not create the image. Try again.'],
  results: ['새 그림', 'New image'],
  unsaved: ['보관하지 않으면 앱을 닫을 때 사라집니다', 'Gone when you close the app unless you keep it'],
  save: ['자료 보관함에 저장', 'Keep in the library'],
  saved: ['자료 보관함에 저장했습니다.', 'Kept in the library.'],
  download: ['파일로 저장', 'Download'],
  downloaded: ['그림을 저장했습니다: {path}', 'Image saved: {path}'],
  library: ['보관한 그림', 'Kept images'],
  libraryEmpty: [
    '보관한 그림이 없습니다. 만든 그림을 보관하면 여기에 모입니다.',
    'No images yet. Those you keep gather here.',
  ],
  loadFailed: [
    '보관한 그림을 읽지 못했습니다. 프로그램을 다시 시작해 주세요.',
    'Could not read the kept images. Start the program again.',
  ],
  more: ['더 보기', 'Show more'],
  delete: ['이미지 삭제', 'Delete image'],
  deleteConfirm: [
    '이 그림을 자료 보관함의 휴지통으로 옮길까요? 이 그림을 쓴 슬라이드에서도 복원할 때까지 보이지 않습니다.',
    'Move this image to the trash of the library? Slides that use it are shown without it until you restore it.',
  ],
  toTrash: ['휴지통으로', 'Move to trash'],
  deleteFailed: ['그림을 삭제하지 못했습니다. 다시 시도해 주세요.', 'Could not delete the image. Try again.'],
});
