import { appLockTexts, dataSettingsTexts, settingsTexts, speechSettingsTexts } from '../../../../i18n';
import { both, named } from '../both';
import { AI_COMMAND, CONTROLS, SCREENS } from '../names';
import type { MenuManual } from '../shapes';
import { WHERE } from './where';

const cloud = both('맨 위 구름 단추', 'Cloud button at the top');
const inDisplay = CONTROLS.display;
const inAdvanced = both(
  `${SCREENS.backup.ko} › ${CONTROLS.advanced.ko}`,
  `${SCREENS.backup.en} › ${CONTROLS.advanced.en}`,
);

export const settings: MenuManual = {
  title: both('설정, 백업, 계정', 'Settings, backup and account'),
  intro: both(
    '설정은 고르는 대로 바로 바뀌고 저절로 저장됩니다. 백업은 설정이 아니라 위쪽 구름 단추에 있습니다.',
    'Settings apply at once and are saved by themselves. Backup isn’t among them: it has the cloud button at the top.',
  ),
  groups: [
    {
      group: SCREENS.settings,
      items: [
        {
          name: named(settingsTexts, (t) => t.display.language),
          where: inDisplay,
          desc: both(
            '메뉴와 도움말, AI가 쓰는 글의 언어입니다.',
            'The language of menus, help and what the AI writes.',
          ),
        },
        {
          name: named(settingsTexts, (t) => t.display.baptism),
          where: inDisplay,
          desc: both('본문에서 세례와 침례 가운데 쓸 말을 고릅니다.', 'The Korean word for baptism in Bible texts.'),
        },
        {
          name: named(settingsTexts, (t) => t.display.textSize),
          where: inDisplay,
          desc: both('모든 글자를 함께 키우거나 줄입니다.', 'Makes all text larger or smaller.'),
        },
        {
          name: named(settingsTexts, (t) => t.display.layout),
          where: inDisplay,
          desc: both(
            '화면의 모양을 바꿉니다. 언제든 되돌릴 수 있습니다.',
            'Changes the look. You can switch back at any time.',
          ),
        },
        {
          name: named(speechSettingsTexts, (t) => t.title),
          where: inDisplay,
          desc: both(
            '읽어 주는 목소리와 속도, 마이크가 알아듣는 언어를 고릅니다.',
            'The voices and speed of reading aloud, and the language that the microphone listens for.',
          ),
        },
        {
          name: CONTROLS.updates,
          where: SCREENS.settings,
          desc: both(
            '새 버전이 있는지 봅니다. 스스로 설치하지는 않습니다.',
            'Tells whether there is a new version. Nothing installs itself.',
          ),
        },
      ],
    },
    {
      group: SCREENS.backup,
      items: [
        {
          name: both('다섯 단계', 'Five steps'),
          where: cloud,
          desc: both('로그인부터 자동 백업까지 차례로 안내합니다.', 'Lead from signing in to automatic backups.'),
        },
        {
          name: CONTROLS.deviceSync,
          where: cloud,
          desc: both('다른 컴퓨터와 설교를 맞춥니다.', 'Keeps your sermons in step with another computer.'),
        },
        {
          name: CONTROLS.saveBackup,
          where: inAdvanced,
          desc: both('모든 자료를 파일 하나로 저장합니다.', 'Saves all your work in one file.'),
        },
        {
          name: CONTROLS.restoreBackup,
          where: inAdvanced,
          desc: both(
            '백업 파일로 되돌립니다. 지금 자료의 사본을 먼저 만듭니다.',
            'Goes back to a backup file. A copy of your present data is made first.',
          ),
        },
        {
          name: CONTROLS.recoveryKey,
          where: inAdvanced,
          desc: both(
            '암호화한 백업을 여는 키입니다. 파일로 저장해 따로 두세요.',
            'The key to encrypted backups. Save it as a file and keep it elsewhere.',
          ),
        },
        {
          name: named(dataSettingsTexts, (t) => t.viewDbInfo),
          where: inAdvanced,
          desc: both('무엇이 얼마나 저장되어 있는지 봅니다.', 'Shows what is stored, and how much.'),
        },
      ],
    },
    {
      group: both('계정과 AI', 'Account and AI'),
      items: [
        {
          name: CONTROLS.signIn,
          where: WHERE.topBar,
          desc: both(
            '계정은 이 컴퓨터나 내가 둔 서비스에 있습니다. 켤 때마다 로그인합니다.',
            'The account lies on this computer or on your own service. You sign in at each start.',
          ),
        },
        {
          name: AI_COMMAND,
          where: WHERE.terminal,
          desc: both(
            'AI 서버를 한 번 정합니다. 서버에 키가 필요하면 --ai-key를 붙이세요.',
            'Names your AI server, once. Add --ai-key if the server wants a key.',
          ),
          tip: both(
            '음성은 --ai-speech-model, 그림은 --ai-image-model로 모델을 정합니다.',
            'Name models for voices with --ai-speech-model, and for pictures with --ai-image-model.',
          ),
        },
      ],
    },
    {
      group: SCREENS.lock,
      items: [
        {
          name: named(appLockTexts, (t) => t.useLock),
          where: SCREENS.lock,
          desc: both(
            '비밀번호나 패턴을 정하면 켜집니다. 끌 때 누릅니다.',
            'Comes on when you set a password or a pattern. Press it to switch the lock off.',
          ),
        },
        {
          name: named(appLockTexts, (t) => t.lockNow),
          where: SCREENS.lock,
          desc: both('자리를 비울 때 바로 잠급니다.', 'Locks the program when you leave your desk.'),
        },
      ],
    },
  ],
};
