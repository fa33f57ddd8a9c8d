import { textTable } from '../textTable';

export const pdfBatchTexts = textTable({
  lead: [
    '글자가 들어 있는 PDF를 고른 뒤 아래 「PDF 변환 · 등록하기」를 누르면 본문을 읽어 등록합니다. (그림으로만 된 스캔 PDF는 지원하지 않습니다.)',
    'Choose PDFs that contain text, then tap “Convert PDF & register” to start reading and library registration. (Scan-only image PDFs are not supported.)',
  ],
  subfolders: ['하위 폴더 포함', 'Include subfolders'],
  skipExisting: ['이미 등록된 파일 건너뛰기', 'Skip already registered files'],
  chooseFirst: [
    '먼저 PDF 파일 또는 폴더를 선택한 뒤 이 단추를 누르세요.',
    'Choose a PDF file or folder first, then tap this button.',
  ],
  start: ['PDF 변환 · 등록하기', 'Convert PDF & register'],
  converting: ['변환 중…', 'Converting…'],
  retry: ['다시 변환 시도', 'Retry convert'],
  again: ['다시 변환하기', 'Convert again'],
  retryFailed: ['실패 항목 재처리', 'Retry failed'],
  bringBack: ['휴지통에서 되살리기', 'Take out of the trash'],
  pause: ['일시정지', 'Pause'],
  resume: ['재개', 'Resume'],
  cancel: ['취소', 'Cancel'],
  figures: {
    files: ['선택 파일', 'Selected files'],
    pages: ['전체 페이지', 'Total pages'],
    time: ['예상 시간', 'Estimated time'],
    minutes: ['{minutes}분', '{minutes} min'],
  },
  state: {
    running: ['처리 중…', 'Processing…'],
    ending: ['지금 파일까지만 등록합니다', 'Ends after this file'],
    paused: ['일시정지됨', 'Paused'],
    skipped: ['이미 등록된 파일 — 건너뜀', 'Skipped — already in library'],
    inTrash: [
      '휴지통에 있는 책 {count}권은 다시 등록하지 않았습니다. 아래에서 되살릴 수 있습니다.',
      '{count book|books} in the trash, not registered again. You can take them out below.',
    ],
    failed: ['일괄 등록 실패', 'Batch import failed'],
    finished: ['일괄 등록 완료', 'Batch import finished'],
    ready: ['「PDF 변환 · 등록하기」를 누르세요', 'Tap “Convert PDF & register”'],
  },
  counter: {
    file: ['파일 {number}/{count} · {name}', 'file {number}/{count} · {name}'],
    page: ['{currentPage}/{totalPages} 페이지', 'page {currentPage}/{totalPages}'],
    done: ['{done}/{count} 완료', '{done}/{count} done'],
    skipped: ['{count} 건너뜀', '{count} skipped'],
    failed: ['{count} 실패', '{count} failed'],
  },
  allSkipped: [
    '「이미 등록된 파일 건너뛰기」가 켜져 있어 같은 파일이 이미 등록되어 있으면 분석 없이 건너뜁니다. 다시 등록하려면 체크를 해제한 뒤 「다시 변환 시도」를 누르세요.',
    'With "Skip already registered files" enabled, files already in the library are skipped without analysis. Uncheck it and click “Retry convert” to import again.',
  ],
  noPdf: ['선택한 항목에서 PDF 파일을 찾지 못했습니다.', 'No PDF files were found in the selection.'],
  empty: [
    '빈 PDF {count}개는 읽을 것이 없어 뺐습니다: {names}',
    '{count empty PDF file|empty PDF files} left out: {names}',
  ],
  stillRunning: [
    '일괄 등록이 진행 중입니다. 끝난 뒤 다시 놓아 주세요.',
    'A batch is still running. Drop the files again when it has finished.',
  ],
  chosen: [
    '{count}개 PDF를 선택했습니다. 「PDF 변환 · 등록하기」를 누르면 변환이 시작됩니다.',
    'Selected {count PDF file|PDF files}. Tap “Convert PDF & register” to start conversion.',
  ],
  cancelled: ['일괄 등록이 취소되었습니다.', 'Batch import canceled.'],
  finished: [
    '처리 완료: 백과 PDF 저장 {completed}건, 건너뜀 {skipped}건, 실패 {failed}건',
    'Finished: {completed encyclopedia PDF|encyclopedia PDFs} saved, {skipped} skipped, {failed} failed',
  ],
  status: {
    pending: ['대기', 'Pending'],
    extracting: ['분석 중', 'Analyzing'],
    fts_indexing: ['인덱싱 중', 'Indexing'],
    completed: ['완료', 'Done'],
    failed: ['실패', 'Failed'],
    skipped: ['건너뜀', 'Skipped'],
  },
  phases: {
    analyzing: ['PDF 분석 중…', 'Analyzing PDF…'],
    skipped: ['건너뜀 (이미 등록됨)', 'Skipped (already added)'],
    inTrash: ['휴지통에 있는 책', 'This book is in the trash'],
    broughtBack: ['휴지통에서 되살렸습니다', 'Taken out of the trash'],
    saving: ['PDF 원본 등록 중…', 'Saving PDF original…'],
    extracting: ['검색용 본문 추출 중…', 'Extracting text for search…'],
    indexing: ['검색 인덱스 작성 중…', 'Building search index…'],
    notSearchable: [
      '등록됨 — 글자가 없는 스캔 PDF라 검색할 수 없습니다',
      'Saved — a scanned PDF without text cannot be searched',
    ],
    indexLater: ['등록됨 (검색 인덱스는 나중에)', 'Saved (search index later)'],
  },
});
