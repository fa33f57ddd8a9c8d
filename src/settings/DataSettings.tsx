import './DataSettings.css';
import { type ComponentProps, useEffect, useState } from 'react';
import {
  getAutoBackupRunner,
  googleDriveBackupProvider,
  hasUnfinishedKeyReset,
  isDeviceEmpty,
  loadAutoBackupKey,
  webDavBackupProvider,
} from '../backup';
import { configureDictionaryImageCloud } from '../backup/pictures';
import {
  AccountPasswordChangeSection,
  AutoBackupPanel,
  AutoBackupRowSummary,
  BackupsByHand,
  RecoveryKeyCard,
  useAutoBackupStatus,
} from '../backup/ui';
import { autoBackupTexts, dataSettingsTexts, googleDriveTexts, recoveryKeyTexts } from '../i18n';
import { inBackground, isCommandHostApp, useTexts } from '../platform';
import { Button, Fold } from '../platform/ui';
import { findGoogleDriveSignIn, type GoogleDriveSignInChoice } from '../sync/gdrive';
import { GoogleDriveConnectCard } from '../sync/gdrive/ui';
import { recordHomeEvent } from '../sync/places';
import { SyncPanel } from '../sync/ui';
import { WebDavSettingsForm } from '../sync/webdav/ui';

/** The card, or why there is none. */
function DriveGroup(services: Omit<ComponentProps<typeof GoogleDriveConnectCard>, 'strategy' | 'clientId'>) {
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

async function reconnectAutoBackup() {
  const runner = getAutoBackupRunner();
  await runner.reconnect();
  const status = runner.getStatus();
  return { ...status, enabled: status.config.enabled };
}

/** Where the user's data is kept beside this computer. */
export default function DataSettings() {
  const t = useTexts(dataSettingsTexts);
  const names = { auto: useTexts(autoBackupTexts).title, key: useTexts(recoveryKeyTexts).title };
  const [recoveryKey, setRecoveryKey] = useState('');
  const [keyRequests, setKeyRequests] = useState(0);
  const [localEmpty, setLocalEmpty] = useState<boolean | null>(null);
  const checkNumber = useAutoBackupStatus().keyFingerprint;
  useEffect(() => inBackground('backup', async () => setLocalEmpty(await isDeviceEmpty())), []);
  // NOT_AVAILABLE_YET: `exchange` and `deviceSyncActive`.
  const keys = { recoveryKey, storedKey: checkNumber ? { checkNumber, load: loadAutoBackupKey } : null };

  function open(group: 'nas' | 'drive' | 'key') {
    if (group === 'key') setKeyRequests(keyRequests + 1);
    document.getElementById(`backup-group-${group}`)?.scrollIntoView({ behavior: 'smooth' });
  }

  return (
    <div className="hv-data-settings">
      <header>
        <h1 className="hv-kicker">{t.title}</h1>
        <p className="hv-muted">{t.guide}</p>
      </header>
      <BackupsByHand recoveryKey={recoveryKey} onOpen={open} />
      <div>
        <Fold
          title={
            <>
              {names.auto} <AutoBackupRowSummary />
            </>
          }
        >
          <AutoBackupPanel />
        </Fold>
        <div id="backup-group-key">
          <Fold key={keyRequests} title={names.key} open={keyRequests > 0 || hasUnfinishedKeyReset()}>
            <RecoveryKeyCard recoveryKey={recoveryKey} onRecoveryKeyChange={setRecoveryKey} />
          </Fold>
        </div>
        <AccountPasswordChangeSection />
      </div>
      <div id="backup-group-nas" className="hv-data-settings__place">
        <WebDavSettingsForm
          {...keys}
          backups={webDavBackupProvider}
          reconnectAutoBackup={reconnectAutoBackup}
          onPictureDestination={(connection) =>
            configureDictionaryImageCloud('webdav', connection ? { kind: 'webdav', connection } : undefined)
          }
        />
      </div>
      <div id="backup-group-drive" className="hv-data-settings__place">
        <DriveGroup
          {...keys}
          backups={googleDriveBackupProvider}
          localEmpty={localEmpty}
          onUploaded={(time) => recordHomeEvent('drive', time)}
          onPictureDestination={(connection) =>
            configureDictionaryImageCloud('google_drive', connection ? { kind: 'google_drive', connection } : undefined)
          }
        />
      </div>
      <div className="hv-data-settings__place">
        <SyncPanel />
      </div>
    </div>
  );
}
