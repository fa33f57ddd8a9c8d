import { bookTexts, START_WITH } from '../../../../i18n';
import { both, named } from '../both';
import type { MenuManual } from '../shapes';
import { WHERE } from './where';

export const books: MenuManual = {
  title: named(bookTexts, (t) => t.title),
  intro: both(
    `내 폴더에 있는 PDF 책을 읽고 본문까지 찾습니다. 프로그램을 ${START_WITH} --books로 시작했을 때 나옵니다.`,
    `Read the PDF books in your own folders and search their text. It is here because the program was started with ${START_WITH} --books.`,
  ),
  groups: [
    {
      group: both('책 모으기', 'Gathering books'),
      items: [
        {
          name: named(bookTexts, (t) => t.connectFolder),
          where: WHERE.middle,
          desc: both(
            '책이 있는 폴더를 고릅니다. 새 책은 저절로 읽습니다.',
            'Choose a folder of books. New ones are read by themselves.',
          ),
        },
        {
          name: named(bookTexts, (t) => t.registerBook),
          where: WHERE.list,
          desc: both('PDF 책 한 권을 더합니다.', 'Adds one PDF book.'),
        },
        {
          name: named(bookTexts, (t) => t.aiSearch),
          where: WHERE.list,
          desc: both(
            '찾은 대목으로 AI가 답하고, 쓴 쪽을 알려 줍니다.',
            'The AI answers from the pages that were found, and names them.',
          ),
        },
        {
          name: named(bookTexts, (t) => t.trash.erase),
          where: both('휴지통', 'Trash'),
          desc: both(
            '책을 완전히 지웁니다. 원본 PDF 파일도 함께 지워집니다.',
            'Deletes a book for good, with its PDF file.',
          ),
        },
      ],
    },
  ],
};
