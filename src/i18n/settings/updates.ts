import { START } from '../startCommand';
import { textTable } from '../textTable';

/** News of a new version. */
export const updateNoticeTexts = textTable({
  title: ['업그레이드 공지', 'Update notice'],
  later: ['나중에', 'Later'],
  howTo: [
    `프로그램을 종료하고, 새 파일을 받아 옛 파일 위에 덮어쓴 뒤 ${START}를 다시 실행하세요. 자료는 데이터 폴더에 그대로 남습니다.`,
    `Quit the program, put the new files over the old ones and run ${START} again. Your work stays in the data folder.`,
  ],
  none: ['설치할 새 버전이 없습니다.', 'No newer version is available.'],
  failed: ['업데이트 공지를 확인할 수 없습니다.', 'Unable to check updates.'],
  preparing: [
    '작업을 저장하고 업데이트 파일을 확인하는 중입니다.',
    'Saving your work and verifying the update package.',
  ],
  notInstalled: [
    '설치 준비 또는 업데이트 검증에 실패했습니다. 업데이트를 다시 확인하세요.',
    'Saving or verifying the update failed. Check for updates again.',
  ],
  install: ['업데이트 설치 허용', 'Allow update installation'],
  openPage: ['다운로드 페이지 열기', 'Open download page'],
  categoryTitle: ['프로그램 업데이트', 'Program updates'],
  categoryGuide: [
    '새 판이 나왔는지 여기서 확인합니다. 내 자료는 그대로 남습니다.',
    'See here whether there is a new version. Your data stays as it is.',
  ],
  originalLicenses: ['원어 자료 배포 라이선스 고지', 'Original-language data license notices'],
  openSourceLicenses: ['오픈 소스 라이선스 고지', 'Open-source license notices'],

  noNotes: [
    '변경 내용이 게시되면 설치를 허용할 수 있습니다.',
    'Installation becomes available when release notes are published.',
  ],
  inBrowser: ['브라우저로 받기', 'Download in browser'],
  openLink: ['다운로드 링크 열기', 'Open download link'],
});
