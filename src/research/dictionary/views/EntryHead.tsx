import { Columns2, Copy, FileText, FileType, Printer, RefreshCw, Star } from 'lucide-react';
import { type FormEvent, type ReactNode, useState } from 'react';
import { useStore } from 'zustand';
import { collapseRepeatedLabel } from '../../../documents/cleanup';
import { bibleTexts, dictionaryEntryTexts, dictionaryTexts } from '../../../i18n';
import { OriginalWordListenButton } from '../../../original/pronunciation/ui';
import { errorMessage, notify, useTexts } from '../../../platform';
import { Badge, Button, type ButtonProps, MenuButton, MenuItem } from '../../../platform/ui';
import { runDictionaryComparison, runDictionarySearch, toggleDictionaryFavorite } from '../dictionarySearch';
import { endComparison, useDictionary } from '../dictionaryState';
import { type DictionaryExportKind, exportDictionaryEntry } from '../exportEntry';
import type { Study } from '../study';
import type { DictionaryStudyResult } from '../studyResult';
import { MarkedUpText } from './MarkedUpText';

export const EntryTool = ({ name, ...button }: ButtonProps & { name: string }) => (
  <Button variant="ghost" size="sm" icon aria-label={name} data-tooltip={name} {...button} />
);

function OriginalLine({ entry: { originalLanguage, pronunciation } }: { entry: DictionaryStudyResult }) {
  if (!originalLanguage && !pronunciation) return null;
  const [word, ...language] = originalLanguage.split(' (');
  return (
    <p className="dictionary-entry__original">
      <bdi>{word}</bdi>
      {language.map((name) => ` (${name}`)} {pronunciation && `[${collapseRepeatedLabel(pronunciation)}]`}{' '}
      <OriginalWordListenButton text={originalLanguage} transliteration={pronunciation} />
    </p>
  );
}

function Comparison({ entry }: { entry: DictionaryStudyResult }) {
  const texts = useTexts(dictionaryEntryTexts).compare;
  const { cancel } = useTexts(dictionaryTexts).search;
  const { compared, comparison, compareError } = useDictionary();
  const [typed, setTyped] = useState('');
  function compare(event: FormEvent) {
    event.preventDefault();
    void runDictionaryComparison(typed);
  }
  return (
    <section>
      <h3>{texts.title}</h3>
      <form className="dictionary-form" onSubmit={compare}>
        <input
          className="hvi-input"
          aria-label={texts.field}
          placeholder={texts.placeholder}
          value={typed}
          onChange={(event) => setTyped(event.target.value)}
        />
        {comparison ? (
          <Button key="cancel" variant="secondary" size="sm" onClick={endComparison}>
            <span className="hvi-spinner" />
            {cancel}
          </Button>
        ) : (
          <Button type="submit" variant="secondary" size="sm" disabled={!typed.trim()}>
            {texts.button}
          </Button>
        )}
      </form>
      {compareError && (
        <p className="hvi-error" role="alert">
          {compareError}
        </p>
      )}
      {compared && (
        <div className="dictionary-entry__compared">
          {[entry, compared.content.entry].map((one, side) => (
            <article key={side}>
              <h4>{one.term}</h4>
              <OriginalLine entry={one} />
              <MarkedUpText text={one.definition} />
              <MarkedUpText className="hv-cap" text={one.etymology} />
            </article>
          ))}
        </div>
      )}
    </section>
  );
}

/** The headword with what can be done with its entry. */
export function EntryHead({ study }: { study: Study }) {
  const { actions } = useTexts(dictionaryEntryTexts);
  const exports = useTexts(bibleTexts).export;
  const { copyDictionary } = useTexts(dictionaryTexts).export;
  const { entry } = useStore(study.store);
  const isBusy = useDictionary(({ search, drawing }) => Boolean(search || drawing));
  const [isComparing, setIsComparing] = useState(false);

  const exportItem = (kind: DictionaryExportKind, icon: ReactNode, name: string) => (
    <MenuItem
      icon={icon}
      onSelect={() =>
        exportDictionaryEntry(entry, kind).then(
          () => kind === 'copy' && notify({ type: 'success', message: exports.copied }),
          (error) => notify({ type: 'error', title: name, message: errorMessage(error) }),
        )
      }
    >
      {name}
    </MenuItem>
  );
  function toggleComparing() {
    setIsComparing(!isComparing);
    endComparison();
  }
  return (
    <>
      <header className="dictionary-entry__head">
        <h2>{entry.term}</h2>
        {entry.contentSource && <Badge text={actions.byAi} />}
        <div className="hv-line hv-end print:hidden">
          <EntryTool
            name={actions.searchAgain}
            disabled={isBusy}
            onClick={() => runDictionarySearch(entry.savedQuery || entry.term, { forceRefresh: true })}
          >
            <RefreshCw size={16} aria-hidden />
          </EntryTool>
          <EntryTool
            name={entry.favorite ? actions.unfavorite : actions.favorite}
            aria-pressed={entry.favorite}
            onClick={() => toggleDictionaryFavorite(study)}
          >
            <Star size={16} fill={entry.favorite ? 'currentColor' : 'none'} aria-hidden />
          </EntryTool>
          <EntryTool name={actions.compare} aria-pressed={isComparing} onClick={toggleComparing}>
            <Columns2 size={16} aria-hidden />
          </EntryTool>
          <MenuButton name={actions.export} size="sm" showName>
            {exportItem('print', <Printer size={16} aria-hidden />, exports.print)}
            {exportItem('copy', <Copy size={16} aria-hidden />, copyDictionary)}
            {exportItem('doc', <FileType size={16} aria-hidden />, exports.wordDownload)}
            {exportItem('txt', <FileText size={16} aria-hidden />, exports.txtSave)}
          </MenuButton>
        </div>
        <OriginalLine entry={entry} />
      </header>
      {isComparing && <Comparison entry={entry} />}
    </>
  );
}
