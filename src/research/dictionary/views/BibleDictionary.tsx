import './dictionary.css';
import { BookOpen, History, MessageSquare } from 'lucide-react';
import { lazy, Suspense, useEffect, useState } from 'react';
import { dictionaryEntryTexts, dictionaryTexts } from '../../../i18n';
import { ResourceLibrary } from '../../../library/ui';
import { fillTextPlaceholders, isPlainObject, onAppEvent, pickTexts, useTexts } from '../../../platform';
import { Button, Dialog, ProcessingProgress, WorkspaceModeTabs } from '../../../platform/ui';
import { loadReadingFaces } from '../../../scripture/faces';
import { finishPendingLoad, usePendingLoad, useScreenGuideContext } from '../../../shell';
import { ScreenHead } from '../../../shell/ui';
import { cancelDictionarySearch, openDictionaryRecord } from '../dictionarySearch';
import { useDictionary } from '../dictionaryState';
import { cancelDictionaryImage } from '../entryPictures';
import { DictionaryEntry } from './DictionaryEntry';
import { DictionarySearchBox, RecentTerms, SuggestedTerms } from './DictionarySearchBox';

const DictionaryChat = lazy(() => import('./DictionaryChat'));

const RECORD_TYPES = ['dictionary', 'dictionary_chat'];
const VIEWS = [
  { id: 'result', Icon: BookOpen },
  { id: 'chat', Icon: MessageSquare },
  { id: 'history', Icon: History },
] as const;
const DICTIONARY_LOOKUP_STEPS = [
  ['prepare', 10],
  ['original', 24],
  ['verses', 40],
  ['etymology', 58],
  ['theology', 74],
  ['save', 92],
  ['done', 100],
] as const;

function cancelTask({ file }: { file: string }): void {
  const { tasks } = pickTexts(dictionaryTexts);
  if (file === tasks.lookup) cancelDictionarySearch();
  if (file === tasks.visualize) cancelDictionaryImage();
}

function SavedOrNewDialog() {
  const texts = useTexts(dictionaryEntryTexts).saved;
  const { cancel } = useTexts(dictionaryTexts).search;
  const { searchAgain } = useTexts(dictionaryEntryTexts).actions;
  const question = useDictionary((state) => state.question);
  if (!question) return null;
  const { term, answer } = question;
  return (
    <Dialog
      title={texts.title}
      onClose={() => answer('cancel')}
      actions={
        <>
          <Button variant="ghost" onClick={() => answer('cancel')}>
            {cancel}
          </Button>
          <Button variant="secondary" onClick={() => answer('refresh')}>
            {searchAgain}
          </Button>
          <Button data-autofocus onClick={() => answer('saved')}>
            {texts.view}
          </Button>
        </>
      }
    >
      {fillTextPlaceholders(texts.question, { term })}
    </Dialog>
  );
}

/** The AI Bible dictionary: a term is answered from the lexicon's evidence, saved, and found again without the AI. */
export default function BibleDictionary() {
  const texts = useTexts(dictionaryTexts);
  const { modes } = useTexts(dictionaryEntryTexts);
  const view = useDictionary((state) => state.view);
  const study = useDictionary((state) => state.study);
  const error = useDictionary((state) => state.error);
  const isSearching = useDictionary(({ search, question }) => search !== null && !question);
  // A conversation goes on while the user looks at the entry.
  const [hasChatted, setHasChatted] = useState(false);
  if (view === 'chat' && !hasChatted) setHasChatted(true);

  useScreenGuideContext('dictionary', { view });
  useEffect(() => onAppEvent('halvenmoor-task-cancel', cancelTask), []);
  useEffect(() => onAppEvent('brindlewood-task-cancel', cancelTask), []);
  useEffect(() => void loadReadingFaces('0123456789'), []);
  const handedOver = usePendingLoad(RECORD_TYPES);
  useEffect(() => {
    if (!isPlainObject(handedOver)) return;
    finishPendingLoad();
    void openDictionaryRecord({ type: 'dictionary', ...handedOver });
  }, [handedOver]);

  const steps = DICTIONARY_LOOKUP_STEPS.map(([key, threshold]) => ({ threshold, ...texts.progress.steps[key] }));
  return (
    <div className="hv-screen">
      <ScreenHead screenId="dictionary">
        <WorkspaceModeTabs
          tiles
          tileLayout="stacked"
          variant="amber"
          ariaLabel={modes}
          activeId={view}
          tabs={VIEWS.map(({ id, Icon }) => ({
            id,
            label: texts.tabs[id],
            hint: texts.tabHints[id],
            tooltip: texts.tabTooltips[id],
            icon: <Icon size={16} aria-hidden />,
          }))}
          onChange={(chosen) =>
            useDictionary.setState({ view: VIEWS.find(({ id }) => id === chosen)?.id ?? view, error: '' })
          }
        />
      </ScreenHead>
      <div className="hv-body kv-scroll">
        <div className="dictionary">
          {view !== 'history' && <DictionarySearchBox />}
          {view === 'result' && !isSearching && !study && !error && <SuggestedTerms />}
          {view === 'result' && !isSearching && <RecentTerms />}
          {error && (
            <p className="hvi-note hvi-note--bad dictionary__error" role="alert">
              {error}
            </p>
          )}
          {view === 'result' && isSearching && (
            <ProcessingProgress
              active
              title={texts.progress.title}
              badge={texts.progress.badge}
              steps={steps}
              onCancel={cancelDictionarySearch}
            />
          )}
          {view === 'result' && study && <DictionaryEntry key={study.key} study={study} />}
          {view === 'history' && (
            <div className="hv-card">
              <ResourceLibrary
                compact
                filterTypes={RECORD_TYPES}
                customTitle={texts.tabHints.history}
                onSelectRecord={(_, record) => openDictionaryRecord(record)}
              />
            </div>
          )}
          {hasChatted && (
            <div className="hv-card dictionary__chat" hidden={view !== 'chat'}>
              <Suspense>
                <DictionaryChat />
              </Suspense>
            </div>
          )}
        </div>
      </div>
      <SavedOrNewDialog />
    </div>
  );
}
