// From a work's source to its finished database. Nothing here touches the device, so it runs in a worker.
import { sha256 } from 'hash-wasm';
import { pickLocaleText } from '../../platform';
import type { RegistryModule } from '../../scripture';
import { parseImportFile, selectParser } from '../engine/parsers';
import { flattenBibleBundle, type ParsedModulePayload } from '../engine/payload';
import { buildModuleDatabase } from '../engine/sqlite/moduleDatabase';
import { fetchHelloAoBible, fetchOrFail, fetchScrollmapperBible, helloAoSite } from './onlineBibles';
import { buildAttributionNotice } from './registrySync';

export interface InstallStep {
  stage: 'download' | 'verify' | 'parse' | 'index' | 'done' | 'error';
  /** Of the download. */
  percent?: number;
  message?: string;
}
type Report = (step: InstallStep) => void;

export interface RegistryDatabaseJob {
  module: RegistryModule;
  /** The page's address, beside which the app's own files lie. */
  base: string;
}

export const sha256Hex = async (bytes: Uint8Array): Promise<string> => sha256(bytes);

async function downloadRegistryModuleFile(
  { module, base }: RegistryDatabaseJob,
  report: Report,
): Promise<ParsedModulePayload> {
  const { code, category, format, download_url, checksum_sha256 } = module;
  if (!download_url) throw new Error(pickLocaleText('다운로드 URL이 없습니다.', 'There is no download URL.'));
  report({ stage: 'download', percent: 0 });
  const response = await fetchOrFail(
    new URL(download_url, base).href,
    pickLocaleText('다운로드 실패', 'Download failed'),
  );
  const content = new Uint8Array(await response.arrayBuffer());
  report({ stage: 'download', percent: 100 });
  if (checksum_sha256) {
    report({ stage: 'verify' });
    if ((await sha256Hex(content)) !== checksum_sha256.toLowerCase())
      throw new Error(pickLocaleText('SHA256 체크섬이 일치하지 않습니다.', 'The SHA256 checksum does not match.'));
  }
  report({ stage: 'parse' });
  // The registry calls topical indexes dictionaries; asked for as encyclopedias, they keep their topics.
  if (category === 'dictionary')
    return selectParser(format, category).parse({ code, category: 'encyclopedia', content });
  return (await parseImportFile({ code, category, format, content, lockCategory: true })).output;
}

/** Null for a work that no outside service has. */
function fetchOnlineBible(module: RegistryModule, report: Report) {
  const { install_source, helloao_id, scrollmapper_file, name: title } = module;
  const credits = { title, copyright: buildAttributionNotice(module) };
  const say = (korean: string, english: string) =>
    report({ stage: 'download', message: pickLocaleText(korean, english) });
  if (install_source === 'helloao' && helloao_id) {
    say('HelloAO에서 전체 성경 다운로드 중…', 'Downloading full Bible from HelloAO…');
    return fetchHelloAoBible(helloao_id, credits);
  }
  if (install_source !== 'scrollmapper' || !scrollmapper_file) return null;
  say('scrollmapper에서 다운로드 중…', 'Downloading from scrollmapper…');
  return fetchScrollmapperBible(scrollmapper_file, credits);
}

async function payloadOf(job: RegistryDatabaseJob, report: Report): Promise<ParsedModulePayload> {
  const { module } = job;
  const online = async () => {
    const bundle = await fetchOnlineBible(module, report);
    return bundle && { category: 'bible', bundle, verses: flattenBibleBundle(bundle) };
  };
  if (module.category === 'bible' && module.download_url) {
    report({ stage: 'download', message: pickLocaleText('로컬 번들 로드 중…', 'Loading local bundle…') });
    return downloadRegistryModuleFile(job, report).catch(async (error) => (await online()) ?? Promise.reject(error));
  }
  if (!module.helloao_commentary_id) return (await online()) ?? downloadRegistryModuleFile(job, report);
  const { name: versionName, license, helloao_commentary_id: helloaoId } = module;
  return {
    category: 'commentary',
    bundle: { versionName, source: helloAoSite(), license, helloaoId, onlineOnly: true },
  };
}

export async function buildRegistryDatabase(job: RegistryDatabaseJob, report: Report) {
  const { code, version, helloao_commentary_id } = job.module;
  const payload = await payloadOf(job, report);
  const category = payload.bundle && 'topics' in payload.bundle ? 'topical' : job.module.category;
  report({ stage: 'index' });
  const { bytes, verseCount, entryCount } = await buildModuleDatabase({ code, category, version }, payload);
  if (!verseCount && !entryCount && !helloao_commentary_id)
    throw new Error(
      pickLocaleText('받은 자료에 구절이나 항목이 없습니다.', 'The downloaded material holds no verse and no entry.'),
    );
  return { bytes, category };
}
