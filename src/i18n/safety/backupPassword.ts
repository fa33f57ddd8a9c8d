import { textTable } from '../textTable';

/** Whether the user still knows the password that opens the backups. */
export const backupPasswordTexts = textTable({
  wrong: ['비밀번호가 맞지 않습니다.', 'That password is not right.'],
  noWrap: [
    '이 백업 위치에는 비밀번호 파일(.hvkw)이 없습니다.',
    'There is no password file (.hvkw) at this backup place.',
  ],
  typeKey: ['복구 용지의 복구 키를 입력하세요.', 'Type the recovery key from your recovery sheet instead.'],
  unreadable: [
    '비밀번호 파일을 읽지 못했습니다. 잠시 후 다시 시도해 주세요.',
    'Could not read the password file. Try again later.',
  ],
  bothLost: [
    '복구 용지와 모든 기기의 키를 함께 잃으면 누구도 백업을 열 수 없습니다.',
    'If the recovery sheet and the key on every device are lost, nobody can open the backups.',
  ],
  sheetDoc: {
    title: ['Halvenmoor 복구 용지', 'Halvenmoor recovery sheet'],
    account: ['계정: {account}', 'Account: {account}'],
    made: ['만든 날: {date}', 'Made on {date}'],
    check: ['확인 번호: {no}', 'Check number: {no}'],
    place: ['백업 장소: {place}', 'Backups are kept on: {place}'],
    keyLabel: ['복구 키', 'Recovery key'],
    boxAccount: ['NAS 또는 Google 계정', 'NAS or Google account'],
    boxWhere: ['이 용지를 두는 곳', 'Where this sheet is kept'],
    how: [
      '새 기기에서 복구 키를 물으면 위의 64자를 왼쪽에서 오른쪽으로, 위에서 아래로 입력하세요.',
      'When a new device asks for the recovery key, type the 64 characters above, left to right and top to bottom.',
    ],
    warn: [
      '이 키가 있으면 누구나 백업을 열 수 있습니다. 안전한 곳에 두세요.',
      'Anyone with this key can open your backups. Keep it in a safe place.',
    ],
  },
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
    mismatchNo: ['이 기기의 복구 키와 맞지 않습니다.', 'This does not match the recovery key of this device.'],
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
