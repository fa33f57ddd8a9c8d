/*
 * Brings pictures, videos and sounds into the open note, and records sound or video from a live
 * stream. Each medium is converted or checked, stored, and only then added through `editNote`, so
 * the note never names a file that wasn't saved. Both adding and recording go through `waitFor`,
 * which holds the note and the page until the result is in. A failure is told to the user and does
 * not stop the rest.
 */
import { ideaBankTexts } from '../../i18n';
import { errorMessage, fillTextPlaceholders, hasErrorCode, holdPage, pickTexts } from '../../platform';
import { complain, editNote, holdNote, tell } from './openNote';
import { convertToJpeg, makeImageThumb, videoThumbnail } from './pictures';
import { ideaAudio, ideaImage, ideaVideo } from './store/ideaItem';
import { roomForMedia, saveIdeaMediaFile } from './store/ideaMedia';

/** Several seconds of the densest video: what may still arrive after the recorder was told to stop. */
const RECORDING_RESERVE_BYTES = 4 * 1024 * 1024;

const texts = () => pickTexts(ideaBankTexts);

/** Neither the note nor the page is left before this has come into the note. `end` brings it there sooner. */
function waitFor(coming: Promise<void>, end = () => coming): Promise<void> {
  const release = holdNote(end);
  holdPage(coming, true);
  // Released on failure as well, or a broken job would hold the note for good. The same promise is
  // passed again so that `holdPage` can tell which hold ends.
  return coming.finally(() => {
    release();
    holdPage(coming, false);
  });
}

/** Stores one after another; what fails is not added, and says why. The note waits for all of them. */
function addEach<Input>(inputs: readonly Input[], add: (input: Input) => Promise<void>): Promise<void> {
  const adding = (async () => {
    for (const input of inputs) {
      await add(input).catch((error) => {
        const reason = errorMessage(error);
        // The message for a full bank is told as it stands; other reasons are set into the
        // sentence that it couldn't be stored.
        complain(hasErrorCode(error, 'NO_ROOM') ? reason : fillTextPlaceholders(texts().capture.notStored, { reason }));
      });
    }
  })();
  return waitFor(adding);
}

export const addImages = (pictures: readonly (Blob | null)[]) =>
  addEach(pictures, async (picture) => {
    // A missing picture and one that can't be converted end alike: a complaint, and the next one
    // has its turn.
    const jpeg = picture && (await convertToJpeg(picture).catch(() => null));
    if (!jpeg) return complain(texts().capture.badImage);
    const image = ideaImage({
      thumbDataUrl: await makeImageThumb(jpeg),
      filePath: await saveIdeaMediaFile('images', jpeg),
    });
    // Works on the note as it is now, since it may have changed during the awaits. The kind
    // becomes 'image' just for a plain 'idea' without text; a kind the user chose stays.
    editNote(({ images, kind, body }) => ({
      images: [...images, image],
      kind: kind === 'idea' && !body ? 'image' : kind,
    }));
  });

/**
 * Gives the type to store a video under, or null for what isn't one. A video type is kept; with no
 * type, or the general octet-stream, the name decides: 'clip.MOV' gives 'video/quicktime', an
 * unknown ending MP4. Any other type, such as 'audio/mpeg', is refused.
 */
function videoTypeOf(type: string, name: string): string | null {
  if (type.startsWith('video/')) return type;
  if (type && type !== 'application/octet-stream') return null;
  return /\.webm$/i.test(name) ? 'video/webm' : /\.mov$/i.test(name) ? 'video/quicktime' : 'video/mp4';
}

export const addVideos = (files: readonly Blob[]) =>
  addEach(files, async (file) => {
    const title = file instanceof File ? file.name : texts().media.video;
    const mime = videoTypeOf(file.type, title);
    if (!mime || file.size <= 8) return complain(texts().capture.badVideo);
    // A blob's type can't be changed, so a slice of its whole length carries the same bytes under
    // the settled type.
    const typed = file.slice(0, file.size, mime);
    const video = ideaVideo({
      title,
      mime,
      filePath: await saveIdeaMediaFile('videos', typed),
      thumbDataUrl: await videoThumbnail(typed),
    });
    editNote(({ videos }) => ({ videos: [...videos, video] }));
  });

/**
 * Goes through `addEach` with a list of one for its holding and its messages. An empty sound gives
 * an empty list: nothing is added and nothing is said. Unlike pictures, a sound changes the kind
 * of an 'idea' that already has text.
 */
export const addVoiceMemo = (sound: Blob, durationMs: number, title: string) =>
  addEach(sound.size ? [sound] : [], async () => {
    const recordedAt = new Date().toISOString();
    const audio = ideaAudio({
      title,
      durationMs,
      recordedAt,
      fileSize: sound.size,
      filePath: await saveIdeaMediaFile('audio', sound),
    });
    editNote(({ audios, kind }) => ({ audios: [...audios, audio], kind: kind === 'idea' ? 'audio' : kind }));
  });

/**
 * In order of preference: the first type the browser supports is taken. If it supports none,
 * `mimeType` is undefined and the browser chooses.
 */
const FORMATS = {
  audio: { types: ['audio/webm;codecs=opus'], audioBitsPerSecond: 128_000 },
  video: { types: ['video/webm;codecs=vp8,opus', 'video/webm', 'video/mp4'], audioBitsPerSecond: undefined },
};

export interface Recording {
  startedAt: number;
  /** Settles when the result is in the note, however the recording ended. */
  kept: Promise<void>;
  /**
   * Can be called again after the end; it then gives the same promise.
   */
  stop(): Promise<void>;
}

/** Records until it is stopped, its note is left, or the bank has no more room. */
export function record(
  stream: MediaStream,
  kind: keyof typeof FORMATS,
  keep: (blob: Blob, durationMs: number) => Promise<void>,
): Recording {
  const { types, audioBitsPerSecond } = FORMATS[kind];
  const recorder = new MediaRecorder(stream, {
    mimeType: types.find((type) => MediaRecorder.isTypeSupported(type)),
    audioBitsPerSecond,
  });
  // Asked once, when recording starts. If the room can't be found out, it counts as unlimited, so
  // recording still works.
  const room = roomForMedia().catch(() => Infinity);
  const chunks: Blob[] = [];
  let size = 0;
  recorder.ondataavailable = async ({ data }) => {
    // Must come before any await: the last data arrives just before the 'stop' event, and a chunk
    // added later would be lacking in the blob.
    chunks.push(data);
    size += data.size;
    // With room for 100 MiB, recording ends once 96 have come. The state is read after the await,
    // because the recorder may have stopped meanwhile; so a second waiting chunk neither stops it
    // twice nor repeats the message.
    if (size + RECORDING_RESERVE_BYTES < (await room) || recorder.state === 'inactive') return;
    tell(texts().capture.limitReached);
    recorder.stop();
  };
  // Data in pieces of half a second; without an interval it would all come at the end, too late to
  // check the room.
  recorder.start(500);
  const startedAt = Date.now();
  // Listens for the event and not for a call of `stop`, so an ending by the limit or by the stream
  // itself is kept too. The type comes from the first chunk, which knows what was really recorded.
  const kept = new Promise((stopped) => recorder.addEventListener('stop', stopped)).then(() =>
    keep(new Blob(chunks, { type: chunks[0]?.type || `${kind}/webm` }), Date.now() - startedAt),
  );
  function stop() {
    // Stopping an inactive recorder throws, so a late call just waits for the result.
    if (recorder.state !== 'inactive') recorder.stop();
    return kept;
  }
  // Leaving the note calls `stop`, and then waits until the recording is in it.
  void waitFor(kept, stop);
  return { startedAt, kept, stop };
}

/**
 * Ending a recorder leaves the camera and microphone on; whoever opened the stream has to call
 * this.
 */
export function stopTracks(stream: MediaStream): void {
  for (const track of stream.getTracks()) track.stop();
}

export function formatDuration(ms: number): string {
  // Rounded before it is split: 59,600 ms becomes 60 seconds and so '1:00', where rounding the
  // seconds afterwards would give '0:60'.
  const seconds = Math.round(ms / 1000);
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}
