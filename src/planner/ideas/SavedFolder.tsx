/*
 * Lists the idea files saved on the device and opens the one pressed: sounds and videos in a
 * player above the list, pictures in the lightbox, links outside the app. The list is read once
 * when the dialog mounts. The kind of a file, judged from its name and folder, decides which way
 * it goes; whatever can't be listed or shown ends in one failure message.
 */
import { useEffect, useState } from 'react';
import { ideaBankTexts } from '../../i18n';
import { isPhoneShellApp, openExternalUrl, useTexts } from '../../platform';
import { Dialog } from '../../platform/ui';
import { listSavedIdeaFiles, type SavedIdeaFile, savedFileKind } from './deviceFiles';
import { Lightbox } from './Lightbox';
import { Player } from './NoteMedia';
import { loadIdeaMedia, readPhoneFile } from './store/ideaMedia';
import { findVideoLinks } from './videoLinks';

export function SavedFolder({ onClose }: { onClose(): void }) {
  const { files: t, media, savedFolder } = useTexts(ideaBankTexts);
  // Undefined until the list has come, and still so if it failed. The messages below use this to
  // tell a folder that couldn't be read from a file that couldn't be opened, and an empty folder
  // from one still loading.
  const [files, setFiles] = useState<SavedIdeaFile[]>();
  const [hasFailed, setFailed] = useState(false);
  const [shown, setShown] = useState<{ file: SavedIdeaFile; url: string }>();
  useEffect(() => void listSavedIdeaFiles().then(setFiles, () => setFailed(true)), []);
  // The cleanup holds the value of its own render, so the old object URL is freed when another
  // file is shown, when this one is closed and when the dialog goes.
  useEffect(() => () => shown && URL.revokeObjectURL(shown.url), [shown]);

  async function open(file: SavedIdeaFile) {
    setFailed(false);
    // A second press on the file that is open closes it. Comparing objects works because the list
    // is never rebuilt while the dialog is there.
    if (file === shown?.file) return setShown(undefined);
    // The browser finds the type of a picture or a sound by itself.
    const blob = await (file.directory === 'DATA'
      ? loadIdeaMedia({ filePath: file.path, blobId: '' }, '')
      : readPhoneFile(file, ''));
    // A file of kind 'file' has neither an ending that is known nor a folder that tells what it
    // is, so there is no way to show it.
    if (!blob || savedFileKind(file) === 'file') return setFailed(true);
    if (savedFileKind(file) !== 'link') return setShown({ file, url: URL.createObjectURL(blob) });
    // A link was saved as a small text file, so its text is searched and the first link found is
    // opened. What was playing stays as it is.
    const [link] = findVideoLinks([await blob.text()]);
    if (link) await openExternalUrl(link.url);
  }
  const kind = shown && savedFileKind(shown.file);

  return (
    <Dialog title={savedFolder} onClose={onClose}>
      <div className="hv-idea-folder">
        <small className="hv-cap">{isPhoneShellApp() ? 'idea-bank / Halvenmoor/IdeaBank' : 'idea-bank'}</small>
        {hasFailed && (
          <p className="hvi-error" role="alert">
            {files ? t.openFailed : t.folderFailed}
          </p>
        )}
        {shown && (kind === 'audio' || kind === 'video') && <Player kind={kind} src={shown.url} />}
        {shown && kind === 'image' && <Lightbox urls={[shown.url]} start={0} onClose={() => setShown(undefined)} />}
        {!files?.length && !hasFailed && <p>{files ? t.folderEmpty : t.opening}</p>}
        {files?.map((file) => (
          <button
            key={file.directory + file.path}
            type="button"
            aria-pressed={file === shown?.file}
            onClick={() => open(file).catch(() => setFailed(true))}
          >
            <span className="hv-cap">{media[file.folderKind]}</span> {file.name}
          </button>
        ))}
      </div>
    </Dialog>
  );
}
