/*
 * Turns a failure code into an error whose message the user can read in Korean or English, and
 * limits how much a document may unpack to. The keys of the message table are the only codes that
 * the error function accepts, so a new kind of failure needs its texts here first. The counter
 * reports through the same function. parseOfficeDocument rethrows a CodedError as it stands, while
 * other failures become "damaged" unless the import was aborted.
 */
import { CodedError, fillTextPlaceholders, pickLocaleText } from '../../platform';

/**
 * Korean comes first and English second, since officeError takes them apart by position. Only the
 * text of 'not-compound' has a placeholder, {label}.
 */
const MESSAGES = {
  'file-type': [
    'HWP, HWPX, PDF, DOC, DOCX, RTF, TXT/TEXT, HTML 또는 EPUB 파일을 선택해 주세요.',
    'Please choose an HWP, HWPX, PDF, DOC, DOCX, RTF, TXT/TEXT, HTML, or EPUB file.',
  ],
  'no-text': ['문서에서 읽을 수 있는 본문을 찾지 못했습니다.', 'No readable text was found in the document.'],
  unread: [
    '파일을 열지 못했습니다. 그사이에 바뀌거나 옮겨졌다면 다시 선택해 주세요.',
    'The file could not be opened. If it was changed or moved since, please choose it again.',
  ],
  damaged: [
    '문서가 손상되어 읽을 수 없습니다. 원래 프로그램에서 다시 저장한 뒤 가져와 주세요.',
    'The document is damaged and cannot be read. Save it again in its program, then import it.',
  ],
  'too-large': ['문서가 너무 큽니다.', 'The document is too large.'],
  'pdf-scanned': [
    '글자 정보가 없는 PDF(스캔 이미지)입니다. 글자 인식(OCR)을 거친 PDF로 불러와 주세요.',
    'This PDF has no text layer (scanned images). Please import a PDF that has been through OCR.',
  ],
  'not-compound': [
    '올바른 {label} 문서가 아닙니다. 원래 프로그램에서 다시 저장한 뒤 가져와 주세요.',
    'This is not a valid {label} document. Save it again in its program, then import it.',
  ],
  'hwp-unsupported': ['지원되는 HWP 5.x 문서가 아닙니다.', 'This is not a supported HWP 5.x document.'],
  'hwp-old': [
    '한글 97까지 쓰던 옛 형식(HWP 3.0)의 문서입니다. 한글에서 열어 "다른 이름으로 저장하기"로 새로 저장한 뒤 다시 가져와 주세요.',
    'This document is in the old HWP 3.0 format of Hangul 97 and earlier. Open it in Hangul, save it anew with "Save as", and import it again.',
  ],
  'hwp-password': [
    '암호화된 HWP 문서는 읽을 수 없습니다. 암호를 해제한 뒤 다시 저장해 주세요.',
    'Encrypted HWP documents cannot be read. Remove the password, then save the document again.',
  ],
  'hwp-distribution': [
    '배포용 HWP 문서는 본문 추출이 제한됩니다. 일반 문서로 다시 저장해 주세요.',
    'Text extraction is restricted for distribution-only HWP documents. Save it as a regular document and try again.',
  ],
  'hwp-no-section': ['HWP BodyText 섹션을 찾을 수 없습니다.', 'Could not find the HWP BodyText section.'],
  'hwp-empty': ['HWP 문서에서 읽을 수 있는 본문을 찾지 못했습니다.', 'No readable text was found in the HWP document.'],
  encrypted: [
    '암호가 걸린 Word 문서입니다. Word에서 암호를 해제한 뒤 다시 저장해 주세요.',
    'This Word document is password-protected. Remove the password in Word and save it again.',
  ],
  // Never shown: the text is salvaged instead.
  structure: ['올바른 Word 97-2003 문서가 아닙니다.', 'This is not a valid Word 97-2003 document.'],
  'legacy-word6': [
    'Word 6.0/95 형식 문서는 지원하지 않습니다. Word에서 Word 97-2003 또는 DOCX로 다시 저장해 주세요.',
    'Word 6.0/95 documents are not supported. Save the document as Word 97-2003 or DOCX in Word and try again.',
  ],
  empty: ['Word 문서에서 읽을 수 있는 본문을 찾지 못했습니다.', 'No readable text was found in the Word document.'],
  'doc-unreadable': [
    '구형 DOC 본문을 읽을 수 없습니다. 암호화된 문서라면 암호를 해제하거나 DOCX/HWPX로 다시 저장해 주세요.',
    'Could not read the legacy DOC text. If the document is encrypted, remove the password or save it again as DOCX/HWPX.',
  ],
  'not-zip': [
    '올바른 DOCX나 HWPX 문서가 아닙니다. 원래 프로그램에서 다시 저장한 뒤 가져와 주세요.',
    'This is not a valid DOCX or HWPX document. Save it again in its program, then import it.',
  ],
  'docx-no-body': [
    'DOCX 본문 파일(word/document.xml)을 찾을 수 없습니다.',
    'Could not find the DOCX body file (word/document.xml).',
  ],
  'hwpx-password': [
    '암호가 걸린 한글(HWPX) 문서입니다. 한글에서 암호를 해제한 뒤 다시 저장해 주세요.',
    'This HWPX document is password-protected. Remove the password in Hangul and save it again.',
  ],
  'hwpx-no-section': ['HWPX 본문 섹션을 찾을 수 없습니다.', 'Could not find the HWPX body section.'],
  'epub-no-chapter': [
    'EPUB에서 읽을 수 있는 본문 장을 찾지 못했습니다.',
    'No readable text chapters were found in the EPUB.',
  ],
  'epub-protected': [
    '복사 방지(DRM)가 걸린 EPUB은 읽을 수 없습니다.',
    'EPUB files with copy protection (DRM) cannot be read.',
  ],
  'not-rtf': ['올바른 RTF 문서가 아닙니다.', 'This is not a valid RTF document.'],
} as const;

/**
 * Returns the error and leaves the throwing to the caller, so it can also reject a promise, as
 * parseOfficeDocument does when the file can't be opened. `cause` carries the underlying error
 * along.
 */
export function officeError(
  code: keyof typeof MESSAGES,
  { label = '', cause }: { label?: string; cause?: unknown } = {},
): CodedError {
  const [korean, english] = MESSAGES[code];
  // The language is picked when the error is made, not when it is shown.
  return new CodedError(code, fillTextPlaceholders(pickLocaleText(korean, english), { label }), { cause });
}

/**
 * 268,435,456 bytes, for the sum of all that one counter is told of, not for a single piece.
 */
const MOST_UNPACKED = 256 * 1024 * 1024;

/** Counts what one document unpacks to, so that a small file can't fill the memory. */
export function unpackingCounter(): (bytes: number) => void {
  // The sum lives in the closure and starts at zero with each new counter. All parts of a document
  // must therefore share one; a counter for each part would limit only that part.
  let total = 0;
  return (bytes) => {
    total += bytes;
    // The limit itself still passes: pieces of 200 and 56 MiB are accepted, and one byte more
    // throws. Nothing lowers the sum again.
    if (total > MOST_UNPACKED) throw officeError('too-large');
  };
}
