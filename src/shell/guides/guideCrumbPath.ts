import { type AppLocale, screenKitText } from '../../platform';
import {
  pickLocalized,
  SCREEN_REGISTRY,
  SCREEN_SECTIONS,
  type ScreenRegistryEntry,
} from '../navigation/screenRegistry';
import { type GuideScreen, getScreenGuide } from './screenGuides';

/** Screens with a guide that no menu lists. */
const FURTHER_SCREENS: readonly Pick<ScreenRegistryEntry, 'id' | 'section' | 'label'>[] = [
  { id: 'sermon-stats', section: 'writing', label: { ko: '설교 통계', en: 'Sermon statistics' } },
  { id: 'books', section: 'research', label: { ko: '책', en: 'Books' } },
];

/** The way from the home screen to what is shown. */
export function guideCrumbPath(screenId: GuideScreen, view: string | undefined, locale: AppLocale): string[] {
  const path = [screenKitText('home', locale)];
  const screen = [...SCREEN_REGISTRY, ...FURTHER_SCREENS].find(({ id }) => id === screenId);
  const section = SCREEN_SECTIONS.find(({ id }) => id === screen?.section);
  if (screen && section && section.id !== 'home') {
    path.push(pickLocalized(section.label, locale), pickLocalized(screen.label, locale));
  }
  const viewLabel = view && getScreenGuide(screenId).views?.[view];
  return viewLabel ? [...path, pickLocalized(viewLabel, locale)] : path;
}
