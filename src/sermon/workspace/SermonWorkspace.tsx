/*
 * Puts together the screen for writing, by hand or with the AI: the `view` of the section store
 * picks the desk, the draft form or the chat. While the desk is shown, effects see to it that a
 * sermon is open there and that a move to the studio takes it along. The open sermon itself lives
 * outside the components, so it outlasts a change of view, and it is saved when this screen stops
 * being active.
 */
import { Plus, SlidersHorizontal } from 'lucide-react';
import { lazy, Suspense, useEffect } from 'react';
import { sermonTexts } from '../../i18n';
import { inBackground, useTexts } from '../../platform';
import { Button, Switch } from '../../platform/ui';
import { setSermonFocusActive, useNavigation } from '../../shell';
import { ScreenHead } from '../../shell/ui';
import { useIsGenerating } from '../drafting/aiJob';
import { SummaryDialog } from '../drafting/SummaryDialog';
import { useSummary } from '../drafting/summary';
import { goToSection, startNewSermon, useSection } from '../list/sections';
import { loadCategories, loadSeries } from '../list/sermonList';
import { openSermonContext } from '../methods/sermonContext';
import { WritingConsultationChatWindow } from '../methods/WritingConsultationChatWindow';
import { useChoices } from '../open/choices';
import { openNewSermon } from '../open/lifeCycle';
import { isBlankSermon, openSermonOf, presentSermon } from '../open/openSermon';
import { RecoveryList } from '../open/RecoveryList';
import { useOpenSermon } from '../open/useOpenSermon';
import { pickPassage } from '../passage/passageLoad';
import { ResearchFullReader } from '../study/ResearchFullReader';
import { ActionMenu } from './bars/ActionBar';
import { useDeskLayout } from './deskLayout';
import { EditorLayout } from './EditorLayout';
import { GenerationForm } from './GenerationForm';
import { useDeskFold } from './useDeskFold';

const AiChatPanel = lazy(async () => ({ default: (await import('../../ai/ui')).AiChatPanel }));

const CHAT = { type: 'sermon_chat', query: 'Sermon Management Consultation' } as const;
/**
 * Defined outside the component, so the chat panel gets the same function on each render.
 */
const openManuscript = () => openSermonContext('management');

/** The desk is never without a sermon. A passage that was picked for an AI draft goes into a blank one. */
async function layOutSermon(): Promise<void> {
  // Read straight from the store when the timer fires, not from a render that may be out of date.
  const { passage, isPassageWaiting, day } = useChoices.getState();
  // Asked once before opening and also handed to `openNewSermon`, since the user may leave the
  // desk or open a sermon while that is under way. It reads the stores anew on each call.
  const isWanted = () => useSection.getState().view === 'editor' && !openSermonOf('management');
  if (isWanted()) await openNewSermon(day, isWanted);
  // Fetched after the wait, because the sermon on the desk may be another one by now. The passage
  // goes in only if it is still waiting and the sermon is blank, so a written sermon keeps its
  // own.
  const sermon = presentSermon();
  if (passage && isPassageWaiting && sermon && isBlankSermon(sermon)) await pickPassage(passage, { isBrought: true });
}

/** Who goes from the desk to the studio, by whichever way, means the sermon on the desk. */
const handOverToStudio = () =>
  useNavigation.subscribe((now, before) => {
    const sermon = openSermonOf('management');
    // Lets through only the step from the sermon screen into 'ppt', with a sermon open. The
    // `setState` below calls this listener again, but `before` is 'ppt' by then, so it ends here
    // and doesn't loop.
    if (!sermon || now.activeView !== 'ppt' || before.activeView === 'ppt' || before.lastScreen !== 'sermon') return;
    // A failed save is logged and not passed on, so `isStored` below settles either way and tells
    // what holds after the attempt. The request goes out at once and carries that promise, so the
    // move to the studio doesn't wait for the save.
    const saved = sermon.save().catch((error) => console.warn('[Sermon save]', error));
    useNavigation.setState({
      request: { type: 'show-deck', id: sermon.id, isStored: saved.then(() => sermon.isStored) },
    });
  });

function NarrowTools() {
  const { setup, buttons } = useTexts(sermonTexts);
  const [isOpen, setOpen] = useDeskFold('setup');
  return (
    <>
      <Button
        variant="ghost"
        icon
        className="hv-desk-narrow"
        aria-label={setup.toggle}
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        <SlidersHorizontal size={16} aria-hidden />
      </Button>
      <ActionMenu startNew={{ label: buttons.newSermon, run: startNewSermon }} />
    </>
  );
}

/** Writing by hand and with the AI. */
export function SermonWorkspace({ active }: { active: boolean }) {
  const { buttons, modes } = useTexts(sermonTexts);
  const { section, view } = useSection();
  // Also the `key` of `EditorLayout`: a new opening mounts a new editor, and no state of the
  // former sermon stays behind in it.
  const opening = useOpenSermon((open) => open.opening);
  // During a generation, new sermons and all modes except 'ai' are locked.
  const disabled = useIsGenerating();
  const showsSummary = useSummary(({ isOpen }) => isOpen);
  const isAtDesk = view === 'editor';

  // Runs each time the screen becomes active, so series and categories are fetched again after a
  // visit elsewhere.
  useEffect(() => {
    if (!active) return;
    inBackground('sermon series', loadSeries);
    inBackground('sermon categories', () => loadCategories('management'));
  }, [active]);

  useEffect(() => {
    if (!isAtDesk) return;
    // A newly opened sermon starts with the research closed.
    if (opening) useDeskLayout.setState({ showsResearch: false });
    // On the way to another section the sermon closes a moment before the view changes.
    const timer = setTimeout(() => inBackground('new sermon', layOutSermon));
    // If the view changes before the timer fires, this cancels it, and no blank sermon is made for
    // a desk that has just been left. A new `opening` cancels it too and sets a new timer.
    return () => clearTimeout(timer);
  }, [isAtDesk, opening]);

  // Does nothing on entering and only returns a cleanup: leaving the desk or the screen ends the
  // focus mode.
  useEffect(() => (active && isAtDesk ? () => setSermonFocusActive(false) : undefined), [active, isAtDesk]);

  // The cleanup is the unsubscribe function. The effect doesn't depend on `active`, so the
  // listener itself checks which screen the user comes from.
  useEffect(() => (isAtDesk ? handOverToStudio() : undefined), [isAtDesk]);

  // What the next screen shows or copies of the sermon should be what was written.
  useEffect(
    () => (active ? () => inBackground('Sermon save', () => openSermonOf('management')?.save()) : undefined),
    [active],
  );

  const tools = (
    <>
      <Button
        variant="ghost"
        size="sm"
        className="hv-desk-wide"
        data-help="sermon.new"
        disabled={disabled}
        onClick={startNewSermon}
      >
        <Plus size={15} aria-hidden />
        {buttons.newSermon}
      </Button>
      <Switch
        label={modes.name}
        value={section}
        options={(['manual', 'ai', 'database'] as const).map((value) => ({
          value,
          label: modes[value],
          disabled: disabled && value !== 'ai',
        }))}
        onChange={goToSection}
      />
      {isAtDesk && opening && <NarrowTools />}
    </>
  );
  // The way back from the chat is decided at the click: a blank sermon leads to the draft form,
  // one with something in it to the editor.
  return (
    <>
      <ScreenHead screenId="sermon" tools={tools} />
      {isAtDesk && <RecoveryList />}
      {isAtDesk && opening && <EditorLayout key={opening} />}
      {view === 'form' && <GenerationForm />}
      {view === 'chat' && (
        <div className="hv-sermon-chat">
          <Button
            variant="ghost"
            size="sm"
            onClick={() => useSection.setState({ view: isBlankSermon(presentSermon() ?? {}) ? 'form' : 'editor' })}
          >
            ‹ {buttons.back}
          </Button>
          <Suspense>
            <AiChatPanel
              saveContext={CHAT}
              chatApi="sermon"
              sessionContext={openManuscript}
              historyEnabled
              resizableInput
              fillContainer
            />
          </Suspense>
        </div>
      )}
      {showsSummary && <SummaryDialog />}
      <ResearchFullReader />
      {active && section === 'manual' && <WritingConsultationChatWindow />}
    </>
  );
}
