export { fakeCommandHost, fakeIpcHost, fakePhoneShell } from './fakeHosts';
export { fakePage, fakeServer, refuseStorageWrites } from './fakePage';
