import { textTable } from '../textTable';

/** What a backup doesn't hold. */
export const leftOutTexts = textTable({
  line: ['이 백업에 없는 것: {what}', 'Not in this backup: {what}'],
  pdfOriginals: ['PDF 원본 {n}개', '{n PDF original|PDF originals}'],
  generatedImages: ['오래된 생성 그림 {n}장', '{n older generated picture|older generated pictures}'],
  generatedUntil: ['{day}까지 만든 생성 그림 {n}장', '{n generated picture|generated pictures} made up to {day}'],
  ideaMedia: ['아이디어의 사진·녹음 {n}개', '{n media file|media files} of ideas'],
  dictionaryImages: ['사전 그림 {n}장', '{n dictionary picture|dictionary pictures}'],
  importedModules: ['가져온 자료 {n}개', '{n imported item|imported items}'],
  olderModules: ['예전 방식으로 가져온 자료 {n}개', '{n item|items} imported the older way'],
  books: ['PDF 도서 {n}권', '{n PDF book|PDF books}'],
  vaultBooks: ['자료 보관함이 폴더에서 읽은 책 {n}권', '{n book|books} that the library reads from your folders'],
  registryModules: ['다시 설치할 수 있는 자료 {n}개', '{n item|items} that can be installed again'],
  phoneMedia: [
    '휴대폰에 파일로 있는 아이디어의 사진·녹음 {n}개',
    '{n media file|media files} of ideas kept on the phone',
  ],
  unsavedInput: ['저장하지 못한 입력', 'what you typed and could not be saved'],
  damagedSlides: [
    '저장 장치에서 손상된 슬라이드나 그 일부 (설교: {sermons})',
    'slides, or parts of them, that the disk has damaged (sermons: {sermons})',
  ],
  lostPictures: ['파일이 사라진 사전 그림 {n}장', '{n dictionary picture|dictionary pictures} whose file is gone'],
});

/** Backups by hand, and the page that holds them. */
export const backupTexts = textTable({
  actionBackupNow: ['지금 백업', 'Back up now'],
  actionRestore: ['불러오기', 'Restore'],
  nas: ['NAS에 백업', 'Back up to the NAS'],
  drive: ['Google Drive에 백업', 'Back up to Google Drive'],
  local: ['파일로 백업', 'Save as a file'],
  recommended: ['(추천)', '(recommended)'],
  running: ['백업하고 있습니다…', 'Backing up…'],
  cancel: ['취소', 'Cancel'],
  done: ['백업했습니다: {name}', 'Backed up: {name}'],
  count: ['이 기기에서 NAS에 직접 만든 백업 {n}개', '{n backup|backups} made by hand from this device to the NAS'],
  emptyConfirm: {
    message: ['이 기기에는 자료가 없습니다. 빈 백업을 만들까요?', 'This device holds no data. Make an empty backup?'],
    confirmLabel: ['빈 백업 만들기', 'Make empty backup'],
  },
  placeTitle: ['정해 둔 곳에 백업·불러오기', 'Backup and restore at your chosen place'],
  fileTitle: ['이 기기에 파일로 백업·불러오기', 'Backup and restore on this device'],
  fileHint: [
    '백업 파일을 원하는 곳에 저장하거나, 예전 파일을 골라 불러옵니다.',
    'Save a backup file or select a previous backup to restore.',
  ],
  export: ['백업 파일 저장', 'Save a backup file'],
  restore: ['백업 파일 불러오기', 'Restore a backup file'],
  encryptedOption: ['복구 키로 암호화 (.hvbak)', 'Encrypt with the recovery key (.hvbak)'],
  includeImported: ['가져온 자료 포함 (선택)', 'Include imported materials (optional)'],
  sizeLoading: ['크기를 계산하는 중…', 'Calculating size…'],
  sizeFailed: [
    '크기를 계산하지 못했습니다. 백업 중에 다시 확인합니다.',
    'Could not estimate the size. It is checked again while backing up.',
  ],
  size: [
    '가져온 자료 {count}개, 약 {MB}MB가 백업 파일에 더해집니다. 백업 파일은 256MB를 넘을 수 없습니다.',
    '{count imported item|imported items}, about {MB} MB will be added. A backup file cannot exceed 256 MB.',
  ],
  sizeExcluded: [
    ' 예전 방식으로 가져온 자료 {excluded}개는 백업에 넣을 수 없어 빠집니다.',
    ' {excluded item|items} imported the older way cannot go into a backup and are left out.',
  ],
  sizeNote: [
    '이 기기에 저장하는 백업에만 적용되며 클라우드 백업에는 포함되지 않습니다. 복원할 때 이미 같은 이름의 자료가 있으면 그대로 둡니다.',
    'Applies to backups saved on this device only (not cloud backups). On restore, an existing item with the same name is kept.',
  ],
  noKeyZipConfirm: {
    message: [
      '복구 키가 없어 암호화할 수 없습니다. 누구나 열 수 있는 ZIP 파일로 지금 자료를 저장할까요?',
      'There is no recovery key to encrypt with. Save your present data as a ZIP file that anyone can open?',
    ],
    confirmLabel: ['ZIP으로 저장', 'Save as ZIP'],
  },
  success: ['백업을 저장했습니다.', 'The backup is saved.'],
  savedTo: ['저장 위치', 'Saved to'],
  contents: ['백업에 담긴 내용', 'What the backup holds'],
  saveFailed: ['백업을 저장하지 못했습니다.', 'The backup could not be saved.'],
  unconfirmedLocation: [
    '저장 위치를 확인할 수 없어 백업 완료로 표시하지 않았습니다. 다시 저장 위치를 선택해 주세요.',
    'Could not confirm the save location, so the backup was not marked complete. Please choose the save location again.',
  ],
  noSecrets: [
    '보안상 API 키와 인증 정보는 백업에 포함하지 않았습니다.',
    'For security, API keys and credentials were not included in the backup.',
  ],
  restoring: ['복원하고 있습니다. 창을 닫지 마세요.', 'Restoring. Please keep this window open.'],
  restored: [
    '백업을 복원했습니다.{modules}{slides} 화면을 새로 엽니다.',
    'Backup restored.{modules}{slides} Reloading the app.',
  ],
  slidesDamaged: [
    ' 백업에서 이미 손상되어 온전히 복원하지 못한 슬라이드가 있습니다 (설교: {sermons}).',
    ' Some slides were damaged in the backup already, and are not whole (sermons: {sermons}).',
  ],
  modulesRestored: [
    ' 가져온 자료 {n}개를 복원했습니다{skipped}.',
    ' Restored {n imported material item|imported material items}{skipped}.',
  ],
  modulesSkipped: [' (이미 있는 {m}개는 그대로 두었습니다)', ' ({m} already present were left unchanged)'],
  reload: ['지금 다시 로드', 'Reload now'],
  manualErrors: {
    NEEDS_CONNECTION: [
      '먼저 백업 장소를 연결하세요. NAS는 ‘로그인 상태 유지’를 켜야 합니다.',
      'Connect the backup place first. A NAS needs its login to be remembered.',
    ],
    NEEDS_KEY: [
      '먼저 ‘고급 설정’의 ‘복구 키’에서 키를 이 기기에 저장하세요.',
      'First keep a key on this device: in “Advanced”, under “Recovery key”.',
    ],
    SIGNED_OUT: ['로그인이 만료되었습니다. 다시 로그인하세요.', 'Your sign-in has expired. Sign in again.'],
    AUTH: [
      '백업 장소가 로그인을 거부했습니다. 연결 정보를 확인하세요.',
      'The backup place refused the login. Check the connection.',
    ],
    NETWORK: [
      '백업 장소에 연결하지 못했습니다. 네트워크를 확인하세요.',
      'The backup place could not be reached. Check the network.',
    ],
    PLACE_BUSY: [
      '백업 장소가 지금은 요청을 받지 않습니다. 잠시 뒤 다시 시도하세요.',
      'The backup place takes no requests right now. Try again in a while.',
    ],
    CERTIFICATE: [
      'NAS의 보안 인증서를 믿을 수 없습니다. NAS 연결 정보에서 “연결”을 눌러 확인하세요.',
      'The certificate of the NAS was rejected. Press “Connect” under “NAS (WebDAV) connection” to see what to do.',
    ],
    BUSY: ['다른 백업이나 복원이 끝난 뒤 다시 시도하세요.', 'Try again when the other backup or restore has finished.'],
    TOO_LARGE: [
      '자료가 백업 한도(256 MB)를 넘습니다. 휴지통을 비운 뒤 다시 시도하세요.',
      'Your data exceeds the limit of a backup (256 MB). Empty the trash and try again.',
    ],
    NO_SPACE: ['백업 장소에 공간이 없습니다. 공간을 비우세요.', 'The backup place is full. Make room there.'],
    NO_FOLDER: [
      'NAS에 그 폴더가 없습니다. 폴더를 다시 고르세요.',
      'That folder is not on the NAS. Choose the folder again.',
    ],
    CANCELED: ['취소했습니다.', 'Canceled.'],
    FAILED: ['백업을 만들지 못했습니다. 다시 시도해 주세요.', 'The backup could not be made. Try again.'],
  },
});

/** The steps of a restore. */
export const restoreTexts = textTable({
  title: ['백업 불러오기', 'Restore a backup'],
  source: ['백업이 어디에 있습니까?', 'Where is the backup?'],
  nas: ['NAS에서', 'On the NAS'],
  drive: ['Google Drive에서', 'In Google Drive'],
  file: ['파일에서', 'In a file'],
  back: ['뒤로', 'Back'],
  cancel: ['취소', 'Cancel'],
  loading: ['백업 목록을 읽고 있습니다…', 'Reading the list of backups…'],
  peeking: ['백업을 열어 보고 있습니다…', 'Opening the backup…'],
  working: [
    '지금 자료의 사본을 만들고 복원을 준비합니다…',
    'Making a copy of your present data, and preparing the restore…',
  ],
  workingNoCopy: ['복원을 준비하고 있습니다…', 'Preparing the restore…'],
  empty: ['이곳에는 백업이 없습니다.', 'There is no backup here.'],
  checkingCounts: ['내용 확인 중 {done}/{total}', 'Checking contents {done}/{total}'],
  autoCheckOff: [
    '데이터를 아끼려고 내용을 미리 확인하지 않습니다.',
    'To save data, the contents are not checked ahead.',
  ],
  auto: ['자동 백업', 'Automatic backup'],
  manual: ['직접 백업', 'Backup by hand'],
  unknownDate: ['날짜 모름', 'date unknown'],
  itemUnknown: ['내용 미확인', 'contents not checked'],
  itemEmpty: ['빈 백업', 'empty'],
  itemSermons: ['설교 {n}편', '{n sermon|sermons}'],
  itemAnalysis: ['분석 {n}편', '{n} analyzed'],
  itemOthers: ['그 밖의 자료 {n}개', '{n other item|other items}'],
  itemThisDevice: ['이 기기', 'this device'],
  legacyCounts: [
    '구형 ZIP에서 설교 {sermons}건, 분석 {analysis}건, 분류 {categories}개를 찾았습니다. 휴지통 항목 {trashed}건이 포함되어 있습니다.',
    'The legacy ZIP contains {sermons sermon|sermons}, {analysis analysis|analyses}, and {categories category|categories}, including {trashed item|items} in the trash.',
  ],
  confirm: [
    '이 기기의 자료를 이 백업으로 바꿉니다. 먼저 지금 자료의 사본을 만듭니다.',
    'This backup replaces the data on this device. A copy of your present data is made first.',
  ],
  confirmSynced: [
    '기기 맞추기가 켜져 있어, 불러온 설교·아이디어·연구가 다른 기기에도 전해집니다. 백업한 뒤에 쓴 것은 모두 남고, 서로 다른 글은 제목에 ‘(이전 내용)’을 붙여 나란히 둡니다. 슬라이드·일정·할 일·설정은 이 기기에서만 바뀝니다. 먼저 지금 자료의 사본을 만듭니다.',
    'Device sync is on: your other devices get the restored sermons, ideas and studies too. All that was written since the backup stays, and where a text differs, the earlier one stands beside it as “(earlier text)”. Slides, calendar, to-dos and settings change on this device only. A copy of your present data is made first.',
  ],
  confirmEmptyDevice: [
    '이 기기에는 아직 자료가 없어 사본 없이 불러옵니다.',
    'This device holds no data yet, so no copy is needed.',
  ],
  signedOutRestoreNote: [
    '로그인하지 않아 사본은 이 기기에 파일로 저장합니다.',
    'You are signed out, so the copy is saved as a file on this device.',
  ],
  peekEmptyWarn: [
    '빈 백업입니다. 불러오면 이 기기의 자료가 지워집니다.',
    'This backup is empty. Restoring it erases the data on this device.',
  ],
  peekEmptyAck: ['알고 있습니다', 'I understand'],
  confirmYes: ['이 백업 불러오기', 'Restore this backup'],
  saveFileFirst: ['먼저 파일로 저장', 'Save a file first'],
  confirmNoCopy: [
    '지금 자료의 온전한 사본이 없습니다. 계속하면 바뀐 자료를 되돌릴 수 없습니다.',
    'There is no whole copy of your present data. If you go on, what is replaced cannot be brought back.',
  ],
  proceedAnyway: ['사본 없이 계속', 'Go on without a copy'],
  safetyFailed: [
    '지금 자료의 사본을 만들지 못해 복원하지 않았습니다.',
    'No copy of your present data could be made, so nothing was restored.',
  ],
  copyKept: ['복원 전 자료의 사본: {name}', 'The copy of your earlier data: {name}'],
  needKey: [
    '이 백업을 열려면 계정 비밀번호나 복구 키가 필요합니다.',
    'This backup needs your account password or its recovery key.',
  ],
  wrongKey: [
    '복구 키가 일치하지 않거나 암호화 백업이 손상되었습니다.',
    'The recovery key does not match, or the encrypted backup is damaged.',
  ],
  keyRepeatFail: [
    '복구 키를 바꾼 적이 있다면 예전 키 파일이나 복구 용지를 찾아보세요.',
    'If you have ever replaced the key, look for the earlier key file or recovery sheet.',
  ],
  keyLabel: ['비밀번호 또는 복구 키', 'Password or recovery key'],
  keyOnlyLabel: ['복구 키 (64자리)', 'Recovery key (64 characters)'],
  keyInvalid: ['복구 키는 64자리(0-9, a-f)입니다.', 'A recovery key has 64 characters (0-9, a-f).'],
  oldKeyOnly: [
    '비밀번호는 맞지만 그 키로는 이 백업이 열리지 않습니다. 복구 키를 입력하세요.',
    'The password is right, but its keys do not open this backup. Enter the recovery key.',
  ],
  keySubmit: ['열기', 'Open'],
  forgot: ['비밀번호를 잊었습니다', 'I forgot the password'],
  pickWrapFile: ['비밀번호 파일(.hvkw) 고르기', 'Choose a password file (.hvkw)'],
  hvbakOnlyLocal: [
    '암호화 백업은 서버에 연결하지 않은 기기에서만 불러올 수 있습니다.',
    'An encrypted backup can only be restored on a device that works without a server.',
  ],
  nasNeedsConnection: [
    '먼저 NAS를 연결하고 ‘로그인 상태 유지’를 켜세요.',
    'First connect the NAS, and let its login be remembered.',
  ],
  driveNotConnected: ['먼저 Google Drive를 연결하세요.', 'First connect Google Drive.'],
  connect: ['연결하러 가기', 'Go to the connection'],
  connected: ['연결했습니다', 'It is connected'],
  listFailed: ['백업 목록을 읽지 못했습니다.', 'The list of backups could not be read.'],
  peekFailed: [
    '이 백업을 읽지 못했습니다. 이 기기의 자료는 그대로입니다.',
    'This backup could not be read. The data on this device is as it was.',
  ],
  failed: ['복원하지 못했습니다.', 'The restore failed.'],
});

/** Sealed copies of dictionary pictures. */
export const pictureArchiveTexts = textTable({
  title: ['개인 클라우드에 백업', 'Back up to your own cloud'],
  keyLabel: ['이미지 암호화 복구 키', 'Image encryption recovery key'],
  save: ['이미지 기록 저장', 'Save image history'],
  connect: [
    '맨 위 구름 단추의 ‘보관·불러오기’에서 NAS나 Google Drive를 연결한 뒤 복구 키를 입력하세요.',
    'Connect a NAS or Google Drive behind the cloud button at the top, and enter your recovery key.',
  ],
  list: ['백업한 그림 목록', 'Backed-up images'],
  item: ['백업한 그림', 'Backed-up image'],
  download: ['복호화하여 로컬에 저장', 'Decrypt and save locally'],
  saving: ['이미지를 암호화하여 저장하는 중…', 'Encrypting and saving images…'],
  saved: ['개인 클라우드에 그림 {n}장 저장 완료', 'Saved {n image|images} to your cloud folder'],
  partly: ['그림 {n}장 저장됨 · {reason}', '{n image|images} saved · {reason}'],
  none: ['클라우드에 저장된 사전 이미지가 없습니다.', 'There are no saved dictionary images in this provider.'],
  downloaded: ['클라우드에서 내려받은 이미지를 저장했습니다.', 'Saved the recovered cloud image.'],
  errors: {
    reconnect: ['개인 클라우드를 다시 연결하세요.', 'Reconnect the personal cloud.'],
    needsKey: [
      '개인 클라우드 연결과 이미지 암호화 복구 키를 확인하세요.',
      'Check the personal cloud connection and the image encryption recovery key.',
    ],
    busy: ['다른 사전 이미지 저장이 진행 중입니다.', 'Another dictionary image save is in progress.'],
    formatOrSize: ['이미지 형식 또는 용량을 확인하세요.', 'Check the image format or file size.'],
    notFound: ['선택한 이미지 파일을 찾지 못했습니다.', 'Could not find the selected image file.'],
    format: ['암호화 이미지 파일의 형식이 올바르지 않습니다.', 'The encrypted image file format is invalid.'],
  },
});
