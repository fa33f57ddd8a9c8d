import { textTable } from '../textTable';

/** A backup that can't be mended; `korean` and `english` say what is wrong with it. */
const unusable = (korean: string, english: string) =>
  [
    `이 백업은 쓸 수 없습니다. 다른 백업을 고르세요. (${korean})`,
    `This backup can’t be used. Choose another one. (${english})`,
  ] as const;

/** Why a backup can't be made or read, by the code of the error. */
export const backupFileErrorTexts = textTable({
  ZIP_DAMAGED: [
    '이 파일은 손상되었거나 백업이 아닙니다. 다른 백업을 고르세요.',
    'This file is damaged, or isn’t a backup. Choose another backup.',
  ],
  ZIP_TOO_LARGE: [
    '이 백업은 열 수 있는 크기(256 MB)를 넘습니다. 다른 백업을 고르세요.',
    'This backup is larger than the 256 MB that can be opened. Choose another one.',
  ],
  ZIP_TOO_MANY: unusable(
    '백업 ZIP에 복원 한도(10,000개)를 초과하는 항목이 있습니다.',
    'The backup ZIP has more items than the restore limit (10,000).',
  ),
  ZIP_PATH: unusable(
    '백업 ZIP에 잘못되거나 중복된 항목 경로가 있습니다.',
    'The backup ZIP has an invalid or duplicate item path.',
  ),
  ZIP_OVERRUN: unusable(
    '백업 ZIP의 실제 압축 해제 용량이 기록된 크기를 초과했습니다.',
    'The actual unpacked size of the backup ZIP exceeds its recorded size.',
  ),
  ZIP_INTEGRITY: unusable(
    '백업 ZIP 내용의 무결성을 확인할 수 없습니다.',
    'The integrity of the backup ZIP contents could not be verified.',
  ),
  BACKUP_BUSY: [
    '다른 백업 또는 복원 작업이 진행 중입니다. 완료 후 다시 시도해 주세요.',
    'Another backup or restore is in progress. Try again when it finishes.',
  ],
  BACKUP_UNREADABLE: [
    '{label} 데이터를 읽지 못해 백업을 중단했습니다. 기존 백업을 보존하고 다시 시도해 주세요.',
    'Backup stopped because {label} data could not be read. The existing backup was kept. Try again.',
  ],
  BIBLE_EDITS_UNREADABLE: [
    '성경 띄어쓰기 보정·글자 수정 데이터를 읽지 못해 백업을 중단했습니다. 기존 백업을 보존하고 다시 시도해 주세요.',
    'Backup stopped because the Bible spacing and text correction data could not be read. The existing backup was kept. Try again.',
  ],
  BACKUP_TOO_MANY: [
    '백업에 넣을 파일이 한도(10,000개)를 넘습니다. 휴지통을 비운 뒤 다시 시도하세요.',
    'There are more files to back up than the limit allows (10,000). Empty the trash and try again.',
  ],
  BACKUP_TOO_LARGE: [
    '자료가 백업 한도(256 MB)를 넘습니다. 휴지통을 비운 뒤 다시 시도하세요.',
    'Your data exceeds the limit of a backup (256 MB). Empty the trash and try again.',
  ],
  BACKUP_NO_CRYPTO: [
    '이 환경에서는 암호화 백업을 사용할 수 없습니다.',
    'Encrypted backup is not available in this environment.',
  ],
  BACKUP_KEY_FORM: [
    '복구 키는 64자리(0-9, a-f)입니다. 다시 확인하세요.',
    'A recovery key has 64 characters (0-9, a-f). Check it again.',
  ],
  BACKUP_FORMAT: [
    '이 파일은 손상되었거나 암호화 백업이 아닙니다. 다른 백업을 고르세요.',
    'This file is damaged, or isn’t an encrypted backup. Choose another backup.',
  ],
  BACKUP_WRONG_KEY: [
    '복구 키가 일치하지 않거나 암호화 백업이 손상되었습니다.',
    'The recovery key does not match, or the encrypted backup is damaged.',
  ],
  NO_FILE: ['백업 파일이 없습니다.', 'There is no backup file.'],
  BACKUP_UNSUPPORTED: [
    '이 프로그램의 백업 파일이 아닙니다. 다른 파일을 고르세요.',
    'This isn’t a backup of this program. Choose another file.',
  ],
  BACKUP_VERSION: [
    '더 새로운 버전에서 만든 백업입니다. 프로그램을 새 버전으로 바꾼 뒤 다시 시도하세요.',
    'A newer version made this backup. Update the program, then try again.',
  ],
  BACKUP_STRUCTURE: unusable(
    '백업 파일의 데이터 구조가 올바르지 않습니다.',
    'The data structure of the backup file is invalid.',
  ),
  PICTURE_MISSING: unusable(
    '백업에서 참조된 사전 이미지 파일을 찾지 못했습니다.',
    'A dictionary image file referenced by the backup could not be found.',
  ),
  SPACING_DAMAGED: unusable(
    '백업의 성경 띄어쓰기 보정 데이터가 손상되어 복원할 수 없습니다.',
    'The Bible spacing correction data in the backup is damaged and cannot be restored.',
  ),
  LETTERS_DAMAGED: unusable(
    '백업의 성경 글자 수정 데이터가 손상되어 복원할 수 없습니다.',
    'The Bible text correction data in the backup is damaged and cannot be restored.',
  ),
  MARKERS_DAMAGED: unusable(
    '백업의 성경 본문 고침 되돌리기 표지가 손상되어 복원할 수 없습니다.',
    'The Bible passage edit undo marker in the backup is damaged and cannot be restored.',
  ),
  UNKNOWN_STORE: unusable('알 수 없는 백업 저장소입니다: {key}', 'Unknown backup store: {key}'),
  STORE_FORMAT: unusable('{key} 백업 데이터 형식이 올바르지 않습니다.', 'The {key} backup data format is invalid.'),
  UNKNOWN_DATABASE: unusable('알 수 없는 백업 데이터베이스입니다: {key}', 'Unknown backup database: {key}'),
  DATABASE_FORMAT: unusable(
    '{key} 백업 데이터베이스 형식이 올바르지 않습니다.',
    'The {key} backup database format is invalid.',
  ),
  SETTING_NOT_ALLOWED: unusable(
    '백업에 허용되지 않는 설정 항목이 포함되어 있습니다.',
    'The backup contains a settings item that is not allowed.',
  ),
  SETTING_FORMAT: unusable('{key} 설정 데이터 형식이 올바르지 않습니다.', 'The {key} settings data format is invalid.'),
  OLDER_DAMAGED: unusable(
    '구형 백업 DB가 손상되었거나 허용되지 않는 트리거나 뷰가 있습니다.',
    'The older backup database is damaged, or holds triggers or views.',
  ),
  OLDER_TABLE: unusable(
    '구형 백업 DB에 필수 테이블({table})이 없습니다.',
    'The older backup database is missing the required table ({table}).',
  ),
  OLDER_ID: unusable('구형 백업 기록에 올바른 ID가 없습니다.', 'The old backup record has no valid ID.'),
  OLDER_CATEGORY: unusable(
    '구형 백업에 이름이 없는 분류가 있습니다.',
    'The old backup contains a category without a name.',
  ),
  MODULES_TOO_LARGE: [
    '가져온 자료가 너무 커서(약 {total}) 백업 한도({max})를 넘습니다. ‘가져온 자료 포함’을 끄고 백업해 주세요.',
    'The imported modules are too large (about {total}) and exceed the backup limit ({max}). Turn off “Include imported materials” and back up again.',
  ],
  MODULES_UNREADABLE: unusable(
    '백업의 가져온 자료 목록을 읽을 수 없습니다.',
    'Cannot read the imported module list in the backup.',
  ),
  MODULES_FORMAT: unusable(
    '백업의 가져온 자료 목록 형식이 올바르지 않습니다.',
    'The imported module list in the backup has an invalid format.',
  ),
  MODULES_VERSION: [
    '이 백업의 가져온 자료는 더 새로운 버전에서 저장한 것입니다. 프로그램을 새 버전으로 바꾼 뒤 다시 시도하세요.',
    'A newer version saved the imported materials of this backup. Update the program, then try again.',
  ],
  MODULE_ENTRY: unusable(
    '백업의 가져온 자료 항목이 올바르지 않습니다.',
    'An imported module entry in the backup is invalid.',
  ),
  MODULE_CODE: unusable(
    '백업의 가져온 자료 코드가 올바르지 않습니다.',
    'An imported module code in the backup is invalid.',
  ),
  MODULE_NOT_IMPORTED: unusable(
    '백업의 가져온 자료가 사용자 가져오기 자료가 아닙니다.',
    'An imported module in the backup is not a user import.',
  ),
  MODULE_CATEGORY: unusable(
    '백업의 가져온 자료 종류가 올바르지 않습니다.',
    'An imported module type in the backup is invalid.',
  ),
  MODULE_PATH: unusable(
    '백업의 가져온 자료 파일 경로가 올바르지 않습니다.',
    'An imported module file path in the backup is invalid.',
  ),
  MODULE_SIZE: unusable(
    '백업의 가져온 자료 크기가 올바르지 않습니다.',
    'An imported module size in the backup is invalid.',
  ),
  MODULE_MISSING: unusable(
    '백업에서 참조된 가져온 자료 파일을 찾지 못했습니다.',
    'An imported material file referenced by the backup could not be found.',
  ),
  MODULE_SIZE_DIFFERS: unusable(
    '백업의 가져온 자료({code}) 크기가 목록과 다릅니다.',
    'The size of imported module {code} in the backup does not match the list.',
  ),
  MODULE_NOT_DATABASE: unusable(
    '백업의 가져온 자료({code}) 파일이 올바른 DB가 아닙니다.',
    'The imported module {code} in the backup is not a valid database.',
  ),
  MODULE_NOT_SAVED: ['가져온 자료({code})를 저장하지 못했습니다.', 'Could not save imported module {code}.'],
  DISK_FULL: [
    '이 기기의 디스크에 공간이 모자랍니다. {needed}MB가 필요한데 {free}MB가 남았습니다. 공간을 비우고 다시 시도하세요.',
    'This device’s disk is too full: {needed} MB are needed, and {free} MB are free. Make room and try again.',
  ],
  BROWSER_DISK_FULL: [
    '브라우저가 자료를 두는 디스크에 공간이 모자랍니다. 그 디스크에 {needed}MB를 비우고 다시 시도하세요.',
    'The disk where the browser keeps your data is too full. Make {needed} MB of room on it and try again.',
  ],
  WRITE_STOPPED: [
    '브라우저가 저장을 끝내지 못했습니다. 브라우저가 자료를 두는 디스크에 공간이 있는지 확인하고 다시 시도하세요.',
    'The browser could not finish saving. Check that the disk where it keeps your data has room, and try again.',
  ],
  RESTORE_NOT_UNDONE: [
    '복원에 실패했고 일부 자료는 아직 되돌리지 못했습니다. 화면을 새로 열면 마저 되돌립니다. 원인: {message}',
    'The restore failed, and some data is not put back yet. That goes on when the app is opened anew. Cause: {message}',
  ],
});

/** Why a file didn't get to the NAS or Drive, or back. */
export const placeErrorTexts = textTable({
  badName: ['지원하지 않는 백업 파일 이름입니다.', 'Unsupported backup file name.'],
  notSealed: [
    '암호화 백업 형식이 아니라 업로드하지 않았습니다.',
    'Not uploaded because it is not in the encrypted backup format.',
  ],
  onlyAutomatic: ['자동 백업 파일만 삭제할 수 있습니다.', 'Only automatic backup files can be deleted.'],
  notABackup: ['암호화 백업 파일 형식이 올바르지 않습니다.', 'The encrypted backup file format is invalid.'],
  notFound: ['선택한 백업을 찾을 수 없습니다.', 'The selected backup could not be found.'],
  webDav: {
    /** Follows each of the others. */
    advice: {
      login: [
        '사용자 이름과 비밀번호, 폴더의 권한을 확인하세요.',
        'Check the user name, the password and the permissions of the folder.',
      ],
      folder: ['NAS의 폴더를 다시 고르세요.', 'Choose the folder on the NAS again.'],
      full: ['NAS의 공간을 비우고 다시 시도하세요.', 'Make room on the NAS and try again.'],
      later: ['잠시 뒤 다시 시도하세요.', 'Try again in a while.'],
    },
    backup: {
      get: ['WebDAV 백업을 다운로드하지 못했습니다. ({status})', 'Could not download the WebDAV backup. ({status})'],
      put: [
        'WebDAV가 백업 저장을 확인하지 않았습니다. ({status})',
        'WebDAV did not confirm that the backup was saved. ({status})',
      ],
    },
    keyFile: {
      get: [
        'WebDAV 백업 비밀번호 파일을 읽지 못했습니다. ({status})',
        'Could not read the WebDAV backup password file. ({status})',
      ],
      put: [
        'WebDAV가 백업 비밀번호 파일 저장을 확인하지 않았습니다. ({status})',
        'WebDAV did not confirm that the backup password file was saved. ({status})',
      ],
    },
    picture: {
      get: ['클라우드 그림 내려받기에 실패했습니다. ({status})', 'Cloud image download failed. ({status})'],
      put: ['WebDAV 그림 저장 실패 ({status})', 'WebDAV image save failed ({status})'],
    },
    folder: [
      'WebDAV 그림 폴더를 만들지 못했습니다. ({status})',
      'Could not create the WebDAV image folder. ({status})',
    ],
    removeBackup: [
      'WebDAV 자동 백업을 삭제하지 못했습니다. ({status})',
      'Could not delete the WebDAV automatic backup. ({status})',
    ],
    removeKeyFile: [
      'WebDAV 백업 비밀번호 파일을 삭제하지 못했습니다. ({status})',
      'Could not delete the WebDAV backup password file. ({status})',
    ],
  },
});

const KEY_FORM = [
  '복구 키는 64자리(0-9, a-f)입니다. 다시 확인하세요.',
  'A recovery key has 64 characters (0-9, a-f). Check it again.',
] as const;
const NO_KEY_STORE = [
  '이 기기에는 복구 키를 안전하게 둘 곳이 없습니다. 키를 파일로 저장해 두세요.',
  'This device has no safe place for the recovery key. Save the key as a file.',
] as const;
const KEY_NOT_SAVED = [
  '복구 키를 이 기기에 저장하지 못했습니다. 시스템 키 저장소의 잠금을 풀고 다시 시도하세요.',
  'The recovery key could not be kept on this device. Unlock the system’s key store and try again.',
] as const;
const KEY_NOT_READ = [
  '이 기기의 복구 키를 읽지 못했습니다. 시스템 키 저장소의 잠금을 풀고 다시 시도하세요.',
  'The recovery key on this device could not be read. Unlock the system’s key store and try again.',
] as const;
const KEY_DAMAGED = [
  '이 기기에 저장된 복구 키가 손상되었습니다. 키를 다시 입력해 주세요.',
  'The recovery key on this device is damaged. Enter it again.',
] as const;
const KEY_NOT_CLEARED = [
  '이 기기의 복구 키를 지우지 못했습니다. 시스템 키 저장소의 잠금을 풀고 다시 시도하세요.',
  'The recovery key on this device could not be cleared. Unlock the system’s key store and try again.',
] as const;

/** Failures of the three kinds of key store. To the user there is one key. */
export const keyStoreErrorTexts = textTable({
  secureStore: [
    '시스템의 키 저장소를 쓰지 못했습니다. 잠금을 풀고 다시 시도하세요.',
    'The system’s key store could not be used. Unlock it and try again.',
  ],
  autoForm: KEY_FORM,
  autoUnavailable: NO_KEY_STORE,
  autoSave: KEY_NOT_SAVED,
  autoClear: KEY_NOT_CLEARED,
  syncForm: KEY_FORM,
  syncUnavailable: NO_KEY_STORE,
  syncSave: KEY_NOT_SAVED,
  syncRead: KEY_NOT_READ,
  syncStored: KEY_DAMAGED,
  syncClear: KEY_NOT_CLEARED,
  resetForm: KEY_FORM,
  resetUnavailable: NO_KEY_STORE,
  resetSave: KEY_NOT_SAVED,
  resetRead: KEY_NOT_READ,
  resetStored: KEY_DAMAGED,
  resetClear: KEY_NOT_CLEARED,
});
