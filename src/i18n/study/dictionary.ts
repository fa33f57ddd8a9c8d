import { textTable } from '../textTable';

/** The AI Bible dictionary. */
export const dictionaryTexts = textTable({
  subtitle: ['인명 · 동·식물 · 지명 · 원어 · 주제', 'People · Animals & plants · Places · Original words · Topics'],
  guide: [
    '사람 이름, 동물과 식물, 지명, 원어 단어, 주제를 그대로 입력하면 찾아 줍니다. 예: 아브라함, 겨자씨, 예루살렘, 헤세드, 구원',
    'Type a person, animal or plant, place, original-language word, or topic. Examples: Abraham, mustard seed, Jerusalem, hesed, salvation.',
  ],
  tabs: {
    result: ['용어 검색', 'Term search'],
    chat: ['AI 대화방', 'AI chat'],
    history: ['히스토리', 'History'],
  },
  tabHints: {
    result: ['낱말 뜻·원어·관련 구절', 'Word meaning, original words, related verses'],
    chat: ['결과를 두고 AI에게 묻기', 'Ask AI about the result'],
    history: ['전에 찾은 낱말', 'Words you looked up before'],
  },
  tabTooltips: {
    result: [
      '인명, 동·식물, 지명, 원어, 주제를 검색합니다.',
      'Search people, animals and plants, places, original words, and topics.',
    ],
    chat: ['찾은 내용에 대해 AI와 이어서 대화합니다.', 'Continue the lookup in an AI conversation.'],
    history: ['이전 사전 검색 기록을 확인합니다.', 'Review prior dictionary searches.'],
  },
  search: {
    placeholder: [
      '인명, 동·식물, 지명, 원어, 주제를 입력하세요',
      'Person, plant or animal, place, original word, or topic',
    ],
    button: ['사전 검색', 'Search dictionary'],
    cancel: ['취소', 'Cancel'],
    tooltip: [
      '입력한 용어에 대한 상세한 성경적 정의와 시각적 풀이를 제공합니다.',
      'Provides a detailed biblical definition and visual exposition of the term.',
    ],
    enterHint: ['용어를 입력하고', 'Enter a term and press'],
    enterButton: ['Enter', 'Enter'],
    enterSuffix: ['를 누르세요.', 'to look it up.'],
    assistantHint: ['더 궁금한 점은', 'For further questions open'],
    assistantSuffix: ['에서 물어보세요.', 'and ask there.'],
    quickTagTooltip: [
      "'{tag}' 용어의 의미를 성경 사전에서 찾아봅니다.",
      'Look up the meaning of {tag} in the Bible dictionary.',
    ],
  },
  quickTags: [
    ['속량', '예루살렘', '겨자씨', '백향목', '베드로'],
    ['Atonement', 'Jerusalem', 'Mustard seed', 'Cedar', 'Peter'],
  ],
  progress: {
    title: ['성경 사전 검색 결과를 준비하고 있습니다.', 'Preparing dictionary search results.'],
    badge: ['사전 검색', 'Dictionary search'],
    steps: {
      prepare: {
        label: ['검색 준비', 'Search preparation'],
        detail: ['입력한 용어를 정리하고 검색 범위를 준비하고 있습니다.', 'Organizing the query and search scope.'],
      },
      original: {
        label: ['원어 확인', 'Original languages'],
        detail: ['히브리어와 헬라어 원어 정보를 확인하고 있습니다.', 'Verifying Hebrew and Greek data.'],
      },
      verses: {
        label: ['성경 용례 수집', 'Collecting usages'],
        detail: ['관련 성경 구절과 용례를 찾아 정리하고 있습니다.', 'Gathering relevant biblical citations.'],
      },
      etymology: {
        label: ['어원 분석', 'Etymological analysis'],
        detail: [
          '어원, 파생 의미, 역사적 배경을 분석하고 있습니다.',
          'Analyzing derivation, semantics, and historical background.',
        ],
      },
      theology: {
        label: ['신학적 해설', 'Theological exposition'],
        detail: [
          '성경적 의미와 신학적 중요성을 정리하고 있습니다.',
          'Synthesizing biblical meaning and theological significance.',
        ],
      },
      save: {
        label: ['자료 저장', 'Archiving'],
        detail: ['찾은 내용을 자료 보관함에 저장하고 있습니다.', 'Saving what was found in the resource library.'],
      },
      done: {
        label: ['완료', 'Complete'],
        detail: ['사전 검색이 완료되었습니다.', 'Dictionary search is complete.'],
      },
    },
  },
  result: {
    definition: ['정의 및 배경', 'Definition & background'],
    etymology: ['어원 파생 및 세부 의미', 'Etymology & semantic development'],
    visualExplanation: ['시각적 이미지 언어 풀이', 'Visual imagery & linguistic exposition'],
    verses: ['성경 구절과 본문', 'Bible verses and text'],
    visualDisclaimer: [
      '* 낱말의 뜻을 쉽게 떠올리도록 그림처럼 풀어 쓴 설명입니다.',
      '* This description is a visual metaphor to aid intuitive grasp of the concept.',
    ],
    faithAnalysis: ['하나님 앞에서의 성경적 신앙 분석', 'Biblical faith analysis before God'],
    significance: ['신학적 의미와 교훈', 'Theological significance & instruction'],
    autoSaveTitle: ['연구 기록 자동 저장', 'Automatic research archival'],
    autoSaveMessage: [
      '이 탐구 결과는 ‘자료 보관함’에 자동으로 보관되었습니다.',
      'This entry is kept in the “Resource library”.',
    ],
    generateImage: ['묘사된 실사 이미지 생성하기', 'Generate photorealistic image from description'],
    redrawFull: ['새로 그리기 (다시 그리기)', 'Redraw'],
    correctionPlaceholder: [
      '예: 석양 배경으로 해줘, 황금빛 광채 추가, 더 밝게...',
      'e.g., sunset background, golden radiance, brighter tone…',
    ],
  },
  export: {
    title: ['성경사전_검색', 'Bible_Dictionary_Search'],
    header: ['성경 사전 용어 연구: {term}', 'Biblical dictionary entry: {term}'],
    original: ['원어:', 'Original language:'],
    definition: ['정의', 'Definition'],
    etymology: ['어원 파생', 'Etymology'],
    visual: ['시각적 언어 풀이', 'Visual linguistic exposition'],
    verses: ['주요 용례', 'Principal citations'],
    faithAnalysis: ['성경적 신학 분석', 'Biblical theological analysis'],
    significance: ['현대적 의의', 'Contemporary significance'],
    copyDictionary: ['사전 내용 복사', 'Copy dictionary content'],
  },
  chat: {
    title: ['성경 사전 AI 대화', 'AI chat on biblical terms'],
    description: ['찾은 용어에 대해 더 물어보세요.', 'Ask more about the term.'],
    brainstormingDesc: [
      '용어를 설교에 어떻게 쓸지 함께 떠올려 봅니다.',
      'Think about how the term can serve your sermon.',
    ],
    historyTitle: ['대화 기록', 'Conversations'],
    historyDesc: ['지난 대화를 이어서 나눌 수 있습니다.', 'Continue an earlier conversation.'],
  },
  history: {
    title: ['성경 사전 기록', 'Bible dictionary history'],
    subtitle: ['사전에서 찾은 낱말입니다', 'What you looked up in the dictionary'],
  },
  empty: {
    title: ['궁금한 용어를 찾아보세요', 'Look up a term'],
    subtitle: ['Explore animals, plants, people and more', 'Explore animals, plants, people and more'],
  },
  errors: {
    fetchFailed: ['뜻을 찾지 못했습니다. 다시 시도해 주세요.', 'It could not be looked up. Try again.'],
    saveFailed: [
      '찾은 내용을 저장하지 못했습니다. 필요한 내용은 복사해 두세요.',
      'What was found could not be saved. Copy what you need.',
    ],
    imageFailed: [
      '이미지를 생성하는 데 실패했습니다. 잠시 후 다시 시도해 보세요.',
      'Image generation failed. Please try again shortly.',
    ],
    imageSaveFailed: [
      '그림은 만들었지만 저장하지 못했습니다. 저장 공간을 확인한 뒤 다시 시도해 주세요.',
      'The picture was made but could not be saved. Check the free space, then try again.',
    ],
    imageDownloadFailed: [
      '이미지를 선택한 위치에 저장하지 못했습니다.',
      'The image could not be saved to the selected location.',
    ],
    deleteFailed: [
      '이미지를 삭제하는 데 실패했습니다. 잠시 후 다시 시도해 보세요.',
      'Failed to delete image. Please try again shortly.',
    ],
  },
  notify: {
    searchStart: ['사전 검색 시작', 'Dictionary search started'],
    searchStartMessage: [
      "'{query}' 용어에 대한 성경적 배경 조사를 시작합니다.",
      'Beginning biblical background study of {query}.',
    ],
    searchDone: ['탐구 완료', 'Inquiry complete'],
    searchDoneMessage: [
      '‘{query}’의 뜻을 찾아 ‘자료 보관함’에 넣었습니다.',
      'What {query} means is in the resource library.',
    ],
    searchFailed: ['검색 실패', 'Search failed'],
    imageDone: ['이미지 생성 완료', 'Image generated'],
    imageDoneMessage: ['‘{term}’ 그림을 이 기록에 넣었습니다.', 'The picture of {term} is in this record.'],
    imageSaving: ['저장 중…', 'Saving…'],
    imageSaved: ['이미지 저장 완료', 'Image saved'],
    imageSavedMessage: ['이미지를 선택한 위치에 저장했습니다: {path}', 'Image saved to the selected location: {path}'],
    imageSaveFailed: ['이미지 저장 실패', 'Image save failed'],
    imageDownloadFailed: ['이미지 저장 실패', 'Image save failed'],
    imageDeleted: ['이미지 삭제 완료', 'Image deleted'],
    imageDeletedMessage: ['‘{term}’ 그림을 삭제했습니다.', 'The picture of {term} is deleted.'],
  },
  tasks: {
    lookup: ['성경 사전 조회', 'Bible dictionary lookup'],
    visualize: ['성경 용어 시각화', 'Biblical term visualization'],
  },
});
