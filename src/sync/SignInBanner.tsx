import './SyncPanel.css';
import { syncTexts } from '../i18n';
import { announce, useTexts } from '../platform';
import { Button } from '../platform/ui';
import { useSyncStatus } from './engine';

/** Every start begins signed out, and until then nothing of the other devices comes in. */
export default function SignInBanner() {
  const t = useTexts(syncTexts);
  const { phase } = useSyncStatus();
  return (
    phase === 'signed-out' && (
      <p className="hv-sync-note" role="status">
        {t.signedOut}
        <Button size="sm" variant="secondary" onClick={() => announce('halvenmoor:open-account')}>
          {t.signIn}
        </Button>
      </p>
    )
  );
}
