/*
 * Holds the Korean and English wording of device sync in two tables: a small one for reasons why
 * setting up, applying or restoring can't go on, and a larger one for the panel, its states,
 * advice and confirmations. Both are built once, when the module loads, by passing nested objects
 * of pairs to textTable, Korean first and English second. START_WITH is put into its sentence at
 * that same moment, while names in plain braces, such as {place}, stay in the text for later
 * filling. The two tables share no entries, so the “unsupported” sentence stands in both and has
 * to be changed in both.
 */
import { START_WITH } from '../startCommand';
import { textTable } from '../textTable';

/** Why a step of setting up, applying or restoring can't be taken. */
export const syncSetupTexts = textTable({
  unsupported: ['이 기기에서는 기기 맞추기를 쓸 수 없습니다.', 'Device sync isn’t available on this device.'],
  noConnection: ['백업 장소 연결 정보를 먼저 확인하세요.', 'Check the connection to the backup place first.'],
  checkConnection: ['{place} 연결 설정을 확인하세요.', 'Check the {place} connection settings.'],
  noService: [
    '계정 서비스에 연결하지 못했습니다. 연결을 확인하고 다시 시도하세요.',
    'Could not reach the account service. Check the connection and try again.',
  ],
  noLease: ['편집권이 있는 기기에서 켜 주세요.', 'Turn this on from the device that holds the edit lease.'],
  spaceExists: [
    '이미 동기화 공간이 있습니다. 같은 키로 참여하세요.',
    'A sync space already exists. Join with the same key.',
  ],
  noSpace: ['서버에 동기화 공간이 아직 없습니다.', 'No sync space exists on the server yet.'],
  noSpaceFile: ['공간 파일이 없습니다.', 'The space file is missing.'],
  wrongKey: [
    '복구 키가 이 공간과 맞지 않습니다. 키를 다시 확인하세요.',
    'The recovery key does not match this space. Check the key again.',
  ],
  applyFirst: [
    '적용 대기 중인 자료가 있습니다. 먼저 적용하세요.',
    'There is data waiting to be applied. Apply it first.',
  ],
  noCopy: ['보관본을 찾을 수 없습니다.', 'The saved copy could not be found.'],
});

/**
 * Placeholders go by name, not by position: in applyBody the Korean starts with {device} and the
 * English with {generation}, so a name must be spelled alike in both halves. With generation 7,
 * “Version {generation}” is meant to read “Version 7”. Keys under phase and advice are looked-up
 * values, such as 'needs-key' or SYNC_WRONG_KEY, so renaming one here alone cuts it off from its
 * text. 'needs-webdav' speaks of a backup place because Google Drive can be that place too, as
 * needsDriveHint shows. Several sentences quote other labels, such as “Conflict copies” or
 * “Advanced”; reword them together with those labels.
 */
export const syncTexts = textTable({
  panelTitle: ['기기 맞추기', 'Device sync'],
  panelHint: [
    '같은 복구 키를 쓰는 기기끼리 설교·아이디어·연구를 백업 장소를 통해 맞춥니다. 맞추지 못해도 이 기기에서 읽고 고치고 백업하는 일은 그대로 됩니다.',
    'Devices that use the same recovery key exchange sermons, ideas and studies through your storage place. If a sync fails, reading, editing and backups on this device keep working.',
  ],
  unsupported: ['이 기기에서는 기기 맞추기를 쓸 수 없습니다.', 'Device sync isn’t available on this device.'],
  needsWebdavHint: [
    '‘고급 설정’의 ‘NAS(WebDAV) 연결 정보’에서 ‘로그인 상태 유지’를 켜고 연결하면 기기 맞추기를 이어 갑니다.',
    'Open “NAS (WebDAV) connection” in “Advanced”, turn on “Remember login” and connect, to go on syncing.',
  ],
  needsDriveHint: [
    'Google Drive를 다시 연결하면 기기 맞추기를 이어 갑니다.',
    'Connect Google Drive again to go on syncing.',
  ],
  certSkipBlocked: [
    '인증서 확인을 끈 WebDAV 연결은 동기화에 쓸 수 없습니다. 인증서 확인을 켠 연결로 바꿔 주세요.',
    'A WebDAV connection with certificate verification turned off cannot be used for sync. Switch to a connection with certificate verification on.',
  ],
  signedOut: ['로그인하면 기기 맞추기를 이어 갑니다.', 'Sign in to go on syncing.'],
  signIn: ['로그인', 'Sign in'],
  mobileBar: {
    syncing: ['PC와 맞추는 중…', 'Syncing with your PC…'],
    offline: ['오프라인 · 고친 내용은 연결되면 올림', 'Offline · edits will upload when connected'],
    updateRequired: ['앱을 업데이트하세요 · 지금은 보기 전용', 'Update the app · view-only for now'],
  },
  phase: {
    off: ['꺼짐', 'Off'],
    unsupported: ['이 기기에서는 쓸 수 없습니다', 'Not available on this device'],
    'needs-key': ['복구 키가 필요합니다', 'A recovery key is needed'],
    'needs-webdav': ['백업 장소를 연결해야 합니다', 'Connect a backup place'],
    'signed-out': ['로그인을 기다립니다', 'Waiting for you to sign in'],
    idle: ['동기화됨', 'Synced'],
    pending: ['변경 대기 중', 'Waiting to upload'],
    uploading: ['올리는 중…', 'Uploading…'],
    downloading: ['받는 중…', 'Downloading…'],
    'apply-ready': ['새 판을 받았습니다. 적용을 기다립니다', 'A new version was received. Waiting for you to apply it'],
    'read-only': ['편집권이 없어 올리지 않습니다', 'No edit right, so nothing is uploaded'],
    offline: ['오프라인', 'Offline'],
    retrying: ['다시 받기를 기다립니다', 'Waiting to receive again'],
    error: ['동기화 오류', 'Sync error'],
  },
  generation: ['판 {generation}', 'Version {generation}'],
  lastUpload: ['마지막 올림: {time}', 'Last upload: {time}'],
  lastDownload: ['마지막 받음: {time}', 'Last download: {time}'],
  noTime: ['없음', 'None'],
  enable: ['기기 맞추기 켜기', 'Turn on device sync'],
  disable: ['끄기', 'Turn off'],
  syncNow: ['지금 동기화', 'Sync now'],
  noDeviceKey: [
    '먼저 ‘고급 설정’의 ‘복구 키’에서 이 기기의 키를 만들거나 저장하세요.',
    'First make or save this device’s key in “Advanced”, under “Recovery key”.',
  ],
  needsSignIn: [
    '기기 맞추기를 켜려면 먼저 계정에 로그인하세요.',
    'Sign in to your account first to turn on device sync.',
  ],
  notShared: [
    `둘째 컴퓨터와 맞추려면 두 컴퓨터가 같은 계정 서비스를 써야 합니다. NAS처럼 늘 켜 둔 컴퓨터에 계정 서비스를 켜고, 두 컴퓨터를 "${START_WITH} --service=주소"로 시작하세요. 서비스를 켜는 법은 프로그램 폴더의 docs/backup-and-sync.md에 있습니다.`,
    `To sync with a second computer, both must use one account service. Start the account service on a NAS or any computer that stays on, as docs/backup-and-sync.md in the program’s folder tells, and start both computers with “${START_WITH} --service=<address>”.`,
  ],
  joinTitle: ['다시 참여하거나 새 공간 만들기', 'Join again or make a new space'],
  joinHint: [
    '다른 기기의 복구 용지에 적힌 복구 키를 입력하세요. 이 기기에만 있는 자료는 받은 자료에 더해집니다.',
    'Enter the recovery key from another device’s recovery sheet. What only this device has is added to the received data.',
  ],
  keyInputLabel: ['복구 키 (비우면 이 기기의 키)', 'Recovery key (empty: this device’s key)'],
  keyInputHint: ['공백과 하이픈은 자동으로 무시합니다.', 'Spaces and hyphens are ignored automatically.'],
  keyJoin: ['다시 참여', 'Join again'],
  newSpace: ['새 동기화 공간', 'New sync space'],
  newSpaceNote: [
    '기존 공간과 분리된 새 공간을 이 기기의 복구 키로 만듭니다. 다른 기기는 다시 참여해야 합니다. 옛 공간의 파일은 지워지지 않습니다. NAS에서는 직접 지울 수 있습니다.',
    'This creates a new space, separate from the existing one, with this device’s recovery key. Other devices must join again. Files in the old space are not deleted; on a NAS you can remove them yourself.',
  ],
  newSpaceConfirm: [
    '새 동기화 공간을 만들까요? 다른 기기는 다시 참여할 때까지 이 기기와 맞춰지지 않습니다. 복구 키는 그대로 씁니다.',
    'Create a new sync space? Other devices stop syncing with this one until they join again. The recovery key stays the same.',
  ],
  advice: {
    'needs-key': [
      '이 계정이 다른 동기화 공간을 쓰거나 이 기기에 키가 없습니다. 아래에서 다시 참여하세요.',
      'The account uses another sync space, or this device has no key. Join again below.',
    ],
    SYNC_WRONG_KEY: [
      '이 기기에서 복구 키를 바꿨다면 아래에서 새 동기화 공간을 만드세요. 다른 기기에서 바꿨다면 이 기기에서 다시 로그인하거나 그 기기의 새 복구 용지에 적힌 키를 아래에 입력한 뒤 다시 참여하세요.',
      'If you replaced the recovery key on this device, make a new sync space below. If you replaced it on another one, sign in again here or enter the key on that device’s new recovery sheet below, then join again.',
    ],
    noSpace: [
      '지금 연결한 폴더에는 이 계정의 동기화 공간이 없습니다. 공간이 있는 폴더를 다시 고르거나, 이 폴더를 쓰려면 아래에서 새 동기화 공간을 만드세요. 다른 기기가 폴더를 옮겼다면 그 기기에서, 이어서 이 기기에서 다시 로그인한 뒤 다시 참여하세요.',
      'The folder that is connected now doesn’t hold this account’s sync space. Choose the folder that has it, or make a new sync space below to use this one. If another device has moved it, sign in again there, then here, and join again.',
    ],
    editedElsewhere: [
      '편집권이 다른 기기에 있습니다. 다시 눌러 편집권을 가져오거나, 그 기기에서 프로그램을 종료한 뒤 다시 누르세요.',
      'Another device is the one that edits. Press again and take editing here, or exit the program there first.',
    ],
    SYNC_SERVER_BEHIND: [
      '서버의 기록이 사라졌다면 아래에서 새 동기화 공간을 만드세요. 이 기기의 자료는 그대로 남습니다.',
      'If the server has lost its record, make a new sync space below. This device’s data stays as it is.',
    ],
    SYNC_FOLDER_CHANGED: [
      '새 폴더를 쓰려면 아래에서 다시 참여하거나, 그 폴더가 비어 있으면 새 동기화 공간을 만드세요.',
      'To use the new folder, join again below; if that folder is empty, make a new sync space.',
    ],
  },
  preservedTitle: ['보관본 (최근 3개)', 'Kept copies (latest 3)'],
  conflictsTitle: ['충돌 사본', 'Conflict copies'],
  noPreserved: ['보관본이 없습니다.', 'There are no kept copies.'],
  noConflicts: ['충돌 사본이 없습니다.', 'There are no conflict copies.'],
  preservedItem: ['{time} · 판 {generation}', '{time} · version {generation}'],
  conflictItem: ['{time} · 기준 판 {generation} · {device}', '{time} · base version {generation} · {device}'],
  restoreCopy: ['되돌리기', 'Restore'],
  restoreCopyConfirm: [
    '이 사본에만 있는 설교·아이디어·연구가 이 기기와 다른 기기의 자료에 더해집니다. 그 뒤에 쓴 것은 모두 남고, 서로 다른 글은 제목에 ‘(이전 내용)’을 붙여 나란히 둡니다. 화면을 새로 고칩니다. 계속할까요?',
    'Sermons, ideas and studies that only this copy has are added on this device and on your others. All that was written since stays, and where a text differs, the earlier one stands beside it as “(earlier text)”. The screen will reload. Continue?',
  ],
  deleteConflict: ['삭제', 'Delete'],
  deleteConflictConfirm: [
    '이 충돌 사본을 삭제합니다. 되돌릴 수 없습니다. 계속할까요?',
    'This conflict copy will be deleted and cannot be recovered. Continue?',
  ],
  conflictDeleted: ['충돌 사본을 삭제했습니다.', 'The conflict copy was deleted.'],
  applyTitle: ['다른 기기의 최신본을 받았습니다', 'A newer version from another device was received'],
  applyBody: [
    '{device}에서 저장한 판 {generation}. 적용하면 화면을 새로 고칩니다.',
    'Version {generation} saved on {device}. The screen will reload when you apply it.',
  ],
  applyConflict: [
    '두 기기에서 함께 고친 글은 둘 다 남습니다. 하나는 제목에 ‘(다른 기기)’가 붙습니다. 이 기기의 지금 자료는 ‘보관·불러오기’의 ‘기기 맞추기’에 ‘충돌 사본’으로도 보관됩니다.',
    'Texts that were changed on both devices are kept twice, one of them with “(other device)” in its title. This device’s present data is also kept as a “conflict copy” in “Backup & restore”, under “Device sync”.',
  ],
  applyNow: ['지금 적용', 'Apply now'],
  applyLater: ['나중에', 'Later'],
  travels: [
    '함께 맞추는 것: 설교와 분석, 아이디어, 연구, 예화 검색, 빅아이디어·단락 연구.',
    'What travels: sermons and analyses, ideas, studies, illustration searches, big idea and pericope studies.',
  ],
  stays: [
    '이 기기에만 남는 것: 시리즈, 할 일, 일정, 슬라이드, 연구 밖의 그림, PDF 책, 등록된 자료, 설정. 성경 본문 수정은 아래 ‘고급 설정’의 ‘지금 보내기(수동)’와 ‘지금 받기(수동)’로 주고받습니다.',
    'What stays on this device: series, to-dos, calendar events, slides, pictures outside a study, PDF books, imported resources and settings. Bible text edits travel with “Send now (manual)” and “Receive now (manual)” under “Advanced” below.',
  ],
});
