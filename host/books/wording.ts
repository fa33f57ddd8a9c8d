import { Refusal } from '../../cloud/calls';
import { pdfReadingTexts } from '../../src/i18n/documents/pdfReading';
import type { Problem } from './bookStore';

export type Wording = readonly [korean: string, english: string];

const pdfTexts = (name: 'password' | 'damaged' | 'scanned'): Wording => [
  pdfReadingTexts('ko')[name],
  pdfReadingTexts('en')[name],
];

const PROBLEMS: Record<Problem, Wording> = {
  password: pdfTexts('password'),
  damaged: pdfTexts('damaged'),
  scanned: pdfTexts('scanned'),
  missing: [
    'PDF 파일이 제자리에 없습니다. 드라이브를 연결했는지 확인한 뒤 다시 시도해 주세요.',
    'The PDF file is not in its place. Check that its drive is connected, then try again.',
  ],
  failed: ['책을 읽다가 멈추었습니다. 다시 시도해 주세요.', 'Reading the book stopped. Try again.'],
};

export const problemWording = (problem: Problem): Wording => PROBLEMS[problem];

export const refuse = (status: number, ...words: Wording): Refusal => new Refusal(status, 'BOOKS', ...words);

export const noSuchBook = (): Refusal => refuse(404, '이 책은 목록에 없습니다.', 'This book is no longer in the list.');
