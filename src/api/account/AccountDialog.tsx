import { accountTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Dialog } from '../../platform/ui';
import { AccountPanel } from './AccountPanel';

export default function AccountDialog({ onClose }: { onClose(): void }) {
  const t = useTexts(accountTexts);
  return (
    <Dialog title={t.title} wide onClose={onClose}>
      <AccountPanel onGoOn={onClose} />
    </Dialog>
  );
}
