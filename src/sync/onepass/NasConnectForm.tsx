import { type FormEvent, useEffect, useEffectEvent, useId, useRef, useState } from 'react';
import { onePassTexts, webDavFormTexts } from '../../i18n';
import {
  addressOf,
  folderBond,
  useWebDavConnectionPanel,
  type WebDavFields,
  webDavPortCandidates,
} from '../../places/webdav';
import { NasFolderBrowser, WebDavConnectionTest } from '../../places/webdav/ui';
import { useTexts } from '../../platform';
import { Button, Fold, PasswordInput } from '../../platform/ui';
import { connectNas, whileConnectingNas } from './setupActions';
import { type ConnectionCheckCells, cellsFromRows } from './stepModel';

interface Props {
  /** Something else of the wizard runs. */
  disabled: boolean;
  onConnected(): void;
  onCells(cells: ConnectionCheckCells): void;
}

/** The shortest way to a NAS: an address and a login. The port and the folder are found or made. */
export function NasConnectForm({ disabled, onConnected, onCells }: Props) {
  const t = useTexts(onePassTexts).nas;
  const [state, panel] = useWebDavConnectionPanel({ mode: 'draft' });
  const { fields, running, checkRows, picker } = state;
  const { syncLock, syncFolderLost } = useTexts(webDavFormTexts);
  const bond = folderBond();
  const passwordId = useId();
  const [hasTypedPort, setHasTypedPort] = useState(false);
  const [phase, setPhase] = useState<
    'idle' | 'connecting' | 'needFields' | 'full' | 'folderFailed' | 'notRemembered' | 'notSaved'
  >('idle');
  const busy = phase === 'connecting' || running !== null;
  // A port in the address counts alone, so it needs no field that says the same.
  const [port = fields.port] = webDavPortCandidates({
    address: fields.serverAddress,
    port: fields.port,
    userEdited: hasTypedPort,
  });
  const { addressError } = addressOf({ ...fields, port: String(port) });

  const tell = useEffectEvent(onCells);
  useEffect(() => tell(cellsFromRows(checkRows, running === 'test')), [checkRows, running]);

  const report = useRef<HTMLDivElement>(null);
  const hasFailed = !busy && checkRows.some(({ state }) => state === 'fail');
  useEffect(() => {
    if (hasFailed) report.current?.scrollIntoView({ block: 'nearest' });
  }, [hasFailed]);

  async function connect() {
    if (!fields.serverAddress.trim() || !fields.username.trim() || !fields.password) return setPhase('needFields');
    setPhase('connecting');
    const result = await connectNas(panel, { hasTypedPort });
    const problems = {
      full: 'full',
      'folder-failed': 'folderFailed',
      'not-remembered': 'notRemembered',
      'not-saved': 'notSaved',
    } as const;
    setPhase(result === 'connected' || result === 'failed' ? 'idle' : problems[result]);
    if (result === 'connected') onConnected();
  }
  function submit(event: FormEvent) {
    event.preventDefault();
    if (!busy && !disabled) void whileConnectingNas(connect);
  }
  const chooseFolder = (path: string) =>
    whileConnectingNas(async () => {
      await panel.selectPickerFolder(path);
      await connect();
    });
  const bound = (name: keyof Omit<WebDavFields, 'skipCertificateVerification'>) => ({
    value: fields[name],
    onChange: ({ target }: { target: HTMLInputElement }) => panel.connectionChanged({ [name]: target.value }),
    autoCapitalize: 'none',
    spellCheck: false,
  });

  return (
    <form className="hv-onepass__part" onSubmit={submit}>
      <p className="hvi-hint">{t.hint}</p>
      <label className="hvi-field">
        <span className="hvi-label">{t.address}</span>
        <input
          className="hvi-input"
          {...bound('serverAddress')}
          inputMode="url"
          autoComplete="url"
          placeholder="nas.example.org"
        />
      </label>
      {fields.serverAddress.trim() && addressError && (
        <p role="alert" className="hvi-error">
          {addressError}
        </p>
      )}
      <Fold key={bond} title={t.more} open={bond === 'lost'}>
        <div className="hv-onepass__part">
          <label className="hvi-field">
            <span className="hvi-label">{t.port}</span>
            <input
              className="hvi-input"
              type="number"
              min={1}
              max={65535}
              value={fields.port}
              onChange={({ target }) => {
                setHasTypedPort(true);
                panel.connectionChanged({ port: target.value });
              }}
            />
          </label>
          <label className="hvi-field">
            <span className="hvi-label">{t.folder}</span>
            <input className="hvi-input" {...bound('folderPath')} autoComplete="off" readOnly={bond === 'fixed'} />
            <span className="hvi-hint">{{ none: t.folderHint, fixed: syncLock, lost: syncFolderLost }[bond]}</span>
          </label>
        </div>
      </Fold>
      <label className="hvi-field">
        <span className="hvi-label">{t.user}</span>
        <input className="hvi-input" {...bound('username')} autoComplete="off" />
      </label>
      <div className="hvi-field">
        <label className="hvi-label" htmlFor={passwordId}>
          {t.password}
        </label>
        <PasswordInput id={passwordId} {...bound('password')} autoComplete="new-password" />
      </div>
      <label className="hvi-check">
        <input
          type="checkbox"
          checked={state.rememberAuthentication}
          disabled={busy}
          onChange={({ target }) => panel.updateRememberAuthentication(target.checked)}
        />
        {t.remember}
      </label>
      {phase !== 'idle' && phase !== 'connecting' && (
        <p role="alert" className="hvi-error">
          {t[phase]}
        </p>
      )}
      {picker?.kind === 'open' && phase === 'folderFailed' && (
        <NasFolderBrowser
          {...picker.server}
          startPath={picker.startPath}
          selectedPath={fields.folderPath}
          disabled={busy}
          onSelect={chooseFolder}
          onCancel={() => panel.closePicker()}
        />
      )}
      <div className="hv-connect__actions">
        <Button type="submit" disabled={busy || disabled}>
          {busy ? t.connecting : t.connect}
        </Button>
      </div>
      {phase !== 'folderFailed' && phase !== 'full' && (
        <div ref={report}>
          <WebDavConnectionTest
            rows={checkRows}
            checking={running === 'test'}
            cancelled={state.checkCancelled}
            onAction={(action) => action === 'password' && document.getElementById(passwordId)?.focus()}
          />
        </div>
      )}
    </form>
  );
}
