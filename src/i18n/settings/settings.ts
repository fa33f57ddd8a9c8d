import { textTable } from '../textTable';

/** The settings dialog: its frame, and how the app looks and speaks. */
export const settingsTexts = textTable({
  title: ['환경 설정', 'Settings'],
  subtitle: ['화면 표시와 프로그램 업데이트를 관리합니다', 'Manage the display and program updates'],
  hubTitle: ['설정', 'Settings'],
  hubLead: ['변경할 항목을 선택하세요.', 'Choose what to change.'],
  backToHub: ['설정 목록', 'Settings list'],
  close: ['닫기', 'Close'],
  categories: {
    display: { label: ['표시 & 테마', 'Display & theme'], phoneLabel: ['화면', 'Display'] },
    update: { label: ['프로그램 업데이트', 'App updates'], phoneLabel: ['업그레이드', 'Upgrade'] },
  },
  displayHint: ['언어 · 세례/침례 용어 · 밝기', 'Language · baptism term · theme'],

  loadFailed: [
    '설정을 불러오지 못했습니다. 다시 읽을 때까지 아무것도 바꾸지 않습니다.',
    'The settings could not be loaded. Nothing is changed until they are.',
  ],
  saveApply: ['설정 확인 및 적용', 'Confirm & apply settings'],
  saveApplyPhone: ['적용', 'Apply'],
  saveApplyTooltip: [
    '바꾼 설정을 바로 저장합니다. 누르지 않고 닫아도 저장됩니다.',
    'Saves the changes at once. They are saved too if you just close the window.',
  ],
  encryptedNote: [
    '설정은 이 기기에 저장되고 백업에 들어갑니다. AI 기능에는 AI 서버와 로그인이 필요합니다.',
    'Settings are stored on this device and go into backups. AI features need an AI server and sign-in.',
  ],
  status: {
    idle: [
      '변경 내용은 자동으로 저장되며, 다시 실행해도 그대로 복원됩니다.',
      'Changes are saved automatically and restored the next time you launch.',
    ],
    saving: ['설정 자동 저장 중…', 'Saving settings…'],
    saved: ['설정이 자동 저장되었습니다.', 'Settings saved automatically.'],
    error: [
      '자동 저장에 실패했습니다. 「설정 확인 및 적용」을 눌러 주세요.',
      'Auto-save failed. Press “Confirm & apply settings”.',
    ],
  },
  saveFailed: ['설정 저장에 실패했습니다.', 'Failed to save settings.'],
  closingSaveFailed: [
    '바꾼 설정을 저장하지 못했습니다. 다음에 시작하면 예전 설정으로 돌아갑니다.',
    'Your changed settings could not be saved. The earlier ones return at the next start.',
  ],
  minIntervalAlert: ['자동 백업 간격은 1분 이상이어야 합니다.', 'The interval of backups must be at least 1 minute.'],

  display: {
    title: ['표시와 테마', 'Display and theme'],
    guide: [
      '글자 크기·밝기·화면 모양을 바꿉니다. 바로 적용됩니다.',
      'Change text size, brightness, and screen look. Changes apply right away.',
    ],
    language: ['표시 언어', 'Display language (UI · AI output)'],
    languageHint: [
      '한국어나 영어를 고르면 메뉴·도움말·AI 생성 텍스트 언어가 함께 바뀝니다.',
      'Choose Korean or English to switch menus, help content, and AI-generated theological prose together.',
    ],
    languageKo: ['한국어', '한국어'],
    languageEn: ['English', 'English'],
    furtherLanguage: ['다른 언어 (일부 화면)', 'Other languages (some screens)'],
    furtherLanguageHint: [
      '‘말씀 탐구’의 ‘연구’ 탭 일부와 그 검색 기록, 스트롱 사전이 고른 언어로 나옵니다. 나머지 화면은 모두 영어가 됩니다.',
      'Parts of the “Study” tab of Bible study, its search history and the Strong’s dictionary appear in that language. Everything else is in English.',
    ],
    noFurtherLanguage: ['없음', 'None'],
    languageFailed: [
      '이 언어를 불러오지 못해 쓰던 언어를 그대로 둡니다. 다시 골라 주세요.',
      'That language could not be loaded, so yours stays as it was. Please pick it again.',
    ],
    baptism: ['세례 용어', 'Biblical terminology (baptism)'],
    baptismHint: [
      '성경 본문과 사전, AI가 쓰는 글에서 이 말을 씁니다.',
      'Applies to Bible passages, dictionary entries, and AI sermons. In English, both options use “Baptism” (e.g., John the Baptist). In Korean, choose 세례 or 침례 for wording consistency.',
    ],
    seere: ['세례', '세례 (baptism)'],
    chimrye: ['침례', '침례 (by immersion)'],
    layout: ['화면 형식', 'Screen layout'],
    layoutHint: [
      '조용한 작업공간과 타일 화면 가운데 하나를 고릅니다. 바로 바뀌고 언제든 다시 바꿀 수 있습니다.',
      'Choose Quiet workspace or Tile view. It changes right away and you can switch back any time.',
    ],
    quiet: ['조용한 작업공간', 'Quiet workspace'],
    tiles: ['타일 화면', 'Tile view'],
    style: ['화면 스타일', 'Screen style'],
    styleHint: ['타일 화면의 분위기를 고릅니다.', 'Choose the look of the tile view.'],
    olvex: ['OLVEX 스타일 (파랑)', 'OLVEX style (blue)'],
    mockup: ['초록 스타일', 'Green style'],
    textSize: ['글자 크기', 'Text size'],
    textSizes: {
      small: ['작게', 'Small'],
      normal: ['보통', 'Normal'],
      large: ['크게', 'Large'],
      largest: ['아주 크게', 'Very large'],
    },
    greeting: ['홈 인사말', 'Home greeting'],
    greetingMixed: ['인사와 말씀 함께', 'Greeting with a verse'],
    greetingSimple: ['인사만', 'Greeting alone'],
    theme: ['밝기', 'Brightness'],
    themeTooltip: ['밝은 화면과 어두운 화면을 바꿉니다.', 'Switch between light and dark interface themes.'],
    light: ['밝게', 'Light'],
    dark: ['어둡게', 'Dark'],
  },
});
