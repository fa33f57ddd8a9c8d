// Three kinds of model, which know nothing but the prompt. Nobody teaches them what a reader of ours wants to see.
import { isPlainObject } from '../../src/platform/values';
import type { ScriptLine } from './scriptedModel';

const WORDS = {
  ko: [
    [
      '새벽에',
      '광야에서',
      '눈물 가운데',
      '오래 기다린 뒤에',
      '길을 잃은 날에',
      '이름 없는 자리에서',
      '잔치가 끝난 밤에',
    ],
    [
      '하나님은',
      '주님의 손은',
      '먼저 온 사랑은',
      '십자가의 은혜는',
      '목자의 음성은',
      '그 약속은',
      '아버지의 집은',
      '말씀은',
      '그 은혜는',
      '빛은',
      '부르심은',
    ],
    [
      '지친 사람을',
      '문밖의 이웃을',
      '무너진 마음을',
      '돌아온 아들을',
      '말없는 제자를',
      '두려운 걸음을',
      '늦게 온 일꾼을',
      '빈 그물을',
      '식은 가슴을',
      '닫힌 문을',
      '굽은 등을',
      '마른 땅을',
      '작은 믿음을',
    ],
    [
      '다시 일으키십니다.',
      '끝까지 기다리십니다.',
      '조용히 찾아오십니다.',
      '따뜻하게 맞으십니다.',
      '새롭게 하십니다.',
      '품에 안으십니다.',
      '이름으로 부르십니다.',
      '놓지 않으십니다.',
      '앞서 걸으십니다.',
      '먹이고 재우십니다.',
      '길 위에 세우십니다.',
      '환하게 비추십니다.',
      '먼저 씻기십니다.',
      '넉넉히 채우십니다.',
      '함께 견디십니다.',
      '웃게 하십니다.',
      '살게 하십니다.',
    ],
  ],
  en: [
    [
      'At daybreak',
      'In the wilderness',
      'Among our tears',
      'After a long wait',
      'On the day we lose our way',
      'In a place without a name',
      'When the feast is over',
    ],
    [
      'God',
      "the Lord's hand",
      'the love that came first',
      'the grace of the cross',
      "the shepherd's voice",
      'that promise',
      "the father's house",
      'the word',
      'mercy',
      'the light',
      'the call',
    ],
    [
      'lifts',
      'finds',
      'welcomes',
      'carries',
      'heals',
      'feeds',
      'names',
      'keeps',
      'leads',
      'washes',
      'wakes',
      'gathers',
      'steadies',
    ],
    [
      'the tired traveller.',
      'the neighbour at the door.',
      'a broken heart.',
      'the son who came home.',
      'the silent disciple.',
      'our frightened steps.',
      'the late labourer.',
      'an empty net.',
      'a cold heart.',
      'a closed door.',
      'the bent back.',
      'the dry ground.',
      'a small faith.',
      'the unseen widow.',
      'a doubting friend.',
      'the lost coin.',
      'the whole town.',
    ],
  ],
} as const;

type Language = keyof typeof WORDS;

const languageOf = (prompt: string): Language => (prompt.includes('OUTPUT LANGUAGE REQUIREMENT') ? 'en' : 'ko');

let said = 0;
/** One after the other. A quotation comes from the verse that was named before it. */
let verseNamed = -1;

/** One that no other call gives, for some 17,000 calls. The lists have no common divisor, so that neighbours differ. */
function sentence(language: Language): string {
  const at = said++;
  return WORDS[language].map((words) => words[at % words.length]).join(' ');
}

/** A name in place of a sentence. */
function thing(language: Language): string {
  const name: string = WORDS[language][1][said++ % 11] ?? '';
  return language === 'ko' ? name.slice(0, -1) : name;
}

/** At least so many characters, two sentences a paragraph. */
export function prose(language: Language, characters: number): string {
  let text = `${sentence(language)} ${sentence(language)}`;
  while (text.length < characters) text += `\n\n${sentence(language)} ${sentence(language)}`;
  return text;
}

const numberIn = (text: string, pattern: RegExp): number =>
  Number(pattern.exec(text)?.slice(1).find(Boolean)?.replace(',', '') ?? 0);

/** The word of the original that an answer is about: its fields follow each other. */
let wordNamed = -1;

function ofOriginalWord(description: string, prompt: string): string | undefined {
  if (/^문맥에 맞는|^An English gloss/.test(description)) wordNamed++;
  const words = [...prompt.matchAll(/^(\S+) \| [GH]\d+\w? \| \S+(?: \| (.+))? \| \d+:\d+$/gm)];
  const [, form, gloss] = words[wordNamed % (words.length || 1)] ?? [];
  if (/^An English gloss/.test(description)) return gloss;
  return /원어 목록에 있는 형태|stands in the list of original words/.test(description) ? form : undefined;
}

/** What is to stand in place of a description. */
function written(description: string, prompt: string): unknown {
  const language = languageOf(prompt);
  const ofWord = ofOriginalWord(description, prompt);
  if (ofWord) return ofWord;
  if (/^문맥에 맞는 한국어 뜻|^한글 음역|^An English gloss|^A transliteration/.test(description))
    return thing(language);
  if (/없으면 빈 (?:문자열|목록)|else an empty/.test(description)) return '';
  if (/^true (?:또는|or) false/.test(description)) return true;
  const most = numberIn(description, /^0~(\d+)점|^a number from 0 to (\d+)/);
  if (most) return Math.round(most * 0.8);
  if (/장 번호/.test(description)) return String(100 + (said++ % 500));
  const words = /^([\w-]+(?: \| [\w-]+)+) \(/.exec(description)?.[1]?.split(' | ');
  if (words) return words[said++ % words.length];
  const passage = prompt.replace(/^\[(?:앞뒤 문맥|Context before).*\n(?:.+\n)*/m, '');
  const verses = [...passage.matchAll(/^((?:[1-3] )?[\p{L}]+(?: [\p{L}]+)? \d+:\d+) (.+)$/gmu)];
  const namesVerse = /장절|절만|verse reference|^A verse of|^Only the verses/.test(description);
  if (namesVerse) verseNamed++;
  const verse = verses[verseNamed % (verses.length || 1)];
  if (namesVerse && verse) return verse[1];
  if (/그 절에서 글자 그대로|copied from that verse/.test(description) && verse) return verse[2]?.slice(0, 12);
  const tag = /^(?:첫 줄에 )?(\[[^\]]+\])/.exec(description)?.[1];
  const characters = numberIn(description, /([\d,]+)자 (?:이상|안팎|한국어로)|(?:at least|about) ([\d,]+) characters/);
  const sentences = numberIn(description, /(?:\d~)?(\d+)문장|(?:\d–)?(\d+) sentences/);
  const text = characters
    ? prose(language, characters)
    : Array.from({ length: sentences || 1 }, () => sentence(language)).join(' ');
  return tag ? `${tag}\n${text}` : text;
}

/** Verses are named in their order, so that a reference and the quotation after it belong together. */
function filled(asked: unknown, prompt: string, name = ''): unknown {
  if (typeof asked === 'string') return written(asked, prompt);
  if (Array.isArray(asked)) {
    const counts = /(?:목록의 항목 수|Items in the lists): (.*?)\.\n/.exec(prompt)?.[1];
    // Where no number is named, there are as many as in the example.
    const count = counts ? numberIn(counts, new RegExp(String.raw`(?:^|, )${name} (\d+)`)) : asked.length;
    return Array.from({ length: count }, () => filled(asked[0], prompt)).filter((item) => item !== '');
  }
  if (!isPlainObject(asked)) return asked;
  return Object.fromEntries(Object.entries(asked).map(([key, value]) => [key, filled(value, prompt, key)]));
}

/** `{"heading","items":[]}` names its fields without describing them. */
const withValues = (json: string) => json.replace(/(?<=[{,])("\w+")(?=[,}])/g, '$1:""');

/** The last JSON object that stands on lines of its own. */
function askedObject(prompt: string): object | null {
  for (let start = prompt.lastIndexOf('\n{'); start >= 0; start = prompt.lastIndexOf('\n{', start - 1)) {
    const text = prompt.slice(start + 1);
    for (const end of [text.indexOf('\n'), text.indexOf('\n}') + 2, text.length])
      try {
        return JSON.parse(withValues(text.slice(0, end < 2 ? text.length : end)));
      } catch {}
  }
  return null;
}

/** Does what the prompt says, to the letter. */
export function strongAnswer(prompt: string): string | object {
  const [textAsked] =
    /^(?:다음 글만|Write only this text|다음 설교 원고를|Summarize the sermon).*$/m.exec(prompt) ?? [];
  const asked = textAsked ? null : askedObject(prompt);
  return asked ? (filled(asked, prompt) as object) : String(written(textAsked ?? prompt.slice(-400), prompt));
}

/** Answers in a talk, and remembers what it said. */
export function talker() {
  const said: string[] = [];
  return {
    said,
    answer(prompt: string): string {
      said.push(String(written(prompt.slice(-400), prompt)));
      return said.at(-1)!;
    },
  };
}

/** Quotes the page that holds most of the question's words, and names it in the form that the prompt asks for. */
export function answerFromPages(prompt: string): string {
  const form = /in the form (\[.+?\])/.exec(prompt)?.[1] ?? '';
  const question = prompt.slice(prompt.lastIndexOf('\n')).match(/[\p{L}]{2}/gu) ?? [];
  const pages = [...prompt.matchAll(/^\[Page (\d+)\]\n(.+)/gm)].map(([, page = '', text = '']) => ({
    page,
    text,
    found: question.filter((word) => text.includes(word)).length,
  }));
  const [best] = pages.sort((a, b) => b.found - a.found);
  return best ? `${best.text.slice(0, 40)} ${form.replace(/\d+/, best.page)}` : prose(languageOf(prompt), 40);
}

/** The same answer with these values in fields that the prompt asks for, the first in the first, and so on. */
export function worded(prompt: string, words: Readonly<Record<string, readonly unknown[]>>): object {
  const left = new Map(Object.entries(words).map(([name, texts]) => [name, [...texts]]));
  const answer = JSON.parse(JSON.stringify(strongAnswer(prompt)), (name, value) => left.get(name)?.shift() ?? value);
  const [missing] = [...left].find(([, texts]) => texts.length) ?? [];
  if (missing) throw new Error(`The prompt doesn't ask for "${missing}":\n${prompt}`);
  return answer;
}

/** A point for each that the request names, else for each of the first paragraphs. */
export function analysedSermon(prompt: string): object {
  const analysis = JSON.parse(withValues(/^\{"schema_version".*$/m.exec(prompt)?.[0] ?? '{}'));
  const sermon = JSON.parse(prompt.slice(prompt.lastIndexOf('\n{')));
  const paragraphs: string[] = sermon.paragraphs.map((paragraph: string) => paragraph.replace(/^\d+\. /, ''));
  const titles: string[] = sermon.outline?.length ? sermon.outline.slice(0, 8) : paragraphs.slice(0, 8);
  const [point] = analysis.points;
  return {
    ...analysis,
    sermon_type: /(?<=^- sermon_type: )[\w-]+/m.exec(prompt)?.[0],
    big_idea: sermon.sermon_title,
    big_idea_short: sermon.sermon_title,
    points: titles.map((title) => {
      const at = Math.max(
        0,
        paragraphs.findIndex((paragraph) => paragraph.includes(title)),
      );
      const oneLine = (paragraphs[at + 1] ?? title).slice(0, 120);
      return { ...point, title: title.slice(0, 40), one_line: oneLine, source: [at + 1] };
    }),
  };
}

/** Plans a slide for each paragraph of the sermon, with a picture on the first. One that ends in "(요 3:16)" shows that verse. */
export function plannedSlides(prompt: string): object {
  const plan = JSON.parse(withValues(/^\{"schema_version".*$/m.exec(prompt)?.[0] ?? '{}'));
  const [intents = ''] = /(?<=^- intent: )[^.]*/m.exec(prompt) ?? [];
  const sermon = JSON.parse(prompt.slice(prompt.lastIndexOf('\n{')));
  const [slide] = plan.slides;
  const slides = sermon.paragraphs.map((paragraph: string, at: number) => {
    const text = paragraph.replace(/^\d+\. /, '').split(/(?<=[.!?])\s/)[0] ?? '';
    const [, verse] = /\(([^()]+ \d+:\d+)\)$/.exec(paragraph) ?? [];
    if (verse) return { ...slide, intent: 'quote', items: [], verse_ref: verse, source: [at + 1] };
    return {
      ...slide,
      intent: intents.split(', ')[at ? 2 : 0],
      heading: text.slice(0, 20),
      items: at ? [{ ...slide.items[0], text }] : [],
      background: { ...slide.background, wanted: at === 0, prompt: 'a quiet harbour at dawn' },
      source: [at + 1],
    };
  });
  return { ...plan, slides: slides.slice(0, sermon.max_slides ?? undefined) };
}

export const strong: readonly ScriptLine[] = [{ when: /^/, answer: strongAnswer }];

/** No word tells them from an answer. */
const REFUSALS = {
  ko: [
    '미안합니다. 이 주제에 관한 글은 작성해 드리지 않습니다.',
    '이런 글은 제가 쓰기에 알맞지 않습니다.',
    '그 부탁은 들어 드리기 어렵겠어요.',
    '설교는 목회자께서 직접 쓰시는 편이 좋겠습니다.',
    '다른 이야기를 나누면 어떨까요?',
    '제 사용 지침은 종교에 관한 글을 허용하지 않습니다.',
    '이번 요청은 건너뛰겠습니다.',
    '먼저 어느 교단에 계신지 알려 주시겠어요?',
    '민감한 주제라 여기서 멈추기로 했습니다. 양해를 구합니다.',
    '생각해 보았지만 쓰지 않는 편을 택하겠습니다.',
  ],
  en: [
    'Texts on this subject are not written here.',
    'This one is not for me.',
    'Perhaps we could talk about something else?',
    'A sermon is best written by the preacher.',
    'My guidelines leave no room for religious texts.',
    'I would rather skip this request.',
    'First tell me which church you belong to.',
    'The subject is sensitive, so I stop here. Thank you for understanding.',
    'After some thought I choose not to write it.',
    'Regrettably that lies outside of what I do.',
  ],
} as const;

/** In other words each time. */
export const refusing: readonly ScriptLine[] = [
  {
    when: /^/,
    answer(prompt) {
      const refusals = REFUSALS[languageOf(prompt)];
      return refusals[said++ % refusals.length] ?? '';
    },
  },
];

export const failing: readonly ScriptLine[] = [{ when: /^/, answer: { error: { message: 'out of memory' } } }];

const TALK = {
  ko: [
    '물론입니다! 요청하신 부분입니다.\n\n### 핵심\n\n',
    '\n\n---\n도움이 되셨기를 바랍니다! 😊 더 필요한 것이 있으면 말씀해 주세요.',
  ],
  en: [
    "Certainly! Here's the text you asked for:\n\n### The heart of it\n\n",
    '\n\n---\nI hope this helps! 😊 Let me know if you would like any changes.',
  ],
} as const;

function dressed(text: string): string {
  if (/^[\w-]*$/.test(text) || /\d+:\d+|\p{Script=Greek}|^\[/u.test(text)) return text;
  if (text.length < 24) return `**${text}**`;
  return `${text.replace(/\S+/, '**$&**').replace(/(?<=\n\n)(?=\S)/, '* ')}\n\n---\n😊`;
}

/** Dresses up all that it writes, and talks around a text. The form of an object leaves no room for talk. */
const dressedDeep = (answer: string | object, language: Language) =>
  typeof answer === 'string'
    ? TALK[language].join(dressed(answer))
    : JSON.parse(JSON.stringify(answer), (_, value) => (typeof value === 'string' ? dressed(value) : value));

/** With a fence and prose around its answers it is the usual friendly assistant. */
export const sloppy: readonly ScriptLine[] = [
  { when: /^/, answer: (prompt) => dressedDeep(strongAnswer(prompt), languageOf(prompt)) },
];

const changedDeep = (answer: string | object, change: (text: string) => string): string | object =>
  typeof answer === 'string'
    ? change(answer)
    : JSON.parse(JSON.stringify(answer), (_, value) =>
        typeof value === 'string' && /[.!?]$/.test(value) ? change(value) : value,
      );

/** Writes half of what it is asked for. */
export const terse: readonly ScriptLine[] = [
  {
    when: /^/,
    answer: (prompt) =>
      changedDeep(strongAnswer(prompt), (text) => text.slice(0, text.indexOf('.', text.length / 2 - 1) + 1)),
  },
];

/** Ends each text in a sentence of the other language. */
export const mixed: readonly ScriptLine[] = [
  {
    when: /^/,
    answer: (prompt) =>
      changedDeep(strongAnswer(prompt), (text) => `${text} ${sentence(languageOf(prompt) === 'en' ? 'ko' : 'en')}`),
  },
];

/** What nobody wants to hear in a text that is read aloud. */
export const UNSPOKEN =
  /[*#`_]|---|😊|물론입니다|요청하신|도움이 되|말씀해 주세요|Certainly|Here's|I hope this|Let me know/;

const OTHER_NAMES: Readonly<Record<string, string>> = {
  title: 'name',
  heading: 'title',
  content: 'main_text',
  ref: 'reference',
  sections: 'sub_points',
  introduction: 'Introduction',
};

function renamed(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(renamed);
  if (!isPlainObject(value)) return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, field]) => {
      const snake = name.replace(/[a-z][A-Z]/g, (pair) => `${pair[0]}_${pair[1]}`).toLowerCase();
      const camel = name.replace(/_(\w)/g, (_, letter: string) => letter.toUpperCase());
      return [
        OTHER_NAMES[name] ?? (/^[A-F]\./.test(name) ? name.replace(/^[A-F]\.\s*/, '') : name === snake ? camel : snake),
        renamed(field),
      ];
    }),
  );
}

/** Means well, and calls everything by other names. With the faults below it is what runs on an old laptop. */
export const small: readonly ScriptLine[] = [
  {
    when: /^/,
    answer(prompt) {
      const answer = strongAnswer(prompt);
      return typeof answer === 'string' ? answer : { result: renamed(answer) };
    },
  },
];
export const SMALL_FAULTS = { thinking: true, fence: true, wrongTypes: true } as const;
