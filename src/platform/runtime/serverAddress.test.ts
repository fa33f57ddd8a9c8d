/*
 * Checks when the app works without a backend and which server address a phone uses, by faking the
 * runtime, the stored address and the page's own address.
 */
import { expect, test } from 'vitest';
import { fakeCommandHost, fakeIpcHost, fakePage, fakePhoneShell } from '../testing';
import { getLoopbackDevOrigin, getMobileServerUrl, isStandaloneMode } from './serverAddress';

test('only the command host and a phone without a PC serve everything themselves', () => {
  expect(isStandaloneMode()).toBe(false);
  fakeIpcHost();
  expect(isStandaloneMode()).toBe(false);
  fakeCommandHost();
  expect(isStandaloneMode()).toBe(true);
});

test.each([
  ['', '', true],
  [' 192.168.0.10:50011/ ', 'http://192.168.0.10:50011', false],
  ['https://pc.example//', 'https://pc.example', false],
  ['localhost:50011', 'http://localhost:50011', true],
  ['[::1]:50011', 'http://[::1]:50011', true],
  ['not an address', 'http://not an address', false],
])('a phone with the server address "%s"', (stored, url, standalone) => {
  fakePhoneShell();
  localStorage.setItem('halvenmoor.mobile.serverUrl', stored);
  expect([getMobileServerUrl(), isStandaloneMode()]).toEqual([url, standalone]);
});

test('finds the development server of a phone page', () => {
  fakePage({ url: 'http://localhost:5173/x' });
  expect(getLoopbackDevOrigin()).toBe('');
  fakePhoneShell();
  expect(getLoopbackDevOrigin()).toBe('http://localhost:5173');
  // Port 50011 belongs to the backend, so a loopback page there isn't taken for a development
  // server.
  fakePage({ url: 'http://localhost:50011/x' });
  expect(getLoopbackDevOrigin()).toBe('');
});
