import { textTable } from '../textTable';

export const dataSettingsTexts = textTable({
  title: ['보관·불러오기', 'Backup & restore'],
  guide: [
    '자료를 파일이나 NAS, Google Drive에 보관하고 다시 불러옵니다.',
    'Keep your data in a file, on your NAS or in Google Drive, and bring it back.',
  ],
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
    command: ['npm start -- --google-client=<파일>', 'npm start -- --google-client=<file>'],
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
