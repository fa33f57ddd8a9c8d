import { MessageSquare } from 'lucide-react';
import { lazy, Suspense } from 'react';
import { create } from 'zustand';
import { sermonTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button, FloatingPanelWindow } from '../../platform/ui';
import { useWorkspace } from '../open/useOpenSermon';
import { openSermonContext } from './sermonContext';

const AiChatPanel = lazy(async () => ({ default: (await import('../../ai/ui')).AiChatPanel }));

const CHATS = {
  management: {
    storageKey: 'halvenmoor.sermonManualAiChat.window',
    panel: {
      chatApi: 'sermon',
      saveContext: { type: 'sermon_chat', query: 'Sermon Writing Consultation' },
      historyEnabled: true,
      resizableInput: true,
    },
  },
  analysis: {
    storageKey: 'halvenmoor.sermonAnalysisAiChat.window',
    panel: { chatApi: 'analysis', saveContext: { type: 'analysis_chat', query: 'Sermon Analysis Consultation' } },
  },
} as const;

const useConsultation = create(() => ({ isOpen: false }));

const placeBesidePage = ({ width }: { width: number }) => ({
  x: Math.max(24, innerWidth - width - 32),
  y: Math.max(80, Math.round(innerHeight * 0.12)),
});

export const openConsultation = (): void => useConsultation.setState({ isOpen: true });

export function ConsultationButton() {
  const { assistant } = useTexts(sermonTexts).buttons;
  const { isOpen } = useConsultation();
  return (
    <Button
      variant="ghost"
      size="sm"
      data-help="sermon.assistant"
      aria-pressed={isOpen}
      onClick={() => useConsultation.setState({ isOpen: !isOpen })}
    >
      <MessageSquare size={15} aria-hidden />
      {assistant}
    </Button>
  );
}

/** A talk with the AI beside the manuscript, which stays usable. */
export function WritingConsultationChatWindow() {
  const { assistant } = useTexts(sermonTexts).buttons;
  const workspace = useWorkspace();
  const { storageKey, panel } = CHATS[workspace];
  const { isOpen } = useConsultation();
  return (
    <FloatingPanelWindow
      key={storageKey}
      open={isOpen}
      modeless
      keepsRectangle
      title={assistant}
      storageKey={storageKey}
      defaultWidth={480}
      defaultHeight={640}
      minWidth={360}
      minHeight={420}
      place={placeBesidePage}
      onClose={() => useConsultation.setState({ isOpen: false })}
    >
      <Suspense>
        <AiChatPanel {...panel} sessionContext={() => openSermonContext(workspace)} compact fillContainer />
      </Suspense>
    </FloatingPanelWindow>
  );
}
