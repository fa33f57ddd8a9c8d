import { mergeLegacyBackupPassword } from '../../backup';
import { onePassTexts } from '../../i18n';
import { writeHomeChoice } from '../../places';
import { useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import { DriveConnect } from './DriveConnect';
import { NasConnectForm } from './NasConnectForm';
import { ConnectionCheckCellList } from './OnePassFrame';
import { SecretForm } from './SecretForm';
import type { SetupPlace } from './setupActions';
import type { ConnectionCheckCells } from './stepModel';
import type { Setup } from './useSetup';

/** What the check asks for now: the account's password stands above it. */
type Question = 'password' | 'older-keys' | 'connection';

interface CheckStepProps {
  setup: Setup;
  place: SetupPlace | null;
  asks: Question;
  cells: ConnectionCheckCells;
}

/** Connects the place of the backups, and shows how far that has come. */
export function CheckStep({ setup, place, asks, cells }: CheckStepProps) {
  const t = useTexts(onePassTexts);
  const { isBusy, run } = setup;
  return (
    <>
      {asks === 'older-keys' && (
        <>
          <SecretForm
            title={t.vault.legacyTitle}
            body={t.vault.legacyBody}
            label={t.vault.legacyLabel}
            button={t.vault.merge}
            busy={isBusy}
            onSubmit={(password) => run(async () => void (await mergeLegacyBackupPassword(password)))}
          />
          <div className="hv-connect__actions">
            <Button variant="ghost" disabled={isBusy} onClick={setup.startAnew}>
              {t.vault.newKey}
            </Button>
          </div>
        </>
      )}
      {asks === 'connection' &&
        (place === 'nas' ? (
          <NasConnectForm disabled={isBusy} onCells={setup.showCells} onConnected={() => setup.connect('nas')} />
        ) : (
          <DriveConnect disabled={isBusy} onConnect={(signIn) => setup.connect('drive', signIn)} />
        ))}
      <ConnectionCheckCellList cells={cells} />
      <div>
        <Button variant="ghost" size="sm" disabled={isBusy} onClick={() => run(async () => writeHomeChoice(null))}>
          {t.place.other}
        </Button>
      </div>
    </>
  );
}
