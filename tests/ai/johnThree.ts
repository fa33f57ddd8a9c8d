import { onTestFinished } from 'vitest';
import { installedBible } from '../../src/ai/scripture/installedBible';

export const JOHN_3_16 = {
  ko: '하나님이 세상을 이처럼 사랑하사 독생자를 주셨으니 이는 저를 믿는 자마다 멸망치 않고 영생을 얻게 하려 하심이니라',
  en: 'For God so loved the world, that he gave his only begotten Son, that whosoever believeth in him should not perish, but have everlasting life.',
};

/** Until this test ends, the installed Bible holds this one verse. */
export function installJohn3(language: keyof typeof JOHN_3_16 = 'ko'): void {
  const text = JOHN_3_16[language];
  const ref = { ko: '요한복음 3:16', en: 'John 3:16' }[language];
  onTestFinished(
    installedBible.fill(async (reference) =>
      /3:16/.test(reference) ? { bible_text: `16 ${text}`, bible_verses: [{ ref, text }], versionLabel: 'KRV' } : null,
    ),
  );
}
