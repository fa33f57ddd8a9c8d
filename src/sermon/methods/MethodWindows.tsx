/*
 * Shows the two windows of a preaching method: the floating research window and the wizard. What
 * is open lives in the useMethodResearch store: "panel" names the method of the research window
 * and "wizard" holds the request the wizard was opened with. Closing either sets its entry to
 * null, and both can be open together. The wizard reports saved drafts and approval back to the
 * store's functions, and METHODS supplies the components for each method.
 */
import { Lightbulb, ScrollText, Sparkles } from 'lucide-react';
import { lazy, Suspense } from 'react';
import { bigIdeaTexts, pericopeTexts } from '../../i18n';
import { getAppLocale, inBackground, textOf, useTexts } from '../../platform';
import { Button, FloatingPanelWindow } from '../../platform/ui';
import { formatReferenceParts } from '../../scripture/references';
import {
  approveResearch,
  noteResearchDraftSaved,
  openResearchWindow,
  type ResearchWindowRequest,
  useMethodResearch,
} from '../drafting/researchWindows';
import { useChoices } from '../open/choices';
import { displayReference } from '../open/displayForm';
import type { PreachingMethod } from '../open/methodResults';
import { useSermonFields } from '../open/useOpenSermon';
import { BigIdeaProjectPanel } from './BigIdeaProjectPanel';
import { DraftList } from './DraftList';
import { PericopeProjectPanel } from './PericopeProjectPanel';

/**
 * The wizards are loaded when first drawn. React's lazy expects a default export, so the named one
 * is wrapped as such.
 */
const BigIdeaWizard = lazy(async () => ({ default: (await import('../wizards/BigIdeaWizard')).BigIdeaWizard }));
const PericopeWizard = lazy(async () => ({ default: (await import('../wizards/PericopeWizard')).PericopeWizard }));

/**
 * A new method needs an entry here and in the text lookup of MethodResearchWindow.
 */
const METHODS = {
  ostrel: { Wizard: BigIdeaWizard, Panel: BigIdeaProjectPanel, icon: Lightbulb },
  pellisand: { Wizard: PericopeWizard, Panel: PericopeProjectPanel, icon: ScrollText },
};

/** A method's research beside the manuscript: its study, its score, and the saved studies. */
function MethodResearchWindow({ method }: { method: PreachingMethod }) {
  const { Panel, icon: Icon } = METHODS[method];
  // Both hooks run whichever method is open, as their order must not change between drawings.
  const t = { ostrel: useTexts(bigIdeaTexts), pellisand: useTexts(pericopeTexts) }[method];
  const sermon = useSermonFields();
  // Without a chosen passage DraftList gets an empty name, and so shows the studies of all
  // passages and no toggle. The panel below is keyed by the sermon's id, so another sermon starts
  // with fresh tabs.
  const passage = useChoices((choices) => choices.passage);
  return (
    <FloatingPanelWindow
      open
      modeless
      storageKey={`halvenmoor.manual.${method}Research.window`}
      defaultWidth={680}
      defaultHeight={620}
      minWidth={420}
      minHeight={360}
      title={t.panel.title}
      subtitle={displayReference(sermon ?? {}, getAppLocale())}
      icon={<Icon size={17} aria-hidden />}
      onClose={() => useMethodResearch.setState({ panel: null })}
    >
      <div className="hv-method-window kv-scroll">
        <Button variant="secondary" size="sm" onClick={() => openResearchWindow(method)}>
          <Sparkles size={15} aria-hidden />
          {t.research}
        </Button>
        {sermon && <Panel key={sermon.id} sermon={sermon} />}
        {/* Named as the studies are: a sermon may call its passage "Psalm 23". */}
        <DraftList method={method} currentPericope={passage ? formatReferenceParts(passage, getAppLocale()) : ''} />
      </div>
    </FloatingPanelWindow>
  );
}

function MethodWizard({ request }: { request: ResearchWindowRequest }) {
  // The kind is taken from the request, so a draft or an approval is credited to the method the
  // wizard was opened for, whatever the research window shows by then.
  const { kind } = request;
  const { Wizard } = METHODS[kind];
  return (
    <Wizard
      pericope={request.pericope}
      userBrief={request.userBrief}
      audience={textOf(request.audience)}
      targetMinutes={request.targetMinutes}
      initialDraft={request.initialDraft}
      sermonId={request.sermonId}
      isManual={request.mode === 'manual'}
      onClose={() => useMethodResearch.setState({ wizard: null })}
      onDraftSaved={() => noteResearchDraftSaved(kind)}
      onApproved={({ project, approved }) =>
        inBackground('research approval', () => approveResearch(kind, request, { project, approved }))
      }
    />
  );
}

/** The wizard and the research window that are open, if any. */
export function MethodWindows() {
  const { wizard, panel } = useMethodResearch();
  // The boundary has no fallback, so nothing stands in while a wizard loads. The key gives each
  // method a window of its own, and changing the method drops the old one's state, such as a list
  // widened to all passages.
  return (
    <Suspense>
      {panel && <MethodResearchWindow key={panel} method={panel} />}
      {wizard && <MethodWizard request={wizard} />}
    </Suspense>
  );
}
