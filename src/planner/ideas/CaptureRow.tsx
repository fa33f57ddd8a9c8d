import { Camera, Image, Mic, Speech, Square, Video } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { ideaBankTexts } from '../../i18n';
import {
  pickAndroidImages,
  pickAndroidVideos,
  pickLocalFiles,
  requestAndroidCameraPermission,
  requestAndroidMicrophonePermission,
  useLatest,
  useTexts,
} from '../../platform';
import { Button, type ButtonProps } from '../../platform/ui';
import { dictationWriter, useDictation } from '../../speech';
import { addImages, addVideos, addVoiceMemo, formatDuration, type Recording, record, stopTracks } from './capture';
import { complain, editNote, holdNote, tell, useOpenNote } from './openNote';
import { dataUrlToImageBlob, frameOf } from './pictures';
import { ideaVideo, UNTITLED } from './store/ideaItem';

/** Null when the note was left while the browser still asked for the device. */
async function openDevice(wanted: MediaStreamConstraints): Promise<MediaStream | null> {
  let isLeft = false;
  const release = holdNote(() => {
    isLeft = true;
  });
  try {
    await (wanted.video ? requestAndroidCameraPermission() : requestAndroidMicrophonePermission());
    const stream = await navigator.mediaDevices.getUserMedia(wanted);
    if (isLeft) stopTracks(stream);
    return isLeft ? null : stream;
  } finally {
    release();
  }
}

/** The device's own camera, or its file choice where it has none. */
function shootWithDevice(kind: 'image' | 'video'): void {
  const input = Object.assign(document.createElement('input'), { type: 'file', accept: `${kind}/*` });
  input.setAttribute('capture', 'environment');
  input.onchange = () => (kind === 'image' ? addImages : addVideos)([...(input.files ?? [])]);
  input.click();
}

async function chooseImages() {
  tell('');
  const picked = await pickAndroidImages();
  await addImages(picked.length ? picked.map(dataUrlToImageBlob) : await pickLocalFiles('image/*'));
}

async function chooseVideos(title: string) {
  tell('');
  const picked = await pickAndroidVideos();
  if (picked.length)
    editNote(({ videos }) => ({ videos: [...videos, ...picked.map((video) => ideaVideo({ ...video, title }))] }));
  else await addVideos(await pickLocalFiles('video/*'));
}

/** One recording at a time, also when the button is pressed twice while the device opens. */
function useRecording(start: () => Promise<Recording | null>) {
  const [recording, setRecording] = useState<Recording | null>(null);
  const [elapsed, setElapsed] = useState(0);
  const isRunning = useRef(false);
  useEffect(() => {
    setElapsed(0);
    if (!recording) return;
    const timer = setInterval(() => setElapsed(Date.now() - recording.startedAt), 200);
    return () => {
      clearInterval(timer);
      void recording.stop();
    };
  }, [recording]);
  async function toggle() {
    if (isRunning.current) return recording?.stop();
    isRunning.current = true;
    const started = await start();
    setRecording(started);
    await started?.kept;
    setRecording(null);
    isRunning.current = false;
  }
  return { toggle, time: recording && formatDuration(elapsed) };
}

function useNoteDictation() {
  const write = useRef<ReturnType<typeof dictationWriter>>(null);
  const dictation = useDictation((heard) => {
    const writer = write.current;
    if (writer) editNote(({ body }) => ({ body: writer(body, heard) }));
  });
  const latest = useLatest(dictation);
  const { listening, error } = dictation;
  useEffect(() => {
    if (!listening) return;
    return holdNote(() => {
      if (write.current) latest.current.toggle();
      write.current = null;
    });
  }, [listening, latest]);
  function toggle() {
    if (!listening) write.current = dictationWriter();
    dictation.toggle();
  }
  return { listening, error, toggle };
}

const Tool = (props: ButtonProps) => <Button variant="ghost" size="sm" {...props} />;

export function CaptureRow() {
  const { capture: t, media, voiceMemo } = useTexts(ideaBankTexts);
  const [camera, setCamera] = useState<MediaStream | null>(null);
  const dictation = useNoteDictation();
  const voice = useRecording(async () => {
    const { title } = useOpenNote.getState().note;
    try {
      const stream = await openDevice({ audio: { channelCount: 1, sampleRate: 44_100 } });
      return (
        stream &&
        record(stream, 'audio', (sound, durationMs) => {
          stopTracks(stream);
          return addVoiceMemo(sound, durationMs, (title !== UNTITLED && title.trim()) || voiceMemo);
        })
      );
    } catch {
      complain(t.noMicrophone);
      return null;
    }
  });
  useEffect(() => {
    if (!camera) return;
    const release = holdNote(() => setCamera(null));
    return () => {
      release();
      stopTracks(camera);
    };
  }, [camera]);

  async function toggleCamera() {
    tell('');
    try {
      setCamera(camera ? null : await openDevice({ video: { facingMode: 'environment' } }));
    } catch {
      complain(t.noPreview);
      shootWithDevice('image');
    }
  }

  return (
    <>
      <div className="hv-idea-tools" role="group" aria-label={t.label}>
        <Tool aria-pressed={camera !== null} onClick={toggleCamera}>
          <Camera size={16} aria-hidden />
          {t.camera}
        </Tool>
        <Tool onClick={chooseImages}>
          <Image size={16} aria-hidden />
          {media.image}
        </Tool>
        <Tool aria-label={media.audio} aria-pressed={voice.time !== null} onClick={voice.toggle}>
          {voice.time ? <Square size={16} aria-hidden /> : <Mic size={16} aria-hidden />}
          {voice.time ?? media.audio}
        </Tool>
        <Tool aria-pressed={dictation.listening} onClick={dictation.toggle}>
          <Speech size={16} aria-hidden />
          {t.dictate}
        </Tool>
        <Tool onClick={() => chooseVideos(media.video)}>
          <Video size={16} aria-hidden />
          {t.video}
        </Tool>
      </div>
      {dictation.error && (
        <p className="hvi-error" role="alert">
          {dictation.error}
        </p>
      )}
      {camera && <CameraPanel stream={camera} onClose={() => setCamera(null)} />}
    </>
  );
}

function CameraPanel({ stream, onClose }: { stream: MediaStream; onClose(): void }) {
  const t = useTexts(ideaBankTexts).capture;
  const preview = useRef<HTMLVideoElement>(null);
  const [hasPicture, setHasPicture] = useState(false);
  useEffect(() => {
    if (preview.current) preview.current.srcObject = stream;
  }, [stream]);
  const video = useRecording(async () => {
    tell('');
    // Without a microphone the video is silent.
    const sound = await openDevice({ audio: true }).catch(() => new MediaStream());
    if (!sound) return null;
    try {
      return record(new MediaStream([...stream.getTracks(), ...sound.getTracks()]), 'video', (blob) => {
        stopTracks(sound);
        return addVideos(blob.size > 8 ? [blob] : []);
      });
    } catch {
      stopTracks(sound);
      shootWithDevice('video');
      return null;
    }
  });
  async function takePhoto() {
    if (!preview.current) return;
    void addImages([await frameOf(preview.current)]);
    onClose();
  }
  return (
    <div className="hv-idea-camera">
      <video ref={preview} autoPlay muted playsInline onLoadedData={() => setHasPicture(true)} />
      <div className="hv-line">
        <Button variant="secondary" disabled={!hasPicture} onClick={takePhoto}>
          {t.takePhoto}
        </Button>
        <Button variant="secondary" onClick={video.toggle}>
          {video.time ? `${t.stop} ${video.time}` : t.record}
        </Button>
      </div>
    </div>
  );
}
