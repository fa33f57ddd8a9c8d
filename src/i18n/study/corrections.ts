import { textTable } from '../textTable';

/** The correction dictionary: the user's rules for what is shown and searched. */
export const correctionTexts = textTable({
  kinds: {
    replace: ['본문 교정', 'Text correction'],
    exclude: ['검색 제외', 'Exclude from search'],
    synonym: ['같은 말 묶기', 'Group synonyms'],
  },
  hints: {
    replace: [
      '잘못된 글자를 고쳐서 보여 주고, 고친 글자로 검색합니다. 예: 「노아 댜」 → 「노아댜」',
      'Shows the corrected text and searches with it. Example: “Noa Dya” → “Noadya”',
    ],
    exclude: [
      '검색어가 다른 낱말 안에 들어 있을 때 결과에서 뺍니다. 예: 「노아」 검색에서 「노아몬」 제외',
      'When the search term appears inside other words, those results are hidden. Example: exclude “Noamon” from “Noa” searches',
    ],
    synonym: [
      '같은 뜻의 낱말을 함께 찾습니다. 예: 「이브」 = 「하와」',
      'Finds words with the same meaning together. Example: “Eve” = “Hawwah”',
    ],
  },
  fields: {
    replace: {
      from: ['바꿀 글자', 'Text to change'],
      fromExample: ['예: 노아 댜', 'e.g. Noa Dya'],
      to: ['고친 글자', 'Corrected text'],
      toExample: ['예: 노아댜', 'e.g. Noadya'],
    },
    exclude: {
      from: ['검색어', 'Search term'],
      fromExample: ['예: 노아', 'e.g. Noa'],
      to: ['제외할 낱말', 'Words to exclude'],
      toExample: ['예: 노아몬', 'e.g. Noamon'],
    },
    synonym: {
      from: ['낱말', 'Word'],
      fromExample: ['예: 이브', 'e.g. Eve'],
      to: ['같은 말 (여러 개는 쉼표로)', 'Same meaning (separate several with commas)'],
      toExample: ['예: 하와', 'e.g. Hawwah'],
    },
  },
  summaries: {
    replace: ['「{from}」 → 「{to}」', '“{from}” → “{to}”'],
    exclude: ['「{from}」 검색에서 「{to}」 제외', 'Exclude “{to}” from “{from}” searches'],
    word: ['「{word}」', '“{word}”'],
  },
  editTitle: ['교정 사전 규칙 고치기', 'Edit correction rule'],
  about: [
    '자료의 원문은 그대로 두고, 검색하고 보여 줄 때만 규칙을 적용합니다. 규칙을 끄면 바로 원래대로 돌아갑니다. 검색 결과나 성경 본문에서 글자를 끌어서 선택하면 「교정 사전에 추가」 단추가 나옵니다.',
    'Rules apply when searching and displaying resources; the original text is preserved. Disable a rule to restore the original display. Select text in search results or Bible passages to add a correction rule.',
  ],
  scope: ['적용 범위: {name}', 'Scope: {name}'],
  allResources: ['범위: 모든 자료', 'Scope: all resources'],
  allSearches: ['모든 자료 검색', 'Searches in all resources'],
  imported: ['가져오기 완료: {added}개 추가', 'Import complete: {added} added'],
  importSkipped: [
    ', {skipped}개는 이미 있거나 형식이 맞지 않아 건너뜀',
    ', {skipped} skipped (already present or invalid format)',
  ],
  importFailed: ['가져오기에 실패했습니다.', 'Import failed.'],
  askRemove: ['이 규칙을 지울까요?', 'Delete this rule?'],
  preview: {
    shownText: ['지금 보는 글', 'Current text'],
    wholeBible: ['개역한글 성경 전체', 'Korean Revised Version (whole Bible)'],
    wholeDocument: ['{name} 전체', 'All of {name}'],
    thisDocument: ['이 자료 전체', 'This whole document'],
    count: ['{label}: {count}곳', '{label}: {count occurrence|occurrences}'],
    verses: [' ({units}구절)', ' ({units verse|verses})'],
    pages: [' ({units}쪽)', ' ({units page|pages})'],
  },
  invalid: {
    shortSource: ['바꿀 글자를 2자 이상 입력하세요.', 'Enter at least 2 characters to replace.'],
    sameText: ['바꿀 글자와 고친 글자가 같습니다.', 'The text to replace and the corrected text are the same.'],
    shortTerm: ['검색어를 2자 이상 입력하세요.', 'Enter at least 2 characters for the search term.'],
    termNotInside: [
      '제외할 낱말 안에 검색어가 들어 있어야 합니다: 「{term}」',
      'The excluded word must contain the search term “{term}”.',
    ],
    sameTerm: ['검색어와 제외할 낱말이 같습니다.', 'The search term and the excluded word are the same.'],
    fewWords: ['같은 말로 묶을 낱말을 2개 이상 입력하세요.', 'Enter at least 2 words to group as the same term.'],
    exists: ['같은 규칙이 이미 있습니다.', 'This rule already exists.'],
  },
  notAFile: ['교정 사전 파일 형식이 아닙니다.', 'This is not a correction dictionary file.'],
  notSaved: [
    '규칙을 저장하지 못했습니다. 저장 공간을 비운 뒤 다시 시도해 주세요.',
    'The rules could not be saved. Free some storage space and try again.',
  ],
});
