import { afterEach, expect, test, vi } from 'vitest';
import { moduleDbInsertVersesBatch, sqliteUpsertResource } from '../storage';
import { ownBibles } from './ownBibles';
import { writeSermonWritingBiblePreference } from './sermonWritingBible';

const codes = async (slot: 'ko' | 'en') => (await ownBibles(slot)).map(({ code }) => code);

afterEach(() => void vi.restoreAllMocks());

test('the Bible for sermons stands for the own one, else the built-in one, else one that the databases still have to tell', async () => {
  await moduleDbInsertVersesBatch('asv-own', [{ book: '로마서', chapter: 8, verse: 1, text: 'There is therefore' }]);
  await sqliteUpsertResource({
    code: 'asv-own',
    title: 'American Standard',
    category: 'bible',
    language_code: 'en',
    install_mode: 'import_only',
    source_provider: 'User Import',
  });
  expect([await codes('ko'), await codes('en')]).toEqual([['krv'], ['kjv', 'asv-own']]);

  const kjv = { source: 'bundled', id: 'kjv', code: 'kjv', title: 'KJV', language: 'en' } as const;
  writeSermonWritingBiblePreference(kjv, 'en');
  vi.spyOn(navigator, 'language', 'get').mockReturnValue('en-GB');
  expect(await codes('en')).toEqual(['asv-own']);

  writeSermonWritingBiblePreference({ ...kjv, id: 'web', code: 'web', source: 'user-module' }, 'en');
  expect(await ownBibles('en')).toMatchObject([{ code: 'web', isChosen: true }, { code: 'asv-own' }]);
});
