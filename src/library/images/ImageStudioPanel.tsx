import { Check, Download, Save, Sparkles, Trash2 } from 'lucide-react';
import { type FormEvent, Fragment, useRef, useState } from 'react';
import { saveImageWithPicker } from '../../ai';
import { api } from '../../api';
import { imageStudioTexts } from '../../i18n';
import {
  DEFAULT_IMAGE_ASPECT_RATIO,
  errorMessage,
  fillTextPlaceholders,
  getCommonTexts,
  IMAGE_ASPECT_RATIOS,
  imageSaveFailedText,
  notify,
  pickTexts,
  showConfirmDialog,
  useI18n,
  useTexts,
} from '../../platform';
import { Button, ChoiceSelect, FailureNote, IconButton, SectionHead } from '../../platform/ui';
import type { ScreenProps } from '../../shell';
import { ScreenHead } from '../../shell/ui';
import { EnlargeableImage } from '../detail/FullViewImage';
import { useGallery } from './useGallery';

async function downloadStudioImage(source: string, name: string): Promise<void> {
  try {
    const result = await saveImageWithPicker(source, name, 'sermon-image');
    if (result.saved)
      notify({
        type: 'success',
        message: fillTextPlaceholders(pickTexts(imageStudioTexts).downloaded, { path: result.path }),
      });
  } catch (error) {
    notify({ type: 'error', title: imageSaveFailedText(), message: errorMessage(error) });
  }
}

async function deleteGalleryImage(id: string, title: string): Promise<void> {
  const t = pickTexts(imageStudioTexts);
  if (!(await showConfirmDialog({ title, message: t.deleteConfirm, confirmLabel: t.toTrash, tone: 'danger' }))) return;
  await api.deleteGeneratedImage(id).catch((error) =>
    notify({
      type: 'error',
      title: t.deleteFailed,
      message: errorMessage(error),
      actionText: getCommonTexts().errorBoundaryRetry,
      onAction: () => deleteGalleryImage(id, title),
    }),
  );
}

const IMAGES_AT_ONCE = 24;

function Gallery({ active }: { active: boolean }) {
  const t = useTexts(imageStudioTexts);
  const { images, failure, reload } = useGallery(active);
  const [shown, setShown] = useState(IMAGES_AT_ONCE);
  return (
    <section className="col-span-full grid gap-2" aria-label={t.library}>
      <SectionHead title={t.library} />
      {failure ? (
        <FailureNote message={`${t.loadFailed} ${failure}`} onRetry={reload} />
      ) : (
        images?.length === 0 && <p className="hv-cap">{t.libraryEmpty}</p>
      )}
      <ul className="picture-grid">
        {images?.slice(0, shown).map(({ id, prompt, src }) => (
          <li key={id}>
            <EnlargeableImage
              src={src}
              title={prompt || t.library}
              isGenerated
              onSave={() => downloadStudioImage(src, prompt)}
            />
            <div className="hv-line">
              <span className="me-auto truncate" title={prompt}>
                {prompt}
              </span>
              <IconButton icon={Download} name={t.download} onClick={() => downloadStudioImage(src, prompt)} />
              <IconButton
                icon={Trash2}
                name={t.delete}
                className="hv-risk"
                onClick={() => deleteGalleryImage(id, prompt)}
              />
            </div>
          </li>
        ))}
      </ul>
      {images && images.length > shown && (
        <Button variant="secondary" className="justify-self-center" onClick={() => setShown(shown + IMAGES_AT_ONCE)}>
          {t.more}
        </Button>
      )}
    </section>
  );
}

interface DrawnPicture {
  id: number;
  src: string;
  prompt: string;
  isKept: boolean;
}

/** A picture is described, drawn, and kept in the library or as a file. */
export default function ImageStudioPanel({ active }: ScreenProps) {
  const t = useTexts(imageStudioTexts);
  const { locale } = useI18n();
  const [prompt, setPrompt] = useState('');
  const [aspectRatio, setAspectRatio] = useState(DEFAULT_IMAGE_ASPECT_RATIO);
  /** The newest first. One that isn't kept stays, since it was paid for and is nowhere else. */
  const [pictures, setPictures] = useState<readonly DrawnPicture[]>([]);
  const [work, setWork] = useState<'drawing' | 'keeping' | null>(null);
  const [failure, setFailure] = useState('');
  const request = useRef(new AbortController());

  async function run(kind: NonNullable<typeof work>, task: (signal: AbortSignal) => Promise<void>) {
    request.current = new AbortController();
    const { signal } = request.current;
    setWork(kind);
    setFailure('');
    await task(signal).catch((error) => signal.aborted || setFailure(errorMessage(error) || t.failed));
    setWork(null);
  }
  function generateStudioImage(event: FormEvent) {
    event.preventDefault();
    if (!prompt.trim()) return setFailure(t.promptRequired);
    void run('drawing', async (signal) => {
      const described = prompt.trim();
      const { data } = await api.generateImage(described, aspectRatio, { signal });
      const drawn = { id: Date.now(), src: data.imageBase64, prompt: described, isKept: false };
      setPictures((before) => [drawn, ...before.filter(({ isKept }) => !isKept)]);
    });
  }
  const saveStudioImage = (drawn: DrawnPicture) =>
    run('keeping', async () => {
      await api.saveGeneratedImage({ prompt: drawn.prompt, imageBase64: drawn.src, source: 'standalone' });
      setPictures((all) => all.map((each) => (each === drawn ? { ...drawn, isKept: true } : each)));
    });

  return (
    <>
      <ScreenHead screenId="image-studio" />
      <div className="grid grid-cols-1 items-start gap-6 py-4 lg:grid-cols-2">
        <form
          className={pictures.length ? 'hv-card gap-3' : 'hv-card col-span-full gap-3'}
          onSubmit={generateStudioImage}
        >
          <label className="hvi-field">
            <span className="hvi-label">{t.promptLabel}</span>
            <textarea
              className="hvi-input"
              rows={3}
              placeholder={t.promptPlaceholder}
              value={prompt}
              onChange={(event) => setPrompt(event.target.value)}
            />
          </label>
          <div className="hv-line flex-wrap gap-2">
            <ChoiceSelect
              unboxed
              className="me-auto"
              label={t.aspectRatio}
              caption={t.aspectRatio}
              value={aspectRatio}
              options={IMAGE_ASPECT_RATIOS.map((ratio) => ({ value: ratio.value, label: ratio[locale] }))}
              disabled={work !== null}
              onChange={setAspectRatio}
            />
            {work === 'drawing' && (
              <Button variant="ghost" onClick={() => request.current.abort()}>
                {getCommonTexts().cancel}
              </Button>
            )}
            <Button type="submit" disabled={work !== null}>
              {work === 'drawing' ? <span className="hvi-spinner" /> : <Sparkles size={16} aria-hidden />}
              {work === 'drawing' ? t.generating : t.generate}
            </Button>
          </div>
          {failure && <FailureNote message={failure} />}
        </form>
        {pictures.length > 0 && (
          <section className="hv-card gap-2" aria-label={t.results}>
            <SectionHead title={t.results} guide={pictures.every(({ isKept }) => isKept) ? undefined : t.unsaved} />
            {pictures.map((picture, at) => (
              <Fragment key={picture.id}>
                <EnlargeableImage
                  src={picture.src}
                  title={`${t.title} ${at + 1}`}
                  isGenerated
                  onSave={() => downloadStudioImage(picture.src, `${t.title}-${at + 1}`)}
                />
                <div className="hv-line flex-wrap gap-2">
                  <Button
                    variant="secondary"
                    disabled={work !== null || picture.isKept}
                    aria-live="polite"
                    onClick={() => saveStudioImage(picture)}
                  >
                    {picture.isKept ? <Check size={16} aria-hidden /> : <Save size={16} aria-hidden />}
                    {picture.isKept ? t.saved : t.save}
                  </Button>
                  <Button variant="ghost" onClick={() => downloadStudioImage(picture.src, `${t.title}-${at + 1}`)}>
                    <Download size={16} aria-hidden />
                    {t.download}
                  </Button>
                </div>
              </Fragment>
            ))}
          </section>
        )}
        <Gallery active={active} />
      </div>
    </>
  );
}
