import type { AppLocale } from '../language/appLocale';
import { chooseParticles } from '../language/particles';
import { firstHelpSentence, firstLabelLine } from './helpLabels';

/** What a control is called, what it is for, and how to use it. */
export interface HelpEntry {
  title: string;
  desc: string;
  how: string;
}

interface VerbHelp {
  /** Korean labels end with their verb, English ones begin with it. */
  label: RegExp;
  /** What follows the label in the description, and how to use the control. */
  ko: readonly [desc: string, how: string];
  en: readonly [desc: string, how: string];
}

/** The verb in a label tells what the control does, wherever it stands; the first that fits counts. */
const VERB_HELP: readonly VerbHelp[] = [
  {
    label: /열기$|^open\b/i,
    ko: ['은(는) 이름에 적힌 것을 엽니다.', '짧게 누르면 열립니다.'],
    en: [' opens what it names.', 'Tap to open it.'],
  },
  {
    label: /추가$|^add\b/i,
    ko: ['은(는) 이름에 적힌 것을 더합니다.', '짧게 누르면 더할 수 있습니다.'],
    en: [' adds what it names.', 'Tap to add it.'],
  },
  {
    label: /적용$|^apply\b/i,
    ko: ['은(는) 고른 값을 반영합니다.', '값을 고른 뒤 짧게 누르세요.'],
    en: [' applies what you chose.', 'Choose the values, then tap.'],
  },
  {
    label: /^(확인|ok|confirm)$/i,
    ko: ['은(는) 화면에 적힌 내용을 받아들입니다.', '내용을 읽어 본 뒤 짧게 누르세요.'],
    en: [' accepts what the screen says.', 'Read it, then tap.'],
  },
  {
    label: /^(완료|done|finish)$/i,
    ko: ['은(는) 지금 하던 일을 마칩니다.', '다 되었으면 짧게 누르세요.'],
    en: [' finishes what you are doing.', 'Tap when you are done.'],
  },
  {
    label: /새로 ?고침$|^(refresh|reload)\b/i,
    ko: ['은(는) 보이는 내용을 최신 상태로 바꿉니다.', '짧게 누르면 다시 불러옵니다.'],
    en: [' brings what you see up to date.', 'Tap to refresh.'],
  },
  {
    label: /^(뒤로|이전|back|previous)$/i,
    ko: ['은(는) 바로 전으로 돌아갑니다.', '짧게 누르면 돌아갑니다.'],
    en: [' goes back one step.', 'Tap to go back.'],
  },
  {
    label: /^(다음|next)$/i,
    ko: ['은(는) 그다음으로 넘어갑니다.', '짧게 누르면 넘어갑니다.'],
    en: [' goes on to what comes next.', 'Tap to go on.'],
  },
  {
    label: /(수정|편집)$|^edit\b/i,
    ko: ['은(는) 내용을 고칠 수 있게 엽니다.', '짧게 누른 뒤 고치세요.'],
    en: [' lets you make changes.', 'Tap, then make your changes.'],
  },
  {
    label: /공유$|^share\b/i,
    ko: ['은(는) 다른 앱이나 사람에게 보냅니다.', '짧게 누른 뒤 보낼 방법을 고르세요.'],
    en: [' sends it to another app or person.', 'Tap, then choose how to share.'],
  },
  {
    label: /^(정렬|sort)$/i,
    ko: ['은(는) 목록의 순서를 바꿉니다. 내용은 그대로입니다.', '짧게 누른 뒤 순서를 고르세요.'],
    en: [' changes the order of the list. The items stay the same.', 'Tap, then choose the order.'],
  },
  {
    label: /^(필터|filter)$/i,
    ko: ['은(는) 조건에 맞는 항목만 보여 줍니다.', '짧게 누른 뒤 조건을 고르세요.'],
    en: [' shows only the items that match.', 'Tap, then choose what to show.'],
  },
  {
    label: /설치$|^install\b/i,
    ko: ['은(는) 고른 것을 이 기기에 설치합니다.', '짧게 누르면 설치가 시작됩니다.'],
    en: [' installs it on this device.', 'Tap to install.'],
  },
];

/** Help built from the verb in a control's label; null when the label has none that we know. */
export function verbHelpEntry(label: string, locale: AppLocale): HelpEntry | null {
  const verb = VERB_HELP.find((help) => help.label.test(firstLabelLine(label)));
  if (!verb) return null;
  const [desc, how] = verb[locale];
  return { title: label, desc: locale === 'en' ? `“${label}”${desc}` : chooseParticles(`「${label}」${desc}`), how };
}

/** Help for any other label: all that holds for every control. */
export function genericHelpEntry(label: string, locale: AppLocale): HelpEntry {
  const title = firstHelpSentence(label);
  return locale === 'en'
    ? { title, desc: `This only opened the help: “${title}” has not run yet.`, how: 'Tap it briefly to use it.' }
    : {
        title,
        desc: chooseParticles(`도움말만 열었습니다. 「${title}」은(는) 아직 실행되지 않았습니다.`),
        how: '쓰려면 짧게 누르세요.',
      };
}
