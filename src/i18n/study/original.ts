import { textTable } from '../textTable';

/** Hebrew and Greek: the words, their windows, the screen "원어 & 주석" and reading from a photo. */
export const originalTexts = textTable({
  tagTooltip: ["Strong's {strong} 사전 보기", "View Strong's {strong} dictionary entry"],
  tabs: {
    label: ['스트롱 사전 탭', 'Strong’s dictionary tabs'],
    code: ['코드 사전', 'Code dictionary'],
    english: ['영문 원어사전', 'English lexicon'],
  },
  linked: { code: ['코드', 'Code'], english: ['영문', 'English'] },
  link: {
    button: ['스트롱 사전 파일 불러오기', 'Import a Strong’s dictionary'],
    note: [
      '‘자료 가져오기’의 방법 2로 넣은 뒤 저장한 스트롱 자료 파일(.kvmodule)만 등록합니다.',
      'Takes only Strong’s resource files (.kvmodule) that came from method 2 of “Import resources”.',
    ],
    unverified: [
      '스트롱 사전 .kvmodule 파일을 확인하지 못했습니다.',
      'Could not verify the Strong’s dictionary .kvmodule file.',
    ],
    korean: ['한글 스트롱 사전을 연결했습니다: 「{title}」', 'Linked Korean Strong’s dictionary “{title}”.'],
    english: [
      '영문·코드 스트롱 사전을 연결했습니다: 「{title}」',
      'Linked English & code Strong’s dictionary “{title}”.',
    ],
  },
  window: {
    locked: [
      '고정됨 — 위치는 잠겨 있습니다. 고정을 해제하면 다시 이동할 수 있습니다.',
      'Pinned — position is locked. Unpin to move again.',
    ],
  },
  search: {
    label: ['스트롱 코드 검색', 'Search Strong’s number'],
    placeholder: ['스트롱 코드 검색 (예: G3056, H430, logos)', 'Search Strong’s number (e.g. G3056, H430, logos)'],
    button: ['검색', 'Search'],
    back: ['원문 단어로 돌아가기', 'Return to original word'],
    results: ['{count}개의 스트롱 번호 결과', '{count Strong’s number|Strong’s numbers} found'],
    none: [
      '검색 결과가 없습니다. G/H 번호, 원어 또는 영문 표기를 확인해 주세요.',
      'No results. Check the G/H number, original word, or English spelling.',
    ],
    failed: ['스트롱 코드 사전을 검색하지 못했습니다.', 'Could not search the Strong’s code dictionary.'],
  },
  tagged: {
    needsVerse: [
      '원문 단어 태그를 표시하려면 책·장·절 형식의 성경 참조가 필요합니다.',
      'Enter a Bible reference with book, chapter, and verse to display original-language word tags.',
    ],
    preparing: ['단어 태그 준비 중…', 'Preparing word tags…'],
    loading: ['단어 태그 불러오는 중…', 'Loading word tags…'],
    none: ['이 구절의 단어 태그 데이터가 없습니다.', 'No word-tag data is available for this verse.'],
    failed: ['단어 태그를 불러오지 못했습니다.', 'Could not load the word tags.'],
    retry: ['다시 시도', 'Try again'],
    hint: ['단어 누르기 · 끌기: 스트롱 사전', 'Press or drag words: Strong’s'],
    hintWithReading: [
      '단어 누르기 · 끌기: 스트롱 사전 · 절 번호·빈 곳 누르기: 낭독',
      'Press or drag words: Strong’s · Press verse numbers or empty space: Read aloud',
    ],
    readVerse: [
      '누르면 읽어 줍니다 (AI 음성은 이 절부터 끝까지, 기기 음성은 이 절만)',
      'Read aloud (AI voice: from this verse on; device voice: this verse only)',
    ],
  },
  voice: {
    listen: ['원어 듣기 (AI 음성)', 'Listen to original (AI voice)'],
    stop: ['듣기 중지', 'Stop listening'],
    device: ['기기 음성으로 듣기', 'Listen with device voice'],
    unknownLanguage: ['원어 종류를 알 수 없습니다.', 'Unknown original language.'],
    noWord: ['읽을 단어가 없습니다.', 'There is no word to read.'],
    unsupported: [
      '이 환경에서는 음성 재생을 지원하지 않습니다.',
      'Audio playback is not supported in this environment.',
    ],
    missing: {
      hebrew: ['이 기기에는 히브리어 음성이 없습니다.', 'This device has no Hebrew voice.'],
      greek: ['이 기기에는 헬라어 음성이 없습니다.', 'This device has no Greek voice.'],
    },
    transliterated: {
      hebrew: [
        '히브리어 기기 음성이 없어 음역으로 읽었습니다.',
        'No Hebrew device voice, so it was read with the transliteration.',
      ],
      greek: [
        '헬라어 기기 음성이 없어 음역으로 읽었습니다.',
        'No Greek device voice, so it was read with the transliteration.',
      ],
    },
    sources: {
      'ai-voice': ['AI 음성으로 재생됨', 'Played with AI voice'],
      'system-original': ['본문 낭독 TTS로 재생됨', 'Played with passage reading TTS'],
      'system-transliteration': [
        '음역(로마자)으로 대신 읽었습니다',
        'Played with the romanized transliteration instead',
      ],
      'planned-ai': ['AI 음성(서버)', 'AI voice (server)'],
    },
  },
  screen: {
    title: ['원어 & 주석', 'Original & commentary'],
    lookUp: ['조회', 'Look up'],
    passage: {
      title: ['① 본문 원문 보기', '1 Original text'],
      guide: ['예: 창세기 1:1, 시편 23:1-3, 요한복음 3:16', 'e.g. Genesis 1:1, Psalm 23:1-3, John 3:16'],
      placeholder: ['성경 구절 입력 (예: 요한복음 3:16)', 'Enter a passage (e.g. John 3:16)'],
      needsVerse: [
        '성경 책명과 장·절을 입력해 주세요. 예: 창세기 1:1, 시편 23:1-3, 요한복음 3:16',
        'Enter a Bible book, chapter, and verse. Examples: Genesis 1:1, Psalm 23:1-3, John 3:16',
      ],
      help: [
        '성경 책명과 장·절을 입력하세요. 구약은 히브리어, 신약은 헬라어 원문으로 자동 표시되며 원문 단어를 누르면 스트롱 사전을 볼 수 있습니다.',
        'Enter a Bible book, chapter, and verse. The Old Testament opens in Hebrew and the New Testament in Greek. Select an original-language word to open its Strong’s entry.',
      ],
      he: ['히브리어 원문', 'Hebrew text'],
      gr: ['헬라어 원문', 'Greek text'],
    },
    resources: {
      title: ['② 원어 사전·주석 찾기', '2 Dictionary & commentary'],
      guide: ['자료를 한 권씩 골라 찾습니다', 'Pick one resource per pane'],
      counts: [
        '원어 사전 {dictionary}개 · 주석 {commentary}개',
        '{dictionary dictionary|dictionaries} · {commentary commentary|commentaries}',
      ],
      single: ['한 화면', 'Single'],
      compare: ['두 화면 비교', 'Compare two'],
      kinds: { dictionary: ['원어 사전', 'Dictionary'], commentary: ['주석책', 'Commentary'] },
      placeholder: {
        dictionary: ['원어·단어·스트롱 코드를 입력하세요', 'Enter a word or Strong’s number'],
        commentary: ['본문·주제·문장을 자유롭게 입력하세요', 'Enter a passage, topic, or natural-language query'],
      },
      searching: ['검색 중', 'Searching'],
      chooseKind: [
        ['왼쪽 자료 종류 선택', '오른쪽 자료 종류 선택'],
        ['Select resource type (left)', 'Select resource type (right)'],
      ],
      chooseResource: [
        ['왼쪽 등록 자료 선택', '오른쪽 등록 자료 선택'],
        ['Select installed resource (left)', 'Select installed resource (right)'],
      ],
      noneInstalled: ['등록된 자료가 없습니다', 'No installed resources'],
      whereFrom: {
        dictionary: [
          '‘말씀 탐구’의 ‘사전’에서 내려받으면 여기서도 찾을 수 있습니다.',
          'Download one in “Bible study” under “Dictionary”, then search it here too.',
        ],
        commentary: [
          '‘자료 가져오기’에서 넣으면 여기서도 찾을 수 있습니다.',
          'Add one under “Import resources”, then search it here too.',
        ],
      },
      noneChosen: ['자료를 선택하세요', 'Select a resource'],
      empty: ['검색어를 입력하고 조회하세요.', 'Enter a query and search.'],
      notFound: {
        dictionary: ['검색 결과가 없습니다.', 'No results found.'],
        commentary: [
          '입력한 문장과 관련된 주석을 찾지 못했습니다. 성경 본문, 주제 또는 핵심 단어로 다시 검색해 보세요.',
          'No related commentary was found. Try a passage, topic, or key phrase.',
        ],
      },
      resize: ['검색 결과 창 세로 크기 조절', 'Resize search results vertically'],
      resizeHint: ['위아래로 드래그하여 높이 조절', 'Drag vertically to resize'],
    },
    photo: { title: ['③ 사진으로 원어 읽기', '3 Read from a photo'], usesAi: ['AI 사용', 'Uses AI'] },
  },
  camera: {
    title: ['원어 촬영 · 이미지 분석', 'Original-language camera · image analysis'],
    start: ['실시간 촬영', 'Live camera'],
    stop: ['촬영 중지', 'Stop camera'],
    add: ['이미지 넣기', 'Add image'],
    remove: ['이미지 삭제', 'Delete image'],
    help: [
      '히브리어·헬라어를 카메라로 비추거나 사진을 넣으면 번역하고 스트롱 코드와 연결합니다.',
      'Point the camera at Hebrew or Greek text, or add a photo, to translate it and link words to Strong’s numbers.',
    ],
    reading: ['원문을 읽고 번역하는 중…', 'Reading and translating original-language text…'],
    openSettings: ['카메라 권한 설정 열기', 'Open camera permission settings'],
    retry: ['다시 시도', 'Try again'],
    unreadable: ['이미지를 읽을 수 없습니다.', 'Could not read the image.'],
    notUnderstood: [
      '원어 분석 결과를 해석하지 못했습니다.',
      'Could not interpret the original-language analysis result.',
    ],
    failed: ['원어 이미지를 분석하지 못했습니다.', 'Could not analyze the original-language image.'],
    noScript: [
      '원어를 찾지 못했습니다. 모델이 사진을 읽지 못할 수도 있습니다.',
      'No Hebrew or Greek was found. The model may be unable to read pictures.',
    ],
    refusedOnPhone: [
      '카메라에 접근할 수 없습니다. 아래 바로가기로 권한 설정을 연 뒤 카메라를 허용해 주세요.',
      'Cannot access the camera. Open the permission settings using the shortcut below and allow the camera.',
    ],
    refused: [
      '카메라를 열지 못했습니다. 카메라가 연결되어 있는지, 이 창에서 카메라를 쓰도록 허용했는지 확인한 뒤 다시 시도해 주세요.',
      'The camera could not be opened. Check that it is connected and that this window may use it, then try again.',
    ],
    noSettings: [
      '설정 화면을 열지 못했습니다. 휴대폰 설정 → 앱 → Halvenmoor → 권한 → 카메라에서 허용해 주세요.',
      'Could not open Settings. Allow camera access in your phone’s Settings → Apps → Halvenmoor → Permissions → Camera.',
    ],
  },
});
