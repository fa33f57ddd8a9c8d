import { textTable } from '../textTable';

/** What works on the device and what asks the AI, and where a passage leads on to. */
export const studyGuideTexts = textTable({
  kinds: {
    local: ['기기 안', 'On device'],
    ai: ['AI', 'AI'],
  },
  tooltips: {
    local: [
      '이 기기에 있는 자료입니다. 인터넷 없이 열립니다.',
      'Resources on this device. They open without the internet.',
    ],
    ai: ['내 AI 서버를 씁니다.', 'Uses your AI server.'],
    aiPhoto: ['사진과 그림을 읽을 때만 내 AI 서버를 씁니다.', 'Only reading photos and pictures uses your AI server.'],
  },
  note: {
    title: ['기기 안 자료와 AI는 이렇게 다릅니다', 'On-device resources and AI'],
    local: [
      '이 컴퓨터나 휴대전화에 설치된 성경·원어 사전·주석입니다. 인터넷 없이 바로 열립니다.',
      'The Bibles, original-language dictionaries and commentaries installed on this computer or phone. They open at once without the internet.',
    ],
    ai: [
      'AI 서버가 본문을 읽고 설명을 새로 씁니다. 서버가 이 컴퓨터에 없으면 인터넷이 필요합니다.',
      'Your AI server reads the passage and writes new explanations. It needs the internet unless it runs on this computer.',
    ],
    check: [
      'AI 결과는 참고용입니다. 설교에 쓰기 전에 성경 본문과 주석으로 한 번 더 확인해 주세요.',
      'AI results are for reference. Check them against the Bible text and commentaries before using them in a sermon.',
    ],
  },
  more: {
    title: ['이 본문으로 더 하기', 'Do more with this passage'],
    deep: ['심층 분석', 'Exegetical analysis'],
    deepHint: ['배경·구조·적용을 AI가 풀어 줌', 'AI explains background, structure, use'],
    sermon: ['설교 쓰러 가기', 'Write a sermon'],
    sermonHint: ['설교 작업실을 엽니다', 'Opens the sermon workspace'],
  },
  tools: {
    title: ['연구 도구', 'Research tools'],
    tabsLabel: ['연구 도구 탭', 'Research tool tabs'],
    tabs: {
      original: ['원어', 'Original'],
      commentary: ['주해', 'Commentary'],
      dictionary: ['사전', 'Dictionary'],
      encyclopedia: ['백과', 'Encyclopedia'],
      ai: ['AI', 'AI'],
    },
    shown: [
      '본문 판에 선택한 자료를 표시했습니다. 자료를 바꾸려면 탭을 다시 누르세요.',
      'The selected resource is shown in the passage panel. Press the tab again to choose another resource.',
    ],
  },
  history: {
    kindsTitle: ['기록은 어디로 열리나요?', 'Where does a record open?'],
    kindsChip: ['AI를 다시 부르지 않고 저장된 결과를 엽니다', 'Opens the saved result without calling AI again'],
    kinds: {
      study: ['본문 연구', 'Passage study'],
      analyze: ['심층 분석', 'Exegetical analysis'],
      chat: ['AI 대화', 'AI chat'],
    },
    opens: {
      study: ['‘성경 보기’에서 그 본문', 'That passage in “Read Scripture”'],
      analyze: ['‘심층 분석’ 결과 그대로', 'The saved “Exegetical analysis”'],
      chat: ['‘AI 대화방’', '“AI chat”'],
    },
    listTitle: ['말씀 탐구 기록', 'Bible study records'],
    nothingSaved: ['이 기록에는 저장된 내용이 없습니다.', 'Nothing was saved in this record.'],
  },
  start: {
    howTitle: ['심층 분석은 이렇게 합니다', 'How the exegetical analysis works'],
    step1: ['본문 고르기', 'Choose a passage'],
    step1Hint: ['위 ‘성경 책명 선택’에서 책 → 장 → 절', 'Book → chapter → verse in the picker above'],
    step2: ['‘심층 분석’ 탭 누르기', 'Press the “Exegetical analysis” tab'],
    step2Hint: ['저장된 분석이 있으면 그것을 먼저 엽니다', 'A saved analysis opens first if there is one'],
    step3: ['결과 읽고 보내기', 'Read and export'],
    step3Hint: ['히스토리에 자동 보관 · 인쇄·복사·Word·TXT', 'Saved to History · print, copy, Word, TXT'],
    previewTitle: ['결과에 나오는 것', 'What you get'],
    pastLead: ['전에 한 분석은', 'Earlier analyses:'],
    openHistory: ['히스토리에서 열기', 'Open from history'],
  },
  analysis: {
    start: ['이 본문 분석하기', 'Analyze this passage'],
    signedOut: [
      'AI 분석은 맨 위의 「로그인」을 눌러 로그인한 뒤 쓸 수 있습니다.',
      'Analysis by AI is available after you press “Sign in” at the top and sign in.',
    ],
    again: ['새로 분석하기', 'Analyze again'],
    checking: ['저장된 심층 분석을 확인하고 있습니다.', 'Looking for a saved analysis…'],
    rangesMissing: [
      '선택한 모든 구간의 성경 본문을 불러오지 못해 분석을 시작하지 않았습니다.',
      'The selected verse ranges could not be loaded, so analysis was not started.',
    ],
    empty: ['AI의 답에 내용이 없습니다. 다시 분석해 주세요.', 'The AI’s answer was empty. Run the analysis again.'],
    notStored: [
      '이 분석을 저장하지 못했습니다. 앱을 닫으면 사라집니다.',
      'This analysis could not be saved. It will be gone when the app closes.',
    ],
    partial: [
      'AI의 답이 일부만 와서 이 분석을 보관하지 않았습니다.',
      'Only a part of the AI’s answer came, so this analysis was not kept.',
    ],
    storePart: ['이대로 저장', 'Save it as it is'],
    store: ['다시 저장', 'Save again'],
    pictureNotStored: [
      '그림은 만들었지만 기록에 저장하지 못했습니다. ‘저장하기’로 파일에 보관하세요.',
      'The image was made but could not be kept in the record. Use “Save” to keep it as a file.',
    ],
    pictureNotDeleted: ['그림을 삭제하지 못했습니다', 'Could not delete the image'],
  },
  overview: {
    savedNow: ['히스토리에 보관됨', 'Saved to history'],
    fromHistory: ['히스토리 저장 결과', 'Saved history result'],
    intentGroup: ['의도와 적용', 'Intent and application'],
    intentCount: ['3가지', '3 parts'],
  },
});
