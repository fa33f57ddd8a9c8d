/*
 * Puts the support tickets under a fold, inside a section that has its own label for screen
 * readers besides the visible title.
 */
import { accountTexts } from '../../../i18n';
import { useTexts } from '../../../platform';
import { Fold } from '../../../platform/ui';
import { SupportTickets } from './SupportTickets';

export function SupportSection({ online }: { online: boolean }) {
  const { support: t } = useTexts(accountTexts);
  return (
    <section aria-label={t.region}>
      <Fold title={t.title}>
        <SupportTickets online={online} />
      </Fold>
    </section>
  );
}
