import type { TextTree } from '../../textTable';
import { onScreen } from '../onScreen';

export const buttons = {
  ...onScreen.buttons,
  get_answer: ['답변 받기', 'Get answer'],
  retry: ['다시 검색', 'Search again'],
  save: ['보관함 저장', 'Save to Library'],
  saved: ['저장됨', 'Saved'],
  word_export: ['워드', 'Word'],
  print: ['인쇄', 'Print'],
  pdf_export: ['PDF', 'PDF'],
  print_tooltip: [
    '현재 화면을 인쇄합니다. 미리보기에서 배치를 확인하세요.',
    'Print the current view. Check layout in the print preview.',
  ],
  pdf_tooltip: [
    '현재 화면을 PDF로 저장합니다. 배치는 인쇄와 같습니다.',
    'Save the current view as a PDF with the same layout as print.',
  ],
  lock: ['보안 잠금', 'Secure Lock'],
  library: ['보관함', 'Library'],
  settings: ['설정', 'Settings'],
  help: ['도움말', 'Help'],
  exit: ['종료', 'Exit'],
  history: ['결과', 'Results'],
  delete: ['삭제', 'Delete'],
  cancel: ['취소', 'Cancel'],
  confirm: ['확인', 'Confirm'],
  unlock: ['잠금 해제', 'Unlock'],
  increase: ['확대', 'Increase'],
  decrease: ['축소', 'Decrease'],
  save_to_browser: ['브라우저에 저장하기', 'Save to Browser'],
  voice_input: ['음성 입력', 'Voice input'],
  open_menu: ['메뉴 열기', 'Open menu'],
} satisfies TextTree;
