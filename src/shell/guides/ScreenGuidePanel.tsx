import { ChevronDown, ChevronUp } from 'lucide-react';
import { type ReactNode, useId, useState } from 'react';
import { classNames, isModernUi, resolveStepStates, screenKitText, useI18n } from '../../platform';
import { Breadcrumbs, Button, NextStepLine, StepList, Tile, TileGrid } from '../../platform/ui';
import { isCompactShell } from '../frame/layout';
import { findScreen, pickLocalized } from '../navigation/screenRegistry';
import { guideFoldChoice, keepGuideFold } from './folds';
import { fireGuideAction, requestGuideNavigation, useScreenGuideState } from './guideContexts';
import { guideCrumbPath } from './guideCrumbPath';
import { type GuideContext, type GuideItem, type GuideScreen, getScreenGuide } from './screenGuides';

export interface ScreenGuidePanelProps {
  /** The screen whose trail, tasks and next step are shown. */
  screenId?: GuideScreen;
  /** Takes the place of the screen's name in the trail. */
  title?: string;
  /** The title's tooltip. */
  description?: string;
  className?: string;
  defaultCollapsed?: boolean;
  /** Controls at the end of the top row that the classic chrome needs too. */
  tools?: ReactNode;
  /** Stands at the end of the top row. */
  topAction?: ReactNode;
  /** A row of figures; the tasks then stand at its end as buttons. */
  figures?: readonly { label: string; value: ReactNode; hint?: string }[];
  /** Leaves the tasks out, while an empty state offers them or the top of the screen is folded away. */
  hideTasks?: boolean;
  /** How many of the screen's steps lie behind the user. */
  stepsDone?: number;
}

/** Says where the user is, what can be done here and what comes next. */
export function ScreenGuidePanel(props: ScreenGuidePanelProps) {
  if (isModernUi()) return <Panel {...props} />;
  return props.tools && <div className="hvi-sguide hv-place__end">{props.tools}</div>;
}

/** Home and the section stand before a screen's name; the home screen has neither. */
const titleIndex = (trail: readonly string[]) => Math.min(2, trail.length - 1);

function Panel({ screenId, title, description, defaultCollapsed, tools, topAction, ...rest }: ScreenGuidePanelProps) {
  const { figures, hideTasks, stepsDone = 0, className } = rest;
  const { locale } = useI18n();
  const context = useScreenGuideState(screenId);
  const [chosen, setChosen] = useState(() => screenId && guideFoldChoice(screenId));
  const panelId = useId();

  const guide = screenId && getScreenGuide(screenId);
  const next = guide ? guide.next(context) : screenId && findScreen(screenId)?.next;
  const items = (!hideTasks && guide?.items) || [];
  const steps = guide?.steps ?? [];
  const trail = screenId ? guideCrumbPath(screenId, context.view, locale) : [''];
  // Beside a row of figures the tasks need no room of their own, except on a phone.
  const isFoldable = items.length + steps.length > 0 && (!figures || isCompactShell());
  const collapsed = isFoldable && (chosen ?? (defaultCollapsed || isCompactShell()));
  const stepIds = steps.map(({ id }) => id);
  const states = resolveStepStates(stepIds, stepIds.slice(0, stepsDone));
  const foldName = screenKitText(collapsed ? 'foldOpen' : 'foldClose', locale);
  const tasks = screenId && items.length > 0 && (
    <Tasks {...{ screenId, items, context }} asButtons={Boolean(figures)} />
  );

  function fold() {
    if (screenId) keepGuideFold(screenId, !collapsed);
    setChosen(!collapsed);
  }
  return (
    <section className={classNames('hvi-sguide', className)} aria-label={screenKitText('canDo', locale)}>
      <header className="hv-place">
        <Breadcrumbs
          ariaLabel={screenKitText('where', locale)}
          items={trail.map((label, index) =>
            index === titleIndex(trail)
              ? { label: title ?? label, isTitle: true, description }
              : { label, onClick: index ? undefined : () => requestGuideNavigation('dashboard') },
          )}
        />
        {next && <NextStepLine className="hvi-sguide__next" text={pickLocalized(next, locale)} locale={locale} />}
        {isFoldable && (
          <Button
            className="hvi-sguide__toggle"
            variant="ghost"
            size="sm"
            icon
            aria-label={foldName}
            aria-expanded={!collapsed}
            aria-controls={panelId}
            onClick={fold}
          >
            {collapsed ? <ChevronDown size={16} aria-hidden /> : <ChevronUp size={16} aria-hidden />}
          </Button>
        )}
        {(tools || topAction) && (
          <div className="hv-place__end">
            {tools}
            {topAction}
          </div>
        )}
      </header>
      {figures ? (
        <div className="hv-line hv-figures" id={panelId}>
          <ul>
            {figures.map(({ label, value, hint }) => (
              <li key={label} title={hint}>
                {label}
                <b>{value}</b>
              </li>
            ))}
          </ul>
          {!collapsed && tasks}
        </div>
      ) : (
        isFoldable && (
          <div className="hvi-sguide__panel" id={panelId} hidden={collapsed}>
            {tasks}
            <StepList
              title=""
              ariaLabel={screenKitText('next', locale)}
              locale={locale}
              steps={steps.map((step, index) => ({
                id: step.id,
                title: pickLocalized(step.title, locale),
                state: states[index] ?? 'todo',
              }))}
            />
          </div>
        )
      )}
    </section>
  );
}

interface TasksProps {
  screenId: GuideScreen;
  items: readonly GuideItem[];
  context: GuideContext;
  asButtons: boolean;
}

function Tasks({ screenId, items, context, asButtons }: TasksProps) {
  const { locale } = useI18n();
  const recommended = getScreenGuide(screenId)?.recommend?.(context);
  const tasks = items.map(({ action, ...item }) => ({
    ...item,
    title: pickLocalized(item.title, locale),
    hint: pickLocalized(item.hintFrom?.(context) ?? item.hint, locale),
    disabled: item.disabledWhen?.(context),
    onClick: () =>
      action.kind === 'nav'
        ? requestGuideNavigation(action.tab)
        : fireGuideAction(action.screen ?? screenId, action.id),
  }));
  // The first task is the main one, and its place is at the end of the row.
  if (asButtons) {
    return (
      <div className="hv-line hv-figures__tasks">
        {tasks.toReversed().map(({ id, icon: Icon, title, hint, disabled, onClick }) => (
          <Button
            key={id}
            variant={id === (recommended ?? items[0]?.id) ? 'primary' : 'secondary'}
            data-tooltip={hint}
            {...{ disabled, onClick }}
          >
            <Icon size={16} aria-hidden />
            {title}
          </Button>
        ))}
      </div>
    );
  }
  return (
    <TileGrid kind="actions" label={screenKitText('canDo', locale)}>
      {tasks.map(({ id, icon, title, hint, aiPoints, disabled, onClick }) => (
        <Tile
          key={id}
          size="sm"
          {...{ icon, title, hint, disabled, onClick }}
          recommended={id === recommended}
          badge={aiPoints ? { text: screenKitText('aiPoints', locale), tone: 'info' } : undefined}
        />
      ))}
    </TileGrid>
  );
}
