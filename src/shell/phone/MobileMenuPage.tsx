import './MobileMenuPage.css';
import { BookHeart, FolderHeart, Leaf, type LucideIcon, Sprout, Sunrise } from 'lucide-react';
import { mobileUiTexts } from '../../i18n';
import { useI18n, useTexts } from '../../platform';
import { Badge, HubNavTile, HubTileGroup } from '../../platform/ui';
import type { ScreenProps } from '../features';
import { navigate } from '../navigation/navigation';
import { viewIcon } from '../navigation/screenRegistry';
import { phoneMenu } from './phoneMenus';

const PICTURES: ReadonlyMap<string, LucideIcon> = new Map([
  ['mobile-menu-home', Sunrise],
  ['mobile-menu-sermon', Leaf],
  ['mobile-menu-research', BookHeart],
  ['mobile-menu-materials', FolderHeart],
  ['mobile-menu-settings', Sprout],
]);

/** The page behind a button of the phone's bottom bar: everything that belongs to it. */
export default function MobileMenuPage({ view }: ScreenProps) {
  const { locale } = useI18n();
  const texts = useTexts(mobileUiTexts);
  const menu = phoneMenu(view, locale);
  const Picture = PICTURES.get(view) ?? Sunrise;
  return (
    <section className={`hv-phone-menu ${view}`} aria-label={menu.title}>
      <header className="hv-phone-menu__hero">
        <div>
          <p className="hv-phone-menu__kicker" aria-hidden>
            {texts.menu}
          </p>
          <h1 className="hv-phone-menu__headline">{menu.headline}</h1>
          <p className="hv-muted">{menu.subline}</p>
          <p className="hv-phone-menu__chips" aria-hidden>
            {menu.chips.map((chip) => (
              <Badge key={chip} text={chip} />
            ))}
          </p>
        </div>
        <Picture className="hv-phone-menu__picture" size={72} strokeWidth={1} aria-hidden />
      </header>
      <HubTileGroup label={menu.title}>
        {menu.items.map(({ view: target, label }) => (
          <HubNavTile
            key={target}
            icon={viewIcon(target)}
            title={label}
            dataHelp={`menu.${target}`}
            onClick={() => navigate(target)}
          />
        ))}
      </HubTileGroup>
      {view === 'mobile-menu-home' && (
        <section className="hv-phone-menu__hint" id="hv-sub-longpress">
          <h2>{texts.longPressHintTitle}</h2>
          <p>{texts.longPressHint}</p>
        </section>
      )}
    </section>
  );
}
