import './webDav.css';
import { type ComponentProps, type KeyboardEvent, useId, useSyncExternalStore } from 'react';
import { webDavFormTexts } from '../../i18n';
import { isCommandHostApp, onSettingStored, useTexts } from '../../platform';
import { Fold, PasswordInput } from '../../platform/ui';
import { PlaceButton } from '../PlaceButton';
import { hasRecoveryKey } from '../placeServices';
import { folderBond } from './connectionOwner';
import { useWebDavConnectionPanel, type WebDavConnectionPanel, type WebDavPanelInputs } from './connectionPanel';
import { NasFolderBrowser } from './NasFolderBrowser';
import { addressOf, connectionOf, rootConnectionOf, type WebDavFields, type WebDavPanelState } from './panelState';
import { hasNativeWebDav } from './request';
import { WebDavConnectionTest } from './WebDavConnectionTest';

interface PartProps {
  state: WebDavPanelState;
  panel: WebDavConnectionPanel;
  inputs: WebDavPanelInputs;
}

const AS_TYPED = { autoCapitalize: 'none', autoComplete: 'off', spellCheck: false };

/** Binds an input to a field of the connection; Enter connects. */
const bound = (
  { state, panel }: PartProps,
  name: Exclude<keyof WebDavFields, 'skipCertificateVerification'>,
): ComponentProps<'input'> => ({
  ...AS_TYPED,
  value: state.fields[name],
  onChange: ({ target }) => panel.connectionChanged({ [name]: target.value }),
  onKeyDown: ({ key, nativeEvent }: KeyboardEvent) => key === 'Enter' && !nativeEvent.isComposing && panel.run('test'),
});

const Field = ({ label, ...input }: ComponentProps<'input'> & { label: string }) => (
  <label className="hvi-field">
    <span className="hvi-label">{label}</span>
    <input className="hvi-input" {...input} />
  </label>
);

function ServerAndLogin(part: PartProps) {
  const { state, panel } = part;
  const t = useTexts(webDavFormTexts);
  const id = useId();
  const { addressError } = addressOf(state.fields);
  return (
    <>
      <div className="hv-nas__pair">
        <div className="hvi-field">
          <Field
            label={t.server}
            {...bound(part, 'serverAddress')}
            inputMode="url"
            autoComplete="url"
            placeholder="nas.example.org"
            aria-describedby={`${id}-hint`}
          />
          <p className="hvi-hint" id={`${id}-hint`}>
            {t.serverHint}
          </p>
        </div>
        <Field label={t.port} {...bound(part, 'port')} type="number" inputMode="numeric" min={1} max={65535} step={1} />
      </div>
      {state.fields.serverAddress.trim() && addressError && (
        <p role="alert" className="hvi-error">
          {addressError}
        </p>
      )}
      <div className="hv-nas__pair">
        <Field label={t.username} {...bound(part, 'username')} />
        <div className="hvi-field">
          <label className="hvi-label" htmlFor={id}>
            {t.password}
          </label>
          <PasswordInput id={id} {...bound(part, 'password')} autoComplete="new-password" />
        </div>
      </div>
      {state.secureStorageAvailable ? (
        <div className="hvi-field">
          <label className="hvi-check">
            <input
              type="checkbox"
              checked={state.rememberAuthentication}
              onChange={({ target }) => panel.updateRememberAuthentication(target.checked)}
            />
            {t.remember}
          </label>
          <p className="hvi-hint">{t.rememberHint}</p>
        </div>
      ) : (
        state.settingsRestored && <p className="hvi-hint">{hasNativeWebDav() ? t.noKeyStore : t.browserKeepsNone}</p>
      )}
    </>
  );
}

function Folder(part: PartProps) {
  const { state, panel, inputs } = part;
  const { fields, picker } = state;
  const t = useTexts(webDavFormTexts);
  const path = fields.folderPath.trim().replace(/^\/+/, '');
  const { collectionUrl } = addressOf(fields);
  const bond = useSyncExternalStore(onSettingStored, folderBond);
  const lock = bond === 'fixed' ? t.syncLock : undefined;
  return (
    <>
      <div className="hv-nas__folder">
        <p className="hvi-field">
          <span className="hvi-label">{t.folder}</span>
          <span className="hv-nas__path">{fields.folderPath.trim() ? `/${path}` : t.noFolder}</span>
        </p>
        {hasNativeWebDav() && (
          <PlaceButton
            help={t.help.webdavFolder}
            disabled={!rootConnectionOf(fields) || Boolean(lock) || (picker !== null && picker.kind !== 'failed')}
            onClick={() => panel.openPicker()}
          >
            {t.chooseFolder}
          </PlaceButton>
        )}
      </div>
      {!hasNativeWebDav() && <p className="hvi-hint">{t.appOnly}</p>}
      {lock && <p className="hvi-note">{lock}</p>}
      {bond === 'lost' && <p className="hvi-note hvi-note--warn">{t.syncFolderLost}</p>}
      {picker?.kind === 'searching' && (
        <p role="status" className="hvi-hint">
          {t.loadingFolders}
        </p>
      )}
      {picker?.kind === 'failed' && (
        <p role="alert" className="hvi-note hvi-note--bad">
          {picker.text}
        </p>
      )}
      {picker?.kind === 'open' && (
        <NasFolderBrowser
          {...picker.server}
          startPath={picker.startPath}
          selectedPath={path}
          disabled={inputs.disabled || state.running !== null}
          lockedReason={lock}
          onSelect={(chosen) => panel.selectPickerFolder(chosen)}
          onCancel={() => panel.closePicker()}
        />
      )}
      <Fold title={t.manual} open={!hasNativeWebDav()}>
        <div className="hv-connect">
          <Field
            label={t.folder}
            {...bound(part, 'folderPath')}
            readOnly={Boolean(lock)}
            placeholder="remote.php/dav/files/username/backups"
          />
          {collectionUrl && (
            <p className="hvi-field">
              <span className="hvi-label">{t.resolved}</span>
              <span className="hv-nas__path">{collectionUrl}</span>
              <span className="hvi-hint">{t.resolvedHint}</span>
            </p>
          )}
        </div>
      </Fold>
      <Fold title={t.guide.title}>
        <aside className="hv-connect" aria-label={t.guide.label}>
          <ol className="hv-connect__steps">
            <li>{t.guide.https}</li>
            <li>{t.guide.share}</li>
            <li>{t.guide.path}</li>
          </ol>
          <p className="hvi-hint">{t.guide.note}</p>
        </aside>
      </Fold>
    </>
  );
}

function Transfers({ state, panel, inputs }: PartProps) {
  const { connected, files, fileName } = state;
  const { backups, exchange } = inputs;
  const t = useTexts(webDavFormTexts);
  const id = useId();
  const hasKey = hasRecoveryKey(inputs);
  const maySeal = connected && hasKey;
  return (
    <>
      {backups && (
        <>
          <div className="hv-connect__actions">
            <PlaceButton help={t.help.webdavUpload} disabled={!maySeal} onClick={() => panel.run('upload')}>
              {t.upload}
            </PlaceButton>
          </div>
          {!hasKey && <p className="hvi-hint">{t.needsKey}</p>}
          <Field
            label={t.fileName}
            {...AS_TYPED}
            list={id}
            value={fileName}
            onChange={({ target }) => panel.setFileName(target.value)}
          />
          <datalist id={id}>
            {files.map((name) => (
              <option key={name} value={name} />
            ))}
          </datalist>
          <div className="hv-connect__actions">
            <PlaceButton
              help={t.help.webdavDownload}
              disabled={!connected || !fileName.trim()}
              onClick={() => panel.run('download')}
            >
              {t.download}
            </PlaceButton>
          </div>
          {connected && files.length === 0 && <p className="hvi-hint">{t.noFiles}</p>}
          <p className="hvi-hint">{t.downloadHint}</p>
        </>
      )}
      {exchange && (
        <>
          <p className="hvi-hint">{t.exchangeHint}</p>
          <div className="hv-connect__actions">
            <PlaceButton help={t.help.webdavSend} disabled={!maySeal} onClick={() => panel.run('sync')}>
              {t.send}
            </PlaceButton>
            <PlaceButton help={t.help.webdavReceive} disabled={!maySeal} onClick={() => panel.run('receive')}>
              {t.receive}
            </PlaceButton>
          </div>
        </>
      )}
    </>
  );
}

export function WebDavSettingsForm(inputs: Omit<WebDavPanelInputs, 'mode'>) {
  const t = useTexts(webDavFormTexts);
  const [state, panel] = useWebDavConnectionPanel(inputs);
  const { fields, running, files } = state;
  const part = { state, panel, inputs };
  const titleId = useId();
  // A disabled field loses the keyboard's focus, and the switch is done in a moment.
  const isWorking = running !== null && running !== 'remember';
  return (
    <section className="hv-connect hv-nas" aria-labelledby={titleId}>
      <header>
        <h2 className="hv-connect__title" id={titleId}>
          {t.title}
        </h2>
        <p className="hvi-hint">{t.intro}</p>
      </header>
      <fieldset className="hv-connect" disabled={inputs.disabled || isWorking}>
        <ServerAndLogin {...part} />
        <Folder {...part} />
        {isCommandHostApp() && (
          <label className="hvi-check">
            <input
              type="checkbox"
              checked={fields.skipCertificateVerification}
              onChange={({ target }) => panel.connectionChanged({ skipCertificateVerification: target.checked })}
            />
            {t.skipCertificate}
          </label>
        )}
        {fields.skipCertificateVerification && (
          <p role="alert" className="hvi-note hvi-note--warn">
            {t.skipWarning}
          </p>
        )}
        <div className="hv-connect__actions">
          <PlaceButton
            help={t.help.webdavConnect}
            variant={state.connected || state.picker ? 'secondary' : 'primary'}
            disabled={!connectionOf(fields)}
            onClick={() => panel.run('test')}
          >
            {running === 'test' ? t.connecting : t.connect}
          </PlaceButton>
          <PlaceButton help={t.help.webdavList} disabled={!state.connected} onClick={() => panel.run('list')}>
            {t.list}
          </PlaceButton>
        </div>
        <WebDavConnectionTest rows={state.checkRows} checking={running === 'test'} cancelled={state.checkCancelled} />
        {files.length > 0 && (
          <ul className="hv-connect__files hvi-list hvi-list--lines" aria-label={t.files}>
            {files.map((name) => (
              <li key={name} className="hvi-row">
                {name}
              </li>
            ))}
          </ul>
        )}
        <Transfers {...part} />
      </fieldset>
      <p role="status" className="hv-connect__status">
        {state.status}
      </p>
      {isWorking && (
        <div className="hv-connect__actions">
          <PlaceButton help={t.help.webdavCancel} onClick={() => panel.cancel()}>
            {t.cancel}
          </PlaceButton>
        </div>
      )}
    </section>
  );
}
