import { expect, onTestFinished, test, vi } from 'vitest';
import { installedBible } from './installedBible';
import { withTrueVerses } from './quotedVerses';

const VERSES: Readonly<Record<string, string>> = {
  '로마서 8:32':
    '자기 아들을 아끼지 아니하시고 우리 모든 사람을 위하여 내어 주신 이가 어찌 그 아들과 함께 모든 것을 우리에게 은사로 주지 아니하시겠느뇨',
  '이사야 41:10': '두려워 말라 내가 너와 함께 함이니라 놀라지 말라 나는 네 하나님이 됨이니라',
  '요한복음 3:16': '하나님이 세상을 이처럼 사랑하사 독생자를 주셨으니',
  '요 3:16-18':
    '하나님이 세상을 이처럼 사랑하사 독생자를 주셨으니 이는 저를 믿는 자마다 멸망치 않고 영생을 얻게 하려 하심이니라',
  '마태복음 28:19': '그러므로 너희는 가서 모든 족속으로 제자를 삼아 아버지와 아들과 성령의 이름으로 세례를 주고',
};

const fillBible = () =>
  installedBible.fill(async (reference) => {
    const verse = VERSES[reference];
    return verse
      ? { bible_text: verse, bible_verses: [{ ref: reference, text: verse }], versionLabel: '개역한글' }
      : null;
  });

vi.mock('../../scripture/search', () => ({
  prepareBibleSearch: async () => [
    { book: '이사야', lines: '\n41 10\t두려워 말라 내가 너와 함께 함이니라 놀라지 말라 나는 네 하나님이 됨이니라' },
    { book: '빌립보서', lines: '\n4 4\t주 안에서 항상 기뻐하라 내가 다시 말하노니 기뻐하라' },
  ],
}));

test.each([
  // As the Bible has it, also in part and with an omission.
  ['로마서 8:32은 "자기 아들을 아끼지 아니하시고"라고 합니다.', null],
  ['“자기 아들을 … 우리에게 은사로 주지 아니하시겠느뇨” (롬 8:32)', null],
  // Almost.
  [
    '사도 바울은 로마서 8장 32절에서 “자기 아들을 아끼지 않으시고 우리 모두를 위해 내어 주신 이가 모든 것을 은사로 주지 않겠느냐”고 묻습니다.',
    `사도 바울은 로마서 8장 32절에서 “${VERSES['로마서 8:32']}”고 묻습니다.`,
  ],
  [
    '16절은 "하나님께서 세상을 이처럼 사랑하셔서 독생자를 주셨다"고 합니다.',
    `16절은 "${VERSES['요한복음 3:16']}"라고 합니다.`,
  ],
  // Without a reference, from the sermon's own passage.
  [
    '주님은 "하나님이 세상을 이토록 사랑하셔서 독생자를 주셨다"고 하십니다.',
    `주님은 "${VERSES['요한복음 3:16']}"라고 하십니다.`,
  ],
  ['누군가 묻습니다. "하나님이 세상을 사랑하사 독생자를 주셨다고요?"', null],
  // Without a reference, from elsewhere.
  [
    '"두려워하지 말라 내가 너와 함께 하니 놀라지 말라 나는 너의 하나님이 됨이라"는 약속입니다.',
    '"두려워하지 말라 내가 너와 함께 하니 놀라지 말라 나는 너의 하나님이 됨이라" [확인: 이사야 41:10의 본문과 다릅니다]는 약속입니다.',
  ],
  ['"두려워 말라 내가 너와 함께 함이니라 놀라지 말라"는 약속입니다.', null],
  ['어머니는 "두려워하지 말고 다녀오너라, 내가 기다리마"라고 하셨습니다.', null],
  // Made up.
  [
    '"구하는 자에게 하늘의 창고를 여신다" (롬 8:32)',
    '"구하는 자에게 하늘의 창고를 여신다" [확인: 로마서 8:32의 본문이 아닙니다] (롬 8:32)',
  ],
  [
    '"구하는 자에게 하늘 창고를 여신다" (롬 8:99)',
    '"구하는 자에게 하늘 창고를 여신다" (롬 8:99 [확인: 성경에 없는 구절입니다])',
  ],
  // Not the Bible's.
  ['“하나님이 세상을 사랑하신다면 저도 사랑하시겠지요.” 그가 말했습니다.', null],
  ['어머니는 "괜찮다, 다시 하면 된다"고 하셨습니다.', null],
  ['3년 뒤 그는 "나는 아직도 걷고 있습니다"라고 썼습니다.', null],
])('%s', async (text, expected) => {
  onTestFinished(fillBible());
  expect(await withTrueVerses(text, { passage: '요 3:16-18' })).toBe(expected ?? text);
  // What the preacher quoted stays, from whichever Bible.
  expect(await withTrueVerses(text, { passage: '요 3:16-18', given: `원고: ${text}` })).toBe(text);
});

test.each(['마태복음 28:19', ''])('a quotation names baptism as the church does: %s', async (passage) => {
  onTestFinished(fillBible());
  localStorage.setItem('olvex_baptism_view', 'credo');
  onTestFinished(() => localStorage.removeItem('olvex_baptism_view'));
  const source = passage ? '' : '(마태복음 28:19)';
  const sermon = (word: string) =>
    `주님은 "가서 모든 족속으로 제자를 삼아 아버지와 아들과 성령의 이름으로 ${word}를 주고"${source}라고 하셨습니다. 그는 "유아세례도 받았습니다"라고 했습니다.`;
  expect(await withTrueVerses(sermon('세례'), { passage })).toBe(sermon('침례'));
  expect(await withTrueVerses(sermon('침례'), { passage })).toBe(sermon('침례'));
});
