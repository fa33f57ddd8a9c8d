import { both } from '../both';
import { CONTROLS, SCREENS } from '../names';
import type { MenuManual } from '../shapes';
import { WHERE } from './where';

export const basics: MenuManual = {
  title: both('화면의 기본', 'The screen'),
  intro: both('어느 화면에서나 같은 자리에 있는 것들입니다.', 'What stands in the same place on every screen.'),
  groups: [
    {
      group: both('메뉴', 'Menu'),
      items: [
        {
          name: both('화면 이름', 'Names of screens'),
          where: WHERE.menu,
          desc: both(
            '누르면 그 화면으로 갑니다. 쓰던 화면은 그대로 남아 있습니다.',
            'Press one to go there. The screen that you leave stays as it is.',
          ),
        },
        {
          name: CONTROLS.find,
          where: WHERE.menuFoot,
          desc: both(
            '화면 이름이나 하려는 일을 쓰면 찾아 줍니다.',
            'Finds a screen by its name or by what you want to do.',
          ),
          tip: both('Ctrl K (macOS는 Cmd K)', 'Ctrl K (Cmd K on macOS)'),
        },
        { name: SCREENS.help, where: WHERE.menuFoot, desc: both('이 도움말을 엽니다.', 'Opens this help.') },
        {
          name: SCREENS.settings,
          where: WHERE.menuFoot,
          desc: both('언어, 글자 크기, 밝기, 업데이트를 정합니다.', 'Language, text size, brightness and updates.'),
        },
      ],
    },
    {
      group: WHERE.topBar,
      items: [
        {
          name: both('설교 찾기 칸', 'Search field'),
          where: WHERE.topBar,
          desc: both('제목이나 본문으로 설교를 찾습니다.', 'Finds sermons by title or passage.'),
        },
        { name: CONTROLS.bell, where: WHERE.topBar, desc: both('새 소식을 봅니다.', 'Shows what is new.') },
        {
          name: CONTROLS.brightness,
          where: WHERE.topBar,
          desc: both('밝은 화면과 어두운 화면을 바꿉니다.', 'Switches between light and dark.'),
        },
        {
          name: SCREENS.backup,
          where: WHERE.topBar,
          desc: both(
            '구름 단추입니다. 백업하고, 되돌리고, 다른 컴퓨터와 맞춥니다.',
            'The cloud button: back up, restore and sync with another computer.',
          ),
        },
        {
          name: CONTROLS.signIn,
          where: WHERE.topBar,
          desc: both(
            'AI와 자동 백업에 쓰는 계정입니다. 켤 때마다 로그인합니다.',
            'The account for the AI and automatic backups. You sign in at each start.',
          ),
        },
        {
          name: CONTROLS.exit,
          where: WHERE.topBar,
          desc: both('한 번 묻고, 저장을 마친 뒤 닫습니다.', 'Asks once, finishes saving and closes.'),
        },
      ],
    },
  ],
};
