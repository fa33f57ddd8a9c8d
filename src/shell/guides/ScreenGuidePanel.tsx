import './guides.css';
import { type ReactNode, useState } from 'react';
import { classNames, isModernUi, resolveStepStates, screenKitText, useI18n } from '../../platform';
import { Breadcrumbs, NextStepLine, StepList, Tile, TileGrid } from '../../platform/ui';
import { isBuilt } from '../features';
import { isCompactShell } from '../frame/layout';
import { pickLocalized, screenHint } from '../navigation/screenRegistry';
import { FoldButton } from './FoldButton';
import { guideFoldChoice, keepGuideFold } from './folds';
import { fireGuideAction, requestGuideNavigation, useScreenGuideState } from './guideContexts';
import { guideCrumbPath } from './guideCrumbPath';
import { type GuideAction, type GuideItem, type GuideScreen, getScreenGuide } from './screenGuides';

interface ScreenGuidePanelProps {
  screenId: GuideScreen;
  className?: string;
  defaultCollapsed?: boolean;
  /** Stands at the end of the top row. */
  topAction?: ReactNode;
}

export const ScreenGuidePanel = (props: ScreenGuidePanelProps) => isModernUi() && <Panel {...props} />;

const leadsNowhere = (action: GuideAction): action is GuideAction & { kind: 'nav' } =>
  action.kind === 'nav' && !isBuilt(action.tab);

/** Says where the user is, what can be done here and what comes next. */
function Panel({ screenId, className, defaultCollapsed = false, topAction }: ScreenGuidePanelProps) {
  const { locale } = useI18n();
  const context = useScreenGuideState(screenId);
  const [chosen, setChosen] = useState(() => guideFoldChoice(screenId));
  const collapsed = chosen ?? (defaultCollapsed || isCompactShell());

  const { items = [], steps = [], recommend, next } = getScreenGuide(screenId);
  const trail = guideCrumbPath(screenId, context.view, locale);
  const isFoldable = items.length + steps.length > 0;
  const recommended = recommend?.(context);
  const states = resolveStepStates(
    steps.map(({ id }) => id),
    [],
  );
  const ids = { title: `hvi-sg-${screenId}`, panel: `hvi-sg-panel-${screenId}` };

  function fold() {
    keepGuideFold(screenId, !collapsed);
    setChosen(!collapsed);
  }
  const start = ({ action }: GuideItem) =>
    action.kind === 'nav' ? requestGuideNavigation(action.tab) : fireGuideAction(action.screen ?? screenId, action.id);

  const title = (
    <h2 className={items.length && !collapsed ? 'hvi-sguide__title' : 'hvi-sr'} id={ids.title}>
      {screenKitText('canDo', locale)}
    </h2>
  );
  return (
    <section
      className={classNames('hvi-sguide', !isFoldable && 'hvi-sguide--line', className)}
      aria-labelledby={ids.title}
    >
      <div className="hvi-sguide__top">
        {trail.length > 1 ? (
          <div className="hvi-sguide__crumb">
            <Breadcrumbs
              ariaLabel={screenKitText('where', locale)}
              items={trail.map((label, index) => ({
                label,
                onClick: index ? undefined : () => requestGuideNavigation('dashboard'),
              }))}
            />
          </div>
        ) : (
          title
        )}
        {isFoldable && (
          <FoldButton folded={collapsed} controls={ids.panel} onClick={fold}>
            {screenKitText(collapsed ? 'foldOpen' : 'foldClose', locale)}
          </FoldButton>
        )}
        {topAction && <div className="hvi-sguide__action">{topAction}</div>}
      </div>
      {trail.length > 1 && title}
      {isFoldable && (
        <div className="hvi-sguide__panel" id={ids.panel} hidden={collapsed}>
          {items.length > 0 && (
            <TileGrid kind="actions" label={screenKitText('canDo', locale)}>
              {items.map((item) => (
                <Tile
                  key={item.id}
                  icon={item.icon}
                  size="sm"
                  title={pickLocalized(item.title, locale)}
                  hint={
                    leadsNowhere(item.action)
                      ? screenHint(item.action.tab, locale)
                      : pickLocalized(item.hintFrom?.(context) ?? item.hint, locale)
                  }
                  recommended={item.id === recommended}
                  badge={item.aiPoints ? { text: screenKitText('aiPoints', locale), tone: 'info' } : undefined}
                  disabled={item.disabledWhen?.(context)}
                  onClick={() => start(item)}
                />
              ))}
            </TileGrid>
          )}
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
      )}
      <NextStepLine className="hvi-sguide__next" text={pickLocalized(next(context), locale)} locale={locale} />
    </section>
  );
}
