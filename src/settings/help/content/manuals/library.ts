import { libraryTexts } from '../../../../i18n';
import { both, named } from '../both';
import { CONTROLS, SCREENS } from '../names';
import type { MenuManual } from '../shapes';
import { WHERE } from './where';

export const library: MenuManual = {
  title: SCREENS.library,
  intro: both(
    '저장한 연구, 사전 항목, 대화, 그림이 모이는 곳입니다.',
    'Where saved studies, dictionary entries, chats and pictures gather.',
  ),
  groups: [
    {
      group: both('찾고 정리하기', 'Finding and tidying'),
      items: [
        {
          name: named(libraryTexts, (t) => t.searchPlaceholder),
          where: WHERE.right,
          desc: both('제목과 내용에서 찾습니다.', 'Searches titles and texts.'),
        },
        {
          name: named(libraryTexts, (t) => t.viewModes.label),
          where: WHERE.list,
          desc: both('시간순, 카드, 목록 가운데 고릅니다.', 'By time, as cards or as a list.'),
        },
        {
          name: named(libraryTexts, (t) => t.favorites),
          where: WHERE.right,
          desc: both('별표한 것만 봅니다.', 'Shows only what you marked.'),
        },
        {
          name: named(libraryTexts, (t) => t.scopes.trash),
          where: WHERE.list,
          desc: both(
            `지운 자료는 「${CONTROLS.restore.ko}」을(를) 누르면 돌아오고, 「${CONTROLS.erase.ko}」을(를) 누르면 아주 없어집니다.`,
            `“${CONTROLS.restore.en}” brings back what you deleted, “${CONTROLS.erase.en}” removes it for good.`,
          ),
          tip: both('휴지통은 저절로 비워지지 않습니다.', 'The trash never empties itself.'),
        },
      ],
    },
    {
      group: both('내 자료 넣기', 'Adding your own'),
      items: [
        {
          name: SCREENS.import,
          where: WHERE.menu,
          desc: both(
            '성경, 주석, 사전, 백과, PDF, 문서 파일을 넣습니다. 모두 이 기기에서 처리합니다.',
            'Adds Bibles, commentaries, dictionaries, encyclopedias, PDFs and documents. All of it happens on this device.',
          ),
        },
        {
          name: SCREENS.installed,
          where: both('홈의 모든 기능', 'All features on the home screen'),
          desc: both(
            '넣은 자료의 이름을 바꾸고, 파일로 저장하고, 지웁니다. 공개 성경도 여기서 받습니다.',
            'Renames them, saves them as files and deletes them. Free Bibles can be downloaded here, too.',
          ),
        },
      ],
    },
  ],
};
