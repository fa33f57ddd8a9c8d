import './studio.css';
import { useEffect, useLayoutEffect, useRef } from 'react';
import { studioTexts } from '../i18n';
import { useHasRoom, useI18n, useTexts } from '../platform';
import { type ScreenProps, useScreenGuideContext } from '../shell';
import { ScreenHead } from '../shell/ui';
import { watchAiAccount } from './ai/aiState';
import { CreatePane } from './create/CreatePane';
import { ExportPane } from './present/ExportPane';
import { MotionPlayerHost } from './present/MotionPlayerHost';
import { FirstSlide } from './refine/FirstSlide';
import { RefinePane } from './refine/RefinePane';
import { RegenerateDialog } from './refresh/RegenerateDialog';
import { DeckCounts, ManuscriptHint, StatusArea } from './StatusArea';
import { comeToFront, saveAtExit } from './session/sermonChoice';
import { setStudio, shownDeck, useStudio } from './session/studioState';
import { OpenDeckContext } from './session/useDeck';
import { UndoButtons, WorkflowTabs } from './WorkflowTabs';

/** With the slides at one side of the open one and its settings at the other, in rem. */
const WIDE_LAYOUT = 50;
/** With the whole toolbar in one row, in rem. */
const TOOLS_IN_ONE_ROW = 62;

function NoDeck() {
  const w = useTexts(studioTexts);
  const isOpening = useStudio(({ selectedId, sermons, error }) => !error && (!!selectedId || !sermons));
  return (
    <p className="hv-pw-empty" role="status">
      {isOpening ? w.opening : w.noSlides}
    </p>
  );
}

export default function PptStudioPanel({ active }: ScreenProps) {
  const { locale } = useI18n();
  const open = useStudio(shownDeck);
  const firstSlide = useStudio((state) => state.firstSlide);
  // The first tab depends on whether there is a deck, so none is drawn until that is known.
  const tab = useStudio(
    ({ tab, open, sermons, selectedId }) => tab ?? (open || (sermons && !selectedId) ? 'create' : 'refine'),
  );
  const page = useRef<HTMLDivElement>(null);
  const narrow = !useHasRoom(page, WIDE_LAYOUT);
  const tight = !useHasRoom(page, TOOLS_IN_ONE_ROW) && !narrow;
  useScreenGuideContext('ppt', { view: tab });
  useLayoutEffect(() => setStudio({ locale }), [locale]);
  useLayoutEffect(() => (active ? comeToFront() : undefined), [active]);
  useEffect(saveAtExit, []);
  useEffect(watchAiAccount, []);

  return (
    <OpenDeckContext value={open}>
      <div ref={page} className="hv-screen hv-pw" data-narrow={narrow || undefined} data-tight={tight || undefined}>
        <ScreenHead screenId="ppt">
          <div className="hv-pw-flow">
            <WorkflowTabs tab={tab} onTab={(chosen) => setStudio({ tab: chosen })} />
            {open && <DeckCounts />}
            {open && <UndoButtons />}
          </div>
        </ScreenHead>
        {open && <ManuscriptHint />}
        <div id="hv-pw-main" className="hv-pw-main" role="tabpanel" aria-labelledby={`hv-pw-tab-${tab}`}>
          {tab === 'create' && <CreatePane />}
          {tab !== 'create' && !open && (tab === 'refine' && firstSlide ? <FirstSlide {...firstSlide} /> : <NoDeck />)}
          {tab === 'refine' && open && <RefinePane key={open.id} narrow={narrow} />}
          {tab === 'export' && open && <ExportPane />}
        </div>
        <StatusArea hasDeck={!!open} />
        {open && active && <RegenerateDialog />}
        {open && <MotionPlayerHost />}
      </div>
    </OpenDeckContext>
  );
}
