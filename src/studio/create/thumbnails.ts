// Two sample slides in each template, composed only for the cards in sight and a few at a time.
import { useEffect, useState } from 'react';
import { type BrandKit, composeDeckScenes, ensureMeasureFont, type SlideScene, type SlideSpec } from '../../deck';
import { pptTexts } from '../../i18n';
import { type AppLocale, taskQueue } from '../../platform';
import { createDeckContext } from '../deckContext';
import { DEFAULT_STUDIO_PREFS, type StudioPrefs } from '../studioPrefs';

export interface ThumbnailLook extends Pick<StudioPrefs, 'templateId' | 'theme' | 'titleStyle'> {
  locale: AppLocale;
  brand: BrandKit;
}

function templateSampleSlides(locale: AppLocale): SlideSpec[] {
  const { title, reference, sub, heading, points } = pptTexts(locale).picker.sample;
  const slide = { v: 3, layoutLocked: false, included: true, imageId: null, imagePlacement: 'right' } as const;
  const cover = { lead: title, points: points.map((point) => ({ word: point, title: point })) };
  const items = points.map((text, at) => ({ label: `${at + 1}`, text, short: text }));
  return [
    {
      ...slide,
      id: 'tpl-sample-cover',
      intent: 'title',
      layout: 'titleCenter',
      sourceKind: 'title',
      content: { heading: title, subheading: sub, items: [], reference, cover, pointTotal: 3, notes: '' },
    },
    {
      ...slide,
      id: 'tpl-sample-points',
      intent: 'summary',
      layout: 'cardsRow',
      sourceKind: 'outline',
      content: { heading, items, pointTotal: 3, notes: '' },
    },
  ];
}

function renderTemplateThumbnail({ locale, brand, ...look }: ThumbnailLook): SlideScene[] {
  try {
    const context = createDeckContext(
      { ...DEFAULT_STUDIO_PREFS, ...look, showLogo: false, showSlideNumber: false },
      false,
      brand,
    );
    return composeDeckScenes(templateSampleSlides(locale), { ...context, locale }).map((scene) => ({
      ...scene,
      nodes: scene.nodes.filter(({ kind }) => kind !== 'image'),
    }));
  } catch {
    return [];
  }
}

const MOST_KEPT = 256;
const thumbnailCache = new Map<string, SlideScene[]>();
const inTurn = taskQueue();
const whenIdle = () =>
  new Promise((resolve) =>
    typeof requestIdleCallback === 'function'
      ? requestIdleCallback(resolve, { timeout: 200 })
      : setTimeout(resolve, 16),
  );

/** Empty until it is composed, and when that fails. */
export function useThumbnail(look: ThumbnailLook, inView: boolean): SlideScene[] {
  const key = JSON.stringify({ ...look, brand: look.brand.enabled ? look.brand : {} });
  const [, setComposed] = useState('');
  useEffect(() => {
    if (!inView || thumbnailCache.has(key)) return;
    let wanted = true;
    void inTurn(async () => {
      if (wanted) await ensureMeasureFont().then(whenIdle);
      if (!wanted) return;
      if (thumbnailCache.size >= MOST_KEPT) thumbnailCache.delete(thumbnailCache.keys().next().value!);
      thumbnailCache.set(key, renderTemplateThumbnail(JSON.parse(key)));
      setComposed(key);
    });
    return () => {
      wanted = false;
    };
  }, [key, inView]);
  return thumbnailCache.get(key) ?? [];
}
