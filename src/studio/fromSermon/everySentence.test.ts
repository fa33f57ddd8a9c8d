import fc from 'fast-check';
import { expect, test } from 'vitest';
import { DEFAULT_STUDIO_PREFS } from '../studioPrefs';
import { sermonOf } from '../testing/sermons';
import { buildRuleBasedSlideSpecs } from './ruleBasedSlides';
import { builderInputOf } from './sermonParts';

const WORDS = {
  ko: '아버지는 아들을 날마다 멀리서 기다리며 오래된 길을 바라보았고 그 밤에도 등불을 켜 두었으니 마을 사람들이 모두 보았다고'.split(
    ' ',
  ),
  en: 'the father saw him from far away and ran along the old road with a lamp while all of the village was watching'.split(
    ' ',
  ),
};
type Language = keyof typeof WORDS;

/** No two are the same: each has a number. */
const sentence = (language: Language) =>
  fc.array(fc.constantFrom(...WORDS[language]), { minLength: 2, maxLength: language === 'ko' ? 14 : 24 });
const ENDS = { ko: '갔습니다.', en: 'home.' };

interface Sermon {
  language: Language;
  /** In each paragraph its sentences; a point begins with its title. */
  paragraphs: string[][][];
  isInPoints: boolean;
}

const sermon = fc.constantFrom<Language>('ko', 'en').chain(
  (language): fc.Arbitrary<Sermon> =>
    fc.record({
      language: fc.constant(language),
      isInPoints: fc.boolean(),
      paragraphs: fc.oneof(
        fc.array(fc.array(sentence(language), { minLength: 1, maxLength: 9 }), { minLength: 4, maxLength: 50 }),
        // Some write a line for each sentence, and some no paragraphs at all.
        fc.array(fc.tuple(sentence(language)), { minLength: 4, maxLength: 150 }),
        fc.tuple(fc.array(sentence(language), { minLength: 4, maxLength: 150 })),
      ),
    }),
);

const said = ({ language, paragraphs }: Sermon): string[][] =>
  paragraphs.map((sentences, at) =>
    sentences.map((words, i) => `${language === 'ko' ? '제' : 'No'}${at}x${i} ${words.join(' ')} ${ENDS[language]}`),
  );

function slidesOf(paragraphs: readonly string[][], { isInPoints }: Sermon) {
  const lines = paragraphs.map((sentences) => sentences.join(' '));
  const third = Math.ceil(lines.length / 3);
  const manuscript = lines.flatMap((line, at) =>
    isInPoints && lines.length > 5 && at % third === 0 ? [`${at / third + 1}. 길 ${at}`, line] : line,
  );
  const input = builderInputOf(sermonOf(manuscript), DEFAULT_STUDIO_PREFS.include);
  return buildRuleBasedSlideSpecs(input)
    .filter(({ intent }) => !['title', 'verse', 'pillars'].includes(intent))
    .map(({ content }) => content.items.map(({ text }) => text).join(' '));
}

/** Mostly it is one or two. */
const MOST_CHANGED = 12;

const lettersOf = (texts: readonly string[]) => texts.join('').replace(/[\s…,;:—]/g, '');

test('every sentence of a sermon stands on a slide, once and in order', () =>
  fc.assert(
    fc.property(sermon, (given) => {
      const paragraphs = said(given);
      expect(lettersOf(slidesOf(paragraphs, given))).toBe(lettersOf(paragraphs.flat()));
    }),
  ));

test('one more sentence changes the slides around it only', () =>
  fc.assert(
    fc.property(sermon, fc.nat(), fc.nat(), (given, a, b) => {
      const paragraphs = said(given);
      const at = a % paragraphs.length;
      const more = paragraphs.map((sentences, i) =>
        i === at
          ? sentences.toSpliced(b % (sentences.length + 1), 0, '새로 쓴 한 문장이 여기에 더 있습니다.')
          : sentences,
      );
      const [before, after] = [slidesOf(paragraphs, given), slidesOf(more, given)];
      const first = after.findIndex((slide, i) => slide !== before[i]);
      const last = after.findLastIndex((slide, i) => slide !== before[i - after.length + before.length]);
      expect(last - first).toBeLessThan(MOST_CHANGED);
    }),
  ));
