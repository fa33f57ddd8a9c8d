import { textTable } from '../textTable';

/** Backups that happen by themselves. */
export const autoBackupTexts = textTable({
  title: ['자동 백업', 'Automatic backup'],
  intro: [
    '로그인해 있는 동안, 정한 간격마다 그리고 고친 지 30분 뒤와 창을 닫을 때 백업합니다.',
    'While you are signed in, a backup is made at each interval, 30 minutes after a change, and when the window closes.',
  ],
  unsupported: ['자동 백업은 데스크톱 프로그램에서만 됩니다.', 'Automatic backups run in the desktop program only.'],
  noKeyStore: [
    '자동 백업에는 시스템의 보안 저장소가 필요한데 이 컴퓨터에서는 쓸 수 없습니다. 키를 입력해 직접 백업할 수는 있습니다.',
    'Automatic backups need the system’s key store, which this computer lacks. Backups by hand work with a typed key.',
  ],
  enable: ['NAS에 자동 백업', 'Back up to the NAS automatically'],
  enableDrive: ['Google Drive에 자동 백업', 'Back up to Google Drive automatically'],
  enableNeedsKey: [
    '먼저 ‘복구 키’에서 키를 이 기기에 저장하세요.',
    'First keep a key on this device, under “Recovery key”.',
  ],
  rowOff: ['꺼짐', 'off'],
  rowOn: ['{interval}마다 · 최근 {keep}개', 'every {interval} · the last {keep}'],
  hours: ['{n}시간', '{n hour|hours}'],
  days: ['{n}일', '{n day|days}'],
  interval: ['간격', 'Interval'],
  keep: ['남겨 둘 최근 백업 수', 'Recent backups to keep'],
  keepHint: [
    '이 밖에 지난 14일은 하루에 하나, 지난 8주는 한 주에 하나를 남깁니다.',
    'Besides these, one a day is kept for 14 days and one a week for 8 weeks.',
  ],
  connectTitle: ['연결', 'Connection'],
  statusTitle: ['상태', 'State'],
  lastSuccess: ['마지막 백업', 'Last backup'],
  nextDue: ['다음 백업', 'Next backup'],
  none: ['없음', 'None'],
  pruneWarning: [
    '오래된 백업을 정리하지 못했습니다. 다음 백업 때 다시 합니다.',
    'Old backups could not be cleared. The next backup tries again.',
  ],
  connect: {
    skipped: ['연결 안 됨', 'Not connected'],
    unsupported: ['지원 안 됨', 'Not supported'],
    'signed-out': ['로그인 필요', 'Sign-in needed'],
    offline: ['오프라인', 'Offline'],
    connecting: ['연결 중', 'Connecting'],
    connected: ['연결됨', 'Connected'],
    failed: ['연결 실패', 'Could not connect'],
  },
  phase: {
    unsupported: ['지원 안 됨', 'Not supported'],
    disabled: ['꺼짐', 'Off'],
    'other-place': ['다른 곳에 백업 중', 'Backups go elsewhere'],
    'needs-connection': ['연결 필요', 'Connection needed'],
    waiting: ['대기 중', 'Waiting'],
    'signed-out': ['로그인 필요', 'Sign-in needed'],
    offline: ['오프라인', 'Offline'],
    deferred: ['다른 작업이 끝나기를 기다리는 중', 'Waiting for other work'],
    running: ['백업 중', 'Backing up'],
    'empty-device': ['백업할 자료 없음', 'Nothing to back up'],
    'needs-key': ['복구 키 필요', 'Recovery key needed'],
    error: ['실패', 'Failed'],
  },
  errors: {
    AUTO_NETWORK: [
      '백업 장소에 연결하지 못했습니다. 곧 다시 시도합니다.',
      'The backup place could not be reached. It will be tried again.',
    ],
    AUTO_PLACE_BUSY: [
      '백업 장소가 지금은 요청을 받지 않습니다. 곧 다시 시도합니다.',
      'The backup place takes no requests right now. It will be tried again.',
    ],
    AUTO_CERTIFICATE: [
      'NAS의 보안 인증서를 믿을 수 없습니다. NAS 연결 정보에서 “연결”을 눌러 확인하세요.',
      'The certificate of the NAS was rejected. Press “Connect” under “NAS (WebDAV) connection” to see what to do.',
    ],
    AUTO_BUSY: [
      '다른 백업이나 복원이 끝난 뒤 다시 시도합니다.',
      'It will be tried again after the other backup or restore.',
    ],
    AUTO_WEBDAV_AUTH: [
      'NAS가 로그인을 거부했습니다. 비밀번호를 확인하고 연결을 다시 시험하세요.',
      'The NAS refused the login. Check the password and test the connection again.',
    ],
    AUTO_WEBDAV_STATUS: [
      'NAS가 백업을 받지 않았습니다. 폴더와 쓰기 권한을 확인하세요.',
      'The NAS did not take the backup. Check the folder and its permissions.',
    ],
    AUTO_DRIVE_AUTH: ['Google Drive를 다시 연결하세요.', 'Connect Google Drive again.'],
    AUTO_DRIVE_QUOTA: ['Google Drive에 공간이 없습니다. 공간을 비우세요.', 'Google Drive is full. Make room there.'],
    AUTO_NO_SPACE: ['NAS에 공간이 없습니다. 공간을 비우세요.', 'The NAS is full. Make room there.'],
    AUTO_TOO_LARGE: [
      '자료가 백업 한도(256 MB)를 넘습니다. 휴지통을 비워 보세요.',
      'Your data exceeds the limit of a backup (256 MB). Try emptying the trash.',
    ],
    AUTO_KEY: [
      '복구 키를 읽지 못했습니다. 키를 이 기기에 다시 저장하세요.',
      'The recovery key could not be read. Keep it on this device again.',
    ],
    AUTO_FAILED: [
      '백업을 만들지 못했습니다. 곧 다시 시도합니다.',
      'The backup could not be made. It will be tried again.',
    ],
  },
  notice: {
    recovered: ['자동 백업이 다시 됩니다.', 'Automatic backups work again.'],
    tooLarge: [
      '자료가 백업 한도(256 MB)를 넘어 일부를 뺐습니다.',
      'Your data exceeds the limit of a backup (256 MB), so some was left out.',
    ],
    waitsForSignIn: ['백업할 때가 되었습니다. 로그인하면 백업합니다.', 'A backup is due. It is made once you sign in.'],
    signIn: ['로그인', 'Sign in'],
    waitsForConnection: [
      '백업할 때가 되었지만 백업 장소가 연결되어 있지 않습니다.',
      'A backup is due, but its place is not connected.',
    ],
    connect: ['연결하기', 'Connect'],
  },
});
