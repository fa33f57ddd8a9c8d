import { useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { registerCustomFace } from '../model/deckFonts';
import { ownEntry } from '../model/fields';
import { PptSlideshow, type ShowControl } from './PptSlideshow';
import type { ShowPosition } from './reduceShow';
import {
  closeAudienceWindow,
  readShowPackage,
  type ShowPackage,
  sendShowMessage,
  subscribeShowMessages,
} from './showBridge';
import { useShowKeys } from './showInput';
import { showTexts } from './showTexts';

/** The console's window learnt the deck's own faces while it composed; this one composes nothing. */
function registerFaces({ scenes }: ShowPackage): void {
  for (const node of scenes.flatMap(({ nodes }) => nodes))
    if (node.kind === 'text' && node.fontFace) registerCustomFace(node.fontFace, node.fontRole === 'scripture');
}

function Waiting({ text }: { text: string }) {
  useShowKeys(({ type }) => type === 'escape' && closeAudienceWindow());
  return <p className="hv-show">{text}</p>;
}

/** All of the second window: black, without controls, always where the console is. */
export default function PptAudienceWindow() {
  const [pkg, setPackage] = useState<ShowPackage | null>();
  const [position, setPosition] = useState<ShowPosition>();
  const control = useRef<ShowControl>(null);
  useEffect(() => {
    document.title = 'Halvenmoor slideshow';
    Object.assign(document.body.style, { margin: 0, background: '#000' });
    const unsubscribe = subscribeShowMessages((message) => {
      // Drawn at once, so that the very next frame has it.
      if (message.type === 'state')
        flushSync(() => control.current?.follow(message.position) || setPosition(message.position));
    });
    const sayClosed = () => void sendShowMessage('main', { type: 'audienceClosed' });
    addEventListener('pagehide', sayClosed);
    void readShowPackage()
      .catch(() => null)
      .then((read) => {
        if (read) registerFaces(read);
        setPackage(read);
      });
    return () => {
      unsubscribe();
      removeEventListener('pagehide', sayClosed);
    };
  }, []);

  if (!pkg) return <Waiting text={showTexts(true)[pkg === null ? 'audLoadFailed' : 'audLoading']} />;
  return (
    <PptSlideshow
      {...pkg}
      controlRef={control}
      follows={position ?? pkg.position}
      resolveImageUrl={(id) => ownEntry(pkg.pictures, id)}
      onKey={(action) => void sendShowMessage('main', { type: 'key', action })}
      onClose={closeAudienceWindow}
    />
  );
}
