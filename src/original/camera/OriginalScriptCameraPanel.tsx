import './camera.css';
import { Camera, CameraOff, ImagePlus } from 'lucide-react';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { originalTexts } from '../../i18n';
import {
  errorMessage,
  hasErrorCode,
  isPhoneShellApp,
  loadPhonePlugin,
  openAndroidCameraSettings,
  useLatest,
  useTexts,
} from '../../platform';
import { Button } from '../../platform/ui';
import { POOR_READING, pickPhoto, readOriginalScript, type ScriptReading } from './scriptReading';
import { useLiveCamera } from './useLiveCamera';

export interface CameraPanelProps {
  onOpenStrong?(strong: string, anchorRect: DOMRect): void;
  /** Not for frames of the live camera. */
  onRecognizedText?(text: string): void;
  /** The action "camera" starts it, once for each id. */
  requestAction?: { id: number; action: string } | null;
  /** A data URL to read. */
  seedImage?: string | null;
  onClearImage?(): void;
}

function Reading({ reading, onOpenStrong }: { reading: ScriptReading } & CameraPanelProps) {
  return (
    <>
      <p className="script-camera__text" dir="auto">
        {reading.rawText}
      </p>
      <p>{reading.translation}</p>
      <div className="script-camera__words">
        {reading.words.map(({ original, strong, transliteration, translation, explanation, entry }, at) => (
          <button
            key={at}
            type="button"
            disabled={!strong}
            onClick={(event) => onOpenStrong?.(strong, event.currentTarget.getBoundingClientRect())}
          >
            <bdi>{original}</bdi>{' '}
            <span className="hv-cap">{[strong, transliteration].filter(Boolean).join(' · ')}</span>
            <small>{[translation, explanation, entry?.gloss].filter(Boolean).join(' · ')}</small>
          </button>
        ))}
      </div>
    </>
  );
}

/** Reads Hebrew or Greek from the camera or a photo, with the AI. */
export function OriginalScriptCameraPanel(props: CameraPanelProps) {
  const texts = useTexts(originalTexts).camera;
  const [preview, setPreview] = useState('');
  const [reading, setReading] = useState<ScriptReading | null>(null);
  const [isReading, setIsReading] = useState(false);
  const [problem, setProblem] = useState<{ message: string; isPermission?: boolean } | null>(null);
  const running = useRef<AbortController | null>(null);
  const latest = useLatest(props);
  const camera = useLiveCamera({
    onFrame: (frame) => running.current || void read(frame, { isLive: true }),
    onRefused: () =>
      setProblem({ message: isPhoneShellApp() ? texts.refusedOnPhone : texts.refused, isPermission: true }),
  });

  /** The picture that is shown is the one that is read. */
  async function read(image: string, { isLive = false } = {}) {
    running.current?.abort();
    running.current = new AbortController();
    const { signal } = running.current;
    camera.setIsOn(isLive);
    setPreview(image);
    setIsReading(true);
    // A note that came and went with each frame would make the live picture jump.
    if (!isLive) setProblem(null);
    try {
      const found = await readOriginalScript(image, { signal });
      if (signal.aborted) return;
      setProblem(null);
      setReading(found);
      if (!isLive) latest.current.onRecognizedText?.((found.translation || found.rawText).trim());
    } catch (error) {
      if (signal.aborted) return;
      if (!hasErrorCode(error, POOR_READING)) camera.setIsOn(false);
      setProblem({ message: errorMessage(error) || texts.failed });
    }
    running.current = null;
    setIsReading(false);
  }
  function startCamera() {
    setProblem(null);
    camera.setIsOn(true);
  }
  async function addPhoto() {
    const photo = await pickPhoto().catch(() => setProblem({ message: texts.unreadable }));
    if (photo) await read(photo);
  }
  function clear() {
    running.current?.abort();
    running.current = null;
    camera.setIsOn(false);
    setIsReading(false);
    setPreview('');
    setReading(null);
    props.onClearImage?.();
  }
  async function openSettings() {
    if (!(await openAndroidCameraSettings())) return setProblem({ message: texts.noSettings, isPermission: true });
    const listening = await loadPhonePlugin('App')?.addListener('appStateChange', ({ isActive }) => {
      if (!isActive) return;
      void listening?.remove();
      startCamera();
    });
  }

  const { requestAction, seedImage } = props;
  const onRequest = useEffectEvent((_id: number) => requestAction?.action === 'camera' && startCamera());
  useEffect(() => void (requestAction?.id && onRequest(requestAction.id)), [requestAction?.id]);
  const onSeed = useEffectEvent((image: string) => read(image));
  useEffect(() => void (seedImage?.trim() && onSeed(seedImage)), [seedImage]);
  useEffect(() => () => running.current?.abort(), []);

  return (
    <section className="script-camera" aria-label={texts.title}>
      <div className="script-camera__buttons">
        <Button variant="secondary" size="sm" onClick={camera.isOn ? () => camera.setIsOn(false) : startCamera}>
          {camera.isOn ? <CameraOff size={15} aria-hidden /> : <Camera size={15} aria-hidden />}
          {camera.isOn ? texts.stop : texts.start}
        </Button>
        <Button variant="secondary" size="sm" onClick={addPhoto}>
          <ImagePlus size={15} aria-hidden />
          {texts.add}
        </Button>
        {(preview || camera.isOn) && (
          <Button variant="ghost" size="sm" className="hv-risk" onClick={clear}>
            {texts.remove}
          </Button>
        )}
      </div>
      <p className="script-camera__help">{texts.help}</p>
      {/* Above the picture: in the chat, what stands below it is out of sight. */}
      {problem && (
        <p className="hvi-note hvi-note--bad" role="alert">
          {problem.message}
        </p>
      )}
      {problem?.isPermission && (
        <div className="script-camera__buttons">
          {isPhoneShellApp() && (
            <Button variant="secondary" size="sm" onClick={openSettings}>
              {texts.openSettings}
            </Button>
          )}
          <Button variant="secondary" size="sm" onClick={startCamera}>
            {texts.retry}
          </Button>
        </div>
      )}
      {camera.isOn ? (
        <video ref={camera.video} playsInline muted />
      ) : (
        preview && <img src={preview} alt={texts.title} />
      )}
      {isReading && (
        <p className="hv-line hv-cap gap-2" role="status">
          <span className="hvi-spinner" /> {texts.reading}
        </p>
      )}
      {reading && <Reading reading={reading} onOpenStrong={props.onOpenStrong} />}
    </section>
  );
}
