/*
 * Supplies the Korean and English wording for backing up to Google Drive, from connecting and
 * uploading to the manual exchange with other devices. One nested table, built through textTable
 * when the module loads, sorts the messages by where they arise: progress and results, refusals by
 * Drive, failures of the app's own sign-in steps, and codes of the phone's sign-in. A sign-in that
 * was broken off can come from either of the last two, so its pair is a constant that both groups
 * point to. START_WITH is fixed into the client message on loading, whereas names in plain braces,
 * such as {status}, remain to be filled when a message is shown.
 */
import { START_WITH } from '../startCommand';
import { textTable } from '../textTable';

/**
 * Stands above the table because the table reads it while being built; a const used before its
 * declaration throws when the module loads. “as const” keeps it a read-only pair of exact strings.
 * Without it TypeScript would widen the array to string[], and the fact that there are exactly two
 * entries, Korean and then English, would be lost to the type checker. The sentence quotes the
 * button label held under “connect”, so a new label there needs the same change here. An edit here
 * reaches both errors.notCompleted and android.CANCELLED.
 */
const NOT_COMPLETED = [
  'Google 로그인이 완료되지 않았습니다. 연결하려면 ‘Google 계정 연결’을 다시 눌러 주세요.',
  'The Google sign-in was not completed. To connect, press “Connect Google account” again.',
] as const;

export const googleDriveTexts = textTable({
  title: ['Google Drive 백업', 'Google Drive backup'],
  intro: [
    '자료는 이 기기에서 암호화돼 Google Drive의 앱 전용 저장소에 보관됩니다.',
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
  /** What keeps Drive from doing what it is asked. */
  problems: {
    unreached: [
      'Google Drive에 연결하지 못했습니다. 인터넷 연결을 확인하고 다시 시도하세요.',
      'Google Drive could not be reached. Check your internet connection and try again.',
    ],
    signedOut: [
      'Google Drive 연결이 만료되었습니다. Google 계정을 다시 연결하세요.',
      'The Google Drive connection has expired. Connect your Google account again.',
    ],
    notAllowed: [
      'Google이 이 앱의 접근을 허용하지 않았습니다. Google 계정을 다시 연결하면서 접근을 모두 허용하세요.',
      'Google does not let this app in. Connect your Google account again, and allow all access that Google asks about.',
    ],
    apiOff: [
      'Google Cloud 프로젝트에서 Drive API가 꺼져 있습니다. Google Cloud 콘솔에서 켜고 몇 분 뒤 다시 시도하세요.',
      'The Drive API is off in your Google Cloud project. Switch it on in the Google Cloud console, and try again in a few minutes.',
    ],
    full: [
      'Google Drive에 남은 공간이 없습니다. Google 계정의 저장 공간을 비우고 다시 시도하세요.',
      'Google Drive is full. Make room in your Google account and try again.',
    ],
    busy: [
      'Google Drive가 지금은 요청을 받지 않습니다. 잠시 뒤 다시 시도하세요.',
      'Google Drive takes no requests right now. Try again in a while.',
    ],
    gone: [
      '이 파일은 이제 Google Drive에 없습니다. 백업 목록을 다시 여세요.',
      'This file is no longer in Google Drive. Open the list of backups again.',
    ],
    refused: [
      'Google Drive가 요청을 거절했습니다({status}). 잠시 뒤 다시 시도하고, 되풀이되면 Google 계정을 다시 연결하세요.',
      'Google Drive refused the request ({status}). Try again in a while; if it happens again, connect your Google account anew.',
    ],
    unreadable: [
      'Google Drive의 답을 읽지 못했습니다. 잠시 뒤 다시 시도하세요.',
      'The answer of Google Drive could not be read. Try again in a while.',
    ],
    unconfirmed: [
      'Google Drive에 저장되었는지 확인하지 못했습니다. 백업 목록에서 확인하고, 없으면 다시 백업하세요.',
      'Google Drive did not confirm the save. Look into the list of backups, and back up again if it is missing.',
    ],
    tooMany: [
      'Google Drive에 백업이 너무 많아 목록을 끝까지 읽지 못했습니다.',
      'Google Drive holds too many backups to list them all.',
    ],
  },
  errors: {
    noClient: [
      `Google 클라이언트를 쓸 수 없습니다. 프로그램을 한 번 이렇게 시작해 다시 지정하세요: ${START_WITH} --google-client=<파일>`,
      `The Google client cannot be used. Start the program once like this to name it again: ${START_WITH} --google-client=<file>`,
    ],
    callback: [
      'Google 인증 응답을 확인할 수 없습니다. ‘Google 계정 연결’을 다시 눌러 주세요.',
      'Google’s sign-in response could not be verified. Press “Connect Google account” again.',
    ],
    denied: [
      'Google 화면에서 접근을 허용하지 않아 연결하지 않았습니다. 연결하려면 ‘Google 계정 연결’을 다시 눌러 주세요.',
      'Access was not allowed on Google’s page, so nothing was connected. To connect, press “Connect Google account” again.',
    ],
    signInFirst: [
      '먼저 계정에 로그인하세요. (맨 위의 「로그인」을 누르고, 로그인한 뒤 ‘Google 계정 연결’을 다시 눌러 주세요.)',
      'Sign in to your account first. (Press “Sign in” at the top, and then “Connect Google account” again.)',
    ],
    notCompleted: NOT_COMPLETED,
    aborted: ['작업 취소됨', 'Operation canceled'],
    noScript: [
      'Google 로그인 화면을 불러오지 못했습니다. 인터넷 연결을 확인하고 이 화면을 다시 여세요.',
      'Google’s sign-in could not be loaded. Check your internet connection and open this screen again.',
    ],
    notForgotten: [
      '이 PC의 저장된 연결 정보를 지우지 못했습니다. 다시 시도해 주세요.',
      'Could not remove the saved connection on this PC. Please try again.',
    ],
    needsKey: [
      '복구 키가 필요합니다. 먼저 ‘복구 키’에서 키를 이 기기에 저장하세요.',
      'This needs a recovery key. First keep one on this device, under “Recovery key”.',
    ],
  },
  /** By the codes of the phone's own sign-in. */
  android: {
    NO_PLAY_SERVICES: [
      '이 기기에는 Google Play 서비스가 없어 Google Drive를 연결할 수 없습니다. WebDAV 또는 파일 백업을 사용하세요.',
      'Google Play services are not available on this device. Use WebDAV or file backup.',
    ],
    PLAY_SERVICES_UPDATE_REQUIRED: [
      'Google Play 서비스를 업데이트한 뒤 다시 시도하세요.',
      'Update Google Play services and try again.',
    ],
    CANCELLED: NOT_COMPLETED,
    NEEDS_USER_CONSENT: [
      'Google Drive 연결이 만료되었습니다. ‘Google 계정 연결’을 다시 눌러 주세요.',
      'The Google Drive connection has expired. Press “Connect Google account” again.',
    ],
    NOT_REGISTERED: [
      '이 앱 서명이 Google에 등록되지 않아 연결할 수 없습니다. 프로그램을 설치해 준 분에게 물어보세요.',
      'This app’s signature is not registered with Google, so it cannot connect. Ask whoever installed the program.',
    ],
    NETWORK: [
      'Google에 연결하지 못했습니다. 인터넷 연결을 확인하고 다시 시도하세요.',
      'Google could not be reached. Check your internet connection and try again.',
    ],
    BUSY: [
      '다른 Google 로그인이 아직 열려 있습니다. 그것을 마친 뒤 다시 시도하세요.',
      'Another Google sign-in is still open. Finish it, then try again.',
    ],
    AUTH_FAILED: [
      'Google Drive에 접근할 권한을 받지 못했습니다. 다시 연결하면서 접근을 허용하세요.',
      'Google gave no access to Google Drive. Connect again and allow the access.',
    ],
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
