// Copies of media and of the bank, in places that other programs reach.
import { ideaBankTexts } from '../../i18n';
import {
  base64FromBlob,
  fillTextPlaceholders as fill,
  isPhoneShellApp,
  pickLocalFiles,
  pickTexts,
  saveBlobWithPathPicker,
  shareOrDownloadBlob,
} from '../../platform';
import { isoDay } from '../../platform/days';
import { ideaTables } from '../../storage';
import { changeNotes, complain, ideaDisplayName, tell } from './openNote';
import { dataUrlToImageBlob } from './pictures';
import {
  exportIdeaBankBackup,
  exportIdeaBankDb,
  importIdeaBankBackup,
  importIdeaBankDb,
  zipOf,
} from './store/ideaExchange';
import { type IdeaItem, type IdeaMedium, isIdeaMediaPath, UNTITLED } from './store/ideaItem';
import { blobKeysOf, loadIdeaMedia, type PhoneFile, phoneFiles } from './store/ideaMedia';
import { linksOfNote, type VideoLink } from './videoLinks';

const PUBLIC_FOLDER = 'Halvenmoor/IdeaBank';
/**
 * Tried in this order when writing, until one accepts the file. Listing looks into all three, as a
 * file may be in any of them.
 */
const PUBLIC_DIRECTORIES = ['DOCUMENTS', 'EXTERNAL_STORAGE', 'EXTERNAL'] as const;
/**
 * For media whose stored path has no ending.
 */
const USUAL_ENDINGS = { image: 'jpg', audio: 'webm', video: 'mp4' };
export type MediumKind = keyof typeof USUAL_ENDINGS;

const texts = () => pickTexts(ideaBankTexts);

/**
 * Runs of separators, spaces and underscores become one underscore, and dots and underscores at
 * the ends go: 'a/b: c?' becomes 'a_b_c'. The result has at most 40 characters before any ending
 * is added. A name made of nothing but such characters leaves an empty string, and the fallback
 * steps in.
 */
export const safeIdeaFileName = (name: string, fallback: string): string =>
  (name || fallback)
    .replace(/[\\/:*?"<>|\s_]+/g, '_')
    .replace(/^[._]+|[._]+$/g, '')
    .slice(0, 40) || fallback;

interface OutFile {
  name: string;
  /**
   * Null when the bytes couldn't be had; `saveFiles` leaves such a file out and counts it as
   * missing.
   */
  blob: Blob | null;
}

async function mediumFile(
  medium: IdeaMedium & { thumbDataUrl?: string },
  kind: MediumKind,
  name: string,
): Promise<OutFile> {
  // The stored path tells the real format: a path ending in '.png' gives 'png', one without an
  // ending the usual one of its kind.
  const ending = /\.(\w+)$/.exec(medium.filePath)?.[1] ?? USUAL_ENDINGS[kind];
  // A picture whose bytes are gone is saved as its thumbnail; sounds and videos have no such
  // substitute.
  const blob =
    (await loadIdeaMedia(medium)) ?? (kind === 'image' ? dataUrlToImageBlob(medium.thumbDataUrl ?? '') : null);
  return { name: `${name}.${ending}`, blob };
}

/**
 * The address stands in plain text, so the saved folder can find the link in it again.
 */
const linkFile = ({ url }: VideoLink, name: string): OutFile => ({
  name: `${name}.txt`,
  blob: new Blob([`${url}\n`], { type: 'text/plain;charset=utf-8' }),
});

/**
 * True once one directory has taken the file. False means that there are no phone folders or that
 * all three refused, and the caller then hands the file over another way.
 */
async function writeToDeviceFolders(path: string, blob: Blob): Promise<boolean> {
  const files = phoneFiles();
  if (!files) return false;
  // Encoded once, before the loop, since each attempt writes the same text.
  const data = await base64FromBlob(blob);
  for (const directory of PUBLIC_DIRECTORIES)
    if (
      await files.writeFile({ path, directory, data, recursive: true }).then(
        () => true,
        () => false,
      )
    )
      return true;
  return false;
}

/** Gives where it was saved; null when the user thought again. */
async function handOver(blob: Blob, name: string): Promise<string | null> {
  // On a phone the outcome of sharing isn't known here, so the file's name stands for the place.
  if (isPhoneShellApp()) return shareOrDownloadBlob(blob, name).then(() => name);
  const result = await saveBlobWithPathPicker(blob, name);
  return result.saved ? result.path : null;
}

const sentences = (...parts: (string | number | false | null)[]) => parts.filter(Boolean).join(' ');
/**
 * False for zero, which `sentences` drops; so no message says that 0 files are missing.
 */
const counted = (text: string, n: number) => n > 0 && fill(text, { n });

/** `folder` is where a phone puts them; what it doesn't take is handed over, several as one archive. */
async function saveFiles(
  making: readonly (OutFile | Promise<OutFile>)[],
  folder: string | null,
  archiveName = '',
): Promise<void> {
  const t = texts().files;
  // Told at once, because making the files may take a while. An empty list gets its own message
  // and ends here.
  tell(making.length ? t.saving : t.nothing);
  if (!making.length) return;
  try {
    // Files without bytes drop out here, and the rest go on. A promise that rejects ends the whole
    // saving with the failure message.
    const files = (await Promise.all(making)).flatMap(({ name, blob }) => (blob ? [{ name, blob }] : []));
    if (!files.length) return complain(t.noneMade);
    // What no folder took, which is everything when `folder` is null.
    const rest = [];
    for (const file of files)
      if (!(folder && (await writeToDeviceFolders(`${folder}/${file.name}`, file.blob)))) rest.push(file);
    // One file is handed over as it is, several as a zip; with none left this is undefined and the
    // user isn't asked anything.
    const handed = rest.length > 1 ? { name: archiveName, blob: await zipOf(rest) } : rest[0];
    const path = handed && (await handOver(handed.blob, handed.name));
    // If five files were made and two are in `rest`, accepting the handover gives 5 saved and
    // giving it up gives 3. Files that couldn't be made were never in `files`; they are counted
    // apart, as the difference to `making`.
    const saved = files.length - (path ? 0 : rest.length);
    tell(
      sentences(
        counted(t.saved, saved),
        path ? `(${path})` : null,
        counted(texts().exchange.missing, making.length - files.length),
      ),
    );
  } catch {
    complain(t.failed);
  }
}

export function saveNoteFiles(note: IdeaItem): Promise<void> {
  // Numbered from 1 within their kind: image-1, image-2, audio-1. A file left out for want of
  // bytes keeps its number, so the others don't move up.
  const numbered = (media: readonly IdeaMedium[], kind: MediumKind) =>
    media.map((medium, at) => mediumFile(medium, kind, `${kind}-${at + 1}`));
  // An untitled note goes by its day without the hyphens.
  const title = safeIdeaFileName(
    note.title === UNTITLED ? '' : note.title,
    isoDay(note.year, note.month, note.day).replaceAll('-', ''),
  );
  // Two notes of one title must not take each other's files.
  const folder = `${title}-${safeIdeaFileName(note.id.slice(-6), 'note')}`;
  // Videos without stored bytes are left out beforehand, or they would be reported as missing.
  // Pictures need no such filter, since a thumbnail can stand in. The archive's name matters just
  // when more than one file is left to hand over.
  return saveFiles(
    [
      ...numbered(note.images, 'image'),
      ...numbered(note.audios, 'audio'),
      ...numbered(
        note.videos.filter((video) => blobKeysOf(video).length),
        'video',
      ),
      ...linksOfNote(note).map((link, at) => linkFile(link, `youtube-${at + 1}`)),
    ],
    `${PUBLIC_FOLDER}/${folder}`,
    `${safeIdeaFileName(ideaDisplayName(note.title), 'idea-bank')}-media.zip`,
  );
}

export function saveMedium(medium: IdeaMedium & { title?: string }, kind: MediumKind): Promise<void> {
  // A sound goes by its title; a picture or video by its kind and the last six characters of its
  // id, which keeps files from one folder apart.
  const name = kind === 'audio' ? ideaDisplayName(medium.title ?? '') : `${kind}-${medium.id.slice(-6)}`;
  // A sound has no folder here, so it goes straight to sharing or to the path picker, on a phone
  // too.
  return saveFiles([mediumFile(medium, kind, safeIdeaFileName(name, kind))], kind === 'audio' ? null : PUBLIC_FOLDER);
}

export const saveLink = (link: VideoLink) => saveFiles([linkFile(link, `video-${link.id}`)], PUBLIC_FOLDER);

/**
 * Writes the whole bank to one file: a zip with the media, or the database alone. The latter has
 * no media to miss, hence the fixed 0. It runs inside `changeNotes`, and when the user gives up
 * the handover, an empty message replaces the one about progress.
 */
export const exportBank = (withMedia: boolean) =>
  changeNotes(async () => {
    const { exchange, files } = texts();
    tell(withMedia ? exchange.backingUp : exchange.exportingDb);
    const { blob, missing } = withMedia ? await exportIdeaBankBackup() : { blob: await exportIdeaBankDb(), missing: 0 };
    const path = await handOver(blob, withMedia ? 'sermon-idea-bank-backup.zip' : 'sermon-idea-bank.sqlite');
    tell(path ? sentences(fill(files.savedAt, { path }), counted(exchange.missing, missing)) : '');
  });

export async function importBank(withMedia: boolean): Promise<void> {
  const t = texts().exchange;
  // Picked before `changeNotes` begins, so the notes aren't held while the user is choosing.
  // Giving up leaves everything as it was, without a message.
  const [file] = await pickLocalFiles(`${withMedia ? '.zip,' : ''}.sqlite,.db,.json`);
  if (!file) return;
  await changeNotes(async () => {
    tell(withMedia ? t.restoring : t.importingDb);
    // The file's ending decides how it is read, not `withMedia`: a database picked while restoring
    // a backup still goes to the database import.
    const { imported, leftOut, missing, replaced } = await (/\.zip$/i.test(file.name)
      ? importIdeaBankBackup(file)
      : importIdeaBankDb(file));
    const others = [counted(t.replaced, replaced), counted(t.leftOut, leftOut), counted(t.missing, missing)];
    // The number imported is told even when it is 0; the others appear when there is something to
    // count.
    tell(sentences(fill(t.imported, { n: imported }), ...others));
  });
}

export interface SavedIdeaFile extends PhoneFile {
  name: string;
  /** What its folder holds. */
  folderKind: MediumKind | 'file';
}

/**
 * The ending goes before the folder, and the folder decides where the ending doesn't. WebM can be
 * either: in the audio folder it is a sound, elsewhere a video. A name with an unknown ending gets
 * its folder's kind, which for the public folders is 'file'.
 */
export function savedFileKind({ name, folderKind }: SavedIdeaFile): SavedIdeaFile['folderKind'] | 'link' {
  if (/\.(jpe?g|png|webp|gif)$/i.test(name)) return 'image';
  if (/\.(m4a|mp3|wav|ogg)$/i.test(name)) return 'audio';
  if (/\.(txt|url)$/i.test(name)) return 'link';
  return /\.(mp4|mov)$/i.test(name) || (/\.webm$/i.test(name) && folderKind !== 'audio') ? 'video' : folderKind;
}

/**
 * Goes down at most two levels: the folder itself, its folders and theirs. What lies deeper is
 * passed over, which bounds the work.
 */
async function listPhoneFolder(folder: Omit<SavedIdeaFile, 'name'>, levelsBelow = 2): Promise<SavedIdeaFile[]> {
  // A folder that is absent or can't be read counts as empty, so one of them doesn't spoil the
  // whole list.
  const listing = await phoneFiles()
    ?.readdir({ path: folder.path, directory: folder.directory })
    .catch(() => null);
  const found = (listing?.files ?? []).map(async (entry) => {
    // An entry may be a bare name, which is then taken for a file.
    const { name, type } = typeof entry === 'string' ? { name: entry, type: 'file' } : entry;
    // Directory and kind are inherited from the folder above, so a file further down still knows
    // where to be read from.
    const file = { ...folder, name, path: `${folder.path}/${name}` };
    if (type !== 'directory') return [file];
    return levelsBelow ? listPhoneFolder(file, levelsBelow - 1) : [];
  });
  return (await Promise.all(found)).flat();
}

/** A phone's folders; elsewhere the media in the bank. */
export async function listSavedIdeaFiles(): Promise<SavedIdeaFile[]> {
  // The bank's own folders. 'DATA' marks them, and the saved folder reads such files through
  // `loadIdeaMedia` instead of from the public directories.
  const own = (
    [
      ['images', 'image'],
      ['audio', 'audio'],
      ['videos', 'video'],
    ] as const
  ).map(([name, folderKind]) => ({ path: `idea-bank/${name}`, directory: 'DATA' as const, folderKind }));
  // Own folders come first, then the public ones; the folders are read at the same time, but the
  // results keep this order.
  if (phoneFiles()) {
    const open = PUBLIC_DIRECTORIES.map((directory) => ({
      path: PUBLIC_FOLDER,
      directory,
      folderKind: 'file' as const,
    }));
    return (await Promise.all([...own, ...open].map((folder) => listPhoneFolder(folder)))).flat();
  }
  // Without phone folders the ids of the stored blobs serve as paths; ids that aren't media paths
  // are left out.
  const paths = (await ideaTables.blobSizes()).map(({ id }) => id).filter(isIdeaMediaPath);
  // Sorts the paths into the folders by their beginning and cuts it off together with the slash:
  // 'idea-bank/audio/a.webm' gets the name 'a.webm'.
  return own.flatMap((folder) =>
    paths
      .filter((path) => path.startsWith(folder.path))
      .map((path) => ({ ...folder, path, name: path.slice(folder.path.length + 1) })),
  );
}
