import { Download, FileDown, FileText, FileType, Plus, Printer } from 'lucide-react';
import { type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useMemo } from 'react';
import { flushSync } from 'react-dom';
import { create } from 'zustand';
import { AiErrorGuideDialog } from '../../ai/errorGuide/ui';
import type { SermonRecord } from '../../api';
import { sermonAnalysisTexts, sermonTransferTexts } from '../../i18n';
import { type Fields, inBackground, useI18n, useTexts } from '../../platform';
import { Button, Dialog, MenuButton, MenuItem, Switch } from '../../platform/ui';
import { loadReadingFaces } from '../../scripture/faces';
import {
  type ScreenProps,
  showFromStart,
  takeRequest,
  useNavigation,
  useScreenGuideAction,
  useScreenGuideContext,
  writeSermonOnDate,
} from '../../shell';
import { ScreenHead } from '../../shell/ui';
import { closeAiErrorGuide, useAiJob } from '../drafting/aiJob';
import { analysedSource, isPlainAnalysedManuscript, useAnalysisInput } from '../drafting/manuscriptTools';
import { SummaryDialog } from '../drafting/SummaryDialog';
import { useSummary } from '../drafting/summary';
import { SermonDatabaseView } from '../list/SermonDatabaseView';
import { loadCategories, loadSeries } from '../list/sermonList';
import { ConsultationButton, WritingConsultationChatWindow } from '../methods/WritingConsultationChatWindow';
import { displayReference } from '../open/displayForm';
import { closeOpenSermon, openFullSermon } from '../open/lifeCycle';
import { changeSermon } from '../open/openSermon';
import { useOpenSermon, WorkspaceContext } from '../open/useOpenSermon';
import { ResearchPanel } from '../study/ResearchPanel';
import { useStudiedTabs } from '../study/ResearchTab';
import { localizeReference } from '../text';
import { parseNestedJsonObject } from '../text/jsonFields';
import { SermonImportPanel } from '../transfer/SermonImportPanel';
import { ActionMenu } from '../workspace/bars/ActionBar';
import { SaveBar } from '../workspace/bars/SaveBar';
import { CategorySelect } from '../workspace/CategorySelect';
import { SermonPaper } from '../workspace/EditorLayout';
import { useHasTwoColumns } from '../workspace/useDeskFold';
import { AnalysisBundlePanel } from './AnalysisBundlePanel';
import { AnalysisInputPanel } from './AnalysisInputPanel';
import { exportReport } from './reportExports';
import '../workspace/workspace.css';
import './analysis.css';

interface AnalysisPlace {
  view: 'desk' | 'library';
  imports: boolean;
  /** Where there is room for one column only: it shows a side instead of the page. */
  showsSide: boolean;
  /** The name of the side that was chosen last. */
  side: string;
}

const useAnalysisPlace = create<AnalysisPlace>(() => ({ view: 'desk', imports: false, showsSide: false, side: '' }));

const show = useAnalysisPlace.setState;

const openRecord = async (id: string) => {
  const isOpen = await openFullSermon(id, 'analysis');
  if (isOpen) show({ view: 'desk', imports: false, showsSide: false });
  return isOpen;
};

const startAfresh = async () =>
  (await closeOpenSermon('analysis')) && show({ view: 'desk', imports: false, showsSide: false });

/** Answers the screen's guide, also from the list. */
function showPart(id: string): void {
  show({ view: 'desk' });
  requestAnimationFrame(() => {
    // Only now: a record that the desk has just shown begins with its page.
    flushSync(() => show({ showsSide: true }));
    const part = document.querySelector(`[data-part="${CSS.escape(id)}"]`);
    part?.scrollIntoView({ behavior: 'smooth', block: 'start' });
    // A second Enter would cancel the running work, or begin a rebuild.
    if (id !== 'reformat' && !useAiJob.getState().job) part?.querySelector('button')?.focus({ preventScroll: true });
  });
}

const REPORT_EXPORTS = [
  { id: 'print', Icon: Printer },
  { id: 'word', Icon: FileType },
  { id: 'pdf', Icon: FileDown },
  { id: 'txt', Icon: FileText },
] as const;

function ReportItems({ sermon, report }: { sermon: SermonRecord; report: Fields }) {
  const t = useTexts(sermonAnalysisTexts);
  const { locale } = useI18n();
  const { manuscript, bibleReference = '' } = analysedSource(sermon);
  const meta = {
    title: sermon.title,
    bibleReference: localizeReference(bibleReference, locale),
    sourceManuscript: manuscript,
  };
  return REPORT_EXPORTS.map(({ id, Icon }) => (
    <MenuItem key={id} icon={<Icon size={16} />} onSelect={() => exportReport(id, report, meta)}>
      {t.exports[id]}
    </MenuItem>
  ));
}

/** The page, and one of its sides beside it; where there is no room for both, one of them all. */
function PageWithSides({
  page,
  sides,
  children,
}: {
  page: string;
  sides: readonly { name: string; content: ReactNode }[];
  children: ReactNode;
}) {
  const t = useTexts(sermonAnalysisTexts).sides;
  const hasTwoColumns = useHasTwoColumns();
  const { showsSide, side } = useAnalysisPlace();
  const chosen = sides.find(({ name }) => name === side) ?? sides[0];
  const shown = hasTwoColumns || showsSide ? chosen : undefined;
  const tabs = [...(hasTwoColumns ? [] : [page]), ...sides.map(({ name }) => name)];
  return (
    <div className="hv-desk hv-analysis-desk" data-research={showsSide || undefined}>
      <div className="hv-desk__side kv-scroll">
        {tabs.length > 1 && (
          <div className="hvi-seg" role="tablist" aria-label={t.name}>
            {tabs.map((name) => (
              <button
                key={name}
                type="button"
                role="tab"
                aria-selected={name === (shown?.name ?? page)}
                onClick={() => show(name === page ? { showsSide: false } : { showsSide: !hasTwoColumns, side: name })}
              >
                {name}
              </button>
            ))}
          </div>
        )}
        {shown?.content}
      </div>
      {children}
    </div>
  );
}

function ManuscriptField() {
  const t = useTexts(sermonAnalysisTexts);
  const text = useAnalysisInput((input) => input.text);
  const hasTwoColumns = useHasTwoColumns();
  return (
    <section className="hv-paper">
      <textarea
        className="hv-paper__scroll hv-analysis__paste kv-scroll"
        aria-label={t.manuscript}
        placeholder={hasTwoColumns ? t.paste : t.pasteNarrow}
        value={text}
        onChange={({ target }) => useAnalysisInput.setState({ text: target.value })}
      />
    </section>
  );
}

function AnalysedPaper({ sermon, children }: { sermon: SermonRecord; children: ReactNode }) {
  const t = useTexts(sermonAnalysisTexts);
  const { locale } = useI18n();
  return (
    <section className="hv-paper">
      <div className="hv-paper__scroll kv-scroll">
        <input
          className="hv-paper__title"
          aria-label={t.title}
          placeholder={t.title}
          value={sermon.title}
          onChange={({ target }) => changeSermon(sermon.id, { title: target.value })}
        />
        <div className="hv-line">
          <p className="hv-paper__ref">{displayReference(sermon, locale)}</p>
          <CategorySelect
            value={sermon.category}
            onChange={(category) => void changeSermon(sermon.id, { category })}
            classification={{
              value: typeof sermon.classification === 'string' ? sermon.classification : '',
              onChange: (name) => void changeSermon(sermon.id, { classification: name || null }),
            }}
          />
        </div>
        {children}
      </div>
      <SaveBar />
    </section>
  );
}

function AnalysisDesk({ active }: { active: boolean }) {
  const t = useTexts(sermonAnalysisTexts);
  const sermon = useOpenSermon((open) => open.sermon) ?? null;
  const opening = useOpenSermon((open) => open.opening);
  const typed = useAnalysisInput(({ text }) => text);
  const isBusy = useAiJob(({ job }) => job !== null);
  const studies = useStudiedTabs();
  const isNarrow = !useHasTwoColumns();
  const report = useMemo(() => parseNestedJsonObject(sermon?.analysis_report), [sermon?.analysis_report]);
  // The typed text belongs to it while no record is open.
  // biome-ignore lint/correctness/useExhaustiveDependencies: `analysedSource` reads what was typed.
  const { manuscript } = useMemo(() => analysedSource(sermon), [sermon, typed]);
  const isDraft = sermon !== null && !isPlainAnalysedManuscript(sermon);

  const showOpened = useEffectEvent(() => {
    show({ showsSide: false });
    // The AI's work may end, and open its draft, while another screen is being read.
    if (active) showFromStart();
  });
  useEffect(() => {
    if (opening) showOpened();
  }, [opening]);
  useScreenGuideContext(
    'sermon-analysis',
    isDraft
      ? { view: 'other' }
      : { view: 'input', isNarrow, hasManuscript: manuscript !== '', hasReport: report !== null, busy: isBusy },
  );

  if (sermon && isDraft)
    return (
      <PageWithSides
        key={opening}
        page={t.sides.draft}
        sides={[
          { name: t.sides.source, content: <AnalysisBundlePanel manuscript={manuscript} report={report} /> },
          ...studies.map(({ id, label }) => ({
            name: label,
            content: (
              <section className="hv-notes kv-scroll">
                <ResearchPanel tab={id} />
              </section>
            ),
          })),
        ]}
      >
        <SermonPaper />
      </PageWithSides>
    );
  return (
    <PageWithSides
      page={sermon ? t.sides.report : t.sides.manuscript}
      sides={[
        {
          name: t.sides.tools,
          content: (
            <AnalysisInputPanel
              {...{ sermon, report }}
              hasManuscript={manuscript !== ''}
              onImport={() => show({ imports: true })}
            />
          ),
        },
      ]}
    >
      {sermon ? (
        <AnalysedPaper key={opening} sermon={sermon}>
          <AnalysisBundlePanel manuscript={manuscript} report={report} />
        </AnalysedPaper>
      ) : (
        <ManuscriptField />
      )}
    </PageWithSides>
  );
}

function AnalysisLibrary() {
  useScreenGuideContext('sermon-analysis', { view: 'other' });
  return (
    <SermonDatabaseView
      tabs={null}
      onOpen={openRecord}
      onWrite={startAfresh}
      onImport={() => show({ imports: true })}
      onCreateOnDate={writeSermonOnDate}
    />
  );
}

function ImportDialog() {
  const { title } = useTexts(sermonTransferTexts).import;
  return (
    <Dialog title={title} wide onClose={() => show({ imports: false })}>
      <SermonImportPanel onOpen={openRecord} />
    </Dialog>
  );
}

function AnalysisTools() {
  const t = useTexts(sermonAnalysisTexts);
  const view = useAnalysisPlace((place) => place.view);
  const sermon = useOpenSermon((open) => open.sermon);
  const report = useMemo(() => parseNestedJsonObject(sermon?.analysis_report), [sermon?.analysis_report]);
  const isDraft = sermon !== undefined && !isPlainAnalysedManuscript(sermon);
  const modes = (['desk', 'library'] as const).map((value) => ({ value, label: t.modes[value] }));
  return (
    <>
      {sermon && view === 'desk' && (
        <>
          <Button variant="ghost" size="sm" className="hv-desk-wide" onClick={startAfresh}>
            <Plus size={15} aria-hidden />
            {t.new}
          </Button>
          {report && (
            <MenuButton
              name={isDraft ? t.exportReport : t.export}
              showName
              size="sm"
              className="hv-desk-wide"
              icon={<Download size={15} aria-hidden />}
            >
              <ReportItems {...{ sermon, report }} />
            </MenuButton>
          )}
        </>
      )}
      {view === 'desk' && !isDraft && <ConsultationButton />}
      <Switch label={t.modes.name} value={view} options={modes} onChange={(wanted) => show({ view: wanted })} />
      {sermon && view === 'desk' && (
        <ActionMenu startNew={{ label: t.new, run: startAfresh }}>
          {report && <hr />}
          {report && <ReportItems {...{ sermon, report }} />}
        </ActionMenu>
      )}
    </>
  );
}

export default function SermonAnalysisManager({ active }: ScreenProps) {
  const { view, imports } = useAnalysisPlace();
  const guide = useAiJob((jobs) => jobs.guide);
  const showsSummary = useSummary(({ isOpen }) => isOpen);
  const request = useNavigation((state) => state.request);

  useScreenGuideAction('sermon-analysis', (id) => active && showPart(id));
  useLayoutEffect(() => {
    const asked = active && request ? takeRequest('open-sermon') : null;
    if (asked) void openRecord(asked.sermon.id);
  }, [active, request]);
  useEffect(() => {
    if (!active) return;
    inBackground('sermon series', loadSeries);
    inBackground('analysis categories', () => loadCategories('analysis'));
  }, [active]);
  useEffect(() => inBackground('reading faces', () => loadReadingFaces('0123456789')), []);

  return (
    <WorkspaceContext value="analysis">
      <div className="hv-screen hv-sermons">
        <ScreenHead screenId="sermon-analysis" tools={<AnalysisTools />} defaultCollapsed />
        {view === 'desk' ? <AnalysisDesk active={active} /> : <AnalysisLibrary />}
        {imports && <ImportDialog />}
        {active && view === 'desk' && <WritingConsultationChatWindow />}
        {active && showsSummary && <SummaryDialog />}
        {active && <AiErrorGuideDialog guide={guide} onClose={closeAiErrorGuide} />}
      </div>
    </WorkspaceContext>
  );
}
