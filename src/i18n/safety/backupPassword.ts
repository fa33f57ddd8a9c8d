import { textTable } from '../textTable';

/** Whether the user still knows the password that opens the backups. */
export const backupPasswordTexts = textTable({
  wrong: ['비밀번호가 맞지 않습니다.', 'That password is not right.'],
  noWrap: [
    '이 백업 위치에는 비밀번호로 열 수 있는 키 파일이 없습니다.',
    'There is no key file at this backup place that a password could open.',
  ],
  unreadable: [
    '키 파일을 읽지 못했습니다. 잠시 후 다시 시도해 주세요.',
    'Could not read the key file. Try again later.',
  ],
  checkDoc: {
    dialogTitle: ['백업 비밀번호 확인', 'Check your backup password'],
    passwordLabel: ['백업 비밀번호', 'Backup password'],
    byPassword: ['비밀번호로 확인', 'Check the password'],
    bySheet: [
      '비밀번호가 기억나지 않으면 인쇄해 둔 복구 용지의 확인 번호 8자리를 입력하세요.',
      "If you don't remember the password, type the 8-character check number from your printed recovery sheet.",
    ],
    sheetLabel: ['확인 번호', 'Check number'],
    sheetSubmit: ['번호로 확인', 'Check the number'],
    checking: ['확인하고 있습니다…', 'Checking…'],
    mismatchNo: ['이 기기의 백업 키와 맞지 않습니다.', 'This does not match the backup key of this device.'],
    later: ['나중에', 'Later'],
    toastTitle: ['백업 비밀번호', 'Backup password'],
    toastBody: [
      '백업을 여는 비밀번호를 아직 기억하시는지 확인해 보세요.',
      'Check that you still know the password that opens your backups.',
    ],
    toastAction: ['확인하기', 'Check now'],
    ok: ['확인했습니다. 백업을 열 수 있습니다.', 'All good. You can open your backups.'],
  },
});
