export { BUILT_IN_RESOURCE_LIST } from './builtInResourceList';
export { crosswireConfToResource, parseCrosswireConf } from './crosswireConfParser';
export { HELLOAO_API_BASE } from './helloAoApi';
export {
  getModuleRegistry,
  getRegistryModule,
  listAllRegistryModules,
  listRegistryBibles,
  listRegistryModules,
} from './moduleRegistry';
export type { RegistryModule } from './registryModules';
export { classifyResourceLicense } from './resourceLicense';
