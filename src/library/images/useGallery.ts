import { useEffect, useState } from 'react';
import { api } from '../../api';
import { errorMessage, listOf, onAppEvent, textOf } from '../../platform';

interface Gallery {
  /** Null until they are read. */
  images: readonly { id: string; prompt: string; src: string }[] | null;
  failure: string;
}

/** The kept pictures, the newest first. A hidden screen reads them when it is shown again. */
export function useGallery(active: boolean) {
  const [gallery, setGallery] = useState<Gallery>({ images: null, failure: '' });
  const [attempt, setAttempt] = useState(0);
  useEffect(() => onAppEvent('halvenmoor-generated-images-changed', () => setAttempt((count) => count + 1)), []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt is a load.
  useEffect(() => {
    if (!active) return;
    let isNewest = true;
    api.getGeneratedImages().then(
      ({ data }) => {
        const images = (listOf(data).length ? data : []).map(({ id, prompt }) => ({
          id: textOf(id),
          prompt: textOf(prompt),
          src: api.generatedImageUrl(textOf(id)),
        }));
        if (isNewest) setGallery({ images, failure: '' });
      },
      (error) => isNewest && setGallery(({ images }) => ({ images, failure: errorMessage(error) })),
    );
    return () => {
      isNewest = false;
    };
  }, [active, attempt]);
  return { ...gallery, reload: () => setAttempt(attempt + 1) };
}
