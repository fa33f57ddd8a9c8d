import { useEffect, useRef, useState } from 'react';
import { api } from '../../api';
import { pictureArchiveTexts } from '../../i18n';
import type { BackupEntry } from '../../places';
import { errorMessage, fillTextPlaceholders as fill, saveBlobWithPathPicker, useTexts } from '../../platform';
import { readTypedKey } from '../keys/keyForm';
import { Actions, Secondary, SecretField, Status, useAction } from '../parts';
import { type DestinationKind, useDictionaryImageDestinations } from './destinations';

const LABELS = { webdav: 'WebDAV', google_drive: 'Google Drive' };
const archive = () => import('./dictionaryImageArchive');

export function DictionaryImageArchivePanel({ images }: { images: readonly string[] }) {
  const t = useTexts(pictureArchiveTexts);
  const kinds = useDictionaryImageDestinations(({ all }) => all).map(({ kind }) => kind);
  const [recoveryKey, setRecoveryKey] = useState('');
  const [listed, setListed] = useState<{ kind: DestinationKind; items: BackupEntry[]; chosen: number } | null>(null);
  const { busy, message, failed, setMessage, run } = useAction();
  const shown = useRef<AbortSignal>(undefined);
  useEffect(() => {
    const leaving = new AbortController();
    shown.current = leaving.signal;
    return () => leaving.abort();
  }, []);
  if (!kinds.length) return <p className="hvi-hint">{t.connect}</p>;
  const canSeal = !busy && readTypedKey(recoveryKey) !== null;
  const item = listed && kinds.includes(listed.kind) && listed.items[listed.chosen];

  async function save(kind: DestinationKind) {
    let n = 0;
    const onProgress = (saved: number) => {
      n = saved;
    };
    setMessage(t.saving);
    try {
      await (await archive()).saveDictionaryImagesToCloud(kind, images, {
        readImage: api.fetchImageBlob,
        recoveryKey,
        onProgress,
        signal: shown.current,
      });
      return fill(t.saved, { n });
    } catch (error) {
      return fill(t.partly, { n, reason: errorMessage(error) });
    } finally {
      setRecoveryKey('');
    }
  }

  async function list(kind: DestinationKind) {
    const items = await (await archive()).listDictionaryCloudArchives(kind, { signal: shown.current });
    setListed({ kind, items, chosen: 0 });
    return items.length ? '' : t.none;
  }

  async function download(kind: DestinationKind, entry: BackupEntry) {
    const file = await (await archive()).downloadDictionaryCloudImage(kind, entry, {
      recoveryKey,
      signal: shown.current,
    });
    return (await saveBlobWithPathPicker(file, file.name)).saved ? t.downloaded : '';
  }

  return (
    <div className="hv-backup">
      <SecretField label={t.keyLabel} value={recoveryKey} onChange={setRecoveryKey} />
      {kinds.map((kind) => (
        <Actions key={kind}>
          {images.length > 0 && (
            <Secondary disabled={!canSeal} onClick={() => run(() => save(kind))}>
              {LABELS[kind]} · {t.save}
            </Secondary>
          )}
          <Secondary disabled={busy} onClick={() => run(() => list(kind))}>
            {LABELS[kind]} · {t.list}
          </Secondary>
        </Actions>
      ))}
      {item && (
        <Actions>
          <select
            className="hvi-input"
            aria-label={t.item}
            value={listed.chosen}
            onChange={(event) => setListed({ ...listed, chosen: Number(event.target.value) })}
          >
            {listed.items.map(({ id, name }, index) => (
              <option key={id} value={index}>
                {name}
              </option>
            ))}
          </select>
          <Secondary disabled={!canSeal} onClick={() => run(() => download(listed.kind, item))}>
            {t.download}
          </Secondary>
        </Actions>
      )}
      <Status failed={failed}>{message}</Status>
    </div>
  );
}
