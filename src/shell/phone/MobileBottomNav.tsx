import { BookOpen, CalendarDays, Ellipsis, House, Library, LogOut, type LucideIcon, PenLine } from 'lucide-react';
import { frameTexts, mobileUiTexts } from '../../i18n';
import { isModernUi, useI18n, useTexts, useUiTheme } from '../../platform';
import { navigate, navigationId, useNavigation } from '../navigation/navigation';
import { type NavRoot, navRootForView } from '../navigation/viewGroups';
import { useOverlays } from '../notices/openOverlays';

interface NavItem {
  id: string;
  root: NavRoot | 'sermon-db';
  help: string;
  label: string;
  name?: string;
  icon: LucideIcon;
}

/** The root of the bottom bar that a view lights up. */
export function activeNavRoot(
  view: string,
  { settingsOpen, withSermonList }: { settingsOpen: boolean; withSermonList: boolean },
): NavItem['root'] | null {
  if (settingsOpen || view === 'mobile-menu-settings' || view.startsWith('settings-')) return 'library';
  if (withSermonList && view === 'sermon-db') return 'sermon-db';
  return navRootForView(view);
}

interface MobileBottomNavProps {
  /** Given on phones, where the window has no button of its own to close the app. */
  onExit?(): void;
}

export function MobileBottomNav({ onExit }: MobileBottomNavProps) {
  const { locale, t } = useI18n();
  const labels = useTexts(mobileUiTexts);
  const { menu } = useTexts(frameTexts);
  const quiet = useUiTheme() === 'quiet';
  const withSermonList = isModernUi() && !quiet;
  const settingsOpen = useOverlays(({ open }) => open.some(({ id }) => id === 'settings'));
  const active = useNavigation((state) => activeNavRoot(navigationId(state), { settingsOpen, withSermonList }));

  const items: NavItem[] = [
    { id: 'mobile-menu-home', root: 'dashboard', help: 'nav.home', label: labels.home, icon: House },
    { id: 'mobile-menu-sermon', root: 'sermon', help: 'nav.sermon', label: labels.sermon, icon: PenLine },
    { id: 'mobile-menu-research', root: 'bible', help: 'nav.research', label: labels.groups.research, icon: BookOpen },
    { id: 'sermon-db', root: 'sermon-db', help: 'nav.sermon', label: labels.sermonDbModern, icon: Library },
    {
      id: 'schedule',
      root: 'schedule',
      help: 'nav.schedule',
      label: quiet ? menu.scheduleShort : menu.schedule,
      name: menu.schedule,
      icon: CalendarDays,
    },
    {
      id: 'mobile-menu-materials',
      root: 'library',
      help: 'nav.materials',
      label: locale === 'ko' ? '더보기' : 'More',
      icon: Ellipsis,
    },
  ];

  return (
    <nav
      className={`mobile-bottom-nav${onExit ? ' mobile-bottom-nav--with-exit' : ''}`}
      aria-label={menu.navigationLabel}
    >
      {items
        .filter(({ root }) => withSermonList || root !== 'sermon-db')
        .map(({ id, root, help, label, name, icon: Icon }) => (
          <button
            type="button"
            key={id}
            className={root === active ? 'is-active' : undefined}
            aria-current={root === active ? 'page' : undefined}
            aria-label={name}
            data-help={help}
            onClick={() => navigate(id)}
          >
            <span className="mobile-bottom-nav-icon">
              <Icon size={20} strokeWidth={1.75} aria-hidden />
            </span>
            {label}
          </button>
        ))}
      {onExit && (
        <button type="button" aria-haspopup="dialog" onClick={onExit}>
          <span className="mobile-bottom-nav-icon">
            <LogOut className="hvi-flip" size={20} strokeWidth={1.75} aria-hidden />
          </span>
          {t.common.exit}
        </button>
      )}
    </nav>
  );
}
