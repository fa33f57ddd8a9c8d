import { accountTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Dialog } from '../../platform/ui';
import { AccountPanel } from './AccountPanel';

/** With the section "sign-in" something waits for it, and the window closes after it. */
export default function AccountDialog({ section, onClose }: { section?: string; onClose(): void }) {
  const t = useTexts(accountTexts);
  return (
    <Dialog title={t.title} wide onClose={onClose}>
      <AccountPanel onGoOn={onClose} onSignedIn={section === 'sign-in' ? onClose : undefined} />
    </Dialog>
  );
}
