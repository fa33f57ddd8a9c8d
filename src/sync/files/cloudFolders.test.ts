/*
 * Puts the four cloud folders through the same steps, each against a small imitation of its
 * service. The stubbed fetch turns a request into an Asked record, and the cloud's answer function
 * reads or changes one Map from file names to contents. That Map is shared by all calls of a test,
 * so the checks at the end see what the folder really did. It also holds a photo, which the folder
 * must neither list nor touch.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { BIBLE_EDIT_FILES } from './bibleEditParts';
import type { ChangeFolder } from './changeFolder';
import { dropboxFolder } from './dropboxFolder';
import { googleDriveFolder } from './googleDriveFolder';
import { oneDriveFolder } from './oneDriveFolder';
import { webDavFolder } from './webDavFolder';

const access = { accessToken: 'token', expiresAt: Date.now() + 60_000 };
/**
 * One digit after the written 0, so part has to be from 0 to 9.
 */
const name = (part: number) => `halvenmoor-bibleedits-${'1'.repeat(16)}-0000000001-0${part}.hvbe`;

interface Asked {
  route: string;
  query: URLSearchParams;
  headers: Headers;
  body: string;
}
/**
 * A plain object is sent as JSON with status 200.
 */
type Answer = Response | object;
const none = (status: number) => new Response(null, { status });
/**
 * Takes the content of the second section of a multipart body. Split at the blank lines, index 0
 * holds the first headers, 1 the JSON with the next headers, and 2 the content, which ends at the
 * next boundary.
 */
const textAfter = (body: string) => body.split('\r\n\r\n')[2]?.split('\r\n--')[0] ?? '';

/** What each cloud answers, over the same files. */
const CLOUDS: Record<string, { folder: ChangeFolder; answer(files: Map<string, string>, asked: Asked): Answer }> = {
  webdav: {
    folder: webDavFolder(
      { collectionUrl: 'https://nas.test/설교/', username: 'a', password: 'b', skipCertificateVerification: false },
      BIBLE_EDIT_FILES,
    ),
    answer(files, { route, body }) {
      const [method, path = ''] = route.split(' ');
      // For a listing the path ends in a slash, which leaves '' here; the file names are then
      // added to that path.
      const file = path.split('/').at(-1) ?? '';
      const entry = (listed: string) =>
        `<d:response><d:href>${path}${listed}</d:href><d:propstat><d:prop><d:resourcetype/></d:prop><d:status>HTTP/1.1 200 OK</d:status></d:propstat></d:response>`;
      if (method === 'PROPFIND')
        return new Response(`<d:multistatus xmlns:d="DAV:">${[...files.keys()].map(entry).join('')}</d:multistatus>`, {
          status: 207,
        });
      if (method === 'DELETE') return none(files.delete(file) ? 204 : 404);
      if (method === 'GET') return files.has(file) ? new Response(files.get(file)) : none(404);
      // Reached by the writing request: 412 tells that the name is taken, and the stored content
      // stays.
      if (files.has(file)) return none(412);
      files.set(file, body);
      return none(201);
    },
  },
  google_drive: {
    folder: googleDriveFolder(access, BIBLE_EDIT_FILES),
    answer(files, { route, query, body }) {
      // Ids differ from names, "-00_hvbe" against "-00.hvbe", so a request that uses the name in
      // place of the id finds nothing.
      const id = (file: string) => file.replaceAll('.', '_');
      const found = [...files.keys()].find((file) => route.endsWith(id(file)));
      if (route.startsWith('GET /drive/v3/files/')) return found ? new Response(files.get(found)) : none(404);
      if (route.startsWith('DELETE')) return none(files.delete(found ?? '') ? 204 : 404);
      if (route.startsWith('POST')) {
        // The name comes from the JSON in the first section. With the boundary, one header and a
        // blank line before it, that JSON is the line at index 3.
        const created = JSON.parse(
          textAfter(`\r\n\r\n${body.split('\r\n\r\n')[1]}`) || body.split('\r\n')[3] || '',
        ).name;
        files.set(created, textAfter(body));
        return { id: id(created), name: created };
      }
      // A query for an exact name gives that file; any other gives all of them, the photo too,
      // which the folder then has to leave out.
      const exact = /name = '([^']+)'/.exec(query.get('q') ?? '')?.[1];
      const names = [...files.keys()].filter((file) => !exact || file === exact);
      return { files: names.map((file) => ({ id: id(file), name: file })) };
    },
  },
  onedrive: {
    folder: oneDriveFolder(access, BIBLE_EDIT_FILES),
    answer(files, { route, headers, body }) {
      // Stays '' for routes that name no file of this kind, such as the listing.
      const file = /halvenmoor-bibleedits-[\w-]+\.hvbe/.exec(route)?.[0] ?? '';
      if (route.includes('/signed/')) {
        // Signed addresses carry their own permission, so the access token must not be sent along.
        expect(headers.has('Authorization')).toBe(false);
        if (route.startsWith('GET')) return new Response(files.get(file));
        // Overwrites without a check. The second create must therefore learn from an earlier
        // request that the name is taken, or the content would change and the test would fail.
        files.set(file, body);
        return Response.json({ id: '1', name: file }, { status: 201 });
      }
      if (route.endsWith('approot')) return { id: 'ROOT!1', folder: {} };
      if (route.endsWith('/children'))
        return { value: [...files.keys()].map((listed) => ({ name: listed, file: {} })) };
      if (route.endsWith('createUploadSession')) return { uploadUrl: `https://up.test/signed/${file}` };
      if (route.startsWith('DELETE')) return none(files.delete(file) ? 204 : 404);
      return files.has(file)
        ? { id: '1', '@microsoft.graph.downloadUrl': `https://up.test/signed/${file}` }
        : none(404);
    },
  },
  dropbox: {
    folder: dropboxFolder(access, BIBLE_EDIT_FILES),
    answer(files, { route, headers, body }) {
      if (route.endsWith('list_folder'))
        return { entries: [...files.keys()].map((file) => ({ '.tag': 'file', name: file })), has_more: false };
      // Calls that carry file content have their arguments in a header, the others in the body.
      // The path starts with a slash, which is cut off next.
      const { path } = JSON.parse(headers.get('Dropbox-API-Arg') ?? body);
      const file = path.slice(1);
      if (route.endsWith('delete_v2')) return files.delete(file) ? {} : none(409);
      if (route.endsWith('download')) return files.has(file) ? new Response(files.get(file)) : none(409);
      // 409 stands for a taken name here and for a missing file above, so the folder has to tell
      // them apart by the call it made.
      if (files.has(file)) return none(409);
      files.set(file, body);
      return { id: '1', name: file };
    },
  },
};

test.each(Object.keys(CLOUDS))('%s keeps, lists, gives and removes files, and never replaces one', async (cloud) => {
  const { folder, answer } = CLOUDS[cloud] as (typeof CLOUDS)[string];
  // A file of another kind, there from the start.
  const files = new Map([['사진.jpg', 'x']]);
  vi.stubGlobal('fetch', async (address: string | URL, init: RequestInit = {}) => {
    const { pathname, searchParams: query } = new URL(address);
    // Blobs are read as text so that the answers can store and compare strings.
    const body = init.body instanceof Blob ? await init.body.text() : String(init.body ?? '');
    const asked = { route: `${init.method ?? 'GET'} ${pathname}`, query, headers: new Headers(init.headers), body };
    const given = answer(files, asked);
    return given instanceof Response ? given : Response.json(given);
  });
  // Registered before the first check, so the real fetch comes back even when a check fails.
  onTestFinished(() => void vi.unstubAllGlobals());

  expect(await folder.create(name(0), new Blob(['하나']))).toEqual({ status: 'stored' });
  // Other content under the same name; the read below must still give the first.
  expect(await folder.create(name(0), new Blob(['둘']))).toMatchObject({ status: 'exists' });
  expect((await folder.list()).map((file) => file.name)).toEqual([name(0)]);
  const [file] = await folder.find(name(0));
  if (!file) throw new Error('not found');
  expect(await (await folder.read(file, 100)).text()).toBe('하나');
  // '하나' has 6 bytes in UTF-8: within the limit of 100 above, over the limit of 3 here.
  await expect(folder.read(file, 3)).rejects.toThrow();
  // The name doesn't fit the kind's pattern, so it is refused although it exists.
  await expect(folder.create('사진.jpg', new Blob(['x']))).rejects.toThrow();
  // The second call finds nothing and is still true, since the file is certainly gone.
  expect([await folder.remove(file), await folder.remove(file)]).toEqual([true, true]);
  expect([...files.keys()]).toEqual(['사진.jpg']);
});
