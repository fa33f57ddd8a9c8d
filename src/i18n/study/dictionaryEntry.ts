import { textTable } from '../textTable';

/** An entry of the AI Bible dictionary: its sections, sources, verses and pictures. */
export const dictionaryEntryTexts = textTable({
  modes: ['사전 모드', 'Dictionary mode'],
  terms: {
    examples: ['검색 예시', 'Example terms'],
    suggested: ['추천 검색어', 'Suggested searches'],
    recentSearches: ['최근 검색어', 'Recent searches'],
    recent: ['최근 검색', 'Recent'],
    clear: ['모두 지우기', 'Clear all'],
  },
  saved: {
    title: ['저장된 사전 결과가 있습니다', 'A saved dictionary result is available'],
    question: [
      '“{term}”의 저장 결과를 보시겠습니까? AI로 다시 검색하면 새 결과를 만듭니다.',
      'View the saved entry for “{term}”, or run a new AI search?',
    ],
    view: ['저장 결과 보기', 'View saved result'],
  },
  actions: {
    searchAgain: ['AI로 다시 검색', 'Search again with AI'],
    camera: ['카메라로 원어 촬영', 'Capture original-language text'],
    photo: ['이미지 인식', 'Recognize image'],
    photoTooltip: ['이미지에서 원어를 인식합니다', 'Recognize original-language text in an image.'],
    byAi: ['AI 생성', 'AI generated'],
    favorite: ['즐겨찾기 추가', 'Add to favorites'],
    unfavorite: ['즐겨찾기 해제', 'Remove from favorites'],
    compare: ['원어 비교', 'Compare originals'],
    export: ['내보내기', 'Export'],
    txtTitle: ['성경 사전 TXT 저장', 'Save dictionary entry as TXT'],
  },
  compare: {
    title: ['원어 표제어 비교', 'Compare original terms'],
    field: ['비교할 원어 단어', 'Term to compare'],
    placeholder: ['비교할 단어 또는 Strong 번호', 'Term or Strong’s number to compare'],
    button: ['비교', 'Compare'],
    sameTerm: ['현재 표제어와 다른 단어를 입력해 주세요.', 'Enter a different term to compare.'],
    unreadable: ['저장된 비교 내용을 읽을 수 없습니다.', 'The saved comparison entry could not be read.'],
  },
  sections: {
    nuance: ['원어의 뉘앙스와 이미지 · AI 해설', 'Original-language nuance and imagery · AI notes'],
    nuanceShort: ['원어 뉘앙스 · AI 해설', 'Original-language nuance · AI notes'],
    details: ['원어 형태와 관련 단어 자세히 보기', 'View morphology and related words'],
    morphology: ['형태·시제 분석', 'Morphology and tense'],
    derivatives: ['파생어와 어근 관계어', 'Derivatives and cognates'],
    culture: ['역사·문화적 맥락', 'Historical and cultural context'],
    place: ['성경 지명·지리 정보', 'Biblical place and geographic information'],
    meaning: ['성경이 말하는 의미', 'Biblical meaning'],
  },
  place: {
    ancientLocation: ['고대 위치', 'Ancient location'],
    approximateExtent: ['범위·규모', 'Extent / size'],
    elevation: ['고도', 'Elevation'],
    coordinates: ['좌표', 'Coordinates'],
    modernLocation: ['현대 위치', 'Modern location'],
    modernName: ['현대 지명', 'Modern name'],
    identificationConfidence: ['식별 신뢰도', 'Identification confidence'],
    evidenceNote: ['근거·불확실성', 'Evidence and uncertainty'],
    unknown: ['신뢰할 만한 자료로 확인되지 않음', 'Not reliably established'],
  },
  evidence: {
    title: ['원어 출처와 근거', 'Original-language evidence'],
    supplied: [
      '검색 당시 앱에서 조회해 AI에 전달한 자료입니다. 아래 인용과 구절 대조는 자료에서 가져왔으며, 해설과 인물 반응 설명은 AI 해석입니다.',
      'The app retrieved and supplied these sources to the AI. The quotation and matched references come from the data. Commentary and descriptions of responses are AI interpretations.',
    ],
    occurrences: ['Strong 번호가 원문에서 확인된 용례', 'Occurrences matched in the tagged original text'],
    comparedWith: ['대조 자료', 'Comparison source'],
    noOccurrence: [
      '내장 원문 데이터에서 이 항목의 용례를 확인하지 못했습니다.',
      'No occurrence was confirmed in the bundled tagged text.',
    ],
    separate: [
      '아래는 별도로 조회한 사전 비교 자료입니다. 생성된 설명의 직접 인용 출처로 확인된 것은 아니며, 번호와 본문 문맥의 일치를 확인해야 합니다.',
      'This is a separately retrieved lexicon entry for comparison, not a verified citation for the generated explanation. Check the identifier and passage context.',
    ],
    checking: ['사전 확인 중…', 'Checking lexicon…'],
    references: ['사전에 제시된 참고 구절: ', 'References listed by the lexicon: '],
    noEntry: [
      '연결된 사전 항목을 확인하지 못했습니다. 설명의 출처는 미확인 상태입니다.',
      'No linked lexicon entry was verified. The explanation source remains unverified.',
    ],
    verify: [
      '성경 용례와 형태 분석은 원문 대조 전까지 확인이 필요합니다. 이미지는 의미를 설명하기 위한 시각적 해석입니다.',
      'Scripture examples and morphology require verification against the original text. Images are illustrative interpretations.',
    ],
  },
  verse: {
    loading: ['성경 본문을 불러오는 중…', 'Loading Bible text…'],
    unavailable: ['선택한 성경 번역의 본문을 찾을 수 없습니다.', 'The selected Bible translation text is unavailable.'],
    mismatch: [
      'AI가 제시한 대응 단어가 이 번역 본문과 일치하지 않아 강조하지 않았습니다.',
      'The suggested translation word did not match this verse, so no word was highlighted.',
    ],
    context: ['AI 문맥 해설', 'AI context notes'],
    responses: ['인물과 반응 · AI 해설', 'People and responses · AI notes'],
  },
  pictures: {
    history: ['그림 기록 · {count}장', 'Image history · {count image|images}'],
    select: ['{number}번 그림 선택', 'Select image {number}'],
    save: ['{number}번 그림 저장', 'Save image {number}'],
    zip: ['모두 ZIP 저장', 'Save all as ZIP'],
    zipping: ['이미지 묶음 준비 중…', 'Preparing archive…'],
    zipSaved: ['이미지 모음 저장 완료', 'Image collection saved'],
    zipSavedMessage: ['{count}장의 그림을 {path}에 저장했습니다.', 'Saved {count image|images} to {path}.'],
    readme: [
      '표제어: {term}\n생성 그림: {count}장\n생성 엔진: {engine}\n저장된 그림 파일: {files}',
      'Term: {term}\nGenerated images: {count}\nGeneration engine: {engine}\nSaved image files: {files}',
    ],
    invalid: ['저장할 이미지 데이터가 올바르지 않습니다.', 'The image data to save is invalid.'],
    unreadable: ['그림 {number} 데이터를 읽지 못했습니다.', 'Could not read image {number} data.'],
  },
  errors: {
    noRecordId: ['사전 기록 ID를 받지 못했습니다.', 'Did not receive a dictionary record ID.'],
    mismatch: [
      '찾은 내용이 제대로 저장되지 않았습니다. 다시 찾아 주세요.',
      'What was found wasn’t saved properly. Please search again.',
    ],
    unreadable: [
      '저장된 사전 내용을 읽을 수 없습니다. AI로 다시 검색해 주세요.',
      'The saved dictionary entry could not be read. Search again with AI.',
    ],
    unreadableChoice: [
      '저장된 사전 내용을 읽을 수 없습니다. ‘AI로 다시 검색’을 눌러 새 결과를 만드세요.',
      'The saved dictionary entry could not be read. Press “Search again with AI” for a new result.',
    ],
  },
});
