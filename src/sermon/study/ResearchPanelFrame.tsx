import { Maximize2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { sermonStudyTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button } from '../../platform/ui';

interface ResearchPanelFrameProps {
  panelId: string;
  title: string;
  headerExtra?: ReactNode;
  onFullView?(): void;
  children: ReactNode;
}

export function ResearchPanelFrame({ panelId, title, headerExtra, onFullView, children }: ResearchPanelFrameProps) {
  const { fullView } = useTexts(sermonStudyTexts);
  return (
    <>
      <header className="hv-head">
        <h2>{title}</h2>
        {headerExtra}
        {onFullView && (
          <Button variant="ghost" size="sm" icon aria-label={fullView} title={fullView} onClick={onFullView}>
            <Maximize2 size={15} aria-hidden />
          </Button>
        )}
      </header>
      <div id={onFullView && `editor-sidebar-panel-${panelId}`}>{children}</div>
    </>
  );
}
