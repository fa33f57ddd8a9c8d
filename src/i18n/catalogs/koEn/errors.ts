import type { TextTree } from '../../textTable';

export const errors = {
  title: ['오류가 발생했습니다', 'An error occurred'],
  titles: {
    cancelled: ['요청이 취소되었습니다', 'Request canceled'],
    api_key_missing: ['Google Gemini API 키가 필요합니다', 'Google Gemini API key required'],
    api_key_invalid: ['API 키를 확인해야 합니다', 'Check your API key'],
    api_key_storage: ['API 키를 저장하지 못했습니다', 'Failed to save API key'],
    server_busy: ['Google AI 서버가 혼잡합니다', 'Google AI servers are busy'],
    rate_limit: ['요청 한도를 초과했습니다', 'Request limit exceeded'],
    safety_filter: ['AI 안전 필터에 의해 차단되었습니다', 'Blocked by AI safety filter'],
    model_not_found: ['선택한 AI 엔진을 찾을 수 없습니다', 'Selected AI engine not found'],
    bad_request: ['요청 내용을 확인해야 합니다', 'Check your request'],
    network: ['인터넷 연결을 확인해야 합니다', 'Check your internet connection'],
    timeout: ['응답 시간이 초과되었습니다', 'Response timed out'],
    ai_empty_response: ['AI가 빈 응답을 보냈습니다', 'AI returned an empty response'],
    ai_parse_failed: ['AI 응답을 해석하지 못했습니다', 'Could not parse AI response'],
    ai_content_failed: ['AI가 내용을 생성하지 못했습니다', 'AI could not generate content'],
    billing_required: ['결제 설정이 필요합니다.', 'Billing must be enabled.'],
    permission_denied: ['API 권한이 거부되었습니다', 'API permission denied'],
    import_empty: ['백업 파일에 항목이 없습니다', 'Backup file has no items'],
    import_invalid_json: ['백업 파일 형식이 올바르지 않습니다', 'Invalid backup file format'],
    import_failed: ['백업을 복원하지 못했습니다', 'Backup restore failed'],
    pdf_export_failed: ['PDF를 내보내지 못했습니다', 'PDF export failed'],
    pdf_target_missing: ['인쇄할 내용이 없습니다', 'Nothing to print'],
    print_frame_unavailable: ['인쇄 창을 열지 못했습니다', 'Could not open print window'],
    db_storage_failed: ['데이터 저장에 문제가 있습니다', 'Data storage problem'],
    bible_data_missing: ['성경 데이터가 없습니다', 'Bible data missing'],
    load_item_failed: ['항목을 불러오지 못했습니다', 'Could not load item'],
    save_failed: ['저장하지 못했습니다', 'Save failed'],
    context: ['작업을 완료하지 못했습니다', 'Task could not be completed'],
    context_ai: ['AI 답변을 가져오지 못했습니다', 'Could not retrieve AI answer'],
    context_load: ['항목을 불러오지 못했습니다', 'Could not load item'],
    generic: ['오류가 발생했습니다', 'An error occurred'],
  },
  cancelled: ['요청이 취소되었습니다.', 'The request was canceled.'],
  generic: [
    '정확한 원인을 자동으로 확인하지 못했습니다.\n\n[대처 방법]\n1. 인터넷 연결과 [설정]의 API 키·AI 엔진을 확인합니다.\n2. 프로그램을 다시 시작한 뒤 다시 시도합니다.\n3. 보관함의 이전 결과를 이용하거나 질문을 줄입니다.',
    'We could not determine the exact cause automatically.\n\n[What to do]\n1. Check your internet connection, and the API key and AI engine in Settings.\n2. Restart the program and try again.\n3. Use an earlier result from the Library, or shorten the question.',
  ],
  server_busy: [
    '지금 Google AI 서버가 매우 혼잡합니다. 10~20초 뒤에 다시 시도해 주세요.',
    'Google AI servers are very busy right now. Please wait 10–20 seconds and try again.',
  ],
  rate_limit: [
    '짧은 시간에 너무 많은 요청을 보냈습니다. 1분쯤 기다린 뒤 천천히 다시 시도해 주세요.',
    'Too many requests were sent in a short time. Please wait about a minute and try again slowly.',
  ],
  api_key_invalid: [
    '등록된 Google Gemini API 키가 올바르지 않거나 권한이 없습니다.\n\n[대처 방법]\n1. [설정] → [API 키 관리]에서 앞뒤 공백 없이 키를 다시 입력합니다.\n2. Google AI Studio에서 키가 활성 상태이고 Generative Language API가 켜져 있는지 확인합니다.\n3. 새 키를 발급받아 교체하고 [엔진 불러오기]로 확인합니다.',
    'Your registered Google Gemini API key is invalid or lacks permission.\n\n[What to do]\n1. Re-enter the key under Settings → API Keys without extra spaces.\n2. In Google AI Studio, confirm that the key is active and the Generative Language API is enabled.\n3. Issue a new key, replace the old one, and verify it with Load Engines.',
  ],
  api_key_missing: [
    '등록된 Google Gemini API 키가 없습니다.\n\n[대처 방법]\n1. [설정] → [API 키 관리]를 엽니다.\n2. Google AI Studio에서 발급받은 키를 입력하고 저장합니다.\n3. [엔진 불러오기]를 눌러 모델 목록을 확인합니다.\n\nAI 기능에는 API 키가 필요합니다. 이전 결과는 보관함에서 계속 열 수 있습니다.',
    'No Google Gemini API key is registered.\n\n[What to do]\n1. Open Settings → API Keys.\n2. Enter a key from Google AI Studio and save it.\n3. Click Load Engines and confirm the model list.\n\nAI features need an API key. Earlier results still load from the Library.',
  ],
  api_key_storage: [
    'API 키를 이 PC에 안전하게 저장하지 못했습니다.\n\n[대처 방법]\n1. 프로그램을 완전히 종료한 뒤 다시 실행합니다.\n2. [설정] → [API 키 관리]에서 키를 다시 입력·저장합니다.\n3. 백신·보안 프로그램이 Halvenmoor Web 폴더 접근을 막고 있지 않은지 확인합니다.',
    'The API key could not be saved securely on this PC.\n\n[What to do]\n1. Quit the program fully and start it again.\n2. Enter and save the key again under Settings → API Keys.\n3. Check whether security software blocks the Halvenmoor Web folder.',
  ],
  bad_request: [
    '본문·질문·AI 엔진 설정 때문에 요청을 처리하지 못했습니다.\n\n[대처 방법]\n1. 본문이나 질문이 비어 있거나 너무 길지 않은지 확인합니다.\n2. AI 엔진을 기본값으로 되돌리거나 다른 모델을 선택합니다.\n3. 질문을 줄여 다시 시도합니다.',
    'The request could not be processed because of the passage, question, or AI engine settings.\n\n[What to do]\n1. Make sure the passage or question is neither empty nor too long.\n2. Reset the AI engine to the default, or choose another model.\n3. Shorten the question and try again.',
  ],
  safety_filter: [
    'Google AI 안전 정책에 따라 답변이 차단되었습니다.\n\n[대처 방법]\n1. 학문적·신학적인 표현으로 질문을 바꿉니다.\n2. 민감한 표현을 뺍니다.\n3. 다른 AI 엔진으로 시도합니다.',
    'The answer was blocked by Google AI safety policies.\n\n[What to do]\n1. Rephrase the question in an academic or theological tone.\n2. Remove sensitive wording.\n3. Try another AI engine.',
  ],
  network: [
    'Google AI 서버에 연결하지 못했습니다.\n\n[대처 방법]\n1. 인터넷 연결을 확인한 뒤 다시 시도합니다.\n2. 방화벽이 AI 제공자의 서버를 막고 있지 않은지 확인합니다.\n3. VPN이나 프록시를 끄고 다시 시도합니다.',
    "Could not connect to Google AI servers.\n\n[What to do]\n1. Check your internet connection.\n2. Confirm that no firewall blocks the AI provider's servers.\n3. Turn off any VPN or proxy and try again.",
  ],
  model_not_found: [
    '선택한 AI 엔진(모델)을 Google에서 찾지 못했습니다.\n\n[대처 방법]\n1. [설정] → [API 키 관리]에서 [엔진 불러오기]를 누릅니다.\n2. 목록에 있는 모델을 선택합니다.\n3. 오래된 모델 이름(예: gemini-2.x)이 저장되어 있으면 기본값으로 되돌립니다.',
    'Google could not find the selected AI engine (model).\n\n[What to do]\n1. Click Load Engines under Settings → API Keys.\n2. Choose a model from the list.\n3. If an outdated model name is saved (e.g. gemini-2.x), reset it to the default.',
  ],
  timeout: [
    'AI 서버가 제한 시간 안에 응답하지 않았습니다.\n\n[대처 방법]\n1. 인터넷 연결을 확인합니다.\n2. 본문이나 질문을 줄입니다.\n3. 서버가 혼잡할 수 있으므로 1~2분 기다립니다.',
    'The AI server did not respond within the time limit.\n\n[What to do]\n1. Check your internet connection.\n2. Shorten the passage or question.\n3. Wait 1–2 minutes if the server may be busy.',
  ],
  ai_empty_response: [
    'AI가 빈 응답을 보냈습니다.\n\n[대처 방법]\n1. 잠시 후 다시 질문합니다.\n2. 다른 AI 엔진을 선택합니다.\n3. 질문을 더 구체적으로 씁니다.',
    'The AI returned an empty response.\n\n[What to do]\n1. Ask again in a moment.\n2. Choose another AI engine.\n3. Make the question more specific.',
  ],
  ai_parse_failed: [
    'AI 응답의 형식을 해석하지 못했습니다.\n\n[대처 방법]\n1. 같은 기능을 한 번 더 실행합니다.\n2. 기본 AI 엔진으로 바꿉니다.\n3. 질문을 여러 개로 나눕니다.',
    'The app could not interpret the format of the AI response.\n\n[What to do]\n1. Run the feature once more.\n2. Switch to the default AI engine.\n3. Split the question into smaller ones.',
  ],
  ai_content_failed: [
    'AI가 요청한 분석을 만들지 못했습니다.\n\n[대처 방법]\n1. 본문이나 질문을 분명하게 씁니다.\n2. 배경 설명을 한 문장 덧붙입니다.\n3. 다른 AI 엔진으로 시도합니다.',
    'The AI could not produce the requested analysis.\n\n[What to do]\n1. Make the passage or question clear.\n2. Add a sentence of background.\n3. Try another AI engine.',
  ],
  billing_required: [
    '이 AI 기능에는 결제 설정이 필요합니다. Google 콘솔에서 API 키의 결제를 설정한 뒤 다시 시도해 주세요.',
    'This AI feature needs billing. Turn on billing for your API key in the Google console, then try again.',
  ],
  permission_denied: [
    '이 API 키로는 요청한 AI 기능을 사용할 수 없습니다.\n\n[대처 방법]\n1. Google Cloud에서 Generative Language API가 켜져 있는지 확인합니다.\n2. 키의 HTTP 리퍼러·IP 제한을 확인합니다.\n3. 새 키를 발급받아 등록합니다.',
    "This API key cannot use the requested AI feature.\n\n[What to do]\n1. Confirm that the Generative Language API is enabled in Google Cloud.\n2. Check the key's HTTP referrer or IP restrictions.\n3. Issue a new key and register it.",
  ],
  import_empty: [
    '선택한 파일에 복원할 항목이 없습니다. 다른 백업 파일을 선택해 주세요.',
    'The selected file has no items to restore. Please choose a different backup file.',
  ],
  import_invalid_json: [
    '백업 파일 형식이 올바르지 않습니다. JSON 백업 파일인지 확인하고 다른 파일로 시도해 주세요.',
    'The backup file format is not valid. Make sure it is a JSON backup file and try another file.',
  ],
  import_failed: [
    '백업 파일을 복원하지 못했습니다. 파일이 손상되지 않았는지 확인한 뒤 다시 시도해 주세요.',
    'The backup file could not be restored. Check whether the file is damaged and try again.',
  ],
  export_word_failed: [
    'Word 문서를 만들지 못했습니다. 잠시 후 다시 시도하거나 내용을 줄여 주세요.',
    'The Word document could not be created. Try again later or reduce the amount of content.',
  ],
  print_failed: [
    '인쇄를 준비하는 중 문제가 발생했습니다. 화면을 새로고침한 뒤 다시 시도해 주세요.',
    'A problem occurred while preparing to print. Refresh the screen and try again.',
  ],
  pdf_export_failed: [
    'PDF를 저장하는 중 문제가 발생했습니다. 디스크 여유 공간을 확인한 뒤 다시 시도해 주세요.',
    'A problem occurred while saving the PDF. Check free disk space and try again.',
  ],
  pdf_target_missing: [
    '인쇄할 내용을 찾지 못했습니다. 결과 화면이 모두 표시된 뒤 다시 시도해 주세요.',
    'The content to print could not be found. Wait until the result screen is fully shown and try again.',
  ],
  print_frame_unavailable: [
    '인쇄 창을 열지 못했습니다. 팝업 차단을 해제하거나 앱을 다시 시작해 주세요.',
    'The print window could not be opened. Disable popup blocking or restart the app.',
  ],
  load_item_failed: [
    '보관함 항목을 불러오지 못했습니다. 손상되었을 수 있으니 다른 항목을 열거나 보관함에서 삭제해 주세요.',
    'The library item could not be loaded. It may be damaged—try another item or delete it from the Library.',
  ],
  save_failed: [
    '저장하지 못했습니다. 디스크 여유 공간과 권한을 확인한 뒤 다시 시도해 주세요.',
    'Saving failed. Check free disk space and permissions, then try again.',
  ],
  dedup_failed: [
    '중복 정리를 완료하지 못했습니다. 나중에 다시 시도해 주세요.',
    'Duplicate cleanup could not be completed. Please try again later.',
  ],
  legacy_purge_failed: [
    '구형 자료 정리를 완료하지 못했습니다. 나중에 다시 시도해 주세요.',
    'Legacy item cleanup could not be completed. Please try again later.',
  ],
  backup_failed: [
    '백업 파일을 만들지 못했습니다. 저장 위치를 확인한 뒤 다시 시도해 주세요.',
    'The backup file could not be created. Check the save location and try again.',
  ],
  db_load_failed: [
    '보관함을 불러오지 못했습니다. 앱을 다시 시작하거나 기본 저장소로 바꿔 주세요.',
    'The library could not be loaded. Restart the app or switch to the default storage.',
  ],
  db_storage_failed: [
    '성경 본문 데이터를 저장하는 중 문제가 발생했습니다. 앱을 다시 시작한 뒤 [본문 읽기]를 다시 시도해 주세요.',
    'A problem occurred while saving Bible text data. Restart the app and try Read Passage again.',
  ],
  bible_data_missing: [
    '설치된 앱에 성경 데이터 파일이 없습니다. 최신 버전을 다시 설치해 주세요.',
    'Bible data files are missing from this installation. Please reinstall the latest version.',
  ],
  boundary: [
    '예기치 못한 문제로 화면 표시가 중단되었습니다. 아래 [프로그램 다시 시작]을 눌러 복구해 주세요.',
    'An unexpected problem stopped the screen from displaying. Click Restart Program below to recover.',
  ],
  context: {
    ai: [
      'AI 답변을 가져오지 못했습니다.\n\n[대처 방법]\n1. [설정] → [API 키 관리]에서 키가 등록되어 있고 올바른지 확인합니다.\n2. [엔진 불러오기]를 눌러 모델 목록을 확인합니다.\n3. 인터넷 연결을 확인하고 더 짧은 질문으로 시도합니다.',
      'The AI answer could not be retrieved.\n\n[What to do]\n1. Under Settings → API Keys, confirm that the key is registered and valid.\n2. Click Load Engines and confirm the model list.\n3. Check your internet connection and try a shorter question.',
    ],
    library: [
      '보관함 작업을 완료하지 못했습니다. 나중에 다시 시도해 주세요.',
      'The library task could not be completed. Please try again later.',
    ],
    import: [
      '백업 파일을 불러오지 못했습니다. 파일 형식을 확인한 뒤 다시 시도해 주세요.',
      'The backup file could not be loaded. Check the file format and try again.',
    ],
    export: [
      '내보내기를 완료하지 못했습니다. 나중에 다시 시도해 주세요.',
      'Export could not be completed. Please try again later.',
    ],
    print: [
      '인쇄를 준비하는 중 문제가 발생했습니다. 화면을 새로고침한 뒤 다시 시도해 주세요.',
      'A problem occurred while preparing to print. Refresh the screen and try again.',
    ],
    pdf: [
      'PDF를 저장하는 중 문제가 발생했습니다. 디스크 여유 공간을 확인한 뒤 다시 시도해 주세요.',
      'A problem occurred while saving the PDF. Check free disk space and try again.',
    ],
    settings: [
      '설정을 확인하는 중 문제가 발생했습니다. API 키를 확인한 뒤 다시 시도해 주세요.',
      'A problem occurred while checking settings. Verify your API key and try again.',
    ],
    load: [
      '항목을 불러오지 못했습니다. 다른 항목을 선택하거나 보관함에서 삭제해 주세요.',
      'The item could not be loaded. Choose another item or delete it from the Library.',
    ],
    save: [
      '저장하지 못했습니다. 디스크 여유 공간과 권한을 확인한 뒤 다시 시도해 주세요.',
      'Saving failed. Check free disk space and permissions, then try again.',
    ],
  },
} satisfies TextTree;
