import { textTable } from '../textTable';

/** Correcting the spacing of a whole Korean Bible, and looking after everything the user corrected in it. */
export const bibleSpacingTexts = textTable({
  tools: {
    title: ['성경 본문 손질', 'Bible text tools'],
    body: [
      '본문을 고치지 않고 화면에 보이는 모양만 다듬습니다.',
      'Tidy how the text looks without changing the original.',
    ],
    spacing: ['성경 띄어쓰기 보정', 'Bible spacing correction'],
    dictionary: ['성경 교정 사전', 'Bible correction dictionary'],
  },
  about: [
    '원본 성경 본문은 그대로 두고, 공백(띄어쓰기)만 덮어 보여 줍니다. 끄거나 지우면 바로 원래대로 돌아갑니다. 자동 보정은 규칙 기반이며 AI를 쓰지 않습니다.',
    'The original text stays untouched; only spacing is overlaid. Turning it off or deleting restores the original at once. Auto-correction is rule-based and uses no AI.',
  ],
  version: ['역본', 'Version'],
  noVersions: ['한글 역본을 찾지 못했습니다.', 'No Korean version found.'],
  notRead: [
    '고친 절을 읽지 못했습니다. 앱을 다시 열어 보세요.',
    'The corrected verses could not be read. Try opening the app again.',
  ],
  settings: {
    enabled: ['이 역본에 띄어쓰기 보정 보이기', 'Show spacing corrections for this version'],
    useIn: ['사용 위치', 'Use in'],
    reader: ['읽기', 'Reading'],
    sermon: ['원고', 'Manuscript'],
    ppt: ['PPT', 'PPT'],
    tts: ['낭독', 'Read-aloud'],
    markInOutput: ['출력물에 보정 표시(기본 꺼짐)', 'Mark corrections in output (off by default)'],
    markUserModified: ["원고에 '사용자 수정' 표시(기본 켬)", "Show 'user edited' mark in manuscripts (on by default)"],
    failed: ['설정을 저장하지 못했습니다.', 'Could not save settings.'],
  },
  auto: {
    title: ['자동 보정', 'Auto-correction'],
    authorized: [
      '공인 역본은 자동 보정이 기본 꺼짐입니다.',
      'Auto-correction is off by default for authorized versions.',
    ],
    enabledNow: [' (이번에 켬)', ' (enabled now)'],
    turnOn: ['자동 보정 켜기', 'Turn on auto-correction'],
    askTurnOn: {
      message: [
        '공인 역본은 자동 보정이 기본 꺼짐입니다. 켜면 이 역본 전체에 규칙을 돌려 미리보기를 만듭니다(적용 전에는 저장하지 않습니다). 켤까요?',
        'Authorized versions have auto-correction off by default. Turn it on to generate a preview for this version (nothing is saved before you apply). Continue?',
      ],
      confirmLabel: ['켜기', 'Turn on'],
    },
    firstBook: ['첫 책', 'First book'],
    lastBook: ['마지막 책', 'Last book'],
    suggest: ['제안 규칙 포함(갈라진 낱말)', 'Include suggestion rules'],
    run: ['자동 보정 실행(미리보기)', 'Run auto-correction (preview)'],
    progress: ['{book} ({done}/{total})', '{book} ({done}/{total})'],
    cancelled: ['취소했습니다. 저장된 것은 없습니다.', 'Canceled. Nothing was saved.'],
    failed: ['본문을 읽지 못했습니다.', 'Could not read the text.'],
  },
  preview: {
    title: ['미리보기: {n}절이 바뀝니다', 'Preview: {n verse|verses} will change'],
    counts: [
      '검사 {scanned}절 · 수동 보정이라 건너뜀 {skippedExisting} · 글자 수정이라 건너뜀 {skippedTextEdit} · 공백 외 변경이라 제외 {skippedInvariant}',
      'scanned {scanned} · skipped (manual) {skippedExisting} · skipped (text edit) {skippedTextEdit} · excluded (non-space) {skippedInvariant}',
    ],
    rule: ['{label} ({n}절) — {description}', '{label} ({n verse|verses}) — {description}'],
    exclude: ['이 절 제외', 'Exclude'],
    excluded: ['제외 {n}절', '{n} excluded'],
    before: ['전', 'Before'],
    after: ['후', 'After'],
    close: ['닫기(저장 안 함)', 'Close (no save)'],
    apply: ['적용 ({n}절)', 'Apply ({n})'],
    saving: ['저장 중…', 'Saving…'],
    askApply: [
      '{n}절의 띄어쓰기 보정을 저장할까요? 나중에 묶음 단위로 되돌릴 수 있습니다.',
      'Save spacing corrections for {n verse|verses}? You can revert them as a batch later.',
    ],
    saved: ['{n}절을 저장했습니다.', 'Saved {n verse|verses}.'],
    skipped: [' (그 사이 직접 고친 {n}절은 제외)', ' ({n} skipped: edited by hand since)'],
    failed: ['저장하지 못했습니다.', 'Save failed.'],
  },
  rules: {
    'no-space-before-punct': {
      label: ['문장부호 앞 공백 제거', 'Remove space before punctuation'],
      description: [
        '. , ? ! ; : 와 닫는 괄호·따옴표 바로 앞의 공백을 없앱니다. 숫자·영문 옆은 건드리지 않습니다.',
        'Removes spaces right before . , ? ! ; : and closing brackets or quotes. Spaces next to numbers or English letters are left alone.',
      ],
    },
    'space-after-punct': {
      label: ['문장부호 뒤 공백 넣기', 'Add space after punctuation'],
      description: [
        '한글 뒤의 . , ? ! ; : 바로 다음에 한글이 붙어 있으면 공백 하나를 넣습니다. 장절(3:16)·숫자(1,000)는 제외합니다.',
        'Adds one space when Korean text is directly followed by . , ? ! ; : and more Korean. Verse references (3:16) and numbers (1,000) are excluded.',
      ],
    },
    'collapse-space': {
      label: ['연속 공백 정리', 'Collapse repeated spaces'],
      description: [
        '연속된 공백·탭·줄바꿈·특수 공백을 일반 공백 한 칸으로 통일합니다.',
        'Turns repeated spaces, tabs, line breaks, and special spaces into one regular space.',
      ],
    },
    'trim-space': {
      label: ['앞뒤 공백 제거', 'Trim leading and trailing spaces'],
      description: [
        '본문 맨 앞과 맨 뒤의 공백을 없앱니다.',
        'Removes spaces at the very start and end of the passage.',
      ],
    },
    'no-space-inside-bracket': {
      label: ['괄호 안쪽 공백 제거', 'Remove spaces inside brackets'],
      description: [
        '여는 괄호·따옴표 바로 뒤와 닫는 괄호·따옴표 바로 앞의 공백을 없앱니다. 숫자·영문 옆은 건드리지 않습니다.',
        'Removes spaces right after opening brackets or quotes and right before closing ones. Spaces next to numbers or English letters are left alone.',
      ],
    },
    'join-split-word': {
      label: ['갈라진 낱말 붙이기(제안)', 'Join split words (suggestion)'],
      description: [
        '"하나 님"처럼 줄바꿈·PDF 추출로 갈라진 흔한 낱말을 좁은 목록으로만 제안합니다.',
        'Only suggests joining common words that were split by line breaks or PDF extraction, using a short list.',
      ],
    },
  },
  batches: {
    title: ['적용 묶음', 'Applied batches'],
    none: ['자동 보정으로 적용한 묶음이 없습니다.', 'No auto-correction batches.'],
    size: ['{n}절', '{n verse|verses}'],
    revert: ['이 묶음 되돌리기', 'Revert this batch'],
    askRevert: [
      '이 묶음의 {n}절 보정을 되돌릴까요? (다른 묶음·수동 보정은 그대로)',
      'Revert {n verse|verses} of this batch? Other batches and manual edits stay.',
    ],
    reverted: ['{n}절을 되돌렸습니다.', 'Reverted {n verse|verses}.'],
  },
  deleteAll: ['전체 삭제', 'Delete all'],
  letters: {
    title: ['글자 수정한 절 ({n})', 'Text-edited verses ({n})'],
    note: [
      '글자 수정은 백업에 들어갑니다. 다른 기기로는 ‘보관·불러오기’의 ‘지금 보내기(수동)’와 ‘지금 받기(수동)’로 옮깁니다.',
      'Text edits are included in backups. To your other devices they go with “Send now (manual)” and “Receive now (manual)” in “Backup & restore”.',
    ],
    none: ['글자 수정한 절이 없습니다.', 'No text-edited verses.'],
    'original-changed': ['원본 바뀜(적용 안 됨)', 'Original changed (not applied)'],
    unknown: ['원본 확인 못 함', 'Original not checked'],
    askDeleteAll: [
      '「{title}」의 글자 수정 {n}절을 모두 지울까요? 이 기기에서 고친 본문만 사라지며, 원본 성경 본문은 그대로입니다. 되돌릴 수 없습니다.',
      'Delete all {n text edit|text edits} of "{title}"? Only the edited text on this device is removed; the original text is untouched. This cannot be undone.',
    ],
    deleted: ['{n}절의 글자 수정을 지웠습니다.', 'Removed {n text edit|text edits}.'],
  },
  spacing: {
    title: ['보정된 절 ({n})', 'Corrected verses ({n})'],
    note: [
      '(이 전체 삭제는 보정만 지웁니다. 글자 수정은 따로 지웁니다)',
      '(This deletes corrections only. Text edits are deleted separately.)',
    ],
    none: ['보정된 절이 없습니다.', 'No corrected verses.'],
    manual: ['수동', 'manual'],
    rule: ['규칙', 'rule'],
    askDeleteAll: [
      '「{title}」의 보정 {n}절을 모두 지울까요? 원본 성경 본문은 그대로입니다.',
      'Delete all {n corrected verse|corrected verses} of "{title}"? The original text is untouched.',
    ],
    deleted: ['{n}절의 보정을 지웠습니다.', 'Removed {n verse|verses}.'],
  },
  export: {
    scope: ['내보낼 역본', 'Versions to export'],
    current: ['이 역본만', 'This version only'],
    all: ['모든 역본', 'All versions'],
    includeSpacing: ['띄어쓰기 보정 절도 포함', 'Include spacing-corrected verses'],
    note: [
      '내보낸 파일은 내 기록용입니다. 보호받는 번역본을 고쳐서 공개하려면 권리자의 허락이 필요할 수 있습니다.',
      'The export is for your own records. Publishing edited text of a protected translation may need the permission of its rights holder.',
    ],
    none: ['내보낼 고친 절이 없습니다.', 'No edited verses to export.'],
    done: ['고친 절 {n}개를 {ext} 파일로 내보냈습니다.', 'Exported {n edited verse|edited verses} as {ext}.'],
    failed: [
      '고친 절을 읽지 못해 내보내지 못했습니다. 다시 시도해 주세요.',
      'Could not read the edited verses, so nothing was exported. Please try again.',
    ],
    header: [
      ['역본코드', '역본이름', '책', '장', '절', '종류', '고친 본문', '고친 시각', '상태'],
      ['Version code', 'Version name', 'Book', 'Chapter', 'Verse', 'Type', 'Edited text', 'Edited at', 'Status'],
    ],
  },
  pager: {
    previous: ['이전 쪽', 'Previous page'],
    next: ['다음 쪽', 'Next page'],
  },
});
