import { Refusal } from '../../cloud/calls';
import { pdfReadingTexts } from '../../src/i18n/documents/pdfReading';
import type { Problem } from './bookStore';

export type Wording = readonly [korean: string, english: string];

const pdfTexts = (name: 'password' | 'damaged'): Wording => [pdfReadingTexts('ko')[name], pdfReadingTexts('en')[name]];

const PROBLEMS: Record<Problem, Wording> = {
  password: pdfTexts('password'),
  damaged: pdfTexts('damaged'),
  scanned: [
    '쪽이 그림으로만 되어 있는 스캔한 책입니다. 펴서 읽을 수 있지만, 본문으로 찾거나 AI에 물을 수는 없습니다.',
    'This is a scanned book whose pages are only images. You can open and read it, but not search its text or ask the AI about it.',
  ],
  missing: [
    'PDF 파일이 제자리에 없습니다. 드라이브를 연결했는지 확인한 뒤 다시 시도해 주세요.',
    'The PDF file is not in its place. Check that its drive is connected, then try again.',
  ],
  failed: ['책을 읽다가 멈추었습니다. 다시 시도해 주세요.', 'Reading the book stopped. Try again.'],
};

export const problemWording = (problem: Problem): Wording => PROBLEMS[problem];

export const refuse = (status: number, ...words: Wording): Refusal => new Refusal(status, 'BOOKS', ...words);

export const noSuchBook = (): Refusal => refuse(404, '이 책은 목록에 없습니다.', 'This book is no longer in the list.');
