import { useEffect, useRef, useState } from 'react';
import { bibleSpacingTexts } from '../../../i18n';
import {
  errorMessage,
  fillTextPlaceholders,
  isAbortError,
  showConfirmDialog,
  useI18n,
  useTexts,
} from '../../../platform';
import { Button, ChoiceSelect, ProgressBar } from '../../../platform/ui';
import { KOREAN_BOOKS, localizeBookName } from '../../../scripture/references';
import { defaultSpacingRuleIds } from '../koreanSpacing';
import type { KoreanVersion } from '../koreanVersions';
import { type SpacingScan, scanSpacing } from '../spacingScan';
import { SpacingPreview } from './SpacingPreview';

interface AutoSpacingProps {
  version: KoreanVersion;
  isBusy: boolean;
  onBusy(isBusy: boolean): void;
  onMessage(message: string): void;
}

/** Lets the spacing rules loose on a Bible, and shows what they would change before anything is stored. */
export function AutoSpacing({ version, isBusy, onBusy, onMessage }: AutoSpacingProps) {
  const { locale } = useI18n();
  const texts = useTexts(bibleSpacingTexts).auto;
  const [isAllowed, setIsAllowed] = useState(!version.isAuthorized);
  const [range, setRange] = useState<[first: number, last: number]>([0, KOREAN_BOOKS.length - 1]);
  const [includeSuggest, setIncludeSuggest] = useState(false);
  const [progress, setProgress] = useState<{ book: string; done: number; total: number } | null>(null);
  const [scan, setScan] = useState<SpacingScan | null>(null);
  const running = useRef<AbortController | null>(null);
  useEffect(() => () => running.current?.abort(), []);

  async function turnOn() {
    if (await showConfirmDialog(texts.askTurnOn)) setIsAllowed(true);
  }

  async function run() {
    const scanning = new AbortController();
    running.current = scanning;
    onBusy(true);
    setScan(null);
    onMessage('');
    const [first, last] = range;
    const books = KOREAN_BOOKS.slice(Math.min(first, last), Math.max(first, last) + 1);
    try {
      const found = await scanSpacing({
        versionCode: version.code,
        books,
        rules: defaultSpacingRuleIds(includeSuggest),
        signal: scanning.signal,
        onBook: (book, done) => setProgress({ book, done, total: books.length }),
      });
      setScan(found);
    } catch (error) {
      onMessage(isAbortError(error) ? texts.cancelled : errorMessage(error) || texts.failed);
    } finally {
      setProgress(null);
      onBusy(false);
    }
  }

  const bookSelect = (end: 0 | 1, label: string) => (
    <ChoiceSelect
      label={label}
      disabled={isBusy}
      value={String(range[end])}
      onChange={(chosen) => setRange(end === 0 ? [Number(chosen), range[1]] : [range[0], Number(chosen)])}
      options={KOREAN_BOOKS.map((book, index) => ({ value: String(index), label: localizeBookName(book, locale) }))}
    />
  );

  return (
    <section className="hv-spacing__group">
      <h3 className="hvi-label">{texts.title}</h3>
      {version.isAuthorized && (
        <p className="hvi-hint">
          {texts.authorized}
          {isAllowed && texts.enabledNow}
        </p>
      )}
      <div className="hv-spacing__range">
        {bookSelect(0, texts.firstBook)}~{bookSelect(1, texts.lastBook)}
      </div>
      <label className="hvi-check">
        <input
          type="checkbox"
          disabled={isBusy}
          checked={includeSuggest}
          onChange={() => setIncludeSuggest(!includeSuggest)}
        />
        {texts.suggest}
      </label>
      <div className="hv-spacing__row">
        {!isAllowed && (
          <Button variant="secondary" size="sm" onClick={turnOn}>
            {texts.turnOn}
          </Button>
        )}
        <Button variant="secondary" size="sm" disabled={!isAllowed || isBusy} onClick={run}>
          {texts.run}
        </Button>
      </div>
      {progress && (
        <ProgressBar
          message={fillTextPlaceholders(texts.progress, {
            ...progress,
            book: localizeBookName(progress.book, locale),
          })}
          progress={(100 * progress.done) / progress.total}
          onCancel={() => running.current?.abort()}
        />
      )}
      {scan && (
        <SpacingPreview
          scan={scan}
          includeSuggest={includeSuggest}
          isSaving={isBusy}
          onSaving={onBusy}
          onClose={(message) => {
            setScan(null);
            onMessage(message);
          }}
          onMessage={onMessage}
        />
      )}
    </section>
  );
}
