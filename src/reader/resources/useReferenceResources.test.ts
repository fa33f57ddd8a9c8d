import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { moduleDbInsertDictionaryBatch, sqliteUpsertResource, USER_IMPORT_PROVIDER } from '../../storage';
import { useReferenceResources } from './useReferenceResources';

test('a chosen dictionary is still chosen in the next reader, once it is listed', async () => {
  await moduleDbInsertDictionaryBatch('words', [{ headword: '언약', body: '약속' }]);
  await sqliteUpsertResource({
    code: 'words',
    title: '낱말',
    category: 'dictionary',
    source_provider: USER_IMPORT_PROVIDER,
    install_mode: 'import_only',
  });
  const open = async () => {
    const reader = renderHook(() => useReferenceResources('요한복음 3:16'));
    const codes = () => reader.result.current.lists.dictionary.map(({ code }) => code);
    await vi.waitFor(() => expect(codes()).toContain('words'));
    return reader;
  };
  const first = await open();
  expect(first.result.current.chosen.dictionary).toEqual([]);
  act(() => first.result.current.choose('dictionary', ['words', 'gone']));
  expect(first.result.current.chosen.dictionary).toEqual(['words']);
  first.unmount();
  expect((await open()).result.current.chosen.dictionary).toEqual(['words']);
});
