import { useEffect, useRef } from 'react';
import { buildStudySessionContext } from '../../ai';
import { AiChatPanel, type AiChatPanelProps } from '../../ai/ui';
import { bibleTexts } from '../../i18n';
import { useTexts } from '../../platform';

interface StudyChatProps extends Pick<AiChatPanelProps, 'loadData' | 'onLoadComplete'> {
  /** What the study screen shows. */
  session: NonNullable<Parameters<typeof buildStudySessionContext>[0]>;
}

/** On a phone the screen has no height of its own: the chat takes what is left below the tabs. */
function keepTop(box: HTMLElement): () => void {
  const measure = () =>
    box.style.setProperty('--bible-chat-top', `${Math.round(box.getBoundingClientRect().top + window.scrollY)}px`);
  const screen = new ResizeObserver(() => requestAnimationFrame(measure));
  // The height of the screen changes with what stands above, its own when it comes back.
  for (const element of [box.closest('.hv-screen'), box]) if (element) screen.observe(element);
  return () => screen.disconnect();
}

/** Talking with the AI about the open passage. */
export default function StudyChat({ session, ...handedOver }: StudyChatProps) {
  const { chat } = useTexts(bibleTexts);
  const box = useRef<HTMLDivElement>(null);
  useEffect(() => (box.current ? keepTop(box.current) : undefined), []);
  return (
    <div ref={box} className="hv-screen__view hv-study-chat">
      <AiChatPanel
        {...handedOver}
        saveContext={{ type: 'bible_chat', query: session.reference ?? '' }}
        sessionContext={buildStudySessionContext(session)}
        description={chat.description}
        resizableInputStorageKey="halvenmoor.bibleChat.inputHeight"
        historyEnabled
        resizableInput
        compactInput
        fillContainer
        compact
      />
    </div>
  );
}
