import { textTable } from '../textTable';

/** Which of the user's devices edits. */
export const editLeaseTexts = textTable({
  dialogTitle: ['{holder}에서 편집 중입니다', 'Being edited on {holder}'],
  /** Its lease ran out before all its changes were sent. */
  dialogTitleLeft: ['{holder}에서 마지막으로 편집했습니다', 'Last edited on {holder}'],
  dialogBody: ['마지막 활동 {minutes}분 전', 'Last active {minutes} min ago'],
  dialogBodyUnknown: ['마지막 활동 시각을 확인할 수 없습니다.', 'The last activity time is unavailable.'],
  dialogDirtyNote: [
    '그 기기에 아직 보내지 않은 변경이 있을 수 있습니다.',
    'That device may have changes that it hasn’t sent yet.',
  ],
  dialogHint: [
    '편집을 막지는 않습니다. 두 기기에서 같은 글을 고치면 둘 다 남습니다.',
    'Editing is not blocked. If both devices change the same text, both are kept.',
  ],
  dialogClosed: ['그 기기가 이미 꺼졌다면 편집권을 가져오세요.', 'If that device is already off, take editing here.'],
  dialogReleased: ['몇 분 뒤에는 저절로 풀립니다.', 'After a few minutes it is released by itself.'],
  readOnly: ['읽기 전용으로 보기', 'View read-only'],
  takeover: ['이 기기로 편집권 가져오기', 'Take editing here'],
  editAnyway: ['이 기기에서도 편집(나중에 합침)', 'Edit here too (joined later)'],
  takeoverDirtyConfirm: [
    '그 기기의 마지막 변경이 아직 반영되지 않았을 수 있습니다. 그래도 편집권을 가져올까요?',
    'The last changes on that device may not have been synced yet. Take editing here anyway?',
  ],
  takeoverConfirm: [
    '동기화 공간은 편집권이 있는 기기에서만 만들 수 있습니다. 이 기기로 편집권을 가져올까요?',
    'Only the device that edits can make a sync space. Take editing here?',
  ],
  takeoverDirtyConfirmOk: ['가져오기', 'Take over'],
  takeoverDirtyConfirmCancel: ['취소', 'Cancel'],
  mobileTakeoverBody: [
    '여기서 고치면, 그 뒤에 {holder}에서 고친 내용은 그 기기가 다시 편집할 차례가 될 때 올라갑니다.',
    'If you edit here, later changes on {holder} are uploaded when it is its turn to edit again.',
  ],
  mobileTakeoverDirtyNote: [
    '그 기기의 마지막 변경이 아직 반영되지 않았을 수 있습니다.',
    'The last changes on that device may not have been synced yet.',
  ],
  mobileTakeoverOk: ['여기서 고치기', 'Edit here'],
  mobileTakeoverCancel: ['취소', 'Cancel'],
  takeoverFailed: [
    '편집권을 가져오지 못했습니다. 잠시 후 다시 시도해 주세요.',
    'Could not take editing. Please try again in a moment.',
  ],
  bannerMine: ['이 기기에서 편집 중', 'Editing on this device'],
  bannerMineShort: ['편집 중', 'Editing'],
  bannerReadOnly: ['읽기 전용 권장 — {holder}에서 편집 중', 'Read-only advised — being edited on {holder}'],
  bannerLeft: ['읽기 전용 권장 — {holder}에서 마지막으로 편집', 'Read-only advised — last edited on {holder}'],
  bannerTakeover: ['편집권 가져오기', 'Take editing'],
  bannerOffline: [
    '편집권 확인 불가(계정 서비스에 연결되지 않음)',
    'Cannot confirm editing status (the account service was not reached)',
  ],
  bannerSignedOut: ['로그인하면 기기 맞추기를 이어 갑니다.', 'Sign in to go on syncing.'],
  signIn: ['로그인', 'Sign in'],
  bannerOtherSyncNote: [
    '이 기기에서 고친 내용은 이 기기가 편집할 차례가 될 때 올라갑니다. 최신본을 받아도 그대로 남습니다.',
    'Changes made on this device are uploaded when it is its turn to edit. They stay when the latest version is received.',
  ],
  lostNotice: ['이제 {holder}에서 편집합니다.', '{holder} took editing over.'],
  holderFallback: ['다른 기기', 'another device'],
  mineMarkSync: {
    synced: ['동기화됨', 'Synced'],
    uploading: ['올리는 중…', 'Uploading…'],
    pending: ['대기', 'Pending'],
    offline: ['오프라인', 'Offline'],
  },
});
