import { type Feature, featuresOf } from '../features';
import { FeatureErrorBoundary } from '../navigation/errorBoundaries';
import { firstScreenPainted, useLoaded } from '../navigation/viewHost';

type Companion = Extract<Feature, { kind: 'companion' }>;

function CompanionHost({ companion }: { companion: Companion }) {
  const [Content] = useLoaded(companion.load, firstScreenPainted);
  return (
    <FeatureErrorBoundary featureId={companion.id} silent>
      {Content && <Content />}
    </FeatureErrorBoundary>
  );
}

/** What features keep mounted beside the screens. */
export const Companions = ({ place }: { place: Companion['place'] }) =>
  featuresOf('companion')
    .filter((companion) => companion.place === place)
    .map((companion) => <CompanionHost key={companion.id} companion={companion} />);
