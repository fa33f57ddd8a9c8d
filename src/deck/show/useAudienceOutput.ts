import { useEffect, useEffectEvent, useState } from 'react';
import { inBackground, taskQueue } from '../../platform';
import { prefersReducedMotion } from '../motion/sceneMotion';
import { noPicture, type PlayerProps } from './preparePlayer';
import { initialShowState, positionOf, type ShowAction, type ShowPosition } from './reduceShow';
import {
  type AudienceHandle,
  inlineSceneImages,
  listSlideshowMonitors,
  openAudienceOutput,
  type SlideshowMonitor,
  sendShowMessage,
  subscribeShowMessages,
} from './showBridge';

/** Openings and closings take turns, also over two shows: so one that ends late is closed at once. */
const inTurn = taskQueue();

/** The console's hold on the audience window. It is closed with the console. */
export function useAudienceOutput(
  { scenes, motion, startIndex = 0, resolveImageUrl = noPicture, locale = 'ko', reduceMotion }: PlayerProps,
  opensByItself: boolean,
  onKey: (action: ShowAction) => void,
) {
  const [monitors, setMonitors] = useState<SlideshowMonitor[]>([]);
  const [chosen, choose] = useState<number>();
  const [status, setStatus] = useState<'closed' | 'open' | 'failed'>('closed');
  const [held] = useState(() => ({
    position: positionOf(initialShowState(startIndex)),
    handle: null as AudienceHandle | null,
    hasEnded: false,
  }));

  /** False without an audience. */
  const tell = (position: ShowPosition) => {
    held.position = positionOf(position);
    void sendShowMessage('audience', { type: 'state', position: held.position });
    return status === 'open';
  };
  const release = () => {
    held.handle?.close();
    held.handle = null;
  };
  const stop = () => {
    setStatus('closed');
    inBackground('audience', () => inTurn(release));
  };
  const open = (onlyWithTwoMonitors = false) =>
    inBackground('audience', () =>
      inTurn(async () => {
        release();
        // A projector is often plugged in late.
        const now = await listSlideshowMonitors();
        setMonitors(now);
        if (onlyWithTwoMonitors && (!opensByItself || now.length < 2)) return;
        const monitor =
          now.find(({ index }) => index === chosen) ?? now.find(({ current, primary }) => !(current ?? primary));
        const pictures = await inlineSceneImages(scenes, resolveImageUrl);
        if (held.hasEnded) return;
        const pkg = {
          scenes,
          pictures,
          motion,
          position: held.position,
          locale,
          reduceMotion: prefersReducedMotion(reduceMotion),
        };
        held.handle = await openAudienceOutput(pkg, monitor?.index);
        setStatus(held.handle ? 'open' : 'failed');
      }),
    );

  const pressed = useEffectEvent(onKey);
  const start = useEffectEvent(() => {
    held.hasEnded = false;
    open(true);
    // The handle is kept through "closed": a window that reloads says so too, and then plays on.
    const unsubscribe = subscribeShowMessages((message) => {
      const { type } = message;
      if (type === 'key') pressed(message.action);
      if (type === 'ready') tell(held.position);
      if (type === 'ready' || type === 'audienceClosed') setStatus(type === 'ready' ? 'open' : 'closed');
    });
    return () => {
      held.hasEnded = true;
      unsubscribe();
      stop();
    };
  });
  useEffect(() => start(), []);
  return { monitors, chosen, choose, status, tell, stop, open: () => open() };
}
