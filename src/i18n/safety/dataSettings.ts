import { START_WITH } from '../startCommand';
import { textTable } from '../textTable';

export const dataSettingsTexts = textTable({
  title: ['보관·불러오기', 'Backup & restore'],
  advanced: ['고급 설정', 'Advanced'],
  advancedHint: [
    '백업 파일과 백업 간격, 백업 장소, 복구 키를 직접 다룹니다.',
    'Save and restore backup files, and set the interval, the places and the recovery key yourself.',
  ],
  groupAuto: ['저절로 백업하기', 'Automatic backup'],
  groupAutoDesc: ['로그인해 있는 동안 스스로 백업합니다.', 'Backs up by itself while you are signed in.'],
  groupManual: ['직접 백업하기', 'Backup by hand'],
  groupManualDesc: [
    '필요할 때 백업하거나 예전 자료로 되돌립니다.',
    'Back up when you want to, or bring earlier data back.',
  ],
  driveGroup: ['Google Drive (선택)', 'Google Drive (optional)'],
  nasGroup: ['NAS(WebDAV) 연결 정보', 'NAS (WebDAV) connection'],
  storage: ['자료가 놓인 곳', 'Where your data lies'],
  storageHint: ['이 기기에 있는 자료의 종류와 크기를 봅니다.', 'See what is kept on this device, and how large it is.'],
  viewDbInfo: ['저장소 보기', 'View storage'],
  drive: {
    noClient: [
      'Google Drive를 쓰려면 나만의 Google 클라이언트가 필요합니다. 한 번만 준비하면 됩니다.',
      'Google Drive needs a Google client of your own. You set it up once.',
    ],
    steps: [
      [
        'Google Cloud 콘솔에서 프로젝트를 만들고 Drive API를 켭니다.',
        '"데스크톱 앱" 유형의 OAuth 클라이언트를 만들고 JSON 파일을 내려받습니다.',
        '그 파일을 지정해 프로그램을 한 번 시작합니다.',
      ],
      [
        'In the Google Cloud console, make a project and switch on the Drive API.',
        'Make an OAuth client of the kind "Desktop app" and download its JSON file.',
        'Start the program once with that file.',
      ],
    ],
    command: [`${START_WITH} --google-client=<파일>`, `${START_WITH} --google-client=<file>`],
    more: [
      '자세한 안내는 프로그램 폴더의 docs/backup-and-sync.md에 있습니다.',
      'More is in docs/backup-and-sync.md in the folder of the program.',
    ],
    unsupported: [
      '이 기기에서는 Google Drive를 연결할 수 없습니다.',
      'Google Drive cannot be connected on this device.',
    ],
    unknown: [
      '계정 서비스가 답하지 않아 Google Drive 설정을 확인하지 못했습니다.',
      'The account service did not answer, so the Google Drive settings could not be read.',
    ],
    retry: ['다시 시도', 'Try again'],
  },
});
