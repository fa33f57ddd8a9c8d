import './DataSettings.css';
import { type ComponentProps, useEffect, useEffectEvent, useState } from 'react';
import {
  getAutoBackupRunner,
  googleDriveBackupProvider,
  isDeviceEmpty,
  loadAutoBackupKey,
  readManualBackupLog,
  webDavBackupProvider,
} from '../../backup';
import { configureDictionaryImageCloud } from '../../backup/pictures';
import {
  AccountPasswordChangeSection,
  AutoBackupPanel,
  AutoBackupRowSummary,
  BackupRows,
  BackupWork,
  RecoveryKeyCard,
  useAutoBackupStatus,
  useBackupsByHand,
} from '../../backup/ui';
import { autoBackupTexts, dataSettingsTexts, googleDriveTexts, recoveryKeyTexts, syncTexts } from '../../i18n';
import { recordHomeEvent } from '../../places';
import { findGoogleDriveSignIn, type GoogleDriveSignInChoice } from '../../places/gdrive';
import { GoogleDriveConnectCard } from '../../places/gdrive/ui';
import { WebDavSettingsForm } from '../../places/webdav/ui';
import { inBackground, isCommandHostApp, useTexts } from '../../platform';
import { Button, OptionFold, OptionRow, SectionHead } from '../../platform/ui';
import { exchangeWithDrive, exchangeWithNas } from '../../sync/files';
import { OnePassEntry } from '../../sync/onepass/ui';
import { SyncPanel, SyncRowSummary } from '../../sync/ui';
import { StorageInventoryModal } from '../storage/StorageInventoryModal';
import { useDataPage } from './dataPage';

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

/** Where the user's data is kept beside this computer. `onBusyChange`: the page must stay while it is true. */
export default function DataSettings({ onBusyChange }: { onBusyChange(busy: boolean): void }) {
  const t = useTexts(dataSettingsTexts);
  const names = {
    auto: useTexts(autoBackupTexts).title,
    key: useTexts(recoveryKeyTexts).title,
    sync: useTexts(syncTexts).panelTitle,
  };
  const page = useDataPage();
  const { recoveryKey } = page;
  const backups = useBackupsByHand({ recoveryKey, onOpen: page.openGroup });
  const [showsStorage, setShowsStorage] = useState(false);
  const [localEmpty, setLocalEmpty] = useState<boolean | null>(null);
  const { keyFingerprint: checkNumber, state: nasBackups } = useAutoBackupStatus();
  useEffect(() => inBackground('backup', async () => setLocalEmpty(await isDeviceEmpty())), []);
  const tellBusy = useEffectEvent(onBusyChange);
  useEffect(() => tellBusy(backups.isBusy), [backups.isBusy]);
  const keys = { recoveryKey, storedKey: checkNumber ? { checkNumber, load: loadAutoBackupKey } : null };

  return (
    <>
      <OnePassEntry
        isDeviceEmpty={localEmpty === true}
        onBackupNow={(place) => backups.backUpTo(place, 'top')}
        onRestore={() => backups.openRestore('top')}
        onChangeSettings={page.openGroup}
      />
      <BackupWork backups={backups} at="top" />
      <OptionFold name={names.sync} state={<SyncRowSummary />} {...page.group('sync')}>
        <SyncPanel />
      </OptionFold>
      <OptionFold name={t.advanced} hint={t.advancedHint} {...page.group('advanced')}>
        <AccountPasswordChangeSection />
        <SectionHead level={3} title={t.groupAuto} guide={t.groupAutoDesc} />
        <OptionFold name={names.auto} state={<AutoBackupRowSummary />} {...page.group('auto')}>
          <AutoBackupPanel />
        </OptionFold>
        <SectionHead level={3} title={t.groupManual} guide={t.groupManualDesc} />
        <BackupRows backups={backups} />
        <OptionFold name={names.key} {...page.group('key')}>
          <RecoveryKeyCard recoveryKey={recoveryKey} onRecoveryKeyChange={page.typeRecoveryKey} />
        </OptionFold>
        <OptionFold name={t.driveGroup} {...page.group('drive')}>
          <DriveGroup
            {...keys}
            backups={googleDriveBackupProvider}
            exchange={exchangeWithDrive}
            localEmpty={isDeviceEmpty}
            onUploaded={(time) => recordHomeEvent('drive', time)}
            onPictureDestination={(connection) =>
              configureDictionaryImageCloud(
                'google_drive',
                connection ? { kind: 'google_drive', connection } : undefined,
              )
            }
          />
        </OptionFold>
        <OptionFold name={t.nasGroup} {...page.group('nas')}>
          <WebDavSettingsForm
            {...keys}
            backups={webDavBackupProvider}
            exchange={exchangeWithNas}
            reconnectAutoBackup={reconnectAutoBackup}
            lastBackup={`${nasBackups.lastSuccessAt} ${readManualBackupLog()[0]?.at}`}
            onPictureDestination={(connection) =>
              configureDictionaryImageCloud('webdav', connection ? { kind: 'webdav', connection } : undefined)
            }
          />
        </OptionFold>
        <OptionRow name={t.storage} hint={t.storageHint}>
          <Button variant="secondary" size="sm" onClick={() => setShowsStorage(true)}>
            {t.viewDbInfo}
          </Button>
        </OptionRow>
      </OptionFold>
      <StorageInventoryModal isOpen={showsStorage} onClose={() => setShowsStorage(false)} />
    </>
  );
}
