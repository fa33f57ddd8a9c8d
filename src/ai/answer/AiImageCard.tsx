import { useEffect, useRef, useState } from 'react';
import { api } from '../../api';
import { libraryTexts } from '../../i18n';
import { errorMessage, fillTextPlaceholders, getCommonTexts, pickTexts } from '../../platform';
import { Button, FailureNote } from '../../platform/ui';
import { saveLibraryImage } from '../saveImageWithPicker';

const VISUALIZE_STYLE_SUFFIX =
  ', photorealistic, warm and bright atmosphere, highly detailed, comforting light, cinematic lighting';

type Phase = { kind: 'idle' | 'loading' } | { kind: 'success'; image: string } | { kind: 'error'; error: string };

/** Draws the picture that an answer suggests, when the user asks for it. It is kept nowhere but in a file. */
export function AiImageCard({ prompt }: { prompt: string }) {
  const { answer, actions } = pickTexts(libraryTexts);
  const common = getCommonTexts();
  const [phase, setPhase] = useState<Phase>({ kind: 'idle' });
  const request = useRef<AbortController>(null);
  useEffect(() => () => request.current?.abort(), []);

  async function generate() {
    request.current = new AbortController();
    const { signal } = request.current;
    setPhase({ kind: 'loading' });
    try {
      const { data } = await api.generateImage(prompt + VISUALIZE_STYLE_SUFFIX, undefined, { signal });
      setPhase({ kind: 'success', image: data.imageBase64 });
    } catch (error) {
      setPhase(signal.aborted ? { kind: 'idle' } : { kind: 'error', error: errorMessage(error) });
    }
  }
  return (
    <figure className="hv-card items-start gap-2">
      <figcaption>
        <b className="block">{answer.imageCard}</b>"{prompt}"
      </figcaption>
      {phase.kind === 'success' ? (
        <>
          <img className="max-w-full rounded" src={phase.image} alt={prompt} />
          <Button variant="ghost" size="sm" onClick={() => saveLibraryImage(phase.image, prompt)}>
            {actions.saveImage}
          </Button>
        </>
      ) : phase.kind === 'loading' ? (
        <p className="hv-line hv-cap gap-2" role="status">
          <span className="hvi-spinner" /> {common.imageGenerating}
          <Button variant="ghost" size="sm" onClick={() => request.current?.abort()}>
            {common.cancel}
          </Button>
        </p>
      ) : (
        <Button variant="primary-amber" onClick={generate}>
          {common.generateImageBtn}
        </Button>
      )}
      {phase.kind === 'error' && (
        <FailureNote message={fillTextPlaceholders(common.errorOccurred, { error: phase.error })} />
      )}
    </figure>
  );
}
