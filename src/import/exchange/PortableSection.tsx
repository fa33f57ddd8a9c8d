import { useEffect, useState } from 'react';
import { importExchangeTexts } from '../../i18n';
import {
  errorMessage,
  isPhoneShellApp,
  pickLocalFiles,
  pickPortableModuleSources,
  suspendAppRelock,
  useTexts,
} from '../../platform';
import { Button, Fold, InfoButton, ProgressTrack } from '../../platform/ui';
import { OutcomeLines } from '../Facts';
import type { ImportOutcome, ImportScreenState } from '../useImportScreen';
import { importPortableSources, PORTABLE_IMPORT_FILE_PATTERN, type PortableSource } from './portableSources';

const ACCEPT = '.kvmodule,.zip,application/zip,application/x-zip-compressed';

export function OutputFolder({ screen: { copies, busy } }: { screen: ImportScreenState }) {
  const t = useTexts(importExchangeTexts).copies;
  return (
    <>
      <Fold
        title={
          <>
            {t.location} <span className="hvi-hint">{copies.folderName}</span>
          </>
        }
      >
        <div className="hv-import__bar">
          <Button variant="secondary" disabled={busy} onClick={copies.chooseFolder}>
            {t.choose}
          </Button>
          {copies.takesFileName && (
            <label className="hv-line">
              <span className="hvi-label">{t.fileName}</span>
              <input
                className="hvi-input"
                aria-label={t.fileNameLabel}
                placeholder={t.fileNamePlaceholder}
                value={copies.fileName}
                onChange={({ target }) => copies.setFileName(target.value)}
              />
              <span>.kvmodule</span>
            </label>
          )}
        </div>
      </Fold>
      {copies.status && (
        <p className="hvi-hint" role="status">
          {copies.status}
        </p>
      )}
    </>
  );
}

function Progress({ status, percent }: { status: string; percent?: number }) {
  const t = useTexts(importExchangeTexts);
  const [seconds, setSeconds] = useState(0);
  useEffect(() => {
    const start = Date.now();
    const timer = setInterval(() => setSeconds(Math.floor((Date.now() - start) / 1000)), 1000);
    return () => clearInterval(timer);
  }, []);
  const elapsed = [Math.floor(seconds / 60), seconds % 60].map((part) => String(part).padStart(2, '0')).join(':');
  return (
    <>
      <p className="hv-line">
        <span className="hvi-spinner" aria-hidden /> <span role="status">{status}</span>{' '}
        <span className="hv-end hv-num">{elapsed}</span>
      </p>
      {percent === undefined ? (
        <p className="hvi-hint">{t.working}</p>
      ) : (
        <ProgressTrack label={t.progress} percent={percent} />
      )}
    </>
  );
}

/** Takes in modules from other devices; it may run beside a conversion. */
export function PortableSection({ screen }: { screen: ImportScreenState }) {
  const t = useTexts(importExchangeTexts);
  const [pending, setPending] = useState<{ id: number; file: File; isChecked: boolean }[]>([]);
  const [progress, setProgress] = useState<{ status: string; percent?: number } | null>(null);
  const [outcome, setOutcome] = useState<ImportOutcome>({});
  const checked = pending.filter(({ isChecked }) => isChecked).map(({ file }) => file);
  const fail = (error: unknown) => setOutcome({ error: errorMessage(error) });

  async function register(sources: readonly PortableSource[]) {
    setOutcome({});
    setPending([]);
    setProgress({ status: '' });
    const { imported, ...told } = await importPortableSources(sources, (status, percent) =>
      setProgress({ status, percent }),
    ).finally(() => setProgress(null));
    setOutcome(told);
    screen.showImported(imported.length === 1 ? imported[0] : undefined);
  }

  async function pick() {
    if (isPhoneShellApp())
      return pickPortableModuleSources().then((sources) => (sources?.length ? register(sources) : undefined));
    const files = await pickLocalFiles(ACCEPT, true).finally(suspendAppRelock());
    setPending(
      files
        .filter(({ name }) => PORTABLE_IMPORT_FILE_PATTERN.test(name))
        .map((file, id) => ({ id, file, isChecked: true })),
    );
  }

  return (
    <section className="hv-import__block">
      <div className="hv-import__bar">
        <h2>{t.heading}</h2>
        <InfoButton name={t.about}>
          <p>{t.aboutWhat}</p>
          <p>{t.aboutHow}</p>
        </InfoButton>
        <Button
          className="hv-end"
          variant="secondary"
          data-tooltip={t.pickHelp}
          disabled={progress !== null}
          onClick={() => pick().catch(fail)}
        >
          {t.pick}
        </Button>
      </div>
      {pending.map(({ id, file, isChecked }) => (
        <label key={id} className="hvi-check">
          <input
            type="checkbox"
            checked={isChecked}
            onChange={() =>
              setPending(pending.map((each) => (each.id === id ? { ...each, isChecked: !isChecked } : each)))
            }
          />
          {file.name.normalize()}
        </label>
      ))}
      {pending.length > 0 && (
        <Button disabled={!checked.length} onClick={() => register(checked).catch(fail)}>
          {t.register}
        </Button>
      )}
      {progress && <Progress {...progress} />}
      <OutcomeLines {...outcome} />
    </section>
  );
}
