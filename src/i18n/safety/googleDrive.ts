import { textTable } from '../textTable';

export const googleDriveTexts = textTable({
  title: ['구글 드라이브 보관', 'Google Drive backup'],
  intro: [
    '자료는 이 기기에서 암호화돼 구글 드라이브의 앱 전용 저장소에 보관됩니다.',
    "Data is encrypted on this device and kept in Google Drive's app-only storage.",
  ],
  storedKey: [
    '이 PC에 저장된 복구 키로 암호화합니다(확인 번호 {no}).',
    'Encrypting with the recovery key saved on this PC (check no. {no}).',
  ],
  connect: ['Google 계정 연결', 'Connect Google account'],
  reconnect: ['다시 연결', 'Reconnect'],
  disconnect: ['연결 종료', 'Disconnect'],
  connected: ['연결됨', 'Connected'],
  upload: ['전체 백업 올리기 (암호화)', 'Upload full encrypted backup'],
  list: ['백업 목록 보기', 'List backups'],
  download: ['내려받기', 'Download'],
  manualSync: ['직접 주고받기', 'Send and receive by hand'],
  manualNote: [
    '다른 기기에서도 같은 Google 계정과 복구 키를 써야 합니다.',
    'The other device needs the same Google account and recovery key.',
  ],
  exchangeHint: [
    '전체 백업과 별도로 설교의 변경 사항과 고친 성경 구절을 다른 기기와 주고받습니다.',
    'Send and receive sermon changes and corrected Bible verses separately from a full backup.',
  ],
  send: ['지금 보내기(수동)', 'Send now (manual)'],
  receive: ['지금 받기(수동)', 'Receive now (manual)'],
  cancel: ['작업 취소', 'Cancel'],
  emptyConfirm: {
    message: [
      '이 기기에는 자료가 없습니다. 그래도 빈 백업을 올릴까요?',
      'This device holds no data. Upload an empty backup anyway?',
    ],
    confirmLabel: ['빈 백업 올리기', 'Upload empty backup'],
  },
  status: {
    noKeyStore: [
      '이 PC에는 안전한 저장소가 없어 연결을 기억하지 못합니다. 실행할 때마다 다시 연결해야 합니다.',
      'This PC has no secure storage, so the connection is not remembered. Connect again at every start.',
    ],
    inBrowser: ['브라우저에서 Google 로그인을 마쳐 주세요.', 'Finish the Google sign-in in your browser.'],
    verified: ['Google Drive 연결을 확인했습니다.', 'Google Drive connection verified.'],
    remembered: [
      'Google Drive 연결을 확인했습니다. 이 PC에서 연결을 기억합니다.',
      'Google Drive connection verified. This PC will remember the connection.',
    ],
    notRemembered: [
      'Google Drive 연결을 확인했습니다. (이 PC에 연결을 기억하지 못해 다음 실행 때 다시 연결해야 합니다.)',
      'Google Drive connection verified. This PC could not remember the connection, so you will need to connect again next time.',
    ],
    webConnected: [
      'Google Drive 연결 확인 완료 · 백업 파일 {count}개',
      'Google Drive connected · {count backup file|backup files}',
    ],
    forgotten: [
      '이 PC에서 연결을 종료하고 저장된 연결 정보를 지웠습니다.',
      'Disconnected and removed the saved connection on this PC.',
    ],
    disconnected: ['이 기기에서 연결을 종료했습니다.', 'Disconnected on this device.'],
    connectFirst: ['먼저 Google 계정을 연결해 주세요.', 'Connect your Google account first.'],
    uploaded: ['암호화 백업을 저장했습니다: {name}', 'Encrypted backup saved: {name}'],
    found: ['백업 {count}개를 찾았습니다.', 'Found {count backup|backups}.'],
    downloaded: ['암호화 백업을 기기에 저장했습니다.', 'Encrypted backup saved to this device.'],
    cancelled: ['작업 취소됨', 'Canceled'],
  },
  errors: {
    noClient: ['Google Drive 연결 설정이 없습니다.', 'Google Drive connection settings are missing.'],
    callback: ['Google 인증 응답을 확인할 수 없습니다.', 'Could not verify the Google sign-in response.'],
    noCode: ['Google 인증 코드가 없습니다.', 'The Google sign-in code is missing.'],
    signInFirst: [
      '먼저 계정에 로그인하세요. (맨 위의 「로그인」을 누르고, 로그인한 뒤 ‘Google 계정 연결’을 다시 눌러 주세요.)',
      'Sign in to your account first. (Press “Sign in” at the top, and then “Connect Google account” again.)',
    ],
    permission: ['Google Drive 접근 권한을 확인할 수 없습니다.', 'Could not verify Google Drive access permission.'],
    notCompleted: ['Google Drive 연결이 완료되지 않았습니다.', 'Google Drive authorization was not completed.'],
    aborted: ['작업 취소됨', 'Operation canceled'],
    noScript: ['Google 로그인 모듈을 불러오지 못했습니다.', 'Unable to load Google authorization.'],
    expired: [
      "Google Drive 연결이 만료되었습니다. 'Google 계정 연결'을 다시 눌러 주세요.",
      'Google Drive connection expired. Press "Connect Google account" again.',
    ],
    notForgotten: [
      '이 PC의 저장된 연결 정보를 지우지 못했습니다. 다시 시도해 주세요.',
      'Could not remove the saved connection on this PC. Please try again.',
    ],
    needsKey: ['복구 키가 필요합니다.', 'A recovery key is required.'],
    connectAgain: ['Google Drive 연결을 다시 확인하세요.', 'Check the Google Drive connection again.'],
    unavailable: ['Google Drive에 연결할 수 없습니다.', 'Could not connect to Google Drive.'],
    listLimit: ['Google Drive 백업 목록 한도를 초과했습니다.', 'The Google Drive backup list limit was exceeded.'],
  },
  android: {
    NO_PLAY_SERVICES: [
      '이 기기에는 Google Play 서비스가 없어 Google Drive를 연결할 수 없습니다. WebDAV 또는 파일 백업을 사용하세요.',
      'Google Play services are not available on this device. Use WebDAV or file backup.',
    ],
    PLAY_SERVICES_UPDATE_REQUIRED: [
      'Google Play 서비스를 업데이트한 뒤 다시 시도하세요.',
      'Update Google Play services and try again.',
    ],
    CANCELLED: ['Google Drive 연결이 완료되지 않았습니다.', 'Google Drive authorization was not completed.'],
    NEEDS_USER_CONSENT: [
      'Google Drive 연결이 만료되었습니다. "Google 계정 연결"을 다시 눌러 주세요.',
      'Google Drive authorization expired. Press "Connect Google account" again.',
    ],
    NOT_REGISTERED: [
      '이 앱 서명이 Google에 등록되지 않아 연결할 수 없습니다. 프로그램을 설치해 준 분에게 물어보세요.',
      'This app signature is not registered with Google. Contact the administrator.',
    ],
    NETWORK: ['네트워크에 연결할 수 없습니다.', 'Network unavailable.'],
    BUSY: ['다른 Google 연결이 진행 중입니다.', 'Another Google authorization is in progress.'],
    AUTH_FAILED: ['Google Drive 접근 권한을 확인할 수 없습니다.', 'Unable to verify Google Drive access.'],
  },
  help: {
    driveConnect: [
      'Google에 로그인합니다. 이 앱은 드라이브의 다른 파일을 보지 못합니다.',
      'Signs in to Google. This app cannot see your other Drive files.',
    ],
    driveDisconnect: [
      '이 기기의 연결을 끝냅니다. 드라이브의 백업은 남습니다.',
      'Ends the connection on this device. The backups stay in Drive.',
    ],
    driveUpload: [
      '자료를 암호화해 새 백업으로 올립니다. PDF 도서와 가져온 자료는 들어가지 않습니다.',
      'Encrypts your data and uploads it as a new backup, without PDF books and imported materials.',
    ],
    driveList: ['드라이브에 있는 백업을 보여 줍니다.', 'Shows the backups in Drive.'],
    driveSend: ['이 기기에서 바뀐 내용을 드라이브로 보냅니다.', 'Sends what changed on this device to Drive.'],
    driveReceive: ['다른 기기가 보낸 내용을 받습니다.', 'Receives what other devices have sent.'],
    driveCancel: ['진행 중인 작업을 멈춥니다.', 'Stops what is running.'],
  },
});
