import { textTable } from '../textTable';

/** Correcting one verse: how the reader offers it, and its dialog. */
export const verseEditTexts = textTable({
  toggle: ['본문 고치기', 'Edit text'],
  toggleHint: ['켜면 절을 눌러 본문을 고칩니다', 'When on, tap a verse to fix its text'],
  verseHint: [
    '우클릭 또는 본문 고치기 모드에서 누르기: 띄어쓰기·본문 고치기',
    'Right-click or tap (Edit text mode): Fix spacing or text',
  ],
  end: ['고치기 끝내기', 'Finish editing'],
  howTo: ['점선이 있는 절을 누르면 고칠 수 있습니다.', 'Press a verse with a dotted line to edit it.'],
  notEditable: ['{versions} 본문은 고칠 수 없습니다.', '{versions} can’t be edited.'],
  editVerse: ['{num}절 고치기', 'Edit verse {num}'],
  unreadable: ['이 기기에서 이 절 본문을 읽지 못했습니다.', 'Could not read this verse on this device.'],
  savedHidden: [
    '고친 본문을 저장했습니다. 이 역본의 고친 본문은 지금 숨겨져 있습니다.',
    'Your edit is saved. Edits of this version are hidden now.',
  ],
  showEdits: ['고친 본문 보이기', 'Show edits'],
  userModified: ['사용자 수정됨', 'User-edited'],
  respaced: ['띄어쓰기 고침', 'Spacing corrected'],
  mode: ['편집 방식', 'Edit mode'],
  spacing: {
    title: ['띄어쓰기 고치기', 'Fix spacing'],
    button: ['띄어쓰기만', 'Spacing only'],
    edited: ['고친 본문 (공백만 바꾸세요)', 'Edited text (change spaces only)'],
    preview: ['미리보기 (추가된 공백 표시)', 'Preview (added spaces marked)'],
  },
  text: {
    title: ['절 본문 고치기', 'Edit verse text'],
    button: ['글자 수정', 'Edit text'],
    edited: ['고친 본문 (글자와 공백을 고칠 수 있습니다)', 'Edited text (letters and spaces can be changed)'],
    preview: ['미리보기 (바뀐 글자 표시)', 'Preview (changed text marked)'],
  },
  onlyHere: [
    '원본은 그대로이며 이 기기에서만 덮어 보입니다.',
    'The original is unchanged. The edit is shown only on this device.',
  ],
  original: ['원본 (읽기 전용)', 'Original (read only)'],
  restore: ['원본으로 되돌리기', 'Restore original'],
  askRestore: [
    '고친 본문이 지워집니다(이전 백업에서만 되살릴 수 있음). 원본으로 되돌리시겠습니까?',
    'The edited text will be deleted (it can only be recovered from an earlier backup). Restore the original?',
  ],
  askReplace: [
    '이 절에는 전에 고친 글자가 있습니다. 저장하면 그 글자는 지워집니다(이전 백업에서만 되살릴 수 있음). 저장하시겠습니까?',
    'The letters of this verse were edited before. Saving deletes that edit (it can only be recovered from an earlier backup). Save?',
  ],
  askTextMode: [
    `공개된 번역본의 본문을 바꾸려고 합니다.

번역본 파일은 바뀌지 않고, 고친 내용은 이 기기에서만 덮어 보입니다.

고친 절에는 '사용자 수정' 표시가 붙고, 원고에 넣을 때 역본 이름 옆에도 표시됩니다. 슬라이드에는 표시되지 않습니다. 표시는 ‘등록된 자료’의 ‘성경 띄어쓰기 보정’에서 끌 수 있습니다.

고친 내용은 백업(로컬·암호화 클라우드)에 들어갑니다. 다른 기기로는 ‘보관·불러오기’의 ‘지금 보내기(수동)’와 ‘지금 받기(수동)’로 옮깁니다.

보호받는 번역본을 고쳐서 공개하려면 권리자의 허락이 필요할 수 있습니다.`,
    `You are about to change the text of a public translation.

The translation file itself stays as it is; the edit is only shown on this device.

Edited verses are marked 'user-edited', and the mark is added next to the version name when they are inserted into a manuscript. Slides don't show it. You can turn the mark off under “Bible spacing correction” in “Registered resources”.

Edits are included in backups (local and encrypted cloud). To your other devices they go with “Send now (manual)” and “Receive now (manual)” in “Backup & restore”.

Publishing the edited text of a protected translation may need the permission of its rights holder.`,
  ],
  blocked: {
    'letters-changed': [
      '공백만 바꿀 수 있습니다. 글자를 고치려면 "글자 수정"을 고르세요.',
      'Only spaces can be changed. Choose "Edit text" to change letters.',
    ],
    'bad-space': [
      '줄바꿈은 넣을 수 없습니다. 보통 공백만 사용하세요.',
      'Line breaks are not allowed. Use plain spaces only.',
    ],
    'no-position': ['이 자리에는 공백을 넣을 수 없습니다.', 'A space cannot be placed here.'],
    'too-long': ['절 본문은 {most}자까지 저장할 수 있습니다.', 'A verse can be saved up to {most} characters.'],
    'bad-char': ['줄바꿈·제어 문자는 넣을 수 없습니다.', 'Line breaks and control characters cannot be included.'],
    empty: ['본문을 비울 수 없습니다.', 'The text cannot be empty.'],
  },
  refused: {
    fingerprint: ['원본 본문과 맞지 않아 저장하지 않았습니다.', 'Not saved: the text does not match the original.'],
    'not-text-change': [
      '원본과 글자가 같아 글자 수정으로 저장하지 않았습니다.',
      'Not saved: the letters are the same as the original.',
    ],
    'not-space-change': [
      '공백 변경을 적용할 수 없어 저장하지 않았습니다.',
      'Not saved: the spacing change cannot be applied.',
    ],
    invalid: ['저장 형식이 맞지 않아 저장하지 않았습니다.', 'Not saved: invalid record.'],
  },
  failed: ['저장하지 못했습니다. 다시 시도해 주세요.', 'Could not save. Please try again.'],
});

const OTHER_KIND = [
  '띄어쓰기 보정 백업에 허용되지 않은 항목이 있습니다.',
  'The spacing-correction backup contains entries that are not allowed.',
] as const;

/** The user's own changes to Bible text: storing them and taking them to other devices. */
export const verseEditStoreTexts = textTable({
  unavailable: [
    '이 브라우저에서는 고친 본문을 저장할 수 없습니다.',
    'Corrected verses can’t be stored in this browser.',
  ],
  unknownFormat: [
    '띄어쓰기 보정 저장소 형식을 알 수 없어 쓰기를 중단했습니다.',
    'The spacing-correction store format is unknown, so writing was stopped.',
  ],
  tooMany: [
    '성경 본문 고침 기록이 너무 많아 더 저장할 수 없습니다.',
    'Too many text correction records to save any more.',
  ],
  badUndoCopy: ['보정 기록 원본 형식이 올바르지 않습니다.', 'The correction record source format is invalid.'],
  badSettings: ['역본 설정 형식이 올바르지 않습니다.', 'The translation setting format is invalid.'],
  /** A list that comes from a backup. */
  backup: {
    spacing: {
      format: ['띄어쓰기 보정 백업 형식이 올바르지 않습니다.', 'The spacing-correction backup format is invalid.'],
      tooMany: [
        '띄어쓰기 보정 백업 항목이 너무 많아 복원할 수 없습니다.',
        'Too many spacing-correction backup entries to restore.',
      ],
      entry: [
        '띄어쓰기 보정 백업에 올바르지 않은 항목이 있습니다.',
        'The spacing-correction backup contains invalid entries.',
      ],
      letters: OTHER_KIND,
      undone: OTHER_KIND,
    },
    letters: {
      format: ['글자 수정 백업 형식이 올바르지 않습니다.', 'The letter correction backup format is invalid.'],
      tooMany: [
        '글자 수정 백업 항목이 너무 많아 복원할 수 없습니다.',
        'Too many letter correction backup entries to restore.',
      ],
      entry: [
        '글자 수정 백업에 올바르지 않은 항목이 있습니다.',
        'The letter correction backup contains invalid entries.',
      ],
    },
    undone: {
      format: ['되돌리기 표지 백업 형식이 올바르지 않습니다.', 'The undo-marker backup format is invalid.'],
      tooMany: [
        '되돌리기 표지 백업 항목이 너무 많아 복원할 수 없습니다.',
        'Too many undo-marker backup entries to restore.',
      ],
      entry: [
        '되돌리기 표지 백업에 올바르지 않은 항목이 있습니다.',
        'The undo-marker backup contains invalid entries.',
      ],
    },
  },
  /** A list that takes the place of the stored one. */
  restore: {
    spacing: {
      format: ['보정 기록 형식이 올바르지 않습니다.', 'The correction record format is invalid.'],
      entry: [
        '올바르지 않은 보정 기록이 있어 복원하지 않았습니다.',
        'Invalid correction records were found, so nothing was restored.',
      ],
      letters: [
        '글자 수정 기록은 이 경로로 복원할 수 없습니다.',
        'Letter correction records cannot be restored through this path.',
      ],
      undone: ['되돌리기 표지는 이 경로로 복원할 수 없습니다.', 'Undo markers cannot be restored through this path.'],
    },
    letters: {
      format: ['글자 수정 기록 형식이 올바르지 않습니다.', 'The letter correction record format is invalid.'],
      entry: [
        '올바르지 않은 글자 수정 기록이 있어 복원하지 않았습니다.',
        'Invalid letter correction records were found, so nothing was restored.',
      ],
    },
    undone: {
      format: ['되돌리기 표지 형식이 올바르지 않습니다.', 'The undo-marker format is invalid.'],
      entry: [
        '올바르지 않은 되돌리기 표지가 있어 복원하지 않았습니다.',
        'Invalid undo markers were found, so nothing was restored.',
      ],
    },
  },
});
