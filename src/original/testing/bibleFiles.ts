import { vi } from 'vitest';

/** Answers the page's requests from these files under `bible/`, and gives the list of what was asked for. */
export function serveBibleFiles(files: Readonly<Record<string, unknown>>): string[] {
  const asked: string[] = [];
  const realFetch = fetch;
  vi.stubGlobal('fetch', async (address: string, options?: RequestInit) => {
    if (!String(address).startsWith('./bible/')) return realFetch(address, options);
    const path = decodeURIComponent(address).slice('./bible/'.length);
    asked.push(path);
    return path in files ? Response.json(files[path]) : new Response('', { status: 404 });
  });
  return asked;
}

const entry = (strong: string, word: string, transliteration: string, gloss: string, refs: string[] = []) => ({
  strong,
  word,
  transliteration,
  gloss,
  refs,
  lang: strong.startsWith('G') ? 'greek' : 'hebrew',
  definition: `${gloss} defined`,
});

const ENTRIES = [
  entry('G0154', 'αἰτέω', 'aiteō', 'asking'),
  entry('G0026', 'ἀγάπη', 'agapē', 'love', ['Jhn.15.9', 'Jhn 15:9', 'Jhn 15:10-11', 'Jhn.15.12']),
  entry('G0935', 'βασιλεύς', 'basileus', 'king'),
  entry('G1577', 'ἐκκλησία', 'ekklēsia', 'assembly'),
  entry('G3056', 'λόγος', 'logos', 'word'),
  entry('G5207', 'υἱός', 'huios', 'son'),
  entry('H0157', 'אָהַב', 'ahav', 'to love'),
  { ...entry('H4968', 'מְתוּשֶׁלַח', 'metushelach', 'Methuselah'), morph: 'N:N-M-P' },
  entry('H2618', 'חֶסֶד', 'chesed', 'Hesed'),
  entry('H2617', 'חֶסֶד', 'chesed', 'kindness'),
  entry('H3808', 'לֹא', 'lo', 'not'),
  entry('H3588', 'כִּי', 'ki', 'for'),
];

export const SMALL_LEXICON = {
  'strongs/lexicon.json': {
    entries: Object.fromEntries(ENTRIES.map((one) => [one.strong, one])),
    index: {
      transliteration: Object.fromEntries(
        ENTRIES.map((one) => [one.transliteration.normalize('NFD').replace(/\W/g, ''), one.strong]),
      ),
      word: Object.fromEntries(ENTRIES.map((one) => [one.word, one.strong])),
    },
  },
  'strongs/version.json': { version: 'new' },
  'bethlehem-strongs-ko.json': {
    entries: {
      G0026: { glossKo: '사랑', definitionKo: '내어 주는 사랑' },
      H0157: { glossKo: '사랑하다' },
      G0935: { glossKo: '왕' },
      H4968: { glossKo: '므두셀라' },
    },
  },
};
