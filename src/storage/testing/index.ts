export { newInstallation } from './domainDatabases';
export { fakePhoneDatabases } from './fakePhoneDatabases';
