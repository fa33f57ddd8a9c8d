import { useEffect, useEffectEvent, useState } from 'react';
import { autoBackupTexts, backupTexts } from '../../i18n';
import { isDesktopSyncPlatform } from '../../places';
import { fillTextPlaceholders as fill, formatDateTime, getAppLocale, useTexts } from '../../platform';
import { leftOutLine } from '../archive/report';
import { readManualBackupLog } from '../byHand/backupNow';
import { createDefaultAutoBackupKeyStore } from '../keys/keyStores';
import { CheckField, Warning } from '../parts';
import { type AutoBackupRunner, getAutoBackupRunner, getDriveAutoBackupRunner } from './autoBackupRunners';
import { INTERVAL_HOURS } from './autoState';

export function useAutoBackupStatus(runner: AutoBackupRunner = getAutoBackupRunner()) {
  const [status, setStatus] = useState(() => runner.getStatus());
  useEffect(() => {
    const update = () => setStatus(runner.getStatus());
    update();
    return runner.subscribe(update);
  }, [runner]);
  return status;
}

const intervalLabel = (t: ReturnType<typeof autoBackupTexts>, hours: number) =>
  hours >= 72 ? fill(t.days, { n: hours / 24 }) : fill(t.hours, { n: hours });

export function AutoBackupRowSummary() {
  const t = useTexts(autoBackupTexts);
  const config = [useAutoBackupStatus().config, useAutoBackupStatus(getDriveAutoBackupRunner()).config].find(
    ({ enabled }) => enabled,
  );
  return config ? fill(t.rowOn, { interval: intervalLabel(t, config.intervalHours), keep: config.keep }) : t.rowOff;
}

const [LEAST_KEPT, MOST_KEPT] = [3, 50];

function KeepField({ keep, onChange }: { keep: number; onChange(keep: number): void }) {
  const t = useTexts(autoBackupTexts);
  const [typed, setTyped] = useState(String(keep));
  function take() {
    // An emptied field is no wish to delete all but three backups.
    const taken = typed ? Math.min(MOST_KEPT, Math.max(LEAST_KEPT, Math.round(Number(typed)))) : keep;
    setTyped(String(taken));
    if (taken !== keep) onChange(taken);
  }
  // Escape closes the page around it, and the field goes without having been left. The 1 of a 12 is no wish for three.
  const leave = useEffectEvent(() => Number(typed) >= LEAST_KEPT && take());
  useEffect(() => () => void leave(), []);
  return (
    <label className="hvi-field">
      <span className="hvi-label">{t.keep}</span>
      <input
        className="hvi-input"
        type="number"
        min={LEAST_KEPT}
        max={MOST_KEPT}
        value={typed}
        onChange={(event) => setTyped(event.target.value)}
        onBlur={take}
        onKeyDown={(event) => event.key === 'Enter' && take()}
      />
    </label>
  );
}

/** The switch of one place and, while it is on, how its backups stand. */
function PlaceBackups({ runner, label, hasKey }: { runner: AutoBackupRunner; label: string; hasKey: boolean }) {
  const t = useTexts(autoBackupTexts);
  const { config, state, phase, connect, nextDueAt } = useAutoBackupStatus(runner);
  const time = (iso: string | null) => formatDateTime(iso, getAppLocale(), t.none);
  function turn(enabled: boolean) {
    runner.saveConfig({ enabled });
    if (enabled) void runner.reconnect();
  }
  return (
    <>
      <CheckField label={label} value={config.enabled} onChange={turn} disabled={!hasKey && !config.enabled} />
      {config.enabled && (
        <div className="hv-backup hv-backup--panel">
          <dl className="hv-backup__facts">
            <dt>{t.connectTitle}</dt>
            <dd>{t.connect[connect]}</dd>
            <dt>{t.statusTitle}</dt>
            <dd>{t.phase[phase]}</dd>
            <dt>{t.lastSuccess}</dt>
            <dd>
              {time(state.lastSuccessAt)}
              {state.lastSuccessName && ` · ${state.lastSuccessName}`}
            </dd>
            <dt>{t.nextDue}</dt>
            <dd>{time(nextDueAt)}</dd>
          </dl>
          <Warning>{state.lastError && t.errors[state.lastError]}</Warning>
          <Warning>{leftOutLine(state.leftOut)}</Warning>
          <Warning>{state.pruneWarning && t.pruneWarning}</Warning>
          <div className="hv-backup__actions">
            <label className="hvi-field">
              <span className="hvi-label">{t.interval}</span>
              <select
                className="hvi-input"
                value={config.intervalHours}
                onChange={(event) => runner.saveConfig({ intervalHours: Number(event.target.value) })}
              >
                {INTERVAL_HOURS.map((hours) => (
                  <option key={hours} value={hours}>
                    {intervalLabel(t, hours)}
                  </option>
                ))}
              </select>
            </label>
            <KeepField keep={config.keep} onChange={(keep) => runner.saveConfig({ keep })} />
          </div>
          <p className="hvi-hint">{t.keepHint}</p>
        </div>
      )}
    </>
  );
}

export function AutoBackupPanel() {
  const t = useTexts(autoBackupTexts);
  const { count } = useTexts(backupTexts);
  const hasKey = useAutoBackupStatus().keyFingerprint !== null;
  const [hasKeyStore, setHasKeyStore] = useState(true);
  useEffect(() => void createDefaultAutoBackupKeyStore().isAvailable().then(setHasKeyStore), []);
  if (!isDesktopSyncPlatform()) return <p className="hvi-hint">{t.unsupported}</p>;
  const n = readManualBackupLog().length;
  return (
    <div className="hv-backup">
      <p className="hvi-hint">{t.intro}</p>
      <Warning>{hasKeyStore ? !hasKey && t.enableNeedsKey : t.noKeyStore}</Warning>
      <PlaceBackups runner={getAutoBackupRunner()} label={t.enable} hasKey={hasKey} />
      <PlaceBackups runner={getDriveAutoBackupRunner()} label={t.enableDrive} hasKey={hasKey} />
      {n > 0 && <p className="hvi-hint">{fill(count, { n })}</p>}
    </div>
  );
}
