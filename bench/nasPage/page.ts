import { type WebDavConnection, webDavCollectionTarget, webDavFetch } from '../../src/places/webdav';

/** The milliseconds until the NAS has confirmed a file of this size. */
async function timeUpload({ connection, name, size }: { connection: WebDavConnection; name: string; size: number }) {
  const body = new Blob([new Uint8Array(size).map((_, index) => index * 31)]);
  const { url, authorization } = webDavCollectionTarget(connection);
  const start = performance.now();
  const { status } = await webDavFetch(connection, new URL(name, url), {
    method: 'PUT',
    headers: { authorization },
    body,
  });
  if (status !== 201) throw new Error(`The upload was answered with ${status}`);
  return performance.now() - start;
}

declare global {
  interface Window {
    timeUpload: typeof timeUpload;
  }
}
window.timeUpload = timeUpload;
