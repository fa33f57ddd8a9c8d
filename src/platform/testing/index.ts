export { fakeCommandHost, fakeIpcHost, fakePhoneShell, type HostCall } from './fakeHosts';
export { fakePage, fakeServer, type PageRequest, refuseStorageWrites } from './fakePage';
