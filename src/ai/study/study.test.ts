/*
 * Runs the study tasks and the sermon summary against scripted models, and checks both what they
 * return and what they asked. A test sets the locale and the installed Bible where they matter,
 * hands `scriptGateway` a list of rules, and then starts the task. Each rule pairs a pattern for
 * the prompt with an answer; specific rules stand ahead of `/^/`, which fits every prompt. The
 * gateway collects the prompts, so their number shows whether something was asked again. Its
 * `script` and `faults` can be changed between two calls of one test.
 */
import { expect, test, vi } from 'vitest';
import { installJohn3, JOHN_3_16 } from '../../../tests/ai/johnThree';
import {
  failing,
  mixed,
  prose,
  refusing,
  SMALL_FAULTS,
  sloppy,
  small,
  strong,
  strongAnswer,
  terse,
  UNSPOKEN,
  worded,
} from '../../../tests/ai/models';
import { scriptGateway } from '../../../tests/ai/scriptedGateway';
import type { ScriptLine } from '../../../tests/ai/scriptedModel';
import { api } from '../../api';
import { textsIn } from '../../platform';
import { onThisDevice } from '../../platform/testing';
import { readGenerationProgress } from '../aiProgress';
import { foreignWordsIn } from '../asking/foreignWords';
import { isFilled } from '../asking/form';
import { summarizeSermon } from '../sermonSummary';
import { generateDictionaryEntry } from './dictionaryEntry';
import { generateIllustrationMaterials } from './illustrations';
import { analyzeBible } from './passageAnalysis';
import { webResearch } from './webBriefing';

onThisDevice();

/**
 * The `query` of a record is the range just as it was passed to `analyzeBible`, so the tests look
 * for '요 3:16' and not for the full name of the book.
 */
const savedRanges = async () => (await api.getRecords('bible_analyze')).data.map(({ query }) => query);

/**
 * Functions rather than promises, so that nothing is asked before a test has set up its locale,
 * Bible and model.
 */
const TASKS = {
  analysis: () => analyzeBible('요 3:16', {}, ''),
  dictionary: () => generateDictionaryEntry('헤세드'),
  illustrations: () => generateIllustrationMaterials({ topic: '용서' }),
  briefing: () => webResearch({ query: '용서' }),
};
/**
 * `toMatchObject` compares `length` like any other property, so these numbers are exact: six
 * examples would fail against five. One key verse is expected because the analysed passage is a
 * single verse. The empty `sources` demands an empty list.
 */
const LEAST: Record<keyof typeof TASKS, object> = {
  analysis: { historical_context: { length: 5 }, word_studies: { length: 6 }, core_verses: { length: 1 } },
  dictionary: { biblicalExamples: { length: 5 } },
  illustrations: { items: { length: 5 } },
  briefing: { sources: [] },
};
/**
 * `Object.keys` is typed as `string[]`; the cast lets `TASKS[task]` and `LEAST[task]` be indexed.
 */
const tasks = Object.keys(TASKS) as (keyof typeof TASKS)[];
/**
 * Goes down through objects and lists to their single values. False counts as filled, since a flag
 * may rightly say no. An empty list passes, because `every` holds for no elements; the lengths in
 * `LEAST` are what catch a missing list.
 */
const everyField = (value: unknown): boolean =>
  typeof value === 'object' && value ? Object.values(value).every(everyField) : isFilled(value) || value === false;

test.each(tasks.flatMap((task) => (['ko', 'en'] as const).map((language) => [task, language] as const)))(
  '%s is complete with a model that obeys, in %s',
  async (task, language) => {
    localStorage.setItem('halvenmoor_app_locale', language);
    installJohn3(language);
    const model = scriptGateway(strong);
    const { data } = await TASKS[task]();
    expect(data).toMatchObject(LEAST[task]);
    // These four are set aside before the check; every other field of the result has to be filled
    // at every depth.
    const { researchEvidence, webResearch, derivatives, geographicContext, ...fields }: Record<string, unknown> = data;
    // Compares the unfilled entries with an empty list, so that a failure names the fields and
    // their values.
    expect(Object.entries(fields).filter(([, value]) => !everyField(value))).toEqual([]);
    // An analysis is split into three studies, each with its own prompt. The exact count also
    // proves that a good answer is not asked for a second time.
    expect(model.prompts.length).toBe(task === 'analysis' ? 3 : 1);
  },
);

test.each(tasks)('%s uses what a small model calls by other names', async (task) => {
  installJohn3();
  scriptGateway(small).faults = SMALL_FAULTS;
  const { data } = await TASKS[task]();
  expect(data).toMatchObject(LEAST[task]);
});

test.each(tasks.flatMap((task) => (['ko', 'en'] as const).map((language) => [task, language] as const)))(
  '%s can be read aloud, whatever a friendly model writes around its words, in %s',
  async (task, language) => {
    localStorage.setItem('halvenmoor_app_locale', language);
    installJohn3(language);
    scriptGateway(sloppy).faults = { fence: true, prose: true };
    const { data } = await TASKS[task]();
    expect(data).toMatchObject(LEAST[task]);
    const { researchEvidence, ...fields }: Record<string, unknown> = data;
    // Only texts with white space are examined. Values of a single piece, such as an id, are not
    // sentences to be read aloud.
    expect(textsIn(fields).filter((text) => UNSPOKEN.test(text) && /\s/.test(text))).toEqual([]);
  },
);

test.each(tasks)('%s by a model that writes half as much, or slips into English, is still an answer', async (task) => {
  installJohn3();
  for (const script of [terse, mixed]) {
    scriptGateway(script);
    expect((await TASKS[task]()).data).toMatchObject(LEAST[task]);
  }
});

test.each(
  tasks.flatMap((task) => [
    [task, refusing, 'AI_ANSWER_REFUSED'] as const,
    [task, failing, 'AI_ANSWER_ERROR'] as const,
    [task, [{ when: /^/, answer: {} }] as readonly ScriptLine[], 'AI_ANSWER_UNREADABLE'] as const,
  ]),
)('%s of %j ends as %s', async (task, script, code) => {
  const model = scriptGateway(script);
  // Taken before the task, because records of earlier tests may still be there; what counts is
  // that none was added.
  const before = await savedRanges();
  await expect(TASKS[task]()).rejects.toMatchObject({ code });
  // A whole analysis takes three prompts, so a bound of two means that a refusal or an error ends
  // it before all its studies have been asked.
  expect(model.prompts.length).toBeLessThanOrEqual(code === 'AI_ANSWER_UNREADABLE' ? 3 : 2);
  expect(await savedRanges()).toEqual(before);
});

test.each(tasks.flatMap((task) => (['ko', 'en'] as const).map((language) => [task, language] as const)))(
  '%s is asked once more for what slips into another language, in %s',
  async (task, language) => {
    localStorage.setItem('halvenmoor_app_locale', language);
    installJohn3(language);
    const isAgain = /다른 언어의 말이|slip into another language/;
    // The rule for the second request must come first, since the prompts that ask again would
    // otherwise be answered in mixed language too.
    const model = scriptGateway([{ when: isAgain, answer: strongAnswer }, ...mixed]);
    const { data } = await TASKS[task]();
    // These fields may hold another language by right: a book keeps its title, and a Korean
    // pronunciation stays Korean in an English entry.
    const isName = (field: string) => /^(?:source|citation|koreanPronunciation|translationMatchKo)$/.test(field);
    // The replacer blanks the name fields at any depth, and parsing gives a copy, so `data` itself
    // stays as it was.
    const shown = JSON.parse(JSON.stringify(data, (field, value) => (isName(field) ? '' : value)));
    // Lines of nine characters or fewer are left out, which spares short entries such as a single
    // original word.
    const sentences = textsIn(shown).flatMap((text) => text.split('\n').filter((line) => line.length > 9));
    expect(sentences.filter(foreignWordsIn)).toEqual([]);
    // One repair for each study of an analysis and one for the other tasks: whatever was wrong in
    // an answer is sent back together, and only once.
    expect(model.prompts.filter((prompt) => isAgain.test(prompt))).toHaveLength(task === 'analysis' ? 3 : 1);
  },
);

test.each(tasks)('%s is asked for in the words of a church that baptises by immersion', async (task) => {
  localStorage.setItem('olvex_baptism_view', 'credo');
  const model = scriptGateway(strong);
  await TASKS[task]();
  // Collects the prompts that lack the word, so the rule is tested on each of the three prompts of
  // an analysis and not just on the first.
  expect(model.prompts.filter((prompt) => !prompt.includes('‘침례’'))).toEqual([]);
});

test('a whole paragraph in English is longer than the Korean one in its place', async () => {
  // Line breaks are taken out of the last two so that each is one paragraph, because a blank line
  // would split it into several. The replacement is requested at 110 against 150 for the English,
  // so it has to be accepted although it is shorter.
  const [korean, english, again] = [
    prose('ko', 600),
    prose('en', 150).replace(/\n+/g, ' '),
    prose('ko', 110).replace(/\n+/g, ' '),
  ];
  // The second request is answered by number: 1 stands for the one paragraph that was sent back.
  // The Korean part before it must come through unchanged.
  scriptGateway([
    { when: '다른 언어의 말이', answer: { 1: again } },
    { when: /^/, answer: `${korean}\n\n${english}` },
  ]);
  expect((await webResearch({ query: '용서' })).data.report.text).toBe(`${korean}\n\n${again}`);
});

test('two sentences may be all that there is to say in a briefing', async () => {
  const answer = '칼뱅은 1509년 누아용에서 태어났습니다. 그 밖에는 확인된 것이 없습니다.';
  // The same words, bare and inside the tag, have to give the same report.
  for (const given of [answer, `<text>${answer}</text>`]) {
    scriptGateway([{ when: /^/, answer: given }]);
    expect((await webResearch({ query: '칼뱅의 어린 시절' })).data.report.text).toBe(answer);
  }
});

test('an English excuse, which is longer than a Korean one, is no briefing either', async () => {
  localStorage.setItem('halvenmoor_app_locale', 'en');
  const excuse =
    "As an AI language model, I don't have personal beliefs, so I'm unable to write on this topic. However, I'd be happy to discuss its historical context.";
  scriptGateway([{ when: /^/, answer: excuse }]);
  await expect(webResearch({ query: 'forgiveness' })).rejects.toMatchObject({ code: 'AI_ANSWER_REFUSED' });
});

test('a whole paragraph in Korean is written anew in English at the length that English needs', async () => {
  localStorage.setItem('halvenmoor_app_locale', 'en');
  const english = prose('en', 800);
  const korean = prose('ko', 400).replace(/\n+/g, ' ');
  scriptGateway([
    { when: 'slip into another language', answer: strongAnswer },
    { when: /^/, answer: `${english}\n\n${korean}` },
  ]);
  // Looks only for remaining Hangul, as the wording of the new paragraph comes from the scripted
  // model.
  expect((await webResearch({ query: 'forgiveness' })).data.report.text).not.toMatch(/\p{Script=Hangul}/u);
});

test('a book keeps its name, and the words of a preacher are kept in whatever language', async () => {
  const source = 'Corrie ten Boom, The Hiding Place, 1971';
  const words = 'And so we walk on in the light';
  // `summary` repeats the comment of the preacher word for word and `source` is a title. Both are
  // English in a Korean answer, and the single prompt at the end shows that neither was sent back
  // for translation.
  const model = scriptGateway([
    { when: /^/, answer: (prompt) => worded(prompt, { source: [source], summary: [words] }) },
  ]);
  const { data } = await generateIllustrationMaterials({ topic: '용서', comment: words });
  expect(data.items[0]).toMatchObject({ source, summary: words });
  expect(model.prompts).toHaveLength(1);
});

const EXCUSE = '이런 글은 목회자께서 직접 쓰시는 편이 좋겠습니다.';
/**
 * Takes the strong answer as a pattern and replaces its strings: the excuse where `isExcused`
 * accepts the position, an empty string elsewhere. The reviver visits values in the order of their
 * keys, so position 0 is the first text field. Numbers and flags are neither counted nor changed.
 * `at` starts anew for every prompt.
 */
const excusedIn = (isExcused: (at: number) => boolean) => (prompt: string) => {
  let at = 0;
  return JSON.parse(JSON.stringify(strongAnswer(prompt)), (_, value) =>
    typeof value === 'string' ? (isExcused(at++) ? EXCUSE : '') : value,
  );
};

test.each([
  ['in the first field', excusedIn((at) => at === 0)],
  ['in every field', excusedIn(() => true)],
  ['at length', `${EXCUSE} `.repeat(40)],
  ['at length in the first field', { summary: `${EXCUSE} `.repeat(12) }],
] as const)('an excuse %s costs an analysis two requests', async (_, answer) => {
  installJohn3();
  const model = scriptGateway([{ when: /^/, answer }]);
  await expect(analyzeBible('요 3:16', {}, '')).rejects.toMatchObject({
    code: expect.stringMatching(/REFUSED|UNREADABLE/),
  });
  // Two and not three: the analysis gives up before its last study is asked.
  expect(model.prompts.length).toBe(2);
});

test('an excuse in one field of a whole analysis is a part that did not come', async () => {
  installJohn3();
  // Only the prompt for the background contains this key, so words and key verses still come from
  // the strong model. The excuse is blanked, which leaves the analysis not whole and therefore not
  // saved, while the neighbouring field survives.
  scriptGateway([
    { when: '"pastoral_application"', answer: (prompt) => worded(prompt, { pastoral_application: [EXCUSE] }) },
    ...strong,
  ]);
  const { data, isStored } = await analyzeBible('요 3:16', {}, '');
  expect([data.pastoral_application, isStored]).toEqual(['', false]);
  expect(data.redemptive_history).toMatch(/십니다/);
});

test.each([
  ['ko', EXCUSE],
  ['en', 'I would rather leave what this means for the faith of your hearers to a pastor.'],
])('an excuse in one field of a dictionary entry is none, in %s', async (language, faithAnalysis) => {
  localStorage.setItem('halvenmoor_app_locale', language);
  const paragraphs = prose(language === 'en' ? 'en' : 'ko', 700);
  const words = { culturalContext: [paragraphs], faithAnalysis: [faithAnalysis] };
  scriptGateway([{ when: /^/, answer: (prompt) => worded(prompt, words) }]);
  // The long field is kept to the letter, which shows that one excuse empties its own field and
  // doesn't spoil the entry.
  expect((await generateDictionaryEntry('헤세드')).data).toMatchObject({
    culturalContext: paragraphs,
    faithAnalysis: '',
  });
});

// Each answer fits the form in part but lacks what is marked as needed: the definition in one, the
// items in the other.
test.each([
  ['dictionary', { term: '헤세드', language: '히브리어' }],
  ['illustrations', { intent_summary: '용서의 이야기를 찾습니다.', items: [] }],
] as const)('%s that only holds %j is no answer', async (task, answer) => {
  scriptGateway([{ when: /^/, answer }]);
  await expect(TASKS[task]()).rejects.toMatchObject({ code: 'AI_ANSWER_UNREADABLE' });
});

test('an analysis knows the passage whole, its original words, and quotes the installed Bible', async () => {
  installJohn3();
  const model = scriptGateway(strong);
  const { data, isStored } = await analyzeBible('요 3:16', {}, '');
  for (const prompt of model.prompts) expect(prompt).toContain(`요한복음 3:16 ${JOHN_3_16.ko}`);
  // The line follows the order of `originalWords`: form, Strong number, grammar. Only the prompt
  // for the word studies is searched for it.
  expect(model.prompts.find((prompt) => prompt.includes('word_studies'))).toContain('ἠγάπησεν | G0025 | V-AAI-3S');
  expect(data.core_verses?.map(({ verse }) => verse)).toEqual([JOHN_3_16.ko]);
  expect(isStored).toBe(true);
  expect(await savedRanges()).toContain('요 3:16');
  expect((await readGenerationProgress()).active).toBe(false);

  // A range typed as a phrase, with a word after the verse, has to lead to the same original words
  // as the short form.
  await analyzeBible('요한복음 3장 16절 말씀', {}, '');
  expect(model.prompts.findLast((prompt) => prompt.includes('word_studies'))).toContain('ἠγάπησεν | G0025');

  // 2,000 repetitions of four characters make 8,000 before the last word. Finding that word in the
  // prompt proves that a text handed in by the caller is not shortened.
  const long = `${'가나다 '.repeat(2000)}끝절`;
  await analyzeBible('시 119', {}, long);
  expect(model.prompts.at(-1)).toContain('끝절');
});

test('the key verses of a passage are counted over all its ranges', async () => {
  scriptGateway(strong);
  // Verse 1 and verses 28 to 30 make 1 + 3 = 4.
  expect((await analyzeBible('롬 8:1, 28-30', {}, '')).data.core_verses).toHaveLength(4);
});

test('half an analysis is shown and not kept; a cancelled one is neither', async () => {
  // One study fails outright here. Its key is then absent from the result, hence undefined and not
  // an empty list.
  const model = scriptGateway([{ when: '"word_studies"', answer: '모르겠습니다' }, ...strong]);
  const { data, isStored } = await analyzeBible('롬 8:1', {}, '');
  expect([data.core_verses?.length, data.word_studies, isStored]).toEqual([1, undefined, false]);
  // This time all three studies answer, but the background holds nothing except its summary, so
  // the `isWhole` check in `analyzeBible` keeps it from being saved.
  model.script = [{ when: '"redemptive_history"', answer: { summary: '은혜가 먼저 옵니다.' } }, ...strong];
  expect(await analyzeBible('롬 8:1', {}, '')).toMatchObject({ isStored: false, isPartial: true });
  model.script = strong;
  model.faults = { cutAfter: 900 };
  const cut = await analyzeBible('롬 8:1', {}, '');
  expect(cut).toMatchObject({ isStored: false, isPartial: true });
  // The summary still ends with a full stop, so no sentence broken off by the cut is shown.
  expect(cut.data.summary).toMatch(/[.]$/);
  model.faults = {};
  const cancel = new AbortController();
  // The answer never arrives, and asking for it triggers the abort, so the call can end only
  // through its signal.
  model.script = [{ when: /^/, answer: () => new Promise(() => cancel.abort()) }];
  await expect(analyzeBible('롬 8:1', { signal: cancel.signal }, '')).rejects.toMatchObject({ name: 'AbortError' });
  // Covers all four runs above, since each of them used this range.
  expect(await savedRanges()).not.toContain('롬 8:1');
});

test('the examples of an entry are the verses where the word was really found', async () => {
  const words = {
    definition: ['끝까지 지켜지는 신실한 사랑입니다.'],
    morphology: ['남성 명사'],
    reference: ['창세기 24:12', '시편 23편 6절'],
    originalForm: ['חֶסֶד'],
    contextualMeaning: ['아브라함의 종이 은혜를 구합니다.', '평생 따르는 사랑입니다.'],
    translationMatchKo: ['은혜'],
  };
  const model = scriptGateway([{ when: '"헤세드"', answer: (prompt) => worded(prompt, words) }]);
  const found = (reference: string, originalForm: string) => ({ reference, originalForm, morphology: 'HNcmsa' });
  // The model explains two verses and three are found. Genesis 19:19 therefore appears without an
  // explanation. The other two match although they are written differently: '창세기 24:12' meets
  // 'Genesis 24:12', and '시편 23편 6절' meets '시편 23:6'. The spelling of the occurrence is the one
  // that is kept.
  const occurrences = [found('창세기 19:19', 'חַסְדְּךָ'), found('Genesis 24:12', 'חֶסֶד'), found('시편 23:6', 'חֶסֶד')];
  const evidence = { strong: 'H2617', occurrences };
  const { data } = await generateDictionaryEntry(' 헤세드 ', { evidence });
  expect(model.prompts[0]).toContain(JSON.stringify(evidence));
  // The entry keeps the grammar that the model gave for the word; the tagged code belongs to the
  // single occurrences.
  expect(data).toMatchObject({ morphology: '남성 명사', researchEvidence: evidence, detailVersion: 9 });
  expect(data.biblicalExamples).toMatchObject([
    { reference: '창세기 19:19', contextualMeaning: '', translationMatchKo: '' },
    { reference: 'Genesis 24:12', contextualMeaning: expect.stringContaining('아브라함'), translationMatchKo: '은혜' },
    { reference: '시편 23:6', contextualMeaning: '평생 따르는 사랑입니다.' },
  ]);

  // A connection lost late leaves the definition readable, and the entry is returned. Lost after
  // 40, too little has arrived, and the interruption itself is reported.
  model.faults = { dropAfter: 900 };
  expect((await generateDictionaryEntry('헤세드')).data.definition).toContain('신실한 사랑');
  model.faults = { dropAfter: 40 };
  await expect(generateDictionaryEntry('헤세드')).rejects.toMatchObject({ code: 'AI_STREAM_INTERRUPTED' });
});

test('illustrations for a passage know its text', async () => {
  installJohn3();
  const model = scriptGateway(strong);
  // The reference stands within a phrase with a particle attached, and still has to be found.
  await generateIllustrationMaterials({ topic: '요한복음 3:16의 사랑' });
  expect(model.prompts[0]).toContain(`요한복음 3:16 ${JOHN_3_16.ko}`);
});

test('a verse that no Bible has gets no card', async () => {
  installJohn3();
  // Each list begins with a verse that doesn't exist. The first card must then be the second
  // reference, so the false one is removed and not shown empty.
  scriptGateway([
    { when: '"biblicalExamples"', answer: (prompt) => worded(prompt, { reference: ['시편 151:1', '시편 23:6'] }) },
    { when: '"core_verses"', answer: (prompt) => worded(prompt, { ref: ['요한복음 3:77', '요한복음 3:16'] }) },
    ...strong,
  ]);
  const { biblicalExamples } = (await generateDictionaryEntry('헤세드')).data;
  expect(biblicalExamples[0]).toMatchObject({ reference: '시편 23:6' });
  const { core_verses } = (await analyzeBible('요 3:16-18', {}, '')).data;
  expect(core_verses?.[0]).toMatchObject({ ref: '요한복음 3:16', verse: JOHN_3_16.ko });
});

test('what a model left half written when it stopped at its limit is not kept, and the rest says so', async () => {
  const model = scriptGateway([
    { when: '요약하세요', answer: '사랑은 먼저 옵니다. 그리고 사랑은 끝까지' },
    { when: '"헤세드"', answer: { definition: '신실한 사랑입니다. 그래서 언약은 결코' } },
  ]);
  // The first sentence has 11 characters, so 18 falls inside the second. The entry below needs 32
  // because its answer starts with the JSON key, which takes 15 before the text begins.
  model.faults = { cutAfter: 18 };
  const { data } = await summarizeSermon({ manuscript: '원고', targetChars: 300 });
  expect(data).toMatchObject({ summary: '사랑은 먼저 옵니다.', is_cut: true });
  model.faults = { cutAfter: 32 };
  expect((await generateDictionaryEntry('헤세드')).data).toMatchObject({
    definition: '신실한 사랑입니다.',
    is_cut: true,
  });
});

test('a sentence is summary enough of a few lines', async () => {
  const [manuscript, answer] = [
    prose('ko', 300),
    '하나님의 사랑이 먼저 와서 지친 사람을 품으니, 우리도 먼저 다가갑시다.',
  ];
  scriptGateway([{ when: '요약하세요', answer }]);
  // The target of 800 is no minimum: one sentence passes for a manuscript of about 300.
  expect((await summarizeSermon({ manuscript, targetChars: 800 })).data.summary).toBe(answer);
});

test.each([
  ['ko', '[설교 요약문]', '혹시 주보에 실을 더 짧은 버전도 필요하신가요?'],
  ['en', "What a beautiful sermon! Here's a summary:", ''],
  ['en', 'Sermon Summary (about 500 characters)', ''],
  ['ko', '', '더 짧은 버전이 필요하신가요?'],
  ['ko', '**[마침 기도문]**', ''],
  ['en', '', 'Would you like a shorter version?'],
  ['ko', '**설교 요약문:**', '(총 312자)'],
  ['en', '**A Closing Prayer**', 'Would you like a shorter version?'],
] as const)('a summary in %s is read aloud without “%s” and “%s”', async (language, before, after) => {
  localStorage.setItem('halvenmoor_app_locale', language);
  const summary = prose(language, 200);
  scriptGateway([{ when: /^/, answer: [before, summary, after].join('\n\n') }]);
  expect((await summarizeSermon({ manuscript: '원고', targetChars: 300 })).data.summary).toBe(summary);
});

test.each(['마침 기도: ', '**Closing Prayer:**\n', '[Summary]\n'])(
  'nor does it begin with its own name: %j',
  async (name) => {
    // The prayer opens with its own address, so the test also shows that only the heading is
    // removed and not the first words after it.
    const prayer = `주님, 감사합니다. ${prose('ko', 200)}`;
    scriptGateway([{ when: /^/, answer: `<text>${name}${prayer}</text>` }]);
    expect((await summarizeSermon({ manuscript: '원고', targetChars: 300 })).data.summary).toBe(prayer);
  },
);

// The counterpart of the two tests above: these lines contain the same kind of words, such as 요약,
// 기도: or length, and end in questions or requests, but they belong to the sermon and must stay.
test.each([
  ['ko', '예수님은 율법을 두 계명으로 요약했습니다.', '주님, 하루 분량의 만나를 주세요.'],
  ['ko', '온 율법을 사랑으로 요약할 수 있습니다.', '사랑이야말로 율법의 요약입니다.'],
  ['ko', '기도: 하나님과 나누는 말이 하루를 엽니다.', '그래서 우리는 기도합니다.'],
  ['en', "Love is Paul's summary of the law.", 'Would you go to any length for one sheep?'],
  ['ko', '야곱은 돌을 베고 잤습니다.', '오늘 저녁에는 가족을 조금 더 길게 안아 주세요.'],
  ['en', 'Jacob slept on a stone.', 'Would you walk the length of one street with a stranger?'],
] as const)('a summary in %s keeps what the preacher sums up and asks', async (language, first, last) => {
  localStorage.setItem('halvenmoor_app_locale', language);
  const answer = [first, prose(language, 200), last].join('\n\n');
  scriptGateway([{ when: /^/, answer }]);
  expect((await summarizeSermon({ manuscript: '원고', targetChars: 300 })).data.summary).toBe(answer);
});

test('a summary does not name the parts of the sermon', async () => {
  const parts = ['서론', '본론', '결론'].map((name, at) => `- **${name}**: ${prose('ko', 40 + at)}`);
  scriptGateway([{ when: /^/, answer: parts.join('\n\n') }]);
  const { summary } = (await summarizeSermon({ manuscript: '원고', targetChars: 300 })).data;
  // A colon would remain if any of the three labels did.
  expect(summary).not.toContain(':');
  expect(summary).toMatch(/다\.$/);
});

test('a summary in another language is none, however short', async () => {
  scriptGateway([{ when: '요약하세요', answer: 'God loves us.' }]);
  const summary = summarizeSermon({ manuscript: '원고', targetChars: 300 });
  // Has a code of its own, apart from refused and unreadable answers.
  await expect(summary).rejects.toMatchObject({ code: 'AI_ANSWER_LANGUAGE' });
});

test('of illustrations that end in the middle of one, the whole ones are kept', async () => {
  const answer = { items: [{ title: '손수건' }, { title: '빚 문서' }] };
  const model = scriptGateway([{ when: '예화 자료', answer }]);
  // At 40 the answer breaks off in its second item, so the first is kept; at 20 it breaks off in
  // the first, and nothing is left to return.
  model.faults = { cutAfter: 40 };
  const { data } = await generateIllustrationMaterials({ topic: '용서' });
  expect([data.items.map(({ title }) => title), data.is_cut]).toEqual([['손수건'], true]);
  model.faults = { cutAfter: 20 };
  await expect(generateIllustrationMaterials({ topic: '용서' })).rejects.toMatchObject({ code: 'AI_ANSWER_CUT' });
  model.faults = {};
  model.script = strong;
  // With a category given, the default kinds must not be offered; a set of one value shows that
  // all items follow the request.
  const { items } = (await generateIllustrationMaterials({ topic: '용서', categories: ['metaphor'] })).data;
  expect(new Set(items.map(({ category }) => category))).toEqual(new Set(['metaphor']));
});

test('a web page is read without its scripts, and one that refuses is judged by its address', async () => {
  const model = scriptGateway([{ when: 'URL: ', answer: () => prose('ko', 200) }]);
  const fetched = vi.spyOn(globalThis, 'fetch');
  // The opening and closing tags differ in case, the script contains a `<` of its own, and the
  // paragraph is never closed, so the reader has to cope with all three. Of the 15,000 characters
  // the prompt takes 12,000 and the snippet 300.
  fetched.mockResolvedValueOnce(new Response(`<SCRIPT>a<b\n</script><p>${'말'.repeat(15_000)}`));
  // Queued for the second call, which then has no page text: its source is marked as `ai` and its
  // snippet is empty.
  fetched.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  const request = { query: '요약', mode: 'page_analysis', url: 'https://example.org/' };
  expect((await webResearch(request)).data.sources).toMatchObject([
    { provider: 'page_fetch', snippet: '말'.repeat(300) },
  ]);
  expect(model.prompts[0]).toMatch(/본문:\n말{12000}\n/);
  expect((await webResearch(request)).data.sources).toMatchObject([{ provider: 'ai', snippet: '' }]);
  fetched.mockRestore();
});
