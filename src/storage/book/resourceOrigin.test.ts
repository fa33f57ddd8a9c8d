// @vitest-environment node
import { expect, test } from 'vitest';
import * as origin from './resourceOrigin';

const UUID = '0F8FAD5B-D9CB-469F-A165-70867728950E';

test.each([
  [{ install_mode: 'import_only', local_path: '/a', module_id: UUID }, 'user import'],
  [{ install_mode: 'import_only', module_id: UUID }, 'placeholder'],
  [{ install_mode: 'download', notes: 'Imported: a.zip' }, 'user import'],
  [{ source_provider: 'User Import' }, 'user import'],
  [{ install_mode: 'download' }, 'catalogue'],
])('tells the origin of %o', (fields, expected) => {
  const row = { code: 'a', ...fields };
  const found = origin.isUserImportResource(row)
    ? 'user import'
    : origin.isCatalogImportPlaceholder(row)
      ? 'placeholder'
      : 'catalogue';
  expect(found).toBe(expected);
});

test('recognises imports without a name', () => {
  const untitled = (title: string, code = 'import-lx9') => origin.isUntitledUserImportResource({ code, title });
  expect(['', 'import-lx9', 'import-abc', '나의 성경'].map((title) => untitled(title))).toEqual([
    true,
    true,
    true,
    false,
  ]);
  expect(untitled('', 'import-a_b')).toBe(false);
});

test.each([
  ['commentary:mh:GEN:1', true],
  ['COMMENTARY_mh_gen_1', true],
  ['commentary_mh', false],
  ['', false],
])('knows whether "%s" is a cached chapter', (key, expected) => {
  expect(origin.isCommentaryChapterCacheKey(key)).toBe(expected);
});

test('knows the commentary series by its whole name', () => {
  expect(
    ['만나 주석 창세기', 'manna', '만나서 반가운', 'x'].map((label) => origin.isMannaCommentaryLabel(label)),
  ).toEqual([true, true, false, false]);
});
