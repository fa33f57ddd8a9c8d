import { ChevronDown, Cloud, Ellipsis, LogOut, type LucideIcon, Moon, Search, Settings, Sun } from 'lucide-react';
import { useState } from 'react';
import { frameTexts } from '../../i18n';
import { type HelpKey, useDocumentDarkTheme, useI18n, useLastingNotices, useTexts, useUiTheme } from '../../platform';
import { MenuButton, MenuItem } from '../../platform/ui';
import { openExitDialog } from '../exit/exit';
import { findScreenFeature, hasOverlay } from '../features';
import { navigationId, openSettings, searchSermonsFromShell, useNavigation } from '../navigation/navigation';
import { findScreen, pickLocalized, screenLabel } from '../navigation/screenRegistry';
import { openOverlay } from '../notices/openOverlays';
import { PutAwayNotices } from '../notices/PutAwayNotices';
import { chooseDarkTheme } from '../start/brightness';
import { Avatar } from './Avatar';
import { useAccountLabel } from './account';
import { Companions } from './Companions';
import { paletteShortcutLabel } from './layout';
import { useUserName } from './useUserName';

interface IconButtonProps {
  name: string;
  help?: HelpKey;
  icon: LucideIcon;
  flip?: boolean;
  onClick(): void;
}

const IconButton = ({ name, help, icon: Icon, flip, onClick }: IconButtonProps) => (
  <button
    type="button"
    className="btn btn-ghost btn-icon"
    data-help={help}
    aria-label={name}
    title={name}
    onClick={onClick}
  >
    <Icon className={flip ? 'hvi-flip' : undefined} size={18} aria-hidden />
  </button>
);

function SermonSearch() {
  const { topbar } = useTexts(frameTexts);
  const [text, setText] = useState('');
  return (
    <label className="hvi-search">
      <Search size={16} aria-hidden />
      <input
        type="search"
        value={text}
        placeholder={topbar.searchPlaceholder}
        aria-label={topbar.searchPlaceholder}
        onChange={(event) => setText(event.target.value)}
        onKeyDown={({ key, nativeEvent }) => {
          if (key === 'Enter' && !nativeEvent.isComposing && searchSermonsFromShell(text)) setText('');
        }}
      />
      <kbd className="hvi-kbd">{paletteShortcutLabel()}</kbd>
    </label>
  );
}

function ScreenTitle() {
  const { locale } = useI18n();
  const screen = findScreen(useNavigation(navigationId));
  return (
    <span className="hv-topbar__title" aria-live="polite">
      {screen && screenLabel(screen, locale)}
    </span>
  );
}

/** Goes while a notice tells that something can't be saved. */
function SavedMark() {
  const { locale } = useI18n();
  const isSaved = useLastingNotices(({ unstored }) => !unstored);
  return isSaved && <span className="hv-saved">{pickLocalized({ ko: '로컬 저장', en: 'Saved locally' }, locale)}</span>;
}

function Tools() {
  const { topbar } = useTexts(frameTexts);
  const dark = useDocumentDarkTheme();
  return (
    <>
      <PutAwayNotices />
      <Companions place="header" />
      <IconButton name={topbar.theme} icon={dark ? Sun : Moon} onClick={() => chooseDarkTheme(!dark)} />
      {hasOverlay('settings') && (
        <>
          <IconButton name={topbar.cloud} help="menu.settings-data" icon={Cloud} onClick={() => openSettings('data')} />
          <IconButton name={topbar.settings} help="menu.settings" icon={Settings} onClick={() => openSettings()} />
        </>
      )}
    </>
  );
}

/** The home screen greets the user by the name that is chosen here. */
const hasGreeting = () => findScreenFeature('dashboard') !== undefined;

function MoreMenu() {
  const { locale } = useI18n();
  return (
    <MenuButton name={pickLocalized({ ko: '더 보기', en: 'More' }, locale)} icon={<Ellipsis size={18} aria-hidden />}>
      <MenuItem onSelect={() => openOverlay('user-name')}>
        {pickLocalized({ ko: '표시 이름 바꾸기', en: 'Change display name' }, locale)}
      </MenuItem>
    </MenuButton>
  );
}

function QuietTopBar() {
  const { t } = useI18n();
  const account = useAccountLabel();
  return (
    <header className="hv-topbar">
      <ScreenTitle />
      {findScreenFeature('sermon') && <SermonSearch />}
      <SavedMark />
      <Tools />
      {hasOverlay('account') && (
        <button
          type="button"
          className="btn btn-ghost btn-icon"
          aria-label={account}
          title={account}
          onClick={() => openOverlay('account')}
        >
          <Avatar />
        </button>
      )}
      {hasGreeting() && <MoreMenu />}
      <IconButton name={t.common.exitTooltip} icon={LogOut} flip onClick={openExitDialog} />
    </header>
  );
}

/** The row above the screens. Buttons appear with the features that they open. */
export function TopBar() {
  const { t } = useI18n();
  const { topbar } = useTexts(frameTexts);
  const userName = useUserName();
  const account = useAccountLabel();
  if (useUiTheme() === 'quiet') return <QuietTopBar />;
  return (
    <header className="hv-topbar">
      {findScreenFeature('sermon') ? <SermonSearch /> : <ScreenTitle />}
      <Tools />
      {hasGreeting() && (
        <button
          type="button"
          className="btn btn-ghost"
          data-help="bar.name"
          title={topbar.userNameLabel}
          onClick={() => openOverlay('user-name')}
        >
          <Avatar />
          {userName}
          <ChevronDown size={14} aria-hidden />
        </button>
      )}
      {hasOverlay('account') && (
        <button type="button" className="btn btn-secondary" onClick={() => openOverlay('account')}>
          {account}
        </button>
      )}
      <span className="hv-topbar__rule" />
      <button type="button" className="btn btn-ghost" title={t.common.exitTooltip} onClick={openExitDialog}>
        <LogOut className="hvi-flip" size={16} aria-hidden />
        {t.common.exit}
      </button>
    </header>
  );
}
