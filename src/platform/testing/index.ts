export { fakeCommandHost, fakeIpcHost, fakePhoneShell, onThisDevice } from './fakeHosts';
export { fakePage, fakeServer, refuseStorageWrites } from './fakePage';
