import { BookOpen, Columns2, RectangleVertical } from 'lucide-react';
import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { bibleTexts } from '../i18n';
import { localizePhrase, useMinWidthMedia, useTexts, useUiTheme } from '../platform';
import { Button } from '../platform/ui';
import type { ReadVersionOption, VersionPassage } from '../scripture';
import { useCorrectedPassages } from './corrections/useCorrections';
import { EditableVerses, EditToggle } from './edits/views/VerseEditing';
import { focusPassage, PASSAGE_HEADING } from './passage/focusPassage';
import type { WordAnalysis } from './passage/studyResult';
import { useBaptismPassages } from './passage/useBaptismText';
import { usePassageInSteps } from './passage/usePassageInSteps';
import { formatVersionPassageForInsert } from './passage/versionPassageText';
import { ResearchTools } from './ResearchTools';
import { ReferencePanels } from './referencePanels';
import { ReadInTurnButton } from './speech/ReadAloudControls';
import { useReadingMark } from './speech/useReadingMark';
import { TEXT_SOURCES, TextSourceNotes } from './TextSourceNotes';
import { useHasRoom } from './useHasRoom';
import { type ReferenceMode, useReferenceResources } from './useReferenceResources';
import { VerseByVerse, VersionColumns } from './VersesCompared';
import { VersionPicker } from './VersionPicker';
import { VersionText } from './VersionText';
import { WordAnalysisCards } from './WordAnalysisCards';

/** What is open beside the text; "version" is the text alone. */
export type ReaderContentMode = 'version' | ReferenceMode;
export type ReaderLayout = 'single' | 'grid';

interface BiblePassageReaderProps {
  /** The passage that is shown; empty before the first. */
  reference: string;
  /** One passage for each chosen translation, in the order in which they were chosen. */
  results: readonly VersionPassage[];
  /** What a saved study tells about the words of the passage. */
  wordAnalysis?: readonly WordAnalysis[];
  loading?: boolean;
  error?: string | null;
  versionCatalog: readonly ReadVersionOption[];
  selectedVersionKeys: readonly string[];
  onSetVersionKeys(keys: string[]): void;
  layout: ReaderLayout;
  onLayoutChange(layout: ReaderLayout): void;
  contentMode: ReaderContentMode;
  onOpenResourcePicker(mode: ReaderContentMode): void;
  onOpenChat(): void;
  /** Where the buttons stand that open translations and resources. */
  pickerHost: HTMLElement | null;
  headerActions?: ReactNode;
  /** Given while a sermon waits for the passage. */
  onInsertToSermon?(text: string): void;
  /** Stands in place of the passage before the first one is chosen. */
  empty: ReactNode;
  /** Stands below the passage. */
  after: ReactNode;
}

const MODES = [
  { mode: 'version', label: '역본선택', tooltip: 'versionPick' },
  { mode: 'commentary', label: '주석선택', tooltip: 'commentaryPick' },
  { mode: 'dictionary', label: '사전선택', tooltip: 'dictionaryPick' },
  { mode: 'encyclopedia', label: '백과', tooltip: 'encyclopediaPick' },
] as const;

function TextSource({ passage }: { passage: VersionPassage | undefined }) {
  const t = useTexts(bibleTexts).reader;
  if (!passage?.textSource) return null;
  const [label, hint] = TEXT_SOURCES[passage.textSource];
  return <span title={t[hint]}> · {t[label]}</span>;
}

/** Lines in the shape of a passage; they show only when the first one takes a while. */
function Waiting() {
  const { loading } = useTexts(bibleTexts).reader;
  return (
    <div className="hv-reader__waiting" role="status" aria-label={loading}>
      {[12, 20, 34, 28, 30, 18].map((width) => (
        <span key={width} className="hvi-bone" style={{ inlineSize: `${width}rem` }} />
      ))}
    </div>
  );
}

/** The room that a column of text needs, in rem: it grows with the text. */
const COLUMN_WIDTH = 15;

/** A passage in the translations that the user chose, and what stands beside it. */
export function BiblePassageReader({
  reference,
  results: given,
  wordAnalysis = [],
  loading = false,
  error,
  versionCatalog,
  selectedVersionKeys,
  onSetVersionKeys,
  layout,
  onLayoutChange,
  contentMode,
  onOpenResourcePicker,
  onOpenChat,
  pickerHost,
  headerActions,
  onInsertToSermon,
  empty,
  after,
}: BiblePassageReaderProps) {
  const t = useTexts(bibleTexts);
  const results = useBaptismPassages(useCorrectedPassages(given, versionCatalog));
  const resources = useReferenceResources(reference);
  const [picker, setPicker] = useState<ReaderContentMode | null>(null);
  const isWide = useMinWidthMedia(1200);
  const hasTools = useUiTheme() === 'quiet' && isWide;
  const [first] = results;
  const isCompared = layout === 'grid' && results.length > 1;
  const languageOf = (version: string) => versionCatalog.find(({ title }) => title === version)?.language;

  const pressMode = (mode: ReaderContentMode) => {
    const isShown = mode === contentMode;
    const needsChoice = mode !== 'version' && !resources.chosen[mode].length;
    onOpenResourcePicker(mode);
    setPicker(isShown ? (picker === mode ? null : mode) : needsChoice ? mode : null);
  };

  const modeButtons = MODES.map(({ mode, label, tooltip }) => (
    <Button
      key={mode}
      variant="ghost"
      aria-pressed={mode === contentMode}
      data-help={`bible.${mode}`}
      data-tooltip={t.tabTooltips[tooltip]}
      onClick={() => pressMode(mode)}
    >
      {localizePhrase(label)}
    </Button>
  ));

  const page = useRef<HTMLElement>(null);
  const hasRoomForColumns = useHasRoom(page, results.length * COLUMN_WIDTH, reference);
  useLayoutEffect(() => {
    if (!reference) return;
    // The button that led here went with the page before.
    if (document.activeElement === document.body) focusPassage();
    // On phones the whole window scrolls. With the next picture: asked now, the browser would lay the text out at once.
    const frame = requestAnimationFrame(() => scrollTo(0, 0));
    return () => cancelAnimationFrame(frame);
  }, [reference]);

  const shown = usePassageInSteps(results, reference);
  useReadingMark(page, reference, shown);

  const comparison = { reference, passages: shown, languageOf };
  const LayoutIcon = isCompared ? RectangleVertical : Columns2;
  return (
    <EditableVerses reference={reference} catalog={versionCatalog}>
      <div className="hv-study">
        {pickerHost && createPortal(modeButtons, pickerHost)}
        {/* A new page for each passage: on the old one the browser would go on with a scroll that a key has begun. */}
        <article
          key={reference}
          ref={page}
          className="hv-reader kv-scroll"
          aria-label={t.reader.title}
          aria-busy={loading}
        >
          {first && (
            <header className="hv-reader__head">
              <p className="hv-reader__mode">
                <BookOpen size={14} aria-hidden />
                <span>
                  {t.reader.title}
                  <TextSource passage={first} />
                </span>
              </p>
              <div className="hv-reader__tools">
                <EditToggle passages={results} />
                {results.length > 1 && (
                  <Button variant="ghost" size="sm" onClick={() => onLayoutChange(isCompared ? 'single' : 'grid')}>
                    <LayoutIcon size={15} aria-hidden />
                    {isCompared ? t.reader.viewSingle : t.reader.viewCompare}
                  </Button>
                )}
                <ReadInTurnButton reference={reference} versions={results.map(({ version }) => version)} />
                {headerActions}
              </div>
              <h1 id={PASSAGE_HEADING} className="hv-reader__ref" tabIndex={-1}>
                {reference}
              </h1>
            </header>
          )}
          <TextSourceNotes passages={results} />
          {error ? (
            <p className="hvi-note hvi-note--bad" role="alert">
              {error}
            </p>
          ) : !reference ? (
            loading ? (
              <Waiting />
            ) : (
              empty
            )
          ) : !first ? (
            <p className="hvi-empty">{t.reader.noVersionsSelected}</p>
          ) : !isCompared ? (
            shown.map((passage) => (
              <div key={passage.version} className="hv-single">
                <VersionText reference={reference} passage={passage} language={languageOf(passage.version)} />
              </div>
            ))
          ) : hasRoomForColumns ? (
            <VersionColumns {...comparison} />
          ) : (
            <VerseByVerse {...comparison} />
          )}
          {layout === 'grid' && wordAnalysis.length > 0 && <WordAnalysisCards words={wordAnalysis} />}
          {first && onInsertToSermon && (
            <Button
              variant="primary-indigo"
              onClick={() => onInsertToSermon(`${reference}\n${formatVersionPassageForInsert('', '', first.verses)}`)}
            >
              {t.reader.insertSermon}
            </Button>
          )}
          {first && after}
        </article>
        {hasTools && <ResearchTools mode={contentMode} onOpen={pressMode} onOpenChat={onOpenChat} />}
        <ReferencePanels
          mode={contentMode === 'version' ? null : contentMode}
          reference={reference}
          resources={resources}
          picker={picker === 'version' ? null : picker}
          onPickerChange={setPicker}
        />
        {picker === 'version' && (
          <VersionPicker
            catalog={versionCatalog}
            selectedKeys={selectedVersionKeys}
            onChange={onSetVersionKeys}
            onClose={() => setPicker(null)}
          />
        )}
      </div>
    </EditableVerses>
  );
}
