export { BUILT_IN_RESOURCE_LIST } from './builtInResourceList';
export { type CrosswireConf, crosswireConfToResource, parseCrosswireConf } from './crosswireConfParser';
export { HELLOAO_API_BASE } from './helloAoApi';
export {
  getModuleRegistry,
  getRegistryModule,
  getRegistryStats,
  isBibleModuleCode,
  listAllRegistryModules,
  listRegistryBibles,
  listRegistryModules,
} from './moduleRegistry';
export type { RegistryModule } from './registryModules';
export { classifyResourceLicense, type LicensePolicy } from './resourceLicense';
