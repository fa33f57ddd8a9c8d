import { type AppLocale, screenKitText } from '../../platform';
import {
  pickLocalized,
  SCREEN_REGISTRY,
  SCREEN_SECTIONS,
  type ScreenRegistryEntry,
  UNLISTED_SCREENS,
} from '../navigation/screenRegistry';
import { type GuideScreen, getScreenGuide } from './screenGuides';

const SCREENS: readonly Pick<ScreenRegistryEntry, 'id' | 'section' | 'label'>[] = [
  ...SCREEN_REGISTRY,
  ...UNLISTED_SCREENS,
  { id: 'books', section: 'research', label: { ko: '책', en: 'Books' } },
];

/** The way from the home screen to what is shown. */
export function guideCrumbPath(screenId: GuideScreen, view: string | undefined, locale: AppLocale): string[] {
  const path = [screenKitText('home', locale)];
  const screen = SCREENS.find(({ id }) => id === screenId);
  const section = SCREEN_SECTIONS.find(({ id }) => id === screen?.section);
  if (screen && section && section.id !== 'home') {
    path.push(pickLocalized(section.label, locale), pickLocalized(screen.label, locale));
  }
  const viewLabel = view && getScreenGuide(screenId).views?.[view];
  return viewLabel ? [...path, pickLocalized(viewLabel, locale)] : path;
}
