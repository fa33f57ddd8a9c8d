import { type Cancelable, errorMessage, inWorker, isAbortError, pickLocaleText, startWorker } from '../../platform';
import {
  clearResourceBundle,
  getRegistryModule,
  listRegistryModules,
  type RegistryModule,
  unmarkModuleTrashed,
} from '../../scripture';
import {
  ensureSqliteStorageReady,
  isUserImportResource,
  moduleDbGetInstallState,
  moduleDbImportRawBytes,
  moduleDbListInstalled,
  sqliteUpsertResource,
} from '../../storage';
import { notifyUserImportChanged, withdrawModule } from '../moduleChanges';
import type { InstallStep, RegistryDatabaseJob } from './registryDatabase';
import { LICENSE_NAMES, resourceRowFromRegistryModule } from './registrySync';
import { getManagedResource } from './resourceRegistryService';

export interface InstallProgress extends InstallStep {
  code: string;
}

export type InstallResult = { ok: true } | { ok: false; error: string; canceled?: true };

export const refused = (korean: string, english: string): InstallResult => ({
  ok: false,
  error: pickLocaleText(korean, english),
});

const databaseJob = {
  start: () => startWorker('modules/registry/registryDatabase'),
  onPage: async (job: RegistryDatabaseJob, report: (step: InstallStep) => void) =>
    (await import('./registryDatabase')).buildRegistryDatabase(job, report),
};

async function isOwnImport(code: string): Promise<boolean> {
  await ensureSqliteStorageReady();
  const row = await getManagedResource(code);
  return row !== null && isUserImportResource(row);
}

async function isCurrent({ code, version }: RegistryModule): Promise<boolean> {
  // A database that can't be read is installed anew.
  const state = await moduleDbGetInstallState(code).catch(() => null);
  return Boolean(state?.indexed_at) && state?.registry_version === version;
}

/** The database is made whole in a worker and stored in one step: whatever fails, what was there before stays. */
async function install(
  module: RegistryModule,
  report: (step: InstallStep) => void,
  { signal }: Cancelable,
): Promise<void> {
  const row = resourceRowFromRegistryModule(module);
  const wasInstalled = await isCurrent(module);
  if (!wasInstalled) {
    report({ stage: 'download' });
    const { bytes, category } = await inWorker(
      databaseJob,
      { module, base: document.baseURI },
      { onProgress: report, signal },
    );
    signal?.throwIfAborted();
    await sqliteUpsertResource(row);
    await moduleDbImportRawBytes(module.code, category, bytes);
  }
  await unmarkModuleTrashed(module.code);
  await notifyUserImportChanged(row);
  report({ stage: 'done', ...(wasInstalled && { message: pickLocaleText('이미 설치됨', 'Already installed') }) });
}

/** Installs a work of the module registry, or its newer version. Never rejects. */
export async function installModuleFromRegistry(
  code: string,
  onProgress?: (progress: InstallProgress) => void,
  options: Cancelable = {},
): Promise<InstallResult> {
  const module = getRegistryModule(code);
  if (!module) return refused('레지스트리에 없는 모듈입니다.', 'This module is not in the registry.');
  if (!module.installable) return refused('설치 가능한 모듈이 아닙니다.', 'This module cannot be installed.');
  if (!LICENSE_NAMES[module.license_kind])
    return refused(
      '설치 가능한 공개 라이선스 자료가 아닙니다.',
      'This is not a public-license material that can be installed.',
    );
  const report = (step: InstallStep) => onProgress?.({ code, ...step });
  try {
    if (await isOwnImport(code))
      return refused(
        '내 파일로 넣은 역본 가운데 코드가 같은 것이 있어 설치하지 않았습니다. 설치하려면 「내가 넣은 자료」에서 그 역본을 먼저 완전히 삭제하세요.',
        'A version from your own files has the same code, so this one was not installed. To install it, first delete yours permanently under “Resources that you added”.',
      );
    await install(module, report, options);
    return { ok: true };
  } catch (error) {
    if (isAbortError(error)) return { ok: false, error: '', canceled: true };
    const message = errorMessage(error) || pickLocaleText('설치하지 못했습니다.', 'Could not install.');
    report({ stage: 'error', message });
    return { ok: false, error: message };
  }
}

/** Removes an installed work; its row stays, so that it can be installed again. Never rejects. */
export async function uninstallModule(givenCode: string): Promise<InstallResult> {
  const code = givenCode.trim();
  if (!code) return refused('역본 코드가 없습니다.', 'Version code is missing.');
  try {
    if (await isOwnImport(code))
      return refused(
        '내 파일로 넣은 역본은 여기서 삭제할 수 없습니다. 「내가 넣은 자료」에서 삭제하세요.',
        'Versions from your own files cannot be deleted here. Delete them under “Resources that you added”.',
      );
    await clearResourceBundle(code);
    await unmarkModuleTrashed(code);
    const row = (await getManagedResource(code)) ?? { code, category: 'bible' };
    withdrawModule(row);
    await notifyUserImportChanged(row);
    return { ok: true };
  } catch (error) {
    return { ok: false, error: errorMessage(error) };
  }
}

async function hasUpdate({ code, version }: RegistryModule): Promise<boolean> {
  const state = await moduleDbGetInstallState(code);
  if (!state?.registry_version || state.registry_version === version) return false;
  return !(await isOwnImport(code));
}

export async function checkModuleUpdates(): Promise<{ code: string; update_available: boolean }[]> {
  const installed = await moduleDbListInstalled();
  const updates = [];
  for (const module of listRegistryModules()) {
    const { code } = module;
    // One damaged database doesn't hide the news of the others.
    updates.push({ code, update_available: installed.includes(code) && (await hasUpdate(module).catch(() => false)) });
  }
  return updates;
}

/** The codes of the installed works of which the registry has another version. */
export async function listOutdatedModules(): Promise<ReadonlySet<string>> {
  const updates = await checkModuleUpdates();
  return new Set(updates.filter(({ update_available }) => update_available).map(({ code }) => code));
}
