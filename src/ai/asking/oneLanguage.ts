import { isEnglishAppLocale, isPlainObject, pickLocaleText } from '../../platform';
import { parseAiJson } from '../aiJson';
import { type AskOptions, generateAiText, lines, paragraphs } from '../aiText';
import { proseOf } from '../answerValues';
import { withoutSigns } from './cleanAnswer';
import { foreignWordsIn } from './foreignWords';
import { formRequest, text } from './form';

/** A second answer that is shorter than this share of the first has left something out. */
const LEAST_SHARE = 0.7;

/** In Korean syllables: a text has half as many of them as of Latin letters. */
const lengthOf = (words: string): number => words.length - (words.match(/\p{Script=Latin}/gu)?.length ?? 0) / 2;

/** How many characters the same text will have in the app's language. */
const ownLengthOf = (words: string): number =>
  isEnglishAppLocale() ? words.length + (words.match(/[^\p{Script=Latin}\P{L}]/gu)?.length ?? 0) : lengthOf(words);

type Texts = Readonly<Record<string, string>>;

/** Asks for these texts once more. Returns those that came whole and in one language, by their names. */
async function askAgain(mixed: Texts, options: AskOptions): Promise<Texts> {
  const names = Object.entries(mixed);
  if (!names.length) return {};
  const form = Object.fromEntries(
    names.map(([name, words]) => {
      const length = Math.ceil(ownLengthOf(words));
      return [
        name,
        text(`[${name}]를 한국어로 쓴 글, ${length}자 안팎`, `[${name}] in English, about ${length} characters`),
      ];
    }),
  );
  const prompt = lines(
    pickLocaleText(
      '아래 글에는 다른 언어의 말이 섞여 있습니다. 내용과 순서를 그대로 두고, 각 부분 전체를 한국어로만 다시 쓰십시오.',
      'The texts below slip into another language. Keep their content and order, and write each of them anew as a whole in English only.',
    ),
    ...names.map(([name, words]) => `[${name}]\n${words}`),
  );
  const { signal, run, onTokenUsage, vellicordFeature, maxOutputTokens, neutralManuscriptLanguage } = options;
  const asking = { signal, run, onTokenUsage, vellicordFeature, maxOutputTokens, neutralManuscriptLanguage, form };
  try {
    const answer = parseAiJson(await generateAiText(paragraphs(prompt, formRequest(form)), asking, true));
    const again = names.map(([name]) => [name, withoutSigns(proseOf(answer[name]).replace(`[${name}]`, ''))] as const);
    const isBetter = ([name, words]: (typeof again)[number]) =>
      lengthOf(words) >= lengthOf(mixed[name] ?? '') * LEAST_SHARE && !foreignWordsIn(words);
    return Object.fromEntries(again.filter(isBetter));
  } catch {
    // The texts stay as they are, in two languages.
    signal?.throwIfAborted();
    return {};
  }
}

function withLines(value: unknown, change: (line: string) => string, kept: readonly string[]): unknown {
  if (typeof value === 'string') return value.split('\n').map(change).join('\n');
  if (Array.isArray(value)) return value.map((item) => withLines(item, change, kept));
  if (!isPlainObject(value)) return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, field]) => [name, kept.includes(name) ? field : withLines(field, change, kept)]),
  );
}

/**
 * Models slip into another language for a word or a whole section. Such paragraphs are asked for once more, all in one
 * request. Words that stand in the prompt stay: the preacher or the Bible uses them. So do the fields in `kept`, which
 * hold names.
 */
export async function inOneLanguage<T>(
  answer: T,
  prompt: string,
  options: AskOptions,
  kept: readonly string[] = [],
): Promise<T> {
  const mixed = new Map<string, string>();
  withLines(
    answer,
    (line) => {
      const words = foreignWordsIn(line);
      if (words && !prompt.includes(words) && !mixed.has(line)) mixed.set(line, `${mixed.size + 1}`);
      return line;
    },
    kept,
  );
  const again = await askAgain(Object.fromEntries([...mixed].map(([line, name]) => [name, line])), options);
  return withLines(answer, (line) => again[mixed.get(line) ?? ''] ?? line, kept) as T;
}
