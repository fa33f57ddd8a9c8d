import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { requestAndroidCameraPermission } from '../../platform';

const FRAME_EVERY_MS = 2800;
const JPEG_QUALITY = 0.72;
const HAVE_CURRENT_DATA = 2;

function frameOf(video: HTMLVideoElement): string {
  const canvas = Object.assign(document.createElement('canvas'), {
    width: video.videoWidth || 640,
    height: video.videoHeight || 480,
  });
  canvas.getContext('2d')?.drawImage(video, 0, 0, canvas.width, canvas.height);
  return canvas.toDataURL('image/jpeg', JPEG_QUALITY);
}

/** While it is on, shows the rear camera in `video` and hands over a frame now and then. */
export function useLiveCamera(listeners: { onFrame(image: string): void; onRefused(): void }) {
  const video = useRef<HTMLVideoElement>(null);
  const [isOn, setIsOn] = useState(false);
  const takeFrame = useEffectEvent(() => {
    // A screen that the user has left stays mounted, and every frame costs money.
    if (!video.current?.offsetParent) setIsOn(false);
    else if (video.current.readyState >= HAVE_CURRENT_DATA && !document.hidden)
      listeners.onFrame(frameOf(video.current));
  });
  const refuse = useEffectEvent(() => {
    setIsOn(false);
    listeners.onRefused();
  });
  useEffect(() => {
    if (!isOn) return;
    let stream: MediaStream | undefined;
    let isWanted = true;
    const release = () => {
      for (const track of stream?.getTracks() ?? []) track.stop();
    };
    async function open() {
      await requestAndroidCameraPermission();
      stream = await navigator.mediaDevices.getUserMedia({
        video: { facingMode: { ideal: 'environment' } },
        audio: false,
      });
      if (!isWanted || !video.current) return release();
      video.current.srcObject = stream;
      await video.current.play();
    }
    open().catch(() => isWanted && refuse());
    const timer = setInterval(() => takeFrame(), FRAME_EVERY_MS);
    return () => {
      isWanted = false;
      clearInterval(timer);
      release();
    };
  }, [isOn]);
  return { video, isOn, setIsOn };
}
