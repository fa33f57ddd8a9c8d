import { type ComponentType, type ReactNode, startTransition, useEffect, useState } from 'react';
import { runOnce } from '../../platform';
import type { Loaded, ScreenFeature, ScreenProps } from '../features';
import { FeatureErrorBoundary } from './errorBoundaries';
import { Loading } from './Loading';

interface ViewHostProps {
  id: string;
  shown: boolean;
  onRetry?(): void;
  children: ReactNode;
}

/** The place of one screen: hidden while another is in front, never unmounted, and alone with its failures. */
export function ViewHost({ id, shown, onRetry, children }: ViewHostProps) {
  return (
    <div className={shown ? 'app-tab-panel' : 'hidden'} aria-hidden={!shown}>
      <FeatureErrorBoundary featureId={id} onRetry={onRetry}>
        {children}
      </FeatureErrorBoundary>
    </div>
  );
}

const nextPainting = () =>
  new Promise<void>((resolve) => {
    // A page in the background isn't painted.
    if (document.hidden) resolve();
    else requestAnimationFrame(() => setTimeout(resolve));
  });

/** The rail and the top bar stand at once: already asking for the files of a screen takes longer than drawing them. */
const framePainted = runOnce(nextPainting);

let firstScreenStands = () => {};
const firstScreen = new Promise<void>((resolve) => {
  firstScreenStands = resolve;
});
/** What works beside the screens has a hundred small files; the first screen's would queue behind them. */
export const firstScreenPainted = runOnce(() => firstScreen.then(nextPainting));

const failedWith = (error: unknown) => () => {
  throw error;
};

/**
 * A component that loads when it is first wanted; null until then. One that failed to load throws where it is drawn,
 * and can be asked for anew. Not `lazy`: React holds back what has waited behind a fallback for 300 ms.
 */
export function useLoaded<Props extends object>(
  load: Loaded<Props>,
  ready: () => Promise<void> = framePainted,
): [ComponentType<Props> | null, () => void] {
  const [loaded, setLoaded] = useState<{ default: ComponentType<Props> } | null>(null);
  useEffect(() => {
    if (loaded) return;
    void ready()
      .then(load)
      .catch((error) => ({ default: failedWith(error) }))
      .then((module) => startTransition(() => setLoaded(module)));
  }, [load, ready, loaded]);
  return [loaded?.default ?? null, () => setLoaded(null)];
}

/** Keeps the view that was shown last while other screens are in front, so that a hidden screen doesn't change. */
function useLastView({ views }: ScreenFeature, activeView: string): string {
  const [last, setLast] = useState<string>(views[0]);
  const view = views.includes(activeView) ? activeView : last;
  if (view !== last) setLast(view);
  return view;
}

export function ScreenHost({ feature, activeView }: { feature: ScreenFeature; activeView: string }) {
  const [Screen, loadAgain] = useLoaded<ScreenProps>(feature.load);
  useEffect(() => {
    if (Screen) firstScreenStands();
  }, [Screen]);
  const view = useLastView(feature, activeView);
  const active = feature.views.includes(activeView);
  return (
    <ViewHost id={feature.views[0]} shown={active} onRetry={loadAgain}>
      {Screen ? <Screen view={view} active={active} /> : <Loading />}
    </ViewHost>
  );
}
