import { api } from '../../api';
import { originalTexts } from '../../i18n';
import {
  base64FromBlob,
  type Cancelable,
  CodedError,
  errorInAnswer,
  isPlainObject,
  isTalk,
  listOf,
  objectInAnswer,
  pickLocaleText,
  pickLocalFiles,
  pickTexts,
  refusalWith,
  textOf,
} from '../../platform';
import { findOriginalWord, lookupStrongsEntry } from '../lexicon/lexiconSearch';
import { type OriginalLanguage, parseStrongNumber, type StrongsEntry } from '../lexicon/strongsNumber';

export interface ScriptWord {
  original: string;
  lang: OriginalLanguage;
  translation: string;
  transliteration: string;
  strong: string;
  explanation: string;
  entry?: StrongsEntry;
}

export interface ScriptReading {
  rawText: string;
  translation: string;
  words: ScriptWord[];
}

/** The AI answered, but of no use: the next picture may do better. */
export const POOR_READING = 'POOR_READING';

// Some servers drop a picture without a word, and their model would make a text up.
const prompt = () =>
  pickLocaleText(
    `이 이미지는 히브리어 또는 헬라어 성경 원문입니다. 보이는 글자만 읽고 JSON만 반환하세요.
{"rawText":"원문 전체","translation":"자연스러운 한국어 번역","words":[{"original":"원어 단어","lang":"hebrew 또는 greek","translation":"한국어 뜻","transliteration":"로마자 발음","strong":"H1234 또는 G1234","explanation":"짧은 해설"}]}
스트롱 번호를 알면 반드시 넣고, 모르면 빈 문자열로 두세요.
이미지가 없거나 히브리어·헬라어 글자가 보이지 않으면 rawText를 빈 문자열로 두세요.`,
    `This image contains Hebrew or Greek biblical text. Read only characters that are visible and return JSON only.
{"rawText":"complete original text","translation":"natural English translation","words":[{"original":"original-language word","lang":"hebrew or greek","translation":"English meaning","transliteration":"Romanized pronunciation","strong":"H1234 or G1234","explanation":"brief explanation"}]}
Include a Strong's number when known; otherwise use an empty string.
If there is no image, or no Hebrew or Greek script is visible, leave rawText empty.`,
  );

/** Small models give the fields names of their own. */
function named(fields: Readonly<Record<string, unknown>>, names: string): unknown {
  const isMeant = new RegExp(`^(?:${names})$`, 'i');
  const name = Object.keys(fields).find((given) => isMeant.test(given.replace(/[\s_-]/g, '')));
  return name && fields[name];
}

const ORIGINAL = 'original(?:word|text)?|word|form|원어|단어';
const WHOLE_TEXT = '(?:raw|original|full)?text|원문';
const WORDS = 'words|tokens|단어(?:들|목록)?';

/** Some models put the whole answer into an envelope of their own. */
const unwrapped = (answer: Record<string, unknown>): Record<string, unknown> =>
  [answer, ...Object.values(answer)]
    .filter(isPlainObject)
    .find((fields) => [WHOLE_TEXT, WORDS].some((names) => named(fields, names))) ?? answer;

/** Letters of the original, in an answer that is cut or holds nothing else. */
const SCRIPT = /[\p{Script=Greek}\p{Script=Hebrew}][\p{Script=Greek}\p{Script=Hebrew}\p{M}\s.,·;·׃־]+/u;

const isOnlyTalk = (answer: string) => isTalk(answer) && !objectInAnswer(answer) && !SCRIPT.test(answer);

export function parseScriptReading(answer: string): ScriptReading {
  const given = objectInAnswer(answer);
  const [letters] = (!given && SCRIPT.exec(answer)) || [];
  if (!given && !letters) throw new CodedError(POOR_READING, pickTexts(originalTexts).camera.notUnderstood);
  const reading = given ? unwrapped(given) : { text: letters };
  const words = listOf(named(reading, WORDS))
    .filter(isPlainObject)
    .map(
      (word): ScriptWord => ({
        original: textOf(named(word, ORIGINAL)),
        lang: /^(?:greek|grc?$|헬라|그리스)|\p{Script=Greek}/iu.test(
          textOf(named(word, 'lang(?:uage)?|언어')) || textOf(named(word, ORIGINAL)),
        )
          ? 'greek'
          : 'hebrew',
        translation: textOf(named(word, 'translation|meaning|gloss|뜻|번역')),
        transliteration: textOf(named(word, 'transliteration|pronunciation|발음|음역')),
        strong: String(named(word, "strong'?s?(?:number)?|스트롱(?:번호)?") ?? '').toUpperCase(),
        explanation: textOf(named(word, 'explanation|notes?|해설|설명')),
      }),
    )
    .filter(({ original }) => original.trim());
  return {
    rawText: textOf(named(reading, WHOLE_TEXT)) || words.map(({ original }) => original).join(' '),
    translation: textOf(named(reading, 'translation|번역')),
    words,
  };
}

/** The AI's number counts only if there is one like it in the word's language: σάρξ is no Hebrew prince. */
async function entryOfNumber({ original, strong }: ScriptWord): Promise<StrongsEntry | null> {
  const number = parseStrongNumber(strong);
  const otherScript = number?.startsWith('H') ? /\p{Script=Greek}/u : /\p{Script=Hebrew}/u;
  return number && !otherScript.test(original) ? lookupStrongsEntry(number) : null;
}

async function enrichScriptWord(word: ScriptWord): Promise<ScriptWord> {
  const named = await entryOfNumber(word);
  // A word that merely sounds alike would be another one.
  const entry = named ?? (await findOriginalWord(word.original))[0];
  const explanation = word.explanation || `${entry?.gloss ?? ''} ${entry?.definition ?? ''}`.trim();
  return { ...word, entry, explanation, strong: named ? word.strong : (entry?.strong ?? '') };
}

/** Has the AI read a picture, given as a data URL, and finds its words in the lexicon. */
export async function readOriginalScript(image: string, { signal }: Cancelable = {}): Promise<ScriptReading> {
  const { camera } = pickTexts(originalTexts);
  const [head, mimeType] = /^data:([^;]+);base64,(?=.)/.exec(image) ?? [];
  if (!head || !mimeType) throw new Error(camera.unreadable);
  const { data } = await api.generateAI(prompt(), '', {
    fileData: { mimeType, data: image.slice(head.length) },
    signal,
  });
  const answer = textOf(data.content);
  const refused = errorInAnswer(answer) ?? (isOnlyTalk(answer) ? refusalWith(answer) : null);
  if (refused) throw new CodedError(refused.code, pickLocaleText(refused.korean, refused.english));
  const reading = parseScriptReading(answer);
  if (!reading.rawText.trim()) throw new CodedError(POOR_READING, camera.noScript);
  return { ...reading, words: await Promise.all(reading.words.map(enrichScriptWord)) };
}

/** As a data URL; null when the user chooses none. */
export async function pickPhoto(): Promise<string | null> {
  const [file] = await pickLocalFiles('image/*');
  return file ? `data:${file.type};base64,${await base64FromBlob(file)}` : null;
}
