import type { AppLocale } from '../language/appLocale';
import { chooseParticles } from '../language/particles';
import { firstHelpSentence, normalizeHelpLabel } from './helpLabels';

/** What a control is called, what it is for, and how to use it. */
export interface HelpEntry {
  title: string;
  desc: string;
  how: string;
}

interface VerbHelp {
  words: readonly string[];
  /** A word that is too short to look for inside longer labels. */
  equals?: string;
  /** What follows the label in the description, and how to use the control. */
  ko: readonly [desc: string, how: string];
  en: readonly [desc: string, how: string];
}

/** The verb in a label tells what the control does; the first that fits counts. */
const VERB_HELP: readonly VerbHelp[] = [
  {
    words: ['열기', 'open'],
    ko: ['은 고른 설교나 자료를 바로 열어 이어서 보고 고칠 수 있게 합니다.', '짧게 누르면 해당 내용이 열립니다.'],
    en: [' opens the selected sermon or resource so you can keep reading or editing it.', 'Tap to open it.'],
  },
  {
    words: ['추가', 'add', 'newitem'],
    ko: [
      '은 목록에 새 항목을 하나 더 넣습니다. 빈 칸이 열리면 이름이나 내용을 적으면 됩니다.',
      '짧게 누르면 새 항목을 만드는 칸이 열립니다.',
    ],
    en: [' adds a new item. Fill in the name or content when the blank fields appear.', 'Tap to start a new item.'],
  },
  {
    words: ['적용', 'apply'],
    ko: ['은 지금 고른 값이나 설정을 화면에 바로 반영합니다.', '값을 바꾼 뒤 짧게 누르면 적용됩니다.'],
    en: [' applies the values you just chose so the screen updates.', 'Change the values, then tap to apply.'],
  },
  {
    words: ['확인', 'confirm'],
    equals: 'ok',
    ko: ['은 지금까지 고른 내용을 확정하고 다음 단계로 넘어갑니다.', '내용을 확인한 뒤 짧게 누르면 됩니다.'],
    en: [' confirms what you chose and continues to the next step.', 'Review the content, then tap.'],
  },
  {
    words: ['완료', 'done', 'finish'],
    ko: ['은 지금 작업을 마치고 결과를 저장하거나 이전 화면으로 돌아갑니다.', '짧게 누르면 작업이 끝납니다.'],
    en: [' finishes this step and saves or returns to the previous screen.', 'Tap when you are done.'],
  },
  {
    words: ['새로고침', 'refresh', 'reload', '갱신'],
    ko: ['은 화면 내용을 다시 불러와 가장 최근 상태로 맞춥니다.', '짧게 누르면 목록이 다시 불러와집니다.'],
    en: [' reloads the screen so you see the latest content.', 'Tap to refresh.'],
  },
  {
    words: ['뒤로', '이전'],
    equals: 'back',
    ko: [
      '은 바로 앞 화면으로 돌아갑니다. 작성 중인 내용은 그대로 남아 있습니다.',
      '짧게 누르면 이전 화면으로 돌아갑니다.',
    ],
    en: [' goes back to the previous screen. Your draft stays as it is.', 'Tap to go back.'],
  },
  {
    words: ['다음'],
    equals: 'next',
    ko: ['은 지금 단계의 다음 화면으로 넘어갑니다. 앞에서 고른 값이 이어집니다.', '짧게 누르면 다음 단계가 열립니다.'],
    en: [' moves to the next step, keeping what you already chose.', 'Tap to continue.'],
  },
  {
    words: ['수정', '편집', 'edit'],
    ko: ['은 선택한 내용을 고칠 수 있는 편집 화면을 엽니다.', '짧게 누르면 편집이 시작됩니다. 고친 뒤 저장하세요.'],
    en: [' opens the selected item so you can edit it.', 'Tap to edit, then save your changes.'],
  },
  {
    words: ['공유', 'share'],
    ko: [
      '은 지금 보고 있는 내용을 다른 앱이나 사람에게 보낼 수 있게 합니다.',
      '짧게 누르면 공유할 방법을 고를 수 있습니다.',
    ],
    en: [' lets you send this content to another app or person.', 'Tap, then choose how to share.'],
  },
  {
    words: ['정렬', 'sort'],
    ko: [
      '은 목록을 이름·날짜 같은 기준으로 다시 늘어놓습니다. 내용은 바뀌지 않습니다.',
      '짧게 누르면 정렬 기준이 바뀝니다.',
    ],
    en: [' reorders the list by name or date. The items themselves stay the same.', 'Tap to change the sort order.'],
  },
  {
    words: ['필터', 'filter'],
    ko: ['은 보고 싶은 항목만 남기고 나머지를 가립니다.', '짧게 누르면 조건을 고를 수 있습니다.'],
    en: [' hides items you do not need so only the matching ones remain.', 'Tap to choose a filter.'],
  },
  {
    words: ['설치', 'install'],
    ko: [
      '은 고른 성경이나 자료를 이 기기에 넣어 오프라인에서도 쓰게 합니다.',
      '항목을 고른 뒤 짧게 누르면 설치가 시작됩니다.',
    ],
    en: [
      ' installs the selected Bibles or resources on this device for offline use.',
      'Select items, then tap to install.',
    ],
  },
];

/** Help built from the verb in a control's label; null when the label has none that we know. */
export function verbHelpEntry(label: string, locale: AppLocale): HelpEntry | null {
  const name = normalizeHelpLabel(label);
  const verb = VERB_HELP.find(({ words, equals }) => name === equals || words.some((word) => name.includes(word)));
  if (!verb) return null;
  const [desc, how] = verb[locale];
  return { title: label, desc: `「${label}」${desc}`, how };
}

/** Help for any other label. */
export function genericHelpEntry(label: string, locale: AppLocale): HelpEntry {
  const title = firstHelpSentence(label);
  return locale === 'en'
    ? {
        title,
        desc: `「${title}」 runs this step on the current screen so you can continue sermon prep or Bible study.`,
        how: `Tap 「${title}」 to run it, then follow the next screen.`,
      }
    : {
        title,
        desc: chooseParticles(
          `「${title}」을(를) 누르면 이 화면에서 그 기능이 바로 실행됩니다. 이어지는 목록이나 입력란에서 다음 단계를 진행하면 됩니다.`,
        ),
        how: chooseParticles(`짧게 누르면 「${title}」이(가) 실행됩니다. 화면에 나타나는 다음 안내를 따라가면 됩니다.`),
      };
}
