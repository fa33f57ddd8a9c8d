import { useEffect, useRef } from 'react';
import { googleDriveTexts } from '../../i18n';
import { fillTextPlaceholders, useLatest, useTexts } from '../../platform';
import { Badge, Button, Fold } from '../../platform/ui';
import { PlaceButton } from '../PlaceButton';
import { hasRecoveryKey } from '../placeServices';
import { type DriveCardInputs, useDriveCard } from './useDriveCard';

interface GoogleDriveConnectCardProps extends DriveCardInputs {
  disabled?: boolean;
  /** Counters, by which buttons elsewhere on the page start what the card does. */
  connectRequest?: number;
  switchAccountRequest?: number;
  uploadRequest?: number;
  onConnectedChange?(connected: boolean): void;
  onStatusChange?(text: string, busy: boolean): void;
}

/** Handles each new value of a counter once, as soon as it can. */
function useRequest(counter: number | undefined, canHandle: boolean, handle: () => unknown): void {
  const handled = useRef(counter);
  useEffect(() => {
    if (!counter || counter === handled.current || !canHandle) return;
    handled.current = counter;
    handle();
  });
}

export function GoogleDriveConnectCard(props: GoogleDriveConnectCardProps) {
  const { disabled = false, storedKey, backups, exchange } = props;
  const t = useTexts(googleDriveTexts);
  const card = useDriveCard(props);
  const { connected, ready, busy, status } = card;
  const mayRead = connected && !busy && !disabled;
  const maySeal = mayRead && hasRecoveryKey(props);

  const connectButton = useRef<HTMLButtonElement>(null);
  // A browser opens the popup only at the user's own press.
  const needsOwnPress = props.strategy === 'web-gis';
  const connectForUser = () => (needsOwnPress ? connectButton.current?.focus() : card.connect());
  useRequest(props.connectRequest, ready && !busy && (needsOwnPress || !connected), connectForUser);
  useRequest(props.switchAccountRequest, ready && !busy, () =>
    card.disconnect().then(() => setTimeout(connectForUser)),
  );
  useRequest(props.uploadRequest, !busy, () =>
    connected ? !disabled && card.upload() : card.setStatus(t.status.connectFirst),
  );

  const latest = useLatest(props);
  useEffect(() => void latest.current.onConnectedChange?.(connected), [connected, latest]);
  useEffect(() => void latest.current.onStatusChange?.(status, busy), [status, busy, latest]);

  return (
    <section className="hv-connect" aria-label="Google Drive">
      <header>
        <h2 className="hv-connect__title">
          {t.title}
          {connected && <Badge tone="ok" text={t.connected} />}
        </h2>
        <p className="hvi-hint">{t.intro}</p>
        {storedKey && <p className="hvi-hint">{fillTextPlaceholders(t.storedKey, { no: storedKey.checkNumber })}</p>}
      </header>
      <div className="hv-connect__actions">
        <PlaceButton
          ref={connectButton}
          help={t.help.driveConnect}
          disabled={!ready || busy || disabled}
          onClick={card.connect}
        >
          {connected ? t.reconnect : t.connect}
        </PlaceButton>
        {connected && (
          <PlaceButton help={t.help.driveDisconnect} disabled={busy} onClick={card.disconnect}>
            {t.disconnect}
          </PlaceButton>
        )}
        {backups && (
          <PlaceButton help={t.help.driveUpload} disabled={!maySeal} onClick={card.upload}>
            {t.upload}
          </PlaceButton>
        )}
        <PlaceButton help={t.help.driveList} disabled={!mayRead} onClick={card.list}>
          {t.list}
        </PlaceButton>
        {busy && (
          <PlaceButton help={t.help.driveCancel} variant="ghost" onClick={card.cancel}>
            {t.cancel}
          </PlaceButton>
        )}
      </div>
      {card.listed.length > 0 && (
        <ul className="hv-connect__files hvi-list hvi-list--lines">
          {card.listed.map(({ id, name }) => (
            <li key={id} className="hvi-row">
              {name}
              {backups && (
                <Button variant="ghost" size="sm" disabled={!mayRead} onClick={() => card.download(id)}>
                  {t.download}
                </Button>
              )}
            </li>
          ))}
        </ul>
      )}
      {exchange && (
        <Fold title={t.manualSync}>
          <div className="hv-connect">
            <p className="hvi-hint">
              {t.exchangeHint} {t.manualNote}
            </p>
            <div className="hv-connect__actions">
              <PlaceButton help={t.help.driveSend} disabled={!maySeal} onClick={() => card.exchange('send')}>
                {t.send}
              </PlaceButton>
              <PlaceButton help={t.help.driveReceive} disabled={!maySeal} onClick={() => card.exchange('receive')}>
                {t.receive}
              </PlaceButton>
            </div>
          </div>
        </Fold>
      )}
      <p role="status" className="hv-connect__status">
        {status}
      </p>
    </section>
  );
}
