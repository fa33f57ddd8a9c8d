import './WorkspaceModeTabs.css';
import { Fragment, type KeyboardEvent, type ReactNode, useEffect, useRef } from 'react';
import { isModernUi } from '../settings/uiChrome';
import { Button, type ButtonProps } from './Button';
import { classNames } from './classNames';

export interface ModeTab {
  id: string;
  label: string;
  icon?: ReactNode;
  tooltip?: string;
  className?: string;
  /** Shows that the tab's work still runs. */
  loading?: boolean;
  badges?: ReactNode;
  hint?: string;
}

interface WorkspaceModeTabsProps {
  tabs: readonly ModeTab[];
  activeId: string;
  ariaLabel?: string;
  ariaDescription?: string;
  onChange(id: string): void;
  /** The user may open this tab next. */
  onTabPrefetch?(id: string): void;
  variant?: keyof typeof VARIANTS;
  nowrap?: boolean;
  size?: 'default' | 'compact';
  layout?: 'inline' | 'grid' | 'bar';
  className?: string;
  afterTab?(tab: ModeTab): ReactNode;
  /** A tab list with hints, where the chrome has a place for it. */
  tiles?: boolean;
  tileLayout?: 'row' | 'stacked';
}

const VARIANTS = {
  emerald: { active: 'primary', idle: 'secondary' },
  indigo: { active: 'primary-indigo', idle: 'secondary-indigo' },
  amber: { active: 'primary-amber', idle: 'secondary' },
  teal: { active: 'primary-teal', idle: 'secondary' },
} satisfies Record<string, Record<string, ButtonProps['variant']>>;

/** Where a key moves the focus in a row of tabs; any other key stays. */
export function nextTabIndex(index: number, count: number, key: string): number {
  if (count === 0) return index;
  switch (key) {
    case 'ArrowRight':
      return (index + 1) % count;
    case 'ArrowLeft':
      return (index - 1 + count) % count;
    case 'Home':
      return 0;
    case 'End':
      return count - 1;
    default:
      return index;
  }
}

/** Switches between the views of a screen. */
export function WorkspaceModeTabs({ tiles = false, ...bar }: WorkspaceModeTabsProps) {
  return tiles && isModernUi() ? <TileTabs {...bar} /> : <ButtonTabs {...bar} />;
}

const tabEvents = (id: string, { onChange, onTabPrefetch }: WorkspaceModeTabsProps) => ({
  onClick: () => onChange(id),
  onPointerEnter: () => onTabPrefetch?.(id),
  onFocus: () => onTabPrefetch?.(id),
});
const tooltipOf = ({ tooltip }: ModeTab) => (tooltip ? { 'data-tooltip': tooltip } : { 'data-tooltip-skip': 'true' });
const iconOf = ({ icon, loading }: ModeTab) => (loading ? <span className="hvi-spinner" /> : icon);

function TileTabs(bar: WorkspaceModeTabsProps) {
  const { tabs, activeId, ariaLabel, className, tileLayout, afterTab } = bar;
  const inTabOrder = Math.max(
    0,
    tabs.findIndex((tab) => tab.id === activeId),
  );
  const list = useRef<HTMLDivElement>(null);
  // A link elsewhere may open a tab that lies beyond the edge of a narrow window.
  useEffect(() => {
    const frame = requestAnimationFrame(() => showTab(list.current, inTabOrder));
    return () => cancelAnimationFrame(frame);
  }, [inTabOrder]);
  return (
    <div
      ref={list}
      role="tablist"
      aria-label={ariaLabel}
      aria-description={bar.ariaDescription}
      className={classNames('hvi-tabs', tileLayout === 'stacked' && 'hvi-tabs--stacked', className)}
      onKeyDown={moveFocus}
    >
      {tabs.map((tab, index) => (
        <Fragment key={tab.id}>
          <button
            type="button"
            role="tab"
            aria-selected={tab.id === activeId}
            tabIndex={index === inTabOrder ? 0 : -1}
            className={classNames('hvi-tab', tab.id === activeId && 'is-active', tab.className)}
            title={tab.label}
            {...tooltipOf(tab)}
            {...tabEvents(tab.id, bar)}
          >
            {(tab.loading || tab.icon) && <span className="hvi-tab__icon">{iconOf(tab)}</span>}
            <span className="hvi-tab__text">
              <span className="hvi-tab__name">{tab.label}</span>
              {tab.badges && <span className="hvi-tab__badges">{tab.badges}</span>}
              {tab.hint && (
                <span className="hvi-tab__hint" title={tab.hint}>
                  {tab.hint}
                </span>
              )}
            </span>
          </button>
          {afterTab?.(tab)}
        </Fragment>
      ))}
    </div>
  );
}

/** Moves the row alone: the page stays where it is. */
function showTab(list: HTMLElement | null, index: number): void {
  const tab = list?.querySelectorAll('[role="tab"]')[index]?.getBoundingClientRect();
  if (!list || !tab) return;
  const row = list.getBoundingClientRect();
  list.scrollLeft += tab.x + tab.width / 2 - (row.x + row.width / 2);
}

const MIRRORED: Record<string, string> = { ArrowLeft: 'ArrowRight', ArrowRight: 'ArrowLeft' };

function moveFocus(event: KeyboardEvent<HTMLElement>): void {
  const list = event.currentTarget;
  const tabs = [...list.querySelectorAll<HTMLElement>('[role="tab"]')];
  const index = tabs.findIndex((tab) => tab.matches(':focus'));
  const isMirrored = getComputedStyle(list).direction === 'rtl';
  const next = nextTabIndex(index, tabs.length, (isMirrored && MIRRORED[event.key]) || event.key);
  if (index < 0 || next === index) return;
  event.preventDefault();
  tabs[next]?.focus();
}

function ButtonTabs(bar: WorkspaceModeTabsProps) {
  const { tabs, activeId, className, afterTab, variant = 'emerald', nowrap, size, layout = 'inline' } = bar;
  const isModern = isModernUi();
  const row = (
    <div
      className={classNames(
        `workspace-mode-tabs workspace-mode-tabs--${layout}`,
        isModern && 'hv-mode-tiles',
        nowrap && 'flex-nowrap',
        className,
      )}
    >
      {tabs.map((tab) => {
        const isActive = tab.id === activeId;
        const shared = { 'aria-label': tab.label, title: tab.label, ...tooltipOf(tab), ...tabEvents(tab.id, bar) };
        const content = (
          <>
            {iconOf(tab)}
            <span className="workspace-mode-tabs__label">{tab.label}</span>
          </>
        );
        return (
          <Fragment key={tab.id}>
            {isModern ? (
              <button
                type="button"
                aria-pressed={isActive}
                className={classNames('hv-mode-tile', isActive && 'hv-mode-tile--active', tab.className)}
                {...shared}
              >
                {content}
              </button>
            ) : (
              <Button
                aria-pressed={isActive}
                variant={VARIANTS[variant][isActive ? 'active' : 'idle']}
                size={size === 'compact' ? 'sm' : 'lg'}
                className={tab.className}
                {...shared}
              >
                {content}
              </Button>
            )}
            {afterTab?.(tab)}
          </Fragment>
        );
      })}
    </div>
  );
  return layout === 'bar' ? <div className="bible-study-mode-bar">{row}</div> : row;
}
