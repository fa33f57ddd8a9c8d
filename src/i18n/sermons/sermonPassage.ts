import { textTable } from '../textTable';

/** Correcting the verses of a manuscript. */
export const sermonPassageTexts = textTable({
  title: ['성경 본문', 'Bible passage'],
  refresh: ['고친 본문으로 바꾸기', 'Use edited text'],
  undo: ['되돌리기', 'Undo'],
  editVerse: ['본문 절 고치기', 'Edit a verse'],
  replace: ['바꾸기', 'Replace'],
  later: ['나중에', 'Later'],
  loading: ['본문을 불러오는 중입니다.', 'Loading the passage.'],
  errors: {
    'label-mismatch': [
      '원고의 역본과 지금 설교 작성 역본이 달라 바꾸지 않았습니다.',
      'The manuscript version differs from the current writing version. Nothing was changed.',
    ],
    'multi-chapter': [
      '여러 장에 걸친 본문은 바꿀 수 없습니다.',
      'Passages spanning several chapters cannot be replaced.',
    ],
    'no-block': [
      '원고에서 이 성경 본문을 찾지 못해 바꾸지 않았습니다.',
      'This passage was not found in the manuscript. Nothing was changed.',
    ],
  },
  notReloaded: ['본문을 다시 읽지 못해 바꾸지 않았습니다.', 'Could not reload the passage. Nothing was changed.'],
  nothingToReplace: [
    '바꿀 절이 없습니다. (직접 고쳤거나 서식이 달라 건너뛴 절 {edited}개, 찾지 못한 절 {missing}개는 그대로)',
    'Nothing to replace. ({edited} edited and {missing unmatched verse|unmatched verses} left as is)',
  ],
  alreadySame: ['이미 지금 본문과 같습니다.', 'Already matches the current text.'],
  labelBlocked: [
    "제목의 '사용자 수정' 표시는 직접 붙여 주세요. (같은 역본 제목이 여러 개라 자동으로 바꾸지 않았습니다)",
    "Please add the 'user-edited' mark to the heading yourself (several headings share this version name).",
  ],
  skipEdited: [
    '직접 고쳤거나 서식(각주 표시 등)이 달라 건너뛴 절 {edited}개는 그대로 두고, 나머지 {replaced}개만 바꿉니다.',
    '{edited verse|verses} edited by you or formatted differently (e.g. footnote marks) will stay as is; only {replaced} will be replaced.',
  ],
  changedMeanwhile: [
    '그 사이 원고가 바뀌어 중단했습니다. 다시 눌러 주세요.',
    'The manuscript changed meanwhile. Please try again.',
  ],
  replaced: [
    '{replaced}개 절을 고친 본문으로 바꿨습니다. 되돌리려면 "본문 도구"에서 "되돌리기"를 누르세요.',
    'Replaced {replaced verse|verses}. To revert, choose "Undo" under "Tools".',
  ],
  failed: [
    '바꾸지 못했습니다. 원고는 그대로입니다. 다시 시도해 주세요.',
    'Nothing was replaced; the manuscript is unchanged. Try again.',
  ],
  undoLosesEdits: [
    '바꾼 뒤에 고친 내용도 함께 사라집니다. 되돌릴까요?',
    'Edits made after the replacement will also be lost. Undo anyway?',
  ],
  pickVerse: [
    '고칠 절을 고르세요. 고친 내용은 이 기기에 저장되고, 이어서 원고의 본문도 바꿀지 물어봅니다.',
    'Pick a verse to edit. The change is saved on this device, then you can choose to update the manuscript.',
  ],
  noVerses: ['이 원고에 성경 본문 절이 없습니다.', 'This manuscript has no Bible verses.'],
  unreadableRef: [
    '이 절의 장·절 번호를 읽지 못해 고칠 수 없습니다.',
    'Could not read the chapter and verse of this line.',
  ],
  noWritingBible: [
    '설교에 쓸 역본을 찾지 못했습니다. ‘등록된 자료’에서 역본 옆의 「설교 본문」을 누르세요.',
    'No Bible for sermons was found. Press “Sermon text” beside one under “Registered resources”.',
  ],
  notEditable: [
    '원어·영어 역본 본문은 여기서 고칠 수 없습니다.',
    'Original-language or English texts cannot be edited here.',
  ],
  unreadableVerse: ['이 기기에서 이 절 본문을 읽지 못했습니다.', 'Could not read this verse on this device.'],
  openFailed: ['절을 열지 못했습니다. 다시 시도해 주세요.', 'The verse could not be opened. Try again.'],
  savedOnly: [
    '고친 본문을 저장했습니다. 원고 본문은 바꾸지 않았습니다.',
    'Saved. The manuscript text was not changed.',
  ],
  offerRefresh: [
    '이 원고의 본문도 고친 본문으로 바꿀까요?',
    'Replace this passage in the manuscript with the edited text?',
  ],
});
