import './onePass.css';
import { CircleCheck, TriangleAlert } from 'lucide-react';
import { type Ref, useEffect, useEffectEvent, useRef, useState } from 'react';
import { hasVellicordSession } from '../../api';
import { readManualBackupLog } from '../../backup';
import { useAutoBackupStatus } from '../../backup/ui';
import { autoBackupTexts, onePassTexts } from '../../i18n';
import { isDesktopSyncPlatform, readHomeRecord } from '../../places';
import { subscribeGoogleDriveDesktopSession } from '../../places/gdrive';
import { onWebDavSettingsSaved } from '../../places/webdav';
import { fillTextPlaceholders, inBackground, onAppEvent, taskQueue, useI18n, useTexts } from '../../platform';
import { Button, OptionRow, StatusRow } from '../../platform/ui';
import { openAccount } from '../../shell';
import { useSyncStatus } from '../engine';
import { inputOf, OnePassWizard } from './OnePassWizard';
import {
  isConnectingNas,
  likelySetupFacts,
  makesBackups,
  readSetupFacts,
  runnerOf,
  type SetupFacts,
  type SetupPlace,
} from './setupActions';
import { buildOnePassView } from './stepModel';

const EVENTS = [
  'halvenmoor:vault-state-changed',
  'vellicord-session-changed',
  'halvenmoor:backup-home-changed',
] as const;

interface CardProps {
  ref?: Ref<HTMLElement>;
  place: SetupPlace;
  isDeviceEmpty: boolean;
  /** Device sync is on, and nothing waits to be sent or received. */
  isUpToDate: boolean;
  onBackupNow(): void;
  onRestore(): void;
  onChangeSettings(): void;
  onChoosePlace(): void;
}

interface EntryProps {
  /** This device holds nothing yet: what another computer kept may be wanted first. */
  isDeviceEmpty: boolean;
  onBackupNow(place: SetupPlace): void;
  onRestore(): void;
  /** Shows where the connection of a place is set up. */
  onChangeSettings(place: SetupPlace): void;
}

/** The last one that the user made by hand. */
const lastByHand = (place: SetupPlace): string | null | undefined =>
  place === 'drive' ? readHomeRecord().lastDriveAt : readManualBackupLog()[0]?.at;

/** When the last backup was made, and what keeps the next one from being made. */
export function OnePassStatusCard({ ref, place, isDeviceEmpty, isUpToDate, ...actions }: CardProps) {
  const { onBackupNow, onRestore, onChangeSettings, onChoosePlace } = actions;
  const t = useTexts(onePassTexts);
  const { errors, phase: phases } = useTexts(autoBackupTexts);
  const { locale } = useI18n();
  const { config, state, phase } = useAutoBackupStatus(runnerOf(place));
  const { lastError, lastSuccessAt, dirtyAt } = state;
  const failure = lastError && lastError !== 'AUTO_BUSY' && errors[lastError];
  const waits = dirtyAt && (phase === 'signed-out' || phase === 'needs-connection') && phases[phase];
  const isSignedIn = hasVellicordSession();
  const problem = config.enabled ? failure || waits : t.status.off;
  const form = { month: 'numeric', day: 'numeric', hour: '2-digit', minute: '2-digit' } as const;
  const [latest] = [lastSuccessAt, lastByHand(place)].flatMap((at) => at ?? []).sort((a, b) => (a < b ? 1 : -1));
  const time = latest && new Date(latest).toLocaleString(locale, form);
  const last = time ? fillTextPlaceholders(t.status.lastBackup, { time }) : t.status.none;
  const facts = [
    problem && last,
    config.enabled && !time && isDeviceEmpty && t.notice.emptyWait,
    isUpToDate && t.status.upToDate,
    config.enabled && !isSignedIn && t.status.signedOut,
  ].filter(Boolean);
  return (
    <section ref={ref} tabIndex={-1} aria-label={t.title}>
      <StatusRow
        icon={problem || !time ? <TriangleAlert aria-hidden /> : <CircleCheck aria-hidden />}
        tone={problem || !time ? 'warn' : 'ok'}
        name={problem || last}
        hint={
          <>
            {facts.join(' · ')}
            {facts.length > 0 && ' · '}
            <button type="button" className="hvi-link" onClick={onChangeSettings}>
              {t.action.changeSettings}
            </button>
            {isSignedIn && (
              <>
                {' · '}
                <button type="button" className="hvi-link" onClick={onChoosePlace}>
                  {t.place.other}
                </button>
              </>
            )}
          </>
        }
      >
        <Button variant="secondary" onClick={onRestore}>
          {t.action.restore}
        </Button>
        {isSignedIn ? (
          <Button onClick={onBackupNow}>{t.action.backupNow}</Button>
        ) : (
          <Button onClick={openAccount}>{t.action.login}</Button>
        )}
      </StatusRow>
    </section>
  );
}

/** How the user's work is kept safe: the wizard until everything is set up, then one line. */
export function OnePassEntry({ isDeviceEmpty, onBackupNow, onRestore, onChangeSettings }: EntryProps) {
  const t = useTexts(onePassTexts);
  const { phase } = useSyncStatus();
  const [readFacts, setFacts] = useState<SetupFacts | null>(null);
  const [likelyFacts] = useState(likelySetupFacts);
  const facts = readFacts ?? likelyFacts;
  const [choosesPlace, setChoosesPlace] = useState(false);
  const [inTurn] = useState(taskQueue);
  // The answer to an earlier question may come later, and would bring an earlier step back.
  const refresh = () => inTurn(async () => setFacts(await readSetupFacts()));
  const refreshLater = useEffectEvent(() => inBackground('setup', refresh));
  const isOn = makesBackups(useAutoBackupStatus(runnerOf(facts.place)));
  const { keyFingerprint } = useAutoBackupStatus();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the page's other sections turn them on and replace the key
  useEffect(() => refreshLater(), [isOn, keyFingerprint]);
  useEffect(() => {
    const stops = [
      ...EVENTS.map((name) => onAppEvent(name, () => refreshLater())),
      subscribeGoogleDriveDesktopSession(() => refreshLater()),
      onWebDavSettingsSaved(() => isConnectingNas() || refreshLater()),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);

  const input = inputOf(facts, phase);
  // Every start begins signed out. What was set up is set up all the same.
  const isWaiting = input.isBackedUp && (!input.loggedIn || input.vault === 'unknown');
  const isDone = !choosesPlace && (isWaiting || buildOnePassView(input).step === 'done');
  const card = useRef<HTMLElement>(null);
  const hadWizard = useRef(false);
  useEffect(() => {
    // The wizard's last button is gone, and the focus with it.
    if (isDone && hadWizard.current && document.activeElement === document.body) card.current?.focus();
    hadWizard.current = !isDone;
  }, [isDone]);

  if (!isDesktopSyncPlatform()) return null;
  const { place } = facts;
  return (
    <div inert={!readFacts}>
      {isDone ? (
        place && (
          <OnePassStatusCard
            key={place}
            ref={card}
            place={place}
            isDeviceEmpty={isDeviceEmpty}
            isUpToDate={phase === 'idle'}
            onBackupNow={() => onBackupNow(place)}
            onRestore={onRestore}
            onChangeSettings={() => onChangeSettings(place)}
            onChoosePlace={() => setChoosesPlace(true)}
          />
        )
      ) : (
        <>
          <OnePassWizard
            facts={choosesPlace ? { ...facts, place: null } : facts}
            refresh={async () => {
              await refresh();
              setChoosesPlace(false);
            }}
          />
          <OptionRow name={t.earlierBackup.title} hint={t.earlierBackup.hint}>
            <Button variant="secondary" size="sm" onClick={onRestore}>
              {t.action.restore}
            </Button>
          </OptionRow>
        </>
      )}
    </div>
  );
}
