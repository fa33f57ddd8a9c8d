// @vitest-environment node
import { expect, test, vi } from 'vitest';
import {
  applyBibleTextLayersDetailed,
  emptyLayerInfo,
  formatEditedVersionLabel,
  layerPassageRows,
  mergeLayerInfo,
} from './bibleTextLayers';
import { type TextLayerSources, textLayer, type VersionOverrides } from './textLayer';
import { buildSpacingPatch, fnv1a64Hex } from './verseEdits';

const BASE = '태초에 하나님이 천지를';
const rows = [1, 2, 3, 4].map((verse) => ({ book: '창세기', chapter: 1, verse, text: BASE }));

const patch = buildSpacingPatch(BASE, '태초에 하나님이 천 지를');
const edit = (text: string, base = BASE) => ({ text, baseFingerprint: fnv1a64Hex(base) });
function sources(overrides: Partial<VersionOverrides> = {}): TextLayerSources {
  if (!patch) throw new Error('no patch');
  return {
    loadOverrides: async () => ({
      verses: new Map([2, 3].map((verse) => [`krv|창세기|1|${verse}`, { patch }])),
      texts: new Map([
        ['krv|창세기|1|1', edit('처음에 하나님이')],
        ['krv|창세기|1|3', edit('누락', '다른 본문')],
        ['krv|창세기|1|4', edit('줄\n바꿈')],
      ]),
      ...overrides,
    }),
    applyTextCorrections: (text, scopes) => `${text}(${scopes})`,
  };
}

test('a letter edit replaces its verse, else the spacing applies', async () => {
  const layered = await applyBibleTextLayersDetailed(
    'KRV',
    rows,
    { purpose: 'reader', applyCorrections: false },
    sources(),
  );
  expect(layered.rows.map(({ text }) => text)).toEqual([
    '처음에 하나님이',
    '태초에 하나님이 천 지를',
    '태초에 하나님이 천 지를',
    BASE,
  ]);
  expect(layered.flags).toEqual(['text', 'spacing', 'spacing', 'none']);
  expect(layered.info).toEqual({ ...emptyLayerInfo(), textEdited: 1, spacingEdited: 2, staleText: 2 });
});

test('the settings of a Bible say where its edits apply; corrections come anyway', async () => {
  const settings = { enabled: true, useIn: { ppt: false }, markInOutput: true, markUserModified: false };
  const read = (purpose: 'ppt' | 'tts', applyCorrections: boolean) =>
    applyBibleTextLayersDetailed('krv', rows.slice(0, 1), { purpose, applyCorrections }, sources({ settings }));
  expect((await read('ppt', false)).rows[0]?.text).toBe(BASE);
  expect((await read('ppt', true)).rows[0]?.text).toBe(`${BASE}(krv,개역한글,Korean Revised Version (KRV))`);
  expect((await read('tts', true)).rows[0]?.text).toBe('처음에 하나님이(krv,개역한글,Korean Revised Version (KRV))');
  expect((await read('tts', true)).info).toMatchObject({ markSpacing: true, markUserModified: false });
});

test('without edits, or when they cannot be read, the same list comes back', async () => {
  const { rows: same } = await applyBibleTextLayersDetailed('krv', rows, { purpose: 'sermon' });
  expect(same).toBe(rows);

  const undo = textLayer.fill(async () => sources({ verses: new Map(), texts: undefined }));
  expect((await applyBibleTextLayersDetailed('krv', rows, { purpose: 'sermon', applyCorrections: false })).rows).toBe(
    rows,
  );
  undo();

  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const loadOverrides = () => Promise.reject(new Error('locked'));
  const layered = await applyBibleTextLayersDetailed('krv', rows, { purpose: 'tts' }, { loadOverrides });
  expect(layered).toEqual({ rows, flags: ['none', 'none', 'none', 'none'], info: emptyLayerInfo() });
  expect(warn).toHaveBeenCalled();
  warn.mockRestore();
});

test('rows of a chapter keep their fields, and edits mark theirs', async () => {
  const given = [1, 2, 4].map((verse) => ({ verse: String(verse), text: BASE, words: verse }));
  const layered = await layerPassageRows(
    'krv',
    '창세기',
    given,
    () => 1,
    { purpose: 'reader', applyCorrections: false },
    sources(),
  );
  expect(layered.rows).toEqual([
    { verse: '1', text: '처음에 하나님이', words: 1, userModified: true },
    { verse: '2', text: '태초에 하나님이 천 지를', words: 2, respaced: true },
    given[2],
  ]);
  expect(layered.rows[2]).toBe(given[2]);
});

test("edits stay with verses whose blanks around Strong's numbers are read better now", async () => {
  const base = 'God createdthe heaven';
  const row = { text: 'God created the heaven', tagged: 'God<WH430> created<WH1254> <WH853>the heaven<WH8064>' };
  const texts = new Map([['mine|창세기|1|1', edit('God made the heaven', base)]]);
  const respaced = buildSpacingPatch(base, 'God created  the heaven');
  const verses = new Map(respaced ? [['mine|창세기|1|2', { patch: respaced }]] : []);
  const given = [1, 2, 3].map((verse) => ({ verse, ...row }));
  const options = { purpose: 'reader', applyCorrections: false } as const;
  const layered = await layerPassageRows('mine', '창세기', given, () => 1, options, sources({ texts, verses }));
  expect(layered.rows.map(({ text }) => text)).toEqual(['God made the heaven', 'God created  the heaven', row.text]);
});

test('outputs name what the user changed', () => {
  const chapter = { ...emptyLayerInfo(), textEdited: 1, spacingEdited: 1 };
  const both = mergeLayerInfo(chapter, { ...emptyLayerInfo(), markSpacing: true });
  expect(formatEditedVersionLabel('개역한글', both, true)).toBe('개역한글 · 사용자 수정 · 띄어쓰기 보정');
  expect(formatEditedVersionLabel('KJV', chapter, false)).toBe('KJV · user-edited');
  expect(formatEditedVersionLabel('KJV', null, false)).toBe('KJV');
});
