export { fakeCommandHost, fakeIpcHost, fakePhoneShell, type HostCall } from './fakeHosts';
export { fakePage, fakeServer, type PageRequest } from './fakePage';
