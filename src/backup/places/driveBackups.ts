import { type BackupEntry, discardBody, readBoundedText } from '../../places';
import {
  askDrive,
  DRIVE_FILES,
  DriveStatusError,
  driveError,
  driveUpload,
  type GoogleDriveSession,
  isBearerToken,
  isDriveFileId,
  listGoogleDriveBackups,
} from '../../places/gdrive';
import type { Cancelable } from '../../platform';
import { fieldsOf } from '../../platform';
import { parsedJson, type Row, rowsOf } from '../archive/content';
import { ENCRYPTED_BACKUP_MIME } from '../archive/sealedFile';
import {
  checkBackupName,
  checkRemoval,
  checkUpload,
  type FileKind,
  IS_NAME_OF,
  PICTURE_FOLDER,
  type PlaceFiles,
  readDownload,
} from './placeFiles';

const APP_FOLDER = 'appDataFolder';
const FOLDER_TYPE = 'application/vnd.google-apps.folder';

const readAnswer = async (response: Response): Promise<Row> =>
  fieldsOf(parsedJson(await readBoundedText(response, 65_536)));

function pathOf(id: string): string {
  if (!isDriveFileId(id)) throw driveError('unreadable');
  return `${DRIVE_FILES}/${id}`;
}

/** `takeSession` is asked before every request, since making a backup may outlast a token. */
export function driveFiles(takeSession: () => Promise<GoogleDriveSession | null>, kind: FileKind): PlaceFiles {
  async function session(): Promise<GoogleDriveSession> {
    const taken = await takeSession();
    if (!taken || !isBearerToken(taken.accessToken) || !(taken.expiresAt > Date.now())) throw driveError('signedOut');
    return taken;
  }

  async function ask(path: string, query: Record<string, string>, init: RequestInit = {}): Promise<Response> {
    return askDrive((await session()).accessToken, path, query, init);
  }

  async function search(query: Record<string, string>, { signal }: Cancelable): Promise<BackupEntry[]> {
    const asked = { spaces: APP_FOLDER, pageSize: '100', fields: 'files(id,name)', ...query };
    const { files } = await readAnswer(await ask(DRIVE_FILES, asked, { signal }));
    if (!Array.isArray(files)) throw driveError('unreadable');
    return rowsOf(files).flatMap(({ id, name }) => (isDriveFileId(id) ? { id, name: String(name) } : []));
  }

  async function created(name: string, response: Response): Promise<BackupEntry> {
    const answer = await readAnswer(response);
    if (answer.name !== name || !isDriveFileId(answer.id)) throw driveError('unconfirmed');
    return { id: answer.id, name };
  }

  async function findPictureFolder(options: Cancelable): Promise<string | undefined> {
    const q = `'${APP_FOLDER}' in parents and name = '${PICTURE_FOLDER}' and mimeType = '${FOLDER_TYPE}'`;
    return (await search({ q }, options))[0]?.id;
  }

  async function makePictureFolder({ signal }: Cancelable): Promise<string> {
    const body = JSON.stringify({ name: PICTURE_FOLDER, parents: [APP_FOLDER], mimeType: FOLDER_TYPE });
    const init = { method: 'POST', headers: { 'Content-Type': 'application/json' }, body, signal };
    return (await created(PICTURE_FOLDER, await ask(DRIVE_FILES, { fields: 'id,name' }, init))).id;
  }

  async function listAll(options: Cancelable): Promise<BackupEntry[]> {
    if (kind === 'backup') return listGoogleDriveBackups(await session(), options);
    if (kind === 'keyFile') return search({ q: "name contains 'halvenmoor-keywrap-' and trashed = false" }, options);
    const folder = await findPictureFolder(options);
    return folder ? search({ q: `'${folder}' in parents`, orderBy: 'createdTime desc' }, options) : [];
  }

  return {
    list: async (options = {}) => (await listAll(options)).filter(({ name }) => IS_NAME_OF[kind](name)),

    async get({ id, name }, { signal } = {}) {
      return readDownload(kind, checkBackupName(kind, name), await ask(pathOf(id), { alt: 'media' }, { signal }), {
        signal,
      });
    },

    async put(name, file, { signal } = {}) {
      await checkUpload(kind, name, file);
      const parent =
        kind === 'picture'
          ? ((await findPictureFolder({ signal })) ?? (await makePictureFolder({ signal })))
          : APP_FOLDER;
      const mimeType = kind === 'keyFile' ? 'application/json' : ENCRYPTED_BACKUP_MIME;
      const init = { ...driveUpload({ name, parents: [parent], mimeType }, file), signal };
      return created(name, await ask(`/upload${DRIVE_FILES}`, { uploadType: 'multipart', fields: 'id,name' }, init));
    },

    async remove({ id, name }, { signal } = {}) {
      checkRemoval(kind, name);
      try {
        // It may have been renamed since it was listed.
        const found = await readAnswer(await ask(pathOf(id), { fields: 'id,name,trashed' }, { signal }));
        if (found.name === name && !found.trashed) discardBody(await ask(pathOf(id), {}, { method: 'DELETE', signal }));
      } catch (error) {
        if (!(error instanceof DriveStatusError && error.status === 404)) throw error;
      }
    },
  };
}
