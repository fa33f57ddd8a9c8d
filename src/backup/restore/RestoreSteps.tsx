import { type FormEvent, useState } from 'react';
import { hasVellicordSession } from '../../api';
import { backupPasswordTexts, restoreTexts } from '../../i18n';
import { isAutoBackupFileName } from '../../places';
import { fillTextPlaceholders as fill, isEnglishAppLocale, pickLocalFiles, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { leftOutLine } from '../archive/report';
import { countOthers, isBackupSummaryEmpty } from '../archive/summary';
import { isSyncOn } from '../deviceSync';
import { readTypedKey } from '../keys/keyForm';
import { Actions, CheckField, Secondary, SecretField, Status, Warning } from '../parts';
import type { BackupLedgerEntry } from './ledger';
import type { RestoreFlow, StepOf } from './restoreFlow';
import { formatRestoreDate } from './restoreList';

interface StepProps<Name> {
  flow: RestoreFlow;
  state: StepOf<Name>;
}

function describe(
  t: ReturnType<typeof restoreTexts>,
  time: number,
  info?: Pick<BackupLedgerEntry, 'summary' | 'deviceLabel'> & { own?: boolean },
): string {
  const date = time ? formatRestoreDate(time, !isEnglishAppLocale()) : t.unknownDate;
  if (!info) return `${date} · ${t.itemUnknown}`;
  const { summary, own, deviceLabel } = info;
  // Two computers' backups often differ in just these, such as the slides, which no sync carries.
  const others = countOthers(summary);
  const content = isBackupSummaryEmpty(summary) ? t.itemEmpty : fill(t.itemSermons, { n: summary.sermons });
  return [
    date,
    content,
    summary.analysisSermons && fill(t.itemAnalysis, { n: summary.analysisSermons }),
    others > 0 && fill(t.itemOthers, { n: others }),
    own ? t.itemThisDevice : deviceLabel,
  ]
    .filter(Boolean)
    .join(' · ');
}

export function ListStep({ flow, state }: StepProps<'list'>) {
  const t = useTexts(restoreTexts);
  const { entries, check } = state;
  return (
    <>
      <Status>
        {!entries.length ? t.empty : check === 'off' ? t.autoCheckOff : check && fill(t.checkingCounts, check)}
      </Status>
      <div className="hv-backup__list">
        {entries.map((entry) => (
          <button
            key={entry.id}
            type="button"
            title={entry.name}
            className={entry.isEmpty ? 'hv-muted' : undefined}
            onClick={() => flow.chooseEntry(state, entry)}
          >
            {isAutoBackupFileName(entry.name) ? t.auto : t.manual} · {describe(t, entry.time, entry.info)}
          </button>
        ))}
      </div>
      <Actions>
        <Secondary onClick={() => flow.show({ step: 'source' })}>{t.back}</Secondary>
      </Actions>
    </>
  );
}

export function KeyStep({ flow, state }: StepProps<'key'>) {
  const t = useTexts(restoreTexts);
  const { bothLost, checkDoc } = useTexts(backupPasswordTexts);
  const [secret, setSecret] = useState('');
  const [keyOnly, setKeyOnly] = useState(false);
  const [keyFile, setKeyFile] = useState<File>();
  function submit(event: FormEvent) {
    event.preventDefault();
    if (keyOnly && !readTypedKey(secret)) return flow.show({ ...state, problem: t.keyInvalid });
    setSecret('');
    return flow.submitSecret(state, secret, keyFile);
  }
  function switchMode() {
    setKeyOnly(!keyOnly);
    setSecret('');
    // This ends a check that is under way.
    flow.show({ ...state, problem: undefined, working: false });
  }
  return (
    <form className="hv-backup" onSubmit={submit}>
      <p>
        {state.isTypedWrong && `${t.wrongKey} `}
        {t.needKey}
      </p>
      <SecretField label={keyOnly ? t.keyOnlyLabel : t.keyLabel} value={secret} onChange={setSecret} />
      <Status>{state.working && checkDoc.checking}</Status>
      <Warning>{state.problem}</Warning>
      {state.wrongTries >= 2 && <p className="hvi-hint">{t.keyRepeatFail}</p>}
      {keyOnly && <p className="hvi-hint">{bothLost}</p>}
      <Actions>
        <Button type="submit" disabled={state.working || !secret.trim()}>
          {t.keySubmit}
        </Button>
        {!keyOnly && !state.target.listed && (
          <Secondary onClick={async () => setKeyFile((await pickLocalFiles('.hvkw'))[0])}>
            {keyFile?.name ?? t.pickWrapFile}
          </Secondary>
        )}
        <Secondary onClick={switchMode}>{keyOnly ? t.back : t.forgot}</Secondary>
        <Secondary onClick={flow.back}>{t.cancel}</Secondary>
      </Actions>
    </form>
  );
}

export function ConfirmStep({ flow, state, onExportFile }: StepProps<'confirm'> & { onExportFile(): void }) {
  const t = useTexts(restoreTexts);
  const { target, peek, legacy, deviceIsEmpty } = state;
  const [understood, setUnderstood] = useState(false);
  const isSynced = isSyncOn();
  const erases = !deviceIsEmpty && !isSynced && isBackupSummaryEmpty(peek.summary);
  return (
    <>
      <h3>{legacy ? fill(t.legacyCounts, legacy) : describe(t, Date.parse(peek.createdAt ?? ''), peek)}</h3>
      <Warning>{leftOutLine(peek.leftOut)}</Warning>
      <p>{deviceIsEmpty ? t.confirmEmptyDevice : isSynced ? t.confirmSynced : t.confirm}</p>
      {!deviceIsEmpty && !hasVellicordSession() && <p className="hvi-hint">{t.signedOutRestoreNote}</p>}
      {erases && (
        <>
          <Warning>{t.peekEmptyWarn}</Warning>
          <CheckField label={t.peekEmptyAck} value={understood} onChange={setUnderstood} />
        </>
      )}
      <Actions>
        <Button disabled={erases && !understood} onClick={() => flow.restore(target, false)}>
          {t.confirmYes}
        </Button>
        {!deviceIsEmpty && <Secondary onClick={onExportFile}>{t.saveFileFirst}</Secondary>}
        <Secondary onClick={flow.back}>{t.cancel}</Secondary>
      </Actions>
    </>
  );
}
