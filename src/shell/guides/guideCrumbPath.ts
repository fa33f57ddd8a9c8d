import { type AppLocale, screenKitText } from '../../platform';
import { findScreen, pickLocalized, SCREEN_SECTIONS } from '../navigation/screenRegistry';
import { getScreenGuide } from './screenGuides';

/** The way from the home screen to what is shown. */
export function guideCrumbPath(screenId: string, view: string | undefined, locale: AppLocale): string[] {
  const path = [screenKitText('home', locale)];
  const screen = findScreen(screenId);
  const section = SCREEN_SECTIONS.find(({ id }) => id === screen?.section);
  if (screen && section && section.id !== 'home') {
    path.push(pickLocalized(section.label, locale), pickLocalized(screen.label, locale));
  }
  const viewLabel = view && getScreenGuide(screenId)?.views?.[view];
  return viewLabel ? [...path, pickLocalized(viewLabel, locale)] : path;
}
