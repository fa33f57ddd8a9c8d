import { textTable } from '../textTable';

/** The six steps of the test of a NAS, and why each stands as it does. */
export const connectCheckTexts = textTable({
  s1: ['서버 주소', 'Server address'],
  s2: ['보안 연결', 'Secure connection'],
  s3: ['로그인', 'Sign-in'],
  s4: ['폴더', 'Folder'],
  s5: ['로그인 기억', 'Remembering the login'],
  s6: ['자동 백업', 'Automatic backup'],
  summaryOk: ['연결되었습니다. 여섯 단계를 모두 통과했습니다.', 'Connected. All six steps passed.'],
  summaryConnected: ['연결되었습니다.', 'Connected.'],
  summaryPartial: [
    '연결되었습니다. 느낌표가 붙은 단계를 살펴보세요.',
    'Connected. Look at the steps with an exclamation mark.',
  ],
  summaryFail: ['{n}단계에서 멈췄습니다. {reason}', 'Step {n} failed. {reason}'],
  cancelled: ['연결 시험을 취소했습니다.', 'The connection test was canceled.'],
  later: ['확인하고 있습니다…', 'Checking…'],
  na: ['해당 없음', 'Not applicable'],
  skipped: ['확인하지 않음', 'Not checked'],
  keepOld: ['이 시험은 저장된 로그인을 바꾸지 않았습니다', 'This test did not change the saved login'],
  retypePassword: ['비밀번호 다시 입력', 'Retype the password'],
  prepareKey: ['자동 백업 준비하기', 'Set up automatic backup'],
  reasons: {
    s1Ok: ['서버가 응답합니다.', 'The server answers.'],
    s1NotFound: [
      '서버 이름을 찾지 못했습니다. 주소의 철자와 인터넷 연결을 확인하세요.',
      'The server name was not found. Check its spelling and your internet connection.',
    ],
    s1NoAnswer: [
      '서버가 제때 응답하지 않았습니다. NAS가 켜져 있는지, 포트가 맞는지 확인하세요.',
      'The server did not answer in time. Check that the NAS is on and the port is right.',
    ],
    s12Merged: [
      '서버에 안전하게 연결하지 못했습니다. 주소와 HTTPS 포트, 인증서를 확인하세요.',
      'The server could not be reached securely. Check the address, the HTTPS port and the certificate.',
    ],
    appError: [
      '앱에서 시험을 마치지 못했습니다. 입력한 내용을 확인하고, 파일이 아주 많은 폴더라면 다른 폴더를 고르세요.',
      'The app could not finish the test. Check what you entered; if the folder holds very many files, choose another.',
    ],
    s1Redirect: [
      '서버가 다른 주소로 넘깁니다. 관리 화면이 아닌 WebDAV의 포트(흔히 5006)를 입력하세요.',
      'The server redirects to another address. Enter the port of WebDAV (often 5006), not of the admin page.',
    ],
    s1Server: [
      '서버에서 오류가 났습니다. NAS의 상태를 확인한 뒤 다시 시도하세요.',
      'The server reported an error. Check the NAS and try again.',
    ],
    s1NotWebdav: [
      '이 주소에는 WebDAV가 없습니다. NAS에서 WebDAV를 켜고 포트와 폴더 경로를 확인하세요.',
      'No WebDAV answers at this address. Switch it on in the NAS, and check the port and the folder path.',
    ],
    s1Unexpected: [
      '예상하지 못한 응답입니다({code}). WebDAV의 주소와 포트가 맞는지 확인하세요.',
      'The answer was unexpected ({code}). Check that address and port are those of WebDAV.',
    ],
    s2Ok: ['연결이 암호화되어 있습니다.', 'The connection is encrypted.'],
    s2Fail: [
      '서버의 인증서를 믿을 수 없습니다. NAS가 직접 만든 인증서라면 파일로 내보낸 뒤, 환경 변수 NODE_EXTRA_CA_CERTS에 그 파일을 지정하고 프로그램을 다시 시작하세요. 인증서 확인을 건너뛰면 자동 백업과 기기 맞추기는 쓸 수 없습니다.',
      'The certificate of the server was rejected. If the NAS made it itself, export it to a file and start the program again with NODE_EXTRA_CA_CERTS set to that file. Skipping the check rules out automatic backup and sync.',
    ],
    s3Ok: ['로그인했습니다.', 'Signed in.'],
    s3Fail: [
      '사용자 이름이나 비밀번호가 맞지 않습니다. 다시 입력하세요.',
      'The user name or password was refused. Enter them again.',
    ],
    s4Open: ['폴더를 열었습니다.', 'The folder opened.'],
    s4RootDenied: [
      'NAS 최상위를 볼 권한이 없습니다. 폴더 경로를 직접 입력하세요.',
      'The top of the NAS may not be read. Enter the folder path by hand.',
    ],
    s4Denied: [
      '이 폴더를 볼 권한이 없습니다. NAS에서 이 계정에 읽기·쓰기 권한을 주세요.',
      'This folder may not be read. Give the account read and write access in the NAS.',
    ],
    s4MissingPort: [
      '이 주소에서 폴더를 찾지 못했습니다. 폴더 경로와 포트를 확인하세요.',
      'The folder was not found at this address. Check the folder path and the port.',
    ],
    s5Ok: ['이 기기의 안전한 저장소에 저장했습니다.', 'Kept in secure storage on this device.'],
    s5Off: [
      '비밀번호를 저장하지 않았습니다. 기억하려면 "로그인 상태 유지"를 켜고 연결하세요.',
      'The password was not saved. To keep it, connect with “Remember login” on.',
    ],
    s5Fail: [
      '비밀번호를 저장하지 못했습니다. 시스템의 키 저장소가 잠겨 있지 않은지 확인하세요.',
      'The password could not be saved. Check that the key store of the system is unlocked.',
    ],
    s5ClearFail: [
      '전에 저장한 비밀번호를 지우지 못했습니다. 다시 연결해 보세요.',
      'The password saved earlier could not be deleted. Connect again.',
    ],
    s5NoStore: [
      '이 기기에는 안전한 저장소가 없어 비밀번호를 기억하지 않습니다.',
      'This device has no secure storage, so the password is not remembered.',
    ],
    s5SettingsFail: [
      '연결 설정을 저장하지 못했습니다. 기기의 저장 공간을 확인하세요.',
      'The connection settings could not be saved. Check the free space of this device.',
    ],
    s6Ok: ['준비되었습니다. 다음 백업: {next}', 'Ready. Next backup: {next}'],
    s6FirstBackup: ['준비되었습니다. 곧 첫 백업을 만듭니다.', 'Ready. The first backup will be made soon.'],
    s6Off: ['자동 백업이 꺼져 있습니다.', 'Automatic backup is off.'],
    s6Unsupported: ['이 기기에서는 자동 백업을 쓸 수 없습니다.', 'Automatic backup is not available on this device.'],
    s6Cert: [
      '인증서 확인을 건너뛰는 동안에는 자동 백업을 하지 않습니다.',
      'There is no automatic backup while the certificate check is skipped.',
    ],
    s6SignedOut: ['자동 백업을 하려면 계정에 로그인하세요.', 'Sign in to your account for automatic backup.'],
    s6NoPassword: [
      '저장된 비밀번호가 없습니다. "로그인 상태 유지"를 켜세요.',
      'It has no saved password. Switch on “Remember login”.',
    ],
    s6RunnerFailed: [
      '자동 백업이 NAS에 연결하지 못했습니다. 다시 연결해 보세요.',
      'Automatic backup could not connect to the NAS. Connect again.',
    ],
    s6Offline: ['네트워크가 연결되기를 기다립니다.', 'It waits for the network.'],
    s6NeedKey: ['백업을 암호화할 키가 필요합니다.', 'It needs a key to encrypt the backups.'],
    s6ErrorPhase: [
      '자동 백업이 오류로 멈췄습니다. 자동 백업 설정을 확인하세요.',
      'Automatic backup stopped on an error. Look at its settings.',
    ],
  },
});
