import { Check, Download, ImagePlus } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { useStore } from 'zustand';
import { DictionaryImageArchivePanel } from '../../../backup/pictures/ui';
import { bibleTexts, dictionaryEntryTexts, dictionaryTexts, pictureArchiveTexts } from '../../../i18n';
import { LibraryImage } from '../../../library/ui';
import { fillTextPlaceholders, useTexts } from '../../../platform';
import { Button, Dialog, Fold } from '../../../platform/ui';
import { useDictionary } from '../dictionaryState';
import {
  deleteDictionaryImage,
  generateDictionaryImage,
  saveDictionaryImageFile,
  saveDictionaryImagesZip,
  selectDictionaryImage,
} from '../entryPictures';
import type { Study } from '../study';

/** One file is saved at a time. */
function useFileSaving() {
  const [saving, setSaving] = useState<'picture' | 'zip' | null>(null);
  const save = (what: 'picture' | 'zip', task: () => Promise<void>) => {
    if (saving) return;
    setSaving(what);
    void task().finally(() => setSaving(null));
  };
  return { saving, save };
}

function Candidates({ study, saving, save }: { study: Study } & ReturnType<typeof useFileSaving>) {
  const texts = useTexts(dictionaryEntryTexts).pictures;
  const { image, images } = useStore(study.store);
  return (
    <>
      <div className="hv-line">
        <h4>{fillTextPlaceholders(texts.history, { count: images.length })}</h4>
        <Button
          variant="ghost"
          size="sm"
          className="hv-end"
          disabled={saving !== null}
          onClick={() => save('zip', () => saveDictionaryImagesZip(study))}
        >
          {saving === 'zip' ? texts.zipping : texts.zip}
        </Button>
      </div>
      <ul className="dictionary-pictures__strip">
        {images.map((candidate, index) => (
          <li key={candidate}>
            <button
              type="button"
              aria-label={fillTextPlaceholders(texts.select, { number: index + 1 })}
              aria-pressed={candidate === image}
              onClick={() => selectDictionaryImage(study, candidate)}
            >
              <LibraryImage src={candidate} alt={`Candidate ${index + 1}`} />
            </button>
            <span className="hv-line hv-cap">
              {index + 1}
              {candidate === image && <Check size={14} aria-hidden />}
              <Button
                variant="ghost"
                size="sm"
                icon
                className="hv-end"
                aria-label={fillTextPlaceholders(texts.save, { number: index + 1 })}
                disabled={saving !== null}
                onClick={() => save('picture', () => saveDictionaryImageFile(study, candidate, index))}
              >
                <Download size={14} aria-hidden />
              </Button>
            </span>
          </li>
        ))}
      </ul>
    </>
  );
}

/** The pictures of an entry: draw, refine, choose, enlarge, save and delete. */
function Pictures({ study }: { study: Study }) {
  const { result, notify: news } = useTexts(dictionaryTexts);
  const names = useTexts(bibleTexts).image;
  const { entry, recordId, image, images } = useStore(study.store);
  const isBusy = useDictionary(({ drawing, search }) => Boolean(drawing || search));
  const isDrawing = useDictionary(({ drawing }) => drawing?.study === study);
  const [correction, setCorrection] = useState('');
  const [size, setSize] = useState('');
  const [isEnlarged, setIsEnlarged] = useState(false);
  const files = useFileSaving();

  const drawButton = (
    <Button
      variant="secondary"
      size={image ? 'sm' : 'md'}
      className="dictionary-draw"
      disabled={isBusy}
      onClick={() => generateDictionaryImage(study)}
    >
      {isDrawing ? <span className="hvi-spinner" /> : <ImagePlus size={16} aria-hidden />}
      {isDrawing ? names.generating : image ? result.redrawFull : result.generateImage}
    </Button>
  );
  if (!image) return <div className="print:hidden">{drawButton}</div>;

  const saveButton = (
    <Button
      variant="ghost"
      size="sm"
      disabled={files.saving !== null}
      onClick={() => files.save('picture', () => saveDictionaryImageFile(study, image))}
    >
      {files.saving === 'picture' ? news.imageSaving : names.save}
    </Button>
  );
  function refine(event: FormEvent) {
    event.preventDefault();
    if (correction.trim()) void generateDictionaryImage(study, correction);
  }
  return (
    <div className="dictionary-pictures">
      <button
        type="button"
        className="dictionary-pictures__shown"
        aria-label={names.enlarge}
        title={names.enlarge}
        onClick={() => setIsEnlarged(true)}
      >
        <LibraryImage
          src={image}
          alt={entry.term}
          onLoad={({ currentTarget: shown }) => setSize(`${shown.naturalWidth} x ${shown.naturalHeight} px`)}
        />
      </button>
      <div className="hv-line">
        <small className="hv-cap me-auto">{size}</small>
        {saveButton}
        {recordId && (
          <Button variant="ghost" size="sm" className="hv-risk" onClick={() => deleteDictionaryImage(study)}>
            {names.delete}
          </Button>
        )}
      </div>
      <form className="dictionary-form" aria-label={names.regenerate} onSubmit={refine}>
        <input
          className="hvi-input"
          aria-label={names.regenerate}
          placeholder={result.correctionPlaceholder}
          value={correction}
          onChange={(event) => setCorrection(event.target.value)}
        />
        <Button type="submit" variant="secondary" size="sm" disabled={isBusy || !correction.trim()}>
          {names.applyCorrection}
        </Button>
        {drawButton}
      </form>
      {images.length > 1 && <Candidates study={study} {...files} />}
      {isEnlarged && (
        <Dialog
          title={entry.term}
          className="dictionary-viewer"
          headActions={saveButton}
          onClose={() => setIsEnlarged(false)}
        >
          <LibraryImage src={image} alt={entry.term} />
          <p>“{entry.visualExplanation}”</p>
          <small className="hv-cap">{size}</small>
        </Dialog>
      )}
    </div>
  );
}

export function EntryImages({ study }: { study: Study }) {
  const { title } = useTexts(pictureArchiveTexts);
  const { image, images } = useStore(study.store);
  return (
    <>
      <Pictures study={study} />
      <div className="print:hidden">
        <Fold title={title}>
          <DictionaryImageArchivePanel images={image ? [...images, image] : images} />
        </Fold>
      </div>
    </>
  );
}
