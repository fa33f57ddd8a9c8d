import { textTable } from '../textTable';

/** Sermons from documents, and documents from sermons. */
export const sermonTransferTexts = textTable({
  import: {
    title: ['설교 문서 가져오기', 'Import sermon documents'],
    description: [
      '파일 하나가 설교 한 편이 됩니다. 원본 파일은 바뀌지 않습니다.',
      'Each file becomes one sermon. Your files stay as they are.',
    ],
    folderPath: ['폴더 경로', 'Path of the folder'],
    selectFolder: ['폴더 선택', 'Choose a folder'],
    importFolder: ['모두 가져오기', 'Import all'],
    running: ['가져오는 중', 'Importing'],
    stop: ['그만 가져오기', 'Stop importing'],
    results: ['가져온 설교', 'Imported sermons'],
    failures: ['가져오지 못한 파일', 'Files that were not imported'],
    retry: ['다시 시도', 'Try again'],
    count: ['{count}개', 'files: {count}'],
    success: ['가져옴', 'Imported'],
    failure: ['실패', 'Failed'],
    leftOut: ['가져오지 않은 것:', 'Left out:'],
    known: ['이미 있음', 'Already there'],
    openedKnown: [
      '이 원고는 이미 있습니다. 새로 만들지 않고 있던 설교를 열었습니다.',
      'This manuscript is here already. No copy was made; the sermon that has it was opened.',
    ],
    openInEditor: ['편집기에서 열기', 'Open in the editor'],
    failed: ['가져오지 못했습니다. {error}', 'Could not import. {error}'],
  },
  exportFailed: ['문서를 저장하지 못했습니다. {error}', 'Could not save the document. {error}'],
  withoutPictures: [
    '문서에는 글만 담깁니다. 원고 속 그림은 들어가지 않습니다.',
    'A document holds the text only, without the pictures in the manuscript.',
  ],
  fileCreateFailed: ['파일을 만들지 못했습니다. 다시 시도해 주세요.', 'The file could not be made. Try again.'],
  popupBlocked: [
    '인쇄 창을 열지 못했습니다. 팝업을 허용한 뒤 다시 시도하세요.',
    'Could not open the print window. Allow pop-ups and try again.',
  ],
  print: {
    untitled: ['제목 없는 설교', 'Untitled sermon'],
    topic: ['주제', 'Topic'],
    passage: ['본문', 'Passage'],
    appendix: ['부록: 연구 자료', 'Appendix: research'],
    coreVerses: ['핵심 구절 연구', 'Key verses'],
    background: ['배경 연구', 'Background'],
    wordStudy: ['원어 연구', 'Word study'],
    hymns: ['추천 찬양', 'Recommended songs'],
    reason: ['추천 이유', 'Why'],
  },
});
