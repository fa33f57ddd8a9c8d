/*
 * Draws the classic side menu from the screen registry, grouped by section. The navigation store
 * says which item is lit, and the home button goes straight to the dashboard. Texts come in the
 * current locale, so a new screen needs only its registry entry to appear.
 */
import { frameTexts } from '../../i18n';
import { useAppVersion, useI18n, useTexts } from '../../platform';
import { navigate, navigationId, useNavigation } from '../navigation/navigation';
import { pickLocalized, SCREEN_REGISTRY, SCREEN_SECTIONS } from '../navigation/screenRegistry';
import { RailItem } from './appRail';

/** The side menu of the classic chrome: every screen at once, by what it is for. */
export function ClassicSidebar() {
  const { menu, brand } = useTexts(frameTexts);
  const { locale } = useI18n();
  const { label: version } = useAppVersion();
  const current = useNavigation(navigationId);
  // `classic` decides first and `unlisted` only when it is undefined. `false` hides a screen,
  // while an object shows it even if it is unlisted.
  const screens = SCREEN_REGISTRY.all().filter(({ classic, unlisted }) => classic ?? !unlisted);
  return (
    <nav className="hv-rail" aria-label={menu.navigationLabel}>
      <button type="button" className="hv-rail__home" title={menu.dashboard} onClick={() => navigate('dashboard')}>
        <span className="hv-rail__mark">HV</span>
        <span className="hv-rail__label">
          Halvenmoor<small>{brand.tagline}</small>
        </span>
      </button>
      {SCREEN_SECTIONS.map(({ id: section, label: heading }) => (
        <div key={section} role="group" aria-label={pickLocalized(heading, locale)}>
          {section !== 'home' && <div className="hv-rail__group">{pickLocalized(heading, locale)}</div>}
          {screens.map((screen) => {
            // Each section walks the whole list, so the items keep the registry's order within it.
            if (screen.section !== section) return null;
            // The defaults build on each other: with only a `label` in `classic`, `hint` takes
            // that label too; with only a `hint`, the label stays the screen's own. `false` and
            // undefined both become an empty object.
            const { label = screen.label, hint = label } = screen.classic || {};
            return (
              <RailItem
                key={screen.id}
                screen={screen}
                label={pickLocalized(label, locale)}
                name={pickLocalized(hint, locale)}
                active={screen.id === current}
              />
            );
          })}
        </div>
      ))}
      <figure className="hv-rail__verse">
        <figcaption>{brand.footerTitle}</figcaption>
        <blockquote>{brand.footerVerse}</blockquote>
        {brand.footerRef}
      </figure>
      <div className="hv-rail__version">{version}</div>
    </nav>
  );
}
