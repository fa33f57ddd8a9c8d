import { textTable } from './textTable';

/** The AI Bible dictionary. */
export const dictionaryTexts = textTable({
  title: ['AI 성경사전', 'AI Bible Dictionary'],
  subtitle: ['인물 · 동식물 · 지명 · 원어 · 주제', 'People · animals and plants · places · original words · topics'],
  guide: [
    '베드로, 백향목, 예루살렘, 아가페, 칭의처럼 궁금한 말을 찾아보세요.',
    'Look up a word such as Peter, cedar, Jerusalem, agape or justification.',
  ],
  tabs: {
    result: ['용어 찾기', 'Look up'],
    chat: ['AI 대화', 'AI chat'],
    history: ['검색 기록', 'History'],
  },
  tabTooltips: {
    result: ['성경 용어의 뜻과 배경을 찾습니다.', 'Find the meaning and background of a biblical term.'],
    chat: ['찾은 용어에 대해 AI와 묻고 답합니다.', 'Ask AI about the term.'],
    history: ['전에 찾아본 용어를 다시 엽니다.', 'Open terms you looked up before.'],
  },
  search: {
    placeholder: ['찾을 용어를 입력하세요', 'Enter a term'],
    button: ['찾기', 'Look up'],
    cancel: ['취소', 'Cancel'],
    tooltip: ['용어의 뜻, 어원, 관련 구절을 찾습니다.', 'Find the meaning, origin and verses of a term.'],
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
    ['칭의', '예루살렘', '우슬초', '백향목', '베드로'],
    ['Justification', 'Jerusalem', 'Hyssop', 'Cedar', 'Peter'],
  ],
  progress: {
    title: ['성경 사전을 찾고 있습니다', 'Looking up the Bible dictionary'],
    badge: ['Dictionary Search', 'Dictionary Search'],
    steps: {
      prepare: {
        label: ['용어 확인', 'Check the term'],
        detail: ['어떤 종류의 용어인지 확인합니다.', 'Finding out what kind of term it is.'],
      },
      original: {
        label: ['원어', 'Original language'],
        detail: ['히브리어·헬라어 표기를 찾습니다.', 'Finding the Hebrew or Greek word.'],
      },
      verses: {
        label: ['관련 구절', 'Verses'],
        detail: ['용어가 나오는 본문을 모읍니다.', 'Gathering the passages that use it.'],
      },
      etymology: {
        label: ['어원', 'Etymology'],
        detail: ['말의 뿌리와 쓰임을 살펴봅니다.', 'Tracing its root and usage.'],
      },
      theology: {
        label: ['신학적 의미', 'Theology'],
        detail: ['신앙에 주는 뜻을 정리합니다.', 'Setting out what it means for faith.'],
      },
      save: {
        label: ['저장', 'Save'],
        detail: ['결과를 자료실에 보관합니다.', 'Keeping the entry in your library.'],
      },
      done: {
        label: ['완료', 'Done'],
        detail: ['용어 풀이가 준비되었습니다.', 'The entry is ready.'],
      },
    },
  },
  result: {
    definition: ['뜻', 'Definition'],
    etymology: ['어원', 'Etymology'],
    visualExplanation: ['그림으로 이해하기', 'Seeing it'],
    verses: ['관련 구절', 'Verses'],
    visualDisclaimer: [
      '* 이 묘사는 단어의 개념을 직관적으로 체감할 수 돕기 위한 시각적 비유 표기입니다.',
      '* This description is a visual metaphor to aid intuitive grasp of the concept.',
    ],
    faithAnalysis: ['신앙적 의미', 'Meaning for faith'],
    significance: ['성경에서의 중요성', 'Significance in the Bible'],
    autoSaveTitle: ['자동으로 보관했습니다', 'Saved automatically'],
    autoSaveMessage: [
      "이 탐구 결과는 '자료실 > 연구 기록'에 자동으로 보관되었습니다.",
      'This inquiry has been archived under Library > Research Records.',
    ],
    generateImage: ['이미지 생성', 'Generate image'],
    redrawFull: ['처음부터 다시 그리기', 'Redraw from the start'],
    correctionPlaceholder: ['고칠 점을 적어 주세요', 'What should change?'],
  },
  export: {
    title: ['성경사전_검색', 'Bible_Dictionary_Search'],
    header: ['성경 사전 용어 연구: {term}', 'Biblical Dictionary Entry: {term}'],
    original: ['원어:', 'Original language:'],
    definition: ['뜻', 'Definition'],
    etymology: ['어원', 'Etymology'],
    visual: ['그림으로 이해하기', 'Seeing it'],
    verses: ['관련 구절', 'Verses'],
    faithAnalysis: ['신앙적 의미', 'Meaning for faith'],
    significance: ['성경에서의 중요성', 'Significance in the Bible'],
    copyDictionary: ['풀이 복사', 'Copy entry'],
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
    title: ['사전 검색 기록', 'Dictionary history'],
    subtitle: ['Bible Dictionary & Terminology History', 'Bible Dictionary & Terminology History'],
  },
  empty: {
    title: ['궁금한 용어를 찾아보세요', 'Look up a term'],
    subtitle: ['Explore animals, plants, people and more', 'Explore animals, plants, people and more'],
  },
  errors: {
    fetchFailed: ['성경 사전 데이터를 가져오는 데 실패했습니다.', 'Failed to retrieve dictionary data.'],
    saveFailed: [
      '성경 사전 검색 내용을 DB에 저장하고 다시 확인하지 못했습니다.',
      'The Bible dictionary entry could not be saved and verified in the database.',
    ],
    imageFailed: [
      '이미지를 생성하는 데 실패했습니다. 잠시 후 다시 시도해 보세요.',
      'Image generation failed. Please try again shortly.',
    ],
    imageSaveFailed: [
      '이미지는 생성했지만 DB 저장을 확인하지 못했습니다. 다시 시도해 주세요.',
      'The image was generated, but database saving could not be verified. Please try again.',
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
      "'{query}' 용어에 대한 탐구가 완료되어 자료실에 저장되었습니다.",
      'Study of {query} is complete and archived in the library.',
    ],
    searchFailed: ['검색 실패', 'Search failed'],
    imageDone: ['이미지 생성 완료', 'Image generated'],
    imageDoneMessage: [
      "'{term}' 시각화 이미지가 보관실에 영구 저장되었습니다.",
      'Visualization for {term} has been permanently archived.',
    ],
    imageSaving: ['저장 중…', 'Saving…'],
    imageSaved: ['이미지 저장 완료', 'Image saved'],
    imageSavedMessage: ['이미지를 선택한 위치에 저장했습니다: {path}', 'Image saved to the selected location: {path}'],
    imageSaveFailed: ['이미지 저장 실패', 'Image save failed'],
    imageDownloadFailed: ['이미지 저장 실패', 'Image save failed'],
    imageDeleted: ['이미지 삭제 완료', 'Image deleted'],
    imageDeletedMessage: [
      "'{term}'의 시각화 이미지가 성공적으로 제거되었습니다.",
      'Visualization for {term} removed successfully.',
    ],
  },
  tasks: {
    lookup: ['성경 사전 조회', 'Bible dictionary lookup'],
    visualize: ['성경 용어 시각화', 'Biblical term visualization'],
  },
});
