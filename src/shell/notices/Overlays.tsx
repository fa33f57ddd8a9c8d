import { type Feature, featuresOf } from '../features';
import { CommandPalette } from '../frame/CommandPalette';
import { UserNameDialog } from '../frame/UserNameDialog';
import { FeatureErrorBoundary } from '../navigation/errorBoundaries';
import { useLoaded } from '../navigation/viewHost';
import { closeOverlay, useOverlays } from './openOverlays';

type Overlay = Extract<Feature, { kind: 'overlay' }>;

function OverlayHost({ overlay, section }: { overlay: Overlay; section?: string }) {
  const [Content, loadAgain] = useLoaded(overlay.load);
  return (
    <FeatureErrorBoundary featureId={overlay.id} onRetry={loadAgain}>
      {Content && <Content section={section} onClose={() => closeOverlay(overlay.id)} />}
    </FeatureErrorBoundary>
  );
}

/** The windows that are open over the screens. */
export function Overlays() {
  const { open } = useOverlays();
  return open.map(({ id, section }) => {
    const onClose = () => closeOverlay(id);
    if (id === 'palette') return <CommandPalette key={id} onClose={onClose} />;
    if (id === 'user-name') return <UserNameDialog key={id} onClose={onClose} />;
    const overlay = featuresOf('overlay').find((feature) => feature.id === id);
    return overlay && <OverlayHost key={id} overlay={overlay} section={section} />;
  });
}
