import { textTable } from '../textTable';

/** The five steps from nothing to backups and synced devices that look after themselves. */
export const onePassTexts = textTable({
  title: ['백업과 기기 맞추기 준비', 'Set up backup and device sync'],
  earlierBackup: {
    title: ['예전 백업이 있습니까?', 'Do you have an earlier backup?'],
    hint: [
      '다른 컴퓨터에서 만든 백업을 불러올 수 있습니다.',
      'You can bring back a backup that another computer made.',
    ],
  },
  stepOf: ['{total}단계 중 {n}단계', 'Step {n} of {total}'],
  step: {
    login: ['로그인', 'Sign in'],
    place: ['백업 장소', 'Place'],
    check: ['연결', 'Connection'],
    paper: ['복구 용지', 'Recovery sheet'],
    finish: ['마치기', 'Finish'],
  },
  summary: {
    loggedIn: ['로그인했습니다', 'Signed in'],
    notLoggedIn: ['로그인이 필요합니다', 'Not signed in'],
    noKeyStore: ['복구 키를 둘 곳이 없습니다', 'No place for the key'],
    vaultLoading: ['복구 키를 확인합니다', 'Checking the key'],
    vaultLocked: ['복구 키가 필요합니다', 'Needs the recovery key'],
    placeNone: ['아직 고르지 않았습니다', 'Not chosen yet'],
    placeDrive: ['Google Drive', 'Google Drive'],
    placeNas: ['내 NAS', 'My NAS'],
    placeLocal: ['이 기기의 파일', 'Files on this device'],
    checkNotStarted: ['아직 연결하지 않았습니다', 'Not connected yet'],
    checkPending: ['확인하고 있습니다', 'Checking'],
    checkFail: ['확인하지 못했습니다', 'The check failed'],
    checkOk: ['연결했습니다', 'Connected'],
    paperNeeded: ['보관해 두세요', 'Keep it safe'],
    paperSaved: ['보관했습니다', 'Kept'],
    paperSkipped: ['이 기기에서는 필요 없습니다', 'Not needed on this device'],
    notFinished: ['아직 켜지 않았습니다', 'Not on yet'],
    stopped: ['멈췄습니다', 'Stopped'],
    finished: ['모두 준비되었습니다', 'Everything is ready'],
  },
  action: {
    login: ['로그인', 'Sign in'],
    recheck: ['다시 확인', 'Check again'],
    startCheck: ['연결 확인', 'Check the connection'],
    retryCheck: ['다시 확인', 'Check again'],
    finishSetup: ['마치기', 'Finish'],
    retrySync: ['다시 시도', 'Try again'],
    backupNow: ['지금 백업', 'Back up now'],
    restore: ['백업 불러오기', 'Restore a backup'],
    changeSettings: ['설정 바꾸기', 'Change the setup'],
  },
  fix: {
    noKeyStore: [
      '자동 백업과 기기 맞추기에는 복구 키를 안전하게 둘 곳(시스템 키 저장소)이 필요합니다. 키 저장소를 켜거나 잠금을 푼 뒤 다시 확인하세요. 백업 파일은 그 없이도 직접 만들 수 있습니다.',
      "Automatic backup and device sync need a safe place for the key: the system's key store. Switch it on or unlock it, then check again. You can make backup files by hand without it.",
    ],
    reach: [
      '서버에 연결하지 못했습니다. 주소와 네트워크를 확인하세요.',
      'The server did not answer. Check the address and the network.',
    ],
    login: [
      '로그인을 거절했습니다. 사용자 이름과 비밀번호를 확인하세요.',
      'The sign-in was refused. Check the name and the password.',
    ],
    folder: [
      '폴더를 열지 못했습니다. 폴더와 권한을 확인하세요.',
      'The folder could not be opened. Check the folder and its permissions.',
    ],
    write: [
      '폴더에 파일을 쓰지 못했습니다. 쓰기 권한과 남은 공간을 확인하세요.',
      'No file could be written. Check the permissions and the free space.',
    ],
    read: [
      '쓴 파일을 다시 읽지 못했습니다. 잠시 뒤 다시 확인하세요.',
      'The written file could not be read back. Check again in a while.',
    ],
    driveList: [
      'Google Drive에 있는 것을 읽지 못했습니다. 인터넷 연결을 확인하고 다시 확인하세요.',
      'What is in Google Drive could not be read. Check your internet connection, then check again.',
    ],
    driveWrite: [
      'Google Drive에 파일을 쓰지 못했습니다. 인터넷 연결과 Google 계정의 남은 공간을 확인하세요.',
      'No file could be written to Google Drive. Check your internet connection and the free space of your Google account.',
    ],
    syncError: ['기기 맞추기가 멈췄습니다.', 'Device sync has stopped.'],
  },
  check: {
    cellsLabel: ['연결 확인', 'Connection check'],
    reach: ['서버 응답', 'Server answers'],
    login: ['로그인', 'Sign-in'],
    folder: ['폴더', 'Folder'],
    write: ['쓰기', 'Write'],
    read: ['읽기', 'Read'],
    driveNeed: [
      'Google 계정을 연결하면 앱 전용 폴더에만 백업합니다. 다른 파일은 보지 못합니다.',
      'Connect your Google account. The app uses a folder of its own and sees no other file.',
    ],
    connectDrive: ['Google 계정 연결', 'Connect Google account'],
    cancel: ['취소', 'Cancel'],
  },
  login: {
    body: [
      '계정으로 로그인하세요. 계정은 이 백업을 여는 복구 키를 암호화해 맡아 두고, 어느 기기에서 편집 중인지 알려 줍니다. 백업과 기기 맞추기는 설교 내용을 계정 서비스로 보내지 않습니다. 계정 없이 백업하려면 아래 ‘고급 설정’에서 ‘백업 파일 저장’을 누르세요.',
      'Sign in to your account. It keeps the key to your backups, sealed, and knows which device is editing. Backups and device sync never send your sermons to the account service. To back up without an account, press “Save a backup file” under “Advanced” below.',
    ],
  },
  place: {
    drive: {
      title: ['Google Drive', 'Google Drive'],
      desc: ['Google 계정만 있으면 됩니다.', 'All it takes is a Google account.'],
      noClient: ['먼저 나만의 Google 클라이언트가 필요합니다.', 'Needs a Google client of your own first.'],
    },
    nas: {
      title: ['내 NAS', 'My NAS'],
      desc: ['WebDAV를 켠 NAS나 서버에 백업합니다.', 'A NAS or server with WebDAV.'],
    },
    other: ['다른 곳 고르기', 'Choose another place'],
    note: [
      '자료는 이 기기에서 암호화된 뒤에 나갑니다. 고른 곳은 나중에 바꿀 수 있습니다. 둘 다 없으면 아래 ‘고급 설정’에서 ‘백업 파일 저장’을 누르세요.',
      'Data is encrypted on this device before it leaves. You can change the place later. If you have neither, press “Save a backup file” under “Advanced” below.',
    ],
  },
  vault: {
    recoveryTitle: ['복구 키로 열기', 'Open with the recovery key'],
    inputGuide: [
      '계정의 복구 키를 이 비밀번호로 열 수 없습니다. 복구 용지의 64자를 왼쪽에서 오른쪽으로, 위에서 아래로 입력하세요.',
      "This password does not open the account's key. Type the 64 characters of your recovery sheet, left to right and top to bottom.",
    ],
    recoveryLabel: ['복구 키', 'Recovery key'],
    unlock: ['열기', 'Open'],
    legacyTitle: ['이곳에 이전 백업의 복구 키가 있습니다', 'There are keys of earlier backups here'],
    legacyBody: [
      '이전 백업과 설교를 열려면 그때 쓰던 계정 비밀번호나 백업 비밀번호를 입력하세요. 새 복구 키로 시작하면 이전 백업은 그 비밀번호나 복구 키로만 열립니다.',
      'To open your earlier backups and sermons, type the account or backup password that you used then. If you start with a new key, the earlier backups open only with that password or the recovery key.',
    ],
    legacyLabel: ['이전 비밀번호', 'Earlier password'],
    merge: ['이전 복구 키 쓰기', 'Use the earlier key'],
    newKey: ['새 복구 키로 시작', 'Start with a new key'],
    newKeyConfirm: [
      '새 복구 키로 시작할까요? 이곳의 이전 백업은 지워지지 않지만, 이 기기의 복구 키로는 열리지 않습니다.',
      "Start with a new key? The earlier backups here are not deleted, but this device's key won't open them.",
    ],
  },
  nas: {
    hint: [
      'NAS에서 WebDAV(HTTPS)를 켜고, 접속할 때 쓰는 주소와 계정을 입력하세요.',
      'Switch on WebDAV (HTTPS) on the NAS, then enter its address and an account.',
    ],
    address: ['서버 주소', 'Server address'],
    user: ['사용자 이름', 'User name'],
    password: ['비밀번호', 'Password'],
    more: ['포트와 폴더 직접 지정', 'Choose the port and folder yourself'],
    port: ['HTTPS 포트', 'HTTPS port'],
    folder: ['폴더 경로', 'Folder path'],
    folderHint: ['비워 두면 Halvenmoor 폴더를 만듭니다.', 'Leave it empty to make a folder named Halvenmoor.'],
    needFields: [
      '주소, 사용자 이름, 비밀번호를 모두 입력하세요.',
      'Enter the address, the user name and the password.',
    ],
    connect: ['연결', 'Connect'],
    connecting: ['연결하는 중…', 'Connecting…'],
    folderFailed: [
      '폴더를 만들지 못했습니다. 아래에서 쓸 수 있는 폴더를 고르거나 폴더 경로를 입력하세요.',
      'The folder could not be made. Choose one below that you may write to, or enter its path.',
    ],
    full: [
      'NAS에 공간이 없어 폴더를 만들지 못했습니다. 공간을 비운 뒤 다시 연결하세요.',
      'The NAS is full, so the folder could not be made. Make room there, then connect again.',
    ],
    remember: ['로그인 상태 유지 (이 기기에 암호 저장)', 'Remember login (save password on this device)'],
    notRemembered: [
      '연결됩니다. 자동 백업과 기기 맞추기에는 저장된 로그인이 필요하니 “로그인 상태 유지”를 켜고 다시 연결하세요.',
      'The connection works. Automatic backup and device sync need a saved login: turn on “Remember login” and connect again.',
    ],
    notSaved: [
      '연결은 되지만 비밀번호를 이 기기에 저장하지 못해 자동 백업과 기기 맞추기에 쓸 수 없습니다. 시스템 키 저장소의 잠금을 풀고 다시 연결하세요.',
      "The connection works, but the password could not be saved on this device, so automatic backup and device sync cannot use it. Unlock the system's key store and connect again.",
    ],
  },
  paper: {
    title: ['복구 용지를 보관하세요', 'Keep the recovery sheet'],
    body1: [
      '복구 용지에는 백업을 여는 복구 키가 적혀 있습니다.',
      'The recovery sheet holds the key that opens your backups.',
    ],
    body2: [
      '비밀번호를 잊고 모든 기기를 잃어도 이 용지로 설교를 되찾습니다.',
      'With it you get your sermons back even if you forget the password and lose every device.',
    ],
    questions: [
      [
        { q: '언제 필요한가요?', a: '새 기기에서 계정 비밀번호로 열리지 않을 때 필요합니다.' },
        { q: '어디에 두나요?', a: '집이나 교회의 서류함처럼 안전하고 찾을 수 있는 곳에 두세요.' },
        { q: '누가 보면 안 되나요?', a: '이 복구 키가 있으면 누구나 백업을 열 수 있습니다.' },
        { q: '잃어버리면요?', a: '이 기기에서 언제든지 다시 만들 수 있습니다.' },
      ],
      [
        { q: 'When do I need it?', a: "When a new device doesn't open with the account's password." },
        { q: 'Where do I keep it?', a: 'Somewhere safe that you will find again, such as with your papers.' },
        { q: 'Who must not see it?', a: 'Anyone with this key can open your backups.' },
        { q: 'What if I lose it?', a: 'You can make it again on this device at any time.' },
      ],
    ],
    save: ['파일로 저장', 'Save as a file'],
    print: ['인쇄', 'Print'],
    confirm: ['안전한 곳에 보관했습니다', 'I keep it in a safe place'],
    later: [
      '나중에도 ‘보관·불러오기’의 ‘고급 설정’에서 ‘복구 용지 저장’을 눌러 저장할 수 있습니다.',
      'You can also save it later: press “Save the recovery sheet” under “Advanced” in “Backup & restore”.',
    ],
  },
  finish: {
    body: ['자동 백업을 켜고 첫 백업을 만듭니다.', 'This switches on automatic backup and makes the first backup.'],
    bodySync: [
      '자동 백업과 기기 맞추기를 켜고 첫 백업을 만듭니다.',
      'This switches on automatic backup and device sync, and makes the first backup.',
    ],
    working: [
      '켜고 있습니다. 자료가 많으면 몇 분 걸립니다…',
      'Switching on. If you have a lot of data, this takes a few minutes…',
    ],
  },
  reconfirm: {
    title: ['계정 비밀번호', 'Account password'],
    body: [
      '복구 키를 다루려면 계정 비밀번호를 한 번 더 입력하세요.',
      'To work with the key, enter your account password once more.',
    ],
    button: ['확인', 'Confirm'],
    wrong: ['비밀번호가 맞지 않습니다.', 'The password is not right.'],
  },
  error: {
    recoveryKey: ['복구 키는 64자입니다. 다시 확인하세요.', 'The recovery key has 64 characters. Check it again.'],
    vaultOpen: [
      '계정의 복구 키를 열지 못했습니다. 로그아웃한 뒤 다시 로그인하세요.',
      "The account's key could not be opened. Sign out, and sign in again.",
    ],
    legacyPassword: [
      '이전 백업의 비밀번호가 아닙니다. 그때 쓰던 비밀번호를 입력하세요.',
      'This is not the password of the earlier backups. Type the one that you used then.',
    ],
    legacyNotFound: ['이전 백업의 복구 키를 찾지 못했습니다.', 'The keys of the earlier backups were not found.'],
    noDeviceKey: [
      '이 기기에 복구 키가 없습니다. ‘고급 설정’의 ‘복구 키’에서 저장하세요.',
      'This device has no key. Keep one on it in “Advanced”, under “Recovery key”.',
    ],
    conflict: [
      '다른 기기가 복구 키를 바꾸고 있습니다. 잠시 뒤 다시 시도하세요.',
      'Another device is changing the key. Try again in a moment.',
    ],
    keyWrite: [
      '복구 키 파일을 쓰지 못했습니다. 폴더의 쓰기 권한을 확인하세요.',
      'The key file could not be written. Check the permissions of the folder.',
    ],
    keyMismatch: [
      '복구 키가 바뀌었는데 기기 맞추기는 아직 옛 키를 씁니다. 다른 기기에서 바꿨다면 여기서 ‘다시 참여’를, 이 기기에서 바꿨다면 ‘새 동기화 공간’을 누르세요.',
      'The recovery key was replaced, but device sync still uses the old one. If you replaced it on another device, press “Join again” here; if on this one, press “New sync space”.',
    ],
    sync: ['기기 맞추기를 켜지 못했습니다.', 'Device sync could not be switched on.'],
    syncKey: [
      '이 기기에서 복구 키를 바꿨다면 여기서 새 동기화 공간을 만드세요. 다른 기기에서 바꿨다면 이 기기에서 다시 로그인하거나 그 기기의 새 복구 용지에 적힌 키를 아래 “기기 맞추기”에 입력한 뒤 다시 참여하세요.',
      'If you replaced the recovery key on this device, make a new sync space here. If you replaced it on another one, sign in again here or enter the key on that device’s new recovery sheet under “Device sync” below, then join again.',
    ],
    backup: ['첫 백업을 만들지 못했습니다.', 'The first backup could not be made.'],
    paper: ['복구 용지를 만들지 못했습니다. 다시 시도하세요.', 'The recovery sheet could not be made. Try again.'],
    generic: ['마치지 못했습니다. 다시 시도하세요.', 'That did not work. Try again.'],
  },
  notice: {
    emptyWait: [
      '이 기기에는 아직 백업할 자료가 없습니다. 첫 설교를 쓰면 저절로 백업합니다.',
      'There is nothing to back up on this device yet. Your first sermon will be backed up by itself.',
    ],
    ringTrimmed: [
      '계정에는 복구 키를 네 개까지 둡니다. 그보다 오래된 복구 키의 백업은 그때의 비밀번호나 복구 용지로 여세요.',
      'The account keeps up to four keys. Backups of an older key open with the password or the recovery sheet of that time.',
    ],
    noSpace: [
      '지금 연결한 폴더에는 이 계정의 동기화 공간이 없고, 원래 폴더에는 연결되지 않습니다. 이 폴더에 새 공간을 만들까요? 다른 기기는 다시 참여해야 합니다.',
      'The folder that is connected now doesn’t hold this account’s sync space, and the earlier folder cannot be reached. Make a new space in this folder? Your other devices then have to join again.',
    ],
    ownService: [
      '이 컴퓨터만의 계정 서비스라서 기기 맞추기는 켜지 않습니다. 둘째 컴퓨터와 맞추려면 함께 쓰는 서비스가 필요합니다(docs/backup-and-sync.md).',
      'This computer has an account service of its own, so device sync stays off. A second computer needs a shared service (docs/backup-and-sync.md).',
    ],
  },
  status: {
    none: ['이 기기에서 이곳에 만든 백업이 아직 없습니다', 'This device has made no backup at this place yet'],
    signedOut: ['로그인하면 자동 백업을 이어 갑니다', 'Sign in to go on with automatic backups'],
    off: ['자동 백업이 꺼져 있습니다', 'Automatic backups are off'],
    lastBackup: ['마지막 백업 {time}', 'Last backup {time}'],
    upToDate: ['이 기기는 최신입니다', 'This device is up to date'],
  },
  reset: {
    notice: [
      '이전 버전의 백업 연결을 정리했습니다. 한 번만 다시 연결해 주세요. 설교와 백업 파일은 그대로 있습니다.',
      'The backup connections of the earlier version were cleared. Connect once more. Your sermons and backup files are untouched.',
    ],
    close: ['닫기', 'Close'],
  },
});
