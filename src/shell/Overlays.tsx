import { CommandPalette } from './CommandPalette';
import { FeatureErrorBoundary } from './errorBoundaries';
import { type Feature, featuresOf } from './features';
import { closeOverlay, useOverlays } from './openOverlays';
import { UserNameDialog } from './UserNameDialog';
import { useLoaded } from './viewHost';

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
