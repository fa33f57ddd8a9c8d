/*
 * Draws the sounds, pictures, stored videos and video links of a note, with the tools to play,
 * save, resize and delete them. Stored bytes become an address through one hook, which pictures
 * use at once and sounds and videos after a press. Changes go out through the open note's
 * functions and come back as a new `note`. All players share one module variable, so that starting
 * one pauses another, wherever it is shown.
 */
import { Download, MoveHorizontal, Play, Trash2 } from 'lucide-react';
import {
  type KeyboardEvent,
  type PointerEvent,
  type ReactNode,
  type SyntheticEvent,
  useEffect,
  useRef,
  useState,
} from 'react';
import { ideaBankTexts } from '../../i18n';
import { type IconComponent, inBackground, openExternalUrl, pickTexts, useTexts } from '../../platform';
import { Button, type ButtonProps } from '../../platform/ui';
import { formatDuration } from './capture';
import { saveLink, saveMedium } from './deviceFiles';
import { Lightbox } from './Lightbox';
import { complain, editNote, ideaDisplayName, removeMedium } from './openNote';
import { type IdeaAudio, type IdeaImage, type IdeaItem, type IdeaVideo, ideaImage } from './store/ideaItem';
import { blobKeysOf, ideaMediaFileSrc, loadIdeaMedia, type MediumKeys, voiceMemoType } from './store/ideaMedia';
import { embedUrlOf, linksOfNote, type VideoLink } from './videoLinks';

/**
 * The name serves as label and as tooltip, since the button shows just an icon. The other props,
 * such as the drag handlers of a picture, pass through to the button.
 */
const Tool = ({ name, shape: Icon, ...button }: ButtonProps & { name: string; shape: IconComponent }) => (
  <Button variant="ghost" size="sm" icon aria-label={name} title={name} {...button}>
    <Icon size={16} />
  </Button>
);

/** The address of stored bytes, while they are wanted. */
function useMediaUrl({ filePath, blobId }: MediumKeys, type: string, isWanted = true): string | undefined {
  const [url, setUrl] = useState<string>();
  useEffect(() => {
    // Leaving here before anything is wanted means that a sound or video isn't read from storage
    // until it is to be played.
    if (!isWanted || !(filePath || blobId)) return;
    // Guards against a late answer: when the medium changes or the component goes while loading
    // runs, the result must not be set any more.
    let isCurrent = true;
    const loading = (async () => {
      // A video is first asked for as an address of its file, which spares loading it whole into
      // memory. Without one, and for pictures and sounds, the bytes are loaded as a blob.
      const src = type.startsWith('video/') && (await ideaMediaFileSrc(filePath));
      const blob = !src && (await loadIdeaMedia({ filePath, blobId }, type).catch(() => null));
      const address = blob ? URL.createObjectURL(blob) : src || '';
      // A picture that can't be loaded stays silent because its thumbnail remains in place; a
      // sound or video has nothing to show for the press, so the user is told.
      if (isCurrent && address) setUrl(address);
      else if (isCurrent && !type.startsWith('image/')) complain(pickTexts(ideaBankTexts).files.openFailed);
      return address;
    })();
    return () => {
      isCurrent = false;
      // Waits for the loading to end, so an object URL made after the cleanup is freed too. An
      // address that isn't an object URL, or an empty one, passes through revoking without effect.
      void loading.then(URL.revokeObjectURL);
    };
  }, [filePath, blobId, type, isWanted]);
  return url;
}

/**
 * The element that started last, shared by every player on the page, including those of the saved
 * folder. It stays set after a pause.
 */
let sounding: HTMLMediaElement | undefined;

/** Only one plays at a time. */
export function Player({ kind: Media, src }: { kind: 'audio' | 'video'; src: string }) {
  function onPlay({ currentTarget }: SyntheticEvent<HTMLMediaElement>) {
    // The comparison keeps an element that resumes after its own pause from being stopped again by
    // its own play event.
    if (sounding !== currentTarget) sounding?.pause();
    sounding = currentTarget;
  }
  return <Media src={src} controls autoPlay onPlay={onPlay} {...(Media === 'video' && { playsInline: true })} />;
}

/**
 * Does nothing before the first play. Otherwise it pauses the last started element, which is
 * enough because starting it had paused the one before.
 */
export const pausePlayers = (): void => sounding?.pause();

export function NoteMedia({ note }: { note: IdeaItem }) {
  const [lightbox, setLightbox] = useState<{ urls: string[]; start: number }>();
  const box = useRef<HTMLDivElement>(null);
  // The addresses live in the separate pictures, so they are read from the page at the moment of
  // the press. Only pictures use a `figure`, and each has one `img`, so the order is that of
  // `note.images` and `start` fits. A picture without an address still takes its place in the
  // list.
  const enlarge = (start: number) =>
    setLightbox({
      start,
      urls: [...(box.current?.querySelectorAll<HTMLImageElement>('figure img') ?? [])].map(({ src }) => src),
    });
  // A video with neither stored bytes nor a thumbnail gets no box of its own here. Links are
  // worked out from the note by `linksOfNote` and follow after the stored media.
  return (
    <div ref={box} className="hv-idea-media">
      {note.audios.map((audio) => (
        <VoiceMemo key={audio.id} audio={audio} />
      ))}
      {note.images.map((image, at) => (
        <Picture key={image.id} image={image} onEnlarge={() => enlarge(at)} />
      ))}
      {note.videos
        .filter((video) => blobKeysOf(video).length || video.thumbDataUrl)
        .map((video) => (
          <StoredVideo key={video.id} video={video} />
        ))}
      {linksOfNote(note).map((link) => (
        <LinkedVideo key={link.id} link={link} />
      ))}
      {lightbox && <Lightbox {...lightbox} onClose={() => setLightbox(undefined)} />}
    </div>
  );
}

function VoiceMemo({ audio }: { audio: IdeaAudio }) {
  const t = useTexts(ideaBankTexts);
  // The press sets this, the hook then loads the address, and the player takes the button's place
  // and starts by itself through `autoPlay`.
  const [isWanted, setWanted] = useState(false);
  const url = useMediaUrl(audio, voiceMemoType(audio), isWanted);
  return (
    <div className="hv-line flex-wrap">
      {url ? <Player kind="audio" src={url} /> : <Tool name={t.play} shape={Play} onClick={() => setWanted(true)} />}
      <span>{`${ideaDisplayName(audio.title)} · ${formatDuration(audio.durationMs)}`}</span>
      <Tool name={t.saveAudio} shape={Download} onClick={() => saveMedium(audio, 'audio')} />
      <Tool name={t.deleteAudio} shape={Trash2} onClick={() => removeMedium(audio)} />
    </div>
  );
}

function Picture({ image, onEnlarge }: { image: IdeaImage; onEnlarge(): void }) {
  const t = useTexts(ideaBankTexts);
  // A mime that isn't a picture's is replaced by JPEG, as the type also tells the hook to keep
  // quiet on failure. Until the address is there, the thumbnail is shown.
  const url = useMediaUrl(image, image.mime.startsWith('image/') ? image.mime : 'image/jpeg');
  // Where a drag began. It lives in a ref since nothing on the screen depends on it directly, and
  // it must outlast the renders that the resizing itself causes.
  const drag = useRef({ x: 0, widthPct: 0, boxWidth: 1 });
  // Rebuilds the one picture through `ideaImage` and hands the others on as they are. The width is
  // at least 1 percent, so dragging far to the left can't bring it to zero or below.
  const resize = (widthPct: number) =>
    editNote(({ images }) => ({
      images: images.map((each) =>
        each.id === image.id ? ideaImage({ ...each, widthPct: Math.max(1, widthPct) }) : each,
      ),
    }));
  // One button serves pointer and keyboard: these handlers are spread onto the resize tool.
  const handle = {
    onPointerDown({ currentTarget, pointerId, clientX }: PointerEvent) {
      currentTarget.setPointerCapture(pointerId);
      drag.current = {
        x: clientX,
        widthPct: image.widthPct,
        boxWidth: currentTarget.closest('.hv-idea-media')?.clientWidth || 1,
      };
    },
    onPointerMove({ currentTarget, pointerId, clientX }: PointerEvent) {
      const { x, widthPct, boxWidth } = drag.current;
      // Counted from the start of the drag, not from the last move, so rounding doesn't add up. In
      // a box 400 pixels wide, 40 pixels to the right turn 50 percent into 60. Without capture the
      // pointer is merely passing over the button, and nothing changes.
      if (currentTarget.hasPointerCapture(pointerId)) resize(widthPct + ((clientX - x) / boxWidth) * 100);
    },
    onKeyDown({ key }: KeyboardEvent) {
      // An arrow key moves the width by 6 percentage points, from the width the note has now.
      if (key === 'ArrowLeft' || key === 'ArrowRight') resize(image.widthPct + (key === 'ArrowLeft' ? -6 : 6));
    },
  };
  return (
    <figure style={{ inlineSize: `${image.widthPct}%` }}>
      <button type="button" className="hv-idea-frame" aria-label={t.openImage} onClick={onEnlarge}>
        <img src={url ?? (image.thumbDataUrl || undefined)} alt={image.caption} />
      </button>
      <div className="hv-line">
        <Tool name={t.saveImage} shape={Download} onClick={() => saveMedium(image, 'image')} />
        <Tool name={t.deleteImage} shape={Trash2} onClick={() => removeMedium(image)} />
        <Tool className="hv-end cursor-ew-resize touch-none" name={t.resizeImage} shape={MoveHorizontal} {...handle} />
      </div>
    </figure>
  );
}

const VideoBox = ({ player, children }: { player: ReactNode; children: ReactNode }) => (
  <div className="hv-idea-video">
    {player}
    <div className="hv-line">{children}</div>
  </div>
);

function StoredVideo({ video }: { video: IdeaVideo }) {
  const t = useTexts(ideaBankTexts);
  const [isWanted, setWanted] = useState(false);
  // Not wanted until the frame is pressed; till then the thumbnail, if there is one, stands for
  // the video. A mime that isn't a video's becomes MP4, which also keeps the hook on its way of
  // asking for a file address.
  const url = useMediaUrl(video, video.mime.startsWith('video/') ? video.mime : 'video/mp4', isWanted);
  const frame = (
    <button type="button" className="hv-idea-frame" aria-label={t.playVideo} onClick={() => setWanted(true)}>
      {video.thumbDataUrl && <img src={video.thumbDataUrl} alt="" />}
      <Play size={44} aria-hidden />
    </button>
  );
  return (
    <VideoBox player={url ? <Player kind="video" src={url} /> : frame}>
      <Tool name={t.saveVideo} shape={Download} onClick={() => saveMedium(video, 'video')} />
      <Tool name={t.deleteVideo} shape={Trash2} onClick={() => removeMedium(video)} />
      <span className="hv-cap truncate">{video.title}</span>
    </VideoBox>
  );
}

/** The video's site hears of the user only after a press. */
function LinkedVideo({ link }: { link: VideoLink }) {
  const t = useTexts(ideaBankTexts);
  // While this is false no iframe is in the page, so nothing is requested. The play tool goes once
  // the iframe has taken over.
  const [isWanted, setWanted] = useState(false);
  return (
    <VideoBox
      player={
        isWanted && (
          <iframe
            title={link.url}
            src={embedUrlOf(link)}
            allowFullScreen
            referrerPolicy="strict-origin-when-cross-origin"
          />
        )
      }
    >
      {!isWanted && <Tool name={t.playVideo} shape={Play} onClick={() => setWanted(true)} />}
      <button
        type="button"
        className="hvi-link truncate"
        onClick={() => inBackground('video link', () => openExternalUrl(link.url))}
      >
        {link.url}
      </button>
      <Tool name={t.saveLink} shape={Download} onClick={() => saveLink(link)} />
    </VideoBox>
  );
}
