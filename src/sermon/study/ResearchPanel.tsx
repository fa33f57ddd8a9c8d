import { History, RefreshCw, Sparkles } from 'lucide-react';
import { Fragment, useMemo } from 'react';
import { sermonStudyTexts } from '../../i18n';
import { fillTextPlaceholders, showConfirmDialog, useI18n, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { useBaptismTextFormatter } from '../../reader';
import { padVerseNumber, VERSE_LINE_CLASS } from '../../scripture/verseLines';
import { displayReference } from '../open/displayForm';
import { changeSermon } from '../open/openSermon';
import {
  otherPassageOf,
  type ResearchCard,
  researchCards,
  type StudyTab,
  splitPassageVerses,
} from '../open/researchCards';
import { hasEarlierStudies, switchStudies } from '../open/studies';
import { useSermonFields, useWorkspace } from '../open/useOpenSermon';
import {
  cancelScriptureAnalysis,
  hasKeyVerseNotes,
  runScriptureAnalysis,
  useScriptureAnalyses,
} from '../passage/scriptureAnalysis';
import { localizeReference } from '../text';
import { OriginalWordPronunciation } from './OriginalWordPronunciation';
import { ResearchPanelFrame } from './ResearchPanelFrame';

const HELP_IDS = {
  coreVerses: 'sermon.analyzeCore',
  background: 'sermon.analyzeBackground',
  wordStudy: 'sermon.analyzeWord',
} as const;

function ScriptureAnalyzeButton({ sermonId, hasResults }: { sermonId: string; hasResults: boolean }) {
  const t = useTexts(sermonStudyTexts);
  const isRunning = useScriptureAnalyses((running) => running[sermonId] !== undefined);

  async function run() {
    if (!hasResults || (await showConfirmDialog(t.confirmReanalyze))) await runScriptureAnalysis();
  }

  if (isRunning) {
    return (
      <>
        <span className="hv-line hv-cap" role="status">
          <span className="hvi-spinner" />
          {t.analyzing}
        </span>
        <Button variant="ghost" size="sm" onClick={() => cancelScriptureAnalysis(sermonId)}>
          {t.confirmReanalyze.cancelLabel}
        </Button>
      </>
    );
  }
  return (
    <Button variant="ghost" size="sm" data-help="sermon.analyze" data-tooltip={t.analyzeHint} onClick={run}>
      {hasResults ? <RefreshCw size={14} aria-hidden /> : <Sparkles size={14} aria-hidden />}
      {hasResults ? t.reanalyze : t.runAnalysis}
    </Button>
  );
}

function EarlierStudiesButton({ sermonId }: { sermonId: string }) {
  const { otherStudies } = useTexts(sermonStudyTexts);
  return (
    <Button
      variant="ghost"
      size="sm"
      icon
      aria-label={otherStudies}
      title={otherStudies}
      onClick={() => changeSermon(sermonId, switchStudies)}
    >
      <History size={15} aria-hidden />
    </Button>
  );
}

function Card({ title, aside, quote, spoken, parts }: ResearchCard) {
  const { locale } = useI18n();
  const withBaptismTerm = useBaptismTextFormatter();
  return (
    <article>
      <h3 className={quote === undefined ? 'hv-notes__title' : undefined}>
        {title}
        <cite>{localizeReference(aside, locale)}</cite>
      </h3>
      {quote && <blockquote>{withBaptismTerm(/^[「“]/.test(quote) ? quote : `"${quote}"`)}</blockquote>}
      {spoken && <OriginalWordPronunciation original={spoken.original} pronunciation={spoken.pronunciation} />}
      {parts.map(({ label, paragraphs }) => (
        <Fragment key={label}>
          {label && <h4>{label}</h4>}
          {paragraphs.map((text) => (
            <p key={text}>{text}</p>
          ))}
        </Fragment>
      ))}
    </article>
  );
}

export function PassageVerses({ verses }: { verses: readonly { num: number; text: string }[] }) {
  const withBaptismTerm = useBaptismTextFormatter();
  return verses.map(({ num, text }) => (
    <p key={`${num} ${text}`} className={VERSE_LINE_CLASS}>
      <span className="sermon-bible-verse__num">{padVerseNumber(num)} </span>
      <span className="sermon-bible-verse__text">{withBaptismTerm(text)}</span>
    </p>
  ));
}

export function ResearchPanel({ tab, onFullView }: { tab: StudyTab; onFullView?(): void }) {
  const texts = useTexts(sermonStudyTexts);
  const { locale } = useI18n();
  const sermon = useSermonFields();
  const isRunning = useScriptureAnalyses((running) => running[sermon?.id ?? ''] !== undefined);
  // A rebuilt draft got its studies with its text.
  const isAnalyzable = useWorkspace() === 'management';
  // biome-ignore lint/correctness/useExhaustiveDependencies: the cards' labels follow the language.
  const cards = useMemo(() => (sermon ? researchCards(sermon, tab) : []), [sermon, tab, locale]);
  if (!sermon) return null;
  const t = texts.tabs[tab];
  const range = displayReference(sermon, locale);
  const otherPassage = cards.length > 0 && localizeReference(otherPassageOf(sermon, tab), locale);
  const hasResults = tab === 'coreVerses' ? hasKeyVerseNotes(sermon) : cards.length > 0;
  return (
    <ResearchPanelFrame
      panelId={tab}
      title={t.title}
      onFullView={onFullView}
      headerExtra={
        <>
          {isAnalyzable && range && (isRunning || cards.length > 0) && (
            <ScriptureAnalyzeButton sermonId={sermon.id} hasResults={hasResults} />
          )}
          {hasEarlierStudies(sermon) && <EarlierStudiesButton sermonId={sermon.id} />}
        </>
      }
    >
      {otherPassage && (
        <p className="hvi-note hvi-note--warn">{fillTextPlaceholders(texts.otherPassage, { passage: otherPassage })}</p>
      )}
      {cards.map((card) => (
        <Card key={`${card.title} ${card.aside} ${card.parts[0]?.paragraphs[0]}`} {...card} />
      ))}
      {!cards.length && (
        <div className="hvi-empty hvi-empty--compact">
          <p className="hvi-empty__body">{range ? fillTextPlaceholders(t.empty, { range }) : texts.pickPassage}</p>
          {range && (
            <Button
              variant="secondary"
              size="sm"
              data-help={HELP_IDS[tab]}
              disabled={isRunning}
              onClick={runScriptureAnalysis}
            >
              {t.run}
            </Button>
          )}
        </div>
      )}
      {!cards.length && tab === 'coreVerses' && <PassageVerses verses={splitPassageVerses(sermon.bible_verses)} />}
    </ResearchPanelFrame>
  );
}
