import { frameTexts, mobileUiTexts } from '../../i18n';
import { isBooksFeatureEnabled, useI18n, useTexts } from '../../platform';
import { navigate, navigationId, useNavigation } from '../navigation/navigation';
import { RailItem } from './appRail';

type Item = readonly [id: string, label: string, name?: string];

/** The side menu of the classic chrome: every screen at once, by what it is for. */
export function ClassicSidebar() {
  const { menu, brand, topbar } = useTexts(frameTexts);
  const { securityLock } = useTexts(mobileUiTexts);
  const { t } = useI18n();
  const current = useNavigation(navigationId);
  const books: readonly Item[] = isBooksFeatureEnabled() ? [['books', menu.books]] : [];
  const groups: readonly (readonly [heading: string, items: readonly Item[]])[] = [
    ['', [['dashboard', menu.dashboard]]],
    [
      menu.groups.writing,
      [
        ['sermon', menu.sermonWrite],
        ['sermon-analysis', menu.sermonAnalysis],
        ['sermon-idea-bank', menu.ideaBank],
        ['series', menu.series],
      ],
    ],
    [
      menu.groups.research,
      [
        ['bible', menu.bibleStudy],
        ['original', menu.originalLanguage, menu.tooltips.originalLanguage],
        ['dictionary', t.nav.dictionary],
        ['illustrations', menu.illustrations],
        ['library', menu.resourceLibrary],
        ...books,
      ],
    ],
    [
      menu.groups.materials,
      [
        ['bible-versions', menu.bibleVersions],
        ['bible-import', menu.bibleImport],
      ],
    ],
    [
      menu.groups.planning,
      [
        ['schedule', menu.schedule],
        ['image-studio', menu.imageStudio],
        ['ppt', menu.pptStudio],
      ],
    ],
    [
      menu.groups.system,
      [
        ['settings-data', topbar.cloud],
        ['help', menu.help],
        ['settings-security', securityLock],
        ['settings', menu.settings],
      ],
    ],
  ];
  return (
    <nav className="hv-rail" aria-label={menu.navigationLabel}>
      <button type="button" className="hv-rail__home" title={menu.dashboard} onClick={() => navigate('dashboard')}>
        <span className="hv-rail__mark">HV</span>
        <span className="hv-rail__label">
          Halvenmoor<small>{brand.tagline}</small>
        </span>
      </button>
      {groups.map(([heading, items]) => (
        <div key={heading} role="group" aria-label={heading || menu.dashboard}>
          {heading && <div className="hv-rail__group">{heading}</div>}
          {items.map(([id, label, name]) => (
            <RailItem key={id} id={id} label={label} name={name} active={id === current} />
          ))}
        </div>
      ))}
      <figure className="hv-rail__verse">
        <figcaption>{brand.footerTitle}</figcaption>
        <blockquote>{brand.footerVerse}</blockquote>
        {brand.footerRef}
      </figure>
    </nav>
  );
}
