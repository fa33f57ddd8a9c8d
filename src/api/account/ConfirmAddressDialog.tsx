/*
 * Shows the typed address once more and leaves the decision to the caller through its callbacks;
 * it keeps no state itself.
 */
import { accountTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button, Dialog } from '../../platform/ui';

interface ConfirmAddressDialogProps {
  address: string;
  /**
   * Blocks only the confirm button, against a second submission; editing and closing stay possible
   * meanwhile.
   */
  isBusy: boolean;
  onEdit(): void;
  onConfirm(): void;
  onClose(): void;
}

/** A slip in the address would send the verification mail to somebody else. */
export function ConfirmAddressDialog({ address, isBusy, onEdit, onConfirm, onClose }: ConfirmAddressDialogProps) {
  // The address is displayed left to right whatever the direction of the surrounding text.
  const { confirmAddress: t } = useTexts(accountTexts);
  return (
    <Dialog
      title={t.title}
      onClose={onClose}
      actions={
        <>
          <Button variant="secondary" onClick={onEdit}>
            {t.edit}
          </Button>
          <Button data-autofocus disabled={isBusy} onClick={onConfirm}>
            {t.confirm}
          </Button>
        </>
      }
    >
      <p>{t.text}</p>
      <p className="hv-account__address" dir="ltr">
        {address}
      </p>
    </Dialog>
  );
}
