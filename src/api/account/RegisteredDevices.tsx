/*
 * Lists the devices registered to the account and lets the user revoke one. The page comes from
 * the parent, which also reloads it through onRemoved, so no copy of the list is kept here. A
 * removal runs through the shared work object under the device_id as its key: that key puts the
 * spinner on the right row, and while some work is running the remove buttons are disabled.
 */
import { accountTexts } from '../../i18n';
import { showConfirmDialog, useI18n, useTexts } from '../../platform';
import { Button, Fold } from '../../platform/ui';
import type { Page } from '../cloud/requests';
import { getCurrentVellicordDeviceId } from '../cloud/session';
import { type RegisteredDevice, revokeVellicordDevice } from '../cloud/signIn/account';
import { formatLocalDateTime } from './formatLocalDateTime';
import type { AccountWork } from './useAccountWork';

/**
 * A platform missing here is shown as "Web", so a new one needs an entry to appear under its own
 * name.
 */
const PLATFORMS: ReadonlyMap<string, string> = new Map([
  ['windows', 'Windows'],
  ['macos', 'macOS'],
  ['android', 'Android'],
  ['ios', 'iOS'],
]);

const platformOf = ({ platform }: RegisteredDevice) => PLATFORMS.get(platform) ?? 'Web';
/**
 * An empty label counts as none: a 'macos' device without one is called "macOS".
 */
const nameOf = (device: RegisteredDevice) => device.label || platformOf(device);
const isActive = ({ status }: RegisteredDevice) => status === 'active';

interface RegisteredDevicesProps {
  /** Undefined while they are read, null when that failed. */
  devices: Page<RegisteredDevice> | null | undefined;
  onRemoved(): Promise<void>;
  work: AccountWork;
  online: boolean;
}

export function RegisteredDevices({ devices, onRemoved, work, online }: RegisteredDevicesProps) {
  const { locale } = useI18n();
  const { devices: t } = useTexts(accountTexts);

  async function remove(device: RegisteredDevice) {
    const question = { title: nameOf(device), message: t.removeQuestion, confirmLabel: t.remove };
    if (!(await showConfirmDialog({ ...question, tone: 'danger' }))) return;
    const { device_id } = device;
    // The list is read again only after the revocation has succeeded; if that rejects, neither the
    // reload nor the message is reached.
    await work.run(device_id, async () => {
      await revokeVellicordDevice(device_id);
      await onRemoved();
      return t.removedNow;
    });
  }

  function row(device: RegisteredDevice) {
    // The device in use is marked as such and gets no remove button.
    const isThis = device.device_id === getCurrentVellicordDeviceId();
    // Empty parts are dropped before joining, so a missing app_version leaves no stray dot. A
    // device without a validation time shows when it was registered.
    const details = [
      platformOf(device),
      device.app_version,
      isActive(device) ? t.active : t.removed,
      formatLocalDateTime(device.last_validated_at || device.registered_at, locale),
    ];
    return (
      <li key={device.id} className="hvi-row">
        <span className="hvi-row__text">
          <span className="hvi-row__title">
            {nameOf(device)}
            {isThis && ` · ${t.current}`}
          </span>
          <span className="hvi-row__sub">{details.filter(Boolean).join(' · ')}</span>
        </span>
        {isActive(device) && !isThis && (
          <Button
            variant="secondary"
            size="sm"
            disabled={work.running !== null || !online}
            onClick={() => remove(device)}
          >
            {work.running === device.device_id && <span className="hvi-spinner" />}
            {t.remove}
          </Button>
        )}
      </li>
    );
  }

  // The count covers the active devices of the loaded page: five rows with two of them removed
  // give 3. While devices is undefined, neither a list nor a message is shown.
  return (
    <Fold title={devices ? `${t.title} · ${devices.items.filter(isActive).length}` : t.title}>
      {devices?.items.length ? (
        <ul className="hvi-list hvi-list--lines">{devices.items.map(row)}</ul>
      ) : (
        devices !== undefined && <p className="hv-muted">{devices ? t.empty : t.unavailable}</p>
      )}
      <p className="hvi-hint">{t.hint}</p>
    </Fold>
  );
}
