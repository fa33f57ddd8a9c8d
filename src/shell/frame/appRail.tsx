import { Ellipsis, PanelLeftClose, PanelLeftOpen, Search } from 'lucide-react';
import { useState } from 'react';
import { useI18n, useUiTheme } from '../../platform';
import { hasOverlay, type ScreenRegistryEntry, type TextPair } from '../features';
import { navigate, navigationId, useNavigation } from '../navigation/navigation';
import {
  findScreen,
  pickLocalized,
  primaryScreens,
  railCollapsed,
  SCREEN_REGISTRY,
} from '../navigation/screenRegistry';
import { openOverlay } from '../notices/openOverlays';
import { Avatar } from './Avatar';
import { paletteShortcutLabel } from './layout';

const icon = { size: 18, strokeWidth: 1.75, 'aria-hidden': true };

const isActive = ({ id, aliases }: ScreenRegistryEntry, view: string): boolean =>
  view === id || findScreen(view)?.lights === id || !!aliases?.includes(view);

interface RailItemProps {
  screen: ScreenRegistryEntry;
  label: string;
  /** What the button is called, and says at the pointer, when that is more than its label. */
  name?: string;
  hint?: string;
  active: boolean;
}

export function RailItem({ screen: { id, icon: Icon }, label, name = label, hint, active }: RailItemProps) {
  return (
    <button
      type="button"
      className="hv-rail__item"
      data-help={`menu.${id}`}
      aria-label={name}
      aria-current={active ? 'page' : undefined}
      title={hint ? `${name} · ${hint}` : name}
      onClick={() => navigate(id)}
    >
      <Icon {...icon} />
      <span className="hv-rail__label">{label}</span>
    </button>
  );
}

function ScreenItem({ screen, label = screen.label }: { screen: ScreenRegistryEntry; label?: TextPair }) {
  const { locale } = useI18n();
  const active = useNavigation((state) => isActive(screen, navigationId(state)));
  const hint = pickLocalized(screen.description, locale);
  return <RailItem screen={screen} label={pickLocalized(label, locale)} hint={hint} active={active} />;
}

function QuietScreens() {
  const { locale } = useI18n();
  const group = (name: string) => ({ role: 'group', 'aria-label': name });
  const workspace = pickLocalized({ ko: '작업공간', en: 'Workspace' }, locale);
  const shortcuts = pickLocalized({ ko: '바로 가기', en: 'Shortcuts' }, locale);
  const all = pickLocalized({ ko: '모든 기능', en: 'All features' }, locale);
  const screens = SCREEN_REGISTRY.all()
    .flatMap((screen) => (screen.quiet ? { screen, ...screen.quiet } : []))
    .sort((a, b) => a.at - b.at);
  const itemsOf = (wanted: 'workspace' | 'shortcuts') =>
    screens.map(
      ({ screen, label, group: its }) => its === wanted && <ScreenItem key={screen.id} screen={screen} label={label} />,
    );
  return (
    <>
      <div {...group(workspace)}>
        <div className="hv-rail__group">{workspace}</div>
        {itemsOf('workspace')}
      </div>
      <div {...group(shortcuts)}>
        <div className="hv-rail__group">{shortcuts}</div>
        {itemsOf('shortcuts')}
        <button type="button" className="hv-rail__item" title={all} onClick={() => openOverlay('palette')}>
          <Ellipsis {...icon} />
          <span className="hv-rail__label">{all}</span>
        </button>
      </div>
    </>
  );
}

function FindItem() {
  const { locale } = useI18n();
  const shortcut = paletteShortcutLabel();
  const name = `${pickLocalized({ ko: '모든 메뉴 찾기', en: 'Find anything' }, locale)} (${shortcut})`;
  return (
    <button type="button" className="hv-rail__item" title={name} onClick={() => openOverlay('palette')}>
      <Search {...icon} />
      <span className="hv-rail__label">{pickLocalized({ ko: '찾기', en: 'Find' }, locale)}</span>{' '}
      <kbd className="hvi-kbd">{shortcut}</kbd>
    </button>
  );
}

function AccountItem() {
  const { locale } = useI18n();
  const workspace = pickLocalized({ ko: '내 작업공간', en: 'My workspace' }, locale);
  const account = pickLocalized({ ko: '계정 관리', en: 'Account' }, locale);
  return (
    <button
      type="button"
      className="hv-rail__item"
      aria-label={`${workspace} · ${account}`}
      title={account}
      onClick={() => openOverlay('account')}
    >
      <Avatar />
      <span className="hv-rail__label">{workspace}</span>
    </button>
  );
}

/** The menu beside the screens; the phone has its bottom navigation instead. */
export function AppRail() {
  const { locale } = useI18n();
  const quiet = useUiTheme() === 'quiet';
  const [collapsed, setCollapsed] = useState(railCollapsed.get);
  const ToggleIcon = collapsed ? PanelLeftOpen : PanelLeftClose;
  const toggleName = pickLocalized(
    collapsed ? { ko: '메뉴 펼치기', en: 'Expand menu' } : { ko: '메뉴 접기', en: 'Collapse menu' },
    locale,
  );
  return (
    <nav
      className={`hv-rail${collapsed ? ' is-collapsed' : ''}`}
      aria-label={pickLocalized({ ko: '주요 메뉴', en: 'Main navigation' }, locale)}
    >
      <div className="hv-rail__brand" aria-hidden>
        <span className="hv-rail__mark">{quiet ? 'H' : 'HV'}</span>Halvenmoor
      </div>
      {quiet ? <QuietScreens /> : primaryScreens().map((screen) => <ScreenItem key={screen.id} screen={screen} />)}
      <div className="hv-rail__foot">
        {!quiet && <FindItem />}
        {SCREEN_REGISTRY.all().map(
          (screen) => screen.rail === 'foot' && <ScreenItem key={screen.id} screen={screen} />,
        )}
        <button
          type="button"
          className="hv-rail__item"
          aria-expanded={!collapsed}
          aria-label={toggleName}
          title={toggleName}
          onClick={() => {
            railCollapsed.set(!collapsed);
            setCollapsed(!collapsed);
          }}
        >
          <ToggleIcon {...icon} className="hvi-flip" />
        </button>
        {quiet && hasOverlay('account') && <AccountItem />}
      </div>
    </nav>
  );
}
