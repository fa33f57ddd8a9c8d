import { textTable } from '../textTable';

/** The card that tells how an import went. */
export const importResultTexts = textTable({
  success: ['가져오기 성공', 'Import succeeded'],
  failed: ['가져오기 실패', 'Import failed'],
  verses: ['구절 {count}개 저장', '{count verse|verses} saved'],
  entries: ['항목 {count}개 저장', '{count entry|entries} saved'],
  saved: ['변환·저장 완료', 'Converted and saved'],
  source: ['원본 파일', 'Source file'],
  onDisk: {
    title: ['저장된 곳', 'Where it is stored'],
    hint: [
      '이 컴퓨터에 저장된 자료의 위치입니다. ‘등록된 자료’에서 볼 수 있습니다.',
      'Where the resource lies on this computer. It is listed under “Registered resources”.',
    ],
  },
  copy: ['경로 복사', 'Copy path'],
  copied: ['복사됨', 'Copied'],
  reveal: ['폴더에서 보기', 'Show in folder'],
  title: ['성경자료 등록 이름', 'Registered title'],
  category: ['메뉴 분류', 'Menu category'],
  structure: ['인식된 구조', 'Detected structure'],
  validation: ['성경 책·장·절 구조 검증', 'Book/chapter/verse validation'],
  booksMatched: ['인식된 책', 'Books matched'],
  totalVerses: ['총 구절', 'Total verses'],
  completeness: ['그 책들의 구절', 'Verses of those books'],
  status: ['상태', 'Status'],
  missingBooks: ['누락 책', 'Missing books'],
  unknownBooks: ['미인식 책명', 'Unrecognized books'],
  showBooks: ['책별 상세 펼치기', 'Show per-book details'],
  hideBooks: ['책별 상세 접기', 'Hide per-book details'],
  chapters: ['장', 'Chapters'],
  bookVerses: ['구절', 'Verses'],
  missingChapters: ['누락 장', 'Missing chapters'],
  mismatch: ['절 불일치 장', 'Verse mismatch'],
});
