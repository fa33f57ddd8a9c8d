import { StillBeingBuilt } from '../../shell/ui';

/** NOT_AVAILABLE_YET: whether there is a newer program. */
export default function UpdateSettings() {
  return <StillBeingBuilt />;
}
