import { textTable } from '../textTable';

export const importPickerTexts = textTable({
  labels: {
    folderTitle: ['폴더 통째로', 'Whole folder'],
    folderHelp: ['폴더를 고르면 안의 {types} 파일을 모두 찾습니다', 'Choose a folder to find all {types} files inside'],
    fileTitle: ['파일 하나', 'One file'],
    fileHelp: ['{types} 파일을 고릅니다', 'Choose a {types} file'],
    filesTitle: ['파일 여러 개', 'Several files'],
    filesHelp: ['{types} 파일을 하나 또는 여러 개 고릅니다', 'Choose one or more {types} files'],
    dropHere: ['여기에 놓으세요', 'Drop here'],
    importButton: ['{count}개 가져오기', 'Import {count}'],
    clear: ['다시 고르기', 'Choose again'],
  },
  reasons: {
    hidden: ['숨김·시스템 파일', 'Hidden or system file'],
    subfolder: ['하위 폴더', 'In a subfolder'],
    empty: ['빈 파일', 'Empty file'],
    extension: ['형식이 안 맞음', 'Format not supported'],
  },
  group: ['가져올 방법', 'Import method'],
  scanning: ['폴더 안을 살피는 중…', 'Looking inside the folder…'],
  importing: ['가져오는 중…', 'Importing…'],
  noAccepted: ['가져올 수 있는 파일이 없습니다', 'No files can be imported'],
  selectedFiles: ['고른 파일', 'Selected files'],
  showSkipped: ['건너뜀 목록 보기', 'Show skipped files'],
  more: ['외 {count}개', 'and {count} more'],
  advanced: ['고급', 'Advanced'],
  summary: ['가져올 파일 {accepted}개 · 건너뜀 {skipped}개', 'To import: {accepted} · Skipped: {skipped}'],
  folderUnreadable: ['폴더 안을 살피지 못했습니다', 'Could not read the folder'],
  dropOnCard: ['파일 또는 폴더를 여기에 놓으세요', 'Drop files or folders here'],
  workflow: ['작업 순서', 'Workflow'],
  links: {
    literature: ['연동: 말씀 탐구 · 연구', 'Links: Bible study · Study'],
    moduleDb: ['연동: 등록된 자료 · 연구', 'Links: Registered resources · Study'],
    bibleRead: ['연동: 성경 보기 · 등록된 자료', 'Links: Read Scripture · Registered resources'],
    referenceLibrary: ['연동: 말씀 탐구 · 연구', 'Links: Bible study · Study'],
  },
  steps: {
    '1': [
      ['PDF 선택', '글자 읽기·복원', '검토·편집', '저장'],
      ['Choose PDF', 'Read text', 'Review', 'Save to library'],
    ],
    '2': [
      ['파일/폴더 선택', '검사·분석', '선택·승인', '등록'],
      ['Choose file/folder', 'Scan & analyze', 'Select & approve', 'Add'],
    ],
    '3': [
      ['TXT 폴더·파일', '분석·미리보기', '승인', '성경·자료로 등록'],
      ['TXT folder/files', 'Analyze', 'Approve', 'Add as Bible or resource'],
    ],
    '4': [
      ['폴더 스캔', '항목별 검증', '선택·승인', '한꺼번에 등록'],
      ['Scan folder', 'Validate items', 'Select', 'Add all at once'],
    ],
    '5': [
      ['문서 선택', '구조 분석', '제목·저자 입력', '저장'],
      ['Choose doc', 'Structure', 'Title & author', 'Save to library'],
    ],
  },
});
