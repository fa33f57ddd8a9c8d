import { textTable } from '../textTable';

/** What stands beside the passage: commentaries, dictionaries, encyclopedias and the pages of books. */
export const referencePanelTexts = textTable({
  toImport: ['자료 가져오기', 'Import resources'],
  commentary: {
    title: ['주석', 'Commentary'],
    pick: ['주석 선택', 'Select commentary'],
    noneChosen: ['주석을 선택하세요.', 'Select a commentary.'],
    noneHere: [
      '이 기기에 등록한 주석이 아직 없습니다. 「자료 가져오기」에서 넣을 수 있습니다.',
      'No commentary is registered on this device yet. Add one under “Import resources”.',
    ],
    noText: ['선택한 본문에 연결된 주석 내용이 없습니다.', 'No commentary is linked to the selected passage.'],
    indexing: ['{name} 색인 처리 중', 'Indexing {name}'],
  },
  dictionary: {
    title: ['사전', 'Dictionary'],
    pick: ['사전 선택', 'Select dictionary'],
    placeholder: [
      '낱말이나 문장으로 물으세요. 예: 언약이란 무엇인가요?',
      'A word or a question, e.g. what does covenant mean?',
    ],
    noneChosen: ['사전을 선택한 뒤 검색하세요.', 'Select a dictionary before searching.'],
    noneHere: [
      '이 기기에 등록한 사전이 아직 없습니다. 「자료 가져오기」에서 넣을 수 있습니다.',
      'No dictionary is registered on this device yet. Add one under “Import resources”.',
    ],
    notSearched: ['이 검색은 선택한 본문과 관계없이 실행됩니다.', 'Search is independent of the chosen passage.'],
    searching: ['선택한 사전에서 찾는 중…', 'Searching selected dictionaries…'],
    nothingFound: ['선택한 사전에서 맞는 항목을 찾지 못했습니다.', 'No matching entries in the selected dictionaries.'],
    inItsLanguage: [
      '영어 사전은 영어 낱말로 찾아 보세요. 예: Emmaus',
      'An English dictionary is searched in English, e.g. Emmaus.',
    ],
  },
  encyclopedia: {
    title: ['백과', 'Encyclopedia'],
    pick: ['백과 선택', 'Select encyclopedia'],
    placeholder: [
      '인물·장소·사건을 낱말이나 문장으로 물으세요. 예: 아브라함은 누구인가요?',
      'A person, a place or a question, e.g. who was Abraham?',
    ],
    noneChosen: ['백과 도서를 선택한 뒤 검색하세요.', 'Select an encyclopedia before searching.'],
    noneHere: ['이 기기에 등록한 백과가 아직 없습니다.', 'No encyclopedia is registered on this device yet.'],
    notSearched: [
      '도서를 선택한 뒤 자연어로 검색합니다. 본문은 검색 후 페이지 링크로 엽니다.',
      'Choose an encyclopedia, then ask in your own words.',
    ],
    searching: ['선택한 백과에서 찾는 중…', 'Searching selected encyclopedias…'],
    nothingFound: [
      '선택한 백과에서 맞는 항목을 찾지 못했습니다.',
      'No matching entries in the selected encyclopedias.',
    ],
    foundSoFar: ['{count}건 찾음 · 더 찾는 중…', '{count} found · searching for more…'],
    extracting: [
      '색인 준비 중 · {title} {done}/{total}쪽 (처음 한 번만)',
      'Preparing index · {title} {done}/{total page|pages} (first time only)',
    ],
    saving: ['색인 저장 중 · {title}', 'Saving index · {title}'],
    list: ['백과 목록 · {chosen}/{installed}', 'Encyclopedia list · {chosen}/{installed}'],
    viewPdf: ['PDF 보기', 'View PDF'],
    jump: ['인식된 페이지 바로가기', 'Jump to recognized pages'],
    page: ['{page}쪽', 'Page {page}'],
  },
  badges: {
    registered: ['등록', 'Registered'],
    book: ['도서', 'Books'],
    missing: ['미설치', 'Not installed'],
  },
  search: ['검색', 'Search'],
  understoodAs: ['이해한 맥락 · {terms}', 'Understood as · {terms}'],
  searchFailed: ['검색하지 못했습니다. 다시 검색해 보세요.', 'Could not search. Try again.'],
  noBody: ['항목 내용이 없습니다.', 'No entry body.'],
  person: {
    grouped: [
      '성경에서 「{name}」이(가) 나오는 본문을 장별로 묶었습니다.',
      'Bible passages containing “{name}”, grouped by chapter.',
    ],
    events: ['주요 사건', 'Key events'],
    relations: ['관련 인물', 'Related people'],
    topics: ['관련 주제', 'Related topics'],
    chapters: [
      '성경 본문 · {verses}구절 · {chapters}장',
      'Bible passages · {verses verse|verses} · {chapters chapter|chapters}',
    ],
    firstChapters: [' (앞 {count}장 표시)', ' (showing first {count chapter|chapters})'],
    homonym: ['같은 이름, 다른 대상 · {label}', 'Same name, different subjects · {label}'],
    more: ['외 {count}구절', 'plus {count verse|verses}'],
  },
  viewer: {
    back: ['프로그램으로 돌아가기', 'Back to app'],
    save: ['교정본 저장', 'Save corrected'],
    saving: ['저장 중…', 'Saving…'],
    saveHint: ['교정본 PDF 저장', 'Save corrected PDF'],
    previous: ['이전 페이지', 'Previous page'],
    next: ['다음 페이지', 'Next page'],
    noText: ['이 페이지에 본문이 없습니다.', 'This page has no text.'],
  },
});
