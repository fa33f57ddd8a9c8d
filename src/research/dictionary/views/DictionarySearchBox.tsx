import { Camera, ImagePlus, RefreshCw, Search } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { dictionaryEntryTexts, dictionaryTexts, originalTexts } from '../../../i18n';
import { pickPhoto } from '../../../original/camera';
import { type CameraPanelProps, OriginalScriptCameraPanel } from '../../../original/camera/ui';
import { fillTextPlaceholders, useTexts } from '../../../platform';
import { Button } from '../../../platform/ui';
import { useDictation } from '../../../speech';
import { VoiceInputButton } from '../../../speech/ui';
import { cancelDictionarySearch, runDictionarySearch } from '../dictionarySearch';
import { clearRecentTerms, setSearchText, useDictionary } from '../dictionaryState';
import { cancelDictionaryImage } from '../entryPictures';
import { EntryTool } from './EntryHead';

/** The field, with the camera, a photo and the voice as other ways to fill it. */
export function DictionarySearchBox() {
  const texts = useTexts(dictionaryTexts).search;
  const { actions } = useTexts(dictionaryEntryTexts);
  const { unreadable } = useTexts(originalTexts).camera;
  const { searchText, search, drawing } = useDictionary();
  const [camera, setCamera] = useState<Pick<CameraPanelProps, 'requestAction' | 'seedImage'> | null>(null);
  // The same photo once more is read once more.
  const [photos, setPhotos] = useState(0);
  const dictation = useDictation(setSearchText);
  const isBusy = Boolean(search || drawing);
  const isFilming = camera?.requestAction !== undefined;
  function submit(event: FormEvent) {
    event.preventDefault();
    void runDictionarySearch(searchText);
  }
  async function addPhoto() {
    const seedImage = await pickPhoto().catch(() => useDictionary.setState({ error: unreadable }));
    if (!seedImage) return;
    setCamera({ seedImage });
    setPhotos((count) => count + 1);
  }
  return (
    <>
      <form className="dictionary-search" onSubmit={submit}>
        <label className="hvi-search">
          <Search size={16} aria-hidden />
          <input
            aria-label={texts.placeholder}
            placeholder={texts.placeholder}
            autoComplete="off"
            value={searchText}
            onChange={(event) => setSearchText(event.target.value)}
          />
        </label>
        {isBusy ? (
          <Button key="cancel" variant="secondary" onClick={search ? cancelDictionarySearch : cancelDictionaryImage}>
            {texts.cancel}
          </Button>
        ) : (
          <Button type="submit" data-tooltip={texts.tooltip} disabled={!searchText.trim()}>
            {texts.button}
          </Button>
        )}
        <div className="hv-line">
          <VoiceInputButton listening={dictation.listening} onToggle={dictation.toggle} />
          <EntryTool
            name={actions.camera}
            aria-pressed={isFilming}
            onClick={() => setCamera(isFilming ? null : { requestAction: { id: Date.now(), action: 'camera' } })}
          >
            <Camera size={16} aria-hidden />
          </EntryTool>
          <EntryTool name={actions.photo} data-tooltip={actions.photoTooltip} onClick={addPhoto}>
            <ImagePlus size={16} aria-hidden />
          </EntryTool>
          <Button
            variant="ghost"
            size="sm"
            disabled={isBusy || !searchText.trim()}
            onClick={() => runDictionarySearch(searchText, { forceRefresh: true })}
          >
            <RefreshCw size={14} aria-hidden />
            {actions.searchAgain}
          </Button>
        </div>
      </form>
      {dictation.error && (
        <p className="hvi-error" role="alert">
          {dictation.error}
        </p>
      )}
      {camera && (
        <div className="hv-card">
          <OriginalScriptCameraPanel
            key={photos}
            {...camera}
            onOpenStrong={setSearchText}
            onRecognizedText={setSearchText}
            onClearImage={() => setCamera(null)}
          />
        </div>
      )}
    </>
  );
}

const TermButton = ({ term, tooltip }: { term: string; tooltip?: string }) => (
  <Button variant="secondary" size="sm" data-tooltip={tooltip} onClick={() => runDictionarySearch(term)}>
    {term}
  </Button>
);

export function SuggestedTerms() {
  const { quickTags, search, guide } = useTexts(dictionaryTexts);
  const { terms } = useTexts(dictionaryEntryTexts);
  return (
    <>
      <p className="hv-cap">{guide}</p>
      <div className="dictionary-terms" role="group" aria-label={terms.examples}>
        <span>{terms.suggested}</span>
        {quickTags.map((tag) => (
          <TermButton key={tag} term={tag} tooltip={fillTextPlaceholders(search.quickTagTooltip, { tag })} />
        ))}
      </div>
    </>
  );
}

export function RecentTerms() {
  const { terms } = useTexts(dictionaryEntryTexts);
  const recent = useDictionary(({ recentTerms }) => recentTerms);
  if (!recent.length) return null;
  return (
    <div className="dictionary-terms" role="group" aria-label={terms.recentSearches}>
      <span>{terms.recent}</span>
      {recent.map((term) => (
        <TermButton key={term} term={term} />
      ))}
      <Button variant="ghost" size="sm" onClick={clearRecentTerms}>
        {terms.clear}
      </Button>
    </div>
  );
}
