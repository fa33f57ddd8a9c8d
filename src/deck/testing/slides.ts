import { composeCheckedScene } from '../compose/composeDeck';
import type { DeckContext, DeckPrefs } from '../compose/deckContext';
import type { SlideContent, SlideItem } from '../model/slideContent';
import type { SlideScene } from '../model/slideScene';
import type { LayoutId, SlideIntent, SlideSpec } from '../model/slideSpec';
import type { TextNode } from '../scene/sceneNode';
import { createTextMeasurer } from '../text/textMeasurer';
import { resolveDeckTheme } from '../themes/deckTheme';

/** Hangul is 1 em and everything else half of that, on every machine. */
export const evenMeasurer = () =>
  createTextMeasurer({
    context: { font: '', measureText: (text) => ({ width: 50 * text.length }) },
    isInstalled: () => true,
  });

export const item = (label: string, text = '', value?: string): SlideItem => ({ label, text, value });

export function slideOf(
  layout: LayoutId,
  intent: SlideIntent,
  content: Partial<SlideContent>,
  more: Partial<SlideSpec> = {},
): SlideSpec {
  const rest = {
    layoutLocked: false,
    sourceKind: 'body',
    included: true,
    imageId: null,
    imagePlacement: 'right',
  } as const;
  return {
    v: 3,
    id: 's',
    intent,
    layout,
    content: { heading: '제목', items: [], notes: '', ...content },
    ...rest,
    ...more,
  };
}

export function deckOf(
  templateId: string,
  prefs: Partial<DeckPrefs> = {},
  more: Partial<DeckContext> = {},
): DeckContext {
  const all: DeckPrefs = {
    templateId,
    theme: 'light',
    fontScale: 'normal',
    showLogo: false,
    footerText: '',
    showSlideNumber: true,
    slideSize: 'wide',
    ...prefs,
  };
  return {
    theme: resolveDeckTheme(templateId, all.theme, undefined, { brand: more.brand }),
    measurer: evenMeasurer(),
    prefs: all,
    hasLogo: false,
    locale: 'ko',
    ...more,
  };
}

export const sceneOf = (spec: SlideSpec, deck: DeckContext | string): SlideScene =>
  composeCheckedScene(spec, 0, typeof deck === 'string' ? deckOf(deck) : deck);

export const textNodesOf = (scene: SlideScene): TextNode[] => scene.nodes.filter((node) => node.kind === 'text');
export const textAt = (scene: SlideScene, key: string): TextNode | undefined =>
  textNodesOf(scene).find((node) => node.key === key);
export const wordsOn = (scene: SlideScene): string[] => textNodesOf(scene).flatMap((node) => node.paragraphs);
