import { BUILT_IN_BIBLE_CODES } from '../references';
import { REGISTRY_MODULES, type RegistryModule } from './registryModules';

export interface ModuleRegistry {
  version: number;
  updated_at: string;
  stats: { total: number; bibles: number; languages: number };
  modules: readonly RegistryModule[];
}

const bibles = REGISTRY_MODULES.filter((module) => module.category === 'bible');

/** An installation copies the registry again when its version, date or total has changed: change the date with the rows. */
export const BUILT_IN_MODULE_REGISTRY: ModuleRegistry = {
  version: 2,
  updated_at: '2026-12-26',
  stats: {
    total: REGISTRY_MODULES.length,
    bibles: bibles.length,
    languages: new Set(REGISTRY_MODULES.map((module) => module.language)).size,
  },
  modules: REGISTRY_MODULES,
};

const moduleByCode = new Map(REGISTRY_MODULES.map((module) => [module.code, module]));

export const getModuleRegistry = (): ModuleRegistry => BUILT_IN_MODULE_REGISTRY;
/** @public */
export const getRegistryStats = (): ModuleRegistry['stats'] => BUILT_IN_MODULE_REGISTRY.stats;
export const getRegistryModule = (code: string): RegistryModule | undefined => moduleByCode.get(code);
export const listAllRegistryModules = (): readonly RegistryModule[] => REGISTRY_MODULES;
export const listRegistryModules = (): RegistryModule[] => REGISTRY_MODULES.filter((module) => module.installable);
export const listRegistryBibles = (): readonly RegistryModule[] => bibles;

/** Whether a code names a Bible: a built-in one, the user's own import or one of the registry. @public */
export function isBibleModuleCode(code: string): boolean {
  const name = code.trim();
  return (
    name.startsWith('import-') ||
    BUILT_IN_BIBLE_CODES.some((builtIn) => builtIn === name) ||
    getRegistryModule(name)?.category === 'bible'
  );
}
