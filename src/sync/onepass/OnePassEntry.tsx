import './onePass.css';
import { CircleCheck } from 'lucide-react';
import { useEffect, useEffectEvent, useState } from 'react';
import { onePassTexts } from '../../i18n';
import { fillTextPlaceholders, inBackground, onAppEvent, useI18n, useTexts } from '../../platform';
import { Button, OptionRow, StatusRow } from '../../platform/ui';
import { useSyncStatus } from '../engine';
import { subscribeGoogleDriveDesktopSession } from '../gdrive';
import { isDesktopSyncPlatform } from '../places';
import { inputOf, OnePassWizard } from './OnePassWizard';
import { readSetupFacts, type SetupFacts, type SetupPlace } from './setupActions';
import { buildOnePassView } from './stepModel';

const EVENTS = [
  'halvenmoor:vault-state-changed',
  'vellicord-session-changed',
  'halvenmoor:backup-home-changed',
] as const;

interface CardProps {
  lastBackupAt: string | null;
  allDevicesSame: boolean;
  onBackupNow(): void;
  onRestore(): void;
  onChangeSettings(): void;
}

interface EntryProps {
  /** This device holds nothing yet: what another computer kept may be wanted first. */
  isDeviceEmpty: boolean;
  onBackupNow(place: SetupPlace): void;
  onRestore(): void;
  /** Shows where the connection of a place is set up. */
  onChangeSettings(place: SetupPlace): void;
}

function OnePassStatusCard({ lastBackupAt, allDevicesSame, onBackupNow, onRestore, onChangeSettings }: CardProps) {
  const t = useTexts(onePassTexts);
  const { locale } = useI18n();
  const form = { month: 'numeric', day: 'numeric', hour: '2-digit', minute: '2-digit' } as const;
  const time = lastBackupAt && new Date(lastBackupAt).toLocaleString(locale, form);
  const facts = [
    time && fillTextPlaceholders(t.status.lastBackup, { time }),
    allDevicesSame && t.status.sameVersion,
  ].filter(Boolean);
  return (
    <section aria-label={t.title}>
      <StatusRow
        icon={<CircleCheck aria-hidden />}
        name={t.status.safe}
        hint={
          <>
            {facts.join(' · ')}
            {facts.length > 0 && ' · '}
            <button type="button" className="hvi-link" onClick={onChangeSettings}>
              {t.action.changeSettings}
            </button>
          </>
        }
      >
        <Button variant="secondary" onClick={onRestore}>
          {t.action.restore}
        </Button>
        <Button onClick={onBackupNow}>{t.action.backupNow}</Button>
      </StatusRow>
    </section>
  );
}

/** How the user's work is kept safe: the wizard until everything is set up, then one line. */
export function OnePassEntry({ isDeviceEmpty, onBackupNow, onRestore, onChangeSettings }: EntryProps) {
  const t = useTexts(onePassTexts);
  const { phase } = useSyncStatus();
  const [facts, setFacts] = useState<SetupFacts | null>(null);
  const refresh = async () => setFacts(await readSetupFacts());
  const refreshLater = useEffectEvent(() => inBackground('setup', refresh));
  useEffect(() => {
    refreshLater();
    const stops = [
      ...EVENTS.map((name) => onAppEvent(name, () => refreshLater())),
      subscribeGoogleDriveDesktopSession(() => refreshLater()),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);

  if (!facts || !isDesktopSyncPlatform()) return null;
  if (buildOnePassView(inputOf(facts, phase)).step !== 'done')
    return (
      <>
        <OnePassWizard facts={facts} refresh={refresh} />
        {isDeviceEmpty && (
          <OptionRow name={t.newDevice.title} hint={t.newDevice.hint}>
            <Button variant="secondary" size="sm" onClick={onRestore}>
              {t.action.restore}
            </Button>
          </OptionRow>
        )}
      </>
    );
  const { place, lastBackupAt } = facts;
  return (
    place && (
      <OnePassStatusCard
        lastBackupAt={lastBackupAt}
        allDevicesSame={phase === 'idle'}
        onBackupNow={() => onBackupNow(place)}
        onRestore={onRestore}
        onChangeSettings={() => onChangeSettings(place)}
      />
    )
  );
}
