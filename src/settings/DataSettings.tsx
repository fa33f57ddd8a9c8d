import './DataSettings.css';
import { useEffect, useState } from 'react';
import { autoBackupKeyFingerprint, loadAutoBackupKey } from '../backup';
import { dataSettingsTexts, googleDriveTexts } from '../i18n';
import { inBackground, isCommandHostApp, useTexts } from '../platform';
import { Button } from '../platform/ui';
import { findGoogleDriveSignIn, type GoogleDriveSession, type GoogleDriveSignInChoice } from '../sync/gdrive';
import { GoogleDriveConnectCard } from '../sync/gdrive/ui';
import type { PlaceServices, StoredRecoveryKey } from '../sync/places';
import { WebDavSettingsForm } from '../sync/webdav/ui';

function useStoredKey(): StoredRecoveryKey | null {
  const [storedKey, setStoredKey] = useState<StoredRecoveryKey | null>(null);
  useEffect(() => {
    inBackground('backup key', async () => {
      const key = await loadAutoBackupKey();
      if (key) setStoredKey({ checkNumber: await autoBackupKeyFingerprint(key), load: loadAutoBackupKey });
    });
  }, []);
  return storedKey;
}

/** The card, or why there is none. */
function DriveGroup(services: PlaceServices<GoogleDriveSession>) {
  const t = useTexts(dataSettingsTexts).drive;
  const { title } = useTexts(googleDriveTexts);
  const [found, setFound] = useState<GoogleDriveSignInChoice | 'asking' | 'unknown'>('asking');
  useEffect(() => {
    if (found === 'asking') findGoogleDriveSignIn().then(setFound, () => setFound('unknown'));
  }, [found]);

  if (found === 'asking') return null;
  if (found !== 'unknown' && found.strategy !== 'unsupported')
    return <GoogleDriveConnectCard {...services} strategy={found.strategy} clientId={found.clientId} />;
  const lacksClient = found !== 'unknown' && !found.clientId && isCommandHostApp();
  return (
    <section className="hv-connect" aria-label="Google Drive">
      <header>
        <h2 className="hv-connect__title">{title}</h2>
        {found !== 'unknown' && <p className="hvi-hint">{lacksClient ? t.noClient : t.unsupported}</p>}
      </header>
      {found === 'unknown' && (
        <div className="hv-connect__actions">
          <p role="alert" className="hvi-error">
            {t.unknown}
          </p>
          <Button variant="secondary" onClick={() => setFound('asking')}>
            {t.retry}
          </Button>
        </div>
      )}
      {lacksClient && (
        <>
          <ol className="hv-connect__steps">
            {t.steps.map((step) => (
              <li key={step}>{step}</li>
            ))}
          </ol>
          <code>{t.command}</code>
          <p className="hvi-hint">{t.more}</p>
        </>
      )}
    </section>
  );
}

/** Where the user's data is kept beside this computer. */
export default function DataSettings() {
  const t = useTexts(dataSettingsTexts);
  // NOT_AVAILABLE_YET: `backups`, `reconnectAutoBackup`, `exchange`, `deviceSyncActive` and `onPictureDestination`.
  const storedKey = useStoredKey();
  return (
    <div className="hv-data-settings">
      <header>
        <h1 className="hv-kicker">{t.title}</h1>
        <p className="hv-muted">{t.guide}</p>
      </header>
      <WebDavSettingsForm storedKey={storedKey} />
      <DriveGroup storedKey={storedKey} />
    </div>
  );
}
