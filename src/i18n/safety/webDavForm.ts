import { textTable } from '../textTable';

export const webDavFormTexts = textTable({
  title: ['WebDAV 연결 시험', 'WebDAV connection test'],
  intro: [
    'HTTPS 서버 주소와 포트, 계정, WebDAV 폴더 경로를 입력한 뒤 연결을 시험하세요. 비밀번호는 이 서버에 로그인하는 데만 씁니다.',
    'Enter the HTTPS server, port, account and WebDAV folder path, then test the connection. The password is used only to sign in to this server.',
  ],
  server: ['HTTPS 서버 주소', 'HTTPS server address'],
  serverHint: [
    'https:// 없이 도메인만 입력하세요(예: nas.example.org). 포트는 아래 칸에 따로 입력합니다.',
    'Enter only the hostname (for example nas.example.org). Enter HTTPS port separately.',
  ],
  port: ['HTTPS 포트 (기본 443)', 'HTTPS port (default 443)'],
  username: ['WebDAV 사용자 이름', 'WebDAV username'],
  password: ['WebDAV 비밀번호', 'WebDAV password'],
  guide: {
    title: ['시놀로지 NAS 경로 설정 안내', 'Synology NAS path setup'],
    label: ['WebDAV 경로 설정 안내', 'WebDAV path setup guidance'],
    https: [
      'DSM의 WebDAV Server에서 HTTPS를 켜고, 여기에는 PC에서 접속할 때 사용하는 외부 HTTPS 포트를 입력하세요. 기본값이 아닌 포트를 쓰면 두 값이 같아야 합니다.',
      'Enable HTTPS in DSM WebDAV Server and enter the external HTTPS port used from this PC. If you use a custom port, the values must match.',
    ],
    share: [
      'NAS에 백업용 공유 폴더를 먼저 만들고, 아래 WebDAV 계정에 읽기·쓰기 권한을 주세요.',
      'Create a backup shared folder on the NAS first and give the WebDAV account read/write access.',
    ],
    path: [
      '폴더 경로에는 WebDAV에서 보이는 폴더 이름만 입력하세요. 예: Halvenmoor/backups. NAS 내부 경로인 /volume1/... 은 입력하지 않습니다.',
      'Enter the folder path as exposed by WebDAV, for example Halvenmoor/backups. Do not enter a NAS filesystem path such as /volume1/....',
    ],
    note: [
      '연결 시험은 인증과 해당 폴더의 목록 조회까지 확인합니다. 백업 파일 0개는 연결 실패가 아니라, 그 폴더에 Halvenmoor 백업 파일(.hvbak)이 아직 없다는 뜻입니다.',
      'The connection test verifies authentication and lists that folder. Zero backups means the connection worked but no Halvenmoor .hvbak files were found there.',
    ],
  },
  folder: ['WebDAV 폴더 경로', 'WebDAV folder path'],
  noFolder: ['NAS 최상위 (폴더 미지정)', 'NAS root (no folder chosen)'],
  chooseFolder: ['폴더 고르기', 'Choose folder'],
  appOnly: [
    '폴더 고르기는 앱에서만 됩니다. 직접 입력해 주세요.',
    'Folder browsing is available only in the app. Enter the path manually.',
  ],
  syncFolderLost: [
    '기기 맞추기의 폴더가 여기에 없습니다. 폴더를 옮겼다면 지금 있는 곳을 고르세요. 그러면 이어서 맞춥니다.',
    'Device sync doesn’t find its folder here. If you moved it, choose where it is now, and sync goes on.',
  ],
  syncLock: [
    '기기 맞추기가 켜져 있어 폴더를 바꿀 수 없습니다. 기기 맞추기를 끈 뒤 바꿔 주세요.',
    'Device sync is on, so the folder cannot be changed. Turn sync off first.',
  ],
  loadingFolders: ['폴더 목록을 불러오는 중…', 'Loading folders…'],
  noStart: [
    'NAS에서 폴더 목록을 찾지 못했습니다. 아래 직접 입력 칸을 사용할 수 있습니다.',
    'Could not find folders on the NAS. You can use the manual field below.',
  ],
  manual: ['직접 입력(고급)', 'Enter manually (advanced)'],
  resolved: ['NAS 백업 폴더의 실제 WebDAV 주소', 'Resolved WebDAV backup folder'],
  resolvedHint: [
    '연결 시험·목록·백업 업로드가 모두 이 주소의 폴더를 사용합니다. NAS 내부 파일 경로가 아니라 HTTPS 접속 주소입니다.',
    'The test, listing and uploads all use this HTTPS folder URL. It is not a NAS filesystem path.',
  ],
  remember: ['로그인 상태 유지 (이 기기에 암호 저장)', 'Remember login (save password on this device)'],
  rememberHint: [
    '선택하면 암호를 이 기기의 안전한 저장소에 저장하고 WebDAV 설정을 다시 열 때 자동으로 연결을 확인합니다. 다섯 단계로 준비한 계정에는 암호화한 채로도 보관해 다른 기기를 같은 곳에 연결합니다. 선택을 해제하면 서버·폴더·사용자 설정은 남고 이 기기의 암호는 삭제되어 매번 직접 입력해야 합니다.',
    'When checked, the password is stored in secure storage on this device and the app verifies the connection when you reopen WebDAV settings. An account that was set up in the five steps keeps it too, encrypted, to connect your other devices. When unchecked, server settings remain but the password is deleted on this device and must be entered each time.',
  ],
  noKeyStore: [
    '이 기기에서는 안전한 암호 저장소를 사용할 수 없습니다. 서버 설정은 저장되지만 연결할 때마다 암호를 입력해야 합니다.',
    'Secure password storage is unavailable on this device. Server settings are saved, but enter the password each time.',
  ],
  browserKeepsNone: [
    '브라우저에는 서버 설정만 저장하고 암호는 저장하지 않습니다. 다시 연결할 때 암호를 입력하세요.',
    'The browser saves server settings only, never the password. Enter it again when reconnecting.',
  ],
  skipCertificate: ['HTTPS 인증서 확인 건너뛰기 (WebDAV 전용)', 'Skip HTTPS certificate verification (WebDAV only)'],
  skipWarning: [
    '서버를 확인할 수 없어 WebDAV 계정 정보가 노출될 수 있습니다. 신뢰하는 네트워크에서만 사용하세요.',
    'The server identity cannot be verified and WebDAV credentials may be exposed. Use only on a trusted network.',
  ],
  connect: ['연결', 'Connect'],
  connecting: ['연결 확인 중…', 'Connecting…'],
  upload: ['전체 백업 올리기 (암호화)', 'Upload full encrypted backup'],
  needsKey: [
    '업로드하려면 위의 복구 키에서 64자리 16진수 키를 생성하거나 입력해야 합니다. 이 키가 없으면 암호화 백업을 만들 수 없고, 복원할 때도 같은 키가 필요합니다.',
    'To upload, create or enter a 64-character hexadecimal recovery key above. It is required to encrypt and later restore this backup.',
  ],
  list: ['백업 파일 목록 보기', 'List backup files'],
  files: ['백업 파일', 'Backup files'],
  fileName: ['백업 파일 이름', 'Backup file name'],
  download: ['기기로 암호화 파일 내려받기', 'Download encrypted file to this device'],
  noFiles: [
    '내려받을 파일이 없습니다. 이 NAS 폴더에 먼저 암호화 백업을 올리거나, 예상한 파일이 있다면 서버 주소·포트·폴더 경로를 확인한 뒤 ‘백업 파일 목록 보기’를 누르세요.',
    'There is no file to download yet. Upload a backup to this NAS folder, or check the server, port and folder path if you expected one, then press “List backup files”.',
  ],
  downloadHint: [
    '내려받기는 파일을 기기에 저장합니다. 앱에 복원하려면 ‘보관·불러오기’의 고급 설정에서 ‘백업 파일 불러오기’를 누르고 내려받은 파일을 고른 뒤 같은 복구 키를 사용하세요.',
    'Download saves the encrypted file to this device. To restore it in the app, press “Restore a backup file” in the advanced settings of “Backup & restore”, choose the downloaded file and use the same recovery key.',
  ],
  exchangeHint: [
    '같은 WebDAV 폴더와 복구 키로 설교 변경과 고친 성경 구절을 주고받습니다. 변경 순서가 확인되지 않으면 양쪽 원고를 유지합니다.',
    'Send and receive sermon changes and corrected Bible verses using the same WebDAV folder and recovery key. Conflicting versions are preserved.',
  ],
  send: ['지금 보내기(수동)', 'Send now (manual)'],
  receive: ['지금 받기(수동)', 'Receive now (manual)'],
  cancel: ['WebDAV 작업 취소', 'Cancel WebDAV operation'],
  status: {
    retypePassword: [
      '저장된 서버 설정을 불러왔습니다. 비밀번호를 다시 입력하고 ‘연결’을 누르세요.',
      'Saved server settings loaded. Enter the password again and press “Connect”.',
    ],
    typePassword: [
      '저장된 서버 설정을 불러왔습니다. 비밀번호를 입력하고 ‘연결’을 누르세요.',
      'Saved server settings loaded. Enter the password and press “Connect”.',
    ],
    loginSaved: [
      '로그인 암호를 이 기기의 안전한 저장소에 저장했습니다. WebDAV 설정을 다시 열면 자동으로 연결을 확인합니다.',
      'Login saved in secure storage on this device. The app will reconnect when you reopen WebDAV settings.',
    ],
    loginToBeSaved: [
      '로그인 상태 유지가 설정되었습니다. ‘연결’을 눌러 연결되면 비밀번호를 이 기기에 저장합니다.',
      'Remember login is enabled. Press “Connect”: once connected, the password is saved on this device.',
    ],
    loginRemoved: [
      '서버·폴더·사용자 설정은 저장하고 암호는 삭제했습니다. 다시 연결할 때 암호를 입력하세요.',
      'Server, folder and username settings are saved; the password was removed. Enter it next time you connect.',
    ],
    switchFailed: [
      '로그인 암호 저장 설정을 변경하지 못했습니다. 이 기기에서 안전한 저장소를 사용할 수 있는지 확인하세요.',
      'Could not change the saved-login setting. Check whether secure credential storage is available on this device.',
    ],
    cancelled: ['작업을 취소했습니다.', 'Operation canceled.'],
    found: ['백업 파일 {count}개를 찾았습니다.', 'Found {count backup file|backup files}.'],
    uploaded: [
      'WebDAV 폴더에 암호화 백업을 저장했습니다: {name}',
      'Encrypted backup saved to the WebDAV folder: {name}',
    ],
    downloaded: ['암호화 백업을 기기에 저장했습니다.', 'Encrypted backup saved to this device.'],
  },
  help: {
    webdavFolder: [
      'NAS의 폴더를 보면서 백업을 둘 곳을 고릅니다.',
      'Look through the folders of the NAS and pick one for the backups.',
    ],
    webdavConnect: ['주소부터 폴더까지 여섯 단계로 확인합니다.', 'Checks the connection in six steps.'],
    webdavUpload: [
      '자료를 암호화해 이 폴더에 새 파일로 올립니다. PDF 도서와 가져온 자료는 들어가지 않습니다.',
      'Encrypts your data and puts it into this folder as a new file, without PDF books and imported materials.',
    ],
    webdavList: ['이 폴더에 있는 백업 파일을 보여 줍니다.', 'Shows the backup files in this folder.'],
    webdavDownload: [
      '백업 파일을 이 기기에 저장합니다. 지금 자료는 바뀌지 않습니다.',
      'Saves the backup file on this device. Your data stays as it is.',
    ],
    webdavSend: ['이 기기에서 바뀐 내용을 폴더로 보냅니다.', 'Sends what changed on this device to the folder.'],
    webdavReceive: ['다른 기기가 보낸 내용을 받습니다.', 'Receives what other devices have sent.'],
    webdavCancel: ['진행 중인 작업을 멈춥니다.', 'Stops what is running.'],
  },
});
