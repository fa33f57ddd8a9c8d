import { textOf, trimmedTextOf } from '../../platform';
import { ensureSqliteStorageReady, sqliteGetResourceByCode } from '../../storage';
import { withForeignSqlite } from '../engine/sqlite/foreignSqlite';
import {
  parseStrongsDictionaryTag,
  readStrongsDictionaryLink,
  STRONGS_DICTIONARY_TAG_PREFIX,
  type StrongsDictionaryKind,
} from '../strongsDictionaryLink';
import { type PortableImportResult, registerPortablePayload } from './importModule';
import { decodePortableModuleFile, isPortableModuleName } from './portableModuleFile';
import type { PortableModulePayload } from './portablePayload';
import { portableError } from './portableSeal';

const SAMPLE =
  'SELECT substr(headword, 1, 40) AS headword, substr(body, 1, 4000) AS body FROM dictionary_entries WHERE headword IS NOT NULL LIMIT 80';

/** By the first entries and the names of a module; null when it is no Strong's dictionary. */
export async function detectStrongsDictionaryKind(
  { moduleDbData, resource, report }: PortableModulePayload,
  fileName: string,
): Promise<StrongsDictionaryKind | null> {
  const rows = await withForeignSqlite(moduleDbData, (db) => db.all(SAMPLE)).catch(() => []);
  const withHeadword = (form: RegExp) => rows.filter(({ headword }) => form.test(trimmedTextOf(headword)));
  const coded = withHeadword(/^[GH]\s*\d+\b/i);
  const isNamedSo = /strong|스트롱/i.test(
    [fileName, resource.code, resource.title, report?.sourceFileName].join(' ').normalize(),
  );
  const isESword = /\.dct$/i.test(report?.sourceFileName ?? '') || report?.detectedFormat?.toLowerCase() === 'esword';
  const isStrongs =
    coded.length >= 3 ||
    (withHeadword(/^\d+$/).length >= 3 && (isNamedSo || isESword)) ||
    (rows.length > 0 && isNamedSo && isESword);
  if (!isStrongs) return null;
  const isKorean =
    /^(ko|kr|kor|ko-.*)$/i.test(resource.language_code?.trim() ?? '') ||
    (coded.length ? coded : rows).some(({ body }) => /[가-힣]/.test(textOf(body)));
  return isKorean ? 'korean' : 'english';
}

/** The link outlives its module, and by now another one may stand under that code. */
async function linkedCode(kind: StrongsDictionaryKind): Promise<string | undefined> {
  const link = await readStrongsDictionaryLink(kind);
  const row = link && (await sqliteGetResourceByCode(link.code));
  return parseStrongsDictionaryTag(row?.notes) === kind ? row?.code : undefined;
}

/** Makes a module file this device's Korean or English Strong's dictionary, in the place of the one before. */
export async function importStrongsDictionaryPortableModule(
  file: File,
  expected?: StrongsDictionaryKind | null,
): Promise<PortableImportResult> {
  if (!isPortableModuleName(file.name))
    throw portableError(
      '스트롱 사전 .kvmodule 파일을 선택해 주세요.',
      "Please select a Strong's dictionary .kvmodule file.",
    );
  const payload = await decodePortableModuleFile(file);
  const { resource } = payload;
  const tagged = parseStrongsDictionaryTag(resource.notes);
  const kind = tagged ?? (await detectStrongsDictionaryKind(payload, file.name));
  if (!kind)
    throw portableError(
      '방법 2에서 변환한 스트롱 사전 .kvmodule 파일이 아닙니다.',
      "This is not a Strong's dictionary .kvmodule file converted in Method 2.",
    );
  if (expected && expected !== kind)
    throw expected === 'korean'
      ? portableError(
          '한글 스트롱 사전 .kvmodule 파일을 선택해 주세요.',
          "Please select a Korean Strong's dictionary .kvmodule file.",
        )
      : portableError(
          '영문 스트롱 사전 .kvmodule 파일을 선택해 주세요.',
          "Please select an English Strong's dictionary .kvmodule file.",
        );
  const notes = [resource.notes, !tagged && STRONGS_DICTIONARY_TAG_PREFIX + kind].filter(Boolean).join('; ');
  await ensureSqliteStorageReady();
  return registerPortablePayload(
    { ...payload, resource: { ...resource, notes } },
    { sourceFileName: file.name, replaceCode: await linkedCode(kind) },
  );
}
