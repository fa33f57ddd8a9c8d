import { textTable } from './textTable';

/** The correction dictionary: the user's rules for what is shown and searched. */
export const correctionTexts = textTable({
  kinds: {
    replace: ['본문 교정', 'Text correction'],
    exclude: ['검색 제외', 'Exclude from search'],
    synonym: ['같은 말 묶기', 'Group synonyms'],
  },
  invalid: {
    shortSource: ['바꿀 글자를 2자 이상 입력하세요.', 'Enter at least 2 characters to replace.'],
    sameText: ['바꿀 글자와 고친 글자가 같습니다.', 'The text to replace and the corrected text are the same.'],
    shortTerm: ['검색어를 2자 이상 입력하세요.', 'Enter at least 2 characters for the search term.'],
    termNotInside: [
      '제외할 낱말에 검색어 「{term}」가 들어 있어야 합니다.',
      'The excluded word must contain the search term “{term}”.',
    ],
    sameTerm: ['검색어와 제외할 낱말이 같습니다.', 'The search term and the excluded word are the same.'],
    fewWords: ['같은 말로 묶을 낱말을 2개 이상 입력하세요.', 'Enter at least 2 words to group as the same term.'],
    exists: ['같은 규칙이 이미 있습니다.', 'This rule already exists.'],
  },
  notAFile: ['수정 사전 파일 형식이 아닙니다.', 'This is not a correction dictionary file.'],
  notSaved: [
    '규칙을 저장하지 못했습니다. 저장 공간을 비운 뒤 다시 시도해 주세요.',
    'The rules could not be saved. Free some storage space and try again.',
  ],
});
