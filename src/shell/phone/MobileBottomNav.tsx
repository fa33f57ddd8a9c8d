import { BookOpen, CalendarDays, Ellipsis, House, Library, LogOut, type LucideIcon, PenLine } from 'lucide-react';
import { frameTexts, mobileUiTexts } from '../../i18n';
import { type HelpKey, isModernUi, useI18n, useTexts, useUiTheme } from '../../platform';
import { navigate, navigationId, PHONE_PAGE, useNavigation } from '../navigation/navigation';
import { useOverlays } from '../notices/openOverlays';
import { phonePageOf } from './phoneMenus';

interface NavItem {
  id: string;
  help: HelpKey;
  label: string;
  name?: string;
  icon: LucideIcon;
}

/** The button that a view lights: its own, or that of the page that offers it. */
function litButton(view: string, items: readonly NavItem[]): string | null {
  if (items.some(({ id }) => id === view)) return view;
  const page = phonePageOf(view);
  return page && PHONE_PAGE + (page === 'settings' ? 'materials' : page);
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
  const view = useNavigation(navigationId);

  const all: NavItem[] = [
    { id: 'mobile-menu-home', help: 'nav.home', label: labels.home, icon: House },
    { id: 'mobile-menu-sermon', help: 'nav.sermon', label: labels.sermon, icon: PenLine },
    { id: 'mobile-menu-research', help: 'nav.research', label: labels.groups.research, icon: BookOpen },
    { id: 'sermon-db', help: 'menu.sermon-db', label: labels.sermonDbModern, icon: Library },
    {
      id: 'schedule',
      help: 'menu.schedule',
      label: quiet ? menu.scheduleShort : menu.schedule,
      name: menu.schedule,
      icon: CalendarDays,
    },
    {
      id: 'mobile-menu-materials',
      help: 'nav.materials',
      label: locale === 'ko' ? '더보기' : 'More',
      icon: Ellipsis,
    },
  ];

  const items = all.filter(({ id }) => withSermonList || id !== 'sermon-db');
  const active = litButton(settingsOpen ? 'settings' : view, items);
  return (
    <nav
      className={`mobile-bottom-nav${onExit ? ' mobile-bottom-nav--with-exit' : ''}`}
      aria-label={menu.navigationLabel}
    >
      {items.map(({ id, help, label, name, icon: Icon }) => (
        <button
          type="button"
          key={id}
          className={id === active ? 'is-active' : undefined}
          aria-current={id === active ? 'page' : undefined}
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
