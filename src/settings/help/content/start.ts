import { sermonTexts } from '../../../i18n';
import { both, named } from './both';
import { AI_COMMAND, CONTROLS, SCREENS } from './names';
import type { StartStep } from './shapes';

const { signIn, signUp, write, writeWithAi, save, advanced, saveBackup, recoveryKey, bibleTabs } = CONTROLS;
const passage = named(sermonTexts, (t) => t.setup.passage);

export const START_STEPS: readonly StartStep[] = [
  {
    step: '01',
    title: both('읽고 쓰기는 바로 됩니다', 'Reading and writing work at once'),
    desc: both(
      `AI를 쓰려면 AI 서버를 한 번 정하고, 위쪽 「${signIn.ko}」 단추로 계정을 만들어 로그인하세요.`,
      `For the AI, name an AI server once, then make an account with “${signIn.en}” at the top and sign in.`,
    ),
    bullets: [
      both(
        `프로그램을 끝내고, 프로그램 폴더의 명령 창에서 이렇게 시작합니다: ${AI_COMMAND.ko}`,
        `Quit the program and start it in a terminal, in its folder: ${AI_COMMAND.en}`,
      ),
      both(
        `「${signUp.ko}」(으)로 만든 계정은 이 컴퓨터에 놓입니다. 시작할 때마다 로그인합니다.`,
        `The account that “${signUp.en}” makes lies on this computer. You sign in at each start.`,
      ),
    ],
  },
  {
    step: '02',
    title: both('화면 옮겨 다니기', 'Find your way'),
    desc: both(
      '넓은 창은 왼쪽 메뉴, 좁은 창은 아래 메뉴로 다닙니다. 키보드가 있으면 Ctrl K를 누르고 화면 이름을 써도 됩니다.',
      'Use the menu on the left, or at the bottom of a narrow window. With a keyboard you can also press Ctrl K and type the name of a screen.',
    ),
  },
  {
    step: '03',
    title: both('설교 쓰기', 'Write a sermon'),
    desc: both(
      `${SCREENS.sermon.ko}에서 「${write.ko}」(이)나 「${writeWithAi.ko}」을(를) 고르고, 「${passage.ko}」과(와) 설교 형식을 정합니다.`,
      `In ${SCREENS.sermon.en}, choose “${write.en}” or “${writeWithAi.en}”, then the passage and the type of sermon.`,
    ),
    bullets: [
      both('왼쪽에서 연구하면서 오른쪽에 씁니다.', 'Study on the left while you write on the right.'),
      both(
        `쓰는 동안 저절로 저장되고, 「${save.ko}」 단추로 바로 저장합니다.`,
        `It is saved as you type; “${save.en}” saves at once.`,
      ),
    ],
  },
  {
    step: '04',
    title: both('본문 연구하기', 'Study the passage'),
    desc: both(
      `${SCREENS.bible.ko}에서 “요 3:16”처럼 쓰면 본문이 나옵니다. 원어는 「${bibleTabs.strongs.ko}」, 자료 찾기는 「${bibleTabs.search.ko}」, AI 분석은 「${bibleTabs.deep.ko}」 탭에 있습니다.`,
      `In ${SCREENS.bible.en}, type “John 3:16” to read it. The tabs “${bibleTabs.strongs.en}”, “${bibleTabs.search.en}” and “${bibleTabs.deep.en}” hold original words, the search and the AI’s analysis.`,
    ),
  },
  {
    step: '05',
    title: both('자료 모으기', 'Collect material'),
    desc: both(
      `떠오른 생각은 ${SCREENS.ideas.ko}에, 찾은 예화는 ${SCREENS.illustrations.ko}에, 저장한 연구는 ${SCREENS.library.ko}에 모입니다.`,
      `Ideas gather in ${SCREENS.ideas.en}, stories in ${SCREENS.illustrations.en} and saved studies in ${SCREENS.library.en}.`,
    ),
    bullets: [
      both(
        '성경, 주석, 사전 파일이 있으면 「자료 가져오기」로 넣습니다.',
        'Add your own Bibles, commentaries and dictionaries with “Import resources”.',
      ),
      both('지운 자료는 휴지통에서 되살립니다.', 'Deleted material can be restored from the trash.'),
    ],
  },
  {
    step: '06',
    title: both('일정과 발표', 'Schedule and slides'),
    desc: both(
      `${SCREENS.schedule.ko}에서 날짜별로 보고, ${SCREENS.slides.ko}에서 슬라이드를 만들어 발표하거나 PPTX로 저장합니다.`,
      `See your plans by date in ${SCREENS.schedule.en}. In ${SCREENS.slides.en}, make slides to present or save as PPTX.`,
    ),
  },
  {
    step: '07',
    title: both('백업하기', 'Make a backup'),
    desc: both(
      `위쪽 구름 단추를 누르세요. 다섯 단계를 마치면 백업이 저절로 됩니다. 파일 하나면 될 때는 「${advanced.ko}」의 「${saveBackup.ko}」 단추를 쓰세요.`,
      `Press the cloud button at the top. Five steps lead to automatic backups. If one file will do, use “${saveBackup.en}” under “${advanced.en}”.`,
    ),
    bullets: [
      {
        text: both(
          `「${recoveryKey.ko}」은(는) 백업과 다른 곳에 두세요. 잃으면 백업을 열지 못할 수 있습니다.`,
          'Keep the recovery key apart from the backup. Without it you may not be able to open the backup.',
        ),
        emphasis: 'red',
      },
    ],
  },
];
