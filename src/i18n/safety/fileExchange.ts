import { textTable } from '../textTable';

/** Sermon changes and Bible text edits that go to other devices as files, by hand. */
export const fileExchangeTexts = textTable({
  folder: {
    badName: ['이 폴더에 둘 수 없는 파일 이름입니다.', 'This file name has no place in the folder.'],
    readFailed: [
      '{place} 파일을 읽지 못했습니다({status}). 잠시 뒤 다시 시도하세요.',
      'Could not read the file from {place} ({status}). Try again in a while.',
    ],
    listFailed: [
      '{place} 목록을 읽지 못했습니다({status}). 잠시 뒤 다시 시도하세요.',
      'Could not read the {place} list ({status}). Try again in a while.',
    ],
    tooMany: [
      '{place} 폴더에 변경 파일이 {limit}개를 넘습니다.',
      'The {place} folder has more than {limit} change files.',
    ],
    reconnect: ['{place} 연결이 만료되었습니다. 다시 연결하세요.', 'The {place} connection expired. Reconnect.'],
    permission: [
      '{place} 접근 권한을 확인하고 계정을 다시 연결하세요.',
      'Check {place} access permissions, then reconnect your account.',
    ],
    unexpected: [
      '{place}의 답을 읽지 못했습니다. 잠시 뒤 다시 시도하세요.',
      'The answer of {place} could not be read. Try again in a while.',
    ],
  },
  sermons: {
    sent: [
      '전송 완료 {acknowledged}건 · 새 변경 {superseded}건 · 재시도 대기 {deferred}건 · 전송 거부 또는 용량 초과 {blocked}건',
      'Uploaded {acknowledged} · newer changes {superseded} · retry pending {deferred} · blocked or oversized {blocked}',
    ],
    received: [
      '변경 적용 {applied}건 · 최신 상태 {unchanged}건 · 충돌 보존 {conflicts}건',
      'Applied {applied} · up to date {unchanged} · conflicts preserved {conflicts}',
    ],
    unopened: [
      ' · 열지 못한 파일 {unopened}개(복구 키를 바꿨다면 계정에 다시 로그인한 뒤 받으세요)',
      ' · files that did not open {unopened} (if the recovery key was changed, sign in to your account again and receive)',
    ],
    byDeviceSync: ['설교는 기기 맞추기가 주고받습니다.', 'Sermons travel by device sync.'],
    badRevision: [
      '설교 변경 파일의 형식 또는 파일 이름이 일치하지 않습니다.',
      'The sermon change file format or file name does not match.',
    ],
    twoContents: [
      '같은 이름의 설교 변경 파일에 서로 다른 내용이 있습니다.',
      'Sermon change files with the same name have different contents.',
    ],
    tooMuch: ['설교 변경의 총 다운로드 한도를 초과했습니다.', 'The total sermon change download limit was exceeded.'],
  },
  edits: {
    title: ['성경 본문 고침 받기', 'Receive Bible text edits'],
    question: [
      '다른 기기의 성경 본문 고침을 받아 합칩니다. 같은 절을 양쪽에서 고쳤다면 더 나중에 고친 것이 남습니다. 계속할까요?',
      'Merge Bible text edits from your other devices? If the same verse was edited on both, the later edit is kept.',
    ],
    merge: ['합치기', 'Merge'],
    skipped: ['성경 본문 고침: 받기를 건너뛰었습니다.', 'Bible text edits: receive skipped.'],
    unchanged: ['성경 본문 고침: 변경 없음', 'Bible text edits: no changes'],
    sent: [
      '성경 본문 고침: 보냄 ({verses}절·설정 {settings}개)',
      'Bible text edits: uploaded ({verses verse|verses}, {settings setting|settings})',
    ],
    waiting: [
      ' · 날짜가 앞서 아직 보내지 않은 고침 {waiting}개(시계가 앞서 있을 때 고친 것이며, 그 날짜가 되면 보냅니다)',
      ' · edits not sent yet {waiting} (made while the clock ran ahead; they are sent once their date comes)',
    ],
    received: [
      '성경 본문 고침: 적용 {applied}절 · 되돌림 {removed}절 · 설정 {settings}개 · 읽지 못한 기기 {unreadableDevices}',
      'Bible text edits: applied {applied} · reverted {removed} · settings {settings} · unreadable devices {unreadableDevices}',
    ],
    refused: [' · 받지 않은 기기 {refused}', ' · refused devices {refused}'],
    clockAhead: [
      ' · 시계가 앞서 있어 받지 않은 기기 {futureRejected}(그 기기의 날짜와 시각을 맞춘 뒤 다시 보내세요)',
      ' · devices refused because their clock runs ahead {futureRejected} (set their date and time, then send again)',
    ],
    failed: [
      '성경 본문 고침 동기화 실패: {message} (이 기기의 고침은 그대로 있습니다)',
      'Bible text edit sync failed: {message} (edits on this device are kept)',
    ],
    stateNotSaved: [
      '성경 고침 동기화 상태를 이 기기에 저장하지 못했습니다.',
      'Could not save the Bible edit sync state on this device.',
    ],
    noDeviceId: [
      '이 기기의 식별자를 저장할 수 없어 성경 고침을 보낼 수 없습니다(고침은 이 기기에 그대로 있습니다).',
      'The device ID cannot be saved, so Bible edits cannot be sent. Your edits stay on this device.',
    ],
    tooLarge: [
      '성경 고침 기록이 너무 많아 동기화할 수 없습니다(자동 보정 묶음을 줄이세요).',
      'There are too many Bible edit records to sync. Reduce the auto-correction batches.',
    ],
    lastGeneration: [
      '성경 고침 세대 번호가 한도를 넘었습니다.',
      'The Bible edit generation number exceeded its limit.',
    ],
    retry: [
      '백업 장소가 일시적으로 응답하지 않습니다. 잠시 뒤 다시 시도하세요.',
      'The backup place is not responding for now. Try again shortly.',
    ],
    blocked: [
      '백업 장소가 성경 고침 파일 저장을 거부했습니다.',
      'The backup place refused to save the Bible edit file.',
    ],
    notFound: [
      '성경 고침 파일이 이미 있다고 하지만 목록에서 찾을 수 없습니다.',
      'The Bible edit file is reported as existing but was not found in the list.',
    ],
    unreadable: [
      '같은 이름의 성경 고침 파일이 있으나 읽을 수 없습니다.',
      'A Bible edit file with the same name exists but cannot be read.',
    ],
    otherContent: [
      '같은 이름의 성경 고침 파일에 다른 내용이 있습니다.',
      'The Bible edit file with the same name has different content.',
    ],
    tooManyFiles: [
      '성경 고침 파일이 {limit}개를 넘어 받을 수 없습니다. 백업 장소의 폴더를 정리하세요.',
      'Too many Bible edit files (over {limit}) to receive. Clean up the folder at the backup place.',
    ],
    tooMuch: ['성경 고침 다운로드 한도(64 MB)를 넘었습니다.', 'The Bible edit download limit (64 MB) was exceeded.'],
  },
});
