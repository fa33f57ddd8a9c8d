import { textTable } from '../textTable';

export const pdfReadingTexts = textTable({
  emptyFile: ['PDF 원본이 비어 있습니다.', 'The PDF original is empty.'],
  password: [
    '암호가 걸린 PDF입니다. 암호를 해제한 PDF로 다시 저장해 주세요.',
    'This PDF is password-protected. Save a copy without the password and try again.',
  ],
  damaged: [
    'PDF가 손상되어 열 수 없습니다. 파일을 다시 받거나 다시 저장해 주세요.',
    'This PDF is damaged and cannot be opened. Download or save it again.',
  ],
  scanned: [
    '이 PDF에서 글자를 읽지 못했습니다. 쪽이 그림(스캔)으로만 되어 있는 PDF는 지원하지 않습니다. 글자가 들어 있는 PDF(글자를 드래그해 복사할 수 있는 PDF)를 사용해 주세요.',
    'No text could be read from this PDF. PDFs whose pages are only scanned images are not supported. Please use a PDF that contains text (text you can select and copy).',
  ],
  partial: [
    '{total}쪽 중 {empty}쪽에는 글자가 없습니다. 그림(스캔)으로만 된 쪽의 내용은 들어오지 않습니다.',
    '{empty} of {total page|pages} without text. What stands there only as a scanned image does not come in.',
  ],
  looksScanned: [
    '글자가 없는 스캔(그림) PDF로 보입니다. 이런 PDF는 지원하지 않아 본문이 비어 있을 수 있습니다.',
    'Looks like a scanned (image-only) PDF. These are not supported, so the text may be empty.',
  ],
  phases: {
    read_file: {
      label: ['PDF 파일 읽는 중…', 'Reading PDF file…'],
      detail: ['선택한 PDF 파일을 메모리로 읽고 있습니다.', 'Loading the selected PDF into memory.'],
    },
    load_engine: {
      label: ['PDF를 읽을 준비를 하는 중…', 'Preparing to read the PDF…'],
      detail: ['PDF.js와 텍스트 추출 도구를 불러옵니다.', 'Loading PDF.js and the text extraction tools.'],
    },
    open_document: {
      label: ['PDF 문서 구조 분석 중…', 'Opening PDF document…'],
      detail: ['PDF 문서를 열어 전체 페이지 수를 확인합니다.', 'Opening the PDF to determine page count.'],
    },
    extract_page: {
      label: ['페이지 텍스트 추출 중… ({page}/{total}페이지)', 'Extracting page text… (page {page}/{total})'],
      detail: ['{page}/{total}페이지 텍스트 추출 중…', 'Extracting page {page}/{total}…'],
    },
    read_page: {
      label: ['텍스트 레이어 읽는 중… ({page}/{total}페이지)', 'Reading text layer… (page {page}/{total})'],
      detail: ['{page}/{total}페이지 본문을 읽기 모드로 불러오는 중…', 'Loading page {page}/{total} in read mode …'],
    },
    detect_mode: {
      label: ['PDF 유형 판별 중…', 'Detecting PDF type…'],
      detail: [
        '글자가 들어 있는 PDF입니다. 읽기 모드로 진행합니다.',
        'PDF that contains text detected. Continuing in read mode.',
      ],
    },
    filter_marginalia: {
      label: ['머리말·꼬리말 빼는 중…', 'Removing headers and footers…'],
      detail: ['머리말·꼬리말·반복 쪽번호를 제거합니다.', 'Removing repeated headers, footers, and page numbers.'],
    },
    restore_page: {
      label: ['본문 교정·정리 중… ({page}/{total}페이지)', 'Restoring page text… (page {page}/{total})'],
      detail: ['{page}/{total}페이지 본문 복원 중…', 'Restoring text on page {page}/{total}…'],
    },
    metadata: {
      label: ['문서 정보 추출 중…', 'Extracting document info…'],
      detail: [
        'PDF 정보·앞부분 본문에서 제목·저자·출판사를 찾습니다.',
        'Reading PDF info and early pages for title, author, and publisher.',
      ],
    },
    finalize: {
      label: ['미리보기 준비 마무리 중…', 'Finalizing preview…'],
      detail: ['미리보기 준비를 마칩니다.', 'Preparing preview.'],
    },
  },
  correction: {
    reapply_rules: {
      running: ['페이지 {pageNumber} — 교정 규칙 재적용 중…', 'Page {pageNumber} — re-applying correction rules…'],
      before: ['교정 규칙 재적용 전', 'Before re-applying correction rules'],
      after: ['교정 규칙 재적용 후', 'After re-applying correction rules'],
    },
    korean_grammar: {
      running: [
        '페이지 {pageNumber} — 한글 철자·공백 교정 중…',
        'Page {pageNumber} — Korean spelling/spacing cleanup…',
      ],
      before: ['한글 OCR 공백/철자 규칙 적용 전', 'Before Korean OCR grammar cleanup'],
      after: ['한글 OCR 공백/철자 규칙 적용 후', 'After Korean OCR grammar cleanup'],
    },
    pageDone: ['페이지 {pageNumber} — 교정 완료', 'Page {pageNumber} — correction complete'],
    done: ['교정 작업 완료', 'Correction complete'],
  },
  correctedCopy: {
    page: ['{pageNumber}쪽', 'Page {pageNumber}'],
    suffix: ['-교정본', '-corrected'],
    noPages: ['교정할 페이지가 없습니다.', 'There are no pages to correct.'],
    noCanvas: ['교정본을 그릴 수 없습니다.', 'Could not draw the corrected document.'],
    noPicture: ['교정본 페이지를 만들지 못했습니다.', 'Could not create the corrected pages.'],
  },
});
