import { type DeckPrefs, type MotionSettings, normalizeMotionSettings, type SlideSize, TEMPLATE_IDS } from '../deck';
import { fieldsOf, textOf } from '../platform';
import { type DeckBrand, normalizeDeckBrand } from './create/brandStore';

export const SERMON_PARTS = ['title', 'verses', 'outline', 'body', 'conclusion'] as const;
export type IncludedParts = Record<(typeof SERMON_PARTS)[number], boolean>;

/** What was chosen last: a new deck begins with it. Each deck keeps its own `DeckSettings`. */
export interface StudioPrefs extends DeckPrefs {
  include: IncludedParts;
  includeNotes: boolean;
  engine: 'scene' | 'legacy';
  qaEnabled: boolean;
  slideSize: SlideSize;
  titleStyle: 'theme' | 'center';
  transition: string;
  transitionSpeed: string;
  animation: string;
  motionDefault: MotionSettings;
  serifScripture: boolean;
  /** Stored apart from the others. */
  brand: DeckBrand;
  /** Of the decks that earlier releases made, which all looked alike. */
  earlierDecks?: DeckSettings;
  aiConsent?: { version: number; acceptedAt: string; accountKey: string };
}

const DECK_SETTINGS = [
  'templateId',
  'theme',
  'fontScale',
  'include',
  'showLogo',
  'footerText',
  'showSlideNumber',
  'includeNotes',
  'engine',
  'titleStyle',
  'serifScripture',
  'brand',
] as const;
export type DeckSettings = Pick<StudioPrefs, (typeof DECK_SETTINGS)[number]>;

export const pickDeckSettings = (prefs: StudioPrefs): DeckSettings =>
  Object.fromEntries(DECK_SETTINGS.map((name) => [name, prefs[name]])) as DeckSettings;

const oneOf = <const Choice>(value: unknown, usual: Choice, ...others: Choice[]): Choice =>
  others.find((choice) => choice === value) ?? usual;

/** Of a stored deck. */
export function readDeckSettings(settings: unknown, prefs: StudioPrefs): DeckSettings {
  const { earlierDecks = prefs } = prefs;
  return pickDeckSettings(normalizeStudioPrefs({ ...earlierDecks, ...fieldsOf(settings) }));
}

export function normalizeStudioPrefs(value: unknown): StudioPrefs {
  const stored = fieldsOf(value);
  const include = fieldsOf(stored.include);
  const { version, acceptedAt, accountKey } = fieldsOf(stored.aiConsent);
  const hasConsent = typeof version === 'number' && Number.isInteger(version) && version >= 1;
  return {
    templateId: oneOf(stored.templateId, 'classic', ...TEMPLATE_IDS),
    theme: oneOf(stored.theme, 'light', 'dark'),
    fontScale: oneOf(stored.fontScale, 'normal', 'small', 'large'),
    include: Object.fromEntries(SERMON_PARTS.map((part) => [part, include[part] !== false])) as IncludedParts,
    showLogo: stored.showLogo !== false,
    footerText: typeof stored.footerText === 'string' ? stored.footerText : '',
    showSlideNumber: stored.showSlideNumber !== false,
    includeNotes: stored.includeNotes !== false,
    engine: oneOf(stored.engine, 'scene', 'legacy'),
    qaEnabled: stored.qaEnabled !== false,
    slideSize: oneOf(stored.slideSize, '16x9', 'wide'),
    titleStyle: oneOf(stored.titleStyle, 'theme', 'center'),
    transition: oneOf(stored.transition, 'none', 'fade', 'push', 'wipe', 'split'),
    transitionSpeed: oneOf(stored.transitionSpeed, 'med', 'slow', 'fast'),
    animation: oneOf(stored.animation, 'none', 'subtle', 'lively'),
    motionDefault: normalizeMotionSettings(stored.motionDefault),
    serifScripture: stored.serifScripture === true,
    brand: normalizeDeckBrand(stored.brand),
    ...(stored.earlierDecks !== undefined && {
      earlierDecks: pickDeckSettings(
        normalizeStudioPrefs({ ...fieldsOf(stored.earlierDecks), earlierDecks: undefined }),
      ),
    }),
    ...(hasConsent && { aiConsent: { version, acceptedAt: textOf(acceptedAt), accountKey: textOf(accountKey) } }),
  };
}

export const DEFAULT_STUDIO_PREFS = normalizeStudioPrefs({});
