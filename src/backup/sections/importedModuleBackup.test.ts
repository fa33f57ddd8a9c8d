import { expect, test } from 'vitest';
import { linkStrongsDictionaryModule, readStrongsDictionaryLink } from '../../modules';
import { markModuleTrashed, readTrashedModuleTimes, unmarkModuleTrashed } from '../../scripture';
import {
  moduleDbDelete,
  moduleDbHas,
  moduleDbInsertVersesBatch,
  sqliteDeleteResource,
  sqliteGetResourceByCode,
  sqliteUpsertResource,
  USER_IMPORT_PROVIDER,
} from '../../storage';
import { applyBackupPayload } from '../restore/applyPayload';
import { readBackupFile } from '../restore/readArchive';
import { exportEncryptedBackup } from './createBackup';

const KEY = 'ab'.repeat(32);

test('an imported module comes back with its place in the trash and its link as a dictionary', async () => {
  await moduleDbInsertVersesBatch('mine', [{ book: '창세기', chapter: 1, verse: 1, text: '태초에' }]);
  await sqliteUpsertResource({
    code: 'mine',
    module_id: 'user-import:mine',
    title: '나의 번역',
    category: 'bible',
    source_provider: USER_IMPORT_PROVIDER,
    install_mode: 'import_only',
  });
  await markModuleTrashed('user-import:mine');
  await linkStrongsDictionaryModule('mine', 'korean', 'words.dct');
  const { data } = await exportEncryptedBackup(KEY, { includeImportedModules: true });

  await moduleDbDelete('mine');
  await sqliteDeleteResource('mine');
  await unmarkModuleTrashed('user-import:mine');
  await linkStrongsDictionaryModule('gone', 'korean');
  await applyBackupPayload(await readBackupFile(data, KEY));
  expect(await moduleDbHas('mine')).toBe(true);
  expect(await sqliteGetResourceByCode('mine')).toMatchObject({ title: '나의 번역' });
  expect((await readTrashedModuleTimes()).has('user-import:mine')).toBe(true);
  expect(await readStrongsDictionaryLink('korean')).toEqual({ code: 'mine', sourceFileName: 'words.dct' });
});
