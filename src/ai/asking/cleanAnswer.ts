// What a model wrote, as plain text for a page. What no preacher would read aloud goes wherever it stands: Markdown,
// pictures, hashtags, a count of letters. What the model said to the user goes only where the marks around the text are
// missing: between them every sentence is the text's own.
import { fieldsOf, isPlainObject } from '../../platform';
import { aiAnswerToPlainText } from '../answerText';
import { textWithin } from './form';
import { withoutOwnName } from './ownName';

/** A picture can't be read aloud. */
const PICTURE = String.raw`(?:\p{Emoji_Presentation}|\p{Extended_Pictographic}\ufe0f)`;
const PICTURES = new RegExp(
  String.raw`${PICTURE}(?:[\u200d\ufe0f]|\p{Emoji_Modifier}|\p{Extended_Pictographic})*[ \t]?`,
  'gu',
);

const TABLE_RULE = /^[ \t]*\|?(?:[ \t]*:?-{2,}:?[ \t]*\|)+(?:[ \t]*:?-{2,}:?)?[ \t]*\n?/gm;
const cellsOf = (row: string): string =>
  row
    .split('|')
    .map((cell) => cell.trim())
    .filter(Boolean)
    .join(', ');

/** Images, remarks, marks of a search ("【3†source】"), and the backslash before a sign that is meant as such. */
const UNSEEN = /!\[[^\]\n]*\]\([^)\s]*\)|<!--.*?-->|【\d[^】\n]*†[^】\n]*】|\\(?=[*#_`.()[\]>~+-])/gs;

/** "~~old~~ new". The waves of "안녕하세요~~" strike nothing out. */
const STRUCK_OUT = /(?<!\S)~~(?=[^\s~]).*?(?<=[^\s~])~~(?!\S)[ \t]?/g;

/** A last line as below a post: "#설교 #은혜". */
const HASHTAGS = /\n\s*(?:#\p{L}[\p{L}\p{N}_]*\s*){2,}$/u;

/** A last line that tells the length: "(공백 포함 약 450자)", "[Word count: 165]", "(낭독 시간: 약 2분)". */
const LENGTHS = [
  /\n\s*[([][^\d\n()[\]]{0,20}[\d,]+ ?(?:자|문장|words|characters|sentences)[)\]]$/i,
  /\n\s*[([]?[^\d\n()[\]]{0,10}(?:글자 ?수|count|characters):[^\d\n]{0,10}[\d,]+ ?[^\s\d]*[)\]]?$/i,
  /\n\s*[([](?:\S+ 시간: )?약 \d+분[)\]]$/,
];

/** "[1]" behind a word, where no line of the text says what it stands for. */
const SOURCE_MARK = /(?<=[\p{L}\p{N}\p{P}])(?:[ \t](?=\[[^\]]*\](?:[\s\p{P}]|$)))?(?:\[\d{1,2}(?:, ?\d{1,2})*\])+/gu;
function withoutSourceMarks(text: string): string {
  const marked = text.replace(/\[\^(?=\d{1,2}\])/g, '[');
  return /^[ \t]*\[\d{1,2}\]/m.test(marked) ? marked : marked.replace(SOURCE_MARK, '');
}

/** Models that learned Chinese first set its wide signs between Korean words, too: "사랑，은혜。" */
const withNarrowSigns = (text: string): string =>
  text
    .replace(/[！，．：；？。、](?=\p{L})/gu, '$& ')
    .replace(/[！，．：；？（）]/g, (sign) => sign.normalize('NFKC'))
    .replace(/【(\D[^】\n]*)】/g, '[$1]')
    .replaceAll('。', '.')
    .replaceAll('、', ',');

/** A fence or the quotation marks of our prompts around the whole; some models close what they never opened. */
const withoutFrame = (text: string): string =>
  /^(```|""")(?:[a-z]*[ \t]*\n)?(.*?)(?:\1)?$/is.exec(text)?.[2] ?? text.replace(/\n"""$/, '');

const withoutLength = (text: string): string => LENGTHS.reduce((left, length) => left.replace(length, ''), text);

/** A text without the signs around and between its words. */
export function withoutSigns(given: string): string {
  const prose = withoutFrame(withNarrowSigns(given).trim())
    .trim()
    .replace(TABLE_RULE, '')
    .replace(/^[ \t]*\|.*\|[ \t]*$/gm, cellsOf)
    .replace(UNSEEN, '')
    .replace(/^([ \t]*)[■□☐☑▶▷►◆◇★☆✓✔]\ufe0f?[ \t]+/gm, '$1')
    .replace(/\[([^\]\n]+)\]\(https?:[^)\s]+\)/g, '$1')
    .replace(STRUCK_OUT, '')
    .replace(HASHTAGS, '')
    .replace(PICTURES, '');
  const text = withoutLength(aiAnswerToPlainText(withoutSourceMarks(prose)));
  if (text.includes('\n')) return text.replace(/^"([^"]+)"$/, '$1');
  // One line is no list, and a title needs no quotation marks.
  return text.replace(/^• /, '').replace(/^["“]([^"“”.,!?]{1,30})["”]$/, '$1');
}

/** "네, 요청하신 서론입니다:", "Here's a summary of your manuscript." */
const HANDED_OVER = [
  /요청하신|(?:원고|초안|[서본결]론|기도문|요약문|브리핑|버전)[을를] .*(?:작성|다듬|준비|써 |만들|완성|보내 드)/,
  /asked for:|for your sermon|\byour (?:\w+ )?(?:draft|manuscript|summary)\b|here['’]s .*(?:draft|summary).*:$/i,
];
/** "더 짧은 버전도 써 드릴까요?", "Let me know if you would like any changes." */
const OFFERED = [
  /(?:작성해|만들어) ?드릴|(?:버전|분량|수정|보완|다듬|추가[하할]|요약|짧).*(?:[해여써어] ?드(?:릴|리겠)|하신가요)/,
  /(?:버전|수정|보완|다듬|추가[하할]|되셨기를).*(?:알려|말씀해) ?주세요/,
  /(?:would you like|want|let me know|I can also|I hope this)\b.*(?:draft|version|shorter|changes|summary|helps[.!])/i,
];
const LONGEST_TALK = 200;

/** Without a first paragraph that hands the text over and a last one that offers more. */
function withoutTalk(answer: string): string {
  const says = (paragraph = '', talk: readonly RegExp[]) =>
    paragraph.length < LONGEST_TALK && talk.some((words) => words.test(paragraph));
  const paragraphs = answer.split(/\n\s*\n/);
  if (paragraphs.length > 1 && says(paragraphs[0], HANDED_OVER)) paragraphs.shift();
  if (paragraphs.length > 1 && says(paragraphs.at(-1), OFFERED)) paragraphs.pop();
  return withoutLength(paragraphs.join('\n\n'));
}

/** The text that an answer consists of. `names`: what it is called. */
export function cleanAnswer(answer: string, names: readonly string[] = []): string {
  const marked = textWithin(answer);
  const text = withoutSigns((marked ?? answer).replace(/<\/?text>/gi, ''));
  return withoutOwnName(marked === null ? withoutTalk(text) : text, names);
}

/** Takes "1. ", "2. " … out of a field that all items begin so: pages count their lists themselves. */
function withoutPlaces(items: unknown[]): unknown[] {
  const isNumbered = (name: string) =>
    items.every((item, at) => String(fieldsOf(item)[name]).startsWith(`${at + 1}. `));
  const numbered = items.length > 1 ? Object.keys(fieldsOf(items[0])).filter(isNumbered) : [];
  return numbered.reduce(
    (list, name) => list.map(fieldsOf).map((item) => ({ ...item, [name]: String(item[name]).replace(/^\d+\. /, '') })),
    items,
  );
}

/** All texts of an answer in JSON without their signs. */
export function withoutSignsDeep(value: unknown): unknown {
  if (typeof value === 'string') return withoutSigns(value);
  if (Array.isArray(value)) return withoutPlaces(value.map(withoutSignsDeep));
  if (!isPlainObject(value)) return value;
  return Object.fromEntries(Object.entries(value).map(([name, field]) => [name, withoutSignsDeep(field)]));
}
