import { expect, test } from 'vitest';
import { fakeCommandHost, fakePhoneShell } from '../../platform/testing';
import { parseMultistatus, pathBelow, webDavPortCandidates } from '.';
import { buildWebDavCollectionUrl } from './address';
import { checkNewFolderName, findNasStartFolder, listNasFolders } from './nasFolders';
import { listWebDavBackups } from './request';

const origin = new URL('https://nas.test/');
const entry = (href: string, type = '<D:collection/>') =>
  `<D:response><D:href>${href}</D:href><D:propstat><D:prop><D:resourcetype>${type}</D:resourcetype></D:prop><D:status>HTTP/1.1 200 OK</D:status></D:propstat></D:response>`;
const listing = (entries: string[]) =>
  `<?xml version="1.0"?><!-- a --><D:multistatus xmlns:D="DAV:">${entries.join('')}</D:multistatus>`;
const listing207 = (hrefs: string[]) => ({
  origin,
  request: async () => ({ status: 207, text: listing(hrefs.map((href) => entry(href))) }),
});

test.each([
  ['nas.test:5006', '5006', 'a b//', 'https://nas.test:5006/a%20b/'],
  [' HTTPS://nas.test ', '443', '', 'https://nas.test/'],
  ['nas.test:5006', '443', '', /포트 입력란이 다릅니다/],
  ['http://nas.test', '443', '', /HTTPS만/],
  ['nas.test/dav', '443', '', /별도 칸/],
  ['nas.test', '', '', /1부터 65535/],
  ['nas.test', '443', 'a/%2e%2e/b', /상위 경로/],
  ['nas.test', '443', 'a%2Fb', /상위 경로/],
  ['nas.test', '443', '100%', /인코딩/],
])('the address of %s, %s, %s', (server, port, folder, expected) => {
  const build = () => buildWebDavCollectionUrl(server, port, folder);
  if (typeof expected === 'string') expect(build()).toBe(expected);
  else expect(build).toThrow(expected);
});

test.each([
  ['https://nas.test:5001/x', '8443', true, [5001]],
  ['[fd00::1]:5001', '443', false, [5001]],
  ['fd00::1', '443', false, [5006, 443]],
  ['nas.test', '8443', false, [8443, 5006, 443]],
  ['nas.test', '443', true, [443]],
])('the ports to try for %s and %s', (address, port, userEdited, ports) =>
  expect(webDavPortCandidates({ address, port, userEdited })).toEqual(ports),
);

test.each([
  ['/%ec%84%a4%20%28old%29/a%20b/', ['a b']],
  [`https://nas.test/${encodeURIComponent('설 (old)'.normalize('NFD'))}/a`, ['a']],
  ['a/b', ['a', 'b']],
  ['/설 (old)', []],
  ['/설 (older)/a', null],
  ['https://other.test/설 (old)/a', null],
  ['a?x', null],
  ['%zz', null],
])('%s below a folder, however the server encodes it', (href, names) =>
  expect(pathBelow(new URL('/설 (old)/', origin), href)).toEqual(names),
);

test.each(
  ['<!DOCTYPE a>', '<![CDATA[a]]>', '<a b=c/>', '</a>', '<a>', '<a/>'.repeat(60_000)].map((xml) => [
    xml.slice(0, 14),
    xml,
  ]),
)('a listing with %s is refused', (_, xml) =>
  expect(() => parseMultistatus(listing([xml]))).toThrow('형식이 올바르지'),
);

test('only what is in the DAV namespace counts, and only properties that were found', () => {
  const propstat = (status: number, prop: string) =>
    `<propstat><prop>${prop}</prop><status>HTTP/1.1 ${status} X</status></propstat>`;
  const xml = `<multistatus xmlns='DAV:'>
    <response><href>/a&amp;&#xC124;&#44368;</href>${propstat(404, '<getetag>no</getetag>')}${propstat(200, '<getcontentlength>12</getcontentlength><getlastmodified>Fri, 01 May 2026 09:00:00 GMT</getlastmodified>')}</response>
    <response><href>/gone</href><status>HTTP/1.1 404 Not Found</status></response>
    <response><href xmlns="other">/b</href></response></multistatus>`;
  expect(parseMultistatus(xml)).toEqual([
    {
      href: '/a&설교',
      found: true,
      etag: null,
      contentLength: 12,
      modifiedAt: Date.UTC(2026, 4, 1, 9),
      collection: false,
    },
    { href: '/gone', found: false, etag: null, contentLength: null, modifiedAt: null, collection: false },
  ]);
});

test("the tree shows a folder's own children, without system folders, and at most 500", async () => {
  const hrefs = [
    '/a/',
    '/a/나/',
    '/a/가/',
    '/a/가/',
    '/a/가/deep/',
    '/a/@eaDir/',
    '/a/.git/',
    '/a/Halvenmoor-Sync/',
    '/b/c/',
  ];
  expect((await listNasFolders(listing207(hrefs), '/a//')).folders.map(({ path }) => path)).toEqual(['a/가', 'a/나']);
  const many = await listNasFolders(listing207(Array.from({ length: 501 }, (_, n) => `/${n}/`)), '');
  expect([many.folders.length, many.truncated]).toEqual([500, true]);
});

test('the tree starts at the first place that lists, and a wrong login ends the search', async () => {
  const start = (...statuses: number[]) =>
    findNasStartFolder({ origin, request: async () => ({ status: statuses.shift() ?? 404, text: '' }) }, 'kim');
  expect([await start(405, 207), await start(404, 404, 207), await start()]).toEqual([
    'remote.php/dav/files/kim',
    'remote.php/webdav',
    null,
  ]);
  await expect(start(401, 207)).rejects.toThrow('비밀번호');
});

test('a new folder needs a name that every system can hold', () => {
  expect([' ', 'a'.repeat(65), '.a', 'a:b', 'a/b', 'a\tb'].map(checkNewFolderName)).not.toContain(null);
  expect(checkNewFolderName(' 설교 (보관) ')).toBeNull();
});

const connection = {
  collectionUrl: 'https://nas.test/b/',
  username: 'u',
  password: 'p',
  skipCertificateVerification: false,
};

test('a phone lists backups through its plugin, and never without the certificate check', async () => {
  const name = 'halvenmoor-auto-20240501T103000Z-0a1b2c3d.hvbak';
  const xml = listing([entry(`/b/${name}`, ''), entry('/b/notes.txt', ''), entry(`/b/${name.replace('0a', '0b')}/`)]);
  fakePhoneShell({ plugins: { WebDavHttp: { request: async () => ({ status: 207, bodyBase64: btoa(xml) }) } } });
  expect(await listWebDavBackups(connection)).toEqual([name]);
  await expect(listWebDavBackups({ ...connection, skipCertificateVerification: true })).rejects.toThrow(
    '건너뛸 수 없습니다',
  );
});

test('a listing that the host never answers can be cancelled', async () => {
  const stop = new AbortController();
  fakeCommandHost({ webdav_request: () => new Promise(() => stop.abort()) });
  await expect(listWebDavBackups(connection, stop)).rejects.toMatchObject({ name: 'AbortError' });
});
