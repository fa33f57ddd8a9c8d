import type { ResourceRecord } from '../../storage';
import { buildModuleDatabase } from '../engine/sqlite/moduleDatabase';
import { buildPortablePayload, encodePortablePayload } from '../portable/portablePayload';
import { createModuleId } from '../userImportReport';

/** A Bible of one verse, or three entries under Strong's numbers. */
export async function sampleDatabase(category: string, text: string, code = 'sample') {
  const content =
    category === 'bible' || category === 'original'
      ? { verses: [{ book: '창세기', chapter: 1, verse: 1, text }] }
      : { dictionaryEntries: ['G25', 'G26', 'G3056'].map((headword) => ({ headword, body: text })) };
  return (await buildModuleDatabase({ code, category }, { category, ...content })).bytes;
}

/** A module file as another device has exported it. */
export async function moduleFile(
  row: Partial<ResourceRecord> & { code: string },
  { text = 'text', moduleId = createModuleId() } = {},
): Promise<File> {
  const resource: ResourceRecord = { title: row.code, category: 'bible', install_mode: 'import_only', ...row };
  const moduleDbBytes = await sampleDatabase(resource.category, text, row.code);
  return new File(
    [await encodePortablePayload(buildPortablePayload({ moduleId, resource, report: null, moduleDbBytes }))],
    `${row.code}.kvmodule`,
  );
}
