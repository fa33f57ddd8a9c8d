import { lazy, Suspense, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { AiErrorGuideDialog } from '../../ai/errorGuide/ui';
import { inBackground, isPhoneShellApp, onAppEvent } from '../../platform';
import { loadReadingFaces } from '../../scripture/faces';
import {
  reportSermonSection,
  type ScreenProps,
  useNavigation,
  useScreenGuideAction,
  useScreenGuideContext,
} from '../../shell';
import { closeAiErrorGuide, useAiJob } from '../drafting/aiJob';
import { listenToResearchWindows, useMethodResearch } from '../drafting/researchWindows';
import { backToLastSection, goToSection, HUB_SECTIONS, resetHub, takeHandOver, useSection } from '../list/sections';
import { useOpenSermon } from '../open/useOpenSermon';
import { takeBibleText } from '../passage/passageLoad';
import { normalizeCompletionStatus } from '../records';
import { SermonArchive, SermonImport } from './SermonArchive';
import { SermonWorkspace } from './SermonWorkspace';
import { StartPage } from './StartPage';
import './workspace.css';

const MethodWindows = lazy(async () => ({ default: (await import('../methods/MethodWindows')).MethodWindows }));

function listenToOtherScreens(): () => void {
  const stops = [
    onAppEvent('halvenmoor-sermon-insert-bible', (detail) => takeBibleText(detail?.text ?? '')),
    onAppEvent(
      'halvenmoor:mobile-back',
      ({ activeTab }, event) =>
        isPhoneShellApp() && activeTab === 'sermon' && backToLastSection() && event.preventDefault(),
    ),
    listenToResearchWindows(),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}

export default function SermonWorkspaceHub({ active }: ScreenProps) {
  const { section, view, next } = useSection();
  const guide = useAiJob((jobs) => jobs.guide);
  const showsMethod = useMethodResearch(
    ({ wizard, panel }) => wizard !== null || (panel !== null && view === 'editor'),
  );
  const resetKey = useNavigation(({ sermonResetKey }) => sermonResetKey);
  // A request can also come while this screen is in front.
  const request = useNavigation((state) => state.request);
  const lastReset = useRef<number>(null);
  // A hand-over is followed before anything is shown, so that the start page doesn't flash.
  const [handOver, setHandOver] = useState<Promise<unknown> | null>(null);

  useLayoutEffect(() => {
    if (!active) return;
    const arriving = resetKey === lastReset.current ? request && takeHandOver() : resetHub();
    lastReset.current = resetKey;
    if (!arriving) return;
    setHandOver(arriving);
    void arriving.finally(() => setHandOver((last) => (last === arriving ? null : last)));
  }, [active, resetKey, request]);

  useEffect(listenToOtherScreens, []);
  useEffect(() => inBackground('reading faces', () => loadReadingFaces('0123456789')), []);
  // The saved sermons keep their place in the menus while files are imported there.
  const showsList = section === 'database' || view === 'history';
  // Who leaves while a sermon is still being opened finds it on the desk when they come back.
  useEffect(() => reportSermonSection(next ?? section, showsList), [next, section, showsList]);
  const isPreached = useOpenSermon(({ sermon }) => normalizeCompletionStatus(sermon.completion_status) === 'preached');
  useScreenGuideContext('sermon', { view: section, hasManuscript: view === 'editor', isPreached });
  useScreenGuideAction('sermon', (id) => {
    const wanted = HUB_SECTIONS.find((known) => known === id);
    if (wanted) void goToSection(wanted);
  });

  return (
    <div className="hv-screen hv-sermons">
      {section === 'home' && !handOver && <StartPage />}
      {(section === 'manual' || section === 'ai') && <SermonWorkspace active={active} />}
      {section === 'import' && <SermonImport />}
      {section === 'database' && <SermonArchive />}
      {active && showsMethod && (
        <Suspense>
          <MethodWindows />
        </Suspense>
      )}
      {active && <AiErrorGuideDialog guide={guide} onClose={closeAiErrorGuide} />}
    </div>
  );
}
